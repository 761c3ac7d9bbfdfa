/*
 * Renders SVG files to PNG or WebP, either one file at a chosen scale or many on a sheet with
 * captions. Both ways go through Load, which reports a file it cannot draw and returns null, and
 * through Save, which picks the format by the file's ending. A single file that fails writes
 * nothing; a sheet is still saved without it. Both then give exit code 1.
 */
using System.Globalization;
using SkiaSharp;
using Svg.Skia;

namespace Runner;

/// <summary>Renders SVG files with the game's own renderer, for the scripts that draw them.</summary>
internal sealed class PictureVerb : IVerb
{
    /// <summary>
    /// Height in pixels of the strip below each cell that holds the name.
    /// </summary>
    private const int Caption = 16;

    public string Name => "picture";

    public string Help => "IN.svg OUT.png|OUT.webp [SCALE], or --sheet OUT.png CELL COLUMNS COLOUR IN.svg...";

    public int Run(string[] args)
    {
        // Has to be tried first, because the next pattern would take "--sheet" for an input file.
        if (args is ["--sheet", var sheet, var cell, var columns, var colour, .. var files])
            return DrawSheet(sheet, int.Parse(cell, CultureInfo.InvariantCulture), int.Parse(columns, CultureInfo.InvariantCulture), SKColor.Parse(colour), files);
        if (args is [var file, var png, ..])
            return DrawOne(file, png, args.Length > 2 ? float.Parse(args[2], CultureInfo.InvariantCulture) : 1);
        Console.Error.WriteLine($"Runner {Name} {Help}");
        return 2;
    }

    private static int DrawOne(string file, string png, float scale)
    {
        using var svg = new SKSvg();
        if (Load(svg, file) is not { } picture)
            return 1;
        var box = picture.CullRect;
        // Rounded up so that no edge is cut off: 10.3 wide at scale 2 is 20.6 and gets 21 pixels.
        using var surface = SKSurface.Create(new SKImageInfo((int)Math.Ceiling(box.Width * scale), (int)Math.Ceiling(box.Height * scale)));
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.Scale(scale);
        // The transform set last acts first, so the box's corner moves to the origin before
        // scaling.
        surface.Canvas.Translate(-box.Left, -box.Top);
        surface.Canvas.DrawPicture(picture);
        Save(surface, png);
        return 0;
    }

    /// <summary>Every picture fitted into a square cell, its name below. Files that cannot be drawn leave their cell empty.</summary>
    private static int DrawSheet(string png, int cell, int columns, SKColor ground, string[] files)
    {
        // Rounds up: 7 files in 3 columns give (7 + 2) / 3 = 3 rows.
        var rows = (files.Length + columns - 1) / columns;
        using var surface = SKSurface.Create(new SKImageInfo(cell * columns, (cell + Caption) * rows));
        using var font = new SKFont(SKTypeface.Default, 11);
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };
        var canvas = surface.Canvas;
        canvas.Clear(ground);
        var faults = 0;
        for (var i = 0; i < files.Length; i++)
        {
            using var svg = new SKSvg();
            if (Load(svg, files[i]) is not { } picture)
            {
                faults++;
                continue;
            }

            var box = picture.CullRect;
            // The tighter side decides. In a cell of 100, a picture of 200 by 50 gets the scale
            // 0.5, fills the width and is moved down 37.5 to the middle.
            var scale = Math.Min(cell / box.Width, cell / box.Height);
            var (x, y) = (i % columns * cell, i / columns * (cell + Caption));
            // Restoring afterwards lets the caption and the next cell use plain sheet coordinates.
            canvas.Save();
            canvas.Translate(x + (cell - box.Width * scale) / 2, y + (cell - box.Height * scale) / 2);
            canvas.Scale(scale);
            canvas.Translate(-box.Left, -box.Top);
            canvas.DrawPicture(picture);
            canvas.Restore();
            canvas.DrawText(Path.GetFileNameWithoutExtension(files[i]), x + 4, y + cell + 11, SKTextAlign.Left, font, white);
        }

        Save(surface, png);
        return faults > 0 ? 1 : 0;
    }

    /// <summary>
    /// The caller owns the SKSvg and keeps it open while drawing, because the picture belongs to
    /// it.
    /// </summary>
    private static SKPicture? Load(SKSvg svg, string file)
    {
        try
        {
            if (svg.Load(file) is { } picture)
                return picture;
            Console.Error.WriteLine($"{file}: no picture");
        }
        catch (Exception e) when (e is IOException or System.Xml.XmlException or FormatException)
        {
            Console.Error.WriteLine($"{file}: {e.Message}");
        }

        return null;
    }

    private static void Save(SKSurface surface, string png)
    {
        using var image = surface.Snapshot();
        // Only an ending in lower-case ".webp" gives WebP. The quality of 82 matters just there,
        // as PNG is lossless.
        using var data = image.Encode(png.EndsWith(".webp", StringComparison.Ordinal) ? SKEncodedImageFormat.Webp : SKEncodedImageFormat.Png, 82);
        File.WriteAllBytes(png, data.ToArray());
    }
}
