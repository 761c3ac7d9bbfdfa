/*
 * Keeps count, in each player's own record, of the weekly and monthly clan goods they have bought.
 * A sale asks IsSoldOut first and then calls Count, which checks no limit itself and leaves saving
 * the player to its caller. Restock deletes the counts of one category, and that alone makes its
 * goods available again.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Clans;

/// <summary>Counts what is sold in small numbers, until a new week or month brings it anew.</summary>
internal sealed class ClanShop(PlayerStore players)
{
    /// <summary>
    /// No purchase record counts as 0. With a PurchasableCount of 2, the goods are sold out after
    /// the second Count.
    /// </summary>
    public static bool IsSoldOut(Player player, ClanGoodsTemplate goods) =>
        IsLimited(goods) && (Find(player, goods)?.Count ?? 0) >= goods.PurchasableCount;

    public static void Count(Player player, ClanGoodsTemplate goods)
    {
        if (!IsLimited(goods))
            return;

        if (Find(player, goods) is not { } purchase)
            player.ClanPurchases.Add(purchase = new ClanPurchase(goods.Id));
        purchase.Count++;
    }

    public static List<ClanGoodsPurchasedInfo> Show(Player player) =>
        player.ClanPurchases.ConvertAll(static purchase => new ClanGoodsPurchasedInfo { TemplateId = purchase.TemplateId, PurchasedCount = purchase.Count });

    /// <summary>All of a kind are new again.</summary>
    public void Restock(ClanGoodsCategoryType kind)
    {
        foreach (var player in players.FindClanBuyers())
        {
            // Only players who lose a record are written back.
            if (player.ClanPurchases.RemoveAll(purchase => IsOf(kind, purchase)) > 0)
                players.Save(player);
        }
    }

    private static ClanPurchase? Find(Player player, ClanGoodsTemplate goods) => player.ClanPurchases.Find(purchase => purchase.TemplateId == goods.Id);

    private static bool IsLimited(ClanGoodsTemplate goods) => goods.Category is ClanGoodsCategoryType.Weekly or ClanGoodsCategoryType.Monthly;

    private static bool IsOf(ClanGoodsCategoryType kind, ClanPurchase purchase) => TemplateContainer<ClanGoodsTemplate>.Find(purchase.TemplateId).Category == kind;
}
