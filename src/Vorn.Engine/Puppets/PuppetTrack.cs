namespace Vorn.Engine.Puppets;

/// <summary>What a puppet plays now and next, and how one motion passes into the other.</summary>
public sealed class PuppetTrack
{
    private readonly List<PuppetEntry> entries = [];
    private PartPose[] shown = [];
    private PartPose[] left = [];
    private PuppetEntry? leaving;
    private float blendTime;
    private float blended;

    /// <summary>The moment of impact or release inside a motion, however fast it is played.</summary>
    public event Action? Hit;

    /// <summary>The share of a round by which loops are ahead, so that a row of heroes does not breathe and blink in step.</summary>
    public float Phase { get; set; }

    public PuppetEntry? Current => entries.Count > 0 ? entries[0] : null;

    /// <summary>The one that plays and those that wait.</summary>
    public IReadOnlyList<PuppetEntry> Entries => entries;

    /// <summary>Plays the motion at once and forgets what was waiting. Null is the empty motion.</summary>
    public PuppetEntry Set(PuppetMotion? motion, bool loops = false, Action? completed = null)
    {
        var entry = new PuppetEntry(motion, loops, 0, motion?.BlendTime ?? 0, completed, Phase);
        var last = Current;
        entries.Clear();
        entries.Add(entry);
        Blend(last, entry);
        return entry;
    }

    /// <summary>Plays the motion after those that wait; a loop before it ends its round first.</summary>
    public PuppetEntry Queue(PuppetMotion? motion, bool loops = false, float delay = 0, Action? completed = null)
    {
        if (entries.Count == 0)
            return Set(motion, loops, completed);

        // A unit told to stand, again and again, must not gather an endless queue.
        var last = entries[^1];
        if (loops && last.Loops && last.Motion == motion && delay <= 0 && completed is null)
            return last;

        var entry = new PuppetEntry(motion, loops, MathF.Max(0, delay), motion?.BlendTime ?? 0.12f, completed, Phase);
        entries.Add(entry);
        PlanNext();
        return entry;
    }

    public bool IsPlaying(string motion)
    {
        foreach (var entry in entries)
        {
            if (entry.Motion?.Name == motion)
                return true;
        }

        return false;
    }

    public void Step(float seconds)
    {
        var rest = (double)seconds;
        while (Current is { } entry)
        {
            var end = entries.Count > 1 ? entries[1].StartAt : double.MaxValue;
            var from = entry.Time;
            entry.Time = Math.Min(from + rest, end);
            var passed = entry.Time - from;
            blended += (float)passed;
            if (leaving is not null)
                leaving.Time += passed;

            Report(entry, from, entry.Time);
            if (Current != entry || entry.Time < end)
                return; // still playing, or a callback gave the puppet something else to do

            rest -= passed;
            entries.RemoveAt(0);
            PlanNext();
            Blend(entry, entries[0]);
        }
    }

    internal bool HasClosedEyes => Current is { Motion: { } motion } entry && motion.HasClosedEyesAt(entry.MotionTime);

    /// <summary>The pose of this moment; valid until the next call.</summary>
    internal ReadOnlySpan<PartPose> Sample(PuppetFigure figure)
    {
        var count = figure.Rig.SlotCount;
        if (shown.Length != count)
        {
            shown = new PartPose[count];
            left = new PartPose[count];
            leaving = null;
            blendTime = 0;
        }

        figure.Sample(Current, shown);
        if (blended >= blendTime)
        {
            leaving = null;
            return shown;
        }

        if (leaving is not null)
            figure.Sample(leaving, left);
        var share = blended / blendTime;
        for (var i = 0; i < count; i++)
            shown[i] = PartPose.Mix(left[i], shown[i], share);
        return shown;
    }

    private void PlanNext()
    {
        if (entries.Count < 2 || entries[1].StartAt > 0)
            return;
        var now = entries[0];
        var end = now.Loops ? Math.Max(1, Math.Ceiling(now.Time / now.Length)) * now.Length : Math.Max(now.Length, now.Time);
        entries[1].StartAt = end + entries[1].Delay;
    }

    private void Blend(PuppetEntry? from, PuppetEntry to)
    {
        if (blended < blendTime)
        {
            // Changed again half way: what was seen last stands still and passes into the new motion.
            leaving = null;
            shown.CopyTo(left, 0);
        }
        else
        {
            leaving = from;
        }

        blendTime = from is null ? 0 : to.BlendTime;
        blended = 0;
    }

    private void Report(PuppetEntry entry, double from, double to)
    {
        if (entry.Motion is not { } motion)
        {
            var completed = entry.Completed;
            entry.Completed = null;
            completed?.Invoke();
            return;
        }

        var round = entry.Loops ? Math.Floor(from / motion.Length) * motion.Length : 0;
        while (Current == entry && round < to)
        {
            foreach (var hit in motion.Hits)
            {
                if (round + hit >= from && round + hit < to)
                    Hit?.Invoke();
            }

            round += motion.Length;
            if (Current == entry && round > from && round <= to)
                entry.Completed?.Invoke();
            if (!entry.Loops)
                return;
        }
    }
}
