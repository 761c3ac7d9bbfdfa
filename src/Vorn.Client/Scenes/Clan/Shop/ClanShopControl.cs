/*
 * Opens the clan shop at once with the data at hand and redraws it after the clan's own data has
 * been updated, and makes a category's products from the templates.
 */
using ClientDataContainer;
using Vorn.Client.Framework;

namespace Vorn.Client;

public static class ClanShopControl
{
    public static OpenScreen<ClanShopUI> ClanShopUI { get; } = new();

    public static async void Open()
    {
        ClanControl.Open(ClanShopUI).Setup();
        await ClanControl.UpdateOwnAsync();
        ClanShopUI.Current?.Refresh();
    }

    public static IEnumerable<Product> GetProducts(ClanGoodsCategoryType category) =>
        TemplateContainer<ClanGoodsTemplate>.Values.Where(goods => goods.Category == category).Select(static goods => new ClanGood(goods));
}
