/*
 * Steps particle emitters by hand and judges them by the pixels they draw, with no window and no
 * clock. The first two tests go through LightAt, which draws an emitter on black and gives back
 * the brightness of one pixel. The third steps six styles for a second each and saves them side by
 * side on one page. What is seen follows from the Burst, Rate and Step calls made before, so their
 * order is part of each test.
 */
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Engine.Particles;
using Vorn.Engine.Pictures;
using Xunit;

namespace Vorn.Engine.Tests.Particles;

public sealed class ParticleTests
{
    private readonly EffectAtlas atlas = new(Artifacts.Art, PixelCache.Shared, null);

    [Fact]
    public void Particles_fly_fade_and_make_room()
    {
        // Round numbers make the places easy to foresee: after 0.5 seconds at speed 100 a particle
        // is at x 50, and being 20 wide it leaves x 10 dark.
        var style = new ParticleStyle { Pictures = ["light"], Speed = 100, Direction = 0, Life = 1, Size = 20, Growth = 1, FadeIn = 0, EndColour = SKColors.White };
        var emitter = new ParticleEmitter(style, capacity: 4, atlas);
        Assert.Equal(0, LightAt(emitter, 50));

        // More are asked for than the capacity of 4.
        emitter.Burst(10);
        emitter.Step(0.5f);
        Assert.True(LightAt(emitter, 50) > 200);
        Assert.Equal(0, LightAt(emitter, 10));

        // 0.5 and 0.6 seconds make 1.1, which is past the life of 1.
        emitter.Step(0.6f);
        emitter.Step(0.1f);
        Assert.True(emitter.IsEmpty);
        // Ten a second for 0.1 seconds makes one new particle due, still close to the origin.
        emitter.Rate = 10;
        emitter.Step(0.1f);
        Assert.True(LightAt(emitter, 10) > 200); // beside the dead ones
    }

    [Fact]
    public void An_unknown_picture_is_a_log_line_and_a_placeholder()
    {
        // Started before the emitter exists, so a line logged while making, stepping or drawing it
        // is counted.
        using var capture = LogCapture.Start();
        var emitter = new ParticleEmitter(new ParticleStyle { Pictures = ["nothing"], Speed = 0, FadeIn = 0 }, 4, atlas);
        emitter.Burst(1);
        emitter.Step(0.01f);
        Assert.True(LightAt(emitter, 0) > 200);
        Assert.Contains("nothing.svg", Assert.Single(capture.Lines).Line);
    }

    [Fact]
    public void Different_kinds_for_the_eye()
    {
        (string Name, ParticleStyle Style)[] kinds =
        [
            ("sparks", new() { Pictures = ["twinkle", "light"], Colour = new(0xff, 0xd0, 0x60), EndColour = new(0xff, 0x50, 0x20, 0), Speed = new(80, 260), Gravity = 300, Glows = true, Size = new(10, 34) }),
            ("smoke", new() { Pictures = ["smoke-puff"], Direction = new(240, 300), Speed = new(20, 60), Growth = 2, Life = new(0.8f, 1.4f), Size = new(24, 44), Area = new(60, 10), Spin = new(-40, 40) }),
            ("hearts", new() { Pictures = ["heart"], Direction = new(250, 290), Speed = new(40, 90), Growth = 1, Life = 1.2f, Size = new(14, 26), Area = new(80, 30) }),
            ("leaves", new() { Pictures = ["leaf", "feather"], Speed = new(40, 120), Drag = 1, Gravity = 40, Growth = 0.8f, Life = 1.5f, Spin = new(-180, 180), Angle = new(0, 360) }),
            ("aura", new() { Pictures = ["light"], Colour = new(0x60, 0xa0, 0xff), EndColour = new(0x80, 0x40, 0xff, 0), Direction = 270, Speed = new(40, 90), Area = new(110, 24), Glows = true, Size = new(20, 40), Life = new(0.6f, 1.1f) }),
            ("ice", new() { Pictures = ["ice-shard", "twinkle"], Speed = new(60, 200), Drag = 2, Angle = new(0, 360), Glows = false, Size = new(12, 30) }),
        ];
        using var page = new SKBitmap(kinds.Length * 220, 220);
        using var canvas = new SKCanvas(page);
        using var font = new SKFont(SKTypeface.Default, 13);
        using var ink = new SKPaint { Color = SKColors.White };
        canvas.Clear(new SKColor(0x2a, 0x21, 0x40));
        for (var i = 0; i < kinds.Length; i++)
        {
            // Forty a second for 60 steps of 1/60 makes about 40 particles, which stays below the
            // capacity of 60.
            var emitter = new ParticleEmitter(kinds[i].Style, 60, atlas) { Rate = 40 };
            for (var frame = 0; frame < 60; frame++)
                emitter.Step(1 / 60f);
            canvas.Save();
            canvas.Translate(i * 220 + 110, 130);
            emitter.Draw(canvas);
            canvas.Restore();
            // Looks down the middle of the column, and before the name is written, so that only
            // particles can differ from the background.
            Assert.Contains(Enumerable.Range(0, 220), y => page.GetPixel(i * 220 + 110, y) != page.GetPixel(0, 0));
            canvas.DrawText(kinds[i].Name, i * 220 + 8, 18, SKTextAlign.Left, font, ink);
        }

        Artifacts.Save("particles.png", page);
    }

    /// <summary>
    /// The emitter's origin lies at the left edge, half way down, so x is the distance flown to the
    /// right and must stay below 120. Nothing drawn gives 0.
    /// </summary>
    private static int LightAt(ParticleEmitter emitter, int x)
    {
        using var bitmap = new SKBitmap(Rasteriser.Info(120, 40));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Black);
        canvas.Translate(0, 20);
        emitter.Draw(canvas);
        return bitmap.GetPixel(x, 20).Red;
    }
}
