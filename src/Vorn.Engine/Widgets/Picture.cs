/*
 * Draws sprites and plain colour areas as nodes that can fade. Picture turns Tint and IsGrey into
 * a cached paint whenever either is set, while Draw works out the box, the clip and the fade
 * afresh each time. ColourBox keeps one paint for its whole life and sets its colour just before
 * drawing. Both release their paint in OnDestroyed.
 */
using SkiaSharp;
using Vorn.Engine.Pictures;

namespace Vorn.Engine.Widgets;

public enum FillDirection { LeftToRight, BottomToTop, TopToBottom, RightToLeft }

/// <summary>A picture, stretched to its box as its own notes say. Without a size it takes that of the drawing.</summary>
public class Picture : Node
{
    private SKPaint? paint;
    private SKPaint? fadedPaint;

    public Picture(Sprite? sprite = null) => Sprite = sprite;

    public Picture(string folder, string name)
        : this(Sprites.Get(folder, name))
    {
    }

    public Sprite? Sprite
    {
        get;
        set
        {
            field = value;
            if (value is not null)
                FitSize(new(value.Size.Width, value.Size.Height));
        }
    }

    /// <summary>Every colour is multiplied by this one.</summary>
    public SKColor Tint
    {
        get;
        set
        {
            field = value;
            UpdatePaint();
        }
    } = SKColors.White;

    public bool IsGrey
    {
        get;
        set
        {
            field = value;
            UpdatePaint();
        }
    }

    /// <summary>The share of the picture that is shown.</summary>
    public float FillAmount { get; set; } = 1;

    public FillDirection FillDirection { get; set; }

    /// <summary>Keeps the proportions of the drawing inside the box.</summary>
    public bool KeepsAspect { get; set; }

    /// <summary>
    /// Runs after either setter, since one filter carries both tint and grey. When no filter comes
    /// back, paint stays null and the sprite is drawn without one.
    /// </summary>
    private void UpdatePaint()
    {
        paint?.Dispose();
        paint = null;
        if (ColourFilters.Create(Tint, IsGrey) is { } filter)
            paint = new SKPaint { ColorFilter = filter };
    }

    protected override bool CanFade => true;

    /// <summary>
    /// At full alpha the cached paint, possibly null, is used as it is. Below that a second paint
    /// takes over its filter and adds the alpha, so 0.5 gives 127 and paint itself stays unfaded.
    /// </summary>
    private SKPaint? Faded()
    {
        if (DrawnAlpha >= 1)
            return paint;

        fadedPaint ??= new SKPaint();
        fadedPaint.ColorFilter = paint?.ColorFilter;
        fadedPaint.Color = SKColors.White.WithAlpha((byte)(DrawnAlpha * 255));
        return fadedPaint;
    }

    protected override void OnDestroyed() => paint?.Dispose();

    protected override void Draw(SKCanvas canvas)
    {
        if (Sprite is null || FillAmount <= 0)
            return;

        var box = SKRect.Create(Width, Height);
        if (KeepsAspect && Sprite.Size is { Width: > 0, Height: > 0 } size)
        {
            // The smaller ratio wins, so that both sides fit: a 50 by 50 drawing in a 200 by 100
            // box gets scale 2 and stands at 50, 0.
            var scale = Math.Min(box.Width / size.Width, box.Height / size.Height);
            box = SKRect.Create((box.Width - size.Width * scale) / 2, (box.Height - size.Height * scale) / 2, size.Width * scale, size.Height * scale);
        }

        if (FillAmount < 1)
        {
            // Clipping uncovers the sprite instead of squeezing it. It is measured on the box
            // after KeepsAspect, so 0.25 of a box 200 wide shows its first 50 units.
            canvas.ClipRect(FillDirection switch
            {
                FillDirection.BottomToTop => new SKRect(box.Left, box.Bottom - box.Height * FillAmount, box.Right, box.Bottom),
                FillDirection.TopToBottom => new SKRect(box.Left, box.Top, box.Right, box.Top + box.Height * FillAmount),
                FillDirection.RightToLeft => new SKRect(box.Right - box.Width * FillAmount, box.Top, box.Right, box.Bottom),
                _ => new SKRect(box.Left, box.Top, box.Left + box.Width * FillAmount, box.Bottom),
            });
        }

        Sprite.Draw(canvas, box, Faded());
    }
}

/// <summary>A plain area of one colour.</summary>
public class ColourBox : Node
{
    private readonly SKPaint paint = new() { IsAntialias = true };

    public ColourBox(SKColor colour, float radius = 0)
    {
        Colour = colour;
        Radius = radius;
    }

    public SKColor Colour { get; set; }

    public float Radius { get; set; }

    protected override bool CanFade => true;

    protected override bool IsOpaque => Colour.Alpha == 255 && Radius == 0;

    protected override void Draw(SKCanvas canvas)
    {
        // Colour keeps its own alpha, and the fade is multiplied in here: 200 at half fade draws
        // as 100.
        paint.Color = Colour.WithAlpha((byte)(Colour.Alpha * DrawnAlpha));
        if (Radius > 0)
            canvas.DrawRoundRect(0, 0, Width, Height, Radius, Radius, paint);
        else
            canvas.DrawRect(0, 0, Width, Height, paint);
    }

    protected override void OnDestroyed() => paint.Dispose();
}
