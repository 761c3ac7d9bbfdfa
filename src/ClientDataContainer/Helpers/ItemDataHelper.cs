using MorvelUtils.Framework;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

namespace ClientDataContainer;

public sealed class ItemDataHelper : Singleton<ItemDataHelper>
{
    /// <summary>Gold for an item in the battle's shops. The friend shop buys and sells for half.</summary>
    public int GetItemPrice(ItemData item, bool isInFriendShop, double discountRate)
    {
        var template = TemplateContainer<ItemsTemplate>.Find(item.TID);
        if (template.IsInvalid())
        {
            Log.AssertAndError($"invalid item! {item.TID}");
            return 0;
        }

        var price = Consts.ItemPrice[(int)template.Tier] * item.GetLevel() switch
        {
            2 => 2,
            3 => 4,
            _ => 1,
        };
        if (isInFriendShop)
            price /= 2;
        return (int)(price * discountRate);
    }
}
