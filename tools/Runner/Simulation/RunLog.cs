using GameContents.Battle;
using GameContents.Battle.EventHandlers;

namespace Runner.Simulation;

/// <summary>Hears what happens in a run. This one ignores it all: for measuring and counting.</summary>
internal class RunLog
{
    public virtual IUnitEventHandler CreateUnitEventHandler() => new DummyUnitEventHandler();

    public virtual void StartRound(int round, IReadOnlyList<Battle> battles)
    {
    }

    /// <summary>One step of all battles is over.</summary>
    public virtual void EndStep()
    {
    }
}
