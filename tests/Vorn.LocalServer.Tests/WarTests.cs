using ClientDataContainer;
using GameContents.StoredDecks;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Tests;

/// <summary>Battles against stored decks. The clients here fight them as the game does, with the seed that the server has given.</summary>
public sealed class WarTests
{
    private static async Task<(TestServers Servers, TestClient Client)> StartAsync(int? round = null)
    {
        var servers = await TestServers.StartAsync(settings => settings with { HasResidents = true, LevelOfNewAccounts = AccountAdminLevel.Administrator, RankingWarRound = round });
        var client = await TestClient.CreateAsync(servers);
        await client.Ask(new GetNewGlobalChats(0, null)); // the residents move in
        return (servers, client);
    }

    private static async Task JoinClan(TestClient client)
    {
        var clan = (await client.Ask(new GetRandomClanInfos())).RandomClanDatas.First(clan => clan.Clan.AutoJoin);
        Assert.True((await client.Ask(new AutoJoinClan(clan.Clan.Name))).Ok);
    }

    private static async Task<BattleResult> Fight(TestClient client, int seed, ClanWarUserData opponent)
    {
        var own = await client.Ask(new RequestCurrentSoloArenaStatus());
        return StoredDeckMatch.Play(seed, new ClanWarUserData { Nickname = client.Nickname, AccountLevel = own.MyData.AccountLevel, Deck = own.OffenceDatas }, opponent);
    }

    [Fact]
    public async Task A_day_of_clan_war_from_the_first_attack_to_the_rewards()
    {
        var (servers, client) = await StartAsync();
        await using var _ = servers;
        Assert.False((await client.Ask(new LoadClanWarMatchClan(""))).Ok);
        await JoinClan(client);

        var start = await client.Ask(new LoadClanWarMatchClan("any"));
        Assert.NotNull(start.OpponentClanInfoData);
        Assert.Null(start.ClanWarResultData);
        var members = (await client.Ask(new LoadClanWarMatchMember())).OpponentDeckData;
        Assert.Equal(5, members.Count);
        Assert.All(members, member => Assert.Equal((StoredDeck.Heroes, BattleResult.None), (member.Deck.Count, member.State)));

        var others = (await client.Ask(new RequestCurrentSoloArenaStatus())).OffenceDatas.Select(hero => hero.TemplateId).Reverse().ToArray();
        Assert.True((await client.Ask(new SetUpDeck(new DeckInfo { Characters = [.. others] }))).Ok);

        var points = 0;
        foreach (var (i, member) in members.Take(3).Index())
        {
            var challenge = await client.Ask(new ChallengeClanWar(member.Nickname));
            Assert.True(challenge.Ok);
            var result = await Fight(client, challenge.RandomSeed, member);
            var other = result == BattleResult.Win ? BattleResult.Lose : BattleResult.Win;
            if (i == 0)
            {
                // A made-up result counts for nothing, and the next attack is the same battle again.
                Assert.Equal(FinishClanWarFailReason.Desync, (await client.Ask(new FinishClanWar(challenge.ClanWarMatchId, other, []))).Reason);
                var again = await client.Ask(new ChallengeClanWar(member.Nickname));
                Assert.Equal((true, challenge.RandomSeed), (again.Ok, again.RandomSeed));
                challenge = again;
            }

            if (i == 2)
                break; // the game is closed in the middle of the battle

            var finished = await client.Ask(new FinishClanWar(challenge.ClanWarMatchId, result, []));
            Assert.Equal((true, FinishClanWarFailReason.Success, result), (finished.Ok, finished.Reason, finished.ChangedOpponentDeckData.State));
            Assert.InRange(finished.ChangedPoint, 1, 2000);
            points += finished.ChangedPoint;
            Assert.Equal(FinishClanWarFailReason.Desync, (await client.Ask(new FinishClanWar(challenge.ClanWarMatchId, result, []))).Reason); // only once
            Assert.False((await client.Ask(new ChallengeClanWar(member.Nickname))).Ok);
        }

        Assert.Equal(points, (await client.Ask(new LoadClanWarMatchMember())).CurrentPoint);
        var own = (await client.Ask(new LoadClanWarMembersPoint(""))).ClanMemberPoints.Single(member => member.Nickname == client.Nickname);
        Assert.Equal(others, own.Deck.Select(hero => hero.TemplateId)); // what has fought, not what there was when the war began

        // A battle that was left counts as it went, as soon as there is another one.
        await client.Ask(new ChallengeClanWar("nobody"));
        await AssertCounted(members[2]);
        await client.Ask(new ChallengeClanWar(members[3].Nickname));
        Assert.True((await client.Ask(new ChallengeSoloArena(members[3].Nickname))).Ok);
        await AssertCounted(members[3]);

        var late = await client.Ask(new ChallengeClanWar(members[4].Nickname));
        servers.Clock.Move(TimeSpan.FromDays(1));
        Assert.Equal(FinishClanWarFailReason.IsClosed, (await client.Ask(new FinishClanWar(late.ClanWarMatchId, BattleResult.Win, []))).Reason);
        var mails = (await client.Login()).PostDatas;
        Assert.Equal([SystemEnums.ItemType.ClanPoint, SystemEnums.ItemType.Box], mails.Select(mail => mail.ItemType));
        Assert.Equal(mails[0].Amount, (await client.Ask(new ReceivePost(mails[0].Id))).Rewards.ClanPoint);
        Assert.Equal(mails[0].Amount, (await client.Login()).ClanMemberInfo!.ClanPoint);

        var next = await client.Ask(new LoadClanWarMatchClan("any"));
        Assert.True(next.ClanWarResultData is { BattleResult: not BattleResult.None } ended && ended.MyClanMemberUserData.Exists(member => member.Nickname == client.Nickname));
        Assert.Null((await client.Ask(new LoadClanWarMatchClan("any"))).ClanWarResultData);

        async Task AssertCounted(ClanWarUserData opponent)
        {
            var now = await client.Ask(new LoadClanWarMatchMember());
            Assert.True(now.CurrentPoint > points);
            Assert.NotEqual(BattleResult.None, now.OpponentDeckData.Single(member => member.Nickname == opponent.Nickname).State);
            points = now.CurrentPoint;
        }
    }

