namespace Vorn.Engine.Puppets;

/// <summary>One playing of a motion, or of none: then the puppet stands as it is drawn.</summary>
public sealed class PuppetEntry
{
    private readonly float phase;

    internal PuppetEntry(PuppetMotion? motion, bool loops, float delay, float blendTime, Action? completed, float phase = 0)
    {
        this.phase = motion is { Hits.Length: 0 } ? phase * motion.Length : 0;
        Motion = motion;
        Loops = loops && motion is not null;
        Delay = delay;
        BlendTime = blendTime;
        Completed = completed;
    }

    public PuppetMotion? Motion { get; }

    public bool Loops { get; }

    /// <summary>Seconds of pause between the end of the entry before and this one.</summary>
    public float Delay { get; }

    /// <summary>Runs when the motion has been played through; of a loop, after each round.</summary>
    public Action? Completed { get; set; }

    /// <summary>Seconds since the entry came to its turn, over all rounds of a loop.</summary>
    public double Time { get; internal set; }

    public float Length => Motion?.Length ?? 0;

    public bool IsComplete => Time >= Length;

    internal float BlendTime { get; }

    /// <summary>The time of the entry before at which this one takes over.</summary>
    internal double StartAt { get; set; }

    /// <summary>The moment inside the motion.</summary>
    internal float MotionTime => Motion is null ? 0 : (float)(Loops ? (Time + phase) % Motion.Length : Math.Min(Time, Motion.Length));
}
