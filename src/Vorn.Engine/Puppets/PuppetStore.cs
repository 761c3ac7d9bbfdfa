using MorvelUtils.Framework;
using MorvelUtils.Log;
using Vorn.Engine.Pictures;

namespace Vorn.Engine.Puppets;

/// <summary>All figures and motions below one folder.</summary>
public sealed class PuppetStore(string folder, PixelCache? cache, LoadQueue queue)
{
    public const string DefaultSkin = "default";

    private static readonly Lazy<PuppetStore> LazyGame = new(static () => new PuppetStore(ContentFolder.PathOf("art"), PixelCache.Shared, LoadQueue.Shared));

    private readonly Dictionary<(string Name, string Skin), PuppetFigure?> figures = [];
    private readonly Lazy<MotionLibrary> motions = new(() => new MotionLibrary(Path.Combine(folder, "animations")));

    /// <summary>The puppets of the game.</summary>
    public static PuppetStore Game => LazyGame.Value;

    public MotionLibrary Motions => motions.Value;

    /// <summary>Draws wait for their pixels. For tests and tools that save one frame as a picture.</summary>
    public bool Synchronous { get; set; }

    /// <summary>Reads the motions in the background, so that the first screen with a puppet opens without a hitch.</summary>
    public static void Prepare() => LoadQueue.Shared.Add(static () => _ = Game.Motions);

    internal PixelCache? Cache => cache;

    internal LoadQueue Queue => queue;

    public bool HasSkin(string figure, string skin) => File.Exists(FileOf(figure, skin));

    /// <summary>Null when there is no such figure or its file is broken; that is logged once.</summary>
    internal PuppetFigure? Get(string name, string skin)
    {
        if (figures.TryGetValue((name, skin), out var known))
            return known;
        var file = FileOf(name, skin);
        PuppetFigure? figure = null;
        try
        {
            figure = new PuppetFigure(this, name, file, PuppetRig.Parse(File.ReadAllText(file), part => Motions.GripOf(name, part)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException)
        {
            Report(file, e);
        }

        figures.Add((name, skin), figure);
        return figure;
    }

    internal static void Report(string file, Exception e) => Log.Error($"Puppet {file} cannot be shown: {e.Message}");

    private string FileOf(string name, string skin)
        => Path.Combine(folder, "characters", skin == DefaultSkin ? $"{name}.svg" : $"{name}.{skin}.svg");
}
