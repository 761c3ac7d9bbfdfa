using MorvelUtils.Framework;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Engine.Pictures;

namespace Vorn.Engine.Particles;

/// <summary>All battle effects and states small and side by side in one picture, so that any mixture of them is drawn in one go.</summary>
public sealed class EffectAtlas
{
    /// <summary>Pixels of one picture: particles are smaller, and larger effects are soft anyway.</summary>
    internal const int Cell = 128;

    private const int Step = Cell + 2;

    private static readonly Lazy<EffectAtlas> LazyGame = new(static () => new EffectAtlas(ContentFolder.PathOf("art"), PixelCache.Shared, LoadQueue.Shared));

    private readonly string[] files;
    private readonly Dictionary<string, int> indexes = new(StringComparer.Ordinal);
    private readonly int columns;
    private volatile SKImage? image;

    /// <param name="queue">Null loads at once instead of in the background.</param>
    public EffectAtlas(string art, PixelCache? cache, LoadQueue? queue)
    {
        files = [.. FilesOf(art, "effects"), .. FilesOf(art, "status")];
        for (var i = 0; i < files.Length; i++)
        {
            var group = Path.GetFileName(Path.GetDirectoryName(files[i]));
            indexes[(group == "effects" ? "" : group + "/") + Path.GetFileNameWithoutExtension(files[i])] = i;
        }

        columns = (int)MathF.Ceiling(MathF.Sqrt(files.Length + 1));
        if (queue is null)
            Load(cache);
        else
            queue.Add(() => Load(cache));
    }

    public static EffectAtlas Game => LazyGame.Value;

    /// <summary>Null while it is loading.</summary>
    internal SKImage? Image => image;

    /// <summary>Where the picture lies ("spark", "status/Poison"); a missing one has a placeholder.</summary>
    internal SKRect Find(string name)
    {
        if (indexes.TryGetValue(name, out var index))
            return PlaceOf(index);
        Log.Error($"There is no picture {name}.svg among the effects");
        return PlaceOf(files.Length);
    }

    private static IEnumerable<string> FilesOf(string art, string group)
    {
        var folder = Path.Combine(art, group);
        return Directory.Exists(folder) ? Directory.GetFiles(folder, "*.svg").Order(StringComparer.Ordinal) : [];
    }

    private SKRect PlaceOf(int index) => SKRect.Create(index % columns * Step + 1, index / columns * Step + 1, Cell, Cell);

    private void Load(PixelCache? cache)
    {
        var sources = files.Select(File.ReadAllText).ToArray();
        var key = PixelCache.Key(System.Text.Encoding.UTF8.GetBytes(string.Concat(sources)), $"particles {Cell}");
        if (cache?.Read(key) is { } stored)
        {
            image = stored;
            return;
        }

        using var surface = SKSurface.Create(Rasteriser.Info(columns * Step, columns * Step));
        surface.Canvas.Clear(SKColors.Transparent);
        using var placeholder = new SKPaint { Color = new SKColor(0xff, 0x4f, 0xd8) };
        surface.Canvas.DrawRect(PlaceOf(files.Length), placeholder);
        for (var i = 0; i < files.Length; i++)
        {
            try
            {
                using var picture = Rasteriser.Draw(sources[i], SvgHeader.Read(sources[i], null).Box, null, Cell, Cell);
                surface.Canvas.DrawImage(picture, PlaceOf(i).Left, PlaceOf(i).Top, SKSamplingOptions.Default);
            }
            catch (Exception e) // a broken picture makes its reader throw whatever it stumbles over
            {
                Log.Error($"Picture {files[i]} cannot be drawn: {e.Message}");
                surface.Canvas.DrawRect(PlaceOf(i), placeholder);
            }
        }

        surface.Canvas.Flush();
        using var pixels = surface.PeekPixels();
        var drawn = SKImage.FromPixelCopy(pixels);
        cache?.Write(key, drawn);
        image = drawn;
    }
}
