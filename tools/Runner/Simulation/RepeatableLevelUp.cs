using GameContents.Battle.Controller;
using GameContents.Battle.Skills;
using MorvelUtils.Math;

namespace Runner.Simulation;

/// <summary>
/// Learns skills for everybody. In the game the choice of computer players is the one that no seed decides; here it must
/// come out the same again.
/// </summary>
/// <param name="chance">Null: the same candidates always give the same choice.</param>
internal sealed class RepeatableLevelUp(RandomGeneratorByFixedSeed? chance) : ISkillLevelUpController
{
    private const int None = -1;

    private int selected = None;

    public void AskLevelUp(List<Skill> candidates)
    {
        if (candidates.Count == 0)
            return;

        var index = chance?.GetRandom(candidates.Count) ?? candidates.Sum(skill => skill.GetTemplateId()) % candidates.Count;
        selected = candidates[index].GetTemplateId();
    }

    public int GetLevelUpSkill(int turn) => selected;

    public void ResetLevelUpSkill(int skill, int turn) => selected = None;

    public void SetLevelUpSkill(int skill, int turn) => selected = skill;

    public bool IsChoosingSkill() => false;
}
