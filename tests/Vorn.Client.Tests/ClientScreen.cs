using ClientDataContainer;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Vorn.Client.Framework;
using Vorn.Engine.Platform;
using Vorn.Engine.Testing;

// The client keeps one player, one language and one screen for the whole process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Vorn.Client.Tests;

/// <summary>
/// A client without a window, as on a first start: game data loaded, a data folder of its own, nothing open. An error that the
/// game logs fails the test, unless it was expected.
/// </summary>
public sealed class ClientScreen : ILogSink, IDisposable
{
    private static readonly Lazy<bool> Data = new(static () =>
    {
        Log.SetNeverExit(true);
        JsonLoader.InitializeJsonData();
        return true;
    });

    private readonly string folder = Directory.CreateTempSubdirectory("vorn").FullName;
    private readonly ILogSink usualLog = Log.Sink;

    // Servers come and go, also those of the test before. Whoever still looks for one that is gone may find another at its port.
    private readonly List<string> expectedErrors = ["Connection refused", "ConnectionReset", "Length is invalid! 127.0.0.1", "your nickname is "];

    public ClientScreen(string language = "English")
    {
        _ = Data.Value;
        Device.Current = new Device(folder);
        Device.Current.Preferences.SetString(ApplicationManager.DEVICE_LANGUAGE, language);
        JinterCoroutineManager.Reset();
        StartTroubles.Reset();
        StartOver.Run();
        Screen = new Headless();
        SetClock(new ScreenClock(Screen.Clocks));
        RandomGenerator.Restart(Chance.Seed);
        Screen.Game.Pumping += JinterCoroutineManager.UpdateCoroutine;
        ApplicationManager.Instance.SetLanguage();
        Log.Sink = this;
    }

    public Headless Screen { get; }

    /// <summary>The player's.</summary>
    public static void SetClock(TimeProvider clock) => TimeControl.Clock = ResourceCalculator.Clock = clock;

    /// <param name="part">Of the error's text.</param>
    public void ExpectError(string part) => expectedErrors.Add(part);

    void ILogSink.Write(LogLevel level, string line)
    {
        usualLog.Write(level, line);
        if (level >= LogLevel.Error && !expectedErrors.Exists(line.Contains))
            Screen.Fail(new InvalidOperationException("The game logged an error: " + line));
    }

    void ILogSink.Flush() => usualLog.Flush();

    /// <summary>Pictures for people to look at lie in the project's artifacts folder.</summary>
    public void SavePng(string name) => Screen.SavePng(Path.Combine(ContentFolder.Root, "..", "artifacts", name + ".png"));

    public void Dispose()
    {
        Log.Sink = usualLog;
        SetClock(TimeProvider.System);
        Directory.Delete(folder, recursive: true);
        Screen.Dispose();
    }
}
