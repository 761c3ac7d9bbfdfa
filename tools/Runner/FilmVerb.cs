/*
 * Runs a battle without a window and copies a picture every few frames into a grid, which is saved
 * as PNG. Run reads the name=value arguments, leaves those it does not use itself to
 * BattleLauncher, starts the battle, skips to the wanted second and then steps and draws in turn.
 */
using System.Globalization;
using SkiaSharp;
using Vorn.Client;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Engine.Pictures;
using Vorn.Engine.Platform;
using Vorn.Engine.Puppets;
using Vorn.Engine.Testing;

namespace Runner;

/// <summary>Draws a stretch of a battle frame after frame on one sheet: what moves wrongly cannot be seen in a single picture.</summary>
internal sealed class FilmVerb : IVerb
{
    private const int Columns = 5;
    private const int Width = 400;
    private const int Height = 225;
    private const int FramesPerSecond = 60;

    public string Name => "film";

    public string Help => "OUT.png [from=0 to=3, seconds] [every=6, frames] [blue=1001,... red=... seed=N mode=PVP]: a battle as one sheet of pictures";

    public int Run(string[] args)
    {
        var arguments = args.Skip(1).Select(static arg => arg.Split('=', 2)).Where(static pair => pair.Length == 2).ToDictionary(static pair => pair[0], static pair => pair[1]);
        // Take removes what it reads, so these three have to be taken before the rest goes to
        // BattleLauncher.Parse.
        var (from, to, every) = (Take("from", 0), Take("to", 3), (int)Take("every", 6));
        arguments.TryAdd("mode", nameof(BattleLauncher.Single));
        if (args.Length == 0 || every < 1 || to < from || BattleLauncher.Parse(arguments) is not { } battle)
        {
            Console.Error.WriteLine(Help);
            return 2;
        }

        Device.Current = new Device(Path.Combine(Path.GetTempPath(), "vorn-watch"));
        JsonLoader.InitializeJsonData();
        PuppetStore.Game.Synchronous = Sprites.Store.Synchronous = true;
        using var screen = new Headless();
        screen.Game.Pumping += JinterCoroutineManager.UpdateCoroutine;
        ApplicationManager.Instance.SetLanguage();
        battle.Launch();
        screen.StepUnseen((int)(from * FramesPerSecond));

        // With the usual values 180 frames / 6 + 1 = 31 pictures. The height rounds up to full
        // rows: (31 + 4) / 5 = 7.
        var count = (int)((to - from) * FramesPerSecond) / every + 1;
        using var sheet = SKSurface.Create(new SKImageInfo(Columns * Width, (count + Columns - 1) / Columns * Height));
        for (var i = 0; i < count; i++)
        {
            screen.Step(every);
            using var picture = screen.TakePicture();
            // Fills row by row: picture 7 lands in column 2 of row 1, at 800, 225. The two pixels
            // less leave a gap between the pictures.
            sheet.Canvas.DrawImage(picture, SKRect.Create(i % Columns * Width, i / Columns * Height, Width - 2, Height - 2), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }

        using var image = sheet.Snapshot();
        File.WriteAllBytes(args[0], Device.EncodePng(image));
        return 0;

        // The invariant culture keeps the point as decimal sign, so "from=1.5" means the same on
        // every machine.
        double Take(string name, double usual) => arguments.Remove(name, out var value) ? double.Parse(value, CultureInfo.InvariantCulture) : usual;
    }
}
