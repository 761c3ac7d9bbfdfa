/*
 * Offers Process overloads for battle-wide events, picked by the argument's declared type, and an
 * implementation with empty bodies for use where no reaction is wanted. No interface member has a
 * default body, so a new overload has to be added to the dummy too.
 */
using GameContents.Battle.Events.BattleEvents;

namespace GameContents.Battle.EventHandlers;

/// <summary>Hears what happens to a battle as a whole.</summary>
public interface IBattleEventHandler
{
    void Process(TickPassedEvent e);

    void Process(WinEvent e);

    void Process(LoseEvent e);

    void Process(CreateNewUnitEvent e);

    void Process(UnitIndexChangeEvent e);

    void Process(RandomGeneratorUsedEvent e);
}

/// <summary>For owners that show nothing.</summary>
public sealed class DummyBattleEventHandler : IBattleEventHandler
{
    public void Process(TickPassedEvent e)
    {
    }

    public void Process(WinEvent e)
    {
    }

    public void Process(LoseEvent e)
    {
    }

    public void Process(CreateNewUnitEvent e)
    {
    }

    public void Process(UnitIndexChangeEvent e)
    {
    }

    public void Process(RandomGeneratorUsedEvent e)
    {
    }
}
