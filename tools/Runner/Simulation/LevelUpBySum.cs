using GameContents.Battle.Controller;
using GameContents.Battle.Skills;

namespace Runner.Simulation;

/// <summary>
/// Learns skills for everybody. In the game computer players choose by chance; here the same candidates always give the
/// same choice, so that a run can be repeated.
/// </summary>
internal sealed class LevelUpBySum : ISkillLevelUpController
{
    private const int none = -1;

    private int selected = none;

    public void AskLevelUp(List<Skill> candidates)
    {
        if (candidates.Count > 0)
            selected = candidates[candidates.Sum(skill => skill.GetTemplateId()) % candidates.Count].GetTemplateId();
    }

    public int GetLevelUpSkill(int turn) => selected;

    public void ResetLevelUpSkill(int skill, int turn) => selected = none;

    public void SetLevelUpSkill(int skill, int turn) => selected = skill;

    public bool IsChoosingSkill() => false;
}
