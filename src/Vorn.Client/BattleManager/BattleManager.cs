using GameContents.Battle;
using MorvelUtils.Framework;

namespace Vorn.Client;

/// <summary>The battle session: where everything that takes part in a battle on this client meets.</summary>
public sealed class BattleManager : Singleton<BattleManager>
{
    private readonly List<IClientEvent> invokedUiEvents = [];

    /// <summary>The current game; none between games.</summary>
    public GameManager? GameManager { get; set; }

    /// <summary>The battle in which the player's own hero fights.</summary>
    public Battle? Battle { get; set; }

    public void InsertUiEvents(IClientEvent uiEvent) => invokedUiEvents.Add(uiEvent);

    public List<IClientEvent> GetInvokedUiEvents() => invokedUiEvents;

    public void ClearInvokedUiEvents() => invokedUiEvents.Clear();
}
