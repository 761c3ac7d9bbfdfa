namespace Vorn.Client.Framework;

/// <summary>Advances every registered routine once per frame, after the callbacks of the views.</summary>
[ProgramWide]
public static class JinterCoroutineManager
{
    private static readonly List<IJinterCoroutine> Ready = [];
    private static readonly List<IJinterCoroutine> Running = [];
    private static readonly List<IJinterCoroutine> Removed = [];

    public static E_CoroutineState CoroutineState { get; private set; }

    public static int TotalCount => Running.Count;

    public static void AddCoroutine(IJinterCoroutine? routine)
    {
        CoroutineState = E_CoroutineState.Processing;
        if (routine != null)
            Ready.Add(routine);
    }

    public static void RemoveCoroutine(IJinterCoroutine? routine)
    {
        if (routine != null)
            Removed.Add(routine);
    }

    /// <summary>The frame's pass. One failing routine ends it, for the game to report; that one and the others go on in the next frame.</summary>
    public static void UpdateCoroutine()
    {
        if (Ready.Count > 0)
        {
            Running.AddRange(Ready);
            Ready.Clear();
        }

        for (var i = 0; i < Running.Count; i++)
        {
            var routine = Running[i];
            if (routine.CoroutineState == E_CoroutineState.Processing)
                routine.Step();
            else
                Removed.Add(routine);
        }

        foreach (var routine in Removed)
            Running.Remove(routine);
        Removed.Clear();
    }

    /// <summary>Forgets every routine, for tests.</summary>
    public static void Reset()
    {
        Ready.Clear();
        Running.Clear();
        Removed.Clear();
        CoroutineState = E_CoroutineState.None;
    }
}
