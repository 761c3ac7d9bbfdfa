/*
 * Sends the requests by which a person joins, founds, leaves or shops in a clan, as a client
 * would. Each method logs the person in again after its changes, because person.State and
 * person.ClanName are read from there on. Joining, founding and leaving are noted in the person's
 * deeds, while shopping compares the server's answers with the person's own count of purchases and
 * throws a Difference when they disagree. Only Apply reaches into the servers' stores directly.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;

namespace Runner.Year;

/// <summary>How people come into clans, and out of them.</summary>
internal static class Clans
{
    /// <summary>
    /// Five members with the founder, or fewer when not enough residents are without a clan.
    /// </summary>
    private const int FriendsOfFounder = 4; // together they are enough for a war

    public static async Task JoinAsync(Town town, Person person, Random random)
    {
        // Sorted by name, so that the same offers and the same random number lead to the same
        // clan, in whatever order the server lists them.
        var open = (await person.AskAsync(town, new GetRandomClanInfos())).RandomClanDatas
            .Where(static entry => entry.Clan is { AutoJoin: true, MemberIsFull: false })
            .Select(static entry => entry.Clan.Name).Order(StringComparer.Ordinal).ToList();
        if (open.Count > 0)
            await person.AskAsync(town, new AutoJoinClan(open[random.Next(open.Count)]));
        await person.LogInAsync(town);
        person.Deeds.Add($"joins {person.ClanName}");
    }

    public static async Task FoundAsync(Town town, Person person, string name)
    {
        await person.AskAsync(town, new CreateCashByAdmin(Consts.ClanCreateGem));
        await person.AskAsync(town, new CreateClan(name, Regions.Korea));
        // Without this JoinAsync would pass the clan over, since it picks only from those with
        // AutoJoin.
        await person.AskAsync(town, new UpdateClanAutoJoin(name, true));
        // Apply has stored the applications by the time it returns, so the founder can accept them
        // one by one.
        foreach (var friend in Apply(town, name))
            await person.AskAsync(town, new AcceptClanJoin(friend));
        await person.LogInAsync(town);
        person.Deeds.Add($"founds {name}");
    }

    /// <summary>A leader can only go last, and takes the clan along.</summary>
    public static async Task LeaveAsync(Town town, Person person)
    {
        if (person.ClanName.Length == 0)
            return; // already done

        // Noted first, while the person still has the clan's name.
        person.Deeds.Add($"leaves {person.ClanName}");
        if (person.State.ClanMemberInfo!.Class == ClanClass.Leader)
        {
            person.Deeds.Add("which is no more");
            // Everybody else is sent away before the clan is deleted. The leader is left out by
            // nickname.
            foreach (var member in (await person.AskAsync(town, new LoadClanMembers(person.ClanName))).ClanMembers.Where(member => member.Nickname != person.Nickname))
                await person.AskAsync(town, new ExileClanMember(member.Nickname));
            await person.AskAsync(town, new DeleteClan(person.ClanName));
        }
        else
        {
            await person.AskAsync(town, new WithdrawClan());
        }

        await person.LogInAsync(town);
    }

    /// <summary>Of what is sold in small numbers, as much as there is for the points from the mails.</summary>
    public static async Task ShopAsync(Town town, Person person)
    {
        var mails = (await person.AskAsync(town, new PostList())).PostDatas;
        await person.AskAsync(town, new ReceivePosts(mails.ConvertAll(static mail => mail.Id)));
        // Brings the points from the mails into person.State, where the prices are compared with
        // them.
        await person.LogInAsync(town);
        if (person.State.ClanData is not { } clan)
            return; // its leader has closed it

        var level = ClanLevelCalculator.Instance.GetClanLevel(clan.Exp);
        foreach (var goods in TemplateContainer<ClanGoodsTemplate>.Values.Where(goods => goods.PurchasableCount > 0 && goods.NeedClanLevel <= level))
        {
            // Forecast removes entries when goods are restocked, so a missing one means that
            // nothing has been bought in this period.
            var bought = person.Purchases.GetValueOrDefault(goods.Id);
            var shown = person.State.ClanGoodsPurchasedInfo.Find(info => info.TemplateId == goods.Id)?.PurchasedCount ?? 0;
            Difference.Unless(shown == bought, $"{person.Nickname} has bought {bought} of {goods.StringId} since they were new", shown);
            // Too dear, but goods further on may cost less.
            if (person.State.ClanMemberInfo!.ClanPoint < goods.ClanPoint)
                continue;

            // Tried even when the goods should be sold out, because the refusal is checked as
            // well. With a limit of 2, somebody who has bought 1 must succeed and then has 2, and
            // the next try must fail.
            var answer = await person.TryAsync(town, new PurchaseClanGoods(goods.Id));
            Difference.Unless(answer.Ok == bought < goods.PurchasableCount, $"{bought} of {goods.PurchasableCount} {goods.StringId} are sold to {person.Nickname}", answer.FailReason ?? "and another one");
            if (answer.Ok)
                person.Purchases[goods.Id] = bought + 1;
            // The points have to be up to date before the next goods are looked at.
            await person.LogInAsync(town);
        }
    }

    /// <summary>Residents without a clan ask for a place, which takes them hours otherwise.</summary>
    private static List<string> Apply(Town town, string clanName) => town.Servers.Players.Transact(() =>
    {
        var clans = town.Servers.Get<ClanStore>();
        var clan = clans.Find(clanName)!;
        // Sorted before the first four are taken, so that the choice doesn't depend on the order
        // in the store. Only residents are asked, never the people being played.
        var friends = town.Servers.Players.FindByClan("").Where(static player => player.IsComputer).OrderBy(static player => player.Nickname, StringComparer.Ordinal).Take(FriendsOfFounder).ToList();
        clan.Applications.AddRange(friends.Select(friend => new Clan.Application(friend.AccountName, town.Clock.GetUtcNow().UtcTicks)));
        clans.Save(clan);
        // Applications are kept by account name, but AcceptClanJoin is sent with nicknames.
        return friends.ConvertAll(static friend => friend.Nickname);
    });
}
