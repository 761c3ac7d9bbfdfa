using System.Collections.Concurrent;
using MorvelUtils.Log;
using SkiaSharp;

namespace Vorn.Engine.Pictures;

/// <summary>Where the pixels of a sprite come from: a file, and of it a box or a group when not all of it is meant.</summary>
internal sealed record SpriteSource(string File, string? Group, SvgHeader Header, bool IsWhole);

/// <summary>All pictures below one folder, by folder and name.</summary>
public sealed class SpriteStore(string folder, PixelCache? cache, LoadQueue queue)
{
    private const string StandInEnding = ".webp";

    private readonly ConcurrentDictionary<(string Folder, string Name, string? Part), Sprite> sprites = new();

    /// <summary>Pixels of the window for one unit of the reference surface.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Draws wait for their pixels. For tests and tools that save one frame as a picture.</summary>
    public bool Synchronous { get; set; }

    /// <param name="part">The id of a rectangle inside the picture, to get what it frames, or of a group, to get only that.</param>
    public Sprite Get(string atlas, string name, string? part = null)
    {
        return sprites.TryGetValue((atlas, name, part), out var known)
            ? known
            : sprites.GetOrAdd((atlas, name, part), key => Open(key.Folder, key.Name, key.Part));
    }

    public bool Has(string atlas, string name) => File.Exists(FileOf(atlas, name));

    /// <summary>All of a folder, as <see cref="Sprite.Forget"/>.</summary>
    public void Forget(string atlas)
    {
        foreach (var (_, sprite) in sprites.Where(known => known.Key.Folder == atlas))
            sprite.Forget();
    }

    internal void Load(Sprite sprite, SKSizeI size) => queue.Add(() => LoadNow(sprite, size));

    internal SKImage? LoadNow(Sprite sprite, SKSizeI size)
    {
        if (sprite.Source is not { } source)
            return null;
        try
        {
            var bytes = File.ReadAllBytes(source.File);
            var key = PixelCache.Key(bytes, $"{source.Header.Box} {source.Group} {size.Width}x{size.Height}");
            var image = cache?.Read(key);
            if (image is null)
            {
                ShowStandIn(sprite, source);
                image = Rasteriser.Draw(System.Text.Encoding.UTF8.GetString(bytes), source.Header.Box, source.Group, size.Width, size.Height);
                cache?.Write(key, image);
            }

            sprite.Add(image);
            return image;
        }
        catch (Exception e) // a broken picture makes its reader throw whatever it stumbles over
        {
            Report(source.File, e);
            sprite.Fail();
            return null;
        }
    }

    /// <summary>
    /// Reading the first SVG takes a second or two. The picture that greets the player comes with pixels as well, for so long.
    /// </summary>
    private static void ShowStandIn(Sprite sprite, SpriteSource source)
    {
        var pixels = Path.ChangeExtension(source.File, StandInEnding);
        if (source.IsWhole && !sprite.IsReady && File.Exists(pixels) && SKImage.FromEncodedData(pixels) is { } image)
            sprite.Add(image.ToRasterImage(ensurePixelData: true));
    }

    private static void Report(string file, Exception e) => Log.Error($"Picture {file} cannot be drawn: {e.Message}");

    private string FileOf(string atlas, string name) => Path.Combine(folder, atlas, name + ".svg");

    private Sprite Open(string atlas, string name, string? part)
    {
        var file = FileOf(atlas, name);
        try
        {
            if (!File.Exists(file))
            {
                Log.Error($"Picture {file} is missing");
                return new Sprite(this, name, null);
            }

            var text = File.ReadAllText(file);
            var header = SvgHeader.Read(text, part);
            var isBox = part is null || text.Contains($"<rect id=\"{part}\"", StringComparison.Ordinal);
            return new Sprite(this, name, new SpriteSource(file, isBox ? null : part, header, part is null));
        }
        catch (Exception e) when (e is IOException or FormatException or UnauthorizedAccessException)
        {
            Report(file, e);
            return new Sprite(this, name, null);
        }
    }
}
