/*
 * Shifts an oversized content node behind a clipped frame along one axis, by the distance held in
 * Offset. The pointer handlers only set Offset, speed, wheelTarget and isPulled; OnEveryFrame then
 * moves Offset on, and Arrange puts the content there. A pull goes before a glide to wheelTarget,
 * and a glide before the run-out of a throw, which also brings an overstretched Offset back
 * between 0 and MaxOffset. DrawOver lays fades and a bar over the content.
 */
using System.Numerics;
using SkiaSharp;

namespace Vorn.Engine.Widgets;

/// <summary>Content that is larger than its frame, to be pulled or turned with the wheel.</summary>
public class ScrollArea : Node
{
    private const float WheelStep = 80;
    private const float FadeLength = 28;
    private static readonly SKPaint BarPaint = new() { IsAntialias = true, Color = new SKColor(0xa9, 0x96, 0xd6, 0xb0) };

    /// <summary>
    /// Units of Offset per second: measured during a pull, spent once it is let go.
    /// </summary>
    private float speed;
    private float lastOffset;
    /// <summary>
    /// NaN while no glide is under way.
    /// </summary>
    private float wheelTarget = float.NaN;
    private bool isPulled;
    private SKPaint? fadePaint;

    public ScrollArea()
    {
        Clips = true;
        BlocksPointer = true;
        Content = new Node { Name = "Content" };
        // Goes to the base, as the override would add the content to itself.
        base.Add(Content);
        Pointer.Scrolled = Turn;
        Pointer.Pressed = _ => Stop();
        Pointer.DragBegan = _ =>
        {
            Stop();
            isPulled = true;
        };
        Pointer.Dragged = args => Pull(args.Delta);
        Pointer.DragEnded = _ => isPulled = false;
    }

    public bool IsHorizontal { get; set; }

    /// <summary>What is scrolled. Without a size of its own it reaches as far as its children.</summary>
    public Node Content { get; }

    public float MaxOffset => Math.Max(0, IsHorizontal ? Content.Width - Width : Content.Height - Height);

    /// <summary>How far it is scrolled.</summary>
    public float Offset { get; set; }

    /// <summary>The same from 0 to 1.</summary>
    public float NormalizedOffset
    {
        get => MaxOffset == 0 ? 0 : Offset / MaxOffset;
        set
        {
            Stop();
            Offset = value * MaxOffset;
        }
    }

    /// <summary>Colour of the ground: content that goes on behind the edge sinks into it.</summary>
    public SKColor FadesInto { get; set; }

    /// <summary>There is a bar beside it, so it needs no marks of its own.</summary>
    internal bool HasBar { get; set; }

    public override void Add(Node? child)
    {
        if (child is not null)
            Content.Add(child);
    }

    /// <summary>Scrolls as little as it takes to see that part of the content.</summary>
    public void ShowPlace(float start, float length)
    {
        Stop();
        var frame = IsHorizontal ? Width : Height;
        // With a frame of 300 at Offset 100, a part from 380 to 430 ends past 400, so Offset
        // becomes 130; one that starts at 60 gives 60.
        if (start < Offset)
            Offset = start;
        else if (start + length > Offset + frame)
            Offset = start + length - frame;
    }

    /// <summary>Where the content comes to rest, unless somebody pulls it.</summary>
    public float Target => float.IsNaN(wheelTarget) ? Offset : wheelTarget;

    public void GlideTo(float offset)
    {
        speed = 0; // or it would run on from there as it was thrown
        wheelTarget = Math.Clamp(offset, 0, MaxOffset);
    }

    /// <summary>
    /// Counts from where the last glide was going, so quick notches add up: two of -1 from rest at
    /// 0 aim at 80, then 160, if the content reaches that far.
    /// </summary>
    internal void Turn(float notches) => GlideTo(Target - notches * WheelStep);

    private void Stop()
    {
        speed = 0;
        wheelTarget = float.NaN;
    }

    private void Pull(Vector2 delta)
    {
        var moved = IsHorizontal ? delta.X : delta.Y;
        // Beyond either end the content follows at a third of the pull, so 30 moves it 10.
        Offset -= Offset < 0 || Offset > MaxOffset ? moved / 3 : moved;
    }

