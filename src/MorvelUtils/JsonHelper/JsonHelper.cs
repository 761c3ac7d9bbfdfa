using System.Text.Json;

namespace MorvelUtils.JsonHelper;

public static class JsonHelper
{
    /// <summary>A server cannot run on settings it could not read, so a failure ends the process.</summary>
    public static T? Load<T>(string path)
    {
        try
        {
            // Settings name their folders with backslashes, also where the system separates with another sign.
            return JsonSerializer.Deserialize<T>(File.ReadAllText(path.Replace('\\', Path.DirectorySeparatorChar)));
        }
        catch (Exception error)
        {
            Log.Log.ErrorAndExit($"{error} / path:{path}");
            return default;
        }
    }
}
