/*
 * Lets players buy the clan shop's monthly goods again when a month ends, by having the shop drop
 * their purchases of that category.
 */
using ClientDataContainer;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Periods;

namespace Vorn.LocalServer.Clans;

internal sealed class ClanGoodsOfMonth(ClanShop shop) : IPeriod
{
    public string Name => "clan goods of the month";

    public DateTime EndAfter(DateTime moment) => ResetTimes.MonthAfter(moment);

    public bool End(DateTime moment)
    {
        shop.Restock(ClanGoodsCategoryType.Monthly);
        // Restocking hands out no reward, so there is none to report.
        return false;
    }

    public DateTime Begin(DateTime now)
    {
        shop.TakeOver(ClanGoodsCategoryType.Monthly, ResetTimes.MonthOf(now));
        return now;
    }
}
