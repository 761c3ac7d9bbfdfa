/*
 * Plays a chosen battle twice in memory and prints the cost of its frames in processor time and
 * allocated bytes. Run reads the battle from its arguments, sets up the game without a window, and
 * calls the local function Watch, first for 300 frames whose times are thrown away, then to the
 * end of the battle. Only the second pass goes into the figures.
 */
using System.Diagnostics;
using System.Globalization;
using SkiaSharp;
using Vorn.Client;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;
using Vorn.Engine.Pictures;
using Vorn.Engine.Platform;

namespace Runner;

/// <summary>Watches a whole battle, drawn in memory as on a machine without a graphics card, and measures its frames.</summary>
internal sealed class BenchWatchVerb : IVerb
{
    private const float FrameSeconds = 1f / 60;

    public string Name => "bench watch";

    public string Help => "[blue=1001,... red=... seed=N mode=PVP]: speed and garbage of a battle as it is played";

    public int Run(string[] args)
    {
        // Splits at the first equals sign only and drops arguments without one; a key given twice
        // throws.
        var arguments = args.Select(static arg => arg.Split('=', 2)).Where(static pair => pair.Length == 2).ToDictionary(static pair => pair[0], static pair => pair[1]);
        // Counts only where no mode was given.
        arguments.TryAdd("mode", nameof(BattleLauncher.Single));
        if (BattleLauncher.Parse(arguments) is not { } battle)
        {
            Console.Error.WriteLine(Help);
            return 2;
        }

        Device.Current = new Device(Path.Combine(Path.GetTempPath(), "vorn-watch"));
        JsonLoader.InitializeJsonData();
        var game = new Game();
        game.Resize((int)Game.SurfaceWidth, (int)Game.SurfaceHeight);
        game.Pumping += JinterCoroutineManager.UpdateCoroutine;
        ApplicationManager.Instance.SetLanguage();
        using var screen = SKSurface.Create(new SKImageInfo((int)Game.SurfaceWidth, (int)Game.SurfaceHeight, SKColorType.Bgra8888, SKAlphaType.Opaque));
        Watch(300); // loads the pictures and lets the compiler finish
        // Counts this thread alone, and never falls when garbage is collected, so the difference
        // is all that it allocated during the second pass.
        var garbage = GC.GetAllocatedBytesForCurrentThread();
        var times = Watch(int.MaxValue);
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;

        var average = times.Average();
        // The median and the percentile are read by position, so the list must be in order: of
        // 2000 frames they are those at 1000 and 1980.
        times.Sort();
        Print("frames", times.Count);
        Print("average, ms", average);
        Print("median, ms", times[times.Count / 2]);
        Print("99th percentile, ms", times[times.Count * 99 / 100]);
        Print("bytes allocated a frame", (double)garbage / times.Count);
        return 0;

        // Processor time, so that others on the machine don't count.
        List<double> Watch(int mostFrames)
        {
            // Clears the end popup of the pass before, without which the loop could stop before
            // its first frame.
            SceneBase.ReleaseAllPopupResource();
            battle.Launch();
            var times = new List<double>();
            while (times.Count < mostFrames && !SceneBase.IsOpenPopup<PopupBattleEnd>())
            {
                // This is the time of all threads of the process together, so a frame can cost
                // more than the clock would show.
                var start = Process.GetCurrentProcess().TotalProcessorTime;
                game.Step(FrameSeconds);
                game.Draw(screen.Canvas);
                game.EndFrame();
                times.Add((Process.GetCurrentProcess().TotalProcessorTime - start).TotalMilliseconds);
                // The first frames wait for their pictures, after their time is taken, so that the
                // frames after them are drawn with these in place.
                if (times.Count < 10)
                    LoadQueue.Shared.WaitForAll();
            }

            return times;
        }
    }

    private static void Print(string what, double value) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{what,-30}{value,12:0.0}"));
}
