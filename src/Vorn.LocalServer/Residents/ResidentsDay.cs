using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Periods;

namespace Vorn.LocalServer.Residents;

/// <summary>
/// The residents play a little every day, whether or not anybody is there. Only from an absence so long that nobody competes with
/// them any more they need no more than the last days, for the running week and season.
/// </summary>
internal sealed class ResidentsDay(Population population, TimeProvider clock) : IPeriod
{
    private static readonly TimeSpan LastDays = TimeSpan.FromDays(7);

    public string Name => "residents";

    public DateTime EndAfter(DateTime moment) => ResetTimes.DayAfter(moment);

    public bool End(DateTime moment)
    {
        if (clock.GetLocalNow().DateTime - moment < LastDays || population.HasRivals)
            population.Play();
        return false;
    }

    public DateTime Begin(DateTime now)
    {
        population.MoveIn();
        return now;
    }
}
