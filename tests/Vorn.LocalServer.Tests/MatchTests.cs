/*
 * Checks how the match server brings clients together: single searches, parties with a code,
 * refusals, and the games that come out of them. The tests that talk to it start their own
 * TestServers, make clients that hold one-time tokens, and send messages over Connections.
 * MatchWait decides how a match is reached: after a short wait the free places go to computer
 * players, while with 60 seconds a game has to come from a full party or full teams. Receiving a
 * message also puts the steps in order, since it shows that the server has got that far.
 */
using System.Net.Sockets;
using Protocol.ClientAndGame;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Match;
using Vorn.LocalServer.Residents;

namespace Vorn.LocalServer.Tests;

public class MatchTests
{
    private static Task<TestServers> StartAsync(double waitSeconds) =>
        TestServers.StartAsync(settings => settings with { MatchWait = TimeSpan.FromSeconds(waitSeconds) });

    [Fact]
    public void Every_message_of_the_match_server_is_handled() => Assert.True(MatchHandler.RegisterHandlers());

    [Fact]
    public async Task A_lonely_search_ends_with_computer_players_in_the_free_places()
    {
        await using var servers = await StartAsync(0.05);
        var client = await TestClient.CreateAsync(servers);
        using var match = new Connection(servers.Running.Address.MatchPort);
        match.Send(new CMProtocol.SearchGame(client.Nickname, client.State.MatchServerOneTimeToken, GameMode.PVP, 0));
        await match.Receive<MCProtocol.MatchingStatus>();
        var found = await match.Receive<MCProtocol.FinishedMatch>();
        Assert.Equal(("127.0.0.1", GameMode.PVP), (found.GameServerIp, found.GameMode));

        using var game = new Connection(servers.Running.Address.GamePort);
        // The match server only names the game; the client joins it on a second connection, with
        // the game server's own token and the GameId it was told.
        game.Send(new CGProtocol.JoinGameServer(client.Auth.AccountName, client.Nickname, client.State.GameServerOneTimeToken, found.GameId, found.GameMode));
        var joined = await game.Receive<GCProtocol.JoinGameServerResponse>();
        // One person searched, so two of the three players listed are computer players.
        Assert.Equal((true, JoinGameResult.ReadyToStart, 3), (joined.Ok, joined.JoinGameResult, joined.PlayerDatas.Count));
    }

    [Fact]
    public async Task Six_people_meet_without_waiting_and_a_party_stays_together()
    {
        await using var servers = await StartAsync(60);
        var clients = await Task.WhenAll(Enumerable.Range(0, 6).Select(_ => TestClient.CreateAsync(servers)));
        var matches = clients.Select(_ => new Connection(servers.Running.Address.MatchPort)).ToArray();

        matches[0].Send(new CMProtocol.MakeTeam(clients[0].Nickname, clients[0].State.MatchServerOneTimeToken, GameMode.PVP, 0));
        var code = (await matches[0].Receive<MCProtocol.MakeTeamResponse>()).TeamCode;
        // A wrong code costs neither the connection nor the token: the same client joins over it
        // with the right code right after.
        matches[1].Send(Join(1, code + 1));
        await matches[1].Receive<MCProtocol.JoinMemberFailed>();
        matches[1].Send(Join(1, code));
        foreach (var member in matches[..2])
            Assert.Equal([clients[0].Nickname, clients[1].Nickname], (await member.Receive<MCProtocol.BroadcastJoinedNewMember>()).CurrentJoinedMembers);

        // The guest takes the third place and leaves when the connection is disposed at the end of
        // the block; the leader then hears of two members again.
        using (var guest = new Connection(servers.Running.Address.MatchPort))
        {
            guest.Send(Join(2, code));
            Assert.Equal(3, (await matches[0].Receive<MCProtocol.BroadcastJoinedNewMember>()).CurrentJoinedMembers.Count);
        }

        Assert.Equal(2, (await matches[0].Receive<MCProtocol.BroadcastJoinedNewMember>()).CurrentJoinedMembers.Count);

        matches[1].Send(new CMProtocol.StartMatchByCurrentTeamMembers(clients[1].Nickname, GameMode.PVP, code)); // not the leader: nothing happens
        matches[0].Send(new CMProtocol.StartMatchByCurrentTeamMembers(clients[0].Nickname, GameMode.PVP, code));
        foreach (var member in matches[..2])
            Assert.True((await member.Receive<MCProtocol.StartMatchByCurrentTeamMembersResponse>()).Ok);
        clients[2].State.MatchServerOneTimeToken = (await clients[2].Ask(new RecreateTokens())).MatchServerOneTimeToken; // the other one is spent
        // Four single searches and the party of two make six, so the game needn't wait for the 60
        // seconds to pass.
        for (var i = 2; i < 6; i++)
            matches[i].Send(new CMProtocol.SearchGame(clients[i].Nickname, clients[i].State.MatchServerOneTimeToken, GameMode.PVP, 0));

        var games = await Task.WhenAll(matches.Select(match => match.Receive<MCProtocol.FinishedMatch>()));
        Assert.Single(games.Select(game => game.GameId).Distinct());
        Array.ForEach(matches, match => match.Dispose());

        CMProtocol.JoinTeam Join(int client, int teamCode) =>
            new(clients[client].Nickname, clients[client].State.MatchServerOneTimeToken, GameMode.PVP, teamCode, 0);
    }