    [Fact]
    public async Task A_season_of_the_ranking_war_leads_from_sixteen_clans_to_a_champion()
    {
        var (servers, client) = await StartAsync();
        await using var _ = servers;
        await JoinClan(client);
        Assert.Equal((-1, 1), ((await client.Login()).ClanRankingWarSeasonInfo.TournamentDayIndex, client.State.ClanRankingWarSeasonInfo.LeftClanRankingWarSeasonDays)); // a Wednesday
        Assert.False((await client.Ask(new LoadClanRankingWarMatchClan())).Ok);

        for (var round = 0; round < 4; round++)
        {
            servers.Clock.Move(TimeSpan.FromDays(1));
            Assert.Equal(round, (await client.Login()).ClanRankingWarSeasonInfo.TournamentDayIndex);
            var bracket = await client.Ask(new LoadClanRankingWarMatchClan());
            Assert.Equal([8, round > 0 ? 4 : 0, round > 1 ? 2 : 0, round > 2 ? 1 : 0], new[] { bracket.RoundOf16, bracket.RoundOf8, bracket.RoundOf4, bracket.RoundOf2 }.Select(pairs => pairs.Count));
            Assert.Contains(bracket.RoundOf16, pair => pair.Item1.Name == client.State.ClanData!.Name || pair.Item2.Name == client.State.ClanData!.Name);
            if (bracket.TeamUserDatas1.Count == 0)
                continue; // the player's clan is out

            Assert.All(bracket.TeamUserDatas1, member => Assert.Equal(2 * StoredDeck.Heroes, member.Deck.Count));
            var members = (await client.Ask(new LoadClanRankingWarMatchClanMember(""))).OpponentDeckData;
            foreach (var member in members)
            {
                var challenge = await client.Ask(new ChallengeClanRankingWar(member.Nickname));
                Assert.True(challenge.Ok);
                var finished = await client.Ask(new FinishClanRankingWar(challenge.ClanWarMatchId, await Fight(client, challenge.RandomSeed, member), []));
                Assert.Equal(FinishClanWarFailReason.Success, finished.Reason);
            }
        }

        servers.Clock.Move(TimeSpan.FromDays(1));
        await client.Login();
        var result = await client.Ask(new LoadClanRankingWarResultRanking());
        Assert.Equal([1, 2, 3, 4], new[] { result.Rank1, result.Rank2, result.Rank3, result.Rank4 }.Select(clan => clan!.Rank));
        Assert.All(result.Rank1!.RankingUserDatas, member => Assert.True(member.Decks.Count == 6 && member.CharacterCombatPower.TrueForAll(power => power > 100)));
    }

