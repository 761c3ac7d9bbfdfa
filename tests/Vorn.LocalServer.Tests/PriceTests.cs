/*
 * Checks prices by buying twice: once with one coin too few, which must be refused and leave the
 * purse as it was, and once with the exact price, which must leave only what the purchase itself
 * gave. Both tests call StartAsync first, since it sets the client field that the helpers share.
 * They then hand Check a price and a delegate that sends the request. Check fills the purse
 * through SetPurse and reads Gold and Gems, which show the last login, so a login has to come
 * between a purchase and its comparison.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Tests;

/// <summary>Whatever is sold costs what the tables say, once, and is refused to whoever has one too few.</summary>
public sealed class PriceTests
{
    private const int Fighter = 1000;

    private int Gold => client.State.UserData.Gold;

    private int Gems => client.State.UserData.Cash;

    private TestClient client = null!;

    [Fact]
    public async Task Each_offer_of_the_day_and_each_grade_costs_its_gold()
    {
        await using var servers = await StartAsync();
        // Free offers are left out because Check expects its first attempt to be refused. The loop
        // goes on over the list of the first login, although the logins inside Check replace
        // State.
        foreach (var offer in client.State.DailyGoodDatas.Where(offer => PriceOf(offer) > 0))
            await Check(PriceOf(offer), gems: 0, () => Ask(new PurchaseDailyGoods(offer.Index, offer.TemplateId)));
        Assert.All((await client.Login()).DailyGoodDatas, offer => Assert.Equal(PriceOf(offer) > 0, offer.Bought));

        await client.Ask(new UpsertCharacterPieceByAdmin(Fighter, 100_000));
        var steps = 0;
        // The hero is read afresh through a login for each step, because the pieces and the gold
        // of the next step depend on what the last one changed.
        while (CharacterStatHelper.Instance.GetNextIncreasingExpAndGold((await Hero())) is var (pieces, gold)
            && CharacterStatHelper.Instance.GetExternalLevel(await Hero()) < Consts.CharacterLimitGrade)
        {
            await Check(gold, gems: 0, () => Ask(new IncreaseCharacterExp(Fighter, pieces)));
            steps++;
        }

        // Without this the test would also pass if the loop had ended at once and checked no
        // grade.
        Assert.True(steps > 5);
        Assert.False((await client.Ask(new IncreaseCharacterExp(Fighter, 10))).Ok);

        static int PriceOf(DailyGoodData offer) => TemplateContainer<GoodsTemplate>.Find(offer.TemplateId).Asset.Value * offer.Amount;
        async Task<CharacterUpgradedData> Hero() => (await client.Login()).CharacterUpgradedDatas.Find(hero => hero.TemplateId == Fighter)!;
    }

    [Fact]
    public async Task What_costs_gems_costs_them_once()
    {
        await using var servers = await StartAsync();
        foreach (var stage in TemplateContainer<StagesTemplate>.Values.Take(17))
            await client.Ask(new ClearStory(JourneyTests.Stars(stage.Id, [.. stage.StarCondition.Select(_ => true)])));

        var once = TemplateContainer<GoodsTemplate>.Find(goods => goods is { Category: GoodsCategoryType.OneTimeLimitedGoods, Asset: { Type: PayAssetType.Cash, Value: > 0 } });
        Assert.NotEmpty(once);
        foreach (var goods in once)
        {
            await Check(gold: 0, goods.Asset.Value, () => Ask(new PurchaseGoods(goods.Id)));
            Assert.False((await client.Ask(new PurchaseGoods(goods.Id))).Ok);
        }

        await Check(gold: 0, Consts.StoryReviveGem, () => Ask(new ReviveStoryByGem(1000, 1000)));
        await Check(gold: 0, Consts.PveCardRefillCost, () => Ask(new RefillPveCardChance()));
        await Check(gold: 0, Consts.PveDungeonCardRefillCost, () => Ask(new RefillPveDungeonCardChance()));
        // The Check before it has left the purse empty, so a yes proves that the first change is
        // free. It must come before the paid one.
        Assert.True((await client.Ask(new ChangeNickname("First"))).Ok); // for nothing
        var name = 0;
        // Check calls the delegate twice, so the refused attempt asks for Next1 and the paid one
        // for Next2.
        await Check(gold: 0, Consts.ChangeNicknameGem, () => Ask(new ChangeNickname("Next" + ++name)));

        // The same rule for cards: one below the cost is refused, one more makes it exact, and
        // opening the box leaves 0.
        await client.Ask(new CreatePveCardByAdmin(Consts.PveCardOpenCost - 1));
        Assert.False((await client.Ask(new OpenPveCardBox())).Ok);
        await client.Ask(new CreatePveCardByAdmin(1));
        Assert.Equal((true, 0), ((await client.Ask(new OpenPveCardBox())) is { Ok: true }, (await client.Login()).UserData.PveCards));

        // The refill bought above has put the count one over the daily maximum, and a new day must
        // not cut it back.
        var entries = client.State.UserData.PveCardChance;
        Assert.Equal(Consts.MaxDailyPveCardChance + 1, entries);
        servers.Clock.Move(TimeSpan.FromDays(1));
        Assert.Equal(entries, (await client.Login()).UserData.PveCardChance);
    }

    /// <summary>Buys with one too few, which must fail, then with exactly enough.</summary>
    private async Task Check(int gold, int gems, Func<Task<ICommonResponse>> buy)
    {
        // A currency that is not asked for stays at 0 instead of falling to -1: a price of 50 gems
        // gives purses of (0, 49) and then (0, 50).
        await SetPurse(Math.Max(0, gold - 1), Math.Max(0, gems - 1));
        Assert.False((await buy()).Ok);
        await client.Login();
        Assert.Equal((Math.Max(0, gold - 1), Math.Max(0, gems - 1)), (Gold, Gems));

        await SetPurse(gold, gems);
        var bought = await buy();
        Assert.True(bought.Ok, bought.FailReason);
        await client.Login();
        // Goods can themselves contain gold or gems, so those are what remains of an exact purse.
        // Other answers count as having brought nothing.
        var won = bought is PurchaseGoodsResponse { Rewards: var rewards } ? (rewards.Gold, rewards.Cash) : (0, 0);
        Assert.Equal(won, (Gold, Gems));
    }

    private async Task SetPurse(int gold, int gems)
    {
        // The admin requests add an amount, which may be negative: with 1000 held and 299 wanted,
        // -701 is sent. The difference comes from State, so the last login must be up to date.
        await client.Ask(new CreateGoldByAdmin(gold - Gold));
        await client.Ask(new CreateCashByAdmin(gems - Gems));
        await client.Login();
    }

    /// <summary>
    /// A Task of one response type does not convert to a Task of its interface, so awaiting here
    /// lets all kinds of requests fit the one delegate type of Check.
    /// </summary>
    private async Task<ICommonResponse> Ask<T>(CommonRequest<T> request) where T : class, ICommonResponse => await client.Ask(request);

    private async Task<TestServers> StartAsync()
    {
        var servers = await TestServers.StartAsync(settings => settings with { LevelOfNewAccounts = AccountAdminLevel.Administrator });
        client = await TestClient.CreateAsync(servers);
        return servers;
    }
}
