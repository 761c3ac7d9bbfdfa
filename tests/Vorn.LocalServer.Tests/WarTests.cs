/*
 * Plays client sessions against a test server to check battles fought against stored decks (clan
 * war, duels, ranking war) and the gold and items those decks may hold. Tests start with
 * StartAsync, which hands back a running server and a client, and the server clock moves only when
 * a test turns it. In a battle test the client asks for a challenge, Fight plays the match locally
 * from the seed in the answer, and the result is compared with what the server says or books.
 * Fight must get the deck the server holds at the time of the challenge, so tests ask for the
 * arena status first.
 */
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Party;
using GameContents.Data;
using GameContents.StoredDecks;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Wars;

namespace Vorn.LocalServer.Tests;

/// <summary>Battles against stored decks. The clients here fight them as the game does, with the seed that the server has given.</summary>
public sealed class WarTests
{
    /// <summary>
    /// Settings are replaced by a copy with residents switched on, since the tests need clans and
    /// opponents besides the client. The caller owns the returned servers and has to dispose them,
    /// which each test does right after the call.
    /// </summary>
    private static async Task<(TestServers Servers, TestClient Client)> StartAsync()
    {
        var servers = await TestServers.StartAsync(settings => settings with { HasResidents = true });
        var client = await TestClient.CreateAsync(servers);
        await client.Ask(new GetNewGlobalChats(0, null)); // the residents move in
        return (servers, client);
    }

    /// <summary>
    /// Without a name, takes the first suggested clan that lets players in by themselves, and First
    /// throws if there is none. The name is returned so that a second client can be put in the same
    /// clan.
    /// </summary>
    private static async Task<string> JoinClan(TestClient client, string? name = null)
    {
        name ??= (await client.Ask(new GetRandomClanInfos())).RandomClanDatas.First(clan => clan.Clan.AutoJoin).Clan.Name;
        Assert.True((await client.Ask(new AutoJoinClan(name))).Ok);
        return name;
    }

    /// <param name="own">Asked before the battle, as every lobby does.</param>
    private static BattleResult Fight(RequestCurrentSoloArenaStatusResponse own, int seed, ClanWarUserData opponent) =>
        StoredDeckMatch.Play(seed, new ClanWarUserData { Nickname = own.MyData.Nickname, AccountLevel = own.MyData.AccountLevel, Deck = own.OffenceDatas }, opponent);

    /// <summary>
    /// Points a clan war battle should bring, worked out apart from the server. A win over a level
    /// 20 opponent gives 1000 + 10 * 20 = 1200, a draw 400 and any other result 100, so a lost
    /// battle still adds points.
    /// </summary>
    private static int WorthOf(BattleResult result, ClanWarUserData opponent) => result switch
    {
        BattleResult.Win => 1000 + (10 * opponent.AccountLevel),
        BattleResult.Draw => 400,
        _ => 100,
    };

    /// <summary>
    /// Follows one player through a complete war: no clan, joining, two attacks, the change of day,
    /// the mails and the closing result. The steps share one server state, so their order matters.
    /// </summary>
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

        // Reverses the heroes after the war has begun. The roster check further down can then tell
        // the deck that fought from the one that stood at the start.
        var others = (await client.Ask(new RequestCurrentSoloArenaStatus())).OffenceDatas.Select(hero => hero.TemplateId).Reverse().ToArray();
        Assert.True((await client.Ask(new SetUpDeck(new DeckInfo { Characters = [.. others] }))).Ok);

        // Read again after the deck was changed, because Fight has to play with the new order to
        // reach the server's result.
        var deck = await client.Ask(new RequestCurrentSoloArenaStatus());
        var points = 0;
        foreach (var member in members.Take(2))
        {
            var challenge = await client.Ask(new ChallengeClanWar(member.Nickname));
            Assert.True(challenge.Ok);
            var result = Fight(deck, challenge.RandomSeed, member);
            points += WorthOf(result, member);
            for (var i = 0; i < 2; i++) // asked again, the server says the same, and counts nothing more
            {
                var finished = await client.Ask(new FinishClanWar(challenge.ClanWarMatchId, result, []));
                Assert.Equal(
                    (true, FinishClanWarFailReason.Success, result, WorthOf(result, member)),
                    (finished.Ok, finished.Reason, finished.ChangedOpponentDeckData.State, finished.ChangedPoint));
            }

            // A fought deck is closed to further challenges, even from the player who fought it,
            // and the refused attempt leaves the total as it was.
            Assert.Equal("Somebody has fought this deck already.", (await client.Ask(new ChallengeClanWar(member.Nickname))).FailReason);
            Assert.Equal(points, (await client.Ask(new LoadClanWarMatchMember())).CurrentPoint);
        }

