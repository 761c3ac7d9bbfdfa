using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Periods;

namespace Vorn.LocalServer.Residents;

/// <summary>The residents play a little every day, whether or not anybody sees it.</summary>
internal sealed class ResidentsDay(Population population) : IPeriod
{
    public string Name => "residents";

    public DateTime EndAfter(DateTime moment) => ResetTimes.DayAfter(moment);

    public bool End(DateTime moment)
    {
        population.Play(moment);
        return false;
    }

    public DateTime Begin(DateTime now)
    {
        population.MoveIn();
        return now;
    }
}
