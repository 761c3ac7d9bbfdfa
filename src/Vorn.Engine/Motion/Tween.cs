namespace Vorn.Engine.Motion;

/// <summary>Plays a clip: once or for ever, forwards or backwards, again and again. Belongs to the main thread.</summary>
public sealed class Tween(Clip clip)
{
    private bool hasBegun;
    private int direction = 1;

    /// <summary>Runs on real time: it goes on at its own pace while the game is fast or paused.</summary>
    public bool Unscaled { get; init; }

    /// <summary>For ever, until it is stopped; the clip must have a length.</summary>
    public bool Loops { get; init; }

    /// <summary>Every second round of a loop runs backwards.</summary>
    public bool Swings { get; init; }

    /// <summary>Runs when the motion has reached its end (going backwards: its start); not when it is stopped.</summary>
    public Action? Completed { get; set; }

    /// <summary>Asked in every frame: the tween ends by itself when what it moves is gone.</summary>
    public Func<bool>? IsWanted { get; init; }

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds since the start of the clip; of a loop, since its first round.</summary>
    public float Time { get; private set; }

    public float Length => clip.Length;

    /// <summary>1 at the end; of a loop, the number of rounds.</summary>
    public float NormalizedTime => clip.Length > 0 ? Time / clip.Length : 1;

    internal bool IsListed { get; set; }

    /// <summary>Plays the clip at once from where things stand now.</summary>
    public static Tween Start(Clip clip, Action? completed = null, bool unscaled = false)
        => new Tween(clip) { Unscaled = unscaled, Completed = completed }.Start();

    /// <summary>From the start, taking the present state of things as the start.</summary>
    public Tween Start()
    {
        hasBegun = false;
        Time = 0;
        return Play();
    }

    /// <summary>From the start, and things go back to where they were when it was played first.</summary>
    public Tween Restart()
    {
        Rewind();
        return Play();
    }

    /// <summary>Forwards from where the motion stands.</summary>
    public Tween Play() => Go(1);

    /// <summary>Back to the start from where the motion stands.</summary>
    public Tween PlayBackwards() => Go(-1);

    /// <summary>Leaves everything as it is.</summary>
    public void Stop() => IsPlaying = false;

    /// <summary>Stops and puts everything back to where it was.</summary>
    public void Rewind()
    {
        IsPlaying = false;
        Time = 0;
        if (hasBegun)
            clip.Rewind();
    }

    /// <summary>Jumps to the end.</summary>
    public void Finish()
    {
        if (!IsPlaying)
            return;
        Time = direction > 0 ? clip.Length : 0;
        ShowNow();
        End();
    }

    /// <summary>Goes on as if so much time had passed.</summary>
    public Tween Skip(float seconds)
    {
        Step(seconds);
        return this;
    }

    internal void Step(float seconds)
    {
        if (IsWanted is { } isWanted && !isWanted())
        {
            IsPlaying = false;
            return;
        }

        Time += seconds * direction;
        var isOver = direction > 0 ? !Loops && Time >= clip.Length : Time <= 0;
        Time = Math.Clamp(Time, 0, Loops ? float.MaxValue : clip.Length);
        ShowNow();
        if (isOver && IsPlaying) // what the clip called may have stopped it
            End();
    }

    private Tween Go(int newDirection)
    {
        direction = newDirection;
        if (!hasBegun)
        {
            hasBegun = true;
            clip.Begin();
        }

        IsPlaying = true;
        Tweens.Player.Add(this);
        ShowNow();
        return this;
    }

    private void ShowNow()
    {
        if (!Loops)
        {
            clip.Show(Time);
            return;
        }

        var round = MathF.Floor(Time / clip.Length);
        var time = Time - round * clip.Length;
        clip.Show(Swings && round % 2 == 1 ? clip.Length - time : time);
    }

    private void End()
    {
        IsPlaying = false;
        Completed?.Invoke();
    }
}
