/*
 * Takes the tournament from the countdown through the match to the rewards and the next season,
 * and checks the ranking boards and arena records. Time passes by moving the test clock, mostly by
 * amounts taken from the last login. A match is entered either through a real connection, with
 * Join or SendJoin, or directly on the server with Enter, whose game offers a Tournament callback
 * that sets the result without play. Several notices are told by one login only, so the order of
 * logins matters throughout.
 */
using Protocol.ClientAndGame;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Games;
using Vorn.LocalServer.Tournaments;

namespace Vorn.LocalServer.Tests;

public sealed class TournamentTests
{
    /// <summary>
    /// A tournament day lasts 3 hours with its match after 2, and a season has 3 days, 9 hours in
    /// all. With the default turn of zero an unwatched game runs through quickly; tests that need
    /// it to stay open pass an hour.
    /// </summary>
    private static async Task<TestServers> StartAsync(TimeSpan turn = default) => await TestServers.StartAsync(settings => settings with
    {
        HasResidents = true,
        LevelOfNewAccounts = AccountAdminLevel.Administrator,
        Tournament = new TournamentSettings { DayLength = TimeSpan.FromHours(3), MatchTime = TimeSpan.FromHours(2), SeasonDays = 3 },
        Games = new LiveGameSettings
        {
            JoinWait = TimeSpan.FromSeconds(1), HeroPhase = TimeSpan.Zero, RoundPause = TimeSpan.Zero, TurnLimit = TimeSpan.Zero, UnwatchedTurn = turn, AbandonedAfter = turn,
        },
    });

    [Fact]
    public async Task A_season_passes_from_the_countdown_to_the_rewards()
    {
        await using var servers = await StartAsync();
        var client = await TestClient.CreateAsync(servers);
        Assert.Null(client.State.TournamentMatch); // first things first
        await client.Ask(new UpdateFirstHeroId(1000));
        // EndTime is in ticks of local time, so it is compared with the clock's local time below.
        var end = client.State.TournamentInfo!.EndTime;

        // To the beginning of a season.
        servers.Clock.Move(new DateTime(end) - servers.Clock.GetLocalNow().DateTime);
        var season = (await client.Login()).TournamentInfo!.Season;
        Assert.Equal((0, 3), (client.State.TournamentInfo!.DayIndex, client.State.TournamentInfo!.EndDayIndex));
        var match = client.State.TournamentMatch!;
        // 7200 seconds are the 2 hours of MatchTime, counted from the beginning of the day.
        Assert.Equal((7200, 3, 3), (match.LeftSeconds, match.Blue.Nicknames.Count, match.Red.Nicknames.Count));
        Assert.Contains(client.Nickname, match.Blue.Nicknames);
        // The records must come in the order in which the names were sent.
        Assert.Equal(match.Red.Nicknames, (await client.Ask(new LoadTournamentRecords(match.Blue.Nicknames, match.Red.Nicknames))).RedUserRecords.Select(entry => entry.Record.UserData.Nickname));

        Assert.Equal(JoinGameResult.FailedToAdd, (await Join(servers, client)).JoinGameResult); // too early
        servers.Clock.Move(TimeSpan.FromSeconds(7200));
        var joined = await Join(servers, client);
        Assert.Equal((true, JoinGameResult.ReadyToStart), (joined.Ok, joined.JoinGameResult));
        // In the match the player goes by the nickname with this suffix, which SendJoin adds too.
        Assert.Contains(joined.PlayerDatas, player => player.Nickname == client.Nickname + "_Tournament");

        // Nobody stays to watch, so the game is over soon.
        for (var i = 0; i < 2000 && !(await client.Login()).NeedTodayMatchResultNotice; i++)
            await Task.Delay(50);
        // State is still that of the login that ended the loop, the one with the notice. Another
        // login before these checks would find the notice gone.
        var own = client.State.BlueMatchers.Single(matcher => matcher.Nickname == client.Nickname);
        // Compares two things at once: the match brought 20 points for a win or 10 for a defeat,
        // and the total equals that, as it was the first match. After a win both sides read (20,
        // 20).
        Assert.Equal((client.State.TodayMatchBlueWin ? 20 : 10, own.PointDiff), (own.PointDiff, own.Point));
        Assert.Equal(own.Point, client.State.TournamentCurrentPoint);
        Assert.Equal(2, client.State.PostDatas.Count); // of the match, and of the first one
        Assert.False((await client.Login()).NeedTodayMatchResultNotice);
        Assert.Contains((await client.Ask(new LoadTournamentRankers())).Rankers, entry => entry.Player.Nickname == client.Nickname && entry.Record.Rank == client.State.TournamentUserRecord!.Rank);

        // The match was 2 hours into the season, so this leads to hour 11, which is 2 hours into
        // the first day of the next one.
        servers.Clock.Move(TimeSpan.FromHours(9));
        var next = await client.Login();
        Assert.Equal((season + 1, season, 0), (next.TournamentInfo!.Season, next.PreviousTournamentInfo!.Season, next.TournamentCurrentPoint));
        Assert.Equal(3, next.PreviousTournamentInfo.Rankers.Count);
        // The old season keeps its points, while -1 means that there is no rank in the new one
        // yet.
        Assert.Equal((own.Point, -1), (next.PreviousTournamentInfo.Own!.UserData.Point, next.TournamentUserRecord!.Rank));
        Assert.True(next.TournamentBestRank > 0);
        // One more than before, for the end of the season.
        Assert.Equal(3, next.PostDatas.Count);
        // The look back at the last season is given to one login only.
        Assert.Null((await client.Login()).PreviousTournamentInfo);
    }

