/*
 * Turns experience into levels, levels into points, and points into learned skills. IncreaseExp
 * compares the level before and after, and OnLevelUp adds to stackedLevelUpPoint and asks
 * SkillLevelUpController for a choice. The answer is carried out later by ProcessSkillLevelUp,
 * outside turn processing, which spends one point and asks again while any are left. So only one
 * choice is open at a time, and the points hold the rest.
 */
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Skills;
using MorvelUtils.Log;
using MorvelUtils.Math;

namespace GameContents.Battle.Units;

// Experience, levels, and the skills learned for them.
public partial class Unit
{
    private const int LevelUpCandidates = 3;

    public void IncreaseExp(int exp)
    {
        if (IsNpc)
            return;

        var rate = battle.GetIncreasedExpRate();
        // Must be read before the experience is added, or no rise would be seen.
        var oldLevel = GetLevel();
        // A rate of 1 or less leaves the amount as it is, so it can't lower the gain. Above that
        // fractions are cut: 5 at 1.5 gives 7.
        this.exp += rate > 1 ? (int)(rate * exp) : exp;
        Raise(new ExpIncreasedEvent(battle.GetBattleEventIndex(), battle.CurrentTurn), static (e, handler) => handler.Process(e));

        var newLevel = GetLevel();
        if (newLevel == oldLevel)
            return;

        Log.Info($"{Nickname} level up! {oldLevel} -> {newLevel}");
        // Several levels at once make one call, with the difference as the number of points.
        OnLevelUp(newLevel - oldLevel);
    }

    public void OnLevelUp(int increasedLevel)
    {
        Raise(new LevelUpEvent(battle.GetBattleEventIndex(), battle.CurrentTurn), static (e, handler) => handler.Process(e));
        // Has to come before the asking, which gives up when there are no points.
        IncreaseStackedSkillLevelUpPointIfChoosing(increasedLevel);
        AskSkillLevelUp();
    }

    /// <summary>
    /// Adds whether or not a choice is open, and at least one point: 0 counts as 1, 3 as 3.
    /// </summary>
    public void IncreaseStackedSkillLevelUpPointIfChoosing(int increasedLevel) => stackedLevelUpPoint += Math.Max(1, increasedLevel);

    public bool AskSkillLevelUp()
    {
        // The points stay stacked; the next question comes once this choice has been carried out.
        if (SkillLevelUpController is { } choosing && choosing.IsChoosingSkill())
        {
            Log.Info("choosing skill...");
            return false;
        }

        if (stackedLevelUpPoint <= 0)
            return false;

        Log.Info($"asking level up. current level {GetLevel()}");
        var candidates = GetSkillLevelUpCandidates();
        if (candidates.Count > 0)
            SkillLevelUpController?.AskLevelUp(candidates);
        // True means there was a point to use, not that a question went out: there may be no
        // candidates or no controller. The point isn't spent here.
        return true;
    }

    /// <summary>
    /// The generator is made on first use and kept, so each call carries its sequence on and may
    /// offer other skills.
    /// </summary>
    public List<Skill> GetSkillLevelUpCandidates() => RandomPicker.Instance.GetSomeOfCandidates(
        LevelUpCandidates,
        characterSkillSet.GetLevelUpSkillCandidates(GetLevel()),
        randomGeneratorForOnlySkillLevelUpCandidate ??= MakeRandomGenerator());

    /// <summary>Carries out the choice for the current turn. A choice that doesn't add up is logged, and still counts.</summary>
    public void ProcessSkillLevelUp()
    {
        if (battle.ProcessingTurn)
            Log.AssertAndError("cannot acquire skill during processing turn");
        if (stackedLevelUpPoint < 0)
            Log.AssertAndError($"invalid stack {stackedLevelUpPoint}");
        if (!ValidateSkillPoint())
            Log.AssertAndError("skill points are not accurate!");

        var turn = battle.CurrentTurn;
        // Stops without a controller, or when it has -1, no choice, for this turn. "is var" always
        // matches and is there to name the id.
        if (SkillLevelUpController is not { } controller || controller.GetLevelUpSkill(turn) is var skillId && skillId == -1)
            return;

        if (stackedLevelUpPoint == 0)
        {
            Log.Warn($"Unit level up point is zero! {Nickname} skill template id : {skillId}");
            // Without a point the choice is thrown away, so it isn't met again.
            controller.ResetLevelUpSkill(skillId, turn);
            return;
        }

        characterSkillSet.ActivateOrLevelUp(skillId);
        controller.ResetLevelUpSkill(skillId, turn);
        Raise(new RefreshSkillEvent(skillId, battle.GetBattleEventIndex(), turn), static (e, handler) => handler.Process(e));
        if (stackedLevelUpPoint > 0)
        {
            // Taken off before asking: with 2 points one more question follows, with 1 none.
            stackedLevelUpPoint--;
            AskSkillLevelUp();
        }
    }

    /// <summary>Skill levels and open points together can't be more than the unit's level.</summary>
    public bool ValidateSkillPoint()
    {
        var points = stackedLevelUpPoint;
        foreach (var level in GetSkillLevelsForNextBattle())
            points += level + 1;
        return points <= GetLevel();
    }

    public int GetLevelUpPoint() => stackedLevelUpPoint;

    public bool IsHaveLevelUpPoint() => stackedLevelUpPoint > 0;
}
