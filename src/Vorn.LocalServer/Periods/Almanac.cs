/*
 * Builds the table that pairs each period's name and rule for its next end with the work done
 * then. Timetable fetches it once, keeps it, and runs whichever entry is due earliest. Among equal
 * moments its MinBy takes the first in the array, so moving an entry changes what its work finds
 * already ended.
 */
using ClientDataContainer;
using Vorn.LocalServer.Clans;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Residents;
using Vorn.LocalServer.Tournaments;
using Vorn.LocalServer.Wars;

namespace Vorn.LocalServer.Periods;

/// <summary>Everything that ends here. What ends at the same moment ends in this order.</summary>
internal sealed class Almanac(
    ClanWars clanWars, RankingWars rankingWars, Tournament tournament, Seasons seasons, ClanDungeon dungeon, ClanShop shop, Population population,
    LocalServerSettings settings)
{
    public Period[] Periods =>
    [
        new("clan wars", ResetTimes.DayAfter, _ => clanWars.EndAll()),
        new("ranking war", ResetTimes.DayAfter, rankingWars.EndDay),
        new("tournament matches", settings.Tournament.MatchEndAfter, tournament.DecideUnplayed),
        new("tournament seasons", settings.Tournament.SeasonEndAfter, _ => tournament.EndSeason()),
        new("arena season", ResetTimes.MonthAfter, seasons.EndArena) { KnowsReceivers = true },
        new("labyrinth season", ResetTimes.MonthAfter, seasons.EndLabyrinth) { KnowsReceivers = true },
        new("clan dungeon", ResetTimes.WeekAfter, _ => dungeon.EndWeek()),
        new("clan goods of the week", ResetTimes.WeekAfter, WithoutGifts(_ => shop.Restock(ClanGoodsCategoryType.Weekly))),
        new("clan goods of the month", ResetTimes.MonthAfter, WithoutGifts(_ => shop.Restock(ClanGoodsCategoryType.Monthly))),
        new("residents", ResetTimes.DayAfter, WithoutGifts(population.Play)) { Begin = population.MoveIn }, // last: they play in the new periods already
    ];

    /// <summary>
    /// Reports that nobody got anything. Timetable then remembers the end as passed only if it was
    /// the latest one due, so one that went by during an absence can run again after the clock is
    /// turned back.
    /// </summary>
    private static Func<DateTime, bool> WithoutGifts(Action<DateTime> end) => moment =>
    {
        end(moment);
        return false;
    };
}