    [Fact]
    public async Task Whoever_leaves_the_search_takes_nobody_along()
    {
        await using var servers = await StartAsync(0.05);
        var clients = new[] { await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers) };
        var left = new Connection(servers.Running.Address.MatchPort);
        left.Send(new CMProtocol.SearchGame(clients[0].Nickname, clients[0].State.MatchServerOneTimeToken, GameMode.PVP, 0));
        // The status shows that the search is running; only then does leaving it test anything.
        await left.Receive<MCProtocol.MatchingStatus>();
        left.Dispose();

        using var next = new Connection(servers.Running.Address.MatchPort);
        next.Send(new CMProtocol.SearchGame(clients[1].Nickname, clients[1].State.MatchServerOneTimeToken, GameMode.PVP, 0));
        await next.Receive<MCProtocol.FinishedMatch>();

        // The token was good for one connection.
        Assert.False((await clients[0].Ask(new CheckTokenValid(clients[0].State.MatchServerOneTimeToken))).Ok);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public async Task A_friend_who_leaves_the_search_brings_the_others_back_to_the_table(int leaver)
    {
        await using var servers = await StartAsync(60);
        var clients = new[] { await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers) };
        var matches = clients.Select(_ => new Connection(servers.Running.Address.MatchPort)).ToArray();
        matches[0].Send(new CMProtocol.MakeTeam(clients[0].Nickname, clients[0].State.MatchServerOneTimeToken, GameMode.PVP, 0));
        var code = (await matches[0].Receive<MCProtocol.MakeTeamResponse>()).TeamCode;
        matches[1].Send(new CMProtocol.JoinTeam(clients[1].Nickname, clients[1].State.MatchServerOneTimeToken, GameMode.PVP, code, 0));
        // Case 0 lets the leader go, case 1 the member who joined; friend is the other one in
        // both, since 1 - leaver swaps 0 and 1.
        var (left, friend) = (matches[leaver], matches[1 - leaver]);
        // Waiting for this puts the join before the start; otherwise the leader might begin the
        // search alone.
        await friend.Receive<MCProtocol.BroadcastJoinedNewMember>();
        matches[0].Send(new CMProtocol.StartMatchByCurrentTeamMembers(clients[0].Nickname, GameMode.PVP, code));
        await friend.Receive<MCProtocol.MatchingStatus>();

        left.Dispose();

