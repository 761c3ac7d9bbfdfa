using ClientDataContainer;
using GameContents.Battle.Units;

namespace GameContents.Battle.Effects;

/// <summary>An effect that acts once and leaves no state of its own. What its value means is up to each of them.</summary>
public abstract class InstantEffect(Unit master, List<Unit> targets, SkillsEffectsInstantTemplate template) : EffectBase(master, targets)
{
    protected readonly SkillsEffectsInstantTemplate template = template;

    public override string GetTemplateName() => template.StringId;

    protected void ForEachTarget(Action<Unit> act)
    {
        foreach (var target in targets)
            act(target);
    }

    protected static bool CanMoveByItself(Unit unit) => !unit.IsRestricted() && !unit.IsActionDisabled();

    /// <summary>The value as a percentage of the target's hit points.</summary>
    protected int GetShareOfMaxHp(Unit target) => (int)((double)template.Value * target.GetMaxHp() / 100);
}
