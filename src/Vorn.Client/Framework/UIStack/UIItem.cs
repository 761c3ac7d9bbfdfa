using System.Collections;
using System.Numerics;
using MorvelUtils.Log;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;

namespace Vorn.Client.Framework;

public enum UIType { None, UI, AbsoluteUI, Popup }

public enum TransitionType
{
    None = 0,
    Alpha = 1,
    Scale = 2,
    Move = 3,
    Animation = 10,
}

/// <summary>A screen or popup of the lobby. It covers the whole surface; its parts stand where the picture has them.</summary>
public abstract class UIItem : View
{
    private JinterCoroutiner? transitionCoroutine;
    private Tween? transitionTween;

    /// <summary>The view turns round in the middle of its last transition, and goes on from there.</summary>
    private bool isTurning;

    public enum State { None, Show, Hide, Add, Remove }

    protected UIItem()
    {
        this.Stretched();
        UIState = new JinterState<UIItem, State>(this, State.None);
    }

    public UIType UIType { get; private set; }

    /// <summary>A popup's place among the open ones, from 1; a screen's place in its stack, from 0.</summary>
    public int Depth { get; private set; }

    public bool IsUseObjectPool { get; private set; }

    public JinterState<UIItem, State> UIState { get; }

    public TransitionType TransitionType { get; protected set; }

    protected float TransitionDuration { get; set; } = 0.5f;

    protected Vector2 TransitionStartVector { get; set; }

    protected Vector2 TransitionEndVector { get; set; }

    protected float TransitionStartValue { get; set; }

    protected float TransitionEndValue { get; set; }

    protected Ease TransitionEase { get; set; } = Ease.Linear;

    /// <summary>Played forwards to show the view and backwards to hide it.</summary>
    protected Tween? TransitionAnimation { get; set; }

    /// <summary>A click beside the popup closes it.</summary>
    protected bool IsUseDimClick { get; set; } = true;

    public Action? ShowComplete { get; set; }

    public Action? HideComplete { get; set; }

    public Action? AddComplete { get; set; }

    public Action? RemoveComplete { get; set; }

    /// <summary>A finger was put on the view to guide the player.</summary>
    public bool IsShowingFinger { get; private set; }

    /// <summary>Not when another popup came over it at once.</summary>
    public bool WasSeen { get; private set; }

    /// <summary>It only fades now: whoever asks for it needs another one.</summary>
    public bool IsClosing { get; internal set; }

    /// <summary>Only shows the player something on the screen below, who goes on there.</summary>
    public virtual bool IsGuide => false;

    public bool IsRegistered => UIState.Current is State.Show or State.Hide or State.Add;

    /// <summary>The usual way for popups: they spring open, and are gone in half the time.</summary>
    protected void PopsUp()
    {
        TransitionType = TransitionType.Animation;
        TransitionAnimation = new Tween(Clip.Together(
            Clip.Value(0.88f, 1, 0.22f, scale => Scale = new Vector2(scale), Ease.OutBack),
            Clip.Value(0, 1, 0.12f, alpha => Alpha = alpha, Ease.OutQuad)))
        { Unscaled = true, IsWanted = () => IsAlive };
    }

    /// <summary>For full screens: they are there at once, and fade when they close.</summary>
    protected void FadesOut(float seconds = 0.16f)
    {
        TransitionType = TransitionType.Alpha;
        TransitionDuration = seconds;
        TransitionEase = Ease.InQuad;
        TransitionEndValue = 1;
    }

    public UIItem SetAnimation(TransitionType type)
    {
        TransitionType = type;
        return this;
    }

    public UIItem SetEase(Ease ease)
    {
        TransitionEase = ease;
        return this;
    }

    internal void InitUI(UIType type, int depth, bool isUseObjectPool)
    {
        if (IsRegistered)
        {
            Log.Warn($"[UIItem] InitUI() invalid state : {UIState.Current}");
            return;
        }

        UIType = type;
        Depth = depth;
        IsUseObjectPool = isUseObjectPool;
        UIState.AddStateChangeHandler(OnStateChanged);
        UIState.Current = State.Add;
        IsShowingFinger = WasSeen = IsClosing = false; // that was another time
        JinterUIManager.ShowFingerPointIfReserved(this);
        if (!IsShowingFinger && type == UIType.UI)
            JinterUIManager.RemoveCurrentFingerPoint(); // it was for the screen before; under all others it waits until they close
    }

    private void OnStateChanged(JinterState<UIItem, State> state) => StateChangeHandler(state.Current);

    protected virtual void StateChangeHandler(State state)
    {
        switch (state)
        {
            case State.Show:
                ShowComplete?.Invoke();
                break;
            case State.Hide:
                HideComplete?.Invoke();
                break;
            case State.Add:
                AddComplete?.Invoke();
                break;
            case State.Remove:
                RemoveComplete?.Invoke();
                break;
        }
    }

    public virtual void Show(Action? complete = null) => StartTransition("Show", ShowAnimationStart, complete);

    public virtual void Hide(Action? complete = null) => StartTransition("Hide", HideAnimationStart, complete);