    [Fact]
    public async Task The_solo_arena_counts_only_what_the_server_has_seen_too()
    {
        var (servers, client) = await StartAsync();
        await using var _ = servers;
        var opponents = (await client.Ask(new RequestSoloArenaOpponents())).SoloArenaUserDatas;
        Assert.Equal(6, opponents.Count);
        Assert.DoesNotContain(opponents, opponent => opponent.Nickname == client.Nickname);
        var point = 1000;
        foreach (var opponent in opponents)
        {
            var deck = (await client.Ask(new RequestSoloArenaOpponentDeck(opponent.Nickname))).Deck;
            var challenge = await client.Ask(new ChallengeSoloArena(opponent.Nickname));
            var result = await Fight(client, challenge.RandomSeed, new ClanWarUserData { Nickname = opponent.Nickname, AccountLevel = opponent.AccountLevel, Deck = deck });
            var finished = await client.Ask(new FinishSoloArena(challenge.SoloArenaMatchId, result == BattleResult.Win));
            Assert.True(finished.Ok);
            Assert.Equal(point += result switch { BattleResult.Win => 20, BattleResult.Lose => -10, _ => 0 }, finished.MyData.Point);

            var lie = await client.Ask(new ChallengeSoloArena(opponent.Nickname));
            var wins = await Fight(client, lie.RandomSeed, new ClanWarUserData { Nickname = opponent.Nickname, AccountLevel = opponent.AccountLevel, Deck = deck }) == BattleResult.Win;
            Assert.False((await client.Ask(new FinishSoloArena(lie.SoloArenaMatchId, !wins))).Ok);
        }

        Assert.Equal(6, (await client.Ask(new RequestSoloArenaMatchRecords())).SoloArenaMatchRecords.Count);
    }

    [Fact]
    public async Task Items_of_a_stored_deck_cost_what_its_purse_holds()
    {
        var (servers, client) = await StartAsync();
        await using var _ = servers;
        var status = await client.Ask(new RequestCurrentSoloArenaStatus());
        Assert.All(status.OffenceDatas, hero => Assert.Equal((2000, 0), (hero.Gold, hero.ItemDatas.Count)));

        var cheap = ItemListCacher.Instance.ItemToTierMap[ItemTier.Three][0];
        var price = ItemDataHelper.Instance.GetItemPrice(new ItemData(-1, cheap.Id), false, 1);
        var hero = status.OffenceDatas[0];
        hero.ItemDatas = [new AutoSettingItemData { ItemData = new ItemData(-100, cheap.Id) }];
        Assert.False(await Save()); // the gold is still there, too
        hero.Gold -= price;
        Assert.True(await Save());
        Assert.Equal((2000 - price, cheap.Id), ((await client.Ask(new RequestCurrentSoloArenaStatus())).OffenceDatas[0] is var saved) ? (saved.Gold, saved.ItemDatas[0].ItemData.TID) : default);
        hero.Gold = -1;
        Assert.False(await Save());
        hero.TemplateId = 1020;
        Assert.False(await Save());

        async Task<bool> Save() => (await client.Ask(new RequestSetUpAutoSettingItems(1, status.OffenceDatas, []))).Ok;
    }
}
