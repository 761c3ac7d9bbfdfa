using ClientDataContainer;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;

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
        foreach (var fault in GeneratedTemplateLoader.Reload(options.Text("--data") ?? ContentFolder.PathOf("data")))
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
