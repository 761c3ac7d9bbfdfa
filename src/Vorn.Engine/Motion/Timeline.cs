/*
 * Plays clips along one time axis, in either direction. Show first rewinds, last to first, what
 * lies ahead of the new time, then shows what has been reached in order of start, so later clips
 * build on earlier ones. The time shown last tells which clips were already passed.
 */
namespace Vorn.Engine.Motion;

/// <summary>Clips that start at given times. Each takes its start values when its turn comes, so one can go on where another ended.</summary>
public sealed class Timeline : Clip
{
    private const float Before = -1;

    private readonly List<Entry> entries = [];
    private float length;
    private float shown = Before;

    public override float Length => length;

    public Timeline Add(float start, Clip clip)
    {
        var at = entries.Count;
        // Clips with equal starts keep the order they were added in.
        while (at > 0 && entries[at - 1].Start > start)
            at--;
        entries.Insert(at, new Entry(start, clip));
        length = MathF.Max(length, start + clip.Length);
        return this;
    }

    protected internal override void Begin()
    {
        shown = Before;
        foreach (var entry in entries)
            entry.HasBegun = false;
    }

    protected internal override void Show(float time)
    {
        for (var i = entries.Count - 1; i >= 0 && entries[i].Start > time; i--)
        {
            if (entries[i].Start <= shown)
                entries[i].Clip.Rewind();
        }

        foreach (var entry in entries)
        {
            if (entry.Start > time)
                break;
            var end = entry.Start + entry.Clip.Length;
            // Going from 1 to 1.2, a clip that ended at 1 is skipped, but one ending at 1.1 still
            // gets its final Show.
            if (end <= shown && end <= time)
                continue; // was at its end already
            if (!entry.HasBegun)
            {
                entry.HasBegun = true;
                entry.Clip.Begin();
            }

            entry.Clip.Show(MathF.Min(time - entry.Start, entry.Clip.Length));
        }

        shown = time;
    }

    protected internal override void Rewind()
    {
        Show(0);
        // Lets clips without length at 0 run again on replay.
        shown = Before;
    }

    private sealed class Entry(float start, Clip clip)
    {
        public float Start { get; } = start;

        public Clip Clip { get; } = clip;

        public bool HasBegun { get; set; }
    }
}
