/*
 * Draws one picture twice through a BandPainter and compares the bytes, so that sharing a frame
 * among cores may leave no seam. The slow first frame has to come before the shared one.
 */
using SkiaSharp;
using Vorn.Engine.Platform;
using Xunit;

namespace Vorn.Engine.Tests.Platform;

public sealed class BandPainterTests
{
    [Fact]
    public void A_frame_looks_the_same_on_one_core_and_on_all()
    {
        using var painter = new BandPainter();
        using var screen = new SKBitmap(new SKImageInfo(500, 487, SKColorType.Bgra8888, SKAlphaType.Opaque));
        // The painter writes straight into the bitmap's memory.
        painter.Resize(screen.Info, screen.GetPixels(), screen.RowBytes);

        painter.Draw(canvas =>
        {
            Thread.Sleep(20); // so long that the next frame is shared out
            Draw(canvas);
        });
        var alone = screen.GetPixelSpan().ToArray();
        // Without this, a second frame that painted nothing would pass.
        screen.Erase(SKColors.Red);
        painter.Draw(Draw);

        // Guards against two blank frames: opaque black has only 0 and 255.
        Assert.Contains(alone, static part => part is > 0 and < 255);
        Assert.True(screen.GetPixelSpan().SequenceEqual(alone));
    }

    /// <summary>
    /// Text at broken positions and a clip make misplaced rows visible.
    /// </summary>
    private static void Draw(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = SKColors.Teal, IsAntialias = true };
        using var font = new SKFont(SKTypeface.Default, 41.3f);
        canvas.Clear(SKColors.Black);
        canvas.Save();
        canvas.ClipRect(new SKRect(20, 30, 480, 460));
        for (var i = 0; i < 14; i++)
            canvas.DrawText("Every row at its place", i * 7.3f, i * 36.7f, SKTextAlign.Left, font, paint);
        canvas.Restore();
    }
}
