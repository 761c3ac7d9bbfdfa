/*
 * Climbs from the folder of the running tests to the one that holds Vorn.slnx, and from there
 * gives the art and sound folders and saves pictures as PNG.
 */
using SkiaSharp;

namespace Vorn.Engine.Tests;

/// <summary>Pictures that the tests leave for people to look at.</summary>
internal static class Artifacts
{
    private static readonly string SourceTree = FindSourceTree();

    public static string Art => Path.Combine(SourceTree, "content", "art");

    public static string Sounds => Path.Combine(SourceTree, "content", "sounds");

    public static void Save(string name, SKBitmap bitmap)
    {
        // Does nothing if the folder exists; a picture of the same name is overwritten.
        var folder = Directory.CreateDirectory(Path.Combine(SourceTree, "artifacts"));
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(Path.Combine(folder.FullName, name));
        png.SaveTo(file);
    }

    private static string FindSourceTree()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        // Above the root of the drive Parent is null, which ends the search with an exception.
        while (!File.Exists(Path.Combine(folder.FullName, "Vorn.slnx")))
            folder = folder.Parent ?? throw new DirectoryNotFoundException("The tests run outside their source tree");
        return folder.FullName;
    }
}
