using System.Numerics;
using SkiaSharp;
using Vorn.Client.UI.Style;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>
/// Rings on the ground, so that one sees who holds which part of the field: each side's own cells around the places of its
/// units, and the cell in the middle around those of both.
/// </summary>
public sealed class FieldCells : FieldObject
{
    private const float Reach = 0.94f;
    private const float Depth = 0.3f;

    private readonly List<(Vector2 Middle, float Reach, SKPaint Fill, SKPaint Line)> rings = [];

    public FieldCells() => SortingOrder = -10;

    /// <param name="cells">From the allies' side to the enemies'.</param>
    public void Show(IReadOnlyList<TileFormationData> cells)
    {
        rings.Clear();
        for (var i = 0; i < cells.Count; i++)
        {
            var (ally, enemy) = (cells[i].GetFormationData(1, true), cells[i].GetFormationData(1, false));
            var side = i - cells.Count / 2;
            if (side == 0)
                AddRing((ally + enemy) / 2, Reach + (enemy.X - ally.X) / 2, Colours.Cream);
            else
                AddRing(side < 0 ? ally : enemy, Reach, side < 0 ? Colours.Team : Colours.Enemy);
        }
    }

    private void AddRing(Vector2 middle, float reach, SKColor colour) => rings.Add((
        middle,
        reach,
        new SKPaint { Color = colour.WithAlpha(0x26), IsAntialias = true },
        new SKPaint { Color = colour.WithAlpha(0x70), Style = SKPaintStyle.Stroke, StrokeWidth = 0.025f, IsAntialias = true }));

    protected internal override void Render(SKCanvas canvas)
    {
        foreach (var (middle, reach, fill, line) in rings)
        {
            canvas.DrawOval(middle.X, middle.Y, reach, Depth, fill);
            canvas.DrawOval(middle.X, middle.Y, reach, Depth, line);
        }
    }
}
