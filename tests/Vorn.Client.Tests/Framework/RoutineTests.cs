/*
 * Steps the client's coroutines by hand and reads from a shared log how far they have come. Steps
 * writes its name when it is entered and the name with a number after each wait, so the log shows
 * in which pass a routine went on. Frame runs just the pass of the coroutine manager, while the
 * tests about errors, stopping and time step the whole simulated screen.
 */
using System.Collections;
using Vorn.Client.Framework;

namespace Vorn.Client.Tests.Framework;

public sealed class RoutineTests : IDisposable
{
    private readonly ClientScreen client = new();
    private readonly List<string> log = [];

    public void Dispose() => client.Dispose();

    private void Frame() => JinterCoroutineManager.UpdateCoroutine();

    /// <summary>
    /// As an iterator it logs nothing when it is called, only when it is first moved on: with two
    /// waits it writes "a", then "a1", then "a2".
    /// </summary>
    private IEnumerator Steps(string name, params object?[] waits)
    {
        log.Add(name);
        for (var i = 0; i < waits.Length; i++)
        {
            yield return waits[i];
            log.Add(name + (i + 1));
        }
    }

    [Fact]
    public void The_first_step_runs_inside_the_start_and_the_next_in_the_frames_pass()
    {
        JinterCoroutiner.StartCoroutine(Steps("a", null, null), _ => log.Add("done"));
        Assert.Equal(["a"], log);
        Frame();
        Assert.Equal(["a", "a1"], log);
        Frame();
        Frame();
        Assert.Equal(["a", "a1", "a2", "done"], log);
    }

    [Fact]
    public void A_parent_goes_on_one_step_after_its_child_has_ended()
    {
        JinterCoroutiner.StartCoroutine(Steps("parent", Steps("child", null, null)));
        Frame();
        Assert.Equal(["parent", "child", "child1", "child2"], log);
        // One pass took the child through both of its waits, but the parent needs this further one
        // to get to "parent1".
        Frame();
        Assert.Equal(["parent", "child", "child1", "child2", "parent1"], log);
    }

    [Fact]
    public void Stopping_a_parent_forgets_what_its_child_would_have_called()
    {
        var wait = new JinterCoroutineTime(0.01f);
        wait.OnComplete(_ => log.Add("waited"));
        var parent = JinterCoroutiner.StartCoroutine(Steps("parent", wait));
        parent.Stop();
        client.Screen.Step(5);
        Assert.Equal(["parent"], log);
        Assert.Equal(E_CoroutineState.Stop, wait.CoroutineState);
    }

    [Fact]
    public void An_error_costs_the_later_routines_one_frame_and_no_more()
    {
        // Its start reaches only the yield, so the throw comes in the first frame, before the
        // later routine has had its turn.
        JinterCoroutiner.StartCoroutine(Fail());
        JinterCoroutiner.StartCoroutine(Steps("later", null, null));
        Assert.Throws<InvalidOperationException>(() => client.Screen.Step()); // a game on the screen logs it and goes on
        Assert.Equal(["later"], log);
        client.Screen.Step();
        Assert.Equal(["later", "later1"], log);

        static IEnumerator Fail()
        {
            yield return null;
            throw new InvalidOperationException("a broken screen");
        }
    }

    [Fact]
    public void A_sequence_runs_its_waits_one_after_the_other()
    {
        var ends = new List<double>();
        var sequence = new JinterCoroutineSequence();
        for (var i = 0; i < 3; i++)
            sequence.AddCoroutine(new JinterCoroutineTime(1).OnComplete(_ => ends.Add(client.Screen.Clocks.Time)));
        sequence.OnComplete(_ => log.Add("done")).Start(true);
        client.Screen.StepSeconds(3.2);
        // Waits that ran side by side would have ended together at 1. The ends are rounded because
        // a wait ends with a frame, not exactly on the second.
        Assert.Equal([1, 2, 3], ends.Select(time => Math.Round(time)));
        Assert.Equal(["done"], log);
    }

    [Fact]
    public void The_clock_of_a_paused_game_stands_still()
    {
        JinterCoroutineTime.StartCoroutine(0.1f, _ => log.Add("rang"));
        client.Screen.Clocks.TimeScale = 0;
        // Ten times the wait of 0.1, so a clock that ignored TimeScale would have rung by now.
        client.Screen.StepSeconds(1);
        Assert.Empty(log);
        client.Screen.Clocks.TimeScale = 1;
        client.Screen.StepSeconds(0.2);
        Assert.Equal(["rang"], log);
    }
}
