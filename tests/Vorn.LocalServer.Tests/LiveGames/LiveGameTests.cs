/*
 * Plays whole games with bots on running servers and checks the accounts afterwards. Most tests
 * start servers with short phases, let Bots.Watch hook in the comparers, create bots and wait for
 * PlayGame or for a state of the servers. While they play, server and bots report their battles to
 * the same Comparison, whose list of differences must stay empty. Other tests cut lines, break the
 * storage or stop the servers in the middle of a game. The last one plays a round again from the
 * recording in a log.
 */
using System.Text.Json;
using ClientDataContainer;
using GameContents.Live;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Dummy;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Storage;

namespace Vorn.LocalServer.Tests.LiveGames;

/// <summary>Whole games over real connections. Bots play what the server leads, and every machine must have the same battles.</summary>
public class LiveGameTests
{
    /// <summary>
    /// Short phases let whole games fit into Bots.Patience. Tests that need other times take a
    /// changed copy by "with", so this one stays the same for all.
    /// </summary>
    private static readonly LiveGameSettings Quick = new()
    {
        JoinWait = TimeSpan.FromSeconds(5),
        HeroPhase = TimeSpan.FromMilliseconds(50),
        RoundPause = TimeSpan.FromMilliseconds(50),
        UnwatchedTurn = TimeSpan.FromMilliseconds(20),
    };

