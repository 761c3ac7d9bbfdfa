namespace Vorn.Client.Framework;

public enum E_JinterStateType
{
    None = 0,
    Ready = 1,
    Operation = 2,
    Done = 3,
    Error = 10,
}

public static class JinterStateExtends
{
    public static bool IsReady(this E_JinterStateType state) => state == E_JinterStateType.Ready;

    public static bool IsOperate(this E_JinterStateType state) => state == E_JinterStateType.Operation;

    public static bool IsDone(this E_JinterStateType state) => state == E_JinterStateType.Done;
}

/// <summary>Holds a value and tells its listeners when it really changes.</summary>
public sealed class JinterState<TState>(TState initState) where TState : struct, Enum
{
    private readonly HandlerList<Action<TState>> changed = new();
    private readonly HandlerList<Action<TState, TState>> changedWithPrevious = new();
    private TState current = initState;

    public TState Previous { get; private set; }

    public TState Current
    {
        get => current;
        set
        {
            if (EqualityComparer<TState>.Default.Equals(value, current))
                return;

            Previous = current;
            current = value;
            changed.ForEach(handler => handler(value));
            // A listener of the first list may have changed the state again; the second list hears the newest pair.
            changedWithPrevious.ForEach(handler => handler(current, Previous));
        }
    }

    public void SetState(TState state) => Current = state;

    public void AddStateChangeHandler(Action<TState> handler) => changed.Add(handler);

    public void RemoveStateChangeHandler(Action<TState> handler) => changed.RemoveLast(handler);

    public void AddStateChangeWithPreviousHandler(Action<TState, TState> handler) => changedWithPrevious.Add(handler);

    public void RemoveStateChangeWithPreviousHandler(Action<TState, TState> handler) => changedWithPrevious.RemoveLast(handler);

    public void ClearStateChangeHandler()
    {
        changed.Clear();
        changedWithPrevious.Clear();
    }
}

/// <summary>The same for a state that belongs to something; listeners get the holder and find the owner in it.</summary>
public sealed class JinterState<TTarget, TState>(TTarget target, TState initState) where TState : struct, Enum
{
    private readonly HandlerList<Action<JinterState<TTarget, TState>>> changed = new();
    private TState current = initState;

    public TTarget Target { get; } = target;

    public TState Previous { get; private set; } = initState;

    public TState Current
    {
        get => current;
        set
        {
            if (EqualityComparer<TState>.Default.Equals(value, current))
                return;

            Previous = current;
            current = value;
            changed.ForEach(handler => handler(this));
        }
    }

    public void SetState(TState state) => Current = state;

    public void AddStateChangeHandler(Action<JinterState<TTarget, TState>> handler) => changed.Add(handler);

    public void RemoveStateChangeHandler(Action<JinterState<TTarget, TState>> handler) => changed.RemoveLast(handler);

    public void ClearStateChangeHandler() => changed.Clear();
}

/// <summary>Listeners in the order they came; one that was added twice is called twice.</summary>
internal sealed class HandlerList<T> where T : Delegate
{
    // Replaced, never changed, so that a listener may add and remove while the list is walked.
    private T[] handlers = [];

    public void Add(T handler) => handlers = [.. handlers, handler];

    public void RemoveLast(T handler)
    {
        var index = Array.LastIndexOf(handlers, handler);
        if (index >= 0)
            handlers = [.. handlers[..index], .. handlers[(index + 1)..]];
    }

    public void Clear() => handlers = [];

    public void ForEach(Action<T> call)
    {
        foreach (var handler in handlers)
            call(handler);
    }
}
