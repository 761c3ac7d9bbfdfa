using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Clans;

/// <summary>Counts what is sold in small numbers. The counts begin anew with the week or month.</summary>
internal sealed class ClanShop(TimeProvider clock)
{
    public bool IsSoldOut(Player player, ClanGoodsTemplate goods) =>
        BeginOf(goods) is { } since && (Find(player, goods.Id, since)?.Count ?? 0) >= goods.PurchasableCount;

    public void Count(Player player, ClanGoodsTemplate goods)
    {
        if (BeginOf(goods) is not { } since)
            return;

        if (Find(player, goods.Id, since) is not { } purchase)
        {
            player.ClanPurchases.RemoveAll(old => old.TemplateId == goods.Id);
            player.ClanPurchases.Add(purchase = new ClanPurchase(goods.Id, since));
        }

        purchase.Count++;
    }

    public List<ClanGoodsPurchasedInfo> CurrentOf(Player player) =>
    [
        .. player.ClanPurchases
            .Where(purchase => BeginOf(TemplateContainer<ClanGoodsTemplate>.Find(purchase.TemplateId)) == purchase.Since)
            .Select(purchase => new ClanGoodsPurchasedInfo { TemplateId = purchase.TemplateId, PurchasedCount = purchase.Count }),
    ];

    private static ClanPurchase? Find(Player player, int goods, DateOnly since) =>
        player.ClanPurchases.Find(purchase => purchase.TemplateId == goods && purchase.Since == since);

    private DateOnly? BeginOf(ClanGoodsTemplate goods)
    {
        var now = clock.GetLocalNow().DateTime;
        return goods.Category switch
        {
            ClanGoodsCategoryType.Weekly => DateOnly.FromDateTime(ResetTimes.WeekOf(now)),
            ClanGoodsCategoryType.Monthly => DateOnly.FromDateTime(ResetTimes.MonthOf(now)),
            _ => null,
        };
    }
}
