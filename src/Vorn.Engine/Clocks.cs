namespace Vorn.Engine;

/// <summary>The three times that the game knows. The host moves the first two, once per frame.</summary>
public interface IClocks
{
    /// <summary>Seconds of game time since the start; stands still while the game is paused.</summary>
    double Time { get; }

    /// <summary>Seconds of game time that this frame took.</summary>
    float DeltaTime { get; }

    double UnscaledTime { get; }

    float UnscaledDeltaTime { get; }

    float TimeScale { get; set; }

    /// <summary>The device's clock.</summary>
    DateTime Now { get; }

    DateTime UtcNow { get; }
}

/// <summary>Clocks that move only when they are told to.</summary>
/// <param name="utcNow">The device's clock; null for one that moves with the frames, which starts on a fixed day.</param>
public sealed class FrameClocks(Func<DateTime>? utcNow = null) : IClocks
{
    /// <summary>After a longer hitch the game goes on from where it was instead of leaping.</summary>
    public const float LongestFrame = 0.1f;

    private static readonly DateTime Start = new(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    public double Time { get; private set; }

    public float DeltaTime { get; private set; }

    public double UnscaledTime { get; private set; }

    public float UnscaledDeltaTime { get; private set; }

    public float TimeScale { get; set; } = 1;

    public DateTime UtcNow => utcNow?.Invoke() ?? Start.AddSeconds(UnscaledTime);

    public DateTime Now => utcNow is null ? UtcNow : UtcNow.ToLocalTime();

    public void Step(float seconds)
    {
        UnscaledDeltaTime = seconds;
        UnscaledTime += seconds;
        DeltaTime = Math.Min(seconds, LongestFrame) * TimeScale;
        Time += DeltaTime;
    }
}
