/*
 * Turns goods templates and daily offers into products that a tile can show and sell. The
 * properties compute their answers from the player's data, the clock or the film service on each
 * read, so a tile only has to read them again to be up to date. Purchases for gems and gold go
 * through Product.Ask, then ShopControl, and on success first call the tile back and then reveal
 * the rewards. FreeCash skips that path and shows a film instead.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>For gems, at any time.</summary>
public class ShopGood(GoodsTemplate goods) : Product
{
    /// <summary>
    /// For SkinGood, which can't see the constructor parameter of its base.
    /// </summary>
    protected GoodsTemplate Goods => goods;

    public override string Name => goods.NameConditionalRef.Get();

    private bool IsPremium => goods.RewardConditionalRef.RewardType == RewardType.Premium;

    /// <summary>
    /// Empty for everything but a running pass, so Note and Restock can use it without asking what
    /// kind of goods this is.
    /// </summary>
    private string PremiumLeft => IsPremium && TimeControl.RemainTimeMonthSubscription is > 0 and var left ? TimeControl.GetDHMS(left) : "";

    /// <summary>
    /// The time left moves between two places: while IsBought holds it is the Restock notice that
    /// replaces the button, and in the renewable last days it is the note above the button.
    /// </summary>
    public override string Note => IsBought ? "" : PremiumLeft;

    public override Node MakePicture(float size) => Picture(goods.StringId, size);

    public override string Cost => MainControl.ParseProperty(goods.Asset.Value);

    public override string? CurrencyIcon => "gem";

    public override bool IsAffordable => UserInfo.Instance.UserResourceData.Cash >= goods.Asset.Value;

    /// <summary>
    /// For goods sold once, being new ends with the purchase; goods of other categories are never
    /// marked.
    /// </summary>
    public override bool IsNew => goods.Category == GoodsCategoryType.OneTimeLimitedGoods && !IsBought;

    /// <summary>The pass can be renewed in its last days.</summary>
    public override bool IsBought => IsPremium
        ? TimeControl.RemainTimeMonthSubscription > Consts.PremiumRebuyableSeconds
        : goods.Category == GoodsCategoryType.OneTimeLimitedGoods && UserInfo.Instance.IsOneTimeLimitedGoodsPurchased(goods.Id);

    public override string Restock => IsBought ? PremiumLeft : "";

    public override bool IsTimed => IsPremium;

    public override string? Box => goods.Category == GoodsCategoryType.BoxGoods ? goods.RewardBox : null;

    /// <summary>
    /// bought comes before the reveal, so the tile is already up to date and stamped when the
    /// rewards appear. The template's name goes along only for boxes.
    /// </summary>
    public override void Purchase(Action bought) => Ask(Name, Message.PriceInGems, Message.NotEnoughCash, () => ShopControl.PurchaseAsync(goods, rewards =>
    {
        bought();
        RewardControl.Reveal(rewards, Box is null ? null : goods.StringId);
    }));
}

/// <summary>A new look for a hero. Nobody needs it twice.</summary>
public sealed class SkinGood(GoodsTemplate goods) : ShopGood(goods)
{
    /// <summary>
    /// Goods and skin are matched by their StringId. When no valid skin is found, the product
    /// counts as not owned and has no bonus.
    /// </summary>
    private readonly SkinsTemplate skin = TemplateContainer<SkinsTemplate>.Find(goods.StringId);

    public override Node MakePicture(float size) => new Portrait(AtlasControl.GetCharacterSkinPortrait(Goods.StringId), skin.Tier, size);

    /// <summary>
    /// Replaces the rule for goods sold once: what counts is whether one of the player's heroes has
    /// the skin.
    /// </summary>
    public override bool IsBought => !skin.IsInvalid() && SkinControl.IsOwn(skin.Id);

    public override string? Bonus => skin.IsInvalid() ? null : SkinControl.AddStat(skin.Stat);
}

/// <summary>One of today's offers, for gold, once.</summary>
public sealed class DailyGood(DailyGoodData offer) : Product
{
    private readonly GoodsTemplate goods = ShopControl.GoodsOf(offer);
    /// <summary>
    /// Decides what the offer is: with a valid hero it is pieces of that hero, otherwise the goods
    /// themselves, with their own name and picture.
    /// </summary>
    private readonly CharactersTemplate hero = TemplateContainer<CharactersTemplate>.Find(offer.SelectedCharacterId);

    /// <summary>
    /// The template holds the price of one piece: at 50 gold, an offer of 4 costs 200. A price of 0
    /// makes Cost FREE, which in turn makes the product a gift without a currency icon.
    /// </summary>
    private int Price => goods.Asset.Value * offer.Amount;

    public override string Name =>
        hero.IsInvalid() ? goods.NameConditionalRef.Get() : StringsHelper.GetMessage(Message.ShopPieceCount, hero.NameRef.Get(), offer.Amount);

    public override Node MakePicture(float size) => Picture(hero.IsInvalid() ? goods.StringId : AtlasControl.PIECE + hero.StringId, size);

    public override string Cost => Price == 0 ? FREE : MainControl.ParseProperty(Price);

    public override string? CurrencyIcon => Price == 0 ? null : "coin";

    public override bool IsAffordable => UserInfo.Instance.UserResourceData.Gold >= Price;

    public override bool IsNew => !offer.Bought;

    /// <summary>
    /// GetProducts hands over the player's own offer record, so the mark that PurchaseDailyAsync
    /// sets there shows at the next read.
    /// </summary>
    public override bool IsBought => offer.Bought;

    public override void Purchase(Action bought)
    {
        var label = hero.IsInvalid() ? Name : StringsHelper.GetMessage(Message.CharacterPiecesOfX, hero.NameRef.Get(), offer.Amount);
        Ask(label, Message.PriceInGold, Message.NotEnoughMoney, () => ShopControl.PurchaseDailyAsync(offer, rewards =>
        {
            bought();
            RewardControl.Reveal(rewards);
        }));
    }
}

/// <summary>Gems for watching a film, some times a day.</summary>
public sealed class FreeCash(GoodsTemplate goods) : Product
{
    /// <summary>
    /// ShopControl picks the film offer out of the gem goods by this id and puts it first on its
    /// shelf.
    /// </summary>
    public const int TemplateId = 1083;

    private static GoogleAdsManager Films => GoogleAdsManager.Instance;

    /// <summary>
    /// Films are left but the pause isn't over. With no films left this is false too, and Cost
    /// shows the usual text on a disabled button.
    /// </summary>
    private static bool IsWaiting => Films is { AdvertisementChance: > 0, RemainCoolTimeSecond: > 0 };

    public override string Name => goods.NameConditionalRef.Get();

    public override string Note => StringsHelper.GetMessage(Message.MainShopShowAdsCashCount, Films.AdvertisementChance);

    public override Node MakePicture(float size) => Picture(goods.StringId, size);

    public override string Cost => IsWaiting ? TimeControl.GetHMS(Films.RemainCoolTimeSecond) : StringsHelper.GetMessage(Message.MainShopShowAdsCash);

    /// <summary>
    /// Not the FREE text but readiness decides here, so the gift button gives way to the disabled
    /// one during the pause.
    /// </summary>
    public override bool IsGift => IsReady;

    public override bool IsReady => Films is { AdvertisementChance: > 0, RemainCoolTimeSecond: 0 };

    public override bool IsTimed => true;

    public override void Purchase(Action bought)
    {
        // Asked again at the click. The callback isn't called; the tile follows the count and the
        // pause through IsTimed.
        if (IsReady)
            Films.Show();
    }
}