    /// <summary>A newcomer has logged in before there was a hero to fight with.</summary>
    [Theory]
    [InlineData(19, 3600)]
    [InlineData(20.5, -1800)] // there is still time to join
    [InlineData(21.5, null)]
    public async Task The_first_stage_brings_the_match_of_the_day_while_there_is_one(double hour, int? left)
    {
        await using var servers = await TestServers.StartAsync(static settings => settings with { HasResidents = true });
        var client = await TestClient.CreateAsync(servers);
        await client.Ask(new UpdateFirstHeroId(1000));
        // The clock starts at noon, so 20.5 moves it by 8.5 hours. The match is at 20:00: at 19:00
        // there are 3600 seconds left, at 20:30 it is -1800, and at 21:30 there is no match any
        // more.
        servers.Clock.Move(TimeSpan.FromHours(hour - servers.Clock.GetLocalNow().Hour));
        // One star of three is enough for the stage to bring the match.
        var stars = new StageStars { TemplateId = Consts.BaseStageId, Stars = [new StageStar { Completed = true }, new StageStar(), new StageStar()] };

        var match = (await client.Ask(new ClearStory(stars))).FirstMatch;

        Assert.Equal(left, match?.LeftSeconds);
        // The login must find the very match that the stage announced, or none if there was none.
        Assert.Equal(match?.Id, (await client.Login()).TournamentMatch?.Id);
        if (match is not null)
        {
            Assert.Contains(client.Nickname, match.Blue.Nicknames);
            Assert.Equal((3, 3), (match.Blue.Nicknames.Count, match.Red.Nicknames.Count));
        }

        // The next stage, cleared in the same way, announces no match.
        stars.TemplateId++;
        Assert.Null((await client.Ask(new ClearStory(stars))).FirstMatch);
    }

    [Fact]
    public async Task Whoever_drops_out_of_the_match_is_led_back_and_nobody_else()
    {
        // The long turn keeps the game from ending by itself before the player is back.
        await using var servers = await StartAsync(turn: TimeSpan.FromHours(1));
        var (client, absent) = (await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers));
        foreach (var person in (TestClient[])[client, absent])
        {
            await person.Ask(new UpdateFirstHeroId(1000));
            await person.Login();
        }

        servers.Clock.Move(TimeSpan.FromSeconds(client.State.TournamentMatch!.LeftSeconds));
        // The round has to begin before the connection is dropped at the end of this block, so
        // that there is a running game to return to.
        using (var lost = SendJoin(servers, client))
            await lost.Receive<GCProtocol.StartRound>();

        var game = (await client.Login()).GameToReconnectInfo!;
        Assert.True(game.IsTournament);
        Assert.Null((await absent.Login()).GameToReconnectInfo);
        Assert.Equal(ChangeNicknameResult.InvalidRequest, (await absent.Ask(new ChangeNickname("Later"))).Result); // the match still waits under the old name
        using (var match = new Connection(servers.Running.Address.MatchPort))
        {
            // Looking for an ordinary game instead is answered by closing the connection.
            match.Send(new CMProtocol.SearchGame(client.Nickname, client.State.MatchServerOneTimeToken, GameMode.PVP, 0));
            await match.Closed;
        }

        using var connection = new Connection(servers.Running.Address.GamePort);
        // The token here is the one that came with the reconnect information, not the one used for
        // joining.
        connection.Send(new CGProtocol.ReconnectGame(client.Nickname, game.OneTimeToken, game.GameId, game.GameMode));
        var round = await connection.Receive<GCProtocol.ReconnectGameResponse>();

        Assert.True(round.Ok && round.ImmediateParticipation);
        // The player may be on either side, so both are searched.
        Assert.Contains(round.AllyDatas.Concat(round.EnemyDatas), player => player.Nickname == client.Nickname + "_Tournament");

