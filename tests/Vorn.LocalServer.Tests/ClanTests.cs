/*
 * Plays clans through from the requests of several accounts: founding, applying, ranks, exile,
 * closing, the clan shop and the weekly dungeon ranking. StartAsync gives each test running
 * servers and a first client who already leads "Foxes". Clients learn of a changed membership in
 * two steps, first a flag that asks them to log in again, then the login with the new data, so the
 * order of polls and logins is part of what is checked. Days and weeks pass by moving
 * servers.Clock.
 */
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;

namespace Vorn.LocalServer.Tests;

public sealed class ClanTests
{
    /// <summary>
    /// The caller owns the returned servers and has to dispose them. clients[0] leads "Foxes" and
    /// the other clients are in no clan yet.
    /// </summary>
    private static async Task<(TestServers Servers, TestClient[] Clients)> StartAsync(int count)
    {
        var servers = await TestServers.StartAsync(settings => settings with { LevelOfNewAccounts = AccountAdminLevel.Administrator });
        var clients = await Task.WhenAll(Enumerable.Range(0, count).Select(_ => TestClient.CreateAsync(servers)));
        // Comes before the founding, which costs Consts.ClanCreateGem.
        await clients[0].Ask(new CreateCashByAdmin(1000));
        Assert.True((await clients[0].Ask(new CreateClan("Foxes", Regions.Korea))).Ok);
        return (servers, clients);
    }

    [Fact]
    public async Task A_clan_from_its_founding_to_its_end()
    {
        var (servers, clients) = await StartAsync(3);
        // The servers come out of a tuple, so this second variable is what gets them disposed at
        // the end of the test.
        await using var _ = servers;
        var (leader, applicant, other) = (clients[0], clients[1], clients[2]);
        // 1060 is the 1000 granted in StartAsync and 60 that the account had besides. The login
        // stands first in the tuple because its elements are evaluated from left to right, so
        // State is fresh when the later ones read it.
        Assert.Equal((1060 - Consts.ClanCreateGem, "Foxes", ClanClass.Leader), ((await leader.Login()).UserData.Cash, leader.State.ClanData!.Name, leader.State.ClanMemberInfo!.Class));

        Assert.True((await applicant.Ask(new CreateClanJoin("Foxes"))).Ok);
        Assert.Equal("Foxes", Assert.Single((await applicant.Ask(new LoadMyClanJoins())).ClanJoins).ClanName);
        Assert.Equal(applicant.Nickname, Assert.Single((await leader.Ask(new LoadClanJoins("Foxes"))).ClanJoins).Applicant.Nickname);
        // An application that is still open changes nothing for the applicant, so no new login is
        // asked for.
        Assert.False(await IsTold(applicant));
        Assert.True((await leader.Ask(new AcceptClanJoin(applicant.Nickname))).Ok);
        Assert.True(await IsTold(applicant));
        Assert.False(await IsTold(applicant)); // each time opens a message on the screen
        // As long as the client has not logged in again, the notice is repeated after a while; a
        // minute is enough. The login further down ends it for good.
        servers.Clock.Move(TimeSpan.FromMinutes(1));
        Assert.True(await IsTold(applicant));
        Assert.Equal(ClanClass.Member, (await applicant.Login()).ClanMemberInfo!.Class);
        Assert.False(await IsTold(applicant));
        await leader.Ask(new ExileClanMember(applicant.Nickname));
        Assert.True(await IsTold(applicant));
        await applicant.Login();
        await applicant.Ask(new CreateClanJoin("Foxes"));
        await leader.Ask(new AcceptClanJoin(applicant.Nickname));
        // This login uses up the notice of the second acceptance. Without it the check after the
        // promotion below could not tell the two apart.
        await applicant.Login();

        // The clan still takes applications only, so the answer is this result and no membership.
        // The same request succeeds once the leader has turned auto join on.
        Assert.Equal(AutoJoinClanResult.ClanChangedToAutoJoin, (await other.Ask(new AutoJoinClan("Foxes"))).Result);
        await leader.Ask(new UpdateClanAutoJoin("Foxes", true));
        var joined = await other.Ask(new AutoJoinClan("Foxes"));
        Assert.Equal((true, "Foxes", "Foxes"), (joined.Ok, joined.JoinedClanData.Name, joined.MyClanMemberInfo.ClanName));
        await leader.Ask(new ChangeClanClass(applicant.Nickname, ClanClass.Elder));
        Assert.False(await IsTold(applicant)); // shows when the clan is looked at
        var members = (await other.Ask(new LoadClanInfo("Foxes"))).ClanData.Members;
        // Compared in order: leader, elder, member. The three also joined in this order.
        Assert.Equal([(leader.Nickname, ClanClass.Leader), (applicant.Nickname, ClanClass.Elder), (other.Nickname, ClanClass.Member)], members.Select(member => (member.Nickname, member.Class)));

        // An elder may exile a plain member. This also empties the clan step by step, since it can
        // be closed only when nobody but the leader is left.
        Assert.True((await applicant.Ask(new ExileClanMember(other.Nickname))).Ok);
        Assert.True(await IsTold(other));
        Assert.Null((await other.Login()).ClanData);
        Assert.True((await applicant.Ask(new WithdrawClan())).Ok);
        await leader.Ask(new CreateClanChat(new ChatRequest { Content = "between us" }, Regions.Korea));
        Assert.True((await leader.Ask(new DeleteClan("Foxes"))).Ok);
        Assert.Empty((await leader.Ask(new LoadClanInfosOfSpecificName("fox"))).ClanDatas);

        // Others take the name, but hear nothing of what was said under it.
        await other.Ask(new CreateCashByAdmin(1000));
        Assert.True((await other.Ask(new CreateClan("Foxes", Regions.Korea))).Ok);
        Assert.Empty((await other.Ask(new GetNewClanChats(0))).ClanChats);

        // Reads the flag from the ordinary poll for global chat. Asking uses the notice up, so
        // each call changes what the next one returns.
        static async Task<bool> IsTold(TestClient client) => (await client.Ask(new GetNewGlobalChats(0, null))).IsNeedToRelogin;
    }

