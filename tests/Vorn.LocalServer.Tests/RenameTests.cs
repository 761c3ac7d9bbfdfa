/*
 * Checks what a change of nickname does to data that mentions the player, and when it is refused.
 * The first test leaves traces of the old name in a clan, a tournament match, chats and a recorded
 * game, renames the player, and then reads each of them back through ordinary requests. The second
 * asks for a new name while the player waits in a team and again while a game is open, and expects
 * a refusal both times.
 */
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Tests;

/// <summary>What the servers keep belongs to the account, whatever its player is called by now.</summary>
public sealed class RenameTests
{
    private const string NewName = "Renamed";

    [Fact]
    public async Task Everything_that_was_kept_under_the_old_name_goes_on_under_the_new_one()
    {
        await using var servers = await TestServers.StartAsync(settings => settings with { HasResidents = true, LevelOfNewAccounts = AccountAdminLevel.Administrator });
        var client = await TestClient.CreateAsync(servers);
        await client.Ask(new UpdateFirstHeroId(1000));
        await client.Ask(new GetNewGlobalChats(0, null)); // the residents move in
        await client.Ask(new AutoJoinClan((await client.Ask(new GetRandomClanInfos())).RandomClanDatas.First(clan => clan.Clan.AutoJoin).Clan.Name));
        var match = (await client.Login()).TournamentMatch!;
        await client.Ask(new LoadClanWarMatchClan("any"));
        // Somebody from the other side, whose name must stay as it is when the player's changes.
        // It comes from the State of the login above.
        var partner = client.State.TournamentMatch!.Red.Nicknames[0];
        await client.Ask(new CreateGlobalChat(new ChatRequest { Content = "Me" }, Regions.Korea));
        await client.Ask(new CreatePrivateChat(partner, new ChatRequest { Content = "Me, too" }, Regions.Korea));
        // Puts a finished game straight into the player's record instead of playing one. The
        // player stands in the second team, which is read back below as RedTeamPlayers.
        servers.Change(client.Nickname, player => player.RecentGames.Add(new RecentGame(new BattleModel(1, GameMode.PVP, [Fighter("Else")], [Fighter(player.Nickname)]), true, default)));

        Assert.True((await client.Ask(new ChangeNickname(NewName))).Ok);
        await client.Login();

        // The login must bring the same match under the new name, not a newly drawn one.
        Assert.Equal(match.Id, client.State.TournamentMatch!.Id);
        Assert.Contains(NewName, client.State.TournamentMatch.Blue.Nicknames);
        Assert.Contains((await client.Ask(new LoadClanWarMembersPoint(""))).ClanMemberPoints, member => member.Nickname == NewName);
        Assert.Equal(NewName, (await client.Ask(new GetNewGlobalChats(0, null))).GlobalChats.Single(line => line.Content == "Me").SenderName);
        // State is that of the login after the change. Only the sender's name may differ, and
        // Single also fails if the line was lost or doubled.
        Assert.Equal((NewName, partner), client.State.PrivateChats.Single().Chats.Where(line => line.Content == "Me, too").Select(line => (line.SenderName, line.ReceiverName)).Single());
        Assert.Equal(NewName, (await client.Ask(new LoadRecentRecords())).BattleModels.Single().Item1.RedTeamPlayers.Single().Nickname);

        static PlayerModel Fighter(string nickname) => new(nickname, 0, false, new CharacterData { TemplateId = 1000 }, [], [], [], []);
    }

    /// <summary>Players in it are known by their names, and it has rewards to give.</summary>
    [Fact]
    public async Task Nobody_gets_another_name_while_a_game_is_on_or_waited_for()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        using (var match = new Connection(servers.Running.Address.MatchPort))
        {
            match.Send(new CMProtocol.MakeTeam(client.Nickname, client.State.MatchServerOneTimeToken, GameMode.PVP, 0));
            // Waiting for the answer makes sure that the server knows of the team before the new
            // name is asked for. The connection stays open until the refusal has come.
            await match.Receive<MCProtocol.MakeTeamResponse>();
            Assert.Equal(ChangeNicknameResult.InvalidRequest, (await client.Ask(new ChangeNickname(NewName))).Result);
        }

        var data = Match.MatchServer.DataOf(servers.Find(client.Nickname), 0);
        // Opens a game with the player in it directly on the server, without any connection.
        servers.Running.Games.Open(GameMode.PVE, -1, [data], []);
        Assert.Equal(ChangeNicknameResult.InvalidRequest, (await client.Ask(new ChangeNickname(NewName))).Result);
        // Refused attempts must not count as a change of name.
        Assert.False((await client.Login()).NicknameChanged);
    }
}