        // Closing the game wins no second try.
        connection.Dispose();
        // The servers are restarted in the middle of the match. The next login must nevertheless
        // report a result, and joining again must fail.
        await servers.Running.WaitForPlayersAsync(alsoAway: false);
        await servers.RestartAsync();
        Assert.True((await client.Login()).NeedTodayMatchResultNotice);
        Assert.Equal(JoinGameResult.FailedToAdd, (await Join(servers, client)).JoinGameResult);
    }

    [Fact]
    public async Task A_match_that_is_still_played_decides_itself_and_does_it_once()
    {
        await using var servers = await StartAsync(turn: TimeSpan.FromHours(1));
        var (client, absent) = (await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers));
        foreach (var person in (TestClient[])[client, absent])
        {
            await person.Ask(new UpdateFirstHeroId(1000));
            await person.Login();
        }

        servers.Clock.Move(TimeSpan.FromSeconds(client.State.TournamentMatch!.LeftSeconds));
        // Enters without a connection, so the match counts as played until the callback below
        // gives its result.
        var game = Enter(servers, client)!;
        servers.Clock.Move(TimeSpan.FromHours(2)); // over midnight
        // The next tournament day has begun, but a match whose game is still open must not be
        // settled yet.
        Assert.Empty((await client.Login()).PostDatas);
        // Entering again leads to the same game and does not open a second one.
        Assert.Same(game, Enter(servers, client));

        // The argument tells whether blue has won. The second call contradicts the first and must
        // change nothing: blue stays the winner and there are two posts, not more.
        game.Tournament!(true);
        game.Tournament!(false);
        var state = await client.Login();
        Assert.Equal((true, true, 2), (state.NeedTodayMatchResultNotice, state.TodayMatchBlueWin, state.PostDatas.Count));
        Assert.Equal(state.BlueMatchers.Concat(state.RedMatchers).Single(matcher => matcher.Nickname == client.Nickname).Rank, state.TournamentUserRecord!.Rank);
        // Whoever did not enter gets no post.
        Assert.Empty((await absent.Login()).PostDatas);
    }

    [Fact]
    public async Task The_last_match_of_a_season_is_told_with_the_rank_that_it_has_brought()
    {
        await using var servers = await StartAsync(turn: TimeSpan.FromHours(1));
        var client = await TestClient.CreateAsync(servers);
        await client.Ask(new UpdateFirstHeroId(1000));
        var end = new DateTime(client.State.TournamentInfo!.EndTime);
        // The last day begins 3 hours before the end and its match 2 hours later, so one hour
        // before the end is just when it starts.
        servers.Clock.Move(end.AddHours(-1) - servers.Clock.GetLocalNow().DateTime);
        Enter(servers, client)!.Tournament!(true);

        servers.Clock.Move(TimeSpan.FromHours(1));
        // One login has to tell both the result of the match and the end of the season, so
        // everything below is read from this answer.
        var state = await client.Login();
        var told = state.BlueMatchers.Concat(state.RedMatchers).Single(matcher => matcher.Nickname == client.Nickname);
        // The rank told with the match must be the final one of the old season, while the new
        // season has none yet.
        Assert.Equal((state.PreviousTournamentInfo!.Own!.Rank, -1), (told.Rank, state.TournamentUserRecord!.Rank));
    }

    [Fact]
    public async Task Two_people_meet_and_the_count_of_entries_never_falls()
    {
        await using var servers = await StartAsync();
        var clients = new[] { await TestClient.CreateAsync(servers), await TestClient.CreateAsync(servers) };
        foreach (var client in clients)
            await client.Ask(new UpdateFirstHeroId(1000));
        var matches = new[] { (await clients[0].Login()).TournamentMatch!, (await clients[1].Login()).TournamentMatch! };
        Assert.Equal(matches[0].Id, matches[1].Id);
        // The sides are the same for whoever looks: the second player finds itself in red in its
        // own answer, which is why other tests search both sides.
        Assert.Contains(clients[0].Nickname, matches[1].Blue.Nicknames);
        Assert.Contains(clients[1].Nickname, matches[1].Red.Nicknames);

        // Sending 0 after 1 does not lower the count, and sending 500 raises it only by one, to 2.
        foreach (var (sent, stored) in ((int, int)[])[(1, 1), (0, 1), (500, 2)])
        {
            await clients[0].Ask(new UpdateTournamentParticipatedCount(sent));
            Assert.Equal(stored, (await clients[0].Login()).TournamentParticipatedCount);
        }
    }

    [Fact]
    public async Task Boards_show_the_best_and_the_player_in_any_case()
    {
        await using var servers = await StartAsync();
        var clients = await Task.WhenAll(Enumerable.Range(0, 20).Select(_ => TestClient.CreateAsync(servers)));
        // Two players at a time share a score: 10, 10, 11, 11 and so on up to 19, 19. The first
        // client is thus among the two lowest.
        foreach (var (i, client) in clients.Index())
            await client.Ask(new ModifyTrophyPointByAdmin(10 + (i / 2)));
        await clients[0].Ask(new GetNewGlobalChats(0, null)); // the residents move in, nearly all better

        var players = (await clients[0].Ask(new LoadTrophyRankers())).Players;
        // The hundred best, and after them the player who asked, who is not among them. That last
        // entry is therefore left out of the check of the order.
        Assert.Equal(101, players.Count);
        Assert.Equal(players.Take(100).Select(player => player.CurrentTrophyPoint), players.Take(100).Select(player => player.CurrentTrophyPoint).OrderDescending());
        // Of the 20 clients neither the player nor the one with the same 10 points is better. This
        // gives 114, so the rank may lie between 104 and 115.
        var better = 96 + 20 - 2;
        Assert.Equal((clients[0].Nickname, 10), (players[^1].Nickname, players[^1].CurrentTrophyPoint));
        Assert.InRange(players[^1].Rank, better - 10, better + 1);
        Assert.All(players, player => Assert.InRange(player.CharacterUpgradedDatas.Count, 1, 6));
        // First does the checking here: it throws if the leader of the one board is not in the top
        // ten of the other.
        Assert.Equal(players[0].Nickname, (await clients[1].Ask(new LoadHighestTrophyRankers())).Players.Take(10).First(player => player.Nickname == players[0].Nickname).Nickname);
        Assert.NotEmpty((await clients[0].Ask(new LoadHighestPveDragonRecordRankers())).Players);
        Assert.Equal(16, (await clients[0].Ask(new LoadHighestClanDungeonRankers())).ClanRecords.Count);
    }

    [Fact]
    public async Task Arena_wins_are_kept_as_the_servers_have_counted_them()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        // No win has been counted for this player yet, so the reported 99 must not bring an entry.
        await client.Ask(new ReportArenaWins(99));
        Assert.Empty((await client.Ask(new LoadArenaWinRankers())).Rankers);

        servers.Change(client.Nickname, static player => player.Resources.Win = 7);
        // Of the reported 99 the 7 counted wins are kept, and the later, lower report of 3 does
        // not reduce them.
        await client.Ask(new ReportArenaWins(99));
        await client.Ask(new ReportArenaWins(3)); // comes late
        Assert.Equal([(client.Nickname, 1, 7)], (await client.Ask(new LoadArenaWinRankers())).Rankers);

        // The clock stands still between moves, so this is exactly the time that the first report
        // gets.
        var won = servers.Clock.GetLocalNow().DateTime;
        Assert.True((await client.Ask(new ReportArenaAchievement(5))).Ok);
        Assert.False((await client.Ask(new ReportArenaAchievement(10))).Ok);
        servers.Clock.Move(TimeSpan.FromDays(1));
        // Reporting the same achievement a day later is accepted, but the list keeps one entry
        // with the time of the first.
        Assert.True((await client.Ask(new ReportArenaAchievement(5))).Ok);
        Assert.Equal([(5, won)], (await client.Ask(new LoadArenaAchievements())).Achievements);
    }

    /// <summary>
    /// The connection closes as soon as the answer is there, so a joined game goes on with nobody
    /// watching.
    /// </summary>
    private static async Task<GCProtocol.JoinGameServerByTournamentResponse> Join(TestServers servers, TestClient client)
    {
        using var game = SendJoin(servers, client);
        return await game.Receive<GCProtocol.JoinGameServerByTournamentResponse>();
    }

    /// <summary>
    /// The caller owns the connection and has to dispose it. The token is taken from State, so the
    /// client must have logged in to these servers before.
    /// </summary>
    private static Connection SendJoin(TestServers servers, TestClient client)
    {
        var game = new Connection(servers.Running.Address.GamePort);
        game.Send(new CGProtocol.JoinGameServerByTournament(client.Auth.AccountName, client.Nickname + "_Tournament", client.State.GameServerOneTimeToken));
        return game;
    }

    /// <summary>
    /// Runs inside Transact, as the other direct access to players does. The result can be null,
    /// and the tests that use it rely on the match being open.
    /// </summary>
    private static LiveGame? Enter(TestServers servers, TestClient client) =>
        servers.Running.Players.Transact(() => servers.Running.Get<Tournament>().Enter(servers.Running.Players.FindByNickname(client.Nickname)!));
}
