using ClientDataContainer;
using Protocol.ClientAndGame;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;

namespace Vorn.Client;

/// <summary>Takes over what a live game has brought the player.</summary>
internal static class GameEnd
{
    private static UserData Resources => UserInfo.Instance.UserResourceData;

    public static async void Process(GCProtocol.EndGame message, JoinedGame game, BattleManager session)
    {
        BattleResultControl.IsTeamLeader = message.IsTeamLeader;
        var (trophies, record) = (Resources.HighestTrophyPoint, Resources.GetRecord(message.HighRecordPveMode));
        message.AddTo(Resources);
        if (Resources.HighestTrophyPoint > trophies)
            PraiseTrophies(trophies);

        var isWinUnearned = message is { Win: true, IsUnearned: true };
        if (isWinUnearned || (message.GoldDiff, message.PointDiff, message.PveCardsDiff) != (0, 0, 0))
            MainControl.AddNotice(() => ShowReward(message));
        BattleAssetData.TakeEnds(message.PlayerInfos);
        if (message.PlayerInfos is [{ Nickname: var nickname }, ..] && nickname.Contains(Consts.TournamentNicknameSuffix, StringComparison.Ordinal))
            MainControl.AddNotice(LogInAgain);

        game.ReceivedEndGame = true;
        session.GameManager?.SetGameStartTicks(TimeControl.Stopwatch.GetLocalNow().Ticks - message.TotalGameElapsedSecond * TimeSpan.TicksPerSecond);
        session.GameManager?.GetSecondToEndGame(); // stops the clock: the last blows are still to be shown, and the minutes left are worth points
        BattleResultControl.IsUnearned = message.IsUnearned;
        if (session.GameManager?.GameMode is null or GameMode.PVP && !isWinUnearned)
            UserInfo.Instance.UpdateArenaRecord(message.Win);
        SocialControl.UpdateLeaderboardArena(message.Win);
        SocialControl.UpdateAchievement();

        if (RaisedRoads.Find(message.HighRecordPveMode, trophies, record, Resources) is { } road)
        {
            MainControl.UpdateRewardNotice(road, true); // at once: while a slow server answers, the player may empty the road
            await WebServerClientModule.Instance.UpdateTrophyRewardUpdated(road);
        }
    }

    /// <summary>Trophies open sets of items, and so does the story.</summary>
    /// <param name="before">The most that there ever were.</param>
    public static void PraiseTrophies(int before)
    {
        var storyProgress = StageStars.GetStageProgress(UserInfo.Instance.StageStars);
        StoryProcessor.ReserveAcquiredSetPopup(Math.Max(before / Consts.TrophiesPerSet, storyProgress), Resources.HighestTrophyPoint / Consts.TrophiesPerSet);
    }

    private static void ShowReward(GCProtocol.EndGame message)
    {
        MainControl.RefreshProperty();
        MainControl.MainScene?.MainSceneUI.Current?.UpdateDungeonReward();
        LeftBattle.TellGains(
            StringsHelper.GetMessage(StringsHelper.Message.BattleReward),
            message is { Win: true, IsUnearned: true } ? StringsHelper.GetMessage(StringsHelper.Message.LeftGameUnearned) : "",
            message.GoldDiff, message.PointDiff, message.PveCardsDiff);
    }

    /// <summary>Tournament games are played under another name.</summary>
    private static void LogInAgain() => JinterUIManager.ShowAlert(
        StringsHelper.GetMessage(StringsHelper.Message.Notice), StringsHelper.GetMessage(StringsHelper.Message.TournamentLoginAgain),
        static () => JinterSceneManager.LoadScene(SceneType.InitScene));
}
