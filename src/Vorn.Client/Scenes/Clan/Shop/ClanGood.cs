/*
 * Presents one clan shop template as a product that can be shown and bought with clan points. Its
 * display properties are worked out anew at each read from the template and the player's data, so
 * a redraw after a purchase shows the new state. Purchase puts the question, and PurchaseAsync
 * sends the request once the player agrees. Local data changes only after an answer: first the
 * count and the reset times, then the rewards, then the open shop is redrawn.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>For clan points. What comes weekly or monthly is limited for that time.</summary>
public sealed class ClanGood(ClanGoodsTemplate goods) : Product
{
    private const string SkinWithoutBox = "RandomLowSkinBox";

    private static UserInfo User => UserInfo.Instance;

    private bool IsLimited => goods.Category is ClanGoodsCategoryType.Weekly or ClanGoodsCategoryType.Monthly;

    public override string Name => goods.NameRef.Get();

    public override Node MakePicture(float size) => Picture(goods.StringId, size);

    public override string Cost => MainControl.ParseProperty(goods.ClanPoint);

    public override string? CurrencyIcon => "clan-point";

    /// <summary>
    /// Without member info the comparison is made with null and gives false, so nothing is
    /// affordable.
    /// </summary>
    public override bool IsAffordable => User.ClanMemberInfo?.ClanPoint >= goods.ClanPoint;

    /// <summary>
    /// Box and gold goods are not limited, so they can't count as bought. With a PurchasableCount
    /// of 2, a count of 1 still leaves the product open and 2 closes it.
    /// </summary>
    public override bool IsBought =>
        IsLimited && User.ClanGoodsPurchasedInfos.Exists(bought => bought.TemplateId == goods.Id && bought.PurchasedCount >= goods.PurchasableCount);

    /// <summary>
    /// A player without clan data is measured with 0 experience. Null means that the product is
    /// open.
    /// </summary>
    public override string? Lock =>
        ClanLevelCalculator.Instance.GetClanLevel(User.ClanData?.Exp ?? 0) < goods.NeedClanLevel
            ? StringsHelper.GetMessage(Message.ClanShopNeedClanLevel, goods.NeedClanLevel)
            : null;

    public override string Restock => IsBought
        ? StringsHelper.GetMessage(Message.ClanShopRemainTime) + "\n" + (goods.Category == ClanGoodsCategoryType.Monthly
            ? TimeControl.GetResetCountDownMonth(TimeControl.RemainTimeMonth)
            : TimeControl.GetResetCountDownWeek(TimeControl.RemainTimeWeek))
        : "";

    public override string? Box => goods.Category == ClanGoodsCategoryType.Gold ? null : goods.RewardBox;

    public override void Purchase(Action bought)
    {
        var question = goods.Category switch
        {
            ClanGoodsCategoryType.Weekly => Message.ClanShopLimitWeek,
            ClanGoodsCategoryType.Monthly => Message.ClanShopLimitMonth,
            _ => Message.IsPurchaseProduct,
        };
        Ask(Name, Message.PriceInClanPoints, Message.NotEnoughClanPoint, () => PurchaseAsync(bought), question);
    }

    private async void PurchaseAsync(Action bought)
    {
        if (await Servers.Ask(new PurchaseClanGoods(goods.Id), "[ClanGood] PurchaseAsync() request : ") is not { } answer)
            return;

        // Counting and the new reset times come before Refresh, because IsBought and Restock read
        // them when the shop is redrawn.
        Count();
        TimeControl.RemainTimeWeek = answer.LeftSecondsToNextWeekReset;
        TimeControl.RemainTimeMonth = answer.LeftSecondsToNextMonthReset;
        RewardControl.Receive(answer.Rewards, new RewardControl.Totals(answer.UpdatedGold, answer.UpdatedCash, ClanPoint: answer.UpdatedClanPoint));
        ClanShopControl.ClanShopUI.Current?.Refresh();
        bought();
        RewardControl.Reveal(answer.Rewards, Box is null || goods.StringId == SkinWithoutBox ? null : goods.StringId);
    }

    private void Count()
    {
        // A good has no entry before its first purchase. One is added with a count of 0, which the
        // increment below turns into 1.
        if (User.ClanGoodsPurchasedInfos.Find(bought => bought.TemplateId == goods.Id) is not { } info)
            User.ClanGoodsPurchasedInfos.Add(info = new ClanGoodsPurchasedInfo { TemplateId = goods.Id });
        info.PurchasedCount++;
    }
}
