/*
 * Drives NetworkClientModule against fake web, match and game servers, with FakeShell for the
 * screens. The constructor prepares the token answers and a signed-in user and points the module
 * at the servers' ports. A typical test starts a job, takes what a server heard, lets that server
 * answer or hang up, and then checks what the shell saw. The tokens are numbered: match1 is there
 * from the start and match2 comes from RecreateTokens, so the expected message shows whether
 * tokens were renewed. Work for the main thread runs while Take, shell.Next or the test itself
 * runs the queue.
 */
using System.Collections.Concurrent;
using ClientDataContainer;
using MorvelCore.Config;
using MorvelCore.Network;
using Protocol.ClientAndGame;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;

namespace Vorn.Client.Tests.NetworkModule;

[Collection(nameof(MainThread))]
public sealed class NetworkClientModuleTests : IDisposable
{
    private const string Here = "127.0.0.1";
    /// <summary>
    /// Built the way FakeShell writes an alert: the title, here empty, then a bar and the
    /// description.
    /// </summary>
    private static readonly string Disconnect = "alert |" + StringsHelper.GetMessage(StringsHelper.Message.Disconnect);
    private static readonly string FailedToGameStart = "alert |" + StringsHelper.GetMessage(StringsHelper.Message.FailedToGameStart);

    private readonly FakeShell shell = new();
    private readonly FakeWebServer webServer = new();
    private readonly FakeSocketServer<MatchServer> matchServer = new();
    private readonly FakeSocketServer<GameServer> gameServer = new();
    private readonly UserInfo user;
    /// <summary>
    /// Not readonly, as one test puts a less patient module in its place, and Dispose then closes
    /// the sessions of that one.
    /// </summary>
    private NetworkClientModule module;

    public NetworkClientModuleTests()
    {
        webServer.Answers["CheckTokenValid"] = new CheckTokenValidResponse { Ok = true };
        // Gives the same second set however often it is asked, so tests that care how many
        // renewals there were count the requests.
        webServer.Answers["RecreateTokens"] = new RecreateTokensResponse
        {
            Ok = true,
            OneTimeToken = "chat2",
            MatchServerOneTimeToken = "match2",
            GameServerOneTimeToken = "game2",
        };
        user = new UserInfo(shell) { LocalUserData = new ClientUserData { AccountName = "ann1", NickName = "Ann" }, DeckIndex = 3 };
        user.SetTokens("chat1", "match1", "game1");
        module = MakeModule(TimeSpan.FromSeconds(20));
    }

    /// <param name="patience">With a server that is there: a busy machine may need seconds for what takes none.</param>
    private NetworkClientModule MakeModule(TimeSpan patience)
    {
        var web = new WebServerClientModule(user, shell);
        web.Initialize(new WebServerClientConfig(webServer.Address));
        // Without the wait before joining, the tests need not sit through it. JoinGame gives the
        // shell for whatever it is asked, so the game server's messages reach the shell's handler.
        var made = new NetworkClientModule(user, web, shell) { WaitBeforeJoining = TimeSpan.Zero, LongestConnecting = patience, JoinGame = _ => shell };
        made.Initialize(new NetworkClientConfig
        {
            MatchServerConnector = new ConnectorConfig { Port = matchServer.Port, Count = 1, RetryInterval = 10 },
            GameServerConnector = new ConnectorConfig { Port = gameServer.Port, Count = 1, RetryInterval = 10 },
        });
        return made;
    }

    public void Dispose()
    {
        // The client's sessions go before the servers do. The queue is run last because it is
        // shared by the whole process, and what closing has left in it would otherwise run in the
        // next test. Some tests stop a server themselves, so the listeners are disposed twice
        // there.
        module.DisposeCMSession();
        module.DisposeCGSession();
        matchServer.Dispose();
        gameServer.Dispose();
        webServer.Dispose();
        shell.Dispose();
        ThreadSafeMessageExecutor.Run();
    }

