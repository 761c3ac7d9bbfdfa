/*
 * Plays small battles through TestBattle and checks their course and outcome: order of events,
 * turn order, end, rewards, sides and special trades. A test builds a battle from settings, drives
 * it by single steps or to its end, and reads the events from the battle's log. Taking events from
 * that log also empties it, so a test can discard what its preparation raised. The result must
 * depend on the settings and the seed alone.
 */
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Events.UnitEvents;
using Protocol.GameWebAndClient;

namespace GameContents.Tests.Battle;

public class BattleTests
{
    private static readonly TestBattle.Settings ThreeAgainstThree = new()
    {
        Allies = [TestBattle.Fighter, TestBattle.Magician, TestBattle.Priest],
        Enemies = [TestBattle.Knight, TestBattle.Thief, TestBattle.Magician],
        Exp = 800,
        SkillLevel = 2,
    };

    [Fact]
    public void The_same_inputs_give_the_same_events_on_every_thread()
    {
        // The expected list is recorded before any parallel run, so that state shared between
        // battles would show up as a difference. A second seed must give another list, or the
        // comparison would prove nothing.
        var expected = Record(1);

        var repeated = new List<string>[8];
        Parallel.For(0, repeated.Length, new ParallelOptions { MaxDegreeOfParallelism = 8 }, index => repeated[index] = Record(1));

        Assert.All(repeated, events => Assert.Equal(expected, events));
        Assert.NotEqual(expected, Record(2));

        static List<string> Record(int seed) => new TestBattle(ThreeAgainstThree with { Seed = seed }).Play().Log.Heard
            .ConvertAll(static heard => $"{heard.Event.GetId()} {heard.Event.Turn} {heard.Hearer?.Nickname} {heard.Event.GetType().Name} {TextOf(heard.Event)}");

        // Only these kinds are compared with their contents; for the others the id, turn, hearer
        // and type must do.
        static string TextOf(GameContents.Battle.Events.BattleEvent e) =>
            e is DamageEvent or StartTurnEvent or RandomGeneratorUsedEvent or HealEvent ? e.GetSerializedString() : "";
    }

    [Fact]
    public void Events_are_numbered_without_a_gap_and_the_first_turn_begins_after_the_skills_of_the_start()
    {
        var heard = new TestBattle(ThreeAgainstThree).Play().Log.Heard;

        Assert.Equal(Enumerable.Range(0, heard.Count), heard.Select(static entry => entry.Event.GetId()));
        // Sorting the turns changes nothing, so the turn number never goes back.
        Assert.Equal(heard.Select(static entry => entry.Event.Turn).Order(), heard.Select(static entry => entry.Event.Turn));
        var firstTurn = heard.FindIndex(static entry => entry.Event is StartTurnEvent);
        // If no turn had begun, the index would be -1, nothing would be taken and this check would
        // fail.
        Assert.Contains(heard.Take(firstTurn), static entry => entry.Event is StartPassiveSkillEvent or AddBuffEvent or AddAbnormalStateEvent);
    }

    [Fact]
    public void The_next_step_is_foretold_and_a_tie_goes_to_the_ally()
    {
        // Three equal units fill their gauges at the same pace, so all are ready in the same tick
        // and the order rests on the tie rule alone.
        var test = new TestBattle(new TestBattle.Settings { Allies = [TestBattle.Thief, TestBattle.Thief], Enemies = [TestBattle.Thief] });
        ProcessActionResult result;
        do
        {
            // The forecast has to be asked for before each step and must not change the battle, or
            // the step after it would differ.
            var expected = test.Battle.ExpectNextRaceTurn();
            result = test.Battle.RaceTurn();
            Assert.Equal(expected, result);
        }
        while (result == ProcessActionResult.TickPassed);

        var (hearer, turn) = test.Log.Heard.Find(static heard => heard.Event is StartTurnEvent);
        Assert.Equal("B0", hearer!.Nickname);
        Assert.Equal(1, test.Battle.CurrentTurn);
        Assert.All(((StartTurnEvent)turn).SpeedAndActionGauges, gauge => Assert.True(gauge.ActionGauge >= 100));
    }

