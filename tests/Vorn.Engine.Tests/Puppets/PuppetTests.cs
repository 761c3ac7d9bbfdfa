/*
 * Tests puppets with a doll made of plain rectangles and a handful of motions, written to a
 * temporary folder by the constructor. Some tests sample poses and solve the rig directly, others
 * play and queue motions, step the time by hand and read the track, and the rest draw the doll and
 * look at its head and eyes. Callbacks and hits are noted in the log list. OpenDoll gives a puppet
 * with phase 0, which the tests that count seconds build on.
 */
using System.Numerics;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Engine.Pictures;
using Vorn.Engine.Puppets;
using Xunit;

namespace Vorn.Engine.Tests.Puppets;

public sealed class PuppetTests : IDisposable
{
    /// <summary>
    /// Each part has one plain colour, so a single pixel tells what is shown: red head, white open
    /// eyes, black closed ones. The leg reaches from the hip at y 388 to the sole at y 470.
    /// </summary>
    private const string Doll = """
        <svg xmlns="http://www.w3.org/2000/svg" width="512" height="512" viewBox="0 0 512 512">
          <g id="leg-front" data-parent="hips" data-pivot="234,388"><rect x="214" y="388" width="40" height="82" fill="#00ff00"/></g>
          <g id="torso" data-parent="hips" data-pivot="256,380"><rect x="206" y="260" width="100" height="120" fill="#0000ff"/></g>
          <g id="head" data-parent="torso" data-pivot="258,270"><rect x="206" y="160" width="100" height="100" fill="#ff0000"/>
            <g id="eyes-open"><rect x="246" y="200" width="20" height="20" fill="#ffffff"/></g>
            <g id="eyes-closed" display="none"><rect x="246" y="200" width="20" height="20" fill="#000000"/></g>
          </g>
        </svg>
        """;

    /// <summary>
    /// Stand closes the eyes half way, Duck moves the hips by 20 and 40 and holds, Slash strikes at
    /// 0.4. The keys of Torn run backwards in time, which makes it the broken one.
    /// </summary>
    private const string Motions = """
        {
          "Stand": {"length": 1, "loop": true, "show": [[0, "eyes-open"], [0.5, "eyes-closed"]], "parts": {}},
          "Duck": {"length": 1, "hold": true, "parts": {"hips": {"move": [[0, 0, 0], [1, 20, 40]]}}},
          "Slash": {"length": 1, "events": [[0.4, "hit"]], "parts": {"torso": {"rotate": [[0, 0], [1, 90]]}}},
          "Torn": {"length": 1, "parts": {"torso": {"rotate": [[1, 0], [0, 90]]}}}
        }
        """;

    private readonly string folder = Directory.CreateTempSubdirectory("puppets").FullName;
    private readonly List<string> log = [];

