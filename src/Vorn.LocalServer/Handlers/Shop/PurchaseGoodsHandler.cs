/*
 * Sells goods for gems. A purchase has to pass three checks in turn (on sale, not owned,
 * affordable) before the gems are taken and the reward and its box are given.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Shop;

internal sealed class PurchaseGoodsHandler(RewardGiver giver) : IHandler<PurchaseGoods, PurchaseGoodsResponse>
{
    public PurchaseGoodsResponse Handle(Player player, PurchaseGoods request)
    {
        var goods = TemplateContainer<GoodsTemplate>.Find(request.TemplateId);
        // Validity is asked first, because IsOnSale reads the price from the template.
        if (goods.IsInvalid() || !IsOnSale(player, goods))
            return new() { FailReason = FailReasons.NotOnSale };
        if (IsOwned(player, goods))
            return new() { FailReason = FailReasons.AlreadyOwned };
        if (player.Resources.Cash < goods.Asset.Value)
            return new() { FailReason = FailReasons.NotEnoughGems };

        player.Resources.Cash -= goods.Asset.Value;
        // IsOwned looks for this id; without it the goods could be bought again.
        if (goods.Category == GoodsCategoryType.OneTimeLimitedGoods)
            player.OneTimeGoods.Add(goods.Id);

        var answer = new PurchaseGoodsResponse { Ok = true };
        // The balances are copied into the answer after this call, so that gems or gold among the
        // rewards are counted in.
        giver.Give(player, goods.RewardConditionalRef, goods.RewardBoxConditionalRef, answer.Rewards);
        (answer.UpdatedCash, answer.UpdatedGold) = (player.Resources.Cash, player.Resources.Gold);
        return answer;
    }

    // What costs nothing, or gold, is had in other ways: as one of the day's offers or after an advertisement.
    private static bool IsOnSale(Player player, GoodsTemplate goods) =>
        goods.Asset is { Type: PayAssetType.Cash, Value: > 0 } && goods.IsOnSale(StageStars.GetStageProgress(player.Stages));

    /// <summary>
    /// One-time goods are owned once bought, a skin once the player has it. Of the rest, only
    /// premium can be refused, and only while more than PremiumRebuyableSeconds are left: it can be
    /// prolonged near its end, and other goods can be bought repeatedly.
    /// </summary>
    private bool IsOwned(Player player, GoodsTemplate goods) => goods.Category switch
    {
        GoodsCategoryType.OneTimeLimitedGoods => player.OneTimeGoods.Contains(goods.Id),
        GoodsCategoryType.SkinGoods => !RewardGiver.LacksSkin(player, goods.RewardConditionalRef.SkinConditionalRef),
        _ => goods.RewardConditionalRef.RewardType == RewardType.Premium && giver.PremiumSecondsLeft(player) > Consts.PremiumRebuyableSeconds,
    };
}
