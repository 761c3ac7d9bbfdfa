namespace MorvelUtils.Framework;

/// <summary>
/// Where everything lies that the game loads: data, pictures, puppets, sounds. The folder stands beside an installed
/// program and at the top of the source tree during development, so it is looked for from the program upwards, and
/// the working directory does not matter.
/// </summary>
public static class ContentFolder
{
    private const string Name = "content";

    public static string Root => field ??= FindFrom(AppContext.BaseDirectory);

    /// <summary>The full path of a file or folder of the content, for example <c>PathOf("art", "ui")</c>.</summary>
    public static string PathOf(params ReadOnlySpan<string> parts) => Path.Combine([Root, .. parts]);

    internal static string FindFrom(string start)
    {
        for (var folder = new DirectoryInfo(start); folder is not null; folder = folder.Parent)
        {
            var candidate = Path.Combine(folder.FullName, Name);
            if (Directory.Exists(Path.Combine(candidate, "data"))) // a folder called "content" alone may be anybody's
                return candidate;
        }

        throw new DirectoryNotFoundException($"The folder \"{Name}\" with the game's data was not found beside the program or above it ({start}).");
    }
}
