using SkiaSharp;
using Vorn.Engine.Pictures;

namespace Vorn.Engine.Widgets;

/// <summary>A share of something: health, experience, a waiting time. The fill runs after the value by itself.</summary>
public class ProgressBar : Node
{
    private readonly Sprite track;
    private readonly float inset;
    private float shown;
    private float from;
    private float sinceChange = float.MaxValue;

    /// <param name="inset">Between the track's edge and the fill, in the drawing's own units.</param>
    public ProgressBar(Sprite track, Sprite fill, float inset = 4)
    {
        this.track = track;
        this.inset = inset;
        Fill = fill;
        Size = new(track.Size.Width, track.Size.Height);
    }

    public Sprite Fill { get; set; }

    /// <summary>How long the fill takes to its new place; 0 to be there at once.</summary>
    public float RunSeconds { get; set; } = 0.4f;

    /// <summary>From 0 to 1.</summary>
    public float Value
    {
        get;
        set
        {
            value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (field == value)
                return;

            field = value;
            from = shown;
            sinceChange = 0;
            if (!ActiveInTree || RunSeconds <= 0)
                Finish();
        }
    }

    /// <summary>Shows the value without running there.</summary>
    public void Finish()
    {
        shown = Value;
        sinceChange = float.MaxValue;
    }

    protected override void OnEveryFrame()
    {
        if (sinceChange >= RunSeconds)
            return;

        sinceChange += Game.Clocks.UnscaledDeltaTime;
        var share = Math.Min(1, sinceChange / RunSeconds);
        shown = from + (Value - from) * (1 - (1 - share) * (1 - share));
    }

    protected override void Draw(SKCanvas canvas)
    {
        track.Draw(canvas, SKRect.Create(Width, Height));
        if (shown <= 0)
            return;

        var edge = inset * Height / track.Size.Height;
        var height = Height - 2 * edge;
        Fill.Draw(canvas, SKRect.Create(edge, edge, Math.Max(height, (Width - 2 * edge) * shown), height)); // round ends need their room
    }
}
