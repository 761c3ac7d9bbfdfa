/*
 * Runs an enumerator step by step and waits between its steps for whatever it yielded. Step
 * advances it only while there is no child; MakeChild turns the yielded value into a child, and
 * StepChild drops that child once it is over. Registered routines are stepped by
 * JinterCoroutineManager, unregistered ones by the routine that waits for them. Code inside the
 * enumerator or a handler may stop or dispose this routine in the middle of a step, so the fields
 * are read again after such calls.
 */
using System.Collections;
using Vorn.Engine.Motion;

namespace Vorn.Client.Framework;

/// <summary>Drives an enumerator: each value it yields tells what to wait for before it is advanced again.</summary>
public class JinterCoroutiner : JinterCoroutine
{
    /// <summary>
    /// Null once it has run out or been disposed. Stop alone keeps it here, so a plain routine that
    /// is started again goes on after its last yield.
    /// </summary>
    private IEnumerator? enumerator;
    private IJinterCoroutine? child;

    public static JinterCoroutiner StartCoroutine(IEnumerator enumerator, Action<object>? completeHandler = null, bool isRegistration = true)
    {
        var routine = CreateCoroutine(enumerator, completeHandler);
        routine.Start(isRegistration);
        return routine;
    }

    public static JinterCoroutiner StartCoroutine(IAsyncOperation operation, Action<object>? completeHandler = null, bool isRegistration = true)
    {
        // The handler comes one step after the operation is seen to be done: that step drops the
        // child, and the next finds the end of Wait.
        return StartCoroutine(Wait(operation), completeHandler, isRegistration);

        static IEnumerator Wait(IAsyncOperation operation)
        {
            yield return operation;
        }
    }

    public static JinterCoroutiner CreateCoroutine(IEnumerator enumerator, Action<object>? completeHandler = null) =>
        new() { enumerator = enumerator, DoneHandler = completeHandler };

    /// <summary>An enumerator cannot be rewound, so there is nothing to start again.</summary>
    public override IJinterCoroutine ReStart() => this;

    public override void Stop()
    {
        if (CoroutineState == E_CoroutineState.Processing)
        {
            // The child is disposed even if someone else started it, and it loses its DoneHandler
            // with that.
            child?.Dispose();
            child = null;
        }

        base.Stop();
    }

    public override void Dispose()
    {
        base.Dispose();
        enumerator = null;
    }

    public override bool Step()
    {
        if (CoroutineState != E_CoroutineState.Processing)
            return CoroutineState != E_CoroutineState.Done;
        if (enumerator == null)
        {
            Stop();
            return false;
        }

        if (child == null)
        {
            var advanced = enumerator;
            if (!Advance(advanced))
            {
                if (enumerator == null)
                    return false; // disposed from inside

                // Cleared before the handler runs, because the handler may start a
                // JinterCoroutineMethod again, and its new enumerator must survive.
                enumerator = null;
                CoroutineState = E_CoroutineState.Done;
                DoneHandler?.Invoke(this);
                return false;
            }

            if (enumerator == null)
                return false;
            if (advanced.Current is not { } yielded)
                return true;

            child = MakeChild(yielded);
            if (child == null)
                return CoroutineState != E_CoroutineState.Done;
        }

        // A child that ends here does not advance the enumerator in the same step. After a yielded
        // JinterCoroutineTime of 0 seconds, the code behind the yield runs in the next step.
        StepChild(child);
        return true;
    }

    protected void SetEnumerator(IEnumerator? next) => enumerator = next;

    protected void ForgetChild() => child = null;

    private bool Advance(IEnumerator advanced)
    {
        try
        {
            return advanced.MoveNext();
        }
        catch
        {
            // A function that failed has ended: its next advance must not run it again from the middle.
            if (ReferenceEquals(enumerator, advanced))
                enumerator = Array.Empty<object>().GetEnumerator();
            // The state is still Processing, so the next step finds the empty enumerator, ends as
            // Done and calls DoneHandler.
            throw;
        }
    }

    private static IJinterCoroutine? MakeChild(object yielded)
    {
        switch (yielded)
        {
            // Must stand before IEnumerator, which JinterCoroutine implements too, with itself as
            // Current: wrapped as an enumerator it would yield itself again and again.
            case IJinterCoroutine routine:
                if (routine.IsAuto)
                    routine.Start(false);
                // A routine that is not auto has to be started before it is yielded; otherwise
                // StepChild sees that it is not Processing and does not wait.
                return routine;
            case IEnumerator inner:
                return StartCoroutine(inner, null, false);
            case IAsyncOperation operation:
                return new JinterCoroutineAsync(operation).Start(false);
            case EngineWait wait:
                return new JinterCoroutineEngineWait(wait).Start(false);
            case Tween tween:
                return new JinterCoroutineTween(tween).Start(false);
            case WebDownload download:
                return new JinterCoroutineDownload(download).Start(false);
            case Animator animator:
                // A state without length leaves the wait unstarted; the parent must not hang on it.
                return JinterCoroutineAnimator.StartCoroutine(animator, 0, null, false)?.Start(false);
            default:
                return null;
        }
    }

    private void StepChild(IJinterCoroutine waited)
    {
        // A registered child is only watched, since the manager steps it already and a second step
        // would advance it twice a frame.
        if (waited.CoroutineState != E_CoroutineState.Processing)
            child = null;
        else if (!waited.IsRegistration && !waited.Step() && ReferenceEquals(child, waited))
            child = null;
    }
}
