/*
 * Looks for the content folder once, climbing from the program's own folder, and sends error texts
 * to standard error.
 */
namespace Vorn.Engine.Pictures;

internal static class MediaContent
{
    public static string Folder { get; } = Find();

    private static string Find()
    {
        for (var folder = AppContext.BaseDirectory; folder is not null; folder = Path.GetDirectoryName(folder))
        {
            if (Directory.Exists(Path.Combine(folder, "content", "art")))
                return Path.Combine(folder, "content");
        }

        // Nothing matched up to the root, so this path may not exist.
        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}

internal static class MediaLog
{
    public static void Error(string text) => Console.Error.WriteLine(text);
}
