/*
 * Checks what the end of a game writes to an account, without playing the game. Finish builds a
 * LiveGame with one player by hand and gives it to the GameResults of the running servers. The
 * tests then log in and read quests, marked roads and resources from the answer, with Done and
 * Marked to make them comparable. Finish looks the account up by its nickname, so the client has
 * to exist first.
 */
using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Match;
using static ClientDataContainer.PeriodicQuestType;
using static Protocol.GameWebAndClient.BattlePassTypeForTrophyReward;

namespace Vorn.LocalServer.Tests.LiveGames;

/// <summary>What a game brought is there when nobody has seen its end, and no client that tells of it adds to it.</summary>
public class GameResultsTests
{
    /// <summary>
    /// Length of each game made here, and also the number of rounds seen unless a test asks for
    /// fewer.
    /// </summary>
    private const int Rounds = 12;

    /// <summary>
    /// A row holds the mode, whether the game is won, the quests that must then stand at 1, and the
    /// road that must be marked, null for none. A lost arena game, for instance, counts for DoArena
    /// but not for WinArena.
    /// </summary>
    [Theory]
    [InlineData(GameMode.PVP, true, new[] { DoArena, WinArena }, Pvp)]
    [InlineData(GameMode.PVP, false, new[] { DoArena }, null)]
    [InlineData(GameMode.PVE, false, new[] { DoLabyrinth }, Pve)]
    [InlineData(GameMode.PVEGolem, false, new[] { DoLabyrinth }, PveOfGolem)]
    [InlineData(GameMode.PVEClanDungeon, true, new PeriodicQuestType[0], null)]
    public async Task Quests_and_roads_are_counted_once_however_often_a_client_tells_of_them(GameMode mode, bool isWinner, PeriodicQuestType[] deeds, BattlePassTypeForTrophyReward? road)
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        // The won arena game has to beat this record, and the login must then name 90 as the
        // beaten one.
        servers.Change(client.Nickname, static player => player.Resources.HighestTrophyPoint = player.Resources.TrophyPoint = 90);

        // The game ran for twelve rounds, but the player saw none of them, so no quest may move.
        Finish(servers, client, mode, isWinner, seenRounds: 0);
        Assert.Empty(Done(await client.Login()));

        // Now all twelve rounds are seen. A count of exactly 1 also shows that the game before
        // left nothing behind.
        Finish(servers, client, mode, isWinner);
        var login = await client.Login();
        Assert.Equal(deeds.Select(static deed => (deed, 1)), Done(login));
        Assert.Equal(road, Marked(login));
        Assert.Equal(road == Pvp ? 90 : null, login.LeftGame!.BeatenTrophyPoint);

        // Takes the mark away, so that a mark at the last login could only come from the requests
        // below.
        if (road is { } opened)
            await client.Ask(new RemoveTrophyRewardUpdated(opened));
        // The client claims one more than it was told, 2 instead of 1, and does so twice from the
        // same login. The answer has to stay at 1 both times.
        for (var i = 0; i < 2; i++)
        {
            // Where no road is expected the client tells of the arena's, which must not become
            // marked either.
            await client.Ask(new UpdateTrophyRewardUpdated(road ?? Pvp));
            var quests = login.DailyAchievementDatas.FindAll(quest => deeds.Contains(MissionOf(quest)));
            var answer = await client.Ask(new ProgressDailyAchievement(quests.ConvertAll(static quest => quest.TemplateId), quests.ConvertAll(static quest => quest.Count + 1), login.QuestDay));
            Assert.All(answer.UpdatedAchievementDatas, static quest => Assert.Equal(1, quest.Count));
        }

