/*
 * Feeds methods and lists of routines to the stepping of JinterCoroutiner. Start calls
 * StartAdditional before its first step, and there a fresh enumerator is made, so both kinds can
 * be started again after they end or are stopped. ReStart, however, is inherited from
 * JinterCoroutiner and does nothing here; call Start instead.
 */
using System.Collections;

namespace Vorn.Client.Framework;

/// <summary>Calls its method anew at every start.</summary>
public class JinterCoroutineMethod(Func<IEnumerator> coroutineMethod) : JinterCoroutiner
{
    public static JinterCoroutineMethod StartCoroutine(Func<IEnumerator> method)
    {
        var routine = new JinterCoroutineMethod(method);
        routine.Start(true);
        return routine;
    }

    protected override void StartAdditional() => SetEnumerator(coroutineMethod());

    protected override void StopAdditional()
    {
        SetEnumerator(null);
        ForgetChild();
    }
}

/// <summary>
/// The argument is captured here, so a later start calls the method with the same one.
/// </summary>
public sealed class JinterCoroutineMethod<T>(Func<T, IEnumerator> method, T t) : JinterCoroutineMethod(() => method(t));

public sealed class JinterCoroutineMethod<T, TU>(Func<T, TU, IEnumerator> method, T t, TU u) : JinterCoroutineMethod(() => method(t, u));

/// <summary>Routines one after the other.</summary>
public sealed class JinterCoroutineSequence : JinterCoroutiner
{
    private List<IJinterCoroutine> sequenceList = [];

    public IJinterCoroutine? CurrentCoroutine { get; private set; }

    private bool IsRunning => CoroutineState == E_CoroutineState.Processing;

    public JinterCoroutineSequence AddCoroutine(params IJinterCoroutine[] routines) => Change(list => list.AddRange(routines));

    public JinterCoroutineSequence RemoveCoroutine(IJinterCoroutine routine) => Change(list => list.Remove(routine));

    public JinterCoroutineSequence RemoveAtCoroutine(int index) => Change(list => list.RemoveAt(index));

    public JinterCoroutineSequence RemoveAllCoroutine(IJinterCoroutine routine) => Change(list => list.RemoveAll(entry => entry == routine));

    /// <summary>A running sequence keeps its list.</summary>
    private JinterCoroutineSequence Change(Action<List<IJinterCoroutine>> change)
    {
        // Process walks this list with foreach, which throws once the list changes, so a change
        // during a run is dropped silently.
        if (!IsRunning)
            change(sequenceList);
        return this;
    }

    private IEnumerator Process()
    {
        foreach (var entry in sequenceList)
        {
            CurrentCoroutine = entry;
            // A finished or stopped entry starts again only if it is auto. When the sequence runs
            // a second time, a JinterCoroutineTime waits once more, but a JinterCoroutineTween
            // that is Done is passed over.
            var mayStart = entry.CoroutineState == E_CoroutineState.None || entry.IsAuto;
            if (entry.CoroutineState != E_CoroutineState.Processing && mayStart)
                entry.Start(false);
            yield return entry;
        }
    }

    protected override void StartAdditional() => SetEnumerator(Process());

    protected override void StopAdditional()
    {
        // Reached only when a run is cut short; after a normal end CurrentCoroutine still holds
        // the last entry.
        CurrentCoroutine?.Stop();
        CurrentCoroutine = null;
        SetEnumerator(null);
    }

    public override void Dispose()
    {
        base.Dispose();
        sequenceList = [];
    }

    public override string ToString() => "[JinterCoroutineSequence]";
}
