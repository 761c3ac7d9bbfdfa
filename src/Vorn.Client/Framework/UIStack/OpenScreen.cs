namespace Vorn.Client.Framework;

/// <summary>Where a feature keeps its open screen, so that others can ask for it and close it.</summary>
public class OpenScreen
{
    private UIItem? item;

    /// <summary>Null as well when the screen has been closed by somebody else.</summary>
    public UIItem? Current
    {
        get => item is { IsAlive: true, IsRegistered: true, IsClosing: false } ? item : null;
        set => item = value;
    }

    public bool IsOpen => Current is not null;

    public void Close()
    {
        if (Current is not { } open)
            return;

        item = null;
        JinterUIManager.Close(open);
    }
}

/// <inheritdoc />
public sealed class OpenScreen<T> : OpenScreen where T : UIItem
{
    public new T? Current
    {
        get => (T?)base.Current;
        set => base.Current = value;
    }
}
