/*
 * Copies a login response into the player model and tells the rest of the client about it. SetUser
 * first fills the model through TakeOver, then sets the level and the login flag, saves the date
 * and nickname with the account on this device, raises LoggedIn and calls onComplete last. Reset
 * sends an empty response through the same TakeOver, so one list of assignments serves both
 * filling and clearing.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Network.Player;

/// <summary>Takes over what a login brings.</summary>
public sealed partial class UserInfo
{
    /// <summary>The player model is up to date, and the features take what is theirs; <see cref="InitScene"/> lists them.</summary>
    public event Action<LoginResponse, LoginNews>? LoggedIn;

    /// <summary>Nobody is logged in, and nobody listens. The saved account stays.</summary>
    public static void Reset()
    {
        // TakeOver touches neither the level, the login flag nor the listeners, so these three are
        // cleared by hand below.
        Instance.TakeOver(new LoginResponse());
        Instance.accountLevel = default;
        Instance.isLogin = false;
        Instance.LoggedIn = null;
    }

    /// <param name="onComplete">Told whether the player has chosen a first hero already.</param>
    public void SetUser(LoginResponse login, Action<bool>? onComplete = null)
    {
        // Has to come first: the level below is worked out from the heroes it brings, and
        // listeners read the model.
        TakeOver(login);
        accountLevel = AccountLevel.Of(CharacterUpgradedDatas); // what was reached before is no news
        isLogin = true;

        LocalUserData.LatestLoginDateTime = TimeControl.Clock.GetLocalNow().Ticks;
        LocalUserData.NickName = login.Nickname;
        SaveUserData();

        // Without a listener the news is not even worked out, because the null check skips the
        // arguments too. An exception in a listener keeps onComplete from being called.
        LoggedIn?.Invoke(login, LoginNews.Of(login));
        onComplete?.Invoke(FirstHeroId != 0);
    }

    /// <summary>
    /// Lists are taken over by reference, so later changes in place also show in the response. Deck
    /// pages are the exception: SetDeckInfo builds new ones without the -1 slots, so 5, -1, 7
    /// becomes 5, 7.
    /// </summary>
    private void TakeOver(LoginResponse login)
    {
        UserResourceData = login.UserData;
        UserPostData = login.PostDatas;
        CharacterUpgradedDatas = login.CharacterUpgradedDatas;
        UserQuestData = login.DailyAchievementDatas;
        QuestDay = login.QuestDay;
        EventData = login.EventDatas;
        ProductData = login.DailyGoodDatas;
        LimitedGoods = login.LimitedGoodses;
        TrophyRewardUpdateds = login.TrophyRewardUpdateds;
        SetTokens(login.OneTimeToken, login.MatchServerOneTimeToken, login.GameServerOneTimeToken);
        MatchServerAddress = login.MatchServerAddress;
        TournamentGameServerAddress = login.TournamentGameServerAddress;
        // Holds the chat token a second time; a later SetTokens does not reach this record.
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
        LeftPremiumSeconds = login.LeftPremiumSeconds;
        LeftSecondsToArenaSeasonEnd = login.LeftSecondsToArenaSeasonEnd;
        LeftSecondsToLabyrinthSeasonEnd = login.LeftSecondsToLabyrinthSeasonEnd;
        ClanRankingWarSeasonInfo = login.ClanRankingWarSeasonInfo;
    }
}
