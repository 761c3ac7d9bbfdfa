/*
 * Draws small rounded plates for the facts about a skill. SkillChip paints the plate and holds an
 * optional icon and a number, while ReachChip has no icon, paints the same plate through base.Draw
 * and puts two ovals on it. The paints are static and shared between chips, so a change to one
 * shows on all that use it.
 */
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Parts;

/// <summary>A small fact about a skill: a sign and a number.</summary>
public class SkillChip : Node
{
    public const float FullHeight = 30;

    private static readonly SKPaint Rim = new() { Color = new SKColor(0xc9, 0xa5, 0x7c), IsAntialias = true };
    private static readonly SKPaint Face = new() { Color = Colours.Cream, IsAntialias = true };

    private readonly Label number = new(Texts.Ink.Sized(18).Centred);

    public SkillChip(string? icon)
    {
        this.Sized(64, FullHeight);
        if (icon is not null)
            Add(Pieces.Icon(icon, 26).At(4, 2));
        Add(number.At(30, 0, 32, 29));
    }

    public string Text
    {
        set => number.Text = value;
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawRoundRect(0, 0, Width, Height, 11, 11, Rim);
        // The face lies 1.5 inside the rim at the top and sides but 2.5 at the bottom: at a height
        // of 30 it ends at 27.5. Its radius is the rim's 11 less 1.5, which keeps the corners
        // parallel.
        canvas.DrawRoundRect(1.5f, 1.5f, Width - 3, Height - 4, 9.5f, 9.5f, Face);
    }
}

/// <summary>Cells of the field, red as far as the skill reaches.</summary>
public sealed class ReachChip() : SkillChip(icon: null)
{
    private const int MostCells = 2;

    private static readonly SKPaint Far = new() { Color = new SKColor(0xc9, 0xa5, 0x7c), IsAntialias = true };
    private static readonly SKPaint Ring = new() { Color = Colours.Outline, IsAntialias = true };
    private static readonly SKPaint Near = new() { Color = new SKColor(0xcf, 0x2f, 0x58), IsAntialias = true };
    private static readonly SKPaint Shine = new() { Color = new SKColor(0xff, 0x8a, 0x9c), IsAntialias = true };

    public int Cells { get; set; }

    protected override void Draw(SKCanvas canvas)
    {
        base.Draw(canvas);
        for (var i = 0; i < MostCells; i++)
        {
            // The middles are at 20 and 44. With Cells at 1 the first oval is red and the second
            // plain; 0 leaves both plain, and anything from 2 up makes both red.
            var x = 20 + i * 24;
            if (i >= Cells)
            {
                canvas.DrawOval(x, 15, 10, 7.5f, Far);
                continue;
            }

            canvas.DrawOval(x, 15, 11, 8.5f, Ring);
            canvas.DrawOval(x, 15, 8.5f, 6, Near);
            canvas.DrawOval(x, 14, 5.5f, 3.2f, Shine);
        }
    }
}
