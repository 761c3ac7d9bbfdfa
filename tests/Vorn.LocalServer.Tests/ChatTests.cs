/*
 * Sends chat requests from several accounts to servers that run inside the test, and checks who
 * gets which line back. Global, clan and private lines are fetched by asking for what is newer
 * than a known id, and a login brings clan and private lines as well. The last two tests turn on
 * residents, who write lines, invite to games and run clans by themselves. Time passes there only
 * when a test moves servers.Clock, so the requests have to alternate with such moves.
 */
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Tests;

public sealed class ChatTests
{
    private static ChatRequest Line(string text) => new() { Content = text };

    [Fact]
    public async Task Lines_reach_everybody_the_clan_and_one_partner()
    {
        // The accounts are made administrators because ann later gives herself the cash for a clan
        // with CreateCashByAdmin.
        await using var servers = await TestServers.StartAsync(settings => settings with { LevelOfNewAccounts = AccountAdminLevel.Administrator });
        var clients = await Task.WhenAll(Enumerable.Range(0, 3).Select(_ => TestClient.CreateAsync(servers)));
        var (ann, bob, eve) = (clients[0], clients[1], clients[2]);

        // Markup, a format placeholder and a right-to-left override in one line: any escaping,
        // formatting or stripping on the way would change it and fail the comparison below.
        Assert.True((await ann.Ask(new CreateGlobalChat(Line("<b>{0}\u202E"), Regions.Korea))).Ok);
        await ann.Ask(new CreateGlobalChat(Line("two"), Regions.Korea));
        var lines = (await bob.Ask(new GetNewGlobalChats(0, null))).GlobalChats;
        Assert.Equal(["two", "<b>{0}\u202E"], lines.Select(line => line.Content)); // the newest first, and as it was written
        // The newest line comes first, so lines[0].Id is the highest id bob knows. The bound is
        // exclusive: asking from it must not bring that same line again.
        Assert.Empty((await bob.Ask(new GetNewGlobalChats(lines[0].Id, null))).GlobalChats);
        Assert.False((await ann.Ask(new CreateGlobalChat(Line(new string('x', 10_000)), Regions.Korea))).Ok);

        // The order matters: the cash pays for the clan, and the clan must be open to auto join
        // before bob can enter without an application.
        await ann.Ask(new CreateCashByAdmin(1000));
        await ann.Ask(new CreateClan("Foxes", Regions.Korea));
        await ann.Ask(new UpdateClanAutoJoin("Foxes", true));
        await bob.Ask(new AutoJoinClan("Foxes"));
        await bob.Ask(new CreateClanChat(Line("clan"), Regions.Korea));
        Assert.Equal("clan", Assert.Single((await ann.Ask(new GetNewClanChats(0))).ClanChats).Content);
        Assert.Empty((await eve.Ask(new GetNewClanChats(0))).ClanChats);
        Assert.Equal("clan", Assert.Single((await ann.Login()).ClanChats).Content);
        // After the login above, LatestCheckedClanChatId in the client's state already covers the
        // line "clan", so nothing newer is left.
        Assert.Empty((await ann.Ask(new GetNewClanChats(ann.State.LatestCheckedClanChatId))).ClanChats);

        // The sender gets the line back like the receiver; a third hears nothing.
        await ann.Ask(new CreatePrivateChat(bob.Nickname, Line("secret"), Regions.Korea));
        // With -1 for all three ids, ann names the conversation but claims to know no line in it,
        // so her own line must come back. Bob names no conversation at all and must still hear of
        // it.
        var started = new PrivateChatInfo { RelatedNickname = bob.Nickname, RecentChatId = -1, RecentReadChatId = -1, ExitedChatId = -1 };
        var (own, theirs) = (await Poll(ann, started), await Poll(bob));
        Assert.Equal((bob.Nickname, ann.Nickname, "secret", "secret"), (own.Info.RelatedNickname, theirs.Info.RelatedNickname, own.Chats.Single().Content, theirs.Chats.Single().Content));
        Assert.Empty((await eve.Ask(new GetNewPrivateChats([], 0))).PrivateChatBundles);
        // Bob hands back the info he has just received. Its RecentChatId covers the line, so the
        // conversation is left out of the answer altogether instead of coming with no lines.
        Assert.Empty((await bob.Ask(new GetNewPrivateChats([theirs.Info], 0))).PrivateChatBundles);
        await bob.Ask(new CheckPrivateChat(ann.Nickname, theirs.Info.RecentChatId));
        Assert.Equal(theirs.Info.RecentChatId, (await bob.Login()).PrivateChats.Single().Info.RecentReadChatId);

        await bob.Ask(new ExitPrivateChat(ann.Nickname, theirs.Info.RecentChatId));
        Assert.Empty((await bob.Login()).PrivateChats);
        // Bob polls without known conversations, so only the exit mark kept by the server can hold
        // back "secret" here.
        await ann.Ask(new CreatePrivateChat(bob.Nickname, Line("again"), Regions.Korea));
        Assert.Equal(["again"], (await Poll(bob)).Chats.Select(chat => chat.Content));

        // Clients go on asking for what is newer than the last line they know.
        var last = (await ann.Ask(new GetNewGlobalChats(0, null))).GlobalChats[0].Id;
        // Ids have to go on rising across a restart. If they began anew, "three" would get an id
        // not above last, and bob would not be given it.
        await servers.RestartAsync();
        await ann.Ask(new CreateGlobalChat(Line("three"), Regions.Korea));
        Assert.Equal("three", Assert.Single((await bob.Ask(new GetNewGlobalChats(last, null))).GlobalChats).Content);

        // Fails unless exactly one conversation has news; known is what the client claims to have
        // already.
        static async Task<PrivateChatBundle> Poll(TestClient client, params List<PrivateChatInfo> known) =>
            Assert.Single((await client.Ask(new GetNewPrivateChats(known, 0))).PrivateChatBundles);
    }

