/*
 * Opens the tournament windows one after the other in each language and looks for faults in their
 * texts. The data come from UserInfo and from two made-up teams, so no login is needed. The local
 * function Look does the work for each window: it clears the popups, opens the window, lets it
 * settle, saves a picture and checks the words on the screen.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client.Tests.Scenes.Tournament;

/// <summary>What the tournament tells without a server.</summary>
public sealed class TournamentWindowTests
{
    [Theory]
    [ClassData(typeof(Languages))]
    public void Every_window_can_be_read(string language)
    {
        using var client = new ClientScreen(language);
        var user = UserInfo.Instance;
        user.LocalUserData = new ClientUserData { NickName = "Juniper" };
        user.FirstHeroId = 1000;
        user.TournamentMatch = new TournamentMatch { LeftSeconds = 50 };
        user.TournamentUserRecord = new TournamentUserRecord { Rank = 1234, RankersCount = 5678, UserData = new TournamentUserData { Point = 12345 } };
        // The middle one bears the player's own nickname, so that the windows have an own entry to
        // show. The ranks are 1234 to 1236, long enough to try the width of the fields.
        var team = Enumerable.Range(1, 3).Select(static rank => new TournamentMatcherInfo
        {
            Nickname = rank == 2 ? "Juniper" : "Wolfgang", ClanName = "SaltyAnchors", Point = 12345, PointDiff = 38, Rank = 1233 + rank, EarnedClanPoint = 10,
        }).ToList();
        // The same three with ranks 1 to 3, as 1234 - 1233 = 1. The points won are left at zero.
        var best = team.ConvertAll(static player => new TournamentMatcherInfo { Nickname = player.Nickname, ClanName = player.ClanName, Point = player.Point, Rank = player.Rank - 1233 });

        Look("preview", () => JinterUIManager.ShowPopup<TournamentMatchUI>().SetupPreview(team, team));
        Look("result", () => JinterUIManager.ShowPopup<TournamentMatchUI>().SetupResult(team, team, blueWin: true));
        Look("first", static () => TournamentFirstParticipateUI.Instantiate().Setup());
        Look("day", TournamentControl.OpenDailyRewards);
        // This window is closed by hand, and the half second lets it go before the next one opens.
        TournamentControl.DailyRewardInfoUI.Close();
        client.Screen.StepSeconds(0.5);
        Look("season", TournamentControl.OpenSeasonRewards);
        TournamentControl.SeasonRewardInfoUI.Close();
        client.Screen.StepSeconds(0.5);
        Look("season-end", () => ClanControl.Open(TournamentControl.SeasonEndInfoUI).Setup(best));
        TournamentControl.SeasonEndInfoUI.Close();
        client.Screen.StepSeconds(0.5);
        JinterSceneManager.SetCurrentScene(SceneType.MainScene);
        Look("loading", static () => JinterUIManager.ShowLoading(Loading.LoadingType.Tournament));
        Look("search", static () => JinterUIManager.ShowLoading(Loading.LoadingType.Match));

        void Look(string name, Action open)
        {
            // What is still open would mix its texts into the picture and into the search for
            // faults.
            JinterUIManager.CloseAllPopup();
            open();
            client.Screen.StepSeconds(1);
            // The language is part of the name, so the runs do not overwrite each other's
            // pictures.
            client.SavePng($"tour/tournament-{name}-{language}");
            Assert.Empty(TextFaults.Find(client.Screen));
        }
    }
}
