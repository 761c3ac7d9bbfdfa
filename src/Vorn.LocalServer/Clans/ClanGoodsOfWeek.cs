/*
 * Lets players buy the clan shop's weekly goods again when a week ends, by having the shop drop
 * their purchases of that category.
 */
using ClientDataContainer;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Periods;

namespace Vorn.LocalServer.Clans;

internal sealed class ClanGoodsOfWeek(ClanShop shop) : IPeriod
{
    public string Name => "clan goods of the week";

    public DateTime EndAfter(DateTime moment) => ResetTimes.WeekAfter(moment);

    public bool End(DateTime moment)
    {
        shop.Restock(ClanGoodsCategoryType.Weekly);
        // Restocking hands out no reward, so there is none to report.
        return false;
    }

    public DateTime Begin(DateTime now)
    {
        shop.TakeOver(ClanGoodsCategoryType.Weekly, ResetTimes.WeekOf(now));
        return now;
    }
}
