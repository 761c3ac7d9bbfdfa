using Protocol.GameWebAndClient;
using Vorn.Client.UI;

namespace Vorn.Client.Network.Player;

/// <summary>Takes over what a login brings.</summary>
public sealed partial class UserInfo
{
    private const int ShownRankers = 3;

    /// <param name="onComplete">Told whether the player has chosen a first hero already.</param>
    public void SetUser(LoginResponse login, Action<bool>? onComplete = null)
    {
        UserResourceData = login.UserData;
        UserPostData = login.PostDatas;
        CharacterUpgradedDatas = login.CharacterUpgradedDatas;
        UserQuestData = login.DailyAchievementDatas;
        EventData = login.EventDatas;
        ProductData = login.DailyGoodDatas;
        LimitedGoods = login.LimitedGoodses;
        TrophyRewardUpdateds = login.TrophyRewardUpdateds;
        SetTokens(login.OneTimeToken, login.MatchServerOneTimeToken, login.GameServerOneTimeToken);
        MatchServerAddress = login.MatchServerAddress;
        TournamentGameServerAddress = login.TournamentGameServerAddress;
        ChatServerInfo = new ChatServerInfo(login.ChatServerAddress, login.Channel, login.OneTimeToken);
        SetDeckInfo(login.DeckInfos);
        DeckIndex = login.DeckIndex;
        GameToReconnectInfo = login.GameToReconnectInfo;
        TournamentInfo = login.TournamentInfo;
        TournamentMatch = login.TournamentMatch;
        TournamentUserRecord = login.TournamentUserRecord;
        PreviousTournamentInfo = login.PreviousTournamentInfo;
        TournamentParticipatedCount = login.TournamentParticipatedCount;
        TournamentCurrentPoint = login.TournamentCurrentPoint;
        TournamentBestRank = login.TournamentBestRank;
        AccountAdminLevel = login.AdminLevel;
        NicknameChanged = login.NicknameChanged;
        ClanData = login.ClanData;
        ClanMemberInfo = login.ClanMemberInfo;
        ClanGoodsPurchasedInfos = login.ClanGoodsPurchasedInfo;
        StageStars = login.StageStars;
        FirstHeroId = login.FirstHeroId;
        OneTimeLimitedGoodsPurchasedInfo = login.OneTimeLimitedGoodsPurchasedInfo;
        LeftSecondsToArenaSeasonEnd = login.LeftSecondsToArenaSeasonEnd;
        LeftSecondsToLabyrinthSeasonEnd = login.LeftSecondsToLabyrinthSeasonEnd;
        ClanRankingWarSeasonInfo = login.ClanRankingWarSeasonInfo;
        accountLevel = AccountLevel.Of(CharacterUpgradedDatas); // what was reached before is no news
        isLogin = true;

        LocalUserData.LatestLoginDateTime = DateTime.Now.Ticks;
        LocalUserData.NickName = login.Nickname;
        SaveUserData();

        shell.ApplyLogin(login);
        AddLobbyNotices(login);
        var now = DateTime.Now.Ticks;
        if (EventData.Exists(running => running.BeginTime < now && now < running.EndTime))
            shell.RequestEventReward();
        onComplete?.Invoke(FirstHeroId != 0);
    }

    private void AddLobbyNotices(LoginResponse login)
    {
        // A player on the way back into a game has no time for the tournament.
        if (login.GameToReconnectInfo is null)
        {
            if (login.NeedTodayMatchResultNotice)
                shell.AddNotice(() => shell.ShowTournamentMatchResult(login.BlueMatchers, login.RedMatchers, login.TodayMatchBlueWin));
            if (login.PreviousTournamentInfo is { } season)
                shell.AddNotice(() => shell.ShowTournamentSeasonEnd(BestRankers(season)));
        }

        if (login.YouAreMasterNow)
        {
            shell.AddNotice(() => shell.ShowAlert(
                StringsHelper.GetMessage(StringsHelper.Message.Notice), StringsHelper.GetMessage(StringsHelper.Message.DelegatedMaster)));
        }
    }

    private static List<TournamentMatcherInfo> BestRankers(PreviousTournamentInfo season) =>
    [
        .. season.Rankers.OrderBy(ranker => ranker.Rank).Take(ShownRankers).Select(ranker => new TournamentMatcherInfo
        {
            Nickname = ranker.UserData.Nickname,
            Point = ranker.UserData.Point,
            Rank = ranker.Rank,
        }),
    ];
}
