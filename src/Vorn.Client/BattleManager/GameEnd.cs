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
    private const int TrophiesPerReward = 100;

    /// <summary>The labyrinth's road begins behind this round.</summary>
    private const int FirstLabyrinthReward = 10;

    private static UserData Resources => UserInfo.Instance.UserResourceData;

    public static async void Process(GCProtocol.EndGame message, JoinedGame game, BattleManager session)
    {
        BattleResultControl.IsTeamLeader = message.IsTeamLeader;
        var (trophies, record) = (Resources.HighestTrophyPoint, Resources.GetRecord(message.HighRecordPveMode));
        message.AddTo(Resources);
        List<BattlePassTypeForTrophyReward> roads = [];
        if (Resources.HighestTrophyPoint > trophies && PraiseTrophies(trophies))
            roads.Add(BattlePassTypeForTrophyReward.Pvp);
        if (message.PveHighRecord > record && FindRoad(message.HighRecordPveMode, record, message.PveHighRecord) is { } road)
            roads.Add(road);

        var isWinUnearned = message is { Win: true, IsUnearned: true };
        if (isWinUnearned || (message.GoldDiff, message.PointDiff, message.PveCardsDiff) != (0, 0, 0))
            MainControl.AddNotice(() => ShowReward(message));
        BattleAssetData.TakeEnds(message.PlayerInfos);
        if (message.PlayerInfos is [{ Nickname: var nickname }, ..] && nickname.Contains(Consts.TournamentNicknameSuffix, StringComparison.Ordinal))
            MainControl.AddNotice(LogInAgain);

        game.ReceivedEndGame = true;
        session.GameManager?.SetGameStartTicks(TimeControl.Stopwatch.GetLocalNow().Ticks - message.TotalGameElapsedSecond * TimeSpan.TicksPerSecond);
        BattleResultControl.IsUnearned = message.IsUnearned;
        if (session.GameManager?.GameMode is null or GameMode.PVP && !isWinUnearned)
            UserInfo.Instance.UpdateArenaRecord(message.Win);
        SocialControl.UpdateLeaderboardArena(message.Win);
        SocialControl.UpdateAchievement();

        // The player sees the end of the game meanwhile, however slow the server is.
        foreach (var raised in roads)
        {
            await WebServerClientModule.Instance.UpdateTrophyRewardUpdated(raised);
            MainControl.UpdateRewardNotice(raised, true);
        }
    }

    /// <param name="before">The most that there ever were.</param>
    /// <returns>Whether there is a new reward on the arena's road.</returns>
    private static bool PraiseTrophies(int before)
    {
        var storyProgress = StageStars.GetStageProgress(UserInfo.Instance.StageStars);
        StoryProcessor.ReserveAcquiredSetPopup(Math.Max(before / Consts.TrophiesPerSet, storyProgress), Resources.TrophyPoint / Consts.TrophiesPerSet);
        return before / TrophiesPerReward != Resources.TrophyPoint / TrophiesPerReward;
    }

    /// <returns>The road on which there may be a new reward.</returns>
    private static BattlePassTypeForTrophyReward? FindRoad(GameMode mode, int before, int record)
    {
        switch (mode)
        {
            case GameMode.PVE:
                var last = TemplateContainer<TrophiesOfPveTemplate>.Values.Count + FirstLabyrinthReward;
                return record > FirstLabyrinthReward && (record <= last || before < last) ? BattlePassTypeForTrophyReward.Pve : null;
            case GameMode.PVEScarecrow:
                return BattlePassTypeForTrophyReward.PveOfScarecrow;
            case GameMode.PVEGolem:
                return BattlePassTypeForTrophyReward.PveOfGolem;
            case GameMode.PVEDragon:
                return BattlePassTypeForTrophyReward.PveOfDragon;
            default:
                return null;
        }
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
