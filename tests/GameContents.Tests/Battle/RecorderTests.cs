/*
 * Checks both halves of a battle replay: the actions that units chose and the events that
 * followed. Actions go into an ActionControlRecorder, and an ActionControlReplayer built on it
 * gives them back by unit and by the battle's current turn. Events go into a BattleEventRecorder,
 * which compares later events with its records one after another and logs each mismatch.
 */
using GameContents.Battle.Controller;
using GameContents.Battle.EventRecords;
using GameContents.Battle.Events.UnitEvents;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace GameContents.Tests.Battle;

public class RecorderTests
{
    [Fact]
    public void Recorded_actions_come_back_in_their_turn()
    {
        var test = new TestBattle(new TestBattle.Settings());
        var (ally, enemy) = (test.Ally(), test.Enemy());
        var recorder = new ActionControlRecorder([]);
        // The numbers are indexes into the unit's active skills. Index 99 does not exist, so the
        // enemy gets null instead of an exception.
        Record(0, new ActionControl(ally.GetUnitInfo(), 1), new ActionControl(enemy.GetUnitInfo(), 99));
        Record(2, new ActionControl(ally.GetUnitInfo(), 0));
        var replayer = new ActionControlReplayer(recorder);
        replayer.SetBattle(test.Battle);

        var actions = new List<object?>();
        // The battle's own turn is the loop variable because the replayer looks it up there. Turns
        // 1 and 3 have no record and give null.
        for (; test.Battle.CurrentTurn < 4; test.Battle.CurrentTurn++)
        {
            actions.Add(replayer.GetUnitActionAtCurrentTurn(ally, []));
            Assert.Null(replayer.GetUnitActionAtCurrentTurn(enemy, []));
        }

        Assert.Equal([ally.GetActiveSkills()[1], null, ally.GetActiveSkills()[0], null], actions);

        void Record(int turn, params List<ActionControl> controls) =>
            recorder.RecordControl(new ActionControlData(turn, controls), turn, 0, null);
    }

    [Fact]
    public void A_replayed_event_is_compared_with_its_record()
    {
        var recorder = new BattleEventRecorder([]);
        var (ally, enemy) = (new UnitInfo(true, 0), new UnitInfo(false, 0));
        var gold = new DropGoldEvent(ally, 5, 1, 2);
        // A comparison uses up a record even when it fails, so four records serve the first four
        // calls and the fifth finds none.
        for (var i = 0; i < 4; i++)
            recorder.RecordEvent(gold, 0, ally);
        using var log = LogCapture.Start();

        Assert.True(recorder.ValidateEvent(new DropGoldEvent(ally, 5, 7, 2), ally)); // its number is not compared
        Assert.False(recorder.ValidateEvent(new DropGoldEvent(ally, 6, 1, 2), ally));
        Assert.False(recorder.ValidateEvent(gold, enemy));
        Assert.False(recorder.ValidateEvent(new DieEvent(ally, 1, 2), ally));
        Assert.False(recorder.ValidateEvent(gold, ally)); // no record is left

        string[] expected = ["SerializedString : ", "SentString : ", "recorded owner of event invalid! ", "recorded event name invalid! ", "no more recorded events! "];
        Assert.All(log.Lines.Zip(expected), static line => Assert.StartsWith(line.Second, line.First.Line));
        // Zip stops at the shorter list, so the count is checked apart. The differing amount logs
        // two lines, the other three failures one each.
        Assert.Equal(expected.Length, log.Lines.Count);
    }
}
