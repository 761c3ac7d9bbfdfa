using System.Numerics;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Engine.Input;
using Vorn.Engine.Motion;
using Vorn.Engine.Pictures;
using Vorn.Engine.Sound;

namespace Vorn.Engine;

/// <summary>
/// One running game: what is on its screen and the order in which a frame goes. It doesn't know whether it has a window; a
/// host moves it, feeds it input and gives it a canvas.
/// </summary>
public sealed class Game : IDisposable
{
    public const float SurfaceWidth = 1280;
    public const float SurfaceHeight = 720;

    private static readonly SKColor BarColour = new(0x12, 0x0d, 0x22);

    [ThreadStatic]
    private static Game? current;

    private readonly FrameClocks clocks;
    private readonly MainThreadContext context = new();
    private readonly List<Node> frameNodes = [];
    private readonly Queue<Action> endOfFrame = new();
    private readonly Dictionary<string, double> reported = [];
    private readonly SynchronizationContext? outerContext = SynchronizationContext.Current;
    private readonly Action stepPointer;
    private readonly Action<Exception> report;
    private Action? sceneSwitch;

    public Game(FrameClocks? clocks = null)
    {
        this.clocks = clocks ?? new FrameClocks();
        Pointer = new PointerInput(this);
        stepPointer = Pointer.Step;
        report = Report;
        Root = new Surface { Name = "Root", Size = new Vector2(SurfaceWidth, SurfaceHeight) };
        Overlay = new Surface { Name = "Overlay", Size = new Vector2(SurfaceWidth, SurfaceHeight) };
        current = this;
        SynchronizationContext.SetSynchronizationContext(context);
        foreach (var surface in (Node[])[Root, Overlay])
        {
            surface.SetGame(this);
            surface.UpdateEnabled();
        }
    }

    /// <summary>Of this thread: tests that run side by side each have their own.</summary>
    public static Game Current => current ?? throw new InvalidOperationException("There is no game on this thread");

    public static bool IsRunning => current is not null;

    public IClocks Clocks => clocks;

    public PointerInput Pointer { get; }

    public Keyboard Keyboard { get; } = new();

    public TextFocus Focus { get; } = new();

    /// <summary>1280x720, whatever the window's shape.</summary>
    public Node Root { get; }

    /// <summary>Over everything, as large as the window, in the same units.</summary>
    public Node Overlay { get; }

    /// <summary>Pixels of the window for one unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The root's upper left corner in the window, in pixels.</summary>
    public Vector2 Origin { get; private set; }

    public SKSizeI WindowSize { get; private set; } = new((int)SurfaceWidth, (int)SurfaceHeight);

    public bool IsQuitting { get; private set; }

    /// <summary>Once per frame, after the callbacks of the nodes: the client's routines go on here.</summary>
    public event Action? Pumping;

    public event Action? Quitting;

    /// <summary>Something went wrong in the game's own code. It was logged, and the game went on without it.</summary>
    public event Action<Exception>? Failed;

    /// <summary>The window was minimised, or came back.</summary>
    public event Action<bool>? Paused;

    /// <summary>In unscaled time; none while the window is there to see.</summary>
    public double? PausedSince { get; private set; }

    public void SetPaused(bool isPaused)
    {
        PausedSince = isPaused ? Clocks.UnscaledTime : null;
        Paused?.Invoke(isPaused);
    }

    public void Resize(int width, int height)
    {
        WindowSize = new SKSizeI(width, height);
        Scale = Math.Max(0.1f, Math.Min(width / SurfaceWidth, height / SurfaceHeight));
        Origin = new Vector2(MathF.Floor((width - SurfaceWidth * Scale) / 2), MathF.Floor((height - SurfaceHeight * Scale) / 2));
        Sprites.Store.Scale = Scale;

        // The overlay shares the root's units, so that both can be asked for the same point.
        Overlay.Position = -Origin / Scale;
        Overlay.Size = new Vector2(width, height) / Scale;
    }

    public Vector2 ToSurface(float x, float y) => (new Vector2(x, y) - Origin) / Scale;

