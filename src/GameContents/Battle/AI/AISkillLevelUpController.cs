using GameContents.Battle.Controller;
using GameContents.Battle.Skills;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.AI;

/// <summary>
/// Chooses the skill level-ups of units without a player, at random and at once. This is the one choice that the battle's
/// seed does not decide: in a live game the server makes it and tells everybody.
/// </summary>
public sealed class AISkillLevelUpController : ISkillLevelUpController
{
    private const int NoSkill = -1;

    private int selected = NoSkill;

    public void AskLevelUp(List<Skill> candidates)
    {
        foreach (var candidate in candidates)
        {
            if (candidate.level >= Consts.MaxDefaultSkillLevel)
                Log.AssertAndError($"invalid skill level! {candidate.level}");
        }

        if (candidates.Count == 0)
        {
            Log.AssertAndError("invalid count!");
            return;
        }

        selected = RandomPicker.Instance.GetSomeOfCandidates(1, candidates, new RandomGenerator())[0].Template.Id;
        Log.Info($"skill selected as {selected}");
    }

    public int GetLevelUpSkill(int turn) => selected;

    public void ResetLevelUpSkill(int skill, int turn) => selected = NoSkill;

    public void SetLevelUpSkill(int skill, int turn) =>
        Log.AssertAndError($"ai controller does not implement setlevelupskill function {skill}");

    public bool IsChoosingSkill() => false;
}
