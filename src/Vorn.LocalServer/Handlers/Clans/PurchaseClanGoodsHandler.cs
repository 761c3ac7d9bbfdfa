/*
 * Sells one item of the clan shop for the player's own clan points. Handle goes through every
 * ground for refusal before it changes anything, so a refused request leaves the player as they
 * were. After that it takes the points, counts the purchase and has the giver write the rewards
 * into the answer.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;
using Vorn.LocalServer.Web;

namespace Vorn.LocalServer.Handlers.Clans;

internal sealed class PurchaseClanGoodsHandler(ClanRegister register, RewardGiver giver, TimeProvider clock)
    : IHandler<PurchaseClanGoods, PurchaseClanGoodsResponse>
{
    public PurchaseClanGoodsResponse Handle(Player player, PurchaseClanGoods request)
    {
        var goods = TemplateContainer<ClanGoodsTemplate>.Find(request.TemplateId);
        if (goods.IsInvalid() || register.Of(player) is not { } clan)
            return new() { FailReason = FailReasons.NotOnSale };
        // The level is worked out from the clan's experience on each purchase. A clan exactly at
        // NeedClanLevel may buy.
        if (ClanLevelCalculator.Instance.GetClanLevel(clan.Exp) < goods.NeedClanLevel)
            return new() { FailReason = FailReasons.NotReached };
        if (ClanShop.IsSoldOut(player, goods))
            return new() { FailReason = FailReasons.AlreadyTaken };
        if (player.ClanPoint < goods.ClanPoint)
            return new() { FailReason = FailReasons.NotEnoughClanPoints };

        player.ClanPoint -= goods.ClanPoint;
        ClanShop.Count(player, goods);
        var reset = ResetTimes.From(clock);
        var answer = new PurchaseClanGoodsResponse { Ok = true, LeftSecondsToNextWeekReset = reset.Week, LeftSecondsToNextMonthReset = reset.Month };
        // Must come before the balances are read: a reward may itself be cash, gold or clan
        // points, and the answer has to show the totals after it.
        giver.Give(player, goods.RewardConditionalRef, goods.RewardBoxConditionalRef, answer.Rewards);
        (answer.UpdatedCash, answer.UpdatedGold, answer.UpdatedClanPoint) = (player.Resources.Cash, player.Resources.Gold, player.ClanPoint);
        return answer;
    }
}
