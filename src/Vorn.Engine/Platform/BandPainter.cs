using System.Diagnostics;
using SkiaSharp;

namespace Vorn.Engine.Platform;

/// <summary>
/// Draws a frame into memory with all cores: it is recorded once, and each core then draws a band of it.
/// PERF: a frame full of light takes one core 25 ms, and eight of them 5. Quiet frames stay on one, where they are done as soon.
/// </summary>
public sealed class BandPainter : IDisposable
{
    private const int MostBands = 8;
    private const int LeastRows = 60;

    /// <summary>Milliseconds that a frame may take one core.</summary>
    private const double Quiet = 5;

    /// <summary>Frames until quiet ones go back to one core: the soft edges of shapes differ a little, and must not flicker.</summary>
    private const int Patience = 120;

    private readonly SKPictureRecorder recorder = new();
    private readonly Action<int> drawBand;
    private SKSurface? whole;
    private SKSurface[] bands = [];
    private SKPicture? picture;
    private SKImageInfo info;
    private int rows;
    private int busyFrames;

    public BandPainter() => drawBand = DrawBand;

    /// <param name="pixels">Where the frame is to be; they belong to the caller.</param>
    public void Resize(SKImageInfo info, nint pixels, int rowBytes)
    {
        Forget();
        this.info = info;
        whole = SKSurface.Create(info, pixels, rowBytes);
        var count = Math.Clamp(Math.Min(Environment.ProcessorCount, info.Height / LeastRows), 1, MostBands);
        rows = (info.Height + count - 1) / count;
        bands = new SKSurface[count];
        for (var i = 0; i < count; i++)
            bands[i] = SKSurface.Create(info.WithSize(info.Width, Math.Min(rows, info.Height - i * rows)), pixels + i * rows * rowBytes, rowBytes);
    }

    public void Draw(Action<SKCanvas> draw)
    {
        var start = Stopwatch.GetTimestamp();
        if (busyFrames == 0 || bands.Length < 2)
        {
            draw(whole!.Canvas);
            whole.Canvas.Flush();
            Judge(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            return;
        }

        draw(recorder.BeginRecording(SKRect.Create(info.Width, info.Height), useRTree: true));
        picture = recorder.EndRecording();
        start = Stopwatch.GetTimestamp();
        Parallel.For(0, bands.Length, drawBand);
        picture.Dispose();

        // What one core would have needed, seen from below: the bands wait for the longest of them.
        Judge(Stopwatch.GetElapsedTime(start).TotalMilliseconds * bands.Length / 2);
    }

    private void Judge(double work) => busyFrames = work >= Quiet ? Patience : Math.Max(0, busyFrames - 1);

    private void DrawBand(int index)
    {
        var canvas = bands[index].Canvas;
        canvas.Save();
        canvas.Translate(0, -index * rows);
        canvas.DrawPicture(picture);
        canvas.Restore();
        canvas.Flush();
    }

    private void Forget()
    {
        whole?.Dispose();
        foreach (var band in bands)
            band.Dispose();
    }

    public void Dispose()
    {
        Forget();
        recorder.Dispose();
    }
}
