/*
 * Runs bots against fake servers for the web, the match and the game, and compares what the
 * servers heard with what the bot keeps. A bot logs in at the web server, searches at the match
 * server and joins at the game server that it is told of. The test plays the servers' side: Take
 * waits for the next message or session, and Send answers it. Further tests cover refused logins,
 * saved accounts and the filling of the player model.
 */
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;
using Vorn.Client.Dummy;
using Vorn.Client.UI;

namespace Vorn.Client.Tests.NetworkModule;

/// <summary>Bots on servers of others, which keep to the protocol but not to the habits of the servers on this machine.</summary>
[Collection(nameof(MainThread))]
public sealed class DummyClientTests : IDisposable
{
    /// <summary>
    /// A limit and no delay: a wait ends as soon as something comes, so a slow machine has time and
    /// a good run loses none.
    /// </summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(90);

    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("bots");
    /// <summary>
    /// Answers by the name of the request. A test replaces single entries to have a step refused.
    /// </summary>
    private readonly FakeWebServer web = new()
    {
        Answers =
        {
            ["CreateAccount"] = new CreateAccountResponse { Result = CreateAccountResult.Success, Password = "secret" },
            ["GetPriestByTutorialDone"] = new GetPriestByTutorialDoneResponse { FailReason = "NoHero" },
            ["Login"] = new LoginResponse { Ok = true, Nickname = "Ann", MatchServerAddress = "127.0.0.2", MatchServerOneTimeToken = "match", GameServerOneTimeToken = "game" },
            ["CheckTokenValid"] = new CheckTokenValidResponse { Ok = true },
        },
    };

    public void Dispose()
    {
        web.Dispose();
        folder.Delete(recursive: true);
    }

    [Fact]
    public async Task A_bot_follows_the_addresses_of_the_servers_and_asks_until_they_are_there()
    {
        using var log = LogCapture.Start();
        using var matchServer = new FakeSocketServer<MatchServer>("127.0.0.2");
        ushort gamePort;
        // Opened only to learn a free port and closed at once, so that the bot first finds nobody
        // there. The real one takes the same port later.
        using (var free = new FakeSocketServer<GameServer>("127.0.0.3"))
            gamePort = free.Port;
        var bot = new DummyClient(new DummyClientSettings(web.Address, matchServer.Port, gamePort) { RetryInterval = TimeSpan.FromMilliseconds(10) });
        await bot.CreateAccount(); // although the hero of the tutorial is refused
        // Not awaited yet, as the game goes on only while the test answers for the servers. Its
        // result is taken after EndGame.
        var game = bot.PlayGame();

        // Once the search has arrived, the web requests before it are done, so their list can be
        // compared without a wait.
        Assert.Equal("match", ((CMProtocol.SearchGame)Take(matchServer.Heard)).OneTimeToken);
        Assert.Equal(["CreateAccount", "GetPriestByTutorialDone", "Login", "CheckTokenValid"], web.Requests.Select(static request => request.Name));
        Take(matchServer.Sessions).Send(new MCProtocol.FinishedMatch("127.0.0.3", GameMode.PVP, 7));
        // Shows that the bot has tried in vain at least once before the server is opened.
        Assert.True(SpinWait.SpinUntil(() => log.Lines.Any(static line => line.Line.Contains("ConnectionRefused")), Patience));
        using var gameServer = new FakeSocketServer<GameServer>("127.0.0.3", gamePort);

        // Nobody there knows the game yet.
        var session = Take(gameServer.Sessions);
        // The first two joins are told that there is no such game, the third that it is ready. The
        // bot has to ask three times with the same token and game.
        for (var attempt = 0; attempt < 3; attempt++)
        {
            // Any other message becomes the default pair, which doesn't equal ("game", 7) and
            // fails the test.
            Assert.Equal(("game", 7L), Take(gameServer.Heard) is CGProtocol.JoinGameServer join ? (join.OneTimeToken, join.GameId) : default);
            session.Send(new GCProtocol.JoinGameServerResponse(true, attempt < 2 ? JoinGameResult.CannotFindGame : JoinGameResult.ReadyToStart, GameMode.PVP, 7, [new PlayerGameData("Bob", new(), [], true, 0, 0)], 20, 10));
        }

        Assert.IsType<CGProtocol.ReadyToPickBan>(Take(gameServer.Heard));
        session.Send(new GCProtocol.ExchangeCharacterRequest("Bob", "Ann", 1001, 1002));
        Assert.False(((CGProtocol.ExchangeCharacterResponse)Take(gameServer.Heard)).IsOk);
        session.Send(new GCProtocol.BroadcastPlayerIsTooLate("Bob", 2));
        foreach (var turn in new[] { 3, 4 }) // also with nothing left to play
        {
            session.Send(new GCProtocol.StartTurn(turn));
            Assert.Equal(turn, ((CGProtocol.CompleteTurn)Take(gameServer.Heard)).Turn);
        }

        session.Send(new GCProtocol.EndGame(true, 7, 0, 0, 0, 0, 30, 0, [], default, 0, 0, false));
        Assert.Equal(30, (await game.WaitAsync(Patience))!.GoldDiff);
        // The gold of the player began at nothing, so the 30 of the game's end are all there is.
        Assert.Equal(30, bot.UserInfo.UserResourceData.Gold);
        session.Send(new GCProtocol.StartTurn(5));
        Take(gameServer.Heard); // the end is the server's

        var collected = bot.Game!.BattleManager;
        Assert.Equal(("Bob", 20, 10), (collected.GetAllyPlayers().Single().Nickname, collected.GetTimeleftToStartTicks(), collected.GetServerTimeTicks()));
        Assert.Equal([StringsHelper.GetMessage(StringsHelper.Message.PlayerIsTooLate, "Bob", 2)], collected.GetReservedNotices());
    }

