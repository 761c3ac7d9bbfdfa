namespace Vorn.Client;

/// <summary>Something for the battle scene to show that is not simulation.</summary>
public interface IClientEvent;

public class UiEvent : IClientEvent;

/// <summary>A player starts the next round on the other column.</summary>
public sealed class ChangedInitiaiXEvent : UiEvent
{
    public string Nickname { get; set; } = "";

    public int InitialXOffset { get; set; }
}
