/*
 * Leads the player into the ranking war and feeds its bracket screen. Enter chooses between a
 * notice, the last result and the bracket scene. That scene calls ClanRankMatchClanAsync, which
 * puts the screen up first and fills it when the server has answered.
 * LoadClanRankingWarMatchClanInfoAsync later replaces only the two teams beside the bracket.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The ranking war: sixteen clans, one round a day. When the last one is over, its button leads to the result.</summary>
public static class ClanRankWarControl
{
    public static OpenScreen<ClanRankWarUI> ClanRankWarUI { get; } = new();

    /// <summary>
    /// Counts from 0 and is used as the round of a BracketPlace. Values from 0 to 3 mean that a
    /// round is being fought; anything else sends Enter to the result.
    /// </summary>
    private static int Day => UserInfo.Instance.ClanRankingWarSeasonInfo.TournamentDayIndex;

    /// <summary>From the lobby's clan side.</summary>
    public static void Enter()
    {
        SoundManager.PlayClickLevel1();
        if (UserInfo.Instance.ClanData is null)
            Prompts.Tell(Message.ClanDungeonEnterClanMember);
        else if (Day is < 0 or >= BracketPlace.Rounds)
            ClanRankWarResultControl.LoadClanRankingWarResultRankingAsync();
        else
            JinterSceneManager.LoadSceneAsync(SceneType.ClanRankWarScene);
    }

    public static async void ClanRankMatchClanAsync()
    {
        var screen = JinterUIManager.AddUI<ClanRankWarUI>();
        ClanRankWarUI.Current = screen;
        screen.Setup();
        var season = await Servers.Ask(
            new LoadClanRankingWarMatchClan(), static refused => Prompts.TellRefusal("[ClanRankWarControl] ClanRankMatchClanAsync() response : ", refused, BackToMain));
        // During the wait the screen may have been closed, or closed and opened again. Comparing
        // with the screen of this call keeps a late answer from being shown on another one.
        if (season is null || ClanRankWarUI.Current != screen)
            return;

        // Missing names become empty strings, so a player without clan data simply has no clan
        // marked as own.
        screen.Show(
            Bracket.Make(season.RoundOf16, season.RoundOf8, season.RoundOf4, season.RoundOf2), Day, UserInfo.Instance.ClanData?.Name ?? "",
            new WarTeam(season.TeamClanData1?.ClanName ?? "", season.TeamClanMarkIndex1, season.TeamUserDatas1),
            new WarTeam(season.TeamClanData2?.ClanName ?? "", season.TeamClanMarkIndex2, season.TeamUserDatas2));
    }

    private static void BackToMain() => JinterSceneManager.LoadSceneAsync(SceneType.MainScene);

    /// <summary>The match that this clan fights today.</summary>
    public static async void LoadClanRankingWarMatchClanInfoAsync(string clanName)
    {
        var request = new LoadClanRankingWarMatchClanInfo(clanName, Day);
        if (await Servers.Ask(request, "[ClanRankWarControl] LoadClanRankingWarMatchClanInfoAsync() response : ") is { } match)
        {
            // The screen may be gone by the time the answer arrives, and then the answer is
            // dropped.
            ClanRankWarUI.Current?.Refresh(
                new WarTeam(match.TeamClanName1, match.TeamClanMarkIndex1, match.TeamUserDatas1),
                new WarTeam(match.TeamClanName2, match.TeamClanMarkIndex2, match.TeamUserDatas2));
        }
    }
}

[Scene(SceneType.ClanRankWarScene)]
public sealed class ClanRankWarScene : BaseScene
{
    protected override void AwakeScene() => JinterSceneManager.SetCurrentScene(SceneType.ClanRankWarScene);

    protected override void ShowScene() => ClanRankWarControl.ClanRankMatchClanAsync();

    protected override void DestroyScene() => ClanRankWarControl.ClanRankWarUI.Close();

    public override bool EndsWithDay => true;
}
