/*
 * Sells an offer from the player's own daily list for gold. The request is checked against the
 * stored offer, then the price is taken, the offer marked as bought and the reward given.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Shop;

internal sealed class PurchaseDailyGoodsHandler(RewardGiver giver) : IHandler<PurchaseDailyGoods, PurchaseDailyGoodsResponse>
{
    public PurchaseDailyGoodsResponse Handle(Player player, PurchaseDailyGoods request)
    {
        // Index and template must both match, so a client showing an outdated list cannot buy
        // something else that now has the same index.
        if (player.DailyGoods.Find(offer => offer.Index == request.GoodsIndex) is not { } offer || offer.TemplateId != request.TemplateId)
            return new() { FailReason = FailReasons.NotOnSale };
        if (offer.Bought)
            return new() { FailReason = FailReasons.AlreadyOwned };
        var goods = TemplateContainer<GoodsTemplate>.Find(offer.TemplateId);
        // The template holds the price of one unit: a value of 50 and an amount of 10 make 500
        // gold.
        var price = goods.Asset.Value * offer.Amount;
        if (player.Resources.Gold < price)
            return new() { FailReason = FailReasons.NotEnoughGold };

        player.Resources.Gold -= price;
        offer.Bought = true;
        if (goods.Asset.Value == 0)
            DailyQuests.Count(player, PeriodicQuestType.BuyFreeGoods);
        var answer = new PurchaseDailyGoodsResponse { Ok = true, UpdatedDailyGoodData = offer };
        // An offer with a character gives Amount pieces of it; with -1 the reward comes from the
        // template, and Amount bears on the price alone.
        if (offer.SelectedCharacterId != -1)
            giver.GivePieces(player, offer.SelectedCharacterId, offer.Amount, answer.Rewards);
        else
            giver.Give(player, goods.RewardConditionalRef, answer.Rewards);
        (answer.UpdatedCash, answer.UpdatedGold) = (player.Resources.Cash, player.Resources.Gold);
        return answer;
    }
}