    public PuppetTests()
    {
        Put("characters/Doll.svg", Doll);
        Put("characters/Doll.blue.svg", Doll.Replace("#ff0000", "#0000ff"));
        Put("animations/humanoid.json", Motions);
        // The doll's own Slash goes before the shared one: 2 seconds long, striking at 1.
        Put("animations/creatures.json", """{"Doll": {"Slash": {"length": 2, "events": [[1, "hit"]], "parts": {}}}}""");
        Put("animations/characters.json", "{}");
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Feet_stay_on_the_ground_when_the_hips_sink()
    {
        var figure = Open().Get("Doll", PuppetStore.DefaultSkin)!;
        var pose = new PartPose[figure.Rig.SlotCount];
        var matrices = new Matrix3x2[pose.Length];
        // Time 1 is the end of Duck, sampled without a track, so no blending takes part.
        figure.Sample(new PuppetEntry(Open().Motions.Find("Doll", "Duck"), false, 0, 0, null) { Time = 1 }, pose);

        figure.Rig.Solve(pose, matrices);

        // The joint moves with the hips, (234, 388) + (20, 40) = (254, 428), while the sole stays
        // where it was. The parts count in the order of the svg: leg, torso, head.
        Assert.Equal(new Vector2(254, 428), Vector2.Transform(new Vector2(234, 388), matrices[PuppetRig.FirstPart])); // hip joint
        Assert.Equal(new Vector2(234, 470), Vector2.Transform(new Vector2(234, 470), matrices[PuppetRig.FirstPart])); // sole
        Assert.Equal(new Vector2(278, 310), Vector2.Transform(new Vector2(258, 270), matrices[PuppetRig.FirstPart + 2])); // the head goes along
    }

    [Fact]
    public void A_queued_motion_waits_for_the_round_of_a_loop_and_its_delay()
    {
        var puppet = OpenDoll();
        puppet.Play("Stand", loops: true);
        puppet.Step(0.25f);
        // The round of Stand ends at 1 second and the delay adds 0.5, so Duck starts at 1.5. It is
        // at 0.2 when 1.7 seconds have passed, and at 2.7 it has been over for 0.2.
        puppet.Queue("Duck", delay: 0.5f, completed: () => log.Add("ducked"));
        puppet.Queue("Stand", loops: true);
        puppet.Queue("Stand", loops: true); // the same again changes nothing
        Assert.Equal(3, puppet.Track.Entries.Count);

        puppet.Step(1.2f);
        Assert.Equal("Stand", puppet.Track.Current!.Motion!.Name);
        puppet.Step(0.25f);
        Assert.Equal(("Duck", 0.2), (puppet.Track.Current.Motion.Name, Math.Round(puppet.Track.Current.Time, 3)));
        Assert.Empty(log);
        puppet.Step(1);
        Assert.Equal(("Stand", 0.2), (puppet.Track.Current.Motion.Name, Math.Round(puppet.Track.Current.Time, 3)));
        Assert.Equal(["ducked"], log);
    }

    [Fact]
    public void Hits_fire_once_at_any_speed_and_creatures_have_their_own()
    {
        var puppet = OpenDoll();
        puppet.Track.Hit += () => log.Add($"hit {puppet.Track.Current!.Time}");
        puppet.TimeScale = 4;
        puppet.Play("Slash"); // the doll's own strikes after one second
        // Ten steps of 0.1 at fourfold speed make 4 seconds, and the strike at 1 falls inside the
        // step from 0.8 to 1.2.
        for (var i = 0; i < 10; i++)
            puppet.Step(0.1f);
        Assert.Single(log);

        // Somebody has no motions of their own and gets the shared Slash. 0.75 at fourfold speed
        // is 3 seconds, so the strike at 0.4 comes three times and the log grows from 1 to 4.
        puppet.Track.Set(Open().Motions.Find("Somebody", "Slash"), loops: true);
        puppet.Step(0.75f); // three rounds in one step
        Assert.Equal(4, log.Count);
    }

    [Fact]
    public void A_callback_may_change_what_is_played()
    {
        var puppet = OpenDoll();
        // The callback runs in the middle of Step. Its Play also throws out the queued Stand, so
        // Duck is the only entry left.
        puppet.Play("Slash", completed: () => puppet.Play("Duck"));
        puppet.Queue("Stand", loops: true);

        puppet.Step(5);

        Assert.Equal("Duck", Assert.Single(puppet.Track.Entries).Motion!.Name);
    }

    [Fact]
    public void A_motion_passes_into_the_next_without_a_jump()
    {
        var puppet = OpenDoll();
        var figure = Open().Get("Doll", PuppetStore.DefaultSkin)!;
        puppet.Play("Duck");
        puppet.Step(1);
        Assert.Equal(40, puppet.Track.Sample(figure)[PuppetRig.Hips].Y);

        // Right after the change the pose is still the old one; after 0.06 seconds it is half way,
        // from 40 to 20.
        puppet.Play("Stand", loops: true);
        Assert.Equal(40, puppet.Track.Sample(figure)[PuppetRig.Hips].Y);
        puppet.Step(0.06f);
        Assert.Equal(20, puppet.Track.Sample(figure)[PuppetRig.Hips].Y, 2);

        // Two changes without a step between them: blending has to begin at the pose now shown,
        // not at the full pose of a motion.
        puppet.Play("Slash"); // half way: from where it is now
        puppet.Play("Stand", loops: true);
        Assert.Equal(20, puppet.Track.Sample(figure)[PuppetRig.Hips].Y, 2);
        puppet.Step(0.2f);
        Assert.Equal(0, puppet.Track.Sample(figure)[PuppetRig.Hips].Y);
    }

    [Fact]
    public void Skin_eyes_tint_and_grey_show()
    {
        var puppet = OpenDoll();
        puppet.Play("Stand", loops: true);
        Assert.Equal((SKColors.Red, SKColors.White), Look(puppet));
        puppet.Step(0.6f);
        Assert.Equal((SKColors.Red, SKColors.Black), Look(puppet));

        // An unknown skin is refused with false.
        Assert.False(puppet.SetSkin("gold"));
        Assert.True(puppet.SetSkin("blue"));
        Assert.Equal(SKColors.Blue, Look(puppet).Head);

        puppet.SetSkin(PuppetStore.DefaultSkin);
        puppet.Tint = new SKColor(128, 255, 255);
        // The tint multiplies each channel: red 255 times 128 / 255 is 128, and the zeros stay.
        Assert.Equal(new SKColor(128, 0, 0), Look(puppet).Head);
        puppet.Tint = SKColors.White;
        puppet.IsGrey = true;
        var grey = Look(puppet).Head;
        // Compares red with green and red with blue at once.
        Assert.Equal((grey.Red, grey.Red), (grey.Green, grey.Blue));
    }

    [Fact]
    public void A_figure_in_two_sizes_on_one_screen_is_not_loaded_again_and_again()
    {
        // The store is not synchronous here, so the test can see when something is being loaded.
        var queue = new LoadQueue(1);
        var puppet = new Puppet("Doll", store: new PuppetStore(folder, null, queue));
        using var bitmap = new SKBitmap(Rasteriser.Info(512, 512));
        using var canvas = new SKCanvas(bitmap);
        for (var frame = 0; frame < 3; frame++)
        {
            Assert.Equal(frame > 0, puppet.IsReady);
            foreach (var scale in (float[])[1, 0.5f])
            {
                canvas.ResetMatrix();
                canvas.Scale(scale);
                puppet.Draw(canvas);
                // In the first frame the draws leave work in the queue. After that neither size
                // may ask for anything, or the two would push each other out in each frame.
                Assert.Equal(frame > 0, queue.IsIdle);
            }

            queue.WaitForAll();
        }
    }

    [Fact]
    public void What_is_missing_or_broken_is_told_once_and_shows_a_placeholder()
    {
        // Without its last 40 characters the svg is no longer closed.
        Put("characters/Torn.svg", Doll[..^40]);
        Put("characters/Flat.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 512 512"/>""");
        using var capture = LogCapture.Start();
        var store = Open();

        // Nobody comes twice but may be told only once, and each figure is drawn twice for the
        // same reason.
        foreach (var name in new[] { "Nobody", "Torn", "Flat", "Nobody" })
        {
            var puppet = new Puppet(name, store: store);
            puppet.Play("Duck");
            puppet.Step(0.5f);
            Look(puppet);
            Assert.Equal(255, Look(puppet).Head.Alpha);
        }

        string[] faults = ["Nobody.svg", "Animation Torn of all puppets", "Torn.svg", "Flat.svg"];
        // Turns each log line into the fault it contains, so number and order are checked
        // together; a line that fits none makes First throw.
        Assert.Equal(faults, capture.Lines.Select(line => faults.First(line.Line.Contains)));
    }

    /// <summary>
    /// Moving by (256, 470) lets the pixels match the units of the svg: (225, 210) is on the head
    /// beside the eyes, (256, 210) on the eyes.
    /// </summary>
    private static (SKColor Head, SKColor Eyes) Look(Puppet puppet)
    {
        using var bitmap = new SKBitmap(Rasteriser.Info(512, 512));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(256, 470);
        puppet.Draw(canvas);
        return (bitmap.GetPixel(225, 210), bitmap.GetPixel(256, 210));
    }

    /// <summary>
    /// A new store without a cache at each call, so nothing loaded earlier can hide a fault.
    /// </summary>
    private PuppetStore Open() => new(folder, null, new LoadQueue(1)) { Synchronous = true };

    private Puppet OpenDoll()
    {
        var doll = new Puppet("Doll", store: Open());
        // Set before anything is played, so that times count from 0.
        doll.Track.Phase = 0;
        return doll;
    }

    private void Put(string file, string text)
    {
        var path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
