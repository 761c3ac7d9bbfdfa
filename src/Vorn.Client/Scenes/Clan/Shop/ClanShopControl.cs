using Vorn.Client.Framework;
using Vorn.Client.UI;

namespace Vorn.Client;

public static class ClanShopControl
{
    public static OpenScreen ClanShopUI { get; } = new();

    public static void Open() => ComingSoonUI.Open(StringsHelper.Message.ClanMainClanShop, "shop");
}
