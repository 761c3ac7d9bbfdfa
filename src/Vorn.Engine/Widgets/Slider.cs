/*
 * Keeps a number between Min and Max and shows it as a handle on a track that is filled up to the
 * handle. Pointer places along X become a Value in Pull, after Grasp has set grip; Share turns the
 * value back into a place for Arrange and Draw. Changes go through Set, which rounds, limits and
 * reports them.
 */
using System.Numerics;
using SkiaSharp;
using Vorn.Engine.Pictures;

namespace Vorn.Engine.Widgets;

/// <summary>A value to pull.</summary>
public class Slider : Node
{
    private readonly Sprite track;
    private readonly Sprite fill;
    private readonly Node handle;
    private float value;
    /// <summary>
    /// From the middle of the handle to the pointer, so the handle doesn't jump when it is grasped
    /// off its middle.
    /// </summary>
    private float grip;

    public Slider(Sprite track, Sprite fill, Sprite handle)
    {
        this.track = track;
        this.fill = fill;
        this.handle = new Picture(handle) { IgnoresPointer = true };
        Size = new Vector2(track.Size.Width, track.Size.Height);
        Add(this.handle);
        Pointer.Pressed = args => Grasp(FromWorld(args.Position).X);
        Pointer.Dragged = args => Pull(FromWorld(args.Position).X);
    }

    /// <summary>Raised exactly when the value changes, from code too.</summary>
    public event Action<float>? Changed;

    public float Min { get; set; }

    public float Max { get; set; } = 1;

    public bool WholeNumbers { get; set; }

    public float Value
    {
        get => value;
        set => Set(value, notifies: true);
    }

    /// <summary>Where the middle of the handle stands.</summary>
    public float HandlePosition => handle.Width / 2 + (Width - handle.Width) * Share;

    public void SetSilently(float newValue) => Set(newValue, notifies: false);

    public void ClearListeners() => Changed = null;

    private void Set(float newValue, bool notifies)
    {
        // Limited after rounding, so with Max 10 a 10.6 becomes 11 and then 10.
        newValue = Math.Clamp(WholeNumbers ? MathF.Round(newValue) : newValue, Min, Max);
        if (value == newValue)
            return;

        value = newValue;
        if (notifies)
            Changed?.Invoke(value);
    }

    private void Grasp(float x)
    {
        grip = x - HandlePosition;
        if (Math.Abs(grip) <= handle.Width / 2)
            return;

        grip = 0; // beside the handle: it comes to the pointer
        Pull(x);
    }

    /// <summary>
    /// The reverse of HandlePosition: 220 wide with a handle of 20, x 60 and no grip give 50 / 200,
    /// a quarter of the range.
    /// </summary>
    private void Pull(float x) =>
        Value = Min + Math.Clamp((x - grip - handle.Width / 2) / Math.Max(1, Width - handle.Width), 0, 1) * (Max - Min);

    private float Share => Max > Min ? (value - Min) / (Max - Min) : 0;

    protected override void Arrange() => handle.Position = new Vector2((Width - handle.Width) * Share, (Height - handle.Height) / 2);

    protected override void Draw(SKCanvas canvas)
    {
        var top = (Height - track.Size.Height) / 2;
        track.Draw(canvas, SKRect.Create(0, top, Width, track.Size.Height));
        // The fill lies as far from the track's left end as from its top.
        var inset = (track.Size.Height - fill.Size.Height) / 2;
        if (Share > 0)
            fill.Draw(canvas, SKRect.Create(inset, top + inset, HandlePosition - inset, fill.Size.Height));
    }
}
