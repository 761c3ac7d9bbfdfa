/*
 * Checks that the battle scene shows what the battle has calculated, without loss or repetition,
 * and in the right order. Battles run in a SpiedScene, whose HudSpy notes what reaches the screen,
 * and the notes are compared with the events the BattleManager has stored. Two further tests step
 * frame by frame to check the timeline and the animation after a move. BattleManager is shared, so
 * each battle is prepared before its scene is created.
 */
using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Field;

namespace Vorn.Client.Tests.Battle;

public sealed class ShownEventsTests
{
    /// <summary>
    /// The steps of a skill and the queue take events out of the same list, and at the higher speed the queue overtakes
    /// them. In these battles every hero fights.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whatever_happens_to_a_unit_is_shown_once(bool isDoubleSpeed)
    {
        using var screen = new BattleScreen();
        var heroes = PlayableCharacterListHolder.Instance.PlayableCharacters.ConvertAll(static hero => hero.Id);
        // Steps of five with teams of six overlap by one hero, and the modulo wraps the last team:
        // with 12 heroes the third team is 10, 11, 0, 1, 2, 3.
        for (var i = 0; i < heroes.Count; i += 5)
        {
            int[] team = [.. Enumerable.Range(i, 6).Select(index => heroes[index % heroes.Count])];
            new BattleLauncher(team[..3], team[3..], i, isDoubleSpeed, null).Prepare();
            var scene = new SpiedScene();

            screen.Play(() => screen.Screen.Game.Root.Add(scene));

            var events = BattleManager.Instance.GetAllInvokedEvents();
            // Hits, buffs and abnormal states go into one list of objects, as the spy keeps them.
            // Fascinated is left out of the expectation.
            var happened = events.OfType<DamageEvent>().Select(static e => (object)e.DamageSet)
                .Concat(events.OfType<AddBuffEvent>().Select(static e => e.Buff))
                .Concat(events.OfType<AddAbnormalStateEvent>().Select(static e => e.AbnormalState).Where(static state => state.Type() != AbnormalStateType.Fascinated))
                .ToList();
            // Except finds what was not shown but ignores repetitions, so the equal counts below
            // are needed to catch anything shown twice.
            Assert.Empty(happened.Except(scene.Spy.Shown));
            Assert.Equal(happened.Count, scene.Spy.Shown.Count);
            // Heals are compared by their sum, since the spy keeps only a total.
            Assert.Equal(events.OfType<HealEvent>().Sum(static e => e.Heal), scene.Spy.Healed);
            // The scene is removed before the next battle is prepared, so that only one is on the
            // screen at a time.
            scene.Destroy();
        }
    }

    /// <summary>Each step begins in the frame after the one before has ended, and none begins and ends in one frame.</summary>
    [Fact]
    public void Timed_steps_follow_each_other_and_the_battle_waits_for_the_last()
    {
        using var screen = new BattleScreen();
        BattleLauncher.Single.Prepare();
        var scene = new SpiedScene();
        screen.Screen.Game.Root.Add(scene); // never drawn, as a battle waits for its scenery
        screen.Screen.StepUnseen();
        var events = BattleManager.Instance.GetAllInvokedEvents();
        // The local functions in the steps read frame when they run, so each entry carries the
        // frame in which it happened.
        var (frame, before, happened) = (0, events.Count, new List<string>());
        foreach (var (name, playTime) in new[] { ("a", 0), ("b", 60), ("c", 0) })
            scene.AddStep(playTime, () => happened.Add($"{frame}: {name} begins"), () => happened.Add($"{frame}: {name} ends"));

        // A new event means that the battle has gone on, which it may do only after the last step.
        // The limit of 100 frames ends the loop if it never does.
        while (events.Count == before && frame < 100)
        {
            frame++;
            screen.Screen.StepUnseen();
        }

        // A step of length 0 still takes a frame to end. The 60 milliseconds of b last 3.6 frames
        // at 60 frames a second, so it begins in frame 3 and ends in frame 7.
        Assert.Equal(["1: a begins", "2: a ends", "3: b begins", "7: b ends", "8: c begins", "9: c ends"], happened);
        Assert.Equal(9, frame);
    }

    [Fact]
    public void Whoever_is_moved_asleep_sleeps_on()
    {
        using var screen = new BattleScreen();
        BattleLauncher.Single.Prepare();
        var scene = new SpiedScene();
        screen.Screen.Game.Root.Add(scene);
        screen.Screen.Step();
        var unit = scene.Hero.Unit;
        // The state is put on the unit itself, so after the events are cleared only the unit's own
        // data can tell the picture to return to Sleep.
        unit.AddAbnormalState(new AbnormalState(
            unit, 1, new SkillsTemplate(), new SkillsEffectsAbnormalStateTemplate { Id = 1, Type = AbnormalStateType.Sleep }, 3));
        BattleManager.Instance.ClearInvokedEvents(); // it fell asleep long ago

        scene.ShowOfHero(new MoveEvent(unit.Position, new Position(2), MoveReason.Moved, 0, 0));
        screen.Screen.Step(10);
        // Ten frames in, the move must be visible; otherwise the later check would also pass if
        // the move had never been played.
        Assert.True(IsPlaying("Move"));
        screen.Screen.Step(50);

        Assert.True(IsPlaying("Sleep"));

        bool IsPlaying(string name) => ((UnitHandler)scene.Hero.GetUnitHandler()).IsAnimationPlaying(name);
    }
}
