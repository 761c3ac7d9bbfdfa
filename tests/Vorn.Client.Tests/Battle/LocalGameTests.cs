/*
 * Plays battles in the client alone, without any server, and checks the rounds, the start columns,
 * a scene that fails and the choice of scene. BattleLauncher puts a prepared game into the shared
 * BattleManager, and the scene plays it while the screen is stepped. That session outlives a test,
 * so Dispose clears it each time, and the tests that change user data put it back themselves.
 */
using GameContents.Battle;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI;

namespace Vorn.Client.Tests.Battle;

public sealed class LocalGameTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance for each case and disposes it even after a failure,
    /// so no case begins with the game of another.
    /// </summary>
    public void Dispose()
    {
        BattleManager.Instance.DeleteGameManager();
        BattleManager.Instance.EndBattle();
    }

    /// <summary>An arena game has every kind of round, and battles of others that go on when the player's own is over.</summary>
    [Theory]
    [InlineData("PVP", 7, BattleResultControl.Type.Arena)]
    [InlineData("PVEGolem", 1, BattleResultControl.Type.Labyrinth)]
    public void A_game_is_played_round_by_round_to_its_end(string mode, int leastRounds, BattleResultControl.Type results)
    {
        using var screen = new BattleScreen();
        // The results are static, and damage left over from an earlier game could satisfy the last
        // check.
        BattleAssetData.ResultBattleDataClear();

        BattleLauncher.Parse(new Dictionary<string, string> { ["mode"] = mode })!.Prepare();
        var game = BattleManager.Instance.GameManager!;
        if (mode == "PVP")
            game.GetBlueTeamDatas().ForEach(static player => GrowUp(player.CharacterData)); // they win both team fights

        screen.PlayOpenScene();

        Assert.True(game.AllRoundFinished);
        Assert.Equal(mode == "PVP", screen.Screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.BattleVersus, 2, 0)));
        // Rounds count from zero, so 7 stands for at least eight rounds of an arena game.
        Assert.True(game.Round >= leastRounds, $"it ended after round {game.Round}");
        Assert.Equal(results, BattleResultControl.UIType);
        Assert.Equal(game.GetWinner(), BattleResultControl.IsWin);
        Assert.True(BattleAssetData.GetResultBattleData(BattleManager.Instance.NicknameLocal)!.DamageDealt > 0);
    }

    private static void GrowUp(CharacterData hero)
    {
        // Takes the last entry of the experience table. The levels are made from the hero's own
        // skills, one for each, so that both lists have the same length.
        hero.Variables.Exp = Consts.ExpPerLevel[^1];
        hero.Variables.SkillLevels = hero.Skills.ConvertAll(static _ => Consts.MaxDefaultSkillLevel);
    }

    [Fact]
    public void Teammates_choose_their_own_start_column_and_not_the_players()
    {
        using var screen = new BattleScreen();
        BattleLauncher.Parse(new Dictionary<string, string> { ["mode"] = "PVP" })!.Prepare();
        JinterSceneManager.LoadScene(SceneType.BattleScene);
        screen.Screen.Step(2);

        // The teammate comes first on purpose: his offset of 1 must leave the player's column at
        // 0. In the other order the player's own 1 would hide a mistake.
        Assert.Equal(0, ChooseFront(BattleManager.Instance.GameManager!.GetBlueTeamDatas()[1].Nickname));
        Assert.Equal(1, ChooseFront(BattleManager.Instance.NicknameLocal));

        int ChooseFront(string nickname)
        {
            // The event only waits in the session until the next frame handles it, hence the step
            // before the column is read.
            BattleManager.Instance.InsertUiEvents(new ChangedInitiaiXEvent { Nickname = nickname, InitialXOffset = 1 });
            screen.Screen.Step();
            return BattleManager.Instance.Battle!.GetPlayingUnit()!.GetNextRoundInitialX();
        }
    }

    [Fact]
    public void A_round_begins_on_the_column_that_the_player_chose_before_it()
    {
        using var screen = new BattleScreen();
        UserInfo.Instance.UserResourceData.TrophyPoint = 300; // from which on players choose
        BattleLauncher.Parse(new Dictionary<string, string> { ["mode"] = "PVP" })!.Prepare();
        JinterSceneManager.LoadScene(SceneType.BattleScene);

        GameContents.Battle.Battle? before = null;
        // Runs until the session holds another battle than the one in which the choice was made,
        // which means that the next round has begun. The limit of 6000 frames ends the loop if
        // that never happens.
        for (var frame = 0; frame < 6000 && (before is null || BattleManager.Instance.Battle == before); frame++)
        {
            screen.Screen.StepUnseen();
            // Passes over frames in which the choice is already made or the panel is not yet
            // active.
            if (before is not null || screen.Screen.Game.Root.Descendants().OfType<ChoiceStartPoint>().FirstOrDefault() is not { ActiveInTree: true } panel)
                continue;

            // The second floor has index 1, which has to be the hero's x in the next round.
            panel.OnButtonClick(panel.Children.OfType<ChoiceFloor>().ElementAt(1));
            before = BattleManager.Instance.Battle;
        }

        // Put back before the checks, so that a failing one leaves no trophies to other tests.
        UserInfo.Instance.UserResourceData.TrophyPoint = 0;
        Assert.NotSame(before, BattleManager.Instance.Battle);
        Assert.Equal(1, BattleManager.Instance.Battle!.GetPlayingUnit()!.Position.GetX());
    }

    [Fact]
    public void Nobody_plays_on_half_a_battlefield()
    {
        using var client = new ClientScreen();
        client.Screen.AllowsErrors = true;
        client.ExpectError("no figures");
        BattleLauncher.Parse(new Dictionary<string, string> { ["mode"] = "PVP" })!.Prepare();
        client.Screen.Game.Root.Add(new BrokenScene());

        client.Screen.StepSeconds(2);

        // The exception comes before any turn is played, and the battle must then stay at its
        // beginning.
        Assert.Equal(0, BattleManager.Instance.Battle!.CurrentTurn);
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.FailedToGameStart), client.Screen.Texts);
    }

    /// <summary>
    /// Fails when the scene writes its round text, with the very message that the test has
    /// announced as expected.
    /// </summary>
    private sealed class BrokenScene : LocalBattleScene
    {
        protected override void RefreshRoundString() => throw new InvalidOperationException("no figures");
    }

    [Fact]
    public void Without_any_game_the_sample_battle_is_played()
    {
        using var screen = new BattleScreen();
        // Nothing is prepared here and any game is removed, so the scene has to fall back on its
        // sample with six fighters.
        BattleManager.Instance.DeleteGameManager();
        BattleManager.Instance.EndBattle();

        screen.PlayOpenScene();

        Assert.Equal(6, BattleAssetData.RoundBattleDataDic.Count);
        Assert.False(BattleManager.Instance.IsBattleStarted());
    }

    /// <summary>
    /// Stage 1000 is a tutorial for a player without heroes and a plain story battle for one with
    /// 25, while 1002 stays a tutorial even with 25. The stage of -1 goes with the modes outside
    /// the story.
    /// </summary>
    [Theory]
    [InlineData(GameMode.PVEStory, 1000, 0, BattleSceneKind.Tutorial)]
    [InlineData(GameMode.PVEStory, 1000, 25, BattleSceneKind.Story)]
    [InlineData(GameMode.PVEStory, 1002, 25, BattleSceneKind.Tutorial)]
    [InlineData(GameMode.PVEStory, 1003, 0, BattleSceneKind.Story)]
    [InlineData(GameMode.PVPAutoSetting, -1, 0, BattleSceneKind.AutoSetting)]
    [InlineData(GameMode.PVE, -1, 0, BattleSceneKind.Local)]
    public void Each_game_gets_its_kind_of_scene(GameMode mode, int stage, int heroes, BattleSceneKind expected)
    {
        using var screen = new BattleScreen();
        // Makes as many upgraded heroes as the case asks for, with ids from 1000 on: 25 gives 1000
        // to 1024 and 0 an empty list.
        UserInfo.Instance.CharacterUpgradedDatas = [.. Enumerable.Range(1000, heroes).Select(static id => new CharacterUpgradedData(id, 0, 0, [], new SkillAlignmentInfo(id, new List<int>()), []))];
        var team = new GameContents.Battle.Party.PartyMakingInfo(Consts.TeamType.Blue, [LocalPlayers.MakeComputer("Player", 1001)]);
        // Built directly, because only the choice is tested and no scene has to be loaded.
        var game = new GameManager(mode, 1, team, new(Consts.TeamType.Red, []), BattleManager.Instance.CreateUnitEventHandler, true, NetworkType.Local, stage, TimeProvider.System);

        Assert.Equal(expected, BattleSceneSelector.Choose(game));
        UserInfo.Instance.CharacterUpgradedDatas = [];
    }
}
