using System.Numerics;
using SkiaSharp;
using Vorn.Client.UI.Style;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>A ring on the ground for each cell, so that one sees how far a unit reaches.</summary>
public sealed class FieldCells : FieldObject
{
    private const float Reach = 0.8f;
    private const float Flatness = 0.34f;

    private static readonly SKColor[] Sides = [Colours.Team, Colours.Team, Colours.Cream, Colours.Enemy, Colours.Enemy];

    private readonly List<(Vector2 Middle, SKPaint Fill, SKPaint Line)> rings = [];

    public FieldCells() => SortingOrder = -10;

    /// <param name="middles">Of the cells, from the allies' side to the enemies'.</param>
    public void Show(IEnumerable<Vector2> middles)
    {
        rings.Clear();
        foreach (var (index, middle) in middles.Index())
        {
            var colour = Sides[Math.Min(index, Sides.Length - 1)];
            rings.Add((
                middle,
                new SKPaint { Color = colour.WithAlpha(0x20), IsAntialias = true },
                new SKPaint { Color = colour.WithAlpha(0x60), Style = SKPaintStyle.Stroke, StrokeWidth = 0.025f, IsAntialias = true }));
        }
    }

    protected internal override void Render(SKCanvas canvas)
    {
        foreach (var (middle, fill, line) in rings)
        {
            canvas.DrawOval(middle.X, middle.Y, Reach, Reach * Flatness, fill);
            canvas.DrawOval(middle.X, middle.Y, Reach, Reach * Flatness, line);
        }
    }
}
