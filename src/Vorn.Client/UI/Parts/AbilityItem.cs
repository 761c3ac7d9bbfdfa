/*
 * Draws a small rounded plate with a name on the left and a right-aligned value, or a faint plate
 * without text as a filler. The setters only write to two child labels, while the dim state
 * decides both whether these are active and how Draw paints the plate.
 */
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Parts;

/// <summary>One thing that an item gives, on a cream popup.</summary>
public sealed class AbilityItem : Node
{
    /// <summary>
    /// These paints are shared by all plates, so none of them may dispose or change one.
    /// </summary>
    private static readonly SKPaint Edge = new() { Color = new SKColor(0xcf, 0xae, 0x84), IsAntialias = true };
    private static readonly SKPaint Light = new() { Color = new SKColor(0xf7, 0xe4, 0xc0), IsAntialias = true };
    private static readonly SKPaint Dark = new() { Color = new SKColor(0xdc, 0xc4, 0x9d, 0x60), IsAntialias = true };

    private readonly Label abilityName = new(Texts.InkHint.Sized(20));
    private readonly Label abilityNum = new(Texts.Ink.Sized(22).Right);
    private bool isDim;

    public AbilityItem() : this(252)
    {
    }

    public AbilityItem(float width)
    {
        this.Sized(width, 44);
        Add(abilityName.At(14, 0, width - 90, 42));
        // Ends 14 before the right edge, as the name begins 14 after the left: at 252 wide it
        // spans 148 to 238.
        Add(abilityNum.At(width - 104, 0, 90, 42));
    }

    public void SetAbilityName(string name) => abilityName.Text = name;

    /// <summary>What is added to the wearer.</summary>
    public void SetAbilityNum(int num) => abilityNum.Text = $"+{MainControl.ParseProperty(num)}";

    /// <summary>A value as such.</summary>
    public void SetAbilityText(string text) => abilityNum.Text = text;

    /// <summary>An empty place, so that the last line has two.</summary>
    public void SetDim(bool isActive)
    {
        // The labels keep their texts while hidden, so turning this off brings the old ones back.
        isDim = isActive;
        abilityName.Active = abilityNum.Active = !isActive;
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (!isDim)
            canvas.DrawRoundRect(0, 0, Width, Height - 2, 12, 12, Edge);
        // Lies 2 inside the edge on all sides: at a height of 44 the edge spans 0 to 42 and this 2
        // to 40.
        canvas.DrawRoundRect(2, 2, Width - 4, Height - 6, 10.5f, 10.5f, isDim ? Dark : Light);
    }
}
