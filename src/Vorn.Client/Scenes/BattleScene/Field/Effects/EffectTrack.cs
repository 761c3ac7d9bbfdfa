namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>What an effect plays now and next.</summary>
public sealed class EffectTrack
{
    private readonly List<Entry> entries = [];

    /// <summary>How fast its time passes.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>None between two motions, and when all are over.</summary>
    public EffectMotion? Motion => entries.Count > 0 && Time >= 0 ? entries[0].Motion : null;

    /// <summary>Seconds since the motion began; of a loop, since its last round.</summary>
    public float Time { get; private set; }

    public bool IsEmpty => entries.Count == 0;

    public bool IsLooping => entries is [{ Loops: true }];

    public void Set(EffectMotion? motion, bool loops)
    {
        entries.Clear();
        Time = 0;
        if (motion is not null)
            entries.Add(new Entry(motion, loops, 0));
    }

    /// <param name="delay">Seconds of pause before it.</param>
    public void Queue(EffectMotion? motion, bool loops, float delay)
    {
        if (motion is null)
            return;
        if (entries.Count == 0)
            Time = -delay;
        entries.Add(new Entry(motion, loops, delay));
    }

    /// <summary>The next one begins at the latest when the step is over; what is left of the time is lost.</summary>
    public void Step(float seconds)
    {
        if (entries.Count == 0)
            return;

        var (motion, loops, _) = entries[0];
        Time += seconds * TimeScale;
        if (Time < motion.Length)
            return;
        if (loops && entries.Count == 1)
        {
            Time %= motion.Length;
            return;
        }

        entries.RemoveAt(0);
        Time = entries.Count > 0 ? -entries[0].Delay : 0;
    }

    private readonly record struct Entry(EffectMotion Motion, bool Loops, float Delay);
}