    [Fact]
    public async Task Rights_are_the_servers()
    {
        var (servers, clients) = await StartAsync(5);
        await using var _ = servers;
        var (leader, elder, member, second, stranger) = (clients[0], clients[1], clients[2], clients[3], clients[4]);
        await leader.Ask(new UpdateClanAutoJoin("Foxes", true));
        // The end of the range is exclusive: elder, member and second join, while stranger at
        // index 4 stays outside.
        foreach (var client in clients[1..4])
            await client.Ask(new AutoJoinClan("Foxes"));
        await leader.Ask(new ChangeClanClass(elder.Nickname, ClanClass.Elder));
        // With enough cash, the stranger's attempts to found a clan can fail only because of the
        // name.
        await stranger.Ask(new CreateCashByAdmin(1000));

        // The requests are wrapped in functions so that they run one by one in the loop below. The
        // async lambdas turn each response into ICommonResponse, which a Task of a concrete type
        // would not convert to. As each row has to be refused, the next one meets the same clan:
        // leader, one elder, two members. The row with "foxeS" shows that names differing only in
        // case count as the same.
        var refused = new (string Why, Func<Task<ICommonResponse>> Ask)[]
        {
            ("a second clan", async () => await member.Ask(new CreateClan("Cats", Regions.Korea))),
            ("the same name", async () => await stranger.Ask(new CreateClan("Foxes", Regions.Korea))),
            ("in other letters", async () => await stranger.Ask(new CreateClan("foxeS", Regions.Korea))),
            ("a forged sender", async () => await stranger.Ask(new CreateClan("system", Regions.Korea))),
            ("signs in the name", async () => await stranger.Ask(new CreateClan("a<b>", Regions.Korea))),
            ("a line break in the name", async () => await stranger.Ask(new CreateClan("ab\n", Regions.Korea))),
            ("a member sees applicants", async () => await member.Ask(new LoadClanJoins("Foxes"))),
            ("a stranger sees applicants", async () => await stranger.Ask(new LoadClanJoins("Foxes"))),
            ("a member accepts", async () => await member.Ask(new AcceptClanJoin(stranger.Nickname))),
            ("nobody applied", async () => await leader.Ask(new AcceptClanJoin(stranger.Nickname))),
            ("a member exiles", async () => await member.Ask(new ExileClanMember(second.Nickname))),
            ("an elder exiles the leader", async () => await elder.Ask(new ExileClanMember(leader.Nickname))),
            ("the leader exiles an elder", async () => await leader.Ask(new ExileClanMember(elder.Nickname))),
            ("a stranger is exiled", async () => await leader.Ask(new ExileClanMember(stranger.Nickname))),
            ("an elder promotes", async () => await elder.Ask(new ChangeClanClass(member.Nickname, ClanClass.Elder))),
            ("a second leader", async () => await leader.Ask(new ChangeClanClass(member.Nickname, ClanClass.Leader))),
            ("the leader demotes himself", async () => await leader.Ask(new ChangeClanClass(leader.Nickname, ClanClass.Member))),
            ("an elder takes over", async () => await elder.Ask(new ChangeClanMaster(elder.Nickname))),
            ("the leader leaves", async () => await leader.Ask(new WithdrawClan())),
            ("the clan is not empty", async () => await leader.Ask(new DeleteClan("Foxes"))),
            ("an elder ends the clan", async () => await elder.Ask(new DeleteClan("Foxes"))),
            ("an elder changes the mark", async () => await elder.Ask(new UpdateClanMarkIndex("Foxes", 1))),
            ("no such mark", async () => await leader.Ask(new UpdateClanMarkIndex("Foxes", 10))),
            ("an endless introduction", async () => await leader.Ask(new UpdateClanInformation("Foxes", new string('x', 61)))),
            ("a stranger talks to the clan", async () => await stranger.Ask(new CreateClanChat(new ChatRequest { Content = "hi" }, Regions.Korea))),
            ("a member advertises", async () => await member.Ask(new CreateGlobalChat(new ChatRequest { ChatType = ChatType.ClanPromotion, Content = "Foxes" }, Regions.Korea))),
            ("for another clan", async () => await leader.Ask(new CreateGlobalChat(new ChatRequest { ChatType = ChatType.ClanPromotion, Content = "Cats" }, Regions.Korea))),
            ("a notice of the operators", async () => await leader.Ask(new CreateGlobalChat(new ChatRequest { ChatType = ChatType.StartMaintenance, Content = "run" }, Regions.Korea))),
            ("no clan points", async () => await leader.Ask(new PurchaseClanGoods(1002))),
            ("no clan", async () => await stranger.Ask(new PurchaseClanGoods(1005))),
        };
        // Stops at the first request that is granted and names it by its description, so no later
        // row runs against a changed clan.
        foreach (var (why, ask) in refused)
            Assert.False((await ask()).Ok, why);

        // Two elders are all that a young clan may have.
        Assert.True((await leader.Ask(new ChangeClanClass(member.Nickname, ClanClass.Elder))).Ok);
        // With elder and member both promoted the two places are taken, so the third promotion
        // fails, although the leader has the right to promote.
        Assert.False((await leader.Ask(new ChangeClanClass(second.Nickname, ClanClass.Elder))).Ok);
        // A plain member can be made leader directly, without being an elder first. The former
        // leader drops to Member, not to Elder.
        Assert.True((await leader.Ask(new ChangeClanMaster(second.Nickname))).Ok);
        Assert.Equal((ClanClass.Leader, ClanClass.Member), ((await second.Login()).ClanMemberInfo!.Class, (await leader.Login()).ClanMemberInfo!.Class));
    }