        var own = (await client.Ask(new LoadClanWarMembersPoint(""))).ClanMemberPoints.Single(member => member.Nickname == client.Nickname);
        Assert.Equal(others, own.Deck.Select(hero => hero.TemplateId)); // what has fought, not what there was when the war began

        // Turning the clock by a day ends the war, and the next login brings the rewards as mails.
        // The clan points come first, which the two checks on the first mail rely on.
        servers.Clock.Move(TimeSpan.FromDays(1));
        var mails = (await client.Login()).PostDatas;
        Assert.Equal([SystemEnums.ItemType.ClanPoint, SystemEnums.ItemType.Box], mails.Select(mail => mail.ItemType));
        Assert.Equal(mails[0].Amount, (await client.Ask(new ReceivePost(mails[0].Id))).Rewards.ClanPoint);
        Assert.Equal(mails[0].Amount, (await client.Login()).ClanMemberInfo!.ClanPoint);

        // The first load after the war carries its result and the second one must not, so the
        // result is shown once.
        var next = await client.Ask(new LoadClanWarMatchClan("any"));
        Assert.True(next.ClanWarResultData is { BattleResult: not BattleResult.None } ended && ended.MyClanMemberUserData.Exists(member => member.Nickname == client.Nickname));
        Assert.Null((await client.Ask(new LoadClanWarMatchClan("any"))).ClanWarResultData);
    }

    /// <summary>
    /// What a player may do between beginning a battle and its being settled. CloseTheGame has no
    /// case in the switch below: there the battle is simply left unreported until the next login.
    /// </summary>
    public enum Way { CloseTheGame, LeaveTheClan, JoinTheOpponent, StayOverMidnight, ClaimTheOpposite, BeginADuel, FightForAnotherClan, ChangeTheName }

    /// <summary>
    /// Built from the enum itself, so a value added to Way becomes a test case without further
    /// changes.
    /// </summary>
    public static TheoryData<Way> Ways => [.. Enum.GetValues<Way>()];

    /// <summary>
    /// Begins a battle, works out its result without reporting it, then lets the player do one of
    /// the things in Way. Afterwards a clanmate must see the target's state as the seed decides it,
    /// the rewards must arrive, and the outcome must be told to the player a single time.
    /// </summary>
    [Theory]
    [MemberData(nameof(Ways))]
    public async Task Whatever_its_player_does_a_battle_of_the_war_counts_as_it_went_and_is_told_once(Way way)
    {
        var (servers, client) = await StartAsync();
        await using var _ = servers;
        var mate = await TestClient.CreateAsync(servers);
        var clan = await JoinClan(client);
        await JoinClan(mate, clan);
        var opponentClan = (await client.Ask(new LoadClanWarMatchClan("any"))).OpponentClanInfoData!.ClanName;
        var targets = (await client.Ask(new LoadClanWarMatchMember())).OpponentDeckData;
        var deck = await client.Ask(new RequestCurrentSoloArenaStatus());
        var challenge = await client.Ask(new ChallengeClanWar(targets[0].Nickname));
        var result = Fight(deck, challenge.RandomSeed, targets[0]);
        // What the next login is expected to report about the unfinished battle. It becomes null
        // in the cases where the outcome has been told by another answer before that login.
        LeftBattleData? left = new(StoredDeckBattle.ClanWar, targets[0].Nickname, result, WorthOf(result, targets[0]));

        switch (way)
        {
            case Way.LeaveTheClan:
                Assert.True((await client.Ask(new WithdrawClan())).Ok);
                break;
            case Way.JoinTheOpponent:
                // Writes the clan into the player's record on the server, without going through
                // leaving and joining. The player then stands on the other side of a war already
                // under way, and is refused when attacking the former clanmate.
                servers.Change(client.Nickname, player => player.ClanName = opponentClan);
                Assert.Equal("This war began before you joined the clan. You can fight in the next one.", (await client.Ask(new ChallengeClanWar(mate.Nickname))).FailReason);
                break;
            case Way.StayOverMidnight:
                // The day changes before the report, so this covers a battle begun in one war and
                // finished after it: the report is still taken as a success with the same points.
                servers.Clock.Move(TimeSpan.FromDays(1));
                await End(result, FinishClanWarFailReason.Success);
                break;
            case Way.ClaimTheOpposite:
                // The claim differs from the real result in each case: a win is claimed as lost,
                // while a loss or a draw is claimed as won. The answer must be Desync and still
                // carry the result and points of the real battle.
                await End(result == BattleResult.Win ? BattleResult.Lose : BattleResult.Win, FinishClanWarFailReason.Desync);
                break;
            case Way.BeginADuel:
                // The status answer already tells of the open battle, so after the duel the login
                // has nothing left to report.
                Assert.Equal(left, (await client.Ask(new RequestCurrentSoloArenaStatus())).LeftBattle);
                var duel = await client.Ask(new ChallengeSoloArena(targets[1].Nickname));
                Assert.True((await client.Ask(new FinishSoloArena(duel.SoloArenaMatchId, true))).Ok);
                left = null;
                break;
            case Way.FightForAnotherClan:
                Assert.Equal(left, (await client.Ask(new RequestCurrentSoloArenaStatus())).LeftBattle);
                // Neither the first clan nor its opponent will do, because the second battle has
                // to belong to a different war from the one still open.
                var other = (await client.Ask(new GetRandomClanInfos())).RandomClanDatas.First(known => known.Clan.Name != clan && known.Clan.Name != opponentClan).Clan.Name;
                servers.Change(client.Nickname, player => player.ClanName = other);
                var target = (await client.Ask(new LoadClanWarMatchMember())).OpponentDeckData[0];
                var second = await client.Ask(new ChallengeClanWar(target.Nickname));
                // The win is claimed without playing the match, so only Ok is checked here and not
                // the reason.
                Assert.True((await client.Ask(new FinishClanWar(second.ClanWarMatchId, BattleResult.Win, []))).Ok);
                left = null;
                break;
            case Way.ChangeTheName:
                Assert.True((await client.Ask(new ChangeNickname("Renamed"))).Ok);
                break;
        }

        // In the midnight case the clock has already passed the end of this war, so the mate would
        // look at the wrong one and a second turn would be a day too many. In the other cases the
        // mate checks the target, proves that the next one can still be fought, and only then does
        // the day end.
        if (way != Way.StayOverMidnight)
        {
            var seen = (await mate.Ask(new LoadClanWarMatchMember())).OpponentDeckData;
            Assert.Equal(result, seen.Single(member => member.Nickname == targets[0].Nickname).State);
            Assert.True((await mate.Ask(new ChallengeClanWar(targets[1].Nickname))).Ok);
            servers.Clock.Move(TimeSpan.FromDays(1));
        }

        var login = await client.Login();
        Assert.Equal(left, login.LeftBattle);
        // Exactly two mails are expected, also for a player who has left the clan or fought in two
        // wars that day.
        Assert.Equal([SystemEnums.ItemType.ClanPoint, SystemEnums.ItemType.Box], login.PostDatas.Select(mail => mail.ItemType));
        Assert.Null((await client.Login()).LeftBattle);

        // Reports the first battle with the given claim and expects the computed result and points
        // whatever was claimed. It reads the points from left and then clears it, so it can run
        // only once per test.
        async Task End(BattleResult claimed, FinishClanWarFailReason reason)
        {
            var answer = await client.Ask(new FinishClanWar(challenge.ClanWarMatchId, claimed, []));
            Assert.Equal((reason, result, left!.Point), (answer.Reason, answer.ChangedOpponentDeckData.State, answer.ChangedPoint));
            left = null;
        }
    }

    /// <summary>
    /// Fights the six opponents in turn and reports the duels in three ways, keeping its own tally
    /// of points to compare with the server's.
    /// </summary>
    [Fact]
    public async Task Each_duel_costs_or_brings_what_it_was_worth_however_it_is_reported()
    {
        var (servers, client) = await StartAsync();
        await using var _ = servers;
        var opponents = (await client.Ask(new RequestSoloArenaOpponents())).SoloArenaUserDatas;
        Assert.Equal(6, opponents.Count);
        Assert.DoesNotContain(opponents, opponent => opponent.Nickname == client.Nickname);
        var own = await client.Ask(new RequestCurrentSoloArenaStatus());
        var point = 1000;
        foreach (var (i, opponent) in opponents.Index())
        {
            var deck = (await client.Ask(new RequestSoloArenaOpponentDeck(opponent.Nickname))).Deck;
            var challenge = await client.Ask(new ChallengeSoloArena(opponent.Nickname));
            var result = Fight(own, challenge.RandomSeed, new ClanWarUserData { Nickname = opponent.Nickname, AccountLevel = opponent.AccountLevel, Deck = deck });
            // The stakes of a duel: from 1000 points, a win leads to 1020, a loss to 990, and a
            // draw changes nothing.
            var worth = result switch { BattleResult.Win => 20, BattleResult.Lose => -10, _ => 0 };
            point += worth;
            // Duels 0 and 3 are not reported; the login has to tell their outcome and worth. Their
            // effect on the total is checked with the next reported duel, which compares the whole
            // sum.
            if (i % 3 == 0)
            {
                Assert.Equal(new LeftBattleData(StoredDeckBattle.Duel, opponent.Nickname, result, worth), (await client.Login()).LeftBattle);
                continue;
            }

            // Duels 1 and 4 are reported truthfully and duels 2 and 5 the wrong way round. For a
            // won duel the expression gives true at index 1 and false at index 2, yet the points
            // must follow the real result both times.
            var finished = await client.Ask(new FinishSoloArena(challenge.SoloArenaMatchId, result == BattleResult.Win == (i % 3 == 1)));
            Assert.Equal((true, point), (finished.Ok, finished.MyData.Point));
        }

        // The unreported duels are in the records as well, which makes six.
        Assert.Equal(6, (await client.Ask(new RequestSoloArenaMatchRecords())).SoloArenaMatchRecords.Count);
        Assert.Equal(point, (await client.Ask(new RequestCurrentSoloArenaStatus())).MyData.Point);
    }

    /// <summary>
    /// Walks through a season day by day: Wednesday before it, the four rounds from Thursday to
    /// Sunday, and the Monday after. An index of -1 means that no round is on.
    /// </summary>
    [Fact]
    public async Task A_season_of_the_ranking_war_leads_from_sixteen_clans_to_a_champion()
    {
        var (servers, client) = await StartAsync();
        await using var _ = servers;
        await JoinClan(client);
        // The tuple is evaluated from left to right, so the state is read after the login has been
        // answered.
        Assert.Equal((-1, 1), ((await client.Login()).ClanRankingWarSeasonInfo.TournamentDayIndex, client.State.ClanRankingWarSeasonInfo.LeftClanRankingWarSeasonDays)); // a Wednesday
        Assert.Equal("No season is running right now.", (await client.Ask(new LoadClanRankingWarMatchClan())).FailReason);

        for (var round = 0; round < 4; round++)
        {
            servers.Clock.Move(TimeSpan.FromDays(1));
            Assert.Equal(round, (await client.Login()).ClanRankingWarSeasonInfo.TournamentDayIndex);
            var bracket = await client.Ask(new LoadClanRankingWarMatchClan());
            // Earlier rounds stay in the bracket while later ones fill up: the counts are 8, 0, 0,
            // 0 on the first day and 8, 4, 2, 1 on the last.
            Assert.Equal([8, round > 0 ? 4 : 0, round > 1 ? 2 : 0, round > 2 ? 1 : 0], new[] { bracket.RoundOf16, bracket.RoundOf8, bracket.RoundOf4, bracket.RoundOf2 }.Select(pairs => pairs.Count));
            Assert.Contains(bracket.RoundOf16, pair => pair.Item1.Name == client.State.ClanData!.Name || pair.Item2.Name == client.State.ClanData!.Name);
            // Whether the clan survives a round is not fixed by the test. Once it is out there is
            // nobody to fight, but the bracket is still checked on the remaining days.
            if (bracket.TeamUserDatas1.Count == 0)
                continue; // the player's clan is out

            Assert.All(bracket.TeamUserDatas1, member => Assert.Equal(2 * StoredDeck.Heroes, member.Deck.Count));
            var members = (await client.Ask(new LoadClanRankingWarMatchClanMember(""))).OpponentDeckData;
            var own = await client.Ask(new RequestCurrentSoloArenaStatus());
            foreach (var member in members)
            {
                var challenge = await client.Ask(new ChallengeClanRankingWar(member.Nickname));
                Assert.True(challenge.Ok);
                var finished = await client.Ask(new FinishClanRankingWar(challenge.ClanWarMatchId, Fight(own, challenge.RandomSeed, member), []));
                Assert.Equal(FinishClanWarFailReason.Success, finished.Reason);
            }
        }

        servers.Clock.Move(TimeSpan.FromDays(1));
        // Three days are left because it is Monday and the next season begins on Thursday.
        Assert.Equal((-1, 3), ((await client.Login()).ClanRankingWarSeasonInfo.TournamentDayIndex, client.State.ClanRankingWarSeasonInfo.LeftClanRankingWarSeasonDays));
        var result = await client.Ask(new LoadClanRankingWarResultRanking());
        Assert.Equal([1, 2, 3, 4], new[] { result.Rank1, result.Rank2, result.Rank3, result.Rank4 }.Select(clan => clan!.Rank));
        Assert.All(result.Rank1!.RankingUserDatas, member => Assert.True(member.Decks.Count == 6 && member.CharacterCombatPower.TrueForAll(power => power > 100)));
    }

    [Fact]
    public async Task Results_name_the_power_that_the_lobby_shows()
    {
        var (servers, client) = await StartAsync();
        await using var _ = servers;
        var deck = (await client.Ask(new RequestCurrentSoloArenaStatus())).OffenceDatas;
        // Attack and defence get the same deck, so the expected powers do not depend on which of
        // them is shown. The level has to equal the one passed to GetCombatPower below.
        var fighter = new War.Fighter { AccountName = "", Nickname = "", AccountLevel = 20, Attack = deck, Defence = deck };
        var shown = RankingWars.Show(new War.Side { ClanName = "", Fighters = [fighter] }, place: 0).RankingUserDatas[0].CharacterCombatPower;
        Assert.Equal(deck.Select(static hero => StoredDeck.GetCombatPower(20, hero)), shown);
    }

    /// <summary>Each step turns the clock by some days, and names the round that is on then.</summary>
    [Theory]
    [InlineData("1:0 3:3 -3:3 1:3 1:3 1:3 1:- 3:0")] // from Thursday to Sunday and back
    [InlineData("4:3 4:0 -4:0 1:0 1:0 1:0 1:0 1:1 1:2 1:3 1:-")] // from Sunday into the next one
    [InlineData("365:0 -364:0 1:1 1:2 1:3 1:-")]
    public async Task However_the_clock_is_turned_a_season_of_the_ranking_war_ends_on_a_Monday(string steps)
    {
        var (servers, client) = await StartAsync();
        await using var _ = servers;
        // In the first row, from Wednesday: one day on is Thursday with round 0, and three more
        // are Sunday with round 3. Three days back the round stays 3, and it holds until the clock
        // reaches Monday, where it becomes a dash. The round never falls back within a season when
        // the clock does.
        foreach (var step in steps.Split(' '))
        {
            servers.Clock.Move(TimeSpan.FromDays(int.Parse(step.Split(':')[0], System.Globalization.CultureInfo.InvariantCulture)));
            var round = (await client.Login()).ClanRankingWarSeasonInfo.TournamentDayIndex;
            // The step stands in both tuples so that a failure names the step at which it
            // happened.
            Assert.Equal((step, step.Split(':')[1]), (step, round < 0 ? "-" : round.ToString(System.Globalization.CultureInfo.InvariantCulture)));
        }
    }

    /// <summary>
    /// Puts the client at the head of a clan in the round of the last four, begins a battle, and
    /// disbands the clan before the battle is reported. The bracket, the battle's points and the
    /// final ranking must still know the clan.
    /// </summary>
    [Fact]
    public async Task A_clan_that_is_disbanded_keeps_its_place_among_the_last_four_and_its_battles()
    {
        var (servers, client) = await StartAsync();
        await using var _ = servers;
        servers.Clock.Move(TimeSpan.FromDays(3)); // to Saturday
        var clan = (await client.Ask(new LoadClanRankingWarMatchClan())).RoundOf4[0].Item1.Name;
        servers.Change(client.Nickname, player => (player.ClanName, player.ClanClass) = (clan, ClanClass.Leader));
        var target = (await client.Ask(new LoadClanRankingWarMatchClanMember(""))).OpponentDeckData[0];
        Assert.True((await client.Ask(new ChallengeClanRankingWar(target.Nickname))).Ok);

        // The other members are taken out first, so that the leader is the only one left when the
        // clan is deleted.
        foreach (var member in (await client.Ask(new LoadClanInfo(clan))).ClanData.Item1.Where(member => member.Nickname != client.Nickname))
            servers.Change(member.Nickname, player => player.ClanName = "");
        Assert.True((await client.Ask(new DeleteClan(clan))).Ok);

        // Looks on Saturday and again on Sunday, each time through a new player who has no part in
        // the clan. The second turn of the clock ends on Monday, when the final ranking is asked
        // for.
        for (var day = 0; day < 2; day++)
        {
            var newcomer = await TestClient.CreateAsync(servers);
            var bracket = await newcomer.Ask(new LoadClanRankingWarMatchClan());
            Assert.Equal(clan, bracket.RoundOf4[0].Item1.Name);
            var own = (await newcomer.Ask(new LoadClanRankingWarMatchClanInfo(clan, 2))).TeamUserDatas1;
            Assert.True(own.Single(member => member.Nickname == client.Nickname).Point > 0);
            servers.Clock.Move(TimeSpan.FromDays(1));
        }

        var result = await client.Ask(new LoadClanRankingWarResultRanking());
        Assert.Contains(clan, new[] { result.Rank1, result.Rank2, result.Rank3, result.Rank4 }.Select(place => place!.ClanName));
    }

    [Fact]
    public async Task A_clock_that_is_turned_ends_no_war_twice_and_loses_none()
    {
        var (servers, client) = await StartAsync();
        await using var _ = servers;
        await JoinClan(client);
        // Each pair holds the days to turn and the total of war mails expected afterwards, two for
        // each ended war. After a turn back, by one day or by three, the first day forward adds
        // nothing and the second adds two. A leap of three days ends one war, not three.
        foreach (var (days, mails) in new[] { (1, 2), (-1, 2), (1, 2), (1, 4), (3, 6), (-3, 6), (1, 6), (1, 8) })
        {
            // The same war can go on over several steps when the clock is turned back, so a deck
            // that has not been fought yet is looked up each time.
            var target = (await client.Ask(new LoadClanWarMatchMember())).OpponentDeckData.Find(member => member.State == BattleResult.None)!;
            Assert.True((await client.Ask(new ChallengeClanWar(target.Nickname))).Ok);
            servers.Clock.Move(TimeSpan.FromDays(days));
            // No mail is collected in this test, so the count is a running total.
            Assert.Equal(mails, (await client.Login()).PostDatas.Count(mail => mail.Content == "Last clan war"));
        }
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
        // The item was added but not paid for, so gold and items together are worth more than the
        // purse of 2000.
        Assert.False(await Save()); // the gold is still there, too
        hero.Gold -= price;
        Assert.True(await Save());
        // The pattern with var matches whatever it is given and only names the saved hero, so the
        // default branch is not taken.
        Assert.Equal((2000 - price, cheap.Id), ((await client.Ask(new RequestCurrentSoloArenaStatus())).OffenceDatas[0] is var saved) ? (saved.Gold, saved.ItemDatas[0].ItemData.TID) : default);
        hero.Gold = -1;
        Assert.False(await Save());
        hero.TemplateId = 1020;
        Assert.False(await Save());

        // Sends the status object as it stands at the moment of the call, with the changes made to
        // the hero so far.
        async Task<bool> Save() => (await client.Ask(new RequestSetUpAutoSettingItems(1, status.OffenceDatas, []))).Ok;
    }

    /// <summary>
    /// Lets the game's own item AI spend each team's gold and saves the outcome on the server, so
    /// the server's rules must agree with what the AI can buy.
    /// </summary>
    [Fact]
    public async Task Whatever_the_computer_buys_for_a_deck_is_accepted()
    {
        var (servers, client) = await StartAsync();
        await using var _ = servers;
        var deck = await client.Ask(new RequestCurrentSoloArenaStatus());
        var hasCombined = false;
        for (var seed = 0; seed < 10; seed++)
        {
            var teams = StoredDeck.MakeTeamsFromDeck(client.Nickname, deck.MyData.AccountLevel, deck.OffenceDatas, isOwn: true, static () => new DummyUnitEventHandler());
            // The list is needed because the heroes are gone through several times; a lazy query
            // would run the shopping again on each pass.
            var heroes = teams.SelectMany(team => Shop(team, seed)).ToList();
            hasCombined |= heroes.Exists(static hero => hero.ItemDatas.Exists(static item => item.ItemData.GetLevel() > 1));
            var answer = await client.Ask(new RequestSetUpAutoSettingItems(seed, heroes, []));
            Assert.True(answer.Ok, $"seed {seed}: " + string.Join(", ", heroes.Select(hero => $"{hero.Gold} + {hero.ItemDatas.Concat(hero.ItemDatasInWarehouse).Sum(item => ItemDataHelper.Instance.GetItemPrice(item.ItemData, false, 1))}")));
        }

        // Makes sure that at least one of the ten seeds led to a combined item; otherwise the test
        // would pass without having tried that case.
        Assert.True(hasCombined);

        static IEnumerable<AutoSettingCharacterData> Shop(List<CharacterDataForBattle> team, int seed)
        {
            // The game is set up only for shopping: the opposing team is empty and no fight is
            // run. The round has to be created before its first battle can be asked for.
            var game = new GameManager(
                GameMode.PVPAutoSetting, seed, new PartyMakingInfo(Consts.TeamType.Blue, team), new PartyMakingInfo(Consts.TeamType.Red, []),
                static () => new DummyUnitEventHandler(), isClientBattle: true, NetworkType.Local, stageNo: -1, TimeProvider.System);
            game.CreateRound(itemAlreadyAttributed: false, []);
            var heroes = game.GetFirstBattle()!.GetAllAllyUnits();
            // Heroes may need different numbers of turns, so those still undecided choose and then
            // process their requests until the last one is finished. Processing follows each
            // decision, so the next one sees the gold and items it left.
            while (!heroes.TrueForAll(static hero => hero.IsAiFinished()))
            {
                foreach (var hero in heroes.Where(static hero => !hero.IsAiFinished()))
                {
                    ((AIItemController)hero.ItemController).DecideAIItemRequests();
                    hero.ProcessItemRequests();
                }
            }

            // Items in the warehouse are handed over too, since they were paid for from the same
            // gold.
            return heroes.Select(static hero => new AutoSettingCharacterData
            {
                TemplateId = hero.GetTemplateId(),
                Gold = hero.ItemInfo.GetGold(),
                ItemDatas = hero.ItemInfo.GetItemDatasInInventory().ConvertAll(static item => new AutoSettingItemData { ItemData = item }),
                ItemDatasInWarehouse = hero.ItemInfo.GetItemDatasInWarehouse().ConvertAll(static item => new AutoSettingItemData { ItemData = item }),
            });
        }
    }

    /// <param name="parts">The tiers of what the item has taken in, 0 for nothing.</param>
    [Theory]
    [InlineData(true, 1, 0, 0)]
    [InlineData(true, 1, 1, 1)]
    [InlineData(false, 5, 0, 0)] // the best for the price of the cheapest
    [InlineData(false, 1, 1, 5)]
    [InlineData(false, 0, 1, 1)]
    [InlineData(false, 1, 1, 0)]
    [InlineData(false, 1, 0, 1)]
    public async Task Combined_items_hold_what_combining_gives(bool isAccepted, params int[] parts)
    {
        var (servers, client) = await StartAsync();
        await using var _ = servers;
        var status = await client.Ask(new RequestCurrentSoloArenaStatus());
        var item = new ItemData(-100, ItemOf(1));
        // The row 1, 1, 1 puts the cheapest item in all three places and is accepted, as is 1, 0,
        // 0 with the item alone. Rows with a gap, an empty first place or a part of another tier
        // are refused.
        item.Set(ItemOf(parts[0]), ItemOf(parts[1]), ItemOf(parts[2]));
        status.OffenceDatas[0].ItemDatas = [new AutoSettingItemData { ItemData = item }];
        // Takes off the price that the helper gives for this very item, so that the refused rows
        // are not merely short of payment.
        status.OffenceDatas[0].Gold -= ItemDataHelper.Instance.GetItemPrice(item, false, 1);

        Assert.Equal(isAccepted, (await client.Ask(new RequestSetUpAutoSettingItems(1, status.OffenceDatas, []))).Ok);

        // Tiers count from 1 here and from 0 in the enum, hence the subtraction. Tier 0 stands for
        // an empty place and gives -1, while 5 gives the first item under enum value 4.
        static int ItemOf(int tier) => tier == 0 ? -1 : ItemListCacher.Instance.ItemToTierMap[(ItemTier)(tier - 1)][0].Id;
    }
}
