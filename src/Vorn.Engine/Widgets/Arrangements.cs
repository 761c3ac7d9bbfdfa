using System.Numerics;

namespace Vorn.Engine.Widgets;

/// <summary>Children side by side, each in its own size. Hidden ones close up.</summary>
public class Row : Node
{
    public float Gap { get; set; }

    /// <summary>Where they stand across: 0 at the top, 0.5 in the middle, 1 at the bottom.</summary>
    public float Across { get; set; } = 0.5f;

    /// <summary>Where they stand along when there is room left: 0 at the start, 0.5 in the middle, 1 at the end.</summary>
    public float Along { get; set; }

    protected virtual bool IsVertical => false;

    protected override void Arrange()
    {
        var length = -Gap;
        var thickness = 0f;
        foreach (var child in Children)
        {
            if (!child.Active)
                continue;

            length += Gap + (IsVertical ? child.Height : child.Width);
            thickness = Math.Max(thickness, IsVertical ? child.Width : child.Height);
        }

        // Without a size of its own it is as large as its children.
        var own = IsVertical ? new Vector2(Height, Width) : new Vector2(Width, Height);
        if (own == default || isFitted)
        {
            isFitted = true;
            own = new Vector2(Math.Max(0, length), thickness);
            Size = IsVertical ? new Vector2(own.Y, own.X) : own;
        }

        var at = (own.X - length) * Along;
        foreach (var child in Children)
        {
            if (!child.Active)
                continue;

            var (along, across) = IsVertical ? (child.Height, child.Width) : (child.Width, child.Height);
            var side = (own.Y - across) * Across;
            child.Position = IsVertical ? new Vector2(side, at) : new Vector2(at, side);
            at += along + Gap;
        }
    }

    private bool isFitted;
}

/// <summary>Children one below the other.</summary>
public class Column : Row
{
    public Column() => Across = 0;

    protected override bool IsVertical => true;
}

/// <summary>Children in rows of equal cells.</summary>
public class Grid : Node
{
    public int Columns { get; set; } = 1;

    public Vector2 Cell { get; set; }

    public Vector2 Gap { get; set; }

    protected override void Arrange()
    {
        var index = 0;
        foreach (var child in Children)
        {
            if (!child.Active)
                continue;

            child.Position = new Vector2(index % Columns, index / Columns) * (Cell + Gap);
            index++;
        }

        var rows = (index + Columns - 1) / Columns;
        Size = new Vector2(Columns * (Cell.X + Gap.X) - Gap.X, Math.Max(0, rows * (Cell.Y + Gap.Y) - Gap.Y));
    }
}
