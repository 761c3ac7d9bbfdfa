using ClientDataContainer;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client;

namespace Runner.Simulation;

/// <summary>Brings the tables into memory for a run.</summary>
internal static class GameData
{
    /// <param name="options">"--data" names another folder with the tables, "--verbose" lets the log speak.</param>
    public static void Load(Options options)
    {
        Log.SetNeverExit(true);
        if (!options.Has("--verbose"))
            Log.Sink = new SilentLogSink();

        StringsTemplate.SetLanguageType(LanguageType.English); // monsters go by their localized names
        JsonLoader.Folder = options.Text("--data") ?? ContentFolder.PathOf("data"); // the servers of a run take the same
        JsonLoader.RefreshJsonData();
        foreach (var fault in JsonLoader.Faults)
            Console.Error.WriteLine($"{fault.Table}: {fault.Reason}");
    }

    private sealed class SilentLogSink : ILogSink
    {
        public void Write(LogLevel level, string line)
        {
        }

        public void Flush()
        {
        }
    }
}
