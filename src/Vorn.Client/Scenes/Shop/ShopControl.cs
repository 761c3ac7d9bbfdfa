using Vorn.Client.Framework;
using Vorn.Client.UI;

namespace Vorn.Client;

public enum ShopPage { Sale, Gold, Cash }

public static class ShopControl
{
    public static OpenScreen ShopUI { get; } = new();

    public static void Init()
    {
    }

    public static void Open(ShopPage page) => ComingSoonUI.Open(StringsHelper.Message.Shop, "shop");
}
