using System.Diagnostics;
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Engine;
using Vorn.Engine.Platform;
using Vorn.Engine.Testing;

namespace Runner;

/// <summary>The client without a window, drawn in memory as on a machine without a graphics card. Knows how long each frame takes.</summary>
internal sealed class TimedScreen : IDisposable
{
    private const float FrameSeconds = 1f / 60;

    private readonly SKBitmap pixels;
    private readonly BandPainter painter = new();

    public TimedScreen(int width, int height)
    {
        pixels = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque));
        painter.Resize(pixels.Info, pixels.GetPixels(), pixels.RowBytes);
        Game.Resize(width, height);
        Game.Pumping += JinterCoroutineManager.UpdateCoroutine;
        Reader = new ScreenReader(Game);
    }

    public Game Game { get; } = new(new FrameClocks());

    public ScreenReader Reader { get; }

    /// <returns>In milliseconds.</returns>
    public double Step()
    {
        var start = Stopwatch.GetTimestamp();
        Game.Step(FrameSeconds);
        painter.Draw(Game.Draw);
        Game.EndFrame();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Nobody looks.</summary>
    public void StepUnseen()
    {
        Game.Step(FrameSeconds);
        Game.EndFrame();
    }

    public void StepUntil(Func<bool> holds, string what)
    {
        var start = Stopwatch.GetTimestamp();
        while (!holds())
        {
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > 30)
                throw new TimeoutException($"{what} has not come; on the screen is: {string.Join(" | ", Reader.Texts)}");
            Step();
            Thread.Sleep(1); // the servers need real time
        }
    }

    /// <summary>As soon as there is something of this name.</summary>
    public void Click(string name)
    {
        StepUntil(() => !JinterUIManager.IsLoading() && Reader.Clickables.Contains(Reader.Find(name)!), name);
        Click(Reader.Find(name)!);
    }

    /// <returns>How long the frame takes that answers it.</returns>
    public double Click(Node node)
    {
        var point = node.ToWorld(node.Size / 2);
        Game.Pointer.Press(point);
        Step();
        Game.Pointer.Release(point);
        return Step();
    }

    public void Dispose()
    {
        Game.Dispose();
        painter.Dispose();
        pixels.Dispose();
    }
}