    protected override void OnEveryFrame()
    {
        // The lower bound keeps the division below finite, the upper one keeps a long frame from
        // making a leap.
        var seconds = Math.Clamp(Game.Clocks.UnscaledDeltaTime, 0.001f, 0.05f);
        if (isPulled)
        {
            speed += ((Offset - lastOffset) / seconds - speed) * Math.Min(1, 20 * seconds); // over some frames: hands shake
        }
        else if (!float.IsNaN(wheelTarget))
        {
            Offset += (wheelTarget - Offset) * Math.Min(1, 18 * seconds);
            if (Math.Abs(wheelTarget - Offset) < 0.5f)
            {
                // Each frame covers only a share of the rest, so without this last step the glide
                // would hardly ever end.
                Offset = wheelTarget;
                wheelTarget = float.NaN;
            }
        }
        else
        {
            Offset += speed * seconds;
            speed = Math.Abs(speed) < 5 ? 0 : speed * MathF.Exp(-4 * seconds);
            var inside = Math.Clamp(Offset, 0, MaxOffset);
            if (inside != Offset)
            {
                // Past an end the throw is braked harder while Offset is drawn back, also when the
                // content has shrunk under it.
                speed *= MathF.Exp(-20 * seconds);
                Offset = Math.Abs(inside - Offset) < 0.5f ? inside : Offset + (inside - Offset) * Math.Min(1, 14 * seconds);
            }
        }

        lastOffset = Offset;
    }

    protected override void OnDisabled()
    {
        isPulled = false;
        Stop();
    }

    protected override void Arrange()
    {
        var end = Vector2.Zero;
        foreach (var child in Content.Children)
        {
            if (child.Active)
                end = Vector2.Max(end, child.Position + child.Size);
        }

        Content.FitSize(end);
        // Offset keeps its fraction and only the shown place is rounded, so slow movement isn't
        // lost.
        Content.Position = IsHorizontal ? new Vector2(-MathF.Round(Offset), 0) : new Vector2(0, -MathF.Round(Offset));
    }

    protected override void DrawOver(SKCanvas canvas)
    {
        if (MaxOffset <= 0)
            return;

        if (FadesInto.Alpha > 0)
        {
            DrawFade(canvas, Offset, atEnd: false);
            DrawFade(canvas, MaxOffset - Offset, atEnd: true);
        }

        if (HasBar)
            return;

        var frame = IsHorizontal ? Width : Height;
        // The frame's share of the whole: 300 of 600 gives a bar of 150.
        var length = Math.Max(32, frame * frame / (frame + MaxOffset));
        var at = (frame - length) * Math.Clamp(NormalizedOffset, 0, 1);
        var bar = IsHorizontal ? SKRect.Create(at, Height - 6, length, 5) : SKRect.Create(Width - 6, at, 5, length);
        canvas.DrawRoundRect(bar, 2.5f, 2.5f, BarPaint);
    }

    private void DrawFade(SKCanvas canvas, float hidden, bool atEnd)
    {
        // With 10 hidden the fade is 10 long, so it grows in as scrolling starts instead of
        // popping up.
        var length = Math.Min(FadeLength, hidden);
        if (length <= 1)
            return;

        fadePaint ??= new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new SKPoint(0, 0), new SKPoint(0, 1), [FadesInto, FadesInto.WithAlpha(0)], SKShaderTileMode.Clamp),
        };
        canvas.Save();
        if (IsHorizontal)
            canvas.Concat(new SKMatrix(0, 1, 0, 1, 0, 0, 0, 0, 1)); // lengthways becomes downwards
        var (across, along) = IsHorizontal ? (Height, Width) : (Width, Height);
        if (atEnd)
        {
            // Moved to the far edge and mirrored, so that the full colour lies at that edge.
            canvas.Translate(0, along);
            canvas.Scale(1, -1);
        }

        canvas.Scale(1, length);
        canvas.DrawRect(0, 0, across, 1, fadePaint);
        canvas.Restore();
    }
}
