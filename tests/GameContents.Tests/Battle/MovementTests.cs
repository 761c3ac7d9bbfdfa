/*
 * Checks how units walk along the row: who blocks them, when a cell is full, and how traps stop a
 * walker, are cleared and run out. The tests build a fresh TestBattle, place units with
 * SetPosition, walk with TryMove or ask CanMove, and then read positions, the battle's Traps and
 * the event log. Offsets count from the unit's present cell. Lay and MakeTrap take their abnormal
 * state from the loaded tables, so a TestBattle has to exist before they are called.
 */
using ClientDataContainer;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;

namespace GameContents.Tests.Battle;

/// <summary>On a row of five cells; the allies start on cell 0 and the enemies on cell 4.</summary>
public class MovementTests
{
    private static readonly TestBattle.Settings TwoAgainstTwo = new()
    {
        Allies = [TestBattle.Fighter, TestBattle.Thief],
        Enemies = [TestBattle.Knight, TestBattle.Priest],
    };

    /// <summary>
    /// With the blocker on 2, a walk of 3 from cell 0 is cut to 2. An offset of -2 from cell 3
    /// crosses the same blocker and still reaches 1.
    /// </summary>
    [Theory]
    [InlineData(0, 3, null, true, 3)]
    [InlineData(0, 5, null, false, 0)] // out of the field
    [InlineData(0, 3, 2, true, 2)] // onto the blocker's cell, not past it
    [InlineData(2, 1, 2, true, 2)]
    [InlineData(3, 1, 2, true, 2)] // back to the blocker that was jumped over
    [InlineData(3, -2, 2, true, 1)] // only the way forward is blocked
    public void A_walk_ends_at_a_blocking_enemy(int start, int offset, int? blocker, bool isMoved, int end)
    {
        var test = new TestBattle(TwoAgainstTwo);
        var walker = test.Ally();
        walker.SetPosition(start);
        if (blocker is { } cell)
        {
            test.Enemy().SetPosition(cell);
            test.Enemy().SetBlocking();
        }

        Assert.Equal(isMoved, walker.TryMove(offset, MoveReason.Moved));
        Assert.Equal(end, walker.Position.GetX());
        // A refused walk leaves no MoveEvent. Placing units with SetPosition must not log one
        // either, or the count would be off.
        Assert.Equal(isMoved ? 1 : 0, test.Log.Take().OfType<MoveEvent>().Count());
    }

    [Fact]
    public void The_dead_block_nobody()
    {
        var test = new TestBattle(TwoAgainstTwo);
        test.Enemy().SetPosition(2);
        test.Enemy().SetBlocking();
        test.Enemy().Assassinate(test.Ally());

        Assert.True(test.Ally().TryMove(3, MoveReason.Moved));

        Assert.Equal(3, test.Ally().Position.GetX());
    }

    [Fact]
    public void A_cell_is_full_with_three_of_a_side_the_dead_and_the_charmed_included()
    {
        var test = new TestBattle(TwoAgainstTwo with { Allies = [TestBattle.Fighter, TestBattle.Thief, TestBattle.Priest] });
        test.Ally(1).SetPosition(2);
        test.Ally(2).SetPosition(2);
        test.Enemy(0).SetPosition(2);
        test.Ally(2).Assassinate(test.Enemy());
        Assert.True(test.Ally().CanMove(2)); // enemies take no room

        // The charmed knight now counts for the allies: with one living and one dead ally on cell
        // 2 that makes three, so the same move is refused.
        test.Enemy(0).Put(AbnormalStateType.Fascinated);

        Assert.False(test.Ally().CanMove(2));
    }

    [Fact]
    public void The_first_trap_on_the_way_stops_the_walker()
    {
        var test = new TestBattle(TwoAgainstTwo);
        var layer = test.Enemy();
        // Laid from far to near, so the trap on 2 has to win by its place and not by its age.
        Lay(layer, 3);
        Lay(layer, 2);
        // AddTrap is called directly for its result: the layer already has a trap on cell 2, so
        // another is refused.
        Assert.False(test.Battle.AddTrap(layer, new SkillsTemplate(), MakeTrap(5), new Position(2)));
        Lay(test.Ally(1), 1); // the own side's traps never go off

        Assert.True(test.Ally().TryMove(4, MoveReason.Moved));

        Assert.Equal(2, test.Ally().Position.GetX());
        Assert.Equal([1, 3], test.Battle.Traps.Select(static trap => trap.Position.GetX()).Order());
        Assert.Equal(TrapDestroyedReason.Worked, Assert.Single(test.Log.Take().OfType<TrapDestroyedEvent>()).Reason);

        // From here on the walker destroys the trap on 3 without stopping and gets from 2 to 4.
        // The own side's trap on 1 is left.
        test.Ally().SetRemoveTrapByStep();
        Assert.True(test.Ally().TryMove(2, MoveReason.Moved));
        Assert.Equal(4, test.Ally().Position.GetX());
        Assert.Single(test.Battle.Traps);
    }

    /// <summary>
    /// A count of 0 clears one trap and 1 clears two, while -1 clears all four.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 2)]
    [InlineData(-1, 4)]
    public void Clearing_takes_one_trap_more_than_asked_for(int count, int cleared)
    {
        var test = new TestBattle(TwoAgainstTwo);
        for (var x = 0; x < 4; x++)
            Lay(test.Enemy(), x);

        test.Ally().RemoveAnyTrap(count);

        // Compared unsorted: the traps go from the front of the list and the rest keep their
        // order. With two cleared, cells 2 and 3 remain.
        Assert.Equal(Enumerable.Range(cleared, 4 - cleared), test.Battle.Traps.Select(static trap => trap.Position.GetX()));
    }

    [Fact]
    public void A_trap_lives_for_turns_of_the_whole_battle()
    {
        var test = new TestBattle(TwoAgainstTwo);
        Lay(test.Enemy(), 2, life: 2);
        Lay(test.Enemy(), 3, life: -1);

        // A life of 2 outlasts the first call and ends with the second; a life of -1 does not run
        // out.
        test.Battle.OnTrapTurnExpired();
        Assert.Equal(2, test.Battle.Traps.Count);
        test.Battle.OnTrapTurnExpired();

        Assert.Equal(3, Assert.Single(test.Battle.Traps).Position.GetX());
        Assert.Equal(TrapDestroyedReason.Expired, Assert.Single(test.Log.Take().OfType<TrapDestroyedEvent>()).Reason);
    }

    private static void Lay(Unit master, int x, int life = 9) => master.CreateTrap(new SkillsTemplate(), MakeTrap(life), new Position(x));

    private static TrapsTemplate MakeTrap(int life) => new()
    {
        Id = 1,
        Life = life,
        Duration = 1,
        AbnormalStateRef = TemplateContainer<SkillsEffectsAbnormalStateTemplate>.Values.First(static state => state.Type == AbnormalStateType.Restrict),
    };
}
