using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A word of advice that points at a button, from above or from the left, and keeps no click from it.</summary>
public sealed class LobbyHint : Node
{
    private const float Margin = 20;
    private const float ArrowHeight = 20;

    private readonly Label text = new(Texts.Body.Centred.Wrapped);
    private readonly Picture panel = new("ui", "panel-tooltip") { BlocksPointer = true }; // from sight; the whole hint lets clicks through
    private readonly Picture arrow = new("ui", "panel-tooltip-arrow");
    private readonly float tip;
    private readonly bool isBeside;

    /// <param name="x">Where it points to, with <paramref name="y"/>.</param>
    /// <param name="isBeside">What lies above the button is needed too.</param>
    public LobbyHint(float x, float y, float width, string message, bool isBeside = false)
    {
        IgnoresPointer = true;
        (tip, this.isBeside) = (y, isBeside);
        this.At(isBeside ? x - ArrowHeight - width : Math.Clamp(x - width / 2, 16, Game.SurfaceWidth - 16 - width), y, width, 0);
        arrow.Pivot = new(0.5f);
        arrow.Rotation = isBeside ? -90 : 0;
        var bubble = new Node { panel, arrow.At(isBeside ? width - 12 : x - X - 16, 0), text };
        Add(bubble);
        Text = message;
        bubble.Play(isBeside ? bubble.MoveBy(6, 0, 0.7f, Ease.InOutSine) : bubble.MoveBy(0, 6, 0.7f, Ease.InOutSine), loops: true, swings: true);
    }

    /// <summary>The panel is as high as its text, and covers no more than it must.</summary>
    public string Text
    {
        set
        {
            text.Text = value;
            text.At(Margin, 0, Width - 2 * Margin, 0);
            var height = MathF.Max(56, text.TextSize.Height + 32);
            text.At(Margin, 4, Width - 2 * Margin, height - 12);
            panel.At(0, 0, Width, height);
            arrow.Y = height - (isBeside ? ArrowHeight * 3 / 2 : 11);
            Size = new(Width, height);
            Y = tip - height + (isBeside ? ArrowHeight : -ArrowHeight);
        }
    }
}
