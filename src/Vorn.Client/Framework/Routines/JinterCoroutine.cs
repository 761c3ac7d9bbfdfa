using System.Collections;

namespace Vorn.Client.Framework;

public enum E_CoroutineState
{
    None = 0,
    Processing = 1,
    Stop = 2,
    Done = 3,
}

public interface IJinterCoroutine : IDisposable
{
    E_CoroutineState CoroutineState { get; }

    Action<object>? DoneHandler { get; set; }

    /// <summary>An auto routine is started by the routine that waits for it; others wait for whoever started them.</summary>
    bool IsAuto { get; }

    bool IsRegistration { get; }

    IJinterCoroutine OnComplete(Action<object>? handler);

    IJinterCoroutine Start(bool isRegistration);

    IJinterCoroutine ReStart();

    void Stop();

    /// <summary>Advances the routine once; false when it will not go on.</summary>
    bool Step();
}

/// <summary>Something that takes more than one frame. The first step runs inside <see cref="Start"/>.</summary>
public abstract class JinterCoroutine : IJinterCoroutine, IEnumerator
{
    public E_CoroutineState CoroutineState { get; protected set; }

    public bool IsRegistration { get; private set; }

    public Action<object>? DoneHandler { get; set; }

    public virtual bool IsAuto => false;

    object IEnumerator.Current => this;

    public virtual bool Step() => throw new NotImplementedException($"{GetType().Name} has no step of its own");

    bool IEnumerator.MoveNext() => Step();

    void IEnumerator.Reset()
    {
    }

    public IJinterCoroutine OnComplete(Action<object>? handler)
    {
        DoneHandler = handler;
        return this;
    }

    public IJinterCoroutine Start(bool isRegistration)
    {
        if (CoroutineState == E_CoroutineState.Processing)
            return this;

        CoroutineState = E_CoroutineState.Processing;
        if (isRegistration)
        {
            JinterCoroutineManager.AddCoroutine(this);
            IsRegistration = true;
        }

        StartAdditional();
        Step();
        return this;
    }

    public virtual IJinterCoroutine ReStart()
    {
        Stop();
        return Start(true);
    }

    public virtual void Stop()
    {
        if (CoroutineState == E_CoroutineState.Processing)
        {
            if (IsRegistration)
            {
                JinterCoroutineManager.RemoveCoroutine(this);
                IsRegistration = false;
            }

            StopAdditional();
        }

        CoroutineState = E_CoroutineState.Stop;
    }

    public virtual void Dispose()
    {
        Stop();
        DoneHandler = null;
        GC.SuppressFinalize(this);
    }

    protected virtual void StartAdditional()
    {
    }

    protected virtual void StopAdditional()
    {
    }

    /// <summary>The step of every plain wait: done as soon as its condition holds.</summary>
    protected bool StepWait(bool isSatisfied)
    {
        if (CoroutineState != E_CoroutineState.Processing)
            return CoroutineState != E_CoroutineState.Done;
        if (!isSatisfied)
            return true;

        CoroutineState = E_CoroutineState.Done;
        DoneHandler?.Invoke(this);
        return CoroutineState != E_CoroutineState.Done; // the handler may have started it again
    }
}
