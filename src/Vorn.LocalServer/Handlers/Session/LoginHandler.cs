using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Session;

internal sealed class LoginHandler(TimeProvider clock, DailyReset dailyReset, Mailbox mailbox, RewardGiver giver, GameRegistry games) : IHandler<Login, LoginResponse>
{
    private static readonly ChatType[] LimitedChats = [ChatType.ClanPromotion, ChatType.PvpCode, ChatType.LabyrinthCode, ChatType.DungeonCode];

    public LoginResponse Handle(Player player, Login request)
    {
        dailyReset.Apply(player);
        mailbox.RemoveExpired(player);
        var premiumSeconds = giver.PremiumSecondsLeft(player);
        OpenPremiumRoads(player.Resources, premiumSeconds > 0);
        var (chatToken, matchToken, gameToken) = player.MakeTokens();

        var now = clock.GetLocalNow().DateTime;
        var (day, week, month) = (SecondsTo(NextDay(now)), SecondsTo(NextWeek(now)), SecondsTo(NextMonth(now)));
        return new LoginResponse
        {
            Ok = true,
            Nickname = player.Nickname,
            NicknameChanged = player.NicknameChanged,
            AdminLevel = player.AdminLevel,
            UserData = player.Resources,
            CharacterUpgradedDatas = player.Heroes,
            FirstHeroId = player.FirstHeroId,
            DeckInfos = player.Decks,
            DeckIndex = player.DeckIndex,
            StageStars = player.Stages,
            ChatServerAddress = ServerAddresses.Ip,
            MatchServerAddress = ServerAddresses.Ip,
            OneTimeToken = chatToken,
            MatchServerOneTimeToken = matchToken,
            GameServerOneTimeToken = gameToken,
            GameToReconnectInfo = games.FindOf(player.Nickname) is not { } game ? null : new GameToReconnectInfo
            {
                GameMode = game.Mode,
                GameId = game.Id,
                GameServerIp = ServerAddresses.Ip,
                OneTimeToken = gameToken,
                Started = game.Started.UtcTicks,
            },
            PostDatas = mailbox.List(player),
            DailyGoodDatas = player.DailyGoods,
            DailyAchievementDatas = player.Quests,
            OneTimeLimitedGoodsPurchasedInfo = player.OneTimeGoods.ConvertAll(id => (id, 1)),
            TrophyRewardUpdateds = [.. Enumerable.Range(0, (int)BattlePassTypeForTrophyReward.Max)
                .Select(road => (BattlePassTypeForTrophyReward)road)
                .Select(road => new TrophyRewardUpdated { TrophyType = road, Updated = player.MarkedRoads.Contains(road) ? 1 : 0 })],
            AdvertisementInfo = new AdvertisementInfo
            {
                AdvertisementChance = player.AdvertisementsLeft,
                RemainCoolTimeSecond = (int)Math.Max(0, (player.NextAdvertisement - clock.GetUtcNow()).TotalSeconds),
            },
            LeftPremiumSeconds = premiumSeconds,
            LeftSecondsToNextDayReset = day,
            LeftSecondsToNextWeekReset = week,
            LeftSecondsToNextMonthReset = month,
            LeftSecondsToArenaSeasonEnd = month,
            LeftSecondsToLabyrinthSeasonEnd = month,
            LeftSecondsToClanDungeonSeasonEnd = week,
            DungeonOfToday = ResourceCalculator.GetGameModeOfToday(),
            ClanMemberInfo = new ClanMemberInfo { Nickname = player.Nickname, Class = ClanClass.Max }, // the client reads it without a clan, too
            GlobalChatRestrictions = [.. LimitedChats.Select(kind => new GlobalChatRestriction { ChatType = kind })],
            TournamentInfo = new TournamentInfo { DayIndex = -1 },
            TournamentUserRecord = new TournamentUserRecord { Rank = -1 },
            TournamentBestRank = -1,
        };

        // A rest of a second counts whole: at 0 the client would at once ask for a new login.
        int SecondsTo(DateTime time) => (int)Math.Ceiling((time - now).TotalSeconds);
    }

    private static void OpenPremiumRoads(UserData resources, bool isOpen) =>
        resources.BattlePass = resources.BattlePassPve = resources.BattlePassPveScarecrow =
            resources.BattlePassPveDragon = resources.BattlePassPveGolem = isOpen ? 1 : 0;

    private static DateTime NextDay(DateTime now) => now.Date.AddDays(1);

    private static DateTime NextWeek(DateTime now) => ResourceCalculator.GetWeekChangedTime(now.Date).AddDays(7);

    private static DateTime NextMonth(DateTime now) => now.Date.AddDays(1 - now.Day).AddMonths(1);
}
