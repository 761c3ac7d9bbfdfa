/*
 * Holds the waits that end on a single condition. Each passes its condition to StepWait, which
 * sets Done and calls DoneHandler when it holds. StartAdditional prepares the wait before the
 * first step, and that step runs inside Start, so a condition that holds already ends the wait
 * before Start returns. Handlers therefore have to be set before Start.
 */
using System.Globalization;
using Vorn.Engine;
using Vorn.Engine.Motion;

namespace Vorn.Client.Framework;

/// <summary>Waits in game time; stands still while the game is paused.</summary>
public sealed class JinterCoroutineTime(float delayTime) : JinterCoroutine
{
    /// <summary>
    /// Worked out anew at each start: a delay of 2.5 started at time 10 ends with the first step at
    /// 12.5 or later. A delay of zero or less ends inside Start.
    /// </summary>
    private double targetTime;

    public override bool IsAuto => true;

    public static JinterCoroutineTime StartCoroutine(float delay, Action<object>? completeHandler, bool isRegistration = true)
    {
        var wait = new JinterCoroutineTime(delay);
        wait.StartCoroutineInternal(completeHandler, isRegistration);
        return wait;
    }

    public void StartCoroutineInternal(Action<object>? doneHandler, bool isRegistration)
    {
        DoneHandler = doneHandler;
        Start(isRegistration);
    }

    protected override void StartAdditional() => targetTime = Game.Current.Clocks.Time + delayTime;

    public override bool Step() => StepWait(Game.Current.Clocks.Time >= targetTime);

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"[JinterCoroutineTime : DelayTime = {delayTime}]");
}

/// <summary>Waits on while the game is paused.</summary>
public sealed class JinterCoroutineRealtime(float delayTime) : JinterCoroutine
{
    private double targetTime;

    public override bool IsAuto => true;

    protected override void StartAdditional() => targetTime = Game.Current.Clocks.UnscaledTime + delayTime;

    public override bool Step() => StepWait(Game.Current.Clocks.UnscaledTime >= targetTime);
}

/// <summary>Waits until somebody says so.</summary>
public sealed class JinterCoroutineBool : JinterCoroutine
{
    /// <summary>
    /// Starting does not clear it: once true, each later start ends at once until SetFalse is
    /// called.
    /// </summary>
    private bool isValue;

    public override bool IsAuto => true;

    public void SetTrue() => isValue = true;

    public void SetFalse() => isValue = false;

    public override bool Step() => StepWait(isValue);

    public override string ToString() => "[JinterCoroutineBool]";
}

public sealed class JinterCoroutineDownload : JinterCoroutine
{
    private readonly string url;
    /// <summary>
    /// A function rather than the content itself, because WebDownload disposes the content together
    /// with its request, and a start after a stop needs a new one.
    /// </summary>
    private readonly Func<HttpContent>? makeContent;
    private readonly IReadOnlyDictionary<string, string>? headers;

    public JinterCoroutineDownload(string url) => this.url = url;

    public JinterCoroutineDownload(string url, byte[] postData, IReadOnlyDictionary<string, string>? headers = null)
    {
        this.url = url;
        this.headers = headers;
        makeContent = () => new ByteArrayContent(postData);
    }

    public JinterCoroutineDownload(string url, IReadOnlyDictionary<string, string> form)
    {
        this.url = url;
        makeContent = () => new FormUrlEncodedContent(form);
    }

    /// <summary>
    /// Takes over a download that is already under way and disposes it when stopped or disposed.
    /// </summary>
    public JinterCoroutineDownload(WebDownload download)
    {
        url = download.Url;
        Download = download;
    }

    public override bool IsAuto => true;

    public WebDownload? Download { get; private set; }

    /// <summary>
    /// A start after a normal end finds the finished download still here and ends at once, without
    /// a new request.
    /// </summary>
    protected override void StartAdditional() => Download ??= new WebDownload(url, makeContent?.Invoke(), headers);

    protected override void StopAdditional() => Forget();

    private void Forget()
    {
        Download?.Dispose();
        Download = null;
    }

    public override void Dispose()
    {
        base.Dispose();
        // Stop forgets the download only while the wait is running, so one that has finished is
        // released here. Read its Bytes before that.
        Forget();
    }

    /// <summary>
    /// A failed or cancelled download counts as done too, so the handler has to look at Error.
    /// </summary>
    public override bool Step() => StepWait(Download is { IsDone: true });

    public override string ToString() => $"[JinterCoroutineDownload : {url}]";
}

public sealed class JinterCoroutineEngineWait : JinterCoroutine
{
    private bool isDone;

    /// <summary>
    /// The wait begins with the constructor, not with Start, and isDone is never set back, so an
    /// instance serves for one wait.
    /// </summary>
    public JinterCoroutineEngineWait(EngineWait wait) => wait.Begin(() => isDone = true);

    public override bool Step() => StepWait(isDone);
}

/// <summary>Waits for the end of an animator's current state.</summary>
public sealed class JinterCoroutineAnimator : JinterCoroutine
{
    private Animator animator = null!; // set before it is started

    public static JinterCoroutineAnimator? StartCoroutine(Animator? animator, int index, Action<object>? completeHandler, bool isRegistration = true)
    {
        if (!JinterAssert.AssertNotNull(animator, "Animator is null", false))
            return null;

        var wait = new JinterCoroutineAnimator();
        wait.StartCoroutineInternal(animator!, index, completeHandler, isRegistration);
        return wait;
    }

    /// <param name="index">Our animators have a single layer.</param>
    public void StartCoroutineInternal(Animator animator, int index, Action<object>? doneHandler, bool isRegistration)
    {
        this.animator = animator;
        // The wait then stays at None and the handler is neither kept nor called.
        if (animator.Current is not { Length: > 0 })
            return;

        DoneHandler = doneHandler;
        Start(isRegistration);
    }

    /// <summary>
    /// Also holds when there is no current state. The state is read afresh at each step, so if the
    /// animator changes state meanwhile, the wait follows the new one: 0.99 waits on, 1 ends it.
    /// </summary>
    public override bool Step() => StepWait(animator.Current is not { NormalizedTime: < 1 });
}

public sealed class JinterCoroutineTween(Tween tweener) : JinterCoroutine
{
    public Tween Tweener { get; } = tweener;

    /// <summary>
    /// Ends for whatever reason the tween no longer plays. Stopping this wait does not touch the
    /// tween.
    /// </summary>
    public override bool Step() => StepWait(!Tweener.IsPlaying);

    public override string ToString() => $"[JinterCoroutineTween : {Tweener}]";
}

public sealed class JinterCoroutineAsync(IAsyncOperation operation) : JinterCoroutine
{
    public override bool Step() => StepWait(operation.IsDone);
}