        // The code stays good after the search is broken off, and the party has shrunk to the one
        // who is left. With leaver 0 this also checks that the lead passes on, because only a
        // leader can start.
        Assert.Equal([clients[1 - leaver].Nickname], (await friend.Receive<MCProtocol.BroadcastJoinedNewMember>()).CurrentJoinedMembers);
        friend.Send(new CMProtocol.StartMatchByCurrentTeamMembers(clients[1 - leaver].Nickname, GameMode.PVP, code)); // leads it now
        await friend.Receive<MCProtocol.MatchingStatus>();
        friend.Dispose();
    }

    [Fact]
    public async Task Friends_who_dont_wait_for_the_resident_that_invited_them_get_one_game()
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { MatchWait = TimeSpan.FromSeconds(3), HasResidents = true });
        var clients = new[] { await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers) };
        var matches = clients.Select(_ => new Connection(servers.Running.Address.MatchPort)).ToArray();
        await clients[0].Ask(new GetNewGlobalChats(0, null)); // the residents move in
        var games = 0;
        servers.Running.Games.Opened = _ => games++;
        // Ada is the resident who invites. The two clients join by her code, and client 0 starts
        // without waiting for her.
        var code = servers.Running.Get<Invitations>().Add(GameMode.PVE, "Ada");
        for (var i = 0; i < 2; i++)
        {
            matches[i].Send(new CMProtocol.JoinTeam(clients[i].Nickname, clients[i].State.MatchServerOneTimeToken, GameMode.PVE, code, 0));
            await matches[i].Receive<MCProtocol.BroadcastJoinedNewMember>();
        }

        matches[0].Send(new CMProtocol.StartMatchByCurrentTeamMembers(clients[0].Nickname, GameMode.PVE, code));
        await matches[1].Receive<MCProtocol.FinishedMatch>();

        // By the time at which somebody else has waited long enough, the resident has, too.
        matches[2].Send(new CMProtocol.SearchGame(clients[2].Nickname, clients[2].State.MatchServerOneTimeToken, GameMode.PVP, 0));
        await matches[2].Receive<MCProtocol.FinishedMatch>();
        // One game for the two friends and one for the last search make two. A third would be the
        // resident's, opened for the same invitation once its wait was over.
        Assert.Equal(2, games);
        Array.ForEach(matches, match => match.Dispose());
    }

    [Fact]
    public async Task Who_searches_in_a_second_window_is_told_in_the_first()
    {
        await using var servers = await StartAsync(60);
        var client = await TestClient.CreateAsync(servers);
        using var first = new Connection(servers.Running.Address.MatchPort);
        using var second = new Connection(servers.Running.Address.MatchPort);
        foreach (var window in (Connection[])[first, second])
        {
            // A token is good for one connection, so each window needs a fresh one for the same
            // client.
            client.State.MatchServerOneTimeToken = (await client.Ask(new RecreateTokens())).MatchServerOneTimeToken;
            window.Send(new CMProtocol.SearchGame(client.Nickname, client.State.MatchServerOneTimeToken, GameMode.PVP, 0));
            await window.Receive<MCProtocol.MatchingStatus>();
        }

        // The newer search wins: the first window gets JoinMemberFailed and is then cut off.
        await first.Receive<MCProtocol.JoinMemberFailed>();
        await first.Closed;
    }

    [Fact]
    public async Task A_party_has_three_places_and_its_code_cannot_be_found_by_trying()
    {
        await using var servers = await StartAsync(60);
        var clients = await Task.WhenAll(Enumerable.Range(0, 5).Select(_ => TestClient.CreateAsync(servers)));
        var matches = clients.Select(_ => new Connection(servers.Running.Address.MatchPort)).ToArray();
        matches[0].Send(new CMProtocol.MakeTeam(clients[0].Nickname, clients[0].State.MatchServerOneTimeToken, GameMode.PVP, 0));
        var code = (await matches[0].Receive<MCProtocol.MakeTeamResponse>()).TeamCode;

        // Five wrong codes get an empty reason. The sixth try has the right code and is refused
        // all the same, with TryLater, so guessing on gains nothing. After two minutes on the test
        // clock the same client gets in.
        for (var i = 0; i < 5; i++)
            await Refused(4, code + 1, null);
        await Refused(4, code, FailReasons.TryLater);
        servers.Clock.Move(TimeSpan.FromMinutes(2));
        // With the leader these two fill the three places, so client 2 is refused for lack of
        // room.
        foreach (var member in (int[])[4, 1])
        {
            Join(member, code);
            await matches[member].Receive<MCProtocol.BroadcastJoinedNewMember>();
        }

        await Refused(2, code, FailReasons.PartyIsFull);
        Array.ForEach(matches, match => match.Dispose());

        void Join(int client, int teamCode) => matches[client].Send(
            new CMProtocol.JoinTeam(clients[client].Nickname, clients[client].State.MatchServerOneTimeToken, GameMode.PVP, teamCode, 0));

        // The expected text is the English one for the reason; a null reason stands for an empty
        // Reason in the reply.
        async Task Refused(int client, int teamCode, string? reason)
        {
            Join(client, teamCode);
            Assert.Equal(FailReasons.In(LanguageType.English, reason) ?? "", (await matches[client].Receive<MCProtocol.JoinMemberFailed>()).Reason);
        }
    }

    /// <summary>On a Wednesday, without a clan, and with no entry left anywhere.</summary>
    [Theory]
    [InlineData(GameMode.PVE, "No labyrinth entries left today. The door opens again tomorrow.")]
    [InlineData(GameMode.PVEScarecrow, "No entries left. New ones come with time.")]
    [InlineData(GameMode.PVEDragon, "A new day has begun, and another dungeon is open now.")]
    [InlineData(GameMode.PVEClanDungeon, "You need a clan for this. Join one or create your own.")]
    [InlineData(GameMode.PVP, "")]
    public async Task Who_cannot_join_a_party_reads_the_true_reason(GameMode mode, string reason)
    {
        await using var servers = await StartAsync(60);
        var client = await TestClient.CreateAsync(servers);
        servers.Change(client.Nickname, static player => player.Resources.PveCardChance = player.Resources.PveDungeonCardChance = 0);
        using var match = new Connection(servers.Running.Address.MatchPort);
        // No party was made in this test, so the code leads nowhere in each case. The reply still
        // names what keeps the player out of the mode; PVP has no such obstacle, so its reason
        // stays empty.
        match.Send(new CMProtocol.JoinTeam(client.Nickname, client.State.MatchServerOneTimeToken, mode, 123456, 0));
        Assert.Equal(reason, (await match.Receive<MCProtocol.JoinMemberFailed>()).Reason);
    }

    [Fact]
    public async Task Strangers_and_garbage_are_shut_out_and_the_next_client_is_served()
    {
        await using var servers = await StartAsync(0.05);
        var (client, other) = (await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers));
        var token = client.State.MatchServerOneTimeToken;
        Assert.False((await client.Ask(new CheckTokenValid("wrong"))).Ok);

        // Each request has one thing wrong: the token, the name that goes with it, a value of 7 in
        // place of 0, the mode, a token meant for the game server, or no name at all. The refusals
        // must not use up the valid token, which is checked again near the end.
        CMProtocol.SearchGame[] refused =
        [
            new(client.Nickname, "wrong", GameMode.PVP, 0),
            new(other.Nickname, token, GameMode.PVP, 0),
            new("nobody", token, GameMode.PVP, 0),
            new(client.Nickname, token, GameMode.PVP, 7),
            new(client.Nickname, token, GameMode.PVEStory, 0),
            new(client.Nickname, client.State.GameServerOneTimeToken, GameMode.PVP, 0),
            new(null!, token, GameMode.PVP, 0),
        ];
        foreach (var request in refused)
        {
            using var match = new Connection(servers.Running.Address.MatchPort);
            match.Send(request);
            await match.Closed;
        }

        foreach (var port in (int[])[servers.Running.Address.MatchPort, servers.Running.Address.GamePort])
        {
            using var garbage = new TcpClient("127.0.0.1", port);
            await garbage.GetStream().WriteAsync(new byte[] { 255, 255, 255, 127, 1, 2, 3 });
            // A read of 0 bytes means that the server has closed its end.
            Assert.Equal(0, await garbage.GetStream().ReadAsync(new byte[1]));
        }

        using (var stranger = new Connection(servers.Running.Address.GamePort))
        {
            // Here the match token is shown at the game server, which has to turn it away by
            // closing.
            stranger.Send(new CGProtocol.ReconnectGame(client.Nickname, token, 1, GameMode.PVP));
            await stranger.Closed;
        }

        using var ping = new Connection(servers.Running.Address.MatchPort);
        // A ping needs no token, and the answer shows that the server still works after the bad
        // input.
        ping.Send(new CMProtocol.PingOne());
        await ping.Receive<MCProtocol.PongOne>();

        // New tokens put an end to the old ones.
        Assert.True((await client.Ask(new CheckTokenValid(token))).Ok);
        var renewed = await client.Ask(new RecreateTokens());
        Assert.False((await client.Ask(new CheckTokenValid(token))).Ok);
        using var served = new Connection(servers.Running.Address.MatchPort);
        // The renewed token is passed on by hand, since client.State still holds the old one.
        served.Send(new CMProtocol.SearchGame(client.Nickname, renewed.MatchServerOneTimeToken, GameMode.PVP, 0));
        await served.Receive<MCProtocol.FinishedMatch>();
    }

    /// <summary>Who is in one party fights together; the emptier team takes the next ones.</summary>
    [Theory]
    [InlineData(new[] { 1, 1 }, new[] { 0, 1 })]
    [InlineData(new[] { 1, 2 }, new[] { 1, 0, 0 })]
    [InlineData(new[] { 1, 1, 1, 3 }, new[] { 1, 1, 1, 0, 0, 0 })]
    [InlineData(new[] { 2, 2, 1, 1 }, new[] { 0, 0, 1, 1, 0, 1 })]
    public async Task Parties_join_the_emptier_team(int[] parties, int[] teams)
    {
        await using var servers = await StartAsync(2); // for all parties to come, also on a loaded machine
        LiveGame? opened = null;
        servers.Running.Games.Opened = game => opened = game;
        var clients = await Task.WhenAll(Enumerable.Range(0, teams.Length).Select(_ => TestClient.CreateAsync(servers)));
        var matches = clients.Select(_ => new Connection(servers.Running.Address.MatchPort)).ToArray();
        // Clients are handed to the parties in turn, with first as the index of the leader: for
        // sizes 1 and 2, client 0 is alone and clients 1 and 2 go together.
        var first = 0;
        foreach (var size in parties)
        {
            matches[first].Send(new CMProtocol.MakeTeam(clients[first].Nickname, clients[first].State.MatchServerOneTimeToken, GameMode.PVP, 0));
            var code = (await matches[first].Receive<MCProtocol.MakeTeamResponse>()).TeamCode;
            for (var i = first + 1; i < first + size; i++)
            {
                matches[i].Send(new CMProtocol.JoinTeam(clients[i].Nickname, clients[i].State.MatchServerOneTimeToken, GameMode.PVP, code, 0));
                // Each join is awaited before the start, so that the party is complete, and each
                // start before the next party, so that the parties enter the search in the order
                // listed.
                await matches[i].Receive<MCProtocol.BroadcastJoinedNewMember>();
            }

            matches[first].Send(new CMProtocol.StartMatchByCurrentTeamMembers(clients[first].Nickname, GameMode.PVP, code));
            await matches[first].Receive<MCProtocol.StartMatchByCurrentTeamMembersResponse>();
            first += size;
        }

        await Task.WhenAll(matches.Select(static match => match.Receive<MCProtocol.FinishedMatch>()));

        // 0 is blue and 1 the other team. The expected lists place larger parties first: with 2,
        // 2, 1, 1 the pairs take one team each, the first single finds a tie and goes to blue, and
        // the last one joins the other team, 2 against 3. With 1 and 2 the pair gets blue although
        // it came second.
        Assert.Equal(teams, clients.Select(client => opened!.People.First(person => person.Nickname == client.Nickname).IsBlue ? 0 : 1));
        Array.ForEach(matches, static match => match.Dispose());
    }

    [Fact]
    public async Task A_clan_dungeon_starts_when_the_leader_has_filled_the_party()
    {
        await using var servers = await StartAsync(60);
        var client = await TestClient.CreateAsync(servers);
        using var match = new Connection(servers.Running.Address.MatchPort);
        // The clan is founded and entered before MakeTeam, because this mode is closed to players
        // without one.
        await servers.FoundClanAsync("Foxes");
        servers.Change(client.Nickname, static player => player.ClanName = "Foxes");
        match.Send(new CMProtocol.MakeTeam(client.Nickname, client.State.MatchServerOneTimeToken, GameMode.PVEClanDungeon, 0));
        var team = await match.Receive<MCProtocol.MakeTeamResponse>();
        Assert.Equal(1001, team.StageNo);
        using (var stranger = new Connection(servers.Running.Address.MatchPort))
        {
            // The stranger has a clan, just another one, so the refusal is about whose party it is
            // and not about lacking a clan. It takes no place: the count below goes on from 1.
            var other = await TestClient.CreateAsync(servers);
            servers.Change(other.Nickname, static player => player.ClanName = "Cats");
            stranger.Send(new CMProtocol.JoinTeam(other.Nickname, other.State.MatchServerOneTimeToken, GameMode.PVEClanDungeon, team.TeamCode, 0));
            Assert.Equal("This party belongs to another clan.", (await stranger.Receive<MCProtocol.JoinMemberFailed>()).Reason);
        }

        // The leader counts as one, so the two computer players bring the party to 2 and then 3;
        // Distinct makes sure that they have different names.
        for (var size = 2; size <= 3; size++)
        {
            match.Send(new CMProtocol.MakeAIPlayerClanDungeon(GameMode.PVEClanDungeon, team.TeamCode));
            Assert.Equal(size, (await match.Receive<MCProtocol.BroadcastJoinedNewAIMember>()).CurrentJoinedMembers.Distinct().Count());
        }

        // No start is sent: the third member fills the party, and the match follows by itself.
        Assert.Equal(GameMode.PVEClanDungeon, (await match.Receive<MCProtocol.FinishedMatch>()).GameMode);
    }
}