    [Fact]
    public async Task A_search_ends_in_the_game_that_was_found()
    {
        await module.ConnectMatchServerAndDoJob(MatchServerJobType.SearchGame, Here, GameMode.PVP);
        // The 3 is the user's DeckIndex, and match1 is the token from before any renewal.
        Assert.Equal(new CMProtocol.SearchGame("Ann", "match1", GameMode.PVP, 3), Take(matchServer.Heard));

        var match = Take(matchServer.Sessions);
        // The server names the game and hangs up straight away. The client must follow the found
        // game and not report the closed line, which is why Seen is still empty below.
        match.Send(new MCProtocol.FinishedMatch(Here, GameMode.PVP, 77));
        match.Dispose();
        // The 77 and the mode come from FinishedMatch, while the names and game1 come from the
        // user.
        Assert.Equal(new CGProtocol.JoinGameServer("ann1", "Ann", "game1", 77, GameMode.PVP), Take(gameServer.Heard));
        Assert.True(module.IsCgSessionEnabled());
        Assert.Empty(shell.Seen);

        // Now the game server hangs up with no end of the game received: first the alert, and only
        // its button leads to the start scene.
        Take(gameServer.Sessions).Dispose();
        Assert.Equal(Disconnect, shell.Next());
        shell.Click!();
        Assert.Equal("start", shell.Next());
        Assert.False(module.IsCgSessionEnabled());
    }

    [Fact]
    public async Task A_match_server_that_hangs_up_or_names_no_game_server_leads_to_the_start()
    {
        await module.ConnectMatchServerAndDoJob(MatchServerJobType.MakeNewTeam, Here, GameMode.PVE);
        Take(matchServer.Heard); // a line that breaks before the client has it is tried again
        Take(matchServer.Sessions).Dispose();
        Assert.Equal(FailedToGameStart, shell.Next());

        await module.ConnectMatchServerAndDoJob(MatchServerJobType.MakeNewTeam, Here, GameMode.PVE);
        // An empty address is treated like a line that broke: the same alert, and no attempt to
        // join.
        Take(matchServer.Sessions).Send(new MCProtocol.FinishedMatch("", GameMode.PVE, 1));
        Assert.Equal(FailedToGameStart, shell.Next());
    }

    /// <summary>Whoever was waiting already does so in another window now, which needs its tokens.</summary>
    [Theory]
    [InlineData(MatchServerJobType.JoinTeamByCode, StringsHelper.Message.CannotFindTeamByCode, 1)]
    [InlineData(MatchServerJobType.MakeNewTeam, StringsHelper.Message.PlayedElsewhere, 0)]
    [InlineData(MatchServerJobType.SearchGame, StringsHelper.Message.PlayedElsewhere, 0)]
    public async Task A_player_without_a_place_is_told_why(MatchServerJobType job, StringsHelper.Message reason, int renewedTokens)
    {
        await module.ConnectMatchServerAndDoJob(job, Here, GameMode.PVP);
        Take(matchServer.Heard);

        var match = Take(matchServer.Sessions);
        // The refusal is followed by a hang-up, as in a real parting. The alert must give the
        // reason for the refusal and not the broken line.
        match.Send(new MCProtocol.JoinMemberFailed());
        match.Dispose();

        // Compares the end only, so the title of the alert is left open.
        Assert.EndsWith(StringsHelper.GetMessage(reason), shell.Next());
        await module.ConnectMatchServerAndDoJob(MatchServerJobType.SearchGame, Here, GameMode.PVP); // behind whatever was asked for
        // JoinTeamByCode expects 1 and the other two expect 0, although a further search has run
        // in between. After PlayedElsewhere the client must not renew, as that would take the
        // tokens from the other window.
        Assert.Equal(renewedTokens, webServer.Requests.Count(static request => request.Name == "RecreateTokens"));
    }

    [Fact]
    public async Task The_servers_reason_for_a_closed_party_is_told_as_it_stands()
    {
        await module.ConnectMatchServerAndDoJob(MatchServerJobType.JoinTeamByCode, Here, GameMode.PVEGolem);
        // With a text of its own the message overrides the client's wording. Without one, as in
        // the test before, the client chooses the reason by the job.
        Take(matchServer.Sessions).Send(new MCProtocol.JoinMemberFailed("No entries."));
        Assert.EndsWith("|No entries.", shell.Next());
    }

    [Fact]
    public async Task Without_a_valid_token_the_match_server_is_left_alone()
    {
        // Replaces the constructor's answer with one in which Ok is not set.
        webServer.Answers["CheckTokenValid"] = new CheckTokenValidResponse();

        await module.ConnectMatchServerAndDoJob(MatchServerJobType.SearchGame, Here, GameMode.PVP);

        Assert.Equal("alert |" + StringsHelper.GetMessage(StringsHelper.Message.TryRelogin), shell.Next());
        // Gives an unwanted connection 50 milliseconds to show up.
        Assert.False(matchServer.Sessions.TryTake(out _, 50));
    }

