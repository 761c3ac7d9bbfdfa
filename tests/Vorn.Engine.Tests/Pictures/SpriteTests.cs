/*
 * Tests sprites, their store and the pixel cache, mostly with small svg files in a temporary
 * folder. The constructor puts a red and blue flag there, Open makes a fresh store over the
 * folder, and Draw renders a sprite into a bitmap whose pixels are then compared. Stores share the
 * queue and the cache folder, so what one has written to disk meets the next. With an asynchronous
 * store the order matters: draw or prepare to ask for pixels, wait for the queue, then look.
 */
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Engine.Pictures;
using Xunit;

namespace Vorn.Engine.Tests.Pictures;

public sealed class SpriteTests : IDisposable
{
    /// <summary>
    /// 40 by 20 units with the edge between red and blue at x 20. The face-box paints nothing; it
    /// only marks 10 by 10 units inside the blue half.
    /// </summary>
    private const string RedLeftHalf = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20">
          <g id="left"><rect width="20" height="20" fill="#ff0000"/></g>
          <g id="right"><rect x="20" width="20" height="20" fill="#0000ff"/></g>
          <rect id="face-box" x="20" y="0" width="10" height="10" fill="none"/>
        </svg>
        """;

    private readonly string folder = Directory.CreateTempSubdirectory("sprites").FullName;
    private readonly LoadQueue queue = new(2);

    public SpriteTests()
    {
        // Put does not create folders, so this has to come first.
        Directory.CreateDirectory(Path.Combine(folder, "art", "ui"));
        Put("flag", RedLeftHalf);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_picture_has_its_size_at_once_and_its_pixels_after_loading()
    {
        var sprite = Open(synchronous: false).Get("ui", "flag");
        Assert.Equal(new SKSize(40, 20), sprite.Size);

        // Nothing is loaded yet, so this draw leaves the bitmap transparent; it is also what asks
        // for the pixels.
        Assert.Equal(SKColors.Empty, Draw(sprite, 40, 20).GetPixel(5, 5));
        queue.WaitForAll();

        Assert.True(sprite.IsReady);
        using var drawn = Draw(sprite, 40, 20);
        // Pixels 19 and 20 lie on either side of the edge, so a shift or blur by one pixel would
        // show.
        Assert.Equal(SKColors.Red, drawn.GetPixel(19, 5));
        Assert.Equal(SKColors.Blue, drawn.GetPixel(20, 5));
    }

    /// <summary>Else the title changes under the eyes of new players.</summary>
    [Fact]
    public void What_is_shown_until_a_picture_is_drawn_looks_like_it()
    {
        var files = Directory.GetFiles(Artifacts.Art, "*.webp", SearchOption.AllDirectories);
        Assert.NotEmpty(files);
        foreach (var file in files)
        {
            using var standIn = SKBitmap.Decode(file);
            var store = new SpriteStore(Artifacts.Art, null, queue) { Synchronous = true };
            // Drawn at the size of the webp, so that the pixels of both can be compared one by
            // one.
            using var drawn = Draw(store.Get(Path.GetFileName(Path.GetDirectoryName(file)!), Path.GetFileNameWithoutExtension(file)), standIn.Width, standIn.Height);
            // The differences of red, green and blue are added for each pixel, up to 765, and
            // averaged over the picture.
            var difference = standIn.Pixels.Zip(drawn.Pixels, static (a, b) => Math.Abs(a.Red - b.Red) + Math.Abs(a.Green - b.Green) + Math.Abs(a.Blue - b.Blue)).Average();
            Assert.InRange(difference, 0, 9);
        }
    }

    [Fact]
    public void A_picture_that_comes_with_pixels_shows_them_first()
    {
        // Lime occurs nowhere in the flag, so it tells the pixels of the webp from those drawn
        // from the svg.
        using (var green = new SKBitmap(8, 4))
        {
            green.Erase(SKColors.Lime);
            File.WriteAllBytes(Path.Combine(folder, "art", "ui", "flag.webp"), green.Encode(SKEncodedImageFormat.Webp, 100).ToArray());
        }

        var store = Open(synchronous: false);
        var (whole, part) = (store.Get("ui", "flag"), store.Get("ui", "flag", "face-box"));
        whole.Prepare(new SKSize(40, 20));
        part.Prepare(new SKSize(10, 10));
        queue.WaitForAll();

        using var drawn = Draw(whole, 40, 20);
        Assert.Equal(SKColors.Red, drawn.GetPixel(5, 5)); // its own have come meanwhile
        // At 8 by 4 the webp is large enough, so it is still used although sharper pixels are
        // there.
        using var small = Draw(whole, 8, 4);
        Assert.Equal(SKColors.Lime, small.GetPixel(1, 1));
        // The webp shows the whole flag, so a part must not take its pixels from it.
        using var face = Draw(part, 8, 4);
        Assert.Equal(SKColors.Blue, face.GetPixel(1, 1));
    }

    [Theory]
    [InlineData("face-box", 10, 10, 0xff0000ff, 0xff0000ff)] // what the box frames
    [InlineData("left", 40, 20, 0xffff0000, 0x00000000)] // one group alone, where it stands in the whole
    public void A_part_of_a_picture_is_a_picture(string part, int width, int height, uint left, uint right)
    {
        var sprite = Open().Get("ui", "flag", part);

        Assert.Equal(new SKSize(width, height), sprite.Size);
        // The target is 40 by 20 for both cases: the box of 10 by 10 is stretched over it and is
        // blue at both ends, while the group leaves the right half transparent.
        using var drawn = Draw(sprite, 40, 20);
        Assert.Equal(new SKColor(left), drawn.GetPixel(2, 10));
        Assert.Equal(new SKColor(right), drawn.GetPixel(37, 10));
    }

    [Fact]
    public void A_size_that_stays_gets_pixels_of_its_own()
    {
        var sprite = Open(synchronous: false).Get("ui", "flag");
        // Loads pixels for 8 by 4 only, which the next draw has to enlarge tenfold.
        Draw(sprite, 8, 4).Dispose();
        queue.WaitForAll();
        Assert.NotEqual(SKColors.Blue, Draw(sprite, 80, 40).GetPixel(40, 20)); // enlarged, so the edge is soft

        foreach (var width in (int[])[240, 200, 160, 120, 80, 240]) // more sizes than are kept, and the first one again
        {
            // One draw at a new size is not enough; the size has to stay for some frames before
            // pixels are made for it.
            for (var frame = 0; frame < 8; frame++)
                Draw(sprite, width, width / 2).Dispose();
            queue.WaitForAll();

            using var sharp = Draw(sprite, width, width / 2);
            // The edge lies at half the width, at 240 between pixels 119 and 120. It is this sharp
            // only when the pixels fit the size.
            Assert.Equal(SKColors.Red, sharp.GetPixel(width / 2 - 1, 20));
            Assert.Equal(SKColors.Blue, sharp.GetPixel(width / 2, 20));
        }
    }

    [Fact]
    public void A_forgotten_picture_comes_back_when_it_is_wanted_again()
    {
        var sprite = Open(synchronous: false).Get("ui", "flag");
        for (var round = 0; round < 2; round++)
        {
            sprite.Prepare(new SKSize(20, 10));
            queue.WaitForAll();
            Assert.Equal((true, false), (sprite.IsReadyFor(new SKSize(20, 10)), sprite.IsReadyFor(new SKSize(40, 20))));

            // Asks for a larger size and forgets the sprite without waiting, so a load may still
            // be under way. The second round shows that Prepare works again after that.
            Draw(sprite, 40, 20).Dispose();
            sprite.Forget();
            Assert.False(sprite.IsReady);
        }

        // This time drawing alone, without Prepare, has to bring it back.
        Draw(sprite, 40, 20).Dispose();
        queue.WaitForAll();
        Assert.Equal(SKColors.Red, Draw(sprite, 40, 20).GetPixel(19, 5));
    }

    [Fact]
    public void One_that_grows_and_shrinks_makes_do_with_pixels_that_are_large_enough()
    {
        var sprite = Open(synchronous: false).Get("ui", "flag");
        sprite.Prepare(new SKSize(80, 40));
        queue.WaitForAll();
        using var bitmap = new SKBitmap(Rasteriser.Info(120, 60));
        using var canvas = new SKCanvas(bitmap);
        // 60 by 30 can be drawn from the 80 by 40 already there, so no pixels of that size are
        // made and IsReadyFor stays false. 120 by 60 is larger than what is there and gets its
        // own.
        foreach (var (width, isKept) in ((int, bool)[])[(60, false), (120, true)])
        {
            for (var frame = 0; frame < 8; frame++)
                sprite.Draw(canvas, SKRect.Create(width, width / 2), isMoving: true);
            queue.WaitForAll();
            Assert.Equal(isKept, sprite.IsReadyFor(new SKSize(width, width / 2)));
        }
    }

    [Fact]
    public void Insets_keep_their_size_while_the_middle_stretches()
    {
        // The insets are read from the comment inside the svg. They match the red border, so red
        // marks what must keep its size and blue what stretches.
        Put("panel", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 20">
              <!-- 9-slice: left 10, top 4, right 10, bottom 4. A panel -->
              <rect width="30" height="20" fill="#ff0000"/><rect x="10" y="4" width="10" height="12" fill="#0000ff"/>
            </svg>
            """);
        // The same picture; only the words in its comment change how it is stretched.
        Put("pill", File.ReadAllText(Path.Combine(folder, "art", "ui", "panel.svg")).Replace("A panel", "A pill; stretch sideways only"));

        // At scale 2 the insets of 10 and 4 units are 20 and 8 pixels, so the samples lie two
        // pixels before and behind each edge.
        using var panel = Draw(Open().Get("ui", "panel"), 100, 40, scale: 2);
        Assert.Equal(SKColors.Red, panel.GetPixel(18, 40)); // 10 units at both sides, 4 above
        Assert.Equal(SKColors.Blue, panel.GetPixel(22, 40));
        Assert.Equal(SKColors.Red, panel.GetPixel(100, 6));
        Assert.Equal(SKColors.Blue, panel.GetPixel(100, 10));

        using var pill = Draw(Open().Get("ui", "pill"), 100, 40);
        // Height 40 is twice the picture's 20, so the ends grow from 10 to 20 pixels.
        Assert.Equal(SKColors.Red, pill.GetPixel(18, 20)); // twice as high, so its ends are twice as wide
        Assert.Equal(SKColors.Blue, pill.GetPixel(22, 20));
    }

    [Theory]
    [InlineData("nowhere", null)]
    [InlineData("text", "no picture at all")]
    [InlineData("torn", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20"><rect wid""")]
    public void A_missing_or_broken_picture_shows_a_placeholder(string name, string? content)
    {
        if (content is not null)
            Put(name, content);
        using var capture = LogCapture.Start();
        var sprite = Open().Get("ui", name);

        // Drawn here and once more below, yet a single log line is expected.
        Draw(sprite, 40, 20).Dispose();

        Assert.True(sprite.IsMissing);
        using var drawn = Draw(sprite, 40, 20);
        Assert.Equal(255, drawn.GetPixel(20, 3).Alpha);
        Assert.Contains($"{name}.svg", Assert.Single(capture.Lines).Line);
    }

    [Fact]
    public void A_picture_from_elsewhere_is_drawn_like_any_other()
    {
        using var bitmap = new SKBitmap(Rasteriser.Info(10, 10));
        bitmap.Erase(SKColors.Lime);
        var sprite = new Sprite("notice", SKImage.FromBitmap(bitmap));

        Assert.Equal((new SKSize(10, 10), true, false), (sprite.Size, sprite.IsReady, sprite.IsMissing));
        // The last pixel of the box: a square picture is stretched to fill it.
        Assert.Equal(SKColors.Lime, Draw(sprite, 40, 20).GetPixel(39, 19));
    }

    [Fact]
    public void The_cache_serves_an_unchanged_file_and_survives_damage()
    {
        // Leaves exactly one entry in the cache folder, which the next store, being new, can only
        // find on disk.
        Draw(Open().Get("ui", "flag"), 40, 20).Dispose();
        var entry = Assert.Single(Directory.GetFiles(Path.Combine(folder, "cache")));
        Assert.Equal(SKColors.Red, Draw(Open().Get("ui", "flag"), 40, 20).GetPixel(5, 5));

        var whole = File.ReadAllBytes(entry);
        for (var i = 0; i < whole.Length; i++)
        {
            // For each position the entry is tried with one bit flipped and cut off before that
            // byte; at 0 it is an empty file. The picture must come out right each time.
            byte[] wrong = [.. whole];
            wrong[i] ^= 0x10;
            foreach (var content in (byte[][])[wrong, whole[..i]])
            {
                // Written anew for each try, as drawing may have replaced the damaged entry.
                File.WriteAllBytes(entry, content);
                using var drawn = Draw(Open().Get("ui", "flag"), 40, 20);
                // The position is compared along with the colours only so that a failure names it.
                Assert.Equal((i, SKColors.Red, SKColors.Blue), (i, drawn.GetPixel(5, 5), drawn.GetPixel(35, 15)));
            }
        }

        // Same name but other content, so the old entry must not be served.
        Put("flag", RedLeftHalf.Replace("#ff0000", "#00ff00"));
        Assert.Equal(SKColors.Lime, Draw(Open().Get("ui", "flag"), 40, 20).GetPixel(5, 5));
    }

    [Fact]
    public void The_cache_leaves_the_last_room_on_the_disk_to_the_players_progress()
    {
        var free = 0L;
        // The lambda reads the variable, so each later assignment to free changes the room the
        // cache believes in.
        var cache = new PixelCache(Path.Combine(folder, "cache")) { FindRoom = _ => free };
        using var bitmap = new SKBitmap(Rasteriser.Info(10, 10));
        using var image = SKImage.FromBitmap(bitmap);
        // With no room nothing is written, and reading gives null instead of failing.
        cache.Write("a", image);
        Assert.Null(cache.Read("a"));

        free = 1L << 40;
        cache.Write("a", image);
        cache.RemoveOld();
        Assert.NotNull(cache.Read("a"));

        // With little room RemoveOld also drops an entry that was written just now.
        free = 1000;
        cache.RemoveOld();
        Assert.Null(cache.Read("a"));
    }

    /// <summary>
    /// Width and height are in units, the bitmap is larger by the scale. The caller owns the
    /// bitmap. On an asynchronous store this also asks for missing pixels.
    /// </summary>
    private static SKBitmap Draw(Sprite sprite, int width, int height, float scale = 1)
    {
        var bitmap = new SKBitmap(Rasteriser.Info((int)(width * scale), (int)(height * scale)));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(scale);
        sprite.Draw(canvas, SKRect.Create(width, height));
        return bitmap;
    }

    private void Put(string name, string svg) => File.WriteAllText(Path.Combine(folder, "art", "ui", name + ".svg"), svg);

    /// <summary>
    /// Store and cache are new at each call, so only the files and the queue carry over.
    /// Synchronous stores need no wait before looking.
    /// </summary>
    private SpriteStore Open(bool synchronous = true)
        => new(Path.Combine(folder, "art"), new PixelCache(Path.Combine(folder, "cache")), queue) { Synchronous = synchronous };
}
