/*
 * Plays the tournament through the real client screens against the game servers that LobbyScreen
 * brings along, with a clock the tests move. Some tests set the match or the season record in
 * UserInfo and refresh the windows themselves; others let the servers decide and log in again at a
 * later hour to see what they tell. LogInLater is the step that carries such a test through days,
 * and Look lets a window settle and saves its picture. UserInfo and the window controls are
 * static, so the screen must have entered the lobby before a test touches them, which the
 * constructor sees to.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine.Input;
using Vorn.LocalServer.Games;

namespace Vorn.Client.Tests.Scenes.Tournament;

public sealed class TournamentTests : IDisposable
{
    private readonly MovedClock clock = new();
    private readonly LobbyScreen player;

    public TournamentTests()
    {
        // A hero phase of one second keeps the wait for the fight short, and the clock is the one
        // the tests move.
        player = new LobbyScreen(clock: clock, games: new LiveGameSettings { HeroPhase = TimeSpan.FromSeconds(1) });
        player.EnterLobby();
    }

    private static string OwnName => UserInfo.Instance.LocalUserData.NickName;

    public void Dispose() => player.Dispose();

    [Fact]
    public void The_boards_show_the_best_and_always_the_player()
    {
        player.Screen.Click("Ranking");
        player.WaitFor<RankUI>();
        Look("ranking");
        foreach (var board in new[] { "ArenaBoard", "LabyrinthBoard" })
        {
            player.Screen.Click(board);
            player.Screen.WaitUntil(static () => !JinterUIManager.IsLoading());
            Look(board);
            // Rows that are out of sight are left out, so the last one found is the last one
            // shown. That row must carry the player's own name, whatever the rank.
            var rows = player.Screen.Game.Root.Descendants().OfType<RankUIItem>().Where(static row => row.ActiveInTree).ToList();
            Assert.True(rows.Count > 4);
            Assert.Contains(rows[^1].Descendants().OfType<Engine.Widgets.Label>(), static label => label.Text == OwnName);
        }

        player.Screen.Click("ClanDungeonBoard");
        player.Screen.WaitUntil(static () => !JinterUIManager.IsLoading());
        Look("ranking-2");
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        Assert.False(RankControl.RankUI.IsOpen);
    }

    [Fact]
    public void Everything_about_the_days_match_can_be_read()
    {
        TournamentControl.OpenDailyRewards();
        Look("tournament-rewards");
        player.Screen.Click("SeasonRank1Box");
        player.WaitFor<TournamentSeasonRewardInfoUI>();
        Look("tournament-season");
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        Assert.False(TournamentControl.SeasonRewardInfoUI.IsOpen || TournamentControl.DailyRewardInfoUI.IsOpen);

        // The season is kept here because ShowLobby overwrites it in UserInfo, first with null,
        // and the later lobbies need it back.
        var season = UserInfo.Instance.TournamentInfo;
        ShowLobby("lobby-no-season", null, null);
        ShowLobby("lobby-no-match", season, null);
        ShowLobby("lobby-match-over", season, new TournamentMatch { State = TournamentStateType.BlueWinRewardGiven });
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.TournamentWaiting), player.Screen.Texts);
        // With an hour to go the button is there, but the click is answered by the notice that one
        // can play in the last minute.
        ShowLobby("lobby-match", season, new TournamentMatch { State = TournamentStateType.Ready, LeftSeconds = 3600 });
        player.Screen.Click("Participate");
        player.Screen.Step();
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.TournamentCanPlayBeforeOneMinute), player.Screen.Texts);
        player.Screen.StepSeconds(0.5);
        player.Screen.Press(Key.Enter);
        player.Screen.StepSeconds(0.5);

        // The lobby stays open past the match.
        clock.Move(TimeSpan.FromHours(1.5));
        // 3600 seconds less an hour and a half leaves about -1800. The state is still Ready, so
        // the text must come from the time alone.
        player.Screen.Step(2);
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.TournamentProcessing), player.Screen.Texts);
        // One hour more makes it about -5400. The state has not changed, yet the match now counts
        // as ended and the lobby also speaks of waiting for the next one.
        clock.Move(TimeSpan.FromHours(1));
        player.Screen.Step(2);
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.TournamentEnded), player.Screen.Texts);
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.TournamentWaiting), player.Screen.Texts);

        var best = Enumerable.Range(1, 3).Select(static rank => new TournamentMatcherInfo { Nickname = "Bartleby", ClanName = "Sunny Side Up", Point = 2480, PointDiff = 20 + rank, Rank = rank, EarnedClanPoint = 7 }).ToList();
        // The own gain is the base for a win plus two streak steps, so that the result has a
        // streak to tell of.
        var own = new TournamentMatcherInfo { Nickname = OwnName, Point = 1620, PointDiff = Consts.TournamentBaseWinPoint + 2 * Consts.TournamentStreakPoint, Rank = 24, EarnedClanPoint = 20 };
        JinterUIManager.ShowPopup<TournamentMatchUI>().SetupPreview([own, .. best.Take(2)], best);
        Look("tournament-preview");
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        // The sides are swapped against the preview: the player now stands in the second team, and
        // since blue, the first one, has lost, the window must speak of a win.
        JinterUIManager.ShowPopup<TournamentMatchUI>().SetupResult(best, [own, .. best.Take(2)], blueWin: false);
        Look("tournament-result");
        Assert.Contains(StringsHelper.GetMessage(StringsHelper.Message.TournamentResultWin), player.Screen.Texts);
        // The whole sorted list is compared, so a streak line too many fails the test just as a
        // missing one does.
        Assert.Equal(["2 in a row", "3 in a row"], player.Screen.Texts.Where(static text => text.EndsWith("in a row", StringComparison.Ordinal)).Order());
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        ClanControl.Open(TournamentControl.SeasonEndInfoUI).Setup(best);
        Look("tournament-season-end");
        JinterUIManager.ShowLoading(Loading.LoadingType.Tournament);
        Look("tournament-loading");
    }

    /// <summary>Who has no match today finds no way into one.</summary>
    private void ShowLobby(string picture, TournamentInfo? season, TournamentMatch? match)
    {
        (UserInfo.Instance.TournamentInfo, UserInfo.Instance.TournamentMatch) = (season, match);
        // The lobby is already open, so it has to be told to read the pair that was just set.
        player.Find<TournamentUI>()!.Refresh();
        Look(picture);
        // The button depends on there being a match and not on its state: a match whose rewards
        // are given still shows it, a season without a match does not.
        Assert.Equal(match is not null, player.Find<TournamentUI>()!.Descendants().Any(static node => node is { Name: "Participate", ActiveInTree: true }));
    }

    /// <summary>The lobby, which may be open when a slow answer comes, counts to the match and no longer to midnight.</summary>
    [Fact]
    public void The_first_stage_brings_a_newcomer_into_todays_match()
    {
        // Seven hours on, today's match is less than an hour away, which the range below relies
        // on.
        clock.Move(TimeSpan.FromHours(7));
        Assert.Null(UserInfo.Instance.TournamentMatch);

        StoryControl.ReportClear(new StageStars { TemplateId = Consts.BaseStageId, Stars = [new StageStar { Completed = true }, new StageStar(), new StageStar()] });
        // The match comes with a later answer of the server, so the button is waited for and not
        // expected at once.
        player.Screen.WaitUntil(() => player.Screen.Clickables.Any(static button => button.Name == "Participate"), "the way into the match");

        Assert.InRange(TournamentControl.TimeToMatch, TimeSpan.FromMinutes(55), TimeSpan.FromHours(1));
        Look("tournament-newcomer");
    }

    /// <summary>The player joins in the last minute, is led back after a new start, leaves the fight to the others, and reads the next time how it ended; a season ends with the best three.</summary>
    [Fact]
    public void The_match_of_the_day_is_joined_and_told_of()
    {
        // UserInfo learns of a match at login, so the clock goes on by half days, with a new login
        // each time, until there is one.
        while (UserInfo.Instance.TournamentMatch is null)
            LogInLater(TimeSpan.FromHours(12));
        // Thirty seconds before the start lies within the last minute, in which joining is
        // allowed. The same thirty seconds are moved below to begin the match.
        LogInLater(TournamentControl.TimeToMatch - TimeSpan.FromSeconds(30));
        player.Screen.Click("Participate");
        player.Screen.StepSeconds(0.5);
        player.SavePng("tournament-waiting");
        clock.Move(TimeSpan.FromSeconds(30));
        player.Screen.WaitUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.PickbanScene, "the hero phase");
        // Starting the client anew cuts the running connection. The error this logs has to be
        // announced before it happens.
        player.ExpectError("Socket error");
        player.Start();
        player.Screen.WaitUntil(static () => BattleManager.Instance.Battle?.GetPlayingUnit() is not null, "the fight", seconds: 60);
        Look("tournament-back");
        // Without its session the player takes no further part, and the others have to finish the
        // fight.
        NetworkClientModule.Instance.DisposeCGSession();
        // Both must hold: the games have played out, and none of them still lists the player.
        // Otherwise the next login could lead back into the fight instead of to the result.
        player.Screen.WaitUntil(() => player.Servers.Games.PlayOutAsync().IsCompleted && player.Servers.Games.FindOf(OwnName) is null, "the end of the match");
        LogInLater(TimeSpan.FromSeconds(1));
        Look("tournament-told");
        Assert.Contains(OwnName, player.Screen.Texts);

        // A season has to end within eight daily logins. The window is looked for before each one,
        // so the clock stops on the day that it opens.
        for (var days = 0; player.Find<TournamentSeasonEndInfoUI>() is null && days < 8; days++)
            LogInLater(TimeSpan.FromDays(1));
        Look("tournament-season-told");
        Assert.Contains(OwnName, player.Screen.Texts);
    }

    /// <summary>
    /// The clock moves before the start, so that the login already happens at the new time. The
    /// half second after the main scene has appeared gives windows that open on their own time to
    /// do so.
    /// </summary>
    private void LogInLater(TimeSpan time)
    {
        clock.Move(time);
        player.Start();
        player.WaitFor<MainSceneUI>();
        player.Screen.StepSeconds(0.5);
    }

    /// <summary>
    /// The best places are named by rank, the others by their share of all rankers: 4 of 400 is 1%,
    /// and 12 of 400 is 3% and falls into the top 5%. 201 of 400 is 50.25% and still counts as the
    /// top 50%. Rank 0, a player without a place, gets the last reward.
    /// </summary>
    [Theory]
    [InlineData(2, 400, "Rank 2")]
    [InlineData(4, 400, "Top 1%")]
    [InlineData(12, 400, "Top 5%")]
    [InlineData(201, 400, "Top 50%")]
    [InlineData(400, 400, "Top 100%")]
    [InlineData(0, 400, "Top 100%")]
    public void The_place_in_the_season_decides_the_reward(int rank, int rankers, string name)
    {
        UserInfo.Instance.TournamentUserRecord = new TournamentUserRecord { Rank = rank, RankersCount = rankers };
        var reward = TournamentControl.GetCurrentReward();
        Assert.Equal(name, reward.Name);
        Assert.NotNull(reward.Box);
    }

    /// <summary>
    /// Steps the screen for 0.9 seconds first, so that the picture shows the window open and not on
    /// its way.
    /// </summary>
    private void Look(string name)
    {
        player.Screen.StepSeconds(0.9);
        player.SavePng(name);
    }
}