    [Fact]
    public async Task A_player_who_leaves_hears_no_alarm_and_gets_new_tokens_for_the_next_time()
    {
        await module.ConnectMatchServerAndDoJob(MatchServerJobType.SearchGame, Here, GameMode.PVP);
        // Waits until the search has reached the server, so that there is a running session to
        // leave.
        Take(matchServer.Heard);

        // The second call finds nothing left to close and must not ask for tokens again, which the
        // single RecreateTokens request below proves.
        module.DisposeCMSession();
        module.DisposeCMSession();
        module.SetMatchServerTeamCode(55);
        await module.ConnectMatchServerAndDoJob(MatchServerJobType.JoinTeamByCode, Here, GameMode.PVP);

        // The token is match2, so the job waited for the renewal that leaving had begun. The 55 is
        // the code set just before.
        Assert.Equal(new CMProtocol.JoinTeam("Ann", "match2", GameMode.PVP, 55, 3), Take(matchServer.Heard));
        Assert.Single(webServer.Requests, request => request.Name == "RecreateTokens");
        // Runs what is still queued, so that an alert on its way would be in Seen before the
        // check.
        ThreadSafeMessageExecutor.Run();
        Assert.Empty(shell.Seen);
    }

    [Fact]
    public async Task A_second_job_takes_the_place_of_the_first_with_tokens_of_its_own()
    {
        await module.ConnectMatchServerAndDoJob(MatchServerJobType.SearchGame, Here, GameMode.PVP);
        Take(matchServer.Heard);

        // The first session is still open here. The module has to close it and renew the tokens
        // itself, without an alert for the line it closed.
        await module.ConnectMatchServerAndDoJob(MatchServerJobType.SearchGame, Here, GameMode.PVE);

        Assert.Equal(new CMProtocol.SearchGame("Ann", "match2", GameMode.PVE, 3), Take(matchServer.Heard));
        ThreadSafeMessageExecutor.Run();
        Assert.Empty(shell.Seen);
    }

    [Fact]
    public async Task A_search_given_up_before_it_is_connected_never_begins()
    {
        // Deliberately not awaited yet: the search has to be given up while it may still be on its
        // way.
        var search = module.ConnectMatchServerAndDoJob(MatchServerJobType.SearchGame, Here, GameMode.PVP);
        module.DisposeCMSession();
        await search;

        Assert.False(matchServer.Sessions.TryTake(out _, 50));
    }

    [Fact]
    public void A_tournament_and_a_running_game_are_entered_with_their_tokens()
    {
        // The tournament name goes into the message and also becomes the nickname of the current
        // game session.
        Assert.True(module.ConnectGameServerAndJoinTournamentGame("Ann_Tournament", Here));
        Assert.Equal(new CGProtocol.JoinGameServerByTournament("ann1", "Ann_Tournament", "game1"), Take(gameServer.Heard));
        Assert.Equal("Ann_Tournament", module.GetNicknameInCurrentGameSession());

        // 4294967297 is 2^32 + 1. Cut to 32 bits anywhere on the way it would arrive as 1, so the
        // comparison proves that all 64 bits get through.
        Assert.True(module.ReconnectGameServerAndJoinGame("Ann", "again", Here, GameMode.PVE, 4294967297));
        Assert.Equal(new CGProtocol.ReconnectGame("Ann", "again", 4294967297, GameMode.PVE), Take(gameServer.Heard));

        // Without an address the call returns false, yet the nickname has already been taken over.
        Assert.False(module.ConnectGameServerAndJoinGame("Bob", "", GameMode.PVP, 5));
        Assert.Equal("Bob", module.GetNicknameInCurrentGameSession());
    }

    [Fact]
    public async Task Servers_that_are_gone_are_given_up()
    {
        gameServer.Dispose();
        matchServer.Dispose();
        // The servers are stopped first, and 300 milliseconds in place of 20 seconds let the
        // module give up soon.
        module = MakeModule(TimeSpan.FromMilliseconds(300));

        // True means only that the attempt has begun. The failure comes later, through the queue,
        // as an alert.
        Assert.True(module.ReconnectGameServerAndJoinGame("Ann", "again", Here, GameMode.PVE, 1));
        Assert.Equal(Disconnect, shell.Next());
        Assert.False(module.IsEnteringGame);

        await module.ConnectMatchServerAndDoJob(MatchServerJobType.JoinTeamByCode, Here, GameMode.PVP);
        Assert.Equal(FailedToGameStart, shell.Next());
    }

