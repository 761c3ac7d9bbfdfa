using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client;

/// <summary>The parts of the shop, in the order in which they stand beside each other.</summary>
public enum ShopPage { Daily, Box, Cash, Gold, Skin }

/// <summary>What the player can buy for gold and gems. Prices are the servers' business: they charge and they grant.</summary>
public static class ShopControl
{
    public static OpenScreen<ShopUI> ShopUI { get; } = new();

    public static void Init()
    {
    }

    public static void Open(ShopPage page)
    {
        if (ShopUI.Current is { } open && open == JinterUIManager.TopScreen)
        {
            open.Show(page);
            return;
        }

        ShopUI.Close(); // it may lie under the screen that leads to it
        ShopUI.Current = JinterUIManager.AddAbsoluteUI<ShopUI>();
        ShopUI.Current!.Setup(page);
    }

    /// <summary>What stands in a part of the shop. Of the offers made once, those that the player's story has opened.</summary>
    public static IEnumerable<Product> GetProducts(ShopPage page) => page switch
    {
        ShopPage.Daily => On(GoodsCategoryType.OneTimeLimitedGoods).Where(static goods => !UserInfo.Instance.IsOneTimeLimitedGoodsPurchased(goods.Id)).Select(static goods => (Product)new ShopGood(goods))
            .Concat(UserInfo.Instance.ProductData.Where(static offer => GoodsOf(offer).Category == GoodsCategoryType.DailyGoods).Select(static offer => new DailyGood(offer))),
        ShopPage.Box => On(GoodsCategoryType.BoxGoods).Select(static goods => new ShopGood(goods)),
        ShopPage.Cash => On(GoodsCategoryType.CashGoods).OrderBy(static goods => goods.Id != FreeCash.TemplateId)
            .Select(static goods => goods.Id == FreeCash.TemplateId ? (Product)new FreeCash(goods) : new ShopGood(goods)),
        ShopPage.Gold => On(GoodsCategoryType.GoldGoods).Select(static goods => new ShopGood(goods)),
        _ => On(GoodsCategoryType.SkinGoods).Select(static goods => new SkinGood(goods)),
    };

    private static IEnumerable<GoodsTemplate> On(GoodsCategoryType category) =>
        TemplateContainer<GoodsTemplate>.Values.Where(goods => goods.Category == category && goods.IsOnSale(StageStars.GetStageProgress(UserInfo.Instance.StageStars)));

    public static GoodsTemplate GoodsOf(DailyGoodData offer) => TemplateContainer<GoodsTemplate>.Find(offer.TemplateId);

    /// <summary>One of the day's gifts is still there.</summary>
    public static bool HasDailyGift() => UserInfo.Instance.ProductData.Exists(static offer => !offer.Bought && IsGift(offer));

    private static bool IsGift(DailyGoodData offer) => GoodsOf(offer) is { Category: GoodsCategoryType.DailyGoods, Asset.Value: 0 };

    /// <param name="completion">Only when it was bought; the reveal is its business.</param>
    public static async void PurchaseAsync(GoodsTemplate goods, Action<Rewards> completion)
    {
        if (await Servers.Ask(new PurchaseGoods(goods.Id), "[ShopControl] PurchaseAsync() request : ") is not { } answer)
            return;

        if (goods.Category == GoodsCategoryType.OneTimeLimitedGoods)
            UserInfo.Instance.SetOneTimeLimitedGoodsPurchased(goods.Id);
        Finish(answer.Rewards, answer.UpdatedGold, answer.UpdatedCash, completion);
    }

    /// <inheritdoc cref="PurchaseAsync"/>
    public static async void PurchaseDailyAsync(DailyGoodData offer, Action<Rewards> completion)
    {
        if (await Servers.Ask(new PurchaseDailyGoods(offer.Index, offer.TemplateId), "[ShopControl] PurchaseDailyAsync() request : ") is not { } answer)
            return;

        var (offers, bought) = (UserInfo.Instance.ProductData, answer.UpdatedDailyGoodData);
        if (bought.Index >= 0 && bought.Index < offers.Count)
            offers[bought.Index].Bought = bought.Bought;
        else
            Log.Error("invalid goods index...");
        if (IsGift(offer))
            QuestControl.QuestRefreshAsync(PeriodicQuestType.BuyFreeGoods);
        Finish(answer.Rewards, answer.UpdatedGold, answer.UpdatedCash, completion);
    }

    private static void Finish(Rewards granted, int gold, int cash, Action<Rewards> completion)
    {
        RewardControl.Receive(granted, new RewardControl.Totals(gold, cash));
        MainControl.RefreshNotices();
        ShopUI.Current?.Refresh();
        completion(granted);
    }
}
