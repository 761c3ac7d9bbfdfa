/*
 * Draws a battlefield into a bitmap and prints, for one skill after another, the frame times, the
 * processor time and the garbage. Run loads the tables, measures each skill in Heaviest and ends
 * with a field on which nobody acts. The public Measure turns a skill's name into a hero and a
 * slot; the private one sets up the stage and painter, plays the skill twice to warm up and once
 * to measure.
 */
using System.Diagnostics;
using System.Globalization;
using ClientDataContainer;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client;
using Vorn.Engine;
using Vorn.Engine.Platform;

namespace Runner;

/// <summary>Measures frames of a battlefield on which ultimate skills follow each other without a pause, drawn in memory as on a machine without a graphics card.</summary>
internal sealed class BenchFieldVerb : IVerb
{
    /// <summary>Of all skills, those that fill the screen most.</summary>
    public static readonly string[] Heaviest =
        ["Sorcerer_StormOfElements", "Magician_MeteorShower", "Captain_TidalWave", "Captain_Broadside", "Paladin_HammerOfHeaven", "Thief_GreatHeist", "Witch_PumpkinBomb"];

    public string Name => "bench field";

    public string Help => "[FRAMES]: speed and garbage of the battlefield in its busiest moments";

    public int Run(string[] args)
    {
        MorvelUtils.Log.Log.SetNeverExit(true);
        StringsTemplate.SetLanguageType(LanguageType.English);
        // The tables have to be loaded before heroes can be found by name below.
        JsonLoader.InitializeJsonData();
        var frames = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 150;
        foreach (var name in Heaviest)
            Measure(name, Console.Out, frames);
        Measure(TemplateContainer<CharactersTemplate>.Find("Sorcerer"), 0, Console.Out, frames);
        return 0;
    }

    /// <returns>95 of 100 frames take no longer, in milliseconds.</returns>
    public static double Measure(string skill, TextWriter output, int frames = 150)
    {
        // The hero's name is the part before the underscore: Captain_TidalWave belongs to Captain.
        var hero = TemplateContainer<CharactersTemplate>.Find(skill.Split('_')[0]);
        // Slots count from 1, because 0 means that nobody acts; the skill at index 2 is in slot 3.
        return Measure(hero, hero.Skills.ToList().FindIndex(known => known.StringId == skill) + 1, output, frames);
    }

    /// <param name="slot">0 for a field on which nobody does anything.</param>
    private static double Measure(CharactersTemplate hero, int slot, TextWriter output, int frames)
    {
        using var stage = new SkillStage(hero, isFar: false, isPlayed: true);
        using var screen = new SKBitmap(new SKImageInfo((int)Game.SurfaceWidth, (int)Game.SurfaceHeight, SKColorType.Bgra8888, SKAlphaType.Opaque));
        using var painter = new BandPainter();
        // The painter writes straight into the bitmap's pixels, so the bitmap must outlive it. It
        // does, as the two are disposed in reverse order.
        painter.Resize(screen.Info, screen.GetPixels(), screen.RowBytes);
        var times = new double[frames];
        // Play overwrites times on each call, so these two rounds leave no trace in the result,
        // while one-off costs such as compiling fall into them.
        for (var warmUp = 0; warmUp < 2; warmUp++)
            Play();

        // Processor time covers all threads of the process, the allocated bytes only this thread.
        var work = Environment.CpuUsage.TotalTime;
        var garbage = GC.GetAllocatedBytesForCurrentThread();
        Play();
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;
        work = Environment.CpuUsage.TotalTime - work;
        Array.Sort(times);
        output.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{(slot == 0 ? "nobody acts" : hero.Skills[slot - 1].StringId),-28} median {times[frames / 2]:0.0} ms, 95 of 100 below {times[frames * 95 / 100]:0.0} ms, longest {times[^1]:0.0} ms, {work.TotalMilliseconds / frames:0.0} ms of all cores and {garbage / frames} bytes a frame"));
        // With 150 frames this is index 142 of the sorted times. There must be at least one frame.
        return times[frames * 95 / 100];

        void Play()
        {
            // The skill starts outside the timed frames, yet its cost still counts in the
            // processor time and the bytes.
            if (slot > 0)
                stage.Play(hero.Skills[slot - 1], slot);
            for (var i = 0; i < frames; i++)
            {
                var start = Stopwatch.GetTimestamp();
                stage.StepOnce();
                painter.Draw(stage.Draw);
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            }
        }
    }
}
