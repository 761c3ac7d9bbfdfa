namespace Vorn.Engine.Motion;

/// <summary>
/// The states of a view, each with a motion of its own, switched by named triggers and flags. The first state is the
/// one it starts in.
/// <code>
/// animator.State("Closed");
/// animator.State("Opening", lidOpens).On("Open").Then("Opened");
/// animator.State("Opened", glow, loops: true);
/// </code>
/// </summary>
public sealed class Animator
{
    private readonly List<AnimatorState> states = [];
    private readonly List<(string Name, string? From, AnimatorState To)> triggers = [];
    private readonly List<(string Name, bool Value, AnimatorState To)> flagRules = [];
    private readonly HashSet<string> flagsOn = [];

    /// <summary>Runs on real time instead of game time.</summary>
    public bool Unscaled { get; init; }

    /// <summary>Asked in every frame of a motion: it ends by itself when the view is gone.</summary>
    public Func<bool>? IsWanted { get; init; }

    /// <summary>Null only before the first state is added.</summary>
    public AnimatorState? Current { get; private set; }

    public AnimatorState State(string name, Clip? clip = null, bool loops = false)
    {
        if (Find(name) is not null)
            throw new ArgumentException($"There are two states {name}");
        var tween = new Tween(clip ?? Clip.Wait(0)) { Unscaled = Unscaled, Loops = loops && clip is not null, IsWanted = IsWanted };
        var state = new AnimatorState(this, name, tween);
        states.Add(state);
        if (Current is null)
            Enter(state);
        return state;
    }

    public bool HasTrigger(string name) => triggers.Exists(rule => rule.Name == name);

    /// <summary>Goes to the state that waits for this trigger; when none does, nothing happens.</summary>
    public void SetTrigger(string name)
    {
        foreach (var (trigger, from, to) in triggers)
        {
            if (trigger != name || (from is not null && from != Current?.Name))
                continue;
            Enter(to);
            return;
        }
    }

    public void SetBool(string name, bool value)
    {
        if (!(value ? flagsOn.Add(name) : flagsOn.Remove(name)))
            return;
        foreach (var (flag, wanted, to) in flagRules)
        {
            if (flag != name || wanted != value)
                continue;
            Enter(to);
            return;
        }
    }

    /// <summary>Enters the state now; one that is playing starts again.</summary>
    public void Play(string name) => Enter(Find(name) ?? throw new ArgumentException($"There is no state {name}"));

    internal void AddTrigger(string name, string? from, AnimatorState to) => triggers.Add((name, from, to));

    internal void AddFlag(string name, bool value, AnimatorState to) => flagRules.Add((name, value, to));

    private AnimatorState? Find(string name) => states.Find(state => state.Name == name);

    private void Enter(AnimatorState state)
    {
        if (Current is { } last)
        {
            if (last.Tween.Loops)
                last.Tween.Rewind(); // a loop is left in its middle; the end of any other motion is what the next state builds on
            else
                last.Tween.Stop();
        }

        Current = state;
        state.Tween.Start();
    }
}

public sealed class AnimatorState
{
    private readonly Animator animator;

    internal AnimatorState(Animator animator, string name, Tween tween)
    {
        this.animator = animator;
        Name = name;
        Tween = tween;
    }

    public string Name { get; }

    /// <summary>In seconds; 0 for a state without a motion.</summary>
    public float Length => Tween.Length;

    /// <summary>0 to 1, and 1 from the end on; a loop counts its rounds.</summary>
    public float NormalizedTime => Tween.NormalizedTime;

    internal Tween Tween { get; }

    /// <summary>Entered when this trigger is set, from any state or only from the one given.</summary>
    public AnimatorState On(string trigger, string? from = null)
    {
        animator.AddTrigger(trigger, from, this);
        return this;
    }

    /// <summary>Entered when this flag changes to the value.</summary>
    public AnimatorState When(string flag, bool value = true)
    {
        animator.AddFlag(flag, value, this);
        return this;
    }

    /// <summary>The state that follows by itself when the motion is over.</summary>
    public AnimatorState Then(string next)
    {
        Tween.Completed = () => animator.Play(next);
        return this;
    }
}
