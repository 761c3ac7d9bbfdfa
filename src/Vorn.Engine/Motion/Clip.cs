namespace Vorn.Engine.Motion;

/// <summary>Something that moves for a time: a value, or several clips one after another. Played by a <see cref="Tween"/>.</summary>
public abstract class Clip
{
    /// <summary>In seconds.</summary>
    public abstract float Length { get; }

    /// <summary>Takes the present state of things as the start of the motion.</summary>
    protected internal abstract void Begin();

    /// <summary>Puts things where they are at this time, between 0 and the length.</summary>
    protected internal abstract void Show(float time);

    /// <summary>Puts things back to where they were before the clip.</summary>
    protected internal virtual void Rewind() => Show(0);

    /// <summary>A value between two numbers, given to the action in every frame.</summary>
    public static Clip Value(float from, float to, float duration, Action<float> apply, Ease ease = Ease.OutQuad)
        => new ValueClip(() => from, to, duration, apply, ease);

    /// <summary>The same from wherever the value stands when the clip begins.</summary>
    public static Clip Value(Func<float> from, float to, float duration, Action<float> apply, Ease ease = Ease.OutQuad)
        => new ValueClip(from, to, duration, apply, ease);

    public static Clip Wait(float duration) => new ValueClip(static () => 0, 0, duration, static _ => { }, Ease.Linear);

    /// <summary>Runs the action once when the motion comes by, forwards only.</summary>
    public static Clip Call(Action action) => new CallClip(action);

    public static Clip Sequence(params ReadOnlySpan<Clip> clips)
    {
        var timeline = new Timeline();
        foreach (var clip in clips)
            timeline.Add(timeline.Length, clip);
        return timeline;
    }

    public static Clip Together(params ReadOnlySpan<Clip> clips)
    {
        var timeline = new Timeline();
        foreach (var clip in clips)
            timeline.Add(0, clip);
        return timeline;
    }

    private sealed class ValueClip(Func<float> start, float to, float duration, Action<float> apply, Ease ease) : Clip
    {
        private float from;

        public override float Length => duration;

        protected internal override void Begin() => from = start();

        protected internal override void Show(float time)
            => apply(time >= duration ? to : from + (to - from) * ease.Apply(time / duration));
    }

    private sealed class CallClip(Action action) : Clip
    {
        public override float Length => 0;

        protected internal override void Begin()
        {
        }

        protected internal override void Show(float time) => action();

        protected internal override void Rewind()
        {
        }
    }
}
