using System.Diagnostics;
using SkiaSharp;

namespace Vorn.Engine.Platform;

/// <summary>
/// Draws a frame into memory with all cores: it is recorded once, and each core then draws a band of it.
/// PERF: a frame full of light takes one core 25 ms, and eight of them 5. Quiet frames stay on one, where they are done as soon.
/// </summary>
public sealed class BandPainter : IDisposable
{
    // Light gathers in the middle of the screen: with more bands than cores, whoever has an easy one takes the next.
    private const int MostBands = 24;
    private const int LeastRows = 30;

    /// <summary>Milliseconds that a frame may take one core: a battlefield on which nobody acts takes more, so the first burst of light finds everybody awake.</summary>
    private const double Quiet = 2;

    /// <summary>Frames until quiet ones go back to one core: the soft edges of shapes differ a little, and must not flicker.</summary>
    private const int Patience = 120;

    private readonly SKPictureRecorder recorder = new();
    private readonly Crew crew;
    private SKSurface? whole;
    private SKSurface[] bands = [];
    private SKPicture? picture;
    private SKImageInfo info;
    private int rows;
    private int busyFrames;
    private int nextBand;

    public BandPainter() => crew = new Crew(DrawBands, MostBands);

    /// <param name="pixels">Where the frame is to be; they belong to the caller.</param>
    public void Resize(SKImageInfo info, nint pixels, int rowBytes)
    {
        Forget();
        this.info = info;
        whole = SKSurface.Create(info, pixels, rowBytes);
        var count = Environment.ProcessorCount < 2 ? 1 : Math.Clamp(info.Height / LeastRows, 1, MostBands);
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
        nextBand = 0;
        crew.Run();
        picture.Dispose();

        // What one core would have needed, seen from below: the bands wait for the longest of them.
        Judge(Stopwatch.GetElapsedTime(start).TotalMilliseconds * crew.Hands / 2);
    }

    private void Judge(double work) => busyFrames = work >= Quiet ? Patience : Math.Max(0, busyFrames - 1);

    private void DrawBands()
    {
        for (var band = Interlocked.Increment(ref nextBand) - 1; band < bands.Length; band = Interlocked.Increment(ref nextBand) - 1)
            DrawBand(band);
    }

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
        crew.Dispose();
        Forget();
        recorder.Dispose();
    }
}