    /// <summary>At the start of the next frame. The code that asks runs to its end in the old scene.</summary>
    public void SwitchScene(Action load) => sceneSwitch = load;

    /// <summary>At the same time, after all that was asked for before.</summary>
    public void AddScene(Action load) => sceneSwitch += load;

    public void AtEndOfFrame(Action action) => endOfFrame.Enqueue(action);

    public void Quit()
    {
        if (IsQuitting)
            return;

        IsQuitting = true;
        Quitting?.Invoke();
    }

    /// <summary>Everything of a frame up to the drawing. Input has been fed before.</summary>
    public void Step(float seconds)
    {
        current = this;
        SynchronizationContext.SetSynchronizationContext(context); // a test framework puts its own over it, and waits for clicks still unanswered
        clocks.Step(seconds);
        Try(stepPointer);
        context.Run(report);
        if (sceneSwitch is { } load)
        {
            sceneSwitch = null;
            Try(load);
        }

        frameNodes.Clear();
        Root.CollectActive(frameNodes);
        Overlay.CollectActive(frameNodes);
        foreach (var node in frameNodes)
            Try(node, static node => node.ShowFirst());
        foreach (var node in frameNodes)
            Try(node, static node => node.StepFrame());

        if (Pumping is { } pump)
            Try(pump);
        Tweens.Player.Step(clocks.DeltaTime, Math.Min(clocks.UnscaledDeltaTime, FrameClocks.LongestFrame), report); // a hitch must not swallow them
        Audio.Mixer.Step(clocks.UnscaledDeltaTime);
        Root.ArrangeTree();
        Overlay.ArrangeTree();
        Keyboard.EndFrame();
    }

    /// <param name="canvas">As large as the window.</param>
    public void Draw(SKCanvas canvas)
    {
        canvas.Clear(BarColour);
        canvas.Save();
        canvas.Translate(Origin.X, Origin.Y);
        canvas.Scale(Scale);
        canvas.Save();
        canvas.ClipRect(SKRect.Create(SurfaceWidth, SurfaceHeight));
        Root.DrawTree(canvas);
        canvas.Restore();
        Overlay.DrawTree(canvas);
        canvas.Restore();
    }

    /// <summary>What is on the screen now.</summary>
    /// <param name="isWhole">As large as the window; else not larger than the reference surface.</param>
    public SKImage TakePicture(bool isWhole = false)
    {
        var share = isWhole ? 1 : Math.Min(1, SurfaceWidth / WindowSize.Width);
        using var surface = SKSurface.Create(new SKImageInfo((int)(WindowSize.Width * share), (int)(WindowSize.Height * share), SKColorType.Bgra8888, SKAlphaType.Opaque));
        surface.Canvas.Scale(share);
        Draw(surface.Canvas);
        return surface.Snapshot();
    }

    /// <summary>After the drawing, also when there was nothing to draw on.</summary>
    public void EndFrame()
    {
        for (var left = endOfFrame.Count; left > 0; left--)
            Try(endOfFrame.Dequeue());
    }

    private void Try(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Report(error);
        }
    }

    private void Try(Node node, Action<Node> action)
    {
        try
        {
            action(node);
        }
        catch (Exception error)
        {
            Report(error);
        }
    }

    /// <summary>One broken part must not take the whole game with it, nor fill the log when it breaks in every frame.</summary>
    internal void Report(Exception error)
    {
        const double quietSeconds = 10;
        var text = error.ToString();
        if (!reported.TryGetValue(text, out var last) || clocks.UnscaledTime - last > quietSeconds)
        {
            if (reported.Count > 100)
                reported.Clear();
            reported[text] = clocks.UnscaledTime;
            Log.Error(text);
        }

        Failed?.Invoke(error);
    }

    /// <summary>Everything on the screen ends, and the thread gets back the awaits it had before.</summary>
    public void Dispose()
    {
        foreach (var surface in (Node[])[Overlay, Root])
        {
            surface.Active = false;
            surface.Destroy();
        }

        if (SynchronizationContext.Current == context)
            SynchronizationContext.SetSynchronizationContext(outerContext);
        if (current == this)
            current = null;
    }

    private sealed class Surface : Node;
}
