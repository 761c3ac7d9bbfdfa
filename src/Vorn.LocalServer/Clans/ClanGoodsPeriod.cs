/*
 * Makes one category of limited clan goods available again whenever its period ends. The base
 * class does the work with the category and the two date functions it is given, and the nested
 * classes only supply a matching set of these.
 */
using ClientDataContainer;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Periods;

namespace Vorn.LocalServer.Clans;

/// <summary>How long the shop's limited goods stay sold out.</summary>
internal abstract class ClanGoodsPeriod(ClanShop shop, ClanGoodsCategoryType kind, string name, Func<DateTime, DateTime> beginOf, Func<DateTime, DateTime> endAfter) : IPeriod
{
    public string Name => name;

    public DateTime EndAfter(DateTime moment) => endAfter(moment);

    public bool End(DateTime moment)
    {
        shop.Restock(kind);
        return false;
    }

    public DateTime Begin(DateTime now)
    {
        shop.TakeOver(kind, beginOf(now));
        return now;
    }

    /// <summary>
    /// Category and functions must agree: with the month's functions, weekly goods would stay sold
    /// out for a month.
    /// </summary>
    internal sealed class Week(ClanShop shop)
        : ClanGoodsPeriod(shop, ClanGoodsCategoryType.Weekly, "clan goods of the week", ResetTimes.WeekOf, ResetTimes.WeekAfter);

    internal sealed class Month(ClanShop shop)
        : ClanGoodsPeriod(shop, ClanGoodsCategoryType.Monthly, "clan goods of the month", ResetTimes.MonthOf, ResetTimes.MonthAfter);
}