    [Fact]
    public async Task Quests_earn_clan_points_and_the_shop_counts_by_the_week()
    {
        const int Weekly = 1002, Price = 350;
        var (servers, clients) = await StartAsync(1);
        await using var _ = servers;
        var client = clients[0];
        // Three prices, 1050 points, cover two purchases in the first week and one in the next.
        // The login in the condition also refreshes the day's quests and QuestDay, which the body
        // reads.
        for (var day = 0; (await client.Login()).ClanMemberInfo!.ClanPoint < 3 * Price; day++)
        {
            foreach (var quest in client.State.DailyAchievementDatas)
            {
                // The progress has to be reported for the day the server has given out, and before
                // the reward is taken.
                await client.Ask(new ProgressDailyAchievement([quest.TemplateId], [60], client.State.QuestDay));
                await client.Ask(new TakeDailyAchievementReward(quest.TemplateId));
            }

            servers.Clock.Move(TimeSpan.FromDays(1));
            // Ends the test with a failure if the points don't add up within about two months,
            // instead of looping on.
            Assert.InRange(day, 0, 60);
        }

        // DayOfWeek counts from Sunday as 0, so the move is 8 minus the day: 8 days from a Sunday,
        // 5 from a Wednesday, 7 from a Monday. Each lands on a Monday, and the purchases below
        // fall into one week.
        servers.Clock.Move(TimeSpan.FromDays(7 - (int)servers.Clock.GetLocalNow().DayOfWeek + 1)); // a Monday
        var points = (await client.Login()).ClanMemberInfo!.ClanPoint;
        // The client is the only member and has spent nothing yet, so the clan's Exp equals the
        // member's own points.
        Assert.Equal(points, client.State.ClanData!.Exp);
        for (var i = 1; i <= 2; i++)
            Assert.Equal((true, points - i * Price), (await client.Ask(new PurchaseClanGoods(Weekly))) is var bought ? (bought.Ok, bought.UpdatedClanPoint) : default);
        // At least 350 points are still there, so this is refused for the count of two a week and
        // not for the price.
        Assert.False((await client.Ask(new PurchaseClanGoods(Weekly))).Ok);
        Assert.Equal([(Weekly, 2)], (await client.Login()).ClanGoodsPurchasedInfo.Select(info => (info.TemplateId, info.PurchasedCount)));
        // Seven days lead to the next Monday. The count is empty again, and the remaining points
        // pay for one more.
        servers.Clock.Move(TimeSpan.FromDays(7));
        Assert.Empty((await client.Login()).ClanGoodsPurchasedInfo);
        Assert.True((await client.Ask(new PurchaseClanGoods(Weekly))).Ok);
    }

