/*
 * Opens a session and answers with the state of the account. Handle first brings the player up to
 * date (daily reset, mailbox, premium roads, new tokens), then copies the result into one large
 * answer, and finally lets the social and tournament parts add theirs. The order matters: what is
 * read into the answer must already have been refreshed, and the mails are listed at the very end.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Wars;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Session;

internal sealed class LoginHandler(
    TimeProvider clock, DailyReset dailyReset, Advertisements advertisements, Mailbox mailbox, RewardGiver giver, Calendar calendar, GameRegistry games, SocialLogin social, TournamentLogin tournament)
    : IHandler<Login, LoginResponse>
{
    public LoginResponse Handle(Player player, Login request)
    {
        player.OpenOn(request.AuthInfo!.Password);
        // Before anything is read for the answer, as goods, quests and the quest day must be those
        // of today.
        dailyReset.Apply(player);
        mailbox.RemoveOldest(player);
        // Read once, so that the roads opened below and the seconds told to the client agree.
        var premiumSeconds = giver.PremiumSecondsLeft(player);
        OpenPremiumRoads(player.Resources, premiumSeconds > 0);
        // Made anew at each login. The game token goes out twice, by itself and in the info for
        // returning to a running game.
        var (chatToken, matchToken, gameToken) = player.MakeTokens();

        var now = clock.GetLocalNow().DateTime;
        // Three spans serve six fields: arena and labyrinth seasons end with the month, the clan
        // dungeon season with the week.
        var (day, week, month) = ResetTimes.From(clock);
        var answer = new LoginResponse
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
                IsTournament = game.Tournament is not null,
            },
            EventDatas = [calendar.EventOf(now)],
            DailyGoodDatas = player.DailyGoods,
            DailyAchievementDatas = player.Quests,
            QuestDay = player.Day.DayNumber,
            OneTimeLimitedGoodsPurchasedInfo = player.OneTimeGoods.ConvertAll(id => (id, 1)),
            TrophyRewardUpdateds = [.. Enumerable.Range(0, (int)BattlePassTypeForTrophyReward.Max)
                .Select(road => (BattlePassTypeForTrophyReward)road)
                .Select(road => new TrophyRewardUpdated { TrophyType = road, Updated = player.MarkedRoads.Contains(road) ? 1 : 0 })],
            AdvertisementInfo = new AdvertisementInfo
            {
                AdvertisementChance = player.AdvertisementsLeft,
                RemainCoolTimeSecond = (int)advertisements.TimeToNext(player).TotalSeconds,
            },
            LeftPremiumSeconds = premiumSeconds,
            LeftSecondsToNextDayReset = day,
            LeftSecondsToNextWeekReset = week,
            LeftSecondsToNextMonthReset = month,
            LeftSecondsToArenaSeasonEnd = month,
            LeftSecondsToLabyrinthSeasonEnd = month,
            LeftSecondsToClanDungeonSeasonEnd = week,
            DungeonOfToday = ResourceCalculator.GetGameModeOfToday(),
        };
        // Both need the finished answer object, since they add to it rather than return something.
        social.Fill(answer, player);
        tournament.Fill(answer, player);
        // A player with a running game gets no news of finished ones now; LeftGame stays stored
        // for a later login.
        if (answer.GameToReconnectInfo is null) // whoever goes back into a game hears of others later
        {
            answer.LeftBattle = DeckFights.TakeLeft(player);
            answer.LeftGame = player.LeftGame?.Data;
            // Cleared only after its data is in the answer, so the result is shown once.
            player.LeftGame = null;
        }

        // Listed after all other steps, so that mail which they put in is already there.
        answer.PostDatas = mailbox.List(player); // the rewards of wars among them
        return answer;
    }

    /// <summary>
    /// Premium opens all five passes together, 1 for open and 0 for closed. Since every login
    /// writes them, premium that has run out closes them again at the next one.
    /// </summary>
    private static void OpenPremiumRoads(UserData resources, bool isOpen) =>
        resources.BattlePass = resources.BattlePassPve = resources.BattlePassPveScarecrow =
            resources.BattlePassPveDragon = resources.BattlePassPveGolem = isOpen ? 1 : 0;
}