    [Fact]
    public async Task A_conversation_that_was_left_comes_back_with_new_lines_only()
    {
        await using var servers = await TestServers.StartAsync();
        var ann = await TestClient.CreateAsync(servers);
        // partners[0] is for the conversation that is left. The others are one more than the
        // limit, so that the limit is really exceeded.
        var partners = await Task.WhenAll(Enumerable.Range(0, Consts.MaxConcurrentPrivateChat + 2).Select(_ => TestClient.CreateAsync(servers)));
        await Say(partners[0], "old");
        var seen = (await ann.Login()).PrivateChats.Single().Info.RecentChatId;
        await Say(partners[0], "unseen"); // while the player is leaving
        // The exit names the id of "old", the last line the player had seen. "unseen" has a higher
        // id and has to survive the exit.
        await ann.Ask(new ExitPrivateChat(partners[0].Nickname, seen));
        Assert.Equal(["unseen"], await LinesOf(partners[0]));

        // This id lies beyond every line. The exit may cover only what exists now, otherwise
        // "again" would stay hidden further down.
        await ann.Ask(new ExitPrivateChat(partners[0].Nickname, long.MaxValue));
        foreach (var partner in partners[1..])
            await Say(partner, "hello");
        Assert.Equal(Consts.MaxConcurrentPrivateChat, (await ann.Login()).PrivateChats.Count);
        // The list is already full at this point, so the conversation with the latest line has to
        // find a place in it.
        await Say(partners[0], "again");
        Assert.Equal(["again"], await LinesOf(partners[0]));

        async Task Say(TestClient partner, string text) => Assert.True((await partner.Ask(new CreatePrivateChat(ann.Nickname, Line(text), Regions.Korea))).Ok);
        // Logs in afresh each time, so it shows what a returning player would see. Single throws
        // if the conversation is missing from the list.
        async Task<IEnumerable<string>> LinesOf(TestClient partner) =>
            (await ann.Login()).PrivateChats.Single(bundle => bundle.Info.RelatedNickname == partner.Nickname).Chats.Select(line => line.Content);
    }