    private void StartTransition(string name, Func<IEnumerator> steps, Action? complete)
    {
        if (!IsRegistered)
        {
            Log.Warn($"[UIItem] {name}() not registered.");
            return;
        }

        isTurning = transitionCoroutine is not null;
        transitionCoroutine?.Dispose();
        transitionTween?.Stop();
        var routine = JinterCoroutiner.CreateCoroutine(steps());
        transitionCoroutine = routine;
        routine.DoneHandler = _ =>
        {
            if (transitionCoroutine == routine)
                transitionCoroutine = null;
            complete?.Invoke();
        };
        routine.Start(true);
    }

    protected virtual IEnumerator ShowAnimationStart()
    {
        if (UIState.Current == State.Show && !isTurning)
            yield break;

        Active = true;
        IgnoresPointer = false;
        switch (TransitionType)
        {
            case TransitionType.None:
                yield return EngineWait.EndOfFrame;
                break;
            case TransitionType.Alpha:
                if (!isTurning)
                    Alpha = TransitionStartValue;
                yield return FadeTo(TransitionEndValue);
                break;
            case TransitionType.Scale:
                if (!isTurning)
                    Scale = Vector2.Zero;
                yield return ScaleTo(TransitionEndVector);
                break;
            case TransitionType.Move:
                if (!isTurning)
                    Position = TransitionStartVector;
                yield return MoveTo(TransitionEndVector);
                break;
            case TransitionType.Animation when TransitionAnimation is { } animation:
                if (!isTurning)
                    animation.Rewind();
                yield return animation.Play();
                break;
        }

        WasSeen = true;
        UIState.Current = State.Show;
    }

    protected virtual IEnumerator HideAnimationStart()
    {
        if (UIState.Current == State.Hide && !isTurning)
            yield break;

        IgnoresPointer = true; // the player has what lies below in sight already, and may click it
        switch (TransitionType)
        {
            case TransitionType.Alpha:
                yield return FadeTo(TransitionStartValue);
                break;
            case TransitionType.Scale:
                yield return ScaleTo(TransitionStartVector);
                break;
            case TransitionType.Move:
                yield return MoveTo(TransitionStartVector);
                break;
            case TransitionType.Animation when TransitionAnimation is { } animation:
                if (!isTurning)
                    animation.Finish();
                yield return animation.PlayBackwards();
                break;
        }

        Active = false;
        IgnoresPointer = false;
        UIState.Current = State.Hide;
    }

    private Tween FadeTo(float alpha) => StartTween(Clip.Value(() => Alpha, alpha, TransitionDuration, value => Alpha = value, TransitionEase));

    private Tween ScaleTo(Vector2 scale)
    {
        var from = Scale;
        return StartTween(Clip.Value(0, 1, TransitionDuration, share => Scale = Vector2.Lerp(from, scale, share), TransitionEase));
    }

    private Tween MoveTo(Vector2 position)
    {
        var from = Position;
        return StartTween(Clip.Value(0, 1, TransitionDuration, share => Position = Vector2.Lerp(from, position, share), TransitionEase));
    }

    private Tween StartTween(Clip clip) => transitionTween = Tween.Start(clip, unscaled: true);

    /// <summary>Gives the view back to its pool. Closing goes through <see cref="Close"/>.</summary>
    public virtual void Dispose()
    {
        if (!IsRegistered)
        {
            Log.Trace("[UIItem] Dispose() not registered UIItem");
            return;
        }

        transitionCoroutine?.Dispose(); // it would bring the view back to life
        transitionCoroutine = null;
        transitionTween?.Stop();
        if (IsUseObjectPool)
            JinterObjectPool.Recycle(this);
        else
            Destroy();
        UIState.Current = State.Remove;
        UIState.ClearStateChangeHandler();
        ShowComplete = HideComplete = AddComplete = RemoveComplete = null;
    }

    /// <summary>Lets go of what the screen holds while it is open. Called once when it closes, whoever closes it.</summary>
    public virtual void DisposeUI()
    {
    }

    public void Close() => JinterUIManager.Close(this);

    /// <summary>The full screens that lay over the view have closed, and the player looks at it again.</summary>
    public virtual void OnUncovered()
    {
    }

    /// <summary>The player has had enough of the view.</summary>
    protected virtual void OnClickClose()
    {
        SoundManager.PlayClickLevel2();
        Close();
    }

    public virtual void OnDimClick()
    {
        if (IsUseDimClick)
            Close();
    }

    /// <summary>The back key, while nothing lies over the view.</summary>
    public virtual void GoBack()
    {
        if (UIType == UIType.Popup)
            OnDimClick();
        else
            Close();
    }

    /// <summary>Enter and Escape, while the view is the topmost popup. False when it has no use for them.</summary>
    public virtual bool OnKey(Key key) => false;

    /// <summary>A view may refuse to be pointed at just now.</summary>
    public virtual bool IsFingerPointShowConditionSatisfied() => true;

    public void SetShowingFinger() => IsShowingFinger = true;
}
