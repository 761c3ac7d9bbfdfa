namespace Vorn.Engine;

/// <summary>The two times that a game knows. They go with its frames: the device's clock can be set, and would leap over what runs.</summary>
public interface IClocks
{
    /// <summary>Seconds of game time since the start; stands still while the game is paused.</summary>
    double Time { get; }

    /// <summary>Seconds of game time that this frame took.</summary>
    float DeltaTime { get; }

    double UnscaledTime { get; }

    float UnscaledDeltaTime { get; }

    float TimeScale { get; set; }
}

/// <summary>Clocks that move only when they are told to.</summary>
public sealed class FrameClocks : IClocks
{
    /// <summary>After a longer hitch the game goes on from where it was instead of leaping.</summary>
    public const float LongestFrame = 0.1f;

    public double Time { get; private set; }

    public float DeltaTime { get; private set; }

    public double UnscaledTime { get; private set; }

    public float UnscaledDeltaTime { get; private set; }

    public float TimeScale { get; set; } = 1;

    public void Step(float seconds)
    {
        UnscaledDeltaTime = seconds;
        UnscaledTime += seconds;
        DeltaTime = Math.Min(seconds, LongestFrame) * TimeScale;
        Time += DeltaTime;
    }
}