        login = await client.Login();
        Assert.Equal(deeds.Select(static deed => (deed, 1)), Done(login));
        Assert.Null(Marked(login));
    }

    /// <summary>They bring gold, too.</summary>
    [Fact]
    public async Task A_few_rounds_of_the_labyrinth_are_a_visit_however_far_the_computer_goes_on()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);

        // Two seen rounds of twelve are enough, though Finish reports all twelve as cleared.
        Finish(servers, client, GameMode.PVE, isWinner: false, seenRounds: 2);

        Assert.Equal([(DoLabyrinth, 1)], Done(await client.Login()));
    }

    [Fact]
    public async Task A_match_of_the_tournament_is_an_arena_game_that_brings_nothing_else()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        var before = client.State.UserData;

        Finish(servers, client, GameMode.PVP, isWinner: true, isOfTournament: true);

        var login = await client.Login();
        Assert.Equal([(DoArena, 1), (WinArena, 1)], Done(login));
        // The quests count, but gold, trophies and wins stay as they were before the match.
        Assert.Equal((before.Gold, before.TrophyPoint, before.Win), (login.UserData.Gold, login.UserData.TrophyPoint, login.UserData.Win));
    }

    /// <summary>With the first login of a day its quests begin.</summary>
    [Theory]
    [InlineData(11, 2, 0, false)]
    [InlineData(13, 1, 2, false)]
    [InlineData(13, 1, 2, true)]
    public async Task A_game_counts_for_the_day_on_which_it_ends(int hoursToEnd, int hoursToLogin, int games, bool isWatched)
    {
        await using var servers = await TestServers.StartAsync(); // at noon
        var client = await TestClient.CreateAsync(servers);
        var entries = client.State.UserData.PveCardChance;

        // From noon, 11 hours lead to 23:00 and 2 more to 01:00, so the games belong to the day
        // before and the login shows 0. With 13 and 1 they end at 01:00 and the login follows at
        // 02:00 on the same day, which shows 2: one labyrinth, one arena.
        servers.Clock.Move(TimeSpan.FromHours(hoursToEnd));
        Finish(servers, client, GameMode.PVE, isWinner: false, isWatched: isWatched);
        Finish(servers, client, GameMode.PVP, isWinner: false, isWatched: isWatched);
        servers.Clock.Move(TimeSpan.FromHours(hoursToLogin));

        var login = await client.Login();
        Assert.Equal(games, Done(login).Count());
        Assert.Equal(entries, login.UserData.PveCardChance); // the labyrinth was entered yesterday
    }

    /// <summary>
    /// Quests without progress are left out. The order is that of the login, so the expected lists
    /// have to follow it.
    /// </summary>
    private static IEnumerable<(PeriodicQuestType Deed, int Count)> Done(LoginResponse login) =>
        login.DailyAchievementDatas.Where(static quest => quest.Count > 0).Select(static quest => (MissionOf(quest), quest.Count));

    private static PeriodicQuestType MissionOf(AchievementData quest) => TemplateContainer<AchievementsTemplate>.Find(quest.TemplateId).Mission.Type;

    /// <summary>
    /// Null when no road is marked. Two marked roads at once make SingleOrDefault throw and so fail
    /// the test.
    /// </summary>
    private static BattlePassTypeForTrophyReward? Marked(LoginResponse login) => login.TrophyRewardUpdateds.SingleOrDefault(static road => road.Updated != 0)?.TrophyType;

    /// <param name="isWatched">To its end. Else nobody sits in front of it any more.</param>
    private static void Finish(TestServers servers, TestClient client, GameMode mode, bool isWinner, int seenRounds = Rounds, bool isOfTournament = false, bool isWatched = false)
    {
        var data = MatchServer.DataOf(servers.Find(client.Nickname), 0);
        if (isOfTournament)
            data.Nickname += Consts.TournamentNicknameSuffix;
        var results = servers.Running.Get<GameResults>();
        var game = new LiveGame(1, mode, 1001, [data], [], new LiveGameSettings { JoinWait = TimeSpan.FromHours(1) }, results, servers.Clock, new RandomGenerator(), static _ => { });
        if (isOfTournament)
            game.Tournament = static _ => { };
        // A player with a connection is still there at the end, one without has left.
        var player = new GamePlayer(data, isBlue: true) { Connection = isWatched ? new GameHandler(servers.Running.Get<GameServer>()) : null };
        // All rounds get a verdict of true, whatever the test is about. What varies is SeenRounds:
        // 2 gives rounds 0 and 1.
        player.Verdicts.AddRange(Enumerable.Repeat(true, Rounds));
        player.SeenRounds.UnionWith(Enumerable.Range(0, seenRounds));
        results.Write(game, [player], new Deeds(), isWinner, clearedRounds: Rounds, elapsedSeconds: 60);
    }
}