    /// <summary>
    /// The first case is white space, the second zero-width characters. The third holds blank signs
    /// that Unicode counts as letters or symbols, so a test for white space alone would let them
    /// through.
    /// </summary>
    [Theory]
    [InlineData(" \t\u00A0")]
    [InlineData("\u200B\u2060\uFEFF")]
    [InlineData("\u3164\uFFA0\u2800")]
    public async Task A_line_without_anything_to_see_is_none(string text)
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        Assert.False((await client.Ask(new CreateGlobalChat(Line(text), Regions.Korea))).Ok);
        // One visible letter is enough: invisible characters are refused only when nothing else is
        // there.
        Assert.True((await client.Ask(new CreateGlobalChat(Line(text + "가"), Regions.Korea))).Ok);
    }

    [Fact]
    public async Task A_residents_invitation_leads_into_a_game()
    {
        await using var servers = await TestServers.StartAsync(settings => settings with { HasResidents = true, MatchWait = TimeSpan.FromSeconds(0.1) });
        var client = await TestClient.CreateAsync(servers);
        GlobalChat? invitation = null;
        while (invitation is null)
        {
            // Each round reads all lines again from id 0, and half a minute passes after each
            // look, so the residents get time to write an invitation.
            invitation = (await client.Ask(new GetNewGlobalChats(0, null))).GlobalChats.Find(line => line.ChatType == ChatType.PvpCode);
            servers.Clock.Move(TimeSpan.FromSeconds(30));
        }

        using var match = new Connection(servers.Running.Address.MatchPort);
        // The invitation's code takes the player to the resident who wrote it. The token from the
        // client's state ties this separate connection to the account.
        match.Send(new CMProtocol.JoinTeam(client.Nickname, client.State.MatchServerOneTimeToken, GameMode.PVP, invitation.Code, 0));
        Assert.Equal([client.Nickname, invitation.SenderName], (await match.Receive<MCProtocol.BroadcastJoinedNewMember>()).CurrentJoinedMembers);
        await match.Receive<MCProtocol.FinishedMatch>();
    }

    [Fact]
    public async Task A_lonely_player_has_company()
    {
        await using var servers = await TestServers.StartAsync(settings => settings with { HasResidents = true, LevelOfNewAccounts = AccountAdminLevel.Administrator });
        var client = await TestClient.CreateAsync(servers);
        // Sets the account's language to Korean. That is why some line is expected below to hold a
        // character from '가' on, where the Hangul syllables begin.
        await client.Ask(new UpdateFirebaseToken("", LanguageType.Korean));
        await client.Ask(new UpdateFirstHeroId(1000));
        await Pass(minutes: 10);
        var lines = (await client.Ask(new GetNewGlobalChats(0, null))).GlobalChats;
        Assert.InRange(lines.Count, 5, 50);
        Assert.All(lines, line => Assert.DoesNotContain("Talk_", line.Content));
        Assert.Contains(lines, line => line.Content.Any(letter => letter >= '가'));
        var talk = lines.FindAll(line => line.ChatType == ChatType.Normal).ConvertAll(line => line.Content);
        // Pairs each line with the one before it in the list: a, b, c gives (b, a) and (c, b).
        // Only neighbours must differ, so a text may return later.
        Assert.All(talk.Skip(1).Zip(talk), pair => Assert.NotEqual(pair.First, pair.Second)); // people don't echo each other
        Assert.Single((await client.Ask(new GetNewPrivateChats([], 0))).PrivateChatBundles);

        var clans = (await client.Ask(new GetRandomClanInfos())).RandomClanDatas;
        Assert.Equal(16, clans.Count);
        Assert.All(clans, clan => Assert.True(clan.LeaderNickname.Length > 0 && clan.MemberCount == 5));

        // Where a resident leads, an application is accepted; and where the player leads, residents apply, talk and answer.
        await client.Ask(new CreateClanJoin(clans[0].Clan.Name));
        await Pass(minutes: 1);
        Assert.Equal(clans[0].Clan.Name, (await client.Login()).ClanData?.Name);
        // A player can be in one clan only, so the resident's clan has to be left before the
        // player founds one.
        await client.Ask(new WithdrawClan());
        await client.Ask(new CreateCashByAdmin(1000));
        await client.Ask(new CreateClan("Mine", Regions.Korea));
        await Pass(minutes: 90);
        var applicants = (await client.Ask(new LoadClanJoins("Mine"))).ClanJoins;
        Assert.NotEmpty(applicants);
        await client.Ask(new AcceptClanJoin(applicants[0].Applicant.Nickname));
        await Pass(minutes: 10);
        var clanTalk = (await client.Ask(new GetNewClanChats(0))).ClanChats;
        Assert.Contains(clanTalk, line => line.SenderName == applicants[0].Applicant.Nickname);
        Assert.All(clanTalk, line => Assert.DoesNotContain(clans, clan => clan.Clan.Introduction == line.Content)); // that is how others introduce themselves

        async Task Pass(int minutes)
        {
            // Ten minutes become 60 moves of ten seconds with a request after each, so the player
            // keeps asking as time passes. The id long.MaxValue lies above every line, so these
            // requests bring none back.
            for (var i = 0; i < minutes * 6; i++)
            {
                servers.Clock.Move(TimeSpan.FromSeconds(10));
                await client.Ask(new GetNewGlobalChats(long.MaxValue, null));
            }
        }
    }
}
