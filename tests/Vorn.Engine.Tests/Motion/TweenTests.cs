/*
 * Checks tweens, clips, eases and the animator by moving the fields x and y, which are 0 at the
 * start of each test. Time goes on only when a test steps Tweens.Player, mostly through Step,
 * which passes the same seconds as scaled and unscaled time. MoveX reads its starting value from x
 * through a function, so where it begins depends on when its clip starts.
 */
using Vorn.Engine.Motion;
using Xunit;

namespace Vorn.Engine.Tests.Motion;

public sealed class TweenTests
{
    private float x;
    private float y;

    [Fact]
    public void A_sequence_goes_on_from_where_each_part_ended_and_finds_back()
    {
        var calls = 0;
        x = 5;
        var tween = new Tween(Clip.Sequence(MoveX(10, 1), Clip.Call(() => calls++), Clip.Together(MoveX(30, 1), Clip.Value(0, 1, 0.5f, v => y = v, Ease.Linear))));
        tween.Completed = () => calls += 10;
        tween.Start();

        Step(0.5f);
        // Half of the way from 5 to 10.
        Assert.Equal((7.5f, 0f, 0), (x, y, calls));
        Step(1);
        // At 1.5 seconds the second move is halfway from 10, where the first one ended, to 30; y
        // needs only half a second and is done. At 2 seconds the completion adds its 10 to the
        // calls.
        Assert.Equal((20f, 1f, 1), (x, y, calls));
        Step(1);
        Assert.Equal((30f, 1f, 11), (x, y, calls));
        Assert.False(tween.IsPlaying);

        tween.PlayBackwards();
        Step(1.5f);
        // From the end at 2 seconds back to 0.5. The call at 1 second is passed on the way but
        // does not count again.
        Assert.Equal((7.5f, 0f, 11), (x, y, calls));
        tween.Rewind();
        Assert.Equal(5, x);
    }

    [Fact]
    public void Restart_repeats_the_same_way_and_start_a_new_one()
    {
        var tween = Tween.Start(MoveX(10, 1));
        Step(2);

        // Restart keeps the remembered start of 0 and so reaches 5 halfway, while Start below
        // reads x anew and goes from 8 to 9.
        tween.Restart();
        Step(0.5f);
        Assert.Equal(5, x);

        x = 8;
        tween.Start();
        Step(0.5f);
        Assert.Equal(9, x);
    }

    [Fact]
    public void Real_time_goes_on_while_the_game_stands()
    {
        Tween.Start(MoveX(10, 1));
        Tween.Start(Clip.Value(0, 10, 1, v => y = v, Ease.Linear), unscaled: true);

        Tweens.Player.Step(scaled: 0, unscaled: 0.5f);

        Assert.Equal((0f, 5f), (x, y));
    }

    [Fact]
    public void A_loop_swings_and_a_tween_without_a_target_ends()
    {
        var isWanted = true;
        var tween = new Tween(MoveX(10, 1)) { Loops = true, Swings = true, IsWanted = () => isWanted }.Start();

        Step(1.25f);
        // A quarter second into the way back from 10. One second later, at 2.25, it has turned
        // again at 0 and stands at 2.5.
        Assert.Equal(7.5f, x);
        Step(1);
        Assert.Equal(2.5f, x);

        // The target is asked for before anything is written: x stays at 2.5 and the tween leaves
        // the player.
        isWanted = false;
        Step(1);
        Assert.Equal((2.5f, false, 0), (x, tween.IsPlaying, Tweens.Player.Count));
    }

    [Fact]
    public void A_motion_may_start_and_stop_others_while_it_is_stepped()
    {
        var second = new Tween(MoveX(10, 1));
        var third = Tween.Start(Clip.Value(0, 10, 5, v => y = v, Ease.Linear));
        Tween.Start(Clip.Wait(1), completed: () =>
        {
            second.Start();
            third.Stop();
        });

        // The wait ends in this step. The third has reached 10 / 5 = 2 and stops there, while the
        // second starts without using any of this step, so the next half second brings x to 5.
        Step(1);
        Step(0.5f);

        Assert.Equal((5f, 2f), (x, y));
    }

    [Fact]
    public void Every_ease_leads_from_start_to_end()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, ease.Apply(0), 4);
            Assert.Equal(1, ease.Apply(1), 4);
        }

        Assert.Equal(0.75f, Ease.OutQuad.Apply(0.5f), 4);
        // Only the ends are fixed; in between an ease may go beyond 1.
        Assert.True(Ease.OutBack.Apply(0.7f) > 1);
    }

    [Fact]
    public void An_animator_follows_triggers_flags_and_the_end_of_its_motions()
    {
        var animator = new Animator();
        // The state declared first is the one the animator begins in, which is why "Open" works
        // right away. "Close" names no origin and so works from other states too.
        animator.State("Closed").On("Close");
        animator.State("Opening", MoveX(10, 1)).On("Open", from: "Closed").Then("Opened");
        animator.State("Opened", Clip.Value(0, 1, 1, v => y = v, Ease.Linear), loops: true);
        animator.State("Broken").When("IsBroken");

        animator.SetTrigger("Open");
        Step(0.5f);
        Assert.Equal(("Opening", 0.5f), (animator.Current!.Name, animator.Current.NormalizedTime));
        Step(0.5f);
        Assert.Equal("Opened", animator.Current.Name);
        animator.SetTrigger("Open"); // only a closed one opens
        Step(0.5f);
        Assert.Equal(("Opened", 10f, 0.5f), (animator.Current.Name, x, y));

        animator.SetBool("IsBroken", true);
        // A flag changes the state at once, without a step.
        Assert.Equal(("Broken", 10f, 0f), (animator.Current.Name, x, y)); // the loop is put back, the opened lid stays
        animator.SetTrigger("Close");
        // The flag is true already, so setting it again is no change and does not lead back from
        // "Closed" to "Broken".
        animator.SetBool("IsBroken", true);
        Assert.Equal("Closed", animator.Current.Name);
        Assert.False(animator.HasTrigger("IsBroken"));
    }

    private static void Step(float seconds) => Tweens.Player.Step(seconds, seconds);

    private Clip MoveX(float to, float duration) => Clip.Value(() => x, to, duration, v => x = v, Ease.Linear);
}
