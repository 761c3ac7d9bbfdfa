/*
 * Builds a fixed scene of fighters, sparks, rising numbers and widgets and measures what it costs
 * to step and draw it. Run warms the scene up, times the frames on a surface in memory, then goes
 * through as many again on a canvas that draws nothing, which shows the processor time without
 * rasterising. Build fills the scene with the help of RisingNumber, Fighter and BuildWidgets. The
 * scene advances by FrameSeconds per step however long a frame really took, so a slow machine
 * measures the same movements as a fast one.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Particles;
using Vorn.Engine.Pictures;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Runner;

/// <summary>Measures frames of a scene as full as a battle, drawn in memory as on a machine without a graphics card.</summary>
internal sealed class BenchFrameVerb : IVerb
{
    private const float FrameSeconds = 1f / 60;

    private static readonly TextStyle Number = new() { Size = 30, Colour = new SKColor(0xff, 0xe4, 0x8c), Outline = new SKColor(0x2a, 0x1a, 0x3a), Align = HorizontalAlign.Centre };
    /// <summary>
    /// Keeps the outline and the centring of Number; a change there shows here too.
    /// </summary>
    private static readonly TextStyle Caption = Number with { Size = 20, Colour = new SKColor(0xff, 0xf3, 0xdc) };

    public string Name => "bench frame";

    public string Help => "[FRAMES] [PICTURE.png]: speed and garbage of a battle-like scene";

    public int Run(string[] args)
    {
        var frames = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 600;
        var game = new Game();
        game.Resize((int)Game.SurfaceWidth, (int)Game.SurfaceHeight);
        Build(game.Root);

        using var screen = SKSurface.Create(new SKImageInfo((int)Game.SurfaceWidth, (int)Game.SurfaceHeight, SKColorType.Bgra8888, SKAlphaType.Opaque));
        // 240 steps are four seconds of the scene, so every rising number has started over several
        // times and the sparks have reached their full count before anything is measured.
        for (var i = 0; i < 240; i++) // loads the pictures and lets the compiler finish
        {
            game.Step(FrameSeconds);
            game.Draw(screen.Canvas);
            LoadQueue.Shared.WaitForAll();
        }

        // Allocated before the bytes are read, so that the array itself does not count as garbage
        // of the frames.
        var times = new double[frames];
        var garbage = GC.GetAllocatedBytesForCurrentThread();
        var work = Environment.CpuUsage.TotalTime;
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < frames; i++)
        {
            var frame = Stopwatch.GetTimestamp();
            game.Step(FrameSeconds);
            game.Draw(screen.Canvas);
            times[i] = Stopwatch.GetElapsedTime(frame).TotalMilliseconds;
        }

        var total = Stopwatch.GetElapsedTime(start);
        work = Environment.CpuUsage.TotalTime - work;
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;

        using var nothing = new SKNoDrawCanvas(1, 1); // a pixel large, so that no puppet is put together for it either
        // The scene simply goes on from where the timed frames left it. Only processor time is
        // taken here, since the frame times are already complete.
        var idle = Environment.CpuUsage.TotalTime;
        for (var i = 0; i < frames; i++)
        {
            game.Step(FrameSeconds);
            game.Draw(nothing);
        }

        idle = Environment.CpuUsage.TotalTime - idle;
        Array.Sort(times);
        Print("frames per second", frames / total.TotalSeconds, "at least 60");
        // Of 600 sorted times this is index 594, so five frames were slower. At least one frame is
        // needed.
        Print("99th percentile, ms", times[frames * 99 / 100]);
        Print("median, ms", times[frames / 2]);
        Print("processor time a frame, ms", work.TotalMilliseconds / frames);
        // The targets are only printed beside the values; missing them does not change the exit
        // code.
        Print("of it without the rasterising, ms", idle.TotalMilliseconds / frames, "under 4");
        Print("bytes allocated a frame", (double)garbage / frames, "under 2048");

        if (args.Length > 1)
        {
            // The surface still holds the last timed frame, because the second loop drew
            // elsewhere.
            using var picture = screen.Snapshot();
            using var png = picture.Encode(SKEncodedImageFormat.Png, 90);
            File.WriteAllBytes(args[1], png.ToArray());
        }

        return 0;
    }

    /// <summary>
    /// TrimEnd removes the blanks that would trail a line without a target.
    /// </summary>
    private static void Print(string what, double value, string target = "")
        => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{what,-36}{value,10:F2}   {target}").TrimEnd());

    private static void Build(Node root)
    {
        root.Add(new Picture("backgrounds", "battle-arena").At(-160, 0));

        string[] left = ["Magician", "Archer", "Fighter"];
        string[] right = ["Orc_hammer", "Goblin", "Imp"];
        for (var i = 0; i < 3; i++)
        {
            // The middle fighter of each side stands 30 lower: the heights are 430, 460 and 430.
            root.Add(Fighter(left[i], 150 + i * 145, 430 + i % 2 * 30, 1));
            root.Add(Fighter(right[i], 830 + i * 145, 430 + i % 2 * 30, -1));
        }

        for (var i = 0; i < 4; i++)
        {
            var sparks = new ParticleStyle
            {
                Pictures = ["light", "twinkle"],
                Colour = new SKColor(0xff, 0xd0, 0x60),
                EndColour = new SKColor(0xff, 0x50, 0x20, 0),
                Life = 1,
                Speed = new Between(40, 160),
                Gravity = 120,
                Glows = true,
            };
            // 50 sparks a second that live for one second keep about 50 alive at a time, which is
            // just the capacity.
            var source = new ParticleNode(sparks, capacity: 50).At(260 + i * 250, 330);
            source.Emitter.Rate = 50;
            root.Add(source);
        }

        BuildWidgets(root);
        for (var i = 0; i < 40; i++)
            root.Add(RisingNumber(i));
    }

    /// <summary>As over a unit that is hit: it rises, fades and makes room for the next one.</summary>
    private static Label RisingNumber(int i)
    {
        // The factors scatter the numbers without chance, so every run draws the same scene.
        // Number 20 is back at x 100 like number 0, but 20 lower.
        var number = new Label(Number).At(100 + i * 53 % 1060, 180 + i * 37 % 240, 80, 40);
        // Both parts end together: rising takes 0.65 s, and waiting 0.5 s plus fading 0.15 s makes
        // the same.
        var motion = new Tween(Clip.Together(
            number.MoveBy(0, -40, 0.65f),
            Clip.Sequence(Clip.Wait(0.5f), number.FadeTo(0, 0.15f))));
        motion.Completed = ShowNext;
        number.Text = "1";
        // Spreads the starts evenly over one rise: number 20 begins half way, at 0.325 s. So about
        // one number changes per frame instead of all 40 in the same one.
        motion.Start().Skip(i * 0.65f / 40);
        return number;

        // Runs at the end of each rise and counts up this number's own i. Number 3 shows 51, then
        // 68; the remainder keeps the text to three digits at most. The changing text makes the
        // label work as it would in a battle.
        void ShowNext()
        {
            motion.Restart();
            number.Text = (17 * i++ % 1000).ToString(CultureInfo.InvariantCulture);
        }
    }

    private static PuppetNode Fighter(string name, float x, float y, int side)
    {
        // A side of -1 makes the horizontal scale negative, which mirrors the puppet so that the
        // two teams face each other.
        var fighter = new PuppetNode(name) { Scale = new Vector2(0.47f * side, 0.47f) }.At(x, y);
        fighter.Puppet.Play(name is "Archer" ? "ShootBow" : "Slash", loops: true);
        return fighter;
    }

    /// <summary>Sixty of them: health bars over the heads, and the panel with items, prices and buttons below.</summary>
    private static void BuildWidgets(Node root)
    {
        // The sixty are this picture, 18 parts of health bars, 24 pictures of item slots, 10
        // buttons and 7 strips.
        root.Add(new Picture("ui", "bar-screen").At(0, 540, 1280, 180));
        for (var i = 0; i < 6; i++)
        {
            // 50 to the left of each fighter's x, so that a bar 104 wide is centred over the
            // fighter.
            var x = i < 3 ? 100 + i * 145 : 780 + (i - 3) * 145;
            root.Add(new Picture("ui", "bar-track").At(x, 210 + i % 2 * 30, 104, 22));
            root.Add(new Picture("ui", i < 3 ? "bar-fill-player" : "bar-fill-enemy").At(x + 4, 214 + i % 2 * 30, 70, 14));
            root.Add(new Picture("ui", "level").At(x - 18, 205 + i % 2 * 30));
        }

        string[] items = ["Item_Human_Wood_Sword", "Item_Elf_Wood_Bow", "Item_Orc_Glass_Axe", "Item_Undead_Light_Candle", "Item_Dragon_Iron_Helm", "Item_Giant_Light_Belt"];
        for (var i = 0; i < 12; i++)
        {
            // Two rows of six: slot 7 is at column 1, row 1, thus at (112, 634).
            var (x, y) = (24 + i % 6 * 88, 552 + i / 6 * 82);
            // Five frames against six items, so slots 0 and 6 show the same item in different
            // frames.
            root.Add(new Picture("ui", $"Frame_Base_Item_00{i % 5 + 1}").At(x, y, 76, 76));
            root.Add(new Picture("items", items[i % 6]).At(x + 10, y + 8, 57, 57));
        }

        for (var i = 0; i < 10; i++)
        {
            // Only the first button is gold; the others carry +12 to +108, so nearly every caption
            // is a different text to draw.
            var look = new ButtonLook("ui", i == 0 ? "button-gold" : "button-blue", "button-blue-pressed", "button-disabled", Caption, Lip: 11, Sink: 5);
            root.Add(new Button(look, i == 0 ? "Ready" : $"+{i * 12}").At(568 + i % 5 * 140, 556 + i / 5 * 80, 128, 68));
        }

        // The last strip ends at 16 + 1080 + 168 = 1264, within the width of 1280.
        for (var i = 0; i < 7; i++)
            root.Add(new Picture("ui", "panel-strip").At(16 + i * 180, 12, 168, 72));
    }
}