    /// <summary>Of three clans the last one closes. Whoever leaves one has earned for it all the same.</summary>
    [Fact]
    public async Task Points_of_the_dungeon_belong_to_the_clan_in_which_they_were_earned()
    {
        var (servers, clients) = await StartAsync(5);
        await using var _ = servers;
        var (best, faithful, exiled, changing, closing) = (clients[0], clients[1], clients[2], clients[3], clients[4]);
        await best.Ask(new UpdateClanAutoJoin("Foxes", true));
        // The cast gives the collection expression a type, which foreach could not find out by
        // itself.
        foreach (var (leader, clan) in ((TestClient, string)[])[(changing, "Owls"), (closing, "Moles")])
        {
            await leader.Ask(new CreateCashByAdmin(1000));
            await leader.Ask(new CreateClan(clan, Regions.Korea));
        }

        await faithful.Ask(new AutoJoinClan("Foxes"));
        await exiled.Ask(new AutoJoinClan("Foxes"));
        Earn(best, 1000);
        Earn(exiled, 20);
        Earn(changing, 300);
        Earn(closing, 200);
        // Foxes has 1000 from best and 20 from exiled. The clan with the most points comes first.
        Assert.Equal([("Foxes", 1020), ("Owls", 300), ("Moles", 200)], await RankAsync());

        // A minute before the end of the week.
        await best.Ask(new ExileClanMember(exiled.Nickname));
        await exiled.Ask(new CreateCashByAdmin(1000));
        await closing.Ask(new DeleteClan("Moles"));
        await exiled.Ask(new CreateClan("Moles", Regions.Korea)); // gets nothing of what others have done under this name
        await closing.Ask(new AutoJoinClan("Foxes"));
        // Writes the new clan straight into the stored player, without the requests for leaving
        // and joining. Points earned from here on count for Foxes, while the 300 earned before
        // stay with Owls.
        servers.Change(changing.Nickname, static player => player.ClanName = "Foxes");
        Earn(changing, 10);
        // Foxes has 1020 and the 10 from changing. The 200 of Moles are gone with the clan, and
        // the new Moles has earned nothing, so it isn't listed.
        Assert.Equal([("Foxes", 1030), ("Owls", 300)], await RankAsync());

        servers.Clock.Move(TimeSpan.FromDays(7));
        // The amount is that of the second mail with gold, or 0 without one. The first clan brings
        // 6000 and the second 5000, but only to those who earned points for it: exiled gets the
        // reward of Foxes from outside, faithful gets none as a member. closing earned only for a
        // clan that no longer exists.
        Assert.Equal(
            [(best, 6000), (faithful, 0), (exiled, 6000), (changing, 5000), (closing, 0)],
            await Task.WhenAll(clients.Select(async client => (client, await GoldOfClanAsync(client)))));
        Assert.Empty(await RankAsync());

        // Adds the points to the stored player without playing the dungeon. ClanName is read when
        // the change is made, so the points go to the clan the player is in at that moment.
        void Earn(TestClient client, int points) => servers.Change(client.Nickname, player => ClanDungeon.Add(player, player.ClanName, points));

        async Task<IEnumerable<(string, int)>> RankAsync() =>
            (await best.Ask(new LoadHighestClanDungeonRankers())).ClanRecords.Select(static clan => (clan.ClanName, clan.Point));

        // The first mail with gold is for the player's own place.
        static async Task<int> GoldOfClanAsync(TestClient client) =>
            (await client.Login()).PostDatas.Where(static mail => mail.ItemType == SystemEnums.ItemType.Gold).Select(static mail => mail.Amount).ElementAtOrDefault(1);
    }
}
