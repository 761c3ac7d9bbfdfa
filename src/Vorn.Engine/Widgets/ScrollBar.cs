/*
 * Draws a track with a thumb along Y and turns pointer places into the area's NormalizedOffset;
 * the place itself is kept in the area alone, so thumb and content can't drift apart. A press goes
 * through Grasp, which sets grip, and a drag after it through Pull, which relies on that grip.
 */
using System.Numerics;
using SkiaSharp;
using Vorn.Engine.Pictures;

namespace Vorn.Engine.Widgets;

/// <summary>Shows where in its content a scroll area is, and pulls it. Gone while everything fits.</summary>
public class ScrollBar : Node
{
    private readonly ScrollArea area;
    private readonly Sprite track;
    private readonly Sprite thumb;
    private float grip;

    public ScrollBar(ScrollArea area, Sprite track, Sprite thumb)
    {
        this.area = area;
        this.track = track;
        this.thumb = thumb;
        area.HasBar = true;
        Size = new Vector2(track.Size.Width, track.Size.Height);
        Pointer.Pressed = args => Grasp(FromWorld(args.Position).Y);
        Pointer.Dragged = args => Pull(FromWorld(args.Position).Y);
        Pointer.Scrolled = area.Turn;
    }

    /// <summary>
    /// The share in sight, but at least 48, or the whole bar if that is shorter: 300 high with 900
    /// hidden gives 300 * 300 / 1200 = 75.
    /// </summary>
    private float ThumbLength => Math.Max(Math.Min(48, Height), Height * area.Height / Math.Max(1, area.Height + area.MaxOffset));

    private float ThumbTop => (Height - ThumbLength) * Math.Clamp(area.NormalizedOffset, 0, 1);

    private void Grasp(float y)
    {
        grip = y - ThumbTop;
        if (grip >= 0 && grip < ThumbLength)
            return;

        grip = ThumbLength / 2; // beside the thumb: it comes to the pointer
        Pull(y);
    }

    /// <summary>
    /// The reverse of ThumbTop; the 1 keeps a thumb as long as the bar from dividing by zero.
    /// </summary>
    private void Pull(float y) => area.NormalizedOffset = Math.Clamp((y - grip) / Math.Max(1, Height - ThumbLength), 0, 1);

    protected internal override bool Contains(Vector2 point) => area.MaxOffset > 0 && point.X >= -8 && point.X < Width + 8 && point.Y >= 0 && point.Y < Height;

    protected override void Draw(SKCanvas canvas)
    {
        if (area.MaxOffset <= 0)
            return;

        track.Draw(canvas, SKRect.Create(Width, Height));
        thumb.Draw(canvas, SKRect.Create(0, ThumbTop, Width, ThumbLength));
    }
}
