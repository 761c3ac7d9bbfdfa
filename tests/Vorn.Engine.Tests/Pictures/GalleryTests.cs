/*
 * Draws each svg below the art folder into one grid and saves the page, then fails with the names
 * of those that are missing or not ready.
 */
using SkiaSharp;
using Vorn.Engine.Pictures;
using Xunit;

namespace Vorn.Engine.Tests.Pictures;

public sealed class GalleryTests
{
    /// <summary>One page with all of them, for the eye.</summary>
    [Fact]
    public void Every_picture_of_the_game_can_be_drawn()
    {
        const int columns = 40;
        const int cell = 64;
        var queue = new LoadQueue(Environment.ProcessorCount);
        var store = new SpriteStore(Artifacts.Art, PixelCache.Shared, queue);
        // A picture is asked for by its folder's name and its own. Ordinal order keeps the cells
        // the same under any language setting.
        var sprites = Directory.GetFiles(Artifacts.Art, "*.svg", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
            .Select(file => store.Get(Path.GetFileName(Path.GetDirectoryName(file)!), Path.GetFileNameWithoutExtension(file))).ToArray();
        var boxes = sprites.Select((sprite, i) => Fit(sprite.Size, SKRect.Create(i % columns * cell + 2, i / columns * cell + 2, cell - 4, cell - 4))).ToArray();

        // Rows are rounded up: 41 pictures give (41 + 39) / 40 = 2.
        using var page = new SKBitmap(Rasteriser.Info(columns * cell, (sprites.Length + columns - 1) / columns * cell));
        using var canvas = new SKCanvas(page);
        for (var pass = 0; pass < 2; pass++) // the first one only asks for them
        {
            canvas.Clear(new SKColor(0x4b, 0x36, 0x79));
            for (var i = 0; i < sprites.Length; i++)
                sprites[i].Draw(canvas, boxes[i]);
            queue.WaitForAll();
        }

        Artifacts.Save("pictures.png", page);
        Assert.Empty(sprites.Where(sprite => sprite.IsMissing || !sprite.IsReady).Select(sprite => sprite.Name));
    }

    /// <summary>
    /// The smaller ratio keeps the proportions: 40 by 20 in a cell of 60 by 60 is scaled by 1.5 to
    /// 60 by 30 and centred.
    /// </summary>
    private static SKRect Fit(SKSize size, SKRect cell)
    {
        var scale = Math.Min(cell.Width / size.Width, cell.Height / size.Height);
        return SKRect.Create(cell.MidX - size.Width * scale / 2, cell.MidY - size.Height * scale / 2, size.Width * scale, size.Height * scale);
    }
}