    /// <summary>
    /// The empty slot leaves no entry behind, and the three fields that the item leaves unset are
    /// written as -1.
    /// </summary>
    [Fact]
    public void The_turn_s_event_passes_over_gaps_among_the_items() =>
        Assert.Equal([(1, 1000, -1, -1, -1)], new StartTurnEvent(0, 0, [], 0, 0, false, [null!, new ItemData(1, 1000)], null, 0).ItemDatas);

    [Theory]
    [InlineData(false, true)] // the losers get double
    [InlineData(true, false)] // the game server deals the gold
    public void The_end_pays_both_sides_unless_the_server_does(bool isOnline, bool isPaid)
    {
        var test = new TestBattle(new TestBattle.Settings { Round = 12, IsOnline = isOnline });
        // Round 12 is paid by the last entry of the table. If that were 10, the winners would get
        // 10 and the losers 20, with the event of the winners first.
        var reward = Consts.RoundClearGold[^1];

        test.Battle.Stop(); // both are unhurt: the allies win

        Assert.True(test.Battle.Winner);
        Assert.Equal(isPaid ? reward : 0, test.Ally().ItemInfo.GetGold());
        Assert.Equal(isPaid ? 2 * reward : 0, test.Enemy().ItemInfo.GetGold());
        Assert.Equal(isPaid ? [reward, 2 * reward] : [], test.Log.Take().OfType<DropGoldEvent>().Select(static e => e.Diff));
    }

    [Fact]
    public void When_both_sides_fall_in_one_turn_the_battle_is_lost()
    {
        var test = new TestBattle(new TestBattle.Settings());
        // Both sides fall before the battle checks for its end, so neither is seen to have won
        // first.
        test.Enemy().Assassinate(test.Ally());
        test.Ally().Assassinate(test.Enemy());
        // Throws away the events of the two deaths, so that the first one left is the one that
        // announces the result.
        test.Log.Take();

        Assert.True(test.Battle.CheckBattleEnded());

        Assert.False(test.Battle.Winner);
        Assert.IsType<LoseEvent>(test.Log.Take()[0]);
        Assert.Equal(ProcessActionResult.Ended, test.Battle.RaceTurn());
        Assert.False(test.Battle.Exit());
    }

    [Fact]
    public void Charmed_units_fight_for_the_other_side()
    {
        var test = new TestBattle(new TestBattle.Settings { Allies = [TestBattle.Fighter, TestBattle.Thief], Enemies = [TestBattle.Knight, TestBattle.Priest] });
        // One charmed unit on each side changes places with the other: each list holds the unit
        // that stayed, then the one that came over.
        test.Ally(1).Put(AbnormalStateType.Fascinated);
        test.Enemy(1).Put(AbnormalStateType.Fascinated);

        Assert.Equal([test.Ally(0), test.Enemy(1)], test.Battle.GetAllAliveTargetableUnits(true));
        Assert.Equal([test.Enemy(0), test.Ally(1)], test.Battle.GetAllAliveTargetableUnits(false));
    }

    [Fact]
    public void Special_trades_count_for_both_sides_and_the_later_of_a_kind_applies()
    {
        // The same battle without trades gives the base speed to compare with.
        var plain = new TestBattle(new TestBattle.Settings { Mode = GameMode.PVEStory });
        var test = new TestBattle(new TestBattle.Settings
        {
            Mode = GameMode.PVEStory,
            Trades = [Trade(SpecialTradeType.ThreeRoundSpeedUp, 5), Trade(SpecialTradeType.ThreeRoundSpeedUp, 8), Trade(SpecialTradeType.ThreeRoundDiscount, 30)],
        });

        // Of the bonuses 5 and 8 only the later counts, so the enemy gains 8 and not 13. A
        // discount of 30 leaves a price factor of 0.7, and without a gold trade that rate stays
        // 1.0.
        Assert.Equal(plain.Enemy().GetSpeed() + 8, test.Enemy().GetSpeed());
        Assert.Equal(0.7, test.Battle.GetDiscount());
        Assert.Equal(1.0, test.Battle.GetGoldIncreaseRate());

        static StageSpecialTradesTemplate Trade(SpecialTradeType type, int value) => new() { Id = 1, Type = type, Value = value };
    }
}
