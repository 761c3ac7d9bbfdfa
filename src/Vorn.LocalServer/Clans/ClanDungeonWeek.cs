/*
 * Ties the clan dungeon's rewards and the return to the top floor to the weekly reset, leaving the
 * work to ClanDungeon.
 */
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Periods;

namespace Vorn.LocalServer.Clans;

internal sealed class ClanDungeonWeek(ClanDungeon dungeon) : IPeriod
{
    public string Name => "clan dungeon";

    public DateTime EndAfter(DateTime moment) => ResetTimes.WeekAfter(moment);

    public bool End(DateTime moment) => dungeon.EndWeek();

    public DateTime Begin(DateTime now) => dungeon.TakeOverScores() ?? now;
}