    [Fact]
    public async Task Six_people_play_an_arena_game_to_its_trophies()
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { Games = Quick });
        var comparison = Bots.Watch(servers);
        var bots = await Bots.Create(servers, comparison, 6, static settings => settings with { WishesPerHundredTurns = 50 });
        // One account speaks for all six, as new accounts begin with the same gold.
        var gold = bots[0].UserInfo.UserResourceData.Gold;
        // ToList reads the heroes now. Without it the query would run only at the comparison
        // below, and the heroes would be compared with themselves.
        var heroes = bots.Select(bot => HeroesOf(servers, bot)).ToList();

        var games = Task.WhenAll(bots.Select(static bot => bot.PlayGame()));
        // The game has to be running first. Before that there is nobody to wait for, and the next
        // check could fail.
        await Bots.Wait(() => bots[0].Game?.Replica.Game is not null);
        // Must stay open as long as somebody plays, and complete once all six have finished.
        var alone = servers.Running.WaitForPlayersAsync(alsoAway: false);
        Assert.False(alone.IsCompleted);
        var ends = await games.WaitAsync(Bots.Patience);
        await alone.WaitAsync(Bots.Patience);

        Assert.Empty(comparison.Differences);
        // An empty list of differences proves nothing if little was compared, so both comparers
        // must have had enough to do.
        Assert.True(comparison.States.Compared > 100, $"{comparison.States.Compared} states were compared");
        Assert.True(comparison.Fields.Compared["PVP break"] > 100);
        // Six players make two sides of three, so exactly three of them win.
        Assert.Equal(3, ends.Count(static end => end!.Win));
        foreach (var (bot, end) in bots.Zip(ends))
        {
            var account = servers.Find(bot.UserInfo.Nickname);
            var (trophies, prize) = end!.Win ? (35, 60) : (0, 30); // nobody falls below none
            Assert.Equal((trophies, prize), (end.PointDiff, end.GoldDiff));
            // New accounts have no trophies, wins or losses, so the totals equal what this one
            // game brought. Only the gold is added to what was there.
            Assert.Equal(
                (trophies, trophies, gold + prize, end.Win ? 1 : 0, end.Win ? 0 : 1),
                (account.Resources.TrophyPoint, account.Resources.HighestTrophyPoint, account.Resources.Gold, account.Resources.Win, account.Resources.Lose));
            // The newest game comes first in the list.
            Assert.Equal((end.GameId, end.Win), (account.RecentGames[0].Battle.GameId, account.RecentGames[0].IsWon));
        }

        Assert.Equal(heroes, bots.Select(bot => HeroesOf(servers, bot))); // what they learned stays in the game
    }

    /// <summary>
    /// Text is compared by its content and keeps the state of this moment, whatever happens to the
    /// account later.
    /// </summary>
    private static string HeroesOf(TestServers servers, DummyClient bot) => JsonSerializer.Serialize(servers.Find(bot.UserInfo.Nickname).Heroes);

    [Theory]
    [InlineData(GameMode.PVE)]
    [InlineData(GameMode.Max)] // the dungeon of the day
    [InlineData(GameMode.PVEClanDungeon)]
    public async Task A_dungeon_goes_on_until_the_party_falls_and_costs_one_entry(GameMode mode)
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { Games = Quick, MatchWait = TimeSpan.Zero });
        // Test data has to be constant, so Max is replaced here by the dungeon that today's date
        // gives.
        if (mode == GameMode.Max)
            mode = ResourceCalculator.GetGameModeOfToday();
        var comparison = Bots.Watch(servers);
        var bot = (await Bots.Create(servers, comparison, 1, settings => settings with { Mode = mode, WishesPerHundredTurns = 50 }))[0];
        // The clan has to exist before the player is put into it.
        await servers.FoundClanAsync("Foxes");
        servers.Change(bot.UserInfo.Nickname, static player => player.ClanName = "Foxes");
        var before = servers.Find(bot.UserInfo.Nickname).Resources;

        var end = (await bot.PlayGame().WaitAsync(Bots.Patience))!;

        Assert.Empty(comparison.Differences);
        var after = servers.Find(bot.UserInfo.Nickname).Resources;
        // Each dungeon takes its entry from one of three counts. Their sum must fall by one, in
        // the account as well as in what the bot was told.
        Assert.Equal(-1, Entries(after) - Entries(before));
        Assert.Equal(-1, end.PveCardChancesDiff + end.PveDungeonCardChancesDiff + end.ClanDungeonChancesDiff);
        Assert.Equal((end.GoldDiff, end.PveCardsDiff), (after.Gold - before.Gold, after.PveCards - before.PveCards));
        // The account is new, so the record of the mode just played is the only one above zero,
        // and the sum equals it.
        Assert.Equal(end.PveHighRecord, after.HighestPveRecord + after.HighestPveScarecrowRecord + after.HighestPveDragonRecord + after.HighestPveGolemRecord);
        // Only the labyrinth brings cards, and there it must bring some.
        Assert.Equal(mode == GameMode.PVE, end.PveCardsDiff > 0);

        static int Entries(UserData resources) => resources.PveCardChance + resources.PveDungeonCardChance + resources.ClanDungeonChance;
    }

    [Fact]
    public async Task Delays_broken_lines_and_returns_change_no_battle_and_lose_nobody()
    {
        // A short wait instead of none gives bots that search at the same time the chance to meet
        // in one game.
        await using var servers = await TestServers.StartAsync(static settings => settings with { Games = Quick, MatchWait = TimeSpan.FromMilliseconds(200) });
        var comparison = Bots.Watch(servers);
        var bots = await Bots.Create(servers, comparison, 12, static settings => settings with
        {
            MaxReportDelay = TimeSpan.FromMilliseconds(5),
            WishesPerHundredTurns = 50,
            LossesPerThousandTurns = 20,
            TimeAway = TimeSpan.FromMilliseconds(50),
        });

        await Task.WhenAll(bots.Select(static async bot =>
        {
            for (var game = 0; game < 2; game++)
                await bot.PlayGame();
        })).WaitAsync(Bots.Patience);

        Assert.Empty(comparison.Differences);
        // Without enough returns the lines would hardly have been broken, and equal battles would
        // say little.
        Assert.True(bots.Sum(static bot => bot.Returns) > 10);
    }

    [Fact]
    public async Task One_login_is_enough_for_game_after_game()
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { Games = Quick, MatchWait = TimeSpan.Zero });
        var address = servers.Running.Address;
        // Made by hand and without comparers, because only the second game matters here. The
        // account is created once, and nothing logs in again between the games.
        var bot = new DummyClient(new DummyClientSettings(address.Web, address.MatchPort, address.GamePort));
        await bot.CreateAccount();

        for (var game = 0; game < 2; game++)
            await bot.PlayGame().WaitAsync(Bots.Patience);

        Assert.Equal(2, servers.Find(bot.UserInfo.Nickname).RecentGames.Count);
    }

    [Fact]
    public async Task A_game_that_everybody_has_left_comes_to_its_end()
    {
        // A turn that nobody watches would take an hour, so the game can end in time only because
        // it counts as abandoned at once.
        await using var servers = await TestServers.StartAsync(static settings => settings with
        {
            Games = Quick with { AbandonedAfter = TimeSpan.Zero, UnwatchedTurn = TimeSpan.FromHours(1) },
            MatchWait = TimeSpan.Zero,
        });
        // 1000 losses in 1000 turns cut the line at the first chance, and the bot stays away
        // longer than the test waits.
        var bot = (await Bots.Create(servers, Bots.Watch(servers), 1, static settings => settings with { LossesPerThousandTurns = 1000, TimeAway = Bots.Patience }))[0];
        // Nobody waits for this task, since the bot is still away when the test is over.
        _ = bot.PlayGame();

        // The result has to be stored, and after that the player has to be free for another game.
        await Bots.Wait(() => servers.Find(bot.UserInfo.Nickname).RecentGames.Count == 1);
        await Bots.Wait(() => servers.Running.Games.FindOf(bot.UserInfo.Nickname) is null);
    }

    [Fact]
    public async Task A_fault_in_the_last_moment_keeps_nobody_from_the_next_game()
    {
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync(static settings => settings with { Games = Quick, MatchWait = TimeSpan.Zero });
        var bot = (await Bots.Create(servers, Bots.Watch(servers), 1))[0];
        var isOver = false;
        // Added with +=, so the hooks from Watch stay. The callback runs at the end of the game
        // and throws there.
        servers.Running.Games.Opened += game => game.Tournament = _ =>
        {
            isOver = true;
            throw new InvalidOperationException();
        };

        _ = bot.PlayGame();

        // Comes first, because before the game begins FindOf finds nothing either, and the second
        // wait would pass too early.
        await Bots.Wait(() => isOver);
        await Bots.Wait(() => servers.Running.Games.FindOf(bot.UserInfo.Nickname) is null);
    }

    [Fact]
    public async Task What_is_won_while_nothing_can_be_stored_counts_later()
    {
        // Declared before the servers and therefore disposed after them, so it also catches what
        // they log while they stop.
        using var log = LogCapture.Start();
        await using var servers = await TestServers.StartAsync(static settings => settings with { Games = Quick, MatchWait = TimeSpan.Zero });
        var bot = (await Bots.Create(servers, Bots.Watch(servers), 1))[0];
        var game = bot.PlayGame();
        // The game has to be under way before the storage closes, so that it is the result that
        // cannot be written.
        await Bots.Wait(() => bot.Game?.Replica.Game is not null);
        // SQLite then refuses every write on this connection but still answers reads.
        servers.Running.Get<Database>().Execute("PRAGMA query_only = 1");

        // Bound to the wording of the server's log line. Whoever changes that text has to change
        // it here.
        await Bots.Wait(() => log.Lines.Any(static line => line.Line.Contains("cannot be stored yet")));
        servers.Running.Get<Database>().Execute("PRAGMA query_only = 0");

        await Bots.Wait(() => servers.Running.Games.FindOf(bot.UserInfo.Nickname) is null);
        // Exactly one entry: the result was kept until it could be written, and the repeated
        // attempts did not store it twice.
        Assert.Single(servers.Find(bot.UserInfo.Nickname).RecentGames);
        await Assert.ThrowsAsync<BotStoppedException>(() => game.WaitAsync(Bots.Patience)); // sent to the title, where the player reads why
    }

    /// <summary>Closing the game saves no lost one, and is no faster way through a dungeon.</summary>
    [Theory]
    [InlineData(GameMode.PVP)]
    [InlineData(GameMode.PVEClanDungeon)]
    public async Task Games_that_everybody_has_left_are_decided_before_the_servers_stop(GameMode mode)
    {
        // Three seconds for each turn keep the left game from ending by itself before the restart.
        await using var servers = await TestServers.StartAsync(static settings => settings with { Games = Quick with { UnwatchedTurn = TimeSpan.FromSeconds(3) }, MatchWait = TimeSpan.Zero });
        var bot = (await Bots.Create(servers, Bots.Watch(servers), 1, settings => settings with { Mode = mode, LossesPerThousandTurns = 1000, TimeAway = Bots.Patience }))[0];
        await servers.FoundClanAsync("Foxes");
        servers.Change(bot.UserInfo.Nickname, static player => player.ClanName = "Foxes");
        var game = bot.PlayGame();
        // Game is null until the bot has joined one, hence the comparison with true.
        await Bots.Wait(() => bot.Game?.Ended.IsCompleted == true);
        // With alsoAway it waits also for those who could still return, without it only for those
        // who are there. So the first must stay open while the second completes.
        var untilNobodyReturns = servers.Running.WaitForPlayersAsync(alsoAway: true);
        await servers.Running.WaitForPlayersAsync(alsoAway: false).WaitAsync(Bots.Patience);
        Assert.False(untilNobodyReturns.IsCompleted);

        await servers.RestartAsync();

        // Read after the restart, so the result was decided and stored while the servers stopped,
        // and only once.
        var played = Assert.Single(servers.Find(bot.UserInfo.Nickname).RecentGames);
        Assert.Equal(mode, played.Battle.GameMode);
        // The bot is still away, so it was not its return that brought the game to an end.
        Assert.False(game.IsCompleted);
    }

    /// <summary>One of two takes nearly the whole time for each of his turns, which lets the game last for a minute and more.</summary>
    [Fact]
    public async Task Nobody_holds_up_the_others_turn_after_turn()
    {
        // The slow bot's 0.8 seconds stay below the limit of one second, so no single turn of his
        // is too late. A second of waiting for a match brings both into one game.
        await using var servers = await TestServers.StartAsync(static settings => settings with
        {
            Games = Quick with { TurnLimit = TimeSpan.FromSeconds(1) }, MatchWait = TimeSpan.FromSeconds(1),
        });
        var comparison = Bots.Watch(servers);
        var slow = (await Bots.Create(servers, comparison, 1, static settings => settings with { MinReportDelay = TimeSpan.FromSeconds(0.8), MaxReportDelay = TimeSpan.FromSeconds(0.8) }))[0];
        var quick = (await Bots.Create(servers, comparison, 1))[0];
        var begun = DateTime.UtcNow;

        var ends = await Task.WhenAll(slow.PlayGame(), quick.PlayGame()).WaitAsync(Bots.Patience);

        Assert.Empty(comparison.Differences);
        // Had they played apart, nobody would have been held up.
        Assert.Single(ends.Select(static end => end!.GameId).Distinct());
        // At 0.8 seconds each, 38 slow turns would already take 30.4 seconds. The server has to
        // cut such waiting short over the whole game.
        Assert.InRange(DateTime.UtcNow - begun, TimeSpan.Zero, TimeSpan.FromSeconds(30));
    }

    [Fact]
    public async Task The_last_round_can_be_played_again_from_its_recording()
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { Games = Quick, MatchWait = TimeSpan.Zero });
        var comparison = Bots.Watch(servers);
        var bot = (await Bots.Create(servers, comparison, 1, static settings => settings with { WishesPerHundredTurns = 50 }))[0];
        await bot.PlayGame().WaitAsync(Bots.Patience);
        // The replay adds to the same count, so the number so far has to be kept to tell its turns
        // apart.
        var compared = comparison.States.Compared;
        // The recording stands between other lines and has a source position behind it, as in a
        // real log, and Replay has to find it there.
        var log = $"12:00:00 Error the battle differs\n{bot.Game!.Replica.Recording} (GameReplica.cs:1)\n12:00:01 Info  something else";

        RoundRecording.Replay(log.Split('\n', '\r'), TimeProvider.System, replica => comparison.States.Add("replay", replica.Battle!, replica.Game!.Round));

        // The replay must have reached every turn of the last battle, or fewer states would have
        // been added.
        Assert.Equal(bot.Game.Replica.Battle!.CurrentTurn, comparison.States.Compared - compared);
        Assert.Empty(comparison.Differences);

        // Another battle than the server's is noticed, and the log is enough to see it again.
        using var lines = LogCapture.Start();
        // The seed is changed only in the text, so the replayed battle no longer fits what the
        // recording says about the server's.
        var seed = bot.Game.Replica.Game!.GetRandomSeed();
        RoundRecording.Replay(log.Replace($"\"RandomSeed\":{seed}", $"\"RandomSeed\":{seed / 2}").Split('\n', '\r'), TimeProvider.System, static _ => { });
        var difference = Assert.Single(lines.Lines, static line => line.Line.Contains("differs from the game server's")).Line;
        // The message names the seed of the round, which is the game's seed plus the round. A game
        // seed of 1000 becomes 500 here, and in round 4 the message says 504.
        Assert.Contains($"seed {seed / 2 + bot.Game.Replica.Game.Round}, round {bot.Game.Replica.Game.Round}, turn ", difference);
        var turns = 0;
        // The message carries a recording of its own. At least one turn must come out of it, or it
        // could not be used to see the difference again.
        RoundRecording.Replay(difference.Split('\n', '\r'), TimeProvider.System, _ => turns++);
        Assert.True(turns > 0);
    }
}
