namespace MorvelUtils.Framework;

/// <summary>Where the game keeps what belongs to the player of this computer.</summary>
public static class UserFolder
{
    public static string Path { get; } = System.IO.Path.Combine(Find(), "Vorn");

    private static string Find()
    {
        // The system names the folder only once it exists: a new account would otherwise keep its data wherever the game was started from.
        var folder = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return folder.Length > 0 ? folder : System.IO.Path.GetTempPath(); // an account without a home, as on a build server
    }
}
