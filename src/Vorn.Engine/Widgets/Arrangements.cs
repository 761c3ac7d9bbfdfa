using System.Numerics;

namespace Vorn.Engine.Widgets;

/// <summary>Children side by side, each in its own size. Hidden ones close up.</summary>
public class Row(float gap = 0, float along = 0) : Node
{
    public float Gap { get; set; } = gap;

    /// <summary>Where they stand across: 0 at the top, 0.5 in the middle, 1 at the bottom.</summary>
    public float Across { get; set; } = 0.5f;

    /// <summary>Where they stand along when there is room left: 0 at the start, 0.5 in the middle, 1 at the end.</summary>
    public float Along { get; set; } = along;

    protected virtual bool IsVertical => false;

    protected override void Arrange()
    {
        var (length, thickness) = (-Gap, 0f);
        foreach (var child in Children)
        {
            if (!child.Active)
                continue;

            var (along, across) = Turned(child.Size);
            length += Gap + along;
            thickness = Math.Max(thickness, across);
        }

        length = Math.Max(0, length);
        FitSize(IsVertical ? new Vector2(thickness, length) : new Vector2(length, thickness));

        var (room, depth) = Turned(Size);
        var at = (room - length) * Along;
        foreach (var child in Children)
        {
            if (!child.Active)
                continue;

            var (along, across) = Turned(child.Size);
            var side = (depth - across) * Across;
            child.Position = IsVertical ? new Vector2(side, at) : new Vector2(at, side);
            at += along + Gap;
        }
    }

    private (float Along, float Across) Turned(Vector2 size) => IsVertical ? (size.Y, size.X) : (size.X, size.Y);
}

/// <summary>Children one below the other.</summary>
public class Column : Row
{
    public Column(float gap = 0)
        : base(gap) => Across = 0;

    protected override bool IsVertical => true;
}

/// <summary>Children in rows of equal cells. Hidden ones close up.</summary>
public class Grid(int columns = 1, float gap = 0) : Node
{
    public int Columns { get; set; } = columns;

    /// <summary>Without one the first child gives it.</summary>
    public Vector2 Cell { get; set; }

    public Vector2 Gap { get; set; } = new(gap);

    protected override void Arrange()
    {
        var index = 0;
        var step = Cell + Gap;
        foreach (var child in Children)
        {
            if (!child.Active)
                continue;
            if (index == 0 && Cell == default)
                step = child.Size + Gap;

            child.Position = new Vector2(index % Columns, index / Columns) * step;
            index++;
        }

        var lines = (index + Columns - 1) / Columns;
        FitSize(Vector2.Max(default, new Vector2(Math.Min(index, Columns), lines) * step - Gap));
    }
}
