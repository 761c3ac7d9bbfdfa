using System.Numerics;
using System.Runtime.ExceptionServices;
using SkiaSharp;
using Vorn.Engine.Input;
using Vorn.Engine.Pictures;

namespace Vorn.Engine.Testing;

/// <summary>
/// Plays a game without a window: the same frames, input and drawing, moved by hand. Nodes are named by their
/// <see cref="Node.Name"/>, or by the text they show. An error that the game would log and survive fails the test.
/// </summary>
public sealed class Headless : IDisposable
{
    public const float FrameSeconds = 1f / 60;

    /// <summary>While a test waits: most of it is for the game's own motions, which need frames and no time.</summary>
    private const int FramesPerMillisecond = 4;

    private readonly SKSurface surface;
    private Exception? failure;

    public Headless(int width = (int)Game.SurfaceWidth, int height = (int)Game.SurfaceHeight)
    {
        Game = new Game(Clocks);
        Reader = new ScreenReader(Game);
        surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        Game.Resize(width, height);
        Game.Failed += Fail;
    }

    public FrameClocks Clocks { get; } = new();

    public Game Game { get; }

    public ScreenReader Reader { get; }

    /// <summary>For tests of what the game does after an error.</summary>
    public bool AllowsErrors { get; set; }

    /// <summary>Frames of a sixtieth of a second. Only the last one is drawn: nobody sees the others, and drawing takes most of the time.</summary>
    public void Step(int frames = 1)
    {
        for (var i = 1; i <= frames; i++)
            Step(isDrawn: i == frames);
    }

    /// <summary>Not even the last one is drawn: for long stretches in which only the game counts.</summary>
    public void StepUnseen(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
            Step(isDrawn: false);
    }

    private void Step(bool isDrawn)
    {
        Game.Step(FrameSeconds);
        if (isDrawn)
            Game.Draw(surface.Canvas);
        Game.EndFrame();
        ThrowFailure();
    }

    /// <summary>The next step throws it, on the thread of the test.</summary>
    public void Fail(Exception error) => Interlocked.CompareExchange(ref failure, error, null);

    private void ThrowFailure()
    {
        if (Interlocked.Exchange(ref failure, null) is { } error && !AllowsErrors)
            ExceptionDispatchInfo.Throw(error);
    }

    public void StepSeconds(double seconds) => Step((int)Math.Ceiling(seconds / FrameSeconds));

    /// <inheritdoc cref="StepUntil"/>
    public void WaitUntil(Func<bool> holds, string what = "It", double seconds = 20)
    {
        if (!StepUntil(holds, seconds))
            throw new TimeoutException($"{what} has not come; on the screen is: {string.Join(" | ", Texts)}");
    }

    /// <summary>Steps until it holds. Real time passes too, for answers from other threads: on a busy machine more than is said, as there they take longer.</summary>
    public bool StepUntil(Func<bool> holds, double seconds = 20)
    {
        for (var frame = 1; !holds(); frame++)
        {
            Step(isDrawn: false);
            if (frame % FramesPerMillisecond == 0)
                Thread.Sleep(1);
            if (frame > seconds * 1000 * FramesPerMillisecond)
                return false;
        }

        return true;
    }

    /// <inheritdoc cref="ScreenReader.Find"/>
    public Node? Find(string name) => Reader.Find(name);

    /// <summary>At a node's middle, as a player would: what covers the node gets the click. What has just come up is looked at first.</summary>
    public void Click(string name) => Click(Find(name) ?? throw new ArgumentException($"There is no {name} on the screen"));

    /// <inheritdoc cref="Click(string)"/>
    public void Click(Node node)
    {
        while (Game.Pointer.IsTooNew(node.ToWorld(node.Size / 2)))
            StepUnseen();
        Click(node.ToWorld(node.Size / 2));
    }

    public void Click(Vector2 point)
    {
        Game.Pointer.Press(point);
        StepUnseen();
        Game.Pointer.Release(point);
        Step();
    }

    /// <inheritdoc cref="ScreenReader.Clickables"/>
    public IEnumerable<Node> Clickables => Reader.Clickables;

    /// <summary>Nobody looks while it is pressed.</summary>
    public void ClickUnseen(Node node) => ClickUnseen(node.ToWorld(node.Size / 2));

    /// <inheritdoc cref="ClickUnseen(Node)"/>
    public void ClickUnseen(Vector2 point)
    {
        Game.Pointer.Press(point);
        StepUnseen();
        Game.Pointer.Release(point);
        StepUnseen();
    }

    public void Drag(Node from, Node to) => Drag(from, to, Step);

    /// <summary>Nobody looks while it is on its way.</summary>
    public void DragUnseen(Node from, Node to) => Drag(from, to, StepUnseen);

    private void Drag(Node from, Node to, Action<int> step)
    {
        var (start, end) = (from.ToWorld(from.Size / 2), to.ToWorld(to.Size / 2));
        Game.Pointer.Press(start);
        for (var i = 1; i <= 8; i++)
        {
            Game.Pointer.MoveTo(Vector2.Lerp(start, end, i / 8f));
            step(1);
        }

        Game.Pointer.Release(end);
        step(1);
    }

    public void Type(string text)
    {
        Game.Focus.Current?.Type(text);
        Step();
    }

    public void Press(Key key)
    {
        Game.Keyboard.Press(key);
        Game.Focus.Current?.Press(key);
        Step();
        Game.Keyboard.Release(key);
        Step();
    }

    /// <inheritdoc cref="ScreenReader.Texts"/>
    public IEnumerable<string> Texts => Reader.Texts;

    /// <summary>The screen as it is, with every picture loaded.</summary>
    public SKImage TakePicture()
    {
        var store = Sprites.Store;
        var wasSynchronous = store.Synchronous;
        store.Synchronous = true;
        try
        {
            LoadQueue.Shared.WaitForAll();
            Game.Draw(surface.Canvas);
            LoadQueue.Shared.WaitForAll();
            Game.Draw(surface.Canvas);
        }
        finally
        {
            store.Synchronous = wasSynchronous;
        }

        return surface.Snapshot();
    }

    public void SavePng(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var picture = TakePicture();
        using var pixels = picture.PeekPixels();
        using var data = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, zLibLevel: 1)); // tests take hundreds: a little larger, much faster
        using var stream = File.Create(file);
        data!.SaveTo(stream);
    }

    public void Dispose()
    {
        Game.Dispose();
        surface.Dispose();
        ThrowFailure();
    }
}
