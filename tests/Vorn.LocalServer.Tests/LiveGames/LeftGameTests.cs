/*
 * Lets players leave their games and checks what their accounts keep and what the next login tells
 * them. One test joins and drops arena games over bare connections, one cuts a bot's line in a
 * chosen round, and one restarts the servers under an open game. The outcome is read from LeftGame
 * in the login answer, which is there once and null at the login after. Accounts are compared with
 * their state before the game.
 */
using GameContents.Battle;
using GameContents.Live;
using Protocol.ClientAndGame;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Games;

namespace Vorn.LocalServer.Tests.LiveGames;

/// <summary>What the computer wins for somebody who has left belongs to nobody, and everybody hears how it ended.</summary>
public class LeftGameTests
{
    private static readonly LiveGameSettings AtOnce = new()
    {
        HeroPhase = TimeSpan.FromMilliseconds(10), RoundPause = TimeSpan.FromMilliseconds(10), UnwatchedTurn = TimeSpan.FromMilliseconds(20), AbandonedAfter = TimeSpan.Zero,
    };

    [Fact]
    public async Task Ninety_arena_games_that_three_accounts_leave_at_once_bring_nothing()
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { MatchWait = TimeSpan.Zero });
        var clients = await Task.WhenAll(Enumerable.Range(0, 3).Select(_ => TestClient.CreateAsync(servers)));
        var gold = clients[0].State.UserData.Gold;
        // Three loops add to this at the same time, hence Interlocked below.
        var won = 0;
        using var searching = new SemaphoreSlim(1);

        await Task.WhenAll(clients.Select(async client =>
        {
            // Trophies start level with the record. A win that counted would lift the record above
            // 1000, and a loss that counts takes the trophies below it.
            servers.Change(client.Nickname, static player => player.Resources.TrophyPoint = player.Resources.HighestTrophyPoint = 1000);
            for (var game = 0; game < 30; game++)
            {
                // Held until JoinAndLeave has closed its connections. The rest of the game is
                // played outside, so the three accounts still run side by side.
                await searching.WaitAsync(); // or they play with each other
                var left = await JoinAndLeave(client);
                searching.Release();
                // The game has to be out of play before it is played out, and finished before the
                // login, or LeftGame would not tell of this one.
                await Bots.Wait(() => !left.IsPlayed);
                await left.PlayOutAsync();
                Interlocked.Add(ref won, (await client.Login()).LeftGame!.IsWon ? 1 : 0);
            }
        }));

        Assert.InRange(won, 1, 89); // or this shows nothing
        // No gold has come, not even the loser's share, and no win is noted. At most 999 trophies
        // means that each account has paid for at least one loss.
        foreach (var resources in clients.Select(static client => client.State.UserData))
        {
            Assert.Equal((gold, 1000, 0), (resources.Gold, resources.HighestTrophyPoint, resources.Win));
            Assert.InRange(resources.TrophyPoint, 0, 999);
        }

        async Task<LiveGame> JoinAndLeave(TestClient client)
        {
            // Both connections close when this method returns, and that is how the player leaves.
            using var match = new Connection(servers.Running.Address.MatchPort);
            match.Send(new CMProtocol.SearchGame(client.Nickname, client.State.MatchServerOneTimeToken, GameMode.PVP, 0));
            var found = await match.Receive<MCProtocol.FinishedMatch>();
            using var game = new Connection(servers.Running.Address.GamePort);
            game.Send(new CGProtocol.JoinGameServer("", client.Nickname, client.State.GameServerOneTimeToken, found.GameId, GameMode.PVP));
            // Waiting for the answer makes sure that the player is in the game before the line is
            // cut.
            Assert.Equal(JoinGameResult.ReadyToStart, (await game.Receive<GCProtocol.JoinGameServerResponse>()).JoinGameResult);
            return servers.Running.Games.Find(found.GameId)!;
        }
    }

    [Theory]
    [InlineData(GameMode.PVP, 0)]
    [InlineData(GameMode.PVP, 3)]
    [InlineData(GameMode.PVP, 7)] // after the last break
    [InlineData(GameMode.PVE, 3)]
    [InlineData(GameMode.PVEClanDungeon, 0)]
    public async Task What_was_seen_counts_and_the_next_login_tells_it_once(GameMode mode, int leftInRound)
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { Games = AtOnce, MatchWait = TimeSpan.Zero });
        // TimeAway is as long as the tests wait for anything, so the bot does not come back while
        // its game is played to the end.
        var bot = (await Bots.Create(servers, Bots.Watch(servers), 1, settings => settings with { Mode = mode, TimeAway = Bots.Patience }))[0];
        await servers.FoundClanAsync("Foxes");
        servers.Change(bot.UserInfo.Nickname, static player => player.ClanName = "Foxes");
        // This takes the place of the hooks from Watch, so no battles are compared here.
        servers.Running.Games.Opened = game => game.Reached = (manager, point) =>
        {
            DisarmEnemies(manager, point);
            // The line breaks at the start of the round. With 3 the rounds 0, 1 and 2 have been
            // seen, which the labyrinth pays with 3 rounds and 15 * 3 = 45 gold.
            if (manager.Round == leftInRound && point == 0)
                bot.Game!.BreakLine();
        };
        // Read after the clan was set and before the game starts, as the differences below are
        // counted from here.
        var before = servers.Find(bot.UserInfo.Nickname).Resources;

        _ = bot.PlayGame();
        // An entry marked as broken is not a result yet, so the wait goes on until one without
        // that mark is there.
        await Bots.Wait(() => servers.Find(bot.UserInfo.Nickname).LeftGame is { Data.IsBroken: false });

        // The player comes back through a client of its own with the bot's account, while the bot
        // stays away.
        var client = new TestClient(() => servers.Running.Address.Web);
        var login = await client.Ask(new Login(0) { AuthInfo = bot.UserInfo.LocalUserData.MakeAuthInfo() });
        var left = login.LeftGame!;
        // The same arena win brings 60 gold and 35 trophies when left in round 7, and nothing when
        // left in round 0 or 3. Where the expected value is taken from left itself, either outcome
        // is accepted.
        Assert.Equal(mode switch
        {
            GameMode.PVP when leftInRound == 7 => new LeftGameData(mode, IsWon: true, IsEarned: true, 0, Gold: 60, Trophies: 35, 0, 0) { BeatenTrophyPoint = 0 },
            GameMode.PVP => new LeftGameData(mode, IsWon: true, IsEarned: false, 0, 0, 0, 0, 0),
            GameMode.PVE => new LeftGameData(mode, IsWon: false, left.IsEarned, Rounds: leftInRound, Gold: 15 * leftInRound, 0, Cards: 1, 0),
            _ => new LeftGameData(mode, left.IsWon, IsEarned: false, 0, 0, 0, 0, 0),
        }, left);
        // Trophies need no difference, because the new account had none.
        Assert.Equal((left.Gold, left.Trophies, left.Cards), (login.UserData.Gold - before.Gold, login.UserData.TrophyPoint, login.UserData.PveCards - before.PveCards));
        // Adding up both kinds of entries lets one line serve all modes: a dungeon costs one of
        // them, the arena none.
        Assert.Equal(mode == GameMode.PVP ? 0 : 1, before.PveCardChance + before.ClanDungeonChance - login.UserData.PveCardChance - login.UserData.ClanDungeonChance);
        Assert.Null((await client.Ask(new Login(0) { AuthInfo = bot.UserInfo.LocalUserData.MakeAuthInfo() })).LeftGame);
    }

    [Fact]
    public async Task A_game_that_ends_with_its_servers_is_told_and_changes_nothing()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        var before = client.State.UserData;
        var hero = new UserGameData(client.Nickname, "", 0, 0, false, [NewPlayers.MakeHero(1000)], 2, 1, "", 0);
        // Opens a game with this player in it, although nobody ever connects.
        servers.Running.Games.Open(GameMode.PVE, -1, [hero], []);
        Assert.Null((await client.Login()).LeftGame); // it can still be gone back to

        await servers.RestartAsync(); // nobody has played it out
        var login = await client.Login();
        Assert.Equal((true, GameMode.PVE), (login.LeftGame?.IsBroken, login.LeftGame?.Mode));
        // The broken game brings no gold and costs no entry.
        Assert.Equal((before.Gold, before.PveCardChance), (login.UserData.Gold, login.UserData.PveCardChance));
        Assert.Null((await client.Login()).LeftGame);
    }

    /// <summary>Whoever has nothing on loses the next fight.</summary>
    private static void DisarmEnemies(GameManager game, int point)
    {
        // Only the end of a round changes anything, so the enemies enter the next fight with
        // nothing on.
        if (point != GameReplica.RoundEnd)
            return;

        foreach (var enemy in game.GetBattles().SelectMany(static battle => battle.GetAllUnitsInBattle()).Where(unit => game.IsRedTeamPlayer(unit.Nickname)))
        {
            // The warehouse and the gold have to go, too, or there would be something left to put
            // on.
            enemy.ItemInfo.GetItemInfo().ItemDatas.Clear();
            enemy.ItemInfo.GetItemInfo().ItemDatasInWarehouse.Clear();
            enemy.ItemInfo.GetItemInfo().Gold = 0;
        }
    }
}
