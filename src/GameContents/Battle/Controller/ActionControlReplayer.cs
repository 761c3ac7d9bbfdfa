/*
 * Answers each unit from the record of the current turn, which the first request of that turn
 * fetches from the recorder. SetBattle has to come first, since the turn number is read from the
 * battle.
 */
using GameContents.Battle.Skills;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Controller;

/// <summary>Repeats recorded actions.</summary>
public sealed class ActionControlReplayer(ActionControlRecorder actionControlRecorder) : IActionController
{
    private Battle battle = null!; // given before the first turn
    private ActionControlData? thisTurnActionControlData;
    private int poppedTurn = -1; // the first turn is 0 and has a record too

    public void SetBattle(Battle battle) => this.battle = battle;

    public ActiveSkill? GetUnitActionAtCurrentTurn(Unit caller, List<ActiveSkill> skills)
    {
        TryPopActionControl();
        var callerInfo = caller.GetUnitInfo();
        var control = thisTurnActionControlData?.ActionControls.Find(control => control.UnitInfo.IsEqual(callerInfo));
        var activeSkills = caller.GetActiveSkills();
        // The recorded index counts in the caller's full list of active skills, not in the skills
        // passed in. Without an entry or with an index out of range the unit gets null.
        return control is not null && control.SkillIndex >= 0 && control.SkillIndex < activeSkills.Count
            ? activeSkills[control.SkillIndex]
            : null;
    }

    public void TryPopActionControl()
    {
        // The recorder gives a turn's record only once, so a second pop would replace it with null
        // for the units still to act.
        if (poppedTurn == battle.CurrentTurn)
            return;

        poppedTurn = battle.CurrentTurn;
        thisTurnActionControlData = actionControlRecorder.PopThisTurnActionControl(poppedTurn);
    }
}
