using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Style;

/// <summary>A share of a whole, from the left.</summary>
public sealed class ValueBar : Node
{
    private readonly Picture track = new(Pieces.Ui("bar-track"));
    private readonly Picture fill;

    /// <param name="kind">As in the names of the fills: player, team, enemy, gauge, experience.</param>
    public ValueBar(string kind)
    {
        fill = new Picture(Pieces.Ui("bar-fill-" + kind));
        Add([track.Stretched(), fill]);
    }

    /// <summary>More than the whole looks like the whole.</summary>
    public float Value { get; set; }

    protected override void Arrange()
    {
        var rim = Math.Max(2, MathF.Round(Height * 0.14f));
        var height = Height - 2 * rim;
        fill.Active = Value > 0;
        fill.At(rim, rim, Math.Max(height, (Width - 2 * rim) * Math.Min(1, Value)), height);
    }
}
