/*
 * Checks battles that are launched to be watched: which options are accepted, that drawing and
 * speed leave the result alone, how the next battle begins and that nothing piles up.
 * BattleLauncher describes a battle, and BattleScreen either calculates it without a picture or
 * plays it through. Results are compared by a hash of the events in the shared BattleManager, so a
 * hash has to be taken before the next battle replaces them.
 */
using ClientDataContainer;
using GameContents.Battle;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine.Motion;

namespace Vorn.Client.Tests.Battle;

public sealed class WatchedBattleTests
{
    /// <summary>
    /// Parse answers null for what it refuses, such as four heroes on a side or a speed of 3.
    /// </summary>
    [Theory]
    [InlineData("mode", "single", true)]
    [InlineData("mode", "pvegolem", true)]
    [InlineData("mode", "PVPAutoSetBattle", false)]
    [InlineData("mode", "Max", false)]
    [InlineData("blue", "1001,1002,1003,1004", false)]
    [InlineData("speed", "3", false)]
    public void Only_battles_that_can_be_played_are_launched(string name, string value, bool isLaunched) =>
        Assert.Equal(isLaunched, BattleLauncher.Parse(new Dictionary<string, string> { [name] = value }) is not null);

    [Fact]
    public void The_picture_never_changes_the_battle_whatever_its_speed()
    {
        using var screen = new BattleScreen();
        var battle = BattleLauncher.Single;
        // The calculation without a picture is the reference for both watched battles.
        BattleScreen.Calculate(battle);
        var calculated = BattleScreen.HashOfEvents();

        var frames = screen.PlayToTheEnd(battle);
        var watched = BattleScreen.HashOfEvents();
        var fastFrames = screen.PlayToTheEnd(battle with { IsDoubleSpeed = true });

        Assert.Equal(calculated, watched);
        Assert.Equal(calculated, BattleScreen.HashOfEvents());
        // Double speed shortens steps by a factor of 1.5, about 0.67 of the time. The limit of 0.8
        // leaves room for what does not hurry: 3000 frames must become fewer than 2400.
        Assert.True(fastFrames < frames * 0.8, $"{fastFrames} frames at double speed, {frames} at normal speed");
    }

    [Fact]
    public void A_click_on_the_end_begins_the_next_battle()
    {
        using var screen = new BattleScreen();
        var battle = BattleLauncher.Single;
        battle.Launch();
        // Plays until the end popup is open, which the click needs.
        screen.PlayOpenScene();
        screen.Screen.Click(nameof(PopupBattleEnd));
        screen.Screen.Step(2);

        Assert.False(SceneBase.IsOpenPopup<PopupBattleEnd>());
        // The next battle differs from the last by its seed, raised by one.
        Assert.Equal(battle.Seed + 1, BattleLauncher.Watched!.Seed);
        Assert.Equal(BattleState.Playing, BattleManager.Instance.Battle!.State);
    }

    [Fact]
    public void One_battle_after_the_other_leaves_nothing_behind()
    {
        using var screen = new BattleScreen();
        var heroes = PlayableCharacterListHolder.Instance.PlayableCharacters.ConvertAll(static hero => hero.Id);
        var left = new List<(int Nodes, int Routines, int Tweens, long Bytes)>();
        for (var i = 0; i < 10; i++)
        {
            // Teams follow one another through the list and wrap around: with 20 heroes the fourth
            // team is 18, 19, 0, 1, 2, 3.
            int[] team = [.. Enumerable.Range(i * 6, 6).Select(index => heroes[index % heroes.Count])];
            screen.PlayToTheEnd(new BattleLauncher(team[..3], team[3..], i, IsDoubleSpeed: true, null));
            // Popups and the scene are released and one more step is run before counting, so that
            // only what outlives a battle is counted. The full collection keeps garbage out of the
            // bytes.
            SceneBase.ReleaseAllPopupResource();
            JinterSceneManager.OpenScene!.Destroy();
            screen.Screen.Game.Step(1);
            left.Add((screen.Screen.Game.Root.Descendants().Count(), JinterCoroutineManager.TotalCount, Tweens.Player.Count, GC.GetTotalMemory(forceFullCollection: true)));
        }

        // The first battles fill the stores of pictures and texts.
        Assert.Equal(left[1] with { Bytes = 0 }, left[^1] with { Bytes = 0 });
        // Memory varies, so it is compared with the fifth battle and may grow by a tenth plus 4
        // million bytes: 100 million may become just under 114 million.
        Assert.True(left[^1].Bytes < left[4].Bytes * 1.1 + 4e6, string.Join('\n', left));
    }
}
