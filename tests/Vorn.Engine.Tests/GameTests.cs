/*
 * Checks the game loop as a whole: the order of a frame, awaits, errors, the fit into the window
 * and the memory a frame takes. Each test builds a Headless screen, hangs nodes into its game,
 * steps it by hand and then looks at logs, counts or pixels. Reporter writes its callbacks into a
 * list that the test shares with it, and Broken throws from its frame and draw callbacks. Nothing
 * moves between steps, so what is set up before a Step is seen by that Step.
 */
using System.Numerics;
using SkiaSharp;
using Vorn.Engine.Motion;
using Vorn.Engine.Testing;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;
using Xunit;

namespace Vorn.Engine.Tests;

public class GameTests
{
    [Fact]
    public void A_frame_goes_in_its_order()
    {
        using var screen = new Headless();
        var game = screen.Game;
        var log = new List<string>();
        var answer = new TaskCompletionSource();
        // The setter is called with 0 as soon as the tween starts, which logs "tween begins"; in
        // the step the value is above 0 and logs "tween".
        var clip = Clip.Value(0, 1, 1, value => log.Add(value > 0 ? "tween" : "tween begins"));
        game.Pumping += () => log.Add("routines");
        game.AtEndOfFrame(() => log.Add("end"));
        Tween.Start(clip);
        // Runs to its await at once and goes on only after the answer is set further down.
        _ = Wait();
        // The switch is put off until the step, so "old scene goes on" is logged before "scene".
        // The node added here still gets its whole first frame in that same step.
        game.SwitchScene(() =>
        {
            log.Add("scene");
            game.Root.Add(new Reporter(log));
        });
        log.Add("old scene goes on");
        answer.SetResult();

        screen.Step();

        Assert.Equal(["tween begins", "old scene goes on", "await", "scene", "enabled", "first shown", "frame", "routines", "tween", "arrange", "draw", "end"], log);

        async Task Wait()
        {
            await answer.Task;
            log.Add("await");
        }
    }

    [Fact]
    public async Task Answers_of_other_threads_go_on_between_frames_on_the_games_own_thread()
    {
        var context = SynchronizationContext.Current;
        var isSameThread = false;
        // The block ends the screen before the asserts, because they check that its disposal puts
        // the earlier context back.
        using (var screen = new Headless())
        {
            var thread = Environment.CurrentManagedThreadId;
            var request = Ask();
            // Stepping is what lets the rest of Ask run on this thread after Task.Run has finished
            // on a pool thread.
            Assert.True(screen.StepUntil(() => request.IsCompleted));

            async Task Ask()
            {
                await Task.Run(static () => { });
                isSameThread = Environment.CurrentManagedThreadId == thread;
            }
        }

        Assert.True(isSameThread);
        Assert.Same(context, SynchronizationContext.Current); // or every later await of this thread would wait for ever
        await Task.Yield();
    }

    [Fact]
    public void One_broken_part_does_not_take_the_others_with_it()
    {
        using var screen = new Headless { AllowsErrors = true };
        var (broken, healthy) = (new Broken(), new Reporter([]));
        screen.Game.Root.Add(broken);
        // Added after the broken node, so it would miss its turn if an error ended the frame.
        screen.Game.Root.Add(healthy);
        var errors = 0;
        screen.Game.Failed += _ => errors++;
        // A wait of 0 is over in the first step, so this throws once.
        Tween.Start(Clip.Wait(0), completed: static () => throw new NotSupportedException());

        screen.Step();
        screen.Step();
        screen.Step();

        Assert.Equal(3, healthy.Log.Count(static entry => entry == "draw"));
        Assert.Equal(3 + 1 + 1, errors); // every callback, the end of the motion, and the drawing once: it is left out from then on
        // With errors no longer allowed, the same failure comes out of Step. The drawing is
        // already left out by now, so the exception is that of OnEveryFrame.
        screen.AllowsErrors = false;
        Assert.Throws<NotSupportedException>(() => screen.Step());
    }

    /// <summary>
    /// The surface is 1280 by 720 and takes the smaller of the two ratios. 1920 by 1200 gives 1.5
    /// and 1.67, so 1.5; the picture is 1080 high and leaves (1200 - 1080) / 2 = 60 above. 1500 by
    /// 360 gives 0.5, and (1500 - 640) / 2 = 430 at the left.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 1, 0, 0)]
    [InlineData(1920, 1200, 1.5, 0, 60)]
    [InlineData(1500, 360, 0.5, 430, 0)]
    public void The_surface_keeps_its_shape_in_any_window(int width, int height, float scale, float left, float top)
    {
        using var screen = new Headless(width, height);
        var game = screen.Game;
        game.Root.Add(new ColourBox(SKColors.Red).Stretched());
        var corner = new ColourBox(SKColors.Blue).Sized(4, 4);
        game.Overlay.Add(corner);
        screen.Step();

        Assert.Equal((scale, new Vector2(left, top)), (game.Scale, game.Origin));
        Assert.Equal(new Vector2(640, 360), game.ToSurface(width / 2f, height / 2f));
        // In the third case this is (-860, 0) on the surface, which is the first pixel of the
        // window.
        Assert.Equal(-game.Origin / scale, corner.ToWorld(default)); // the overlay reaches into the bars
        using var picture = SKBitmap.FromImage(screen.TakePicture());
        Assert.Equal(SKColors.Blue, picture.GetPixel(0, 0));
        Assert.Equal(SKColors.Red, picture.GetPixel(width / 2, height / 2));
        // With bars, the last pixel lies in one of them, where the stretched box of Root must not
        // reach. Without bars that pixel belongs to the surface and the check is skipped.
        if (left + top > 0)
            Assert.NotEqual(SKColors.Red, picture.GetPixel(width - 1, height - 1));
    }

    [Fact]
    public void A_quiet_frame_makes_no_garbage()
    {
        using var screen = new Headless();
        var page = new Node();
        for (var i = 0; i < 60; i++)
        {
            var row = new Row(4) { new Label(new TextStyle(), "Name"), new ColourBox(SKColors.Red).Sized(20, 20), new Button(null, "Play").Sized(80, 30) };
            row.Alpha = i % 2 == 0 ? 0.5f : 1;
            page.Add(row.At(i % 6 * 200, i / 6 * 40));
        }

        screen.Game.Root.Add(page);
        screen.Game.Pointer.MoveTo(new Vector2(90, 10));
        // Lets first-time work such as layout happen before the measuring starts.
        screen.Step(120);

        var before = GC.GetAllocatedBytesForCurrentThread();
        screen.Step(60);
        // An average over 60 frames, counted on this thread alone; up to 512 bytes a frame pass.
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / 60, 0, 512);
    }

    private sealed class Reporter(List<string> log) : Node
    {
        public List<string> Log => log;

        protected override void OnEnabled() => log.Add("enabled");

        protected override void OnFirstShown() => log.Add("first shown");

        protected override void OnEveryFrame() => log.Add("frame");

        protected override void Arrange() => log.Add("arrange");

        protected override void Draw(SKCanvas canvas) => log.Add("draw");
    }

    private sealed class Broken : Node
    {
        protected override void OnEveryFrame() => throw new NotSupportedException();

        protected override void Draw(SKCanvas canvas) => throw new NotSupportedException();
    }
}