    [Theory]
    [InlineData(Consts.ServerIsClosed, true)]
    [InlineData(Consts.NeedToUpdateClient, true)]
    [InlineData("Expired", false)]
    public async Task What_concerns_the_whole_program_is_told_to_it(string reason, bool isTold)
    {
        using var log = LogCapture.Start();
        web.Answers["Login"] = new LoginResponse { FailReason = reason };
        var told = new List<string>();
        var bot = new DummyClient(new DummyClientSettings(web.Address, 1, 1) { ProgramRefused = told.Add });

        await Assert.ThrowsAsync<BotStoppedException>(bot.CreateAccount);

        Assert.Equal(isTold ? [reason] : [], told);
        // A refusal goes one of two ways: either the program is told of it, or the bot logs that
        // it cannot log in.
        Assert.Equal(isTold, !log.Lines.Any(static line => line.Line.Contains("cannot login")));
    }

    [Fact]
    public async Task A_bot_comes_back_with_its_saved_account()
    {
        var settings = new DummyClientSettings(web.Address, 1, 1);
        var first = new DummyUserInfo(folder.FullName);
        await new DummyWebServerClientModule(settings, first).CreateAccount();
        first.SaveUserData();
        // The password must not stand in a file as readable text, although the login further down
        // needs it back from there.
        Assert.All(folder.GetFiles(), static file => Assert.DoesNotContain("secret", File.ReadAllText(file.FullName)));

        var next = new DummyUserInfo(folder.FullName);
        // It has a number of its own, and with it another file name, so it finds nothing until the
        // file is renamed.
        Assert.False(next.LoadUserData());
        foreach (var file in folder.GetFiles()) // in another run the numbers begin anew
            file.MoveTo(file.FullName.Replace($"UserData{first.Index}.", $"UserData{next.Index}."));
        Assert.True(next.LoadUserData());
        var bot = new DummyClient(settings, next);
        await bot.Login();
        // The login sends the password as it was before saving, so reading the file has brought it
        // back.
        Assert.Contains($$"""{"AccountName":"{{first.LocalUserData.AccountName}}","Password":"secret"}""", web.Requests.Last().Body);

        web.Answers["CheckTokenValid"] = new CheckTokenValidResponse { FailReason = "Expired" };
        await Assert.ThrowsAsync<BotStoppedException>(bot.PlayGame);
        Assert.Equal("CheckTokenValid", web.Requests.Last().Name); // the search has ended there
        next.DeleteUserData();
        Assert.False(next.IsUserData() || next.LoadUserData());
    }

    [Fact]
    public void A_login_fills_the_player_model()
    {
        var user = new DummyUserInfo(folder.FullName);
        var isTutorialDone = false;

        user.SetUser(
            new LoginResponse
            {
                CharacterUpgradedDatas = [new() { TemplateId = 1002 }, new() { TemplateId = 1003 }],
                DeckInfos = [new DeckInfo { Index = 1, Characters = [5, -1, 7, -1, -1, 9] }],
            },
            done => isTutorialDone = done);
        user.AddOrUpdateCharacterUpgradedData(new() { TemplateId = 1002, IncreasedExp = 1_000_000 });
        user.SetBonusData();

        Assert.True(isTutorialDone);
        // The places with -1 are left out and the order stays: 5, -1, 7, -1, -1, 9 becomes 5, 7,
        // 9.
        Assert.Equal([5, 7, 9], Assert.Single(user.DeckInfos).Characters);
        // The hero that was updated stands last now, and there is still only one of it.
        Assert.Equal([1003, 1002], user.CharacterUpgradedDatas.Select(static hero => hero.TemplateId));
        Assert.True(user.Level > 1);
    }

    /// <summary>
    /// Takes items in the order in which they came. If none comes within Patience, the test fails
    /// with a message and doesn't hang.
    /// </summary>
    private static T Take<T>(System.Collections.Concurrent.BlockingCollection<T> collection)
    {
        Assert.True(collection.TryTake(out var item, Patience), "nothing came");
        return item;
    }
}
