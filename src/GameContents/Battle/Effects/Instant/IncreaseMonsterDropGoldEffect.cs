using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>Monsters leave more gold to the target's side.</summary>
public sealed class IncreaseMonsterDropGoldEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template)
    : InstantEffect(master, targets, template)
{
    public override void Invoke() => ForEachTarget(IncreaseMonsterDropGold);

    public void IncreaseMonsterDropGold(Unit target)
    {
        if (template.Value <= 0)
            return;

        // A side's marks add up. Who raises the skill in a fight may meet another monster than before: the old mark goes.
        foreach (var marked in target.GetParty().Units)
        {
            if (marked.IsMonsterDropGoldIncreasedBy(master))
                marked.SetMonsterDropGoldIncreasedPercentage(0);
        }

        target.SetMonsterDropGoldIncreasedPercentage(template.Value, master);
    }
}
