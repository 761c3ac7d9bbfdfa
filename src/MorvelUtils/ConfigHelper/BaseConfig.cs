namespace MorvelUtils.ConfigHelper;

/// <summary>Settings read from their file at first use. Every type has a file, and a loaded copy, of its own.</summary>
public abstract class BaseConfig<T> where T : class
{
    public const string DefaultConfigFileName = "config.json";
    public const string DefaultConfigFolder = ".\\";

    private static T? config;

    public static string ConfigFileName { get; set; } = DefaultConfigFileName;

    public static string Path { get; set; } = DefaultConfigFolder;

    public static string GetFilePath(string path, string name) => path + "\\" + name;

    public static void SetPath(string path) => Path = path;

    /// <summary>None only where the log never ends the process and the file could not be read.</summary>
    public static T? Get() => config ??= JsonHelper.JsonHelper.Load<T>(GetFilePath(Path, ConfigFileName));
}
