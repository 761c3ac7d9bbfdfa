/*
 * Shows either a fixed text or running digits in a small rounded box whose right edge stays in
 * place. Show and ShowRandomNumbers each turn the other display off and then call Place, which
 * fits the box to the width of the new content.
 */
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>What an item does to its wearer's power, on the upper edge of its icon. While nobody can tell yet, its digits run.</summary>
public sealed class CombatPowerLabel : Node
{
    private static readonly SKPaint Edge = new() { Color = Colours.Outline, IsAntialias = true };
    private static readonly SKPaint Ground = new() { Color = Colours.Plum, IsAntialias = true };

    private readonly Label label = new(Texts.Body.Sized(18).Centred);
    private readonly float right;

    /// <param name="right">Its right edge; it grows to the left.</param>
    public CombatPowerLabel(float right, float top)
    {
        this.right = right;
        // Has no width until the first text or digits arrive, when Place sets it.
        this.At(right, top, 0, 24);
        IgnoresPointer = true;
        Add(label);
        Add(RandomNumbers);
    }

    public CombatPowerRandomNumberEffect RandomNumbers { get; } = new(Texts.Body.Sized(18).Coloured(Colours.Good));

    public void Show(string text)
    {
        label.Text = text;
        // The colour follows the first character: "+12" is good, "-3" is bad, and a text without a
        // sign stays neutral.
        label.Style = label.Style.Coloured(text.StartsWith('+') ? Colours.Good : text.StartsWith('-') ? Colours.Bad : Colours.Cream);
        label.Active = true;
        RandomNumbers.StopRandomNumberEffect();
        Place(label.FullWidth);
    }

    public void ShowRandomNumbers(string text, int digits)
    {
        label.Text = text;
        label.Active = false;
        // Must come before Place, because starting the digits sets the width that Place reads.
        RandomNumbers.StartRandomNumberEffect(digits);
        Place(RandomNumbers.Width);
    }

    private void Place(float content)
    {
        // Leaves 7 units on each side. A content width of 30.2 is rounded up to 31 and gives a box
        // of 45, which starts at right - 45.
        var width = MathF.Ceiling(content) + 14;
        this.At(right - width, Y, width, 24);
        label.At(0, 0, width, 23);
        RandomNumbers.Position = new((width - RandomNumbers.Width) / 2, 0);
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.DrawRoundRect(0, 0, Width, Height, 9, 9, Edge);
        // Drawn second and 2 units further in, so that the first rectangle remains visible as a
        // rim.
        canvas.DrawRoundRect(2, 2, Width - 4, Height - 4, 7, 7, Ground);
    }
}
