using System.Reflection;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Events;
using GameContents.Battle.Units;

namespace GameContents.Tests.Battle;

/// <summary>Hears all events of one battle, in the order in which they are raised.</summary>
public sealed class EventLog
{
    /// <summary>With the unit whose handler heard it; none for events of the battle itself.</summary>
    public List<(Unit? Hearer, BattleEvent Event)> Heard { get; } = [];

    /// <summary>What was raised since the last call.</summary>
    public List<BattleEvent> Take()
    {
        var events = Heard.ConvertAll(static heard => heard.Event);
        Heard.Clear();
        return events;
    }

    public IUnitEventHandler MakeUnitHandler() => Make<IUnitEventHandler>();

    public IBattleEventHandler MakeBattleHandler() => Make<IBattleEventHandler>();

    private T Make<T>() where T : class
    {
        var handler = DispatchProxy.Create<T, Handler>();
        ((Handler)(object)handler).Log = this;
        return handler;
    }

    /// <summary>Stands in for a handler interface with all its operations.</summary>
    public class Handler : DispatchProxy
    {
        private Unit? owner;

        internal EventLog Log { get; set; } = null!;

        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
        {
            switch (args)
            {
                case [BattleEvent raised]:
                    Log.Heard.Add((owner, raised));
                    return null;
                case [Unit unit]:
                    owner = unit;
                    return null;
                default:
                    return targetMethod!.ReturnType == typeof(bool) ? false : owner;
            }
        }
    }
}