    [Fact]
    public async Task A_turn_is_completed_once_and_the_end_of_the_game_is_no_loss()
    {
        module.ConnectGameServerAndJoinGame("Ann", Here, GameMode.PVP, 1);
        Take(gameServer.Heard);

        // The second call is dropped, as a turn counts as completed until ResetSentCompleteTurn.
        // Four sends therefore give three messages: turn 4, the dice and turn 5.
        module.SendCompleteTurn(4);
        module.SendCompleteTurn(4);
        module.SendRollDice();
        module.ResetSentCompleteTurn();
        module.SendCompleteTurn(5);

        // The order matters: a repeated turn 4 would arrive in the place of RollDice.
        Assert.Equal(
            [new CGProtocol.CompleteTurn("Ann", 4), new CGProtocol.RollDice("Ann"), new CGProtocol.CompleteTurn("Ann", 5)],
            new[] { Take(gameServer.Heard), Take(gameServer.Heard), Take(gameServer.Heard) });

        // Has to be set before the server hangs up, as it decides whether the closed line is a
        // loss. With it, no alert comes and the module simply leaves the game.
        shell.ReceivedEndGame = true;
        Take(gameServer.Sessions).Dispose();
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                ThreadSafeMessageExecutor.Run();
                return !module.IsEnteringGame;
            },
            10_000));

        // Whoever looks at the result until the server hangs up can search again all the same.
        await module.ConnectMatchServerAndDoJob(MatchServerJobType.SearchGame, Here, GameMode.PVP);
        // No search came before this one, yet the token is match2, so the tokens were renewed
        // after the game.
        Assert.Equal(new CMProtocol.SearchGame("Ann", "match2", GameMode.PVP, 3), Take(matchServer.Heard));
        Assert.Empty(shell.Seen);
    }

    [Fact]
    public async Task Members_of_a_team_are_shown_as_they_come()
    {
        var teams = new List<string>();
        // All three events write to one list, so their order can be compared as well as their
        // content.
        module.OnUpdateMatchServerTeam += members => teams.Add(string.Join(" ", members));
        module.OnJoinedTeam += () => teams.Add("joined");
        module.OnStartMatch += () => teams.Add("go");
        await module.ConnectMatchServerAndDoJob(MatchServerJobType.MakeNewTeam, Here, GameMode.PVEClanDungeon);

        var server = Take(matchServer.Sessions);
        server.Send(new MCProtocol.MakeTeamResponse(false, 123, 1005));
        server.Send(new MCProtocol.BroadcastJoinedNewMember("Bob", ["Ann", "Bob"], 1006));
        server.Send(new MCProtocol.StartMatchByCurrentTeamMembersResponse(true));

        // The last message sent gives "go", so the earlier ones have been handled once it is
        // there.
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                ThreadSafeMessageExecutor.Run();
                return teams.Contains("go");
            },
            10_000));
        // Making a team reports the player alone and then the joining. The broadcast brings the
        // full list of members.
        Assert.Equal(["Ann", "joined", "Ann Bob", "go"], teams);
        // The code 123 from the first answer stays, while the stage 1005 is replaced by the 1006
        // of the broadcast.
        Assert.Equal((123, 1006), (module.MatchServerTeamCode, module.ClanDungeonStage));
    }

    [Fact]
    public void The_region_of_the_first_answer_is_proposed()
    {
        // Read before the server is stopped, as the configuration has one port for all regions and
        // the second server must listen on the same one at another address.
        var port = matchServer.Port;
        using var asia = new FakeSocketServer<MatchServer>("127.0.0.2", port);
        matchServer.Dispose(); // Korea is out of reach
        var ping = new PingCheckModule();
        ping.Initialize(new NetworkClientConfig { MatchServerConnector = new ConnectorConfig { Port = port, Count = 1, RetryInterval = 10 } });

        // Europe has no address and Korea no listener any more, so Asia alone can answer.
        ping.SelectRegionByPing([(Regions.Europe, ""), (Regions.Korea, Here), (Regions.Asia, "127.0.0.2")]);

        Assert.True(SpinWait.SpinUntil(() => ping.Region == Regions.Asia, 10_000));
    }

    /// <summary>
    /// Takes the oldest entry and runs the main thread's queue while it waits, since the client may
    /// need queued work done before a server hears anything. After ten seconds without an entry the
    /// test fails.
    /// </summary>
    private static T Take<T>(BlockingCollection<T> collection)
    {
        T? item = default;
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                ThreadSafeMessageExecutor.Run();
                return collection.TryTake(out item);
            },
            TimeSpan.FromSeconds(10)));
        return item!;
    }
}
