/*
 * Runs the client's speed tests in one go and prints each value beside its limit. Run measures
 * screens and battles at the normal size, then memory over many battles, then the larger window,
 * and at last the start of the real game as a process of its own. Watch plays the battles for both
 * the frame and the memory tests. Each result goes through Print, which notes a missed goal in
 * isMissed, and that alone decides between exit codes 0 and 1. The order in Run matters, since
 * later steps use what earlier ones leave in memory and in the folder.
 */
using System.Diagnostics;
using System.Globalization;
using ClientDataContainer;
using Vorn.Client;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;
using Vorn.Engine.Pictures;

namespace Runner;

/// <summary>The speed that a player feels on a machine without a graphics card, beside what it should be. Other work on the machine makes all of it slower.</summary>
internal sealed class BenchVerb : IVerb
{
    /// <summary>
    /// Sixty frames a second leave 16.7 ms for each.
    /// </summary>
    private const double FrameTime = 1000 / 60.0;
    private const int Starts = 3;

    /// <summary>About four hours of them.</summary>
    private const int BattlesOfAnEvening = 60;

    private bool isMissed;

    public string Name => "bench";

    public string Help => "all that a player feels of the game's speed, with its goals; ends with 1 when one is missed";

    public int Run(string[] args)
    {
        // Whatever follows the verb is taken for the name of a bench that doesn't exist, and
        // nothing is measured.
        if (args.Length > 0)
        {
            Console.Error.WriteLine($"There is no \"bench {args[0]}\"");
            return 2;
        }

        var home = Directory.CreateTempSubdirectory("vorn").FullName;
        Console.WriteLine($"{"",-52}{"is",8}{"at most",9}");
        // MeasureStart gives the parent folder to the game as XDG_DATA_HOME, so this name belongs
        // to what the started game can find there.
        var folder = Path.Combine(home, "Vorn");
        MeasureScreens(folder, (int)Game.SurfaceWidth, (int)Game.SurfaceHeight);
        MeasureEvening(); // now the pictures of all screens are in memory, and none yet for a larger window
        MeasureScreens(folder, 1920, 1080);
        MeasureStart(home);
        Directory.Delete(home, recursive: true);
        return isMissed ? 1 : 0;
    }

    private void MeasureScreens(string folder, int width, int height)
    {
        // The walk starts with the choices of a new player, so the one left by an earlier size has
        // to go.
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        var screens = new BenchScreensVerb().Measure(folder, width, height);
        var slowest = screens.MaxBy(static screen => screen.Value.Opening);
        Print($"{width}x{height}: a screen opens, ms ({slowest.Key})", slowest.Value.Opening, 50);
        slowest = screens.MaxBy(static screen => screen.Value.Frame);
        Print($"{width}x{height}: a screen's frame, ms ({slowest.Key})", slowest.Value.Frame, FrameTime);

        var battle = new ScreenTimes();
        using (var screen = new TimedScreen(width, height))
        {
            Watch(screen, 0, static _ => { }); // loads the pictures and lets the compiler finish
            // The same seed as the warm-up gives the same heroes, so their pictures are loaded by
            // now.
            Watch(screen, 0, battle.Add);
        }

        Print($"{width}x{height}: a battle's frame, ms", battle.Frame, FrameTime);
        // The skills are measured at the normal size only, so a wider window is done here.
        if (width > Game.SurfaceWidth)
            return;

        Print($"{width}x{height}: a frame of the heaviest skills, ms", BenchFieldVerb.Heaviest.Max(static skill => BenchFieldVerb.Measure(skill, TextWriter.Null)), FrameTime);
    }

    /// <summary>From the command to the lobby, for somebody who has played before.</summary>
    private void MeasureStart(string home)
    {
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") is null)
        {
            Console.WriteLine("The start is measured on Linux, with a screen");
            return;
        }

        // Each start overwrites this, so the last of the three is printed, after two that warm up
        // the machine's caches.
        var seconds = 0.0;
        for (var i = 0; i < Starts; i++)
        {
            var start = Stopwatch.GetTimestamp();
            using var game = Process.Start(new ProcessStartInfo("dotnet", Path.Combine(AppContext.BaseDirectory, "Vorn.Client.dll"))
            {
                Environment = { ["XDG_DATA_HOME"] = home }, RedirectStandardError = true,
            })!;
            // The game names this event on its error output, and the first line that holds the
            // name stops the clock.
            while (game.StandardError.ReadLine() is { } line && !line.Contains(nameof(AppsFlyerManager.EventType.Main_EnterMain), StringComparison.Ordinal))
            {
            }

            seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
            game.Kill();
            // The process has to be gone before the next start and before Run deletes the folder
            // it uses.
            game.WaitForExit();
        }

        Print("from the start to the lobby, s", seconds, 3);
    }

    private void MeasureEvening()
    {
        using var screen = new TimedScreen((int)Game.SurfaceWidth, (int)Game.SurfaceHeight);
        double early = 0;
        for (var battle = 1; battle <= BattlesOfAnEvening; battle++)
        {
            // The number of the battle is its seed, which brings other heroes, and so other
            // pictures, into memory each time.
            Watch(screen, battle, null);
            // Taken after battle 20 of 60. From 500 MB then to 540 at the end is a share of 1.08
            // and passes; 560 would be 1.12 and miss.
            if (battle == BattlesOfAnEvening / 3)
                early = MemoryInUse();
        }

        var late = MemoryInUse();
        Print("memory after an evening, MB", late, 640);
        Print("memory after an evening, share of that after an hour", late / early, 1.1);
    }

    /// <summary>With that of the pictures, which the collector doesn't know.</summary>
    private static double MemoryInUse()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        // The second pass frees what the finalizers have let go of in between.
        GC.Collect();
        using var process = Process.GetCurrentProcess();
        return process.WorkingSet64 / 1e6;
    }

    /// <summary>Each time other heroes meet.</summary>
    /// <param name="measured">Gets each frame; without it only a few are drawn.</param>
    private static void Watch(TimedScreen screen, int seed, Action<double>? measured)
    {
        var heroes = PlayableCharacterListHolder.Instance.PlayableCharacters;
        // Each seed takes the next six heroes and wraps at the end of the list: of 40 heroes, seed
        // 6 takes 36 to 39, then 0 and 1. The first three meet the last three.
        int[] teams = [.. Enumerable.Range(seed * 6, 6).Select(index => heroes[index % heroes.Count].Id)];
        // An end popup left from the battle before would stop the loop below after its first
        // frame.
        SceneBase.ReleaseAllPopupResource();
        new BattleLauncher(teams[..3], teams[3..], seed, IsDoubleSpeed: false, Mode: null).Launch();
        for (var frame = 0; frame == 0 || !SceneBase.IsOpenPopup<PopupBattleEnd>(); frame++)
        {
            // Without a listener only frames 0, 20, 40 and so on are drawn, which loads pictures
            // at a fraction of the cost.
            if (measured is null && frame % 20 > 0)
            {
                screen.StepUnseen();
                continue;
            }

            var time = screen.Step();
            if (measured is null)
                LoadQueue.Shared.WaitForAll(); // the battle would be over before its pictures are there
            else
                measured(time);
        }
    }

    private void Print(string what, double value, double most)
    {
        // Once set, this stays set, so one miss among many good values still fails the run. A
        // value equal to its limit passes.
        isMissed |= value > most;
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{what,-52}{value,8:0.0}{most,9:0.0}{(value > most ? "   missed" : "")}"));
    }
}
