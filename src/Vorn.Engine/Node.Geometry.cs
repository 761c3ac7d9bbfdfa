using System.Numerics;

namespace Vorn.Engine;

/// <summary>Where a node is and how large.</summary>
public partial class Node
{
    private Vector2 position;
    private Vector2 ownSize;
    private bool isWidthFree = true;
    private bool isHeightFree = true;

    /// <summary>Of the upper left corner, from the anchor point in the parent.</summary>
    public Vector2 Position
    {
        get => position;
        set => position = value;
    }

    public float X
    {
        get => position.X;
        set => position.X = value;
    }

    public float Y
    {
        get => position.Y;
        set => position.Y = value;
    }

    /// <summary>Degrees, clockwise, around the pivot.</summary>
    public float Rotation { get; set; }

    /// <summary>Around the pivot. A negative one mirrors the node with everything on it.</summary>
    public Vector2 Scale { get; set; } = Vector2.One;

    /// <summary>The still point of turning and scaling, as a share of the size.</summary>
    public Vector2 Pivot { get; set; } = new(0.5f, 0.5f);

    /// <summary>The part of the parent that the node is tied to, as shares of the parent's size. Between two points it stretches.</summary>
    public Vector2 AnchorMin { get; set; }

    public Vector2 AnchorMax { get; set; }

    /// <summary>
    /// The size on screen. Setting it counts from what the anchors give. A width or height of 0 leaves it to the content, for
    /// nodes that know theirs: texts, pictures, rows.
    /// </summary>
    public Vector2 Size
    {
        get => Parent is null || AnchorMin == AnchorMax ? ownSize : ownSize + (AnchorMax - AnchorMin) * Parent.Size;
        set
        {
            ownSize = value;
            isWidthFree = value.X == 0;
            isHeightFree = value.Y == 0;
        }
    }

    public float Width => Size.X;

    public float Height => Size.Y;

    /// <summary>Whether the content decides on the width.</summary>
    protected bool HasFreeWidth => isWidthFree && AnchorMin.X == AnchorMax.X;

    /// <summary>Whether the content decides on the height.</summary>
    protected bool HasFreeHeight => isHeightFree && AnchorMin.Y == AnchorMax.Y;

    public Matrix3x2 LocalMatrix
    {
        get
        {
            var corner = position;
            if (Parent is not null && AnchorMin != default)
                corner += AnchorMin * Parent.Size;
            if (Rotation == 0 && Scale == Vector2.One)
                return Matrix3x2.CreateTranslation(corner);

            var pivot = Pivot * Size;
            var matrix = Matrix3x2.CreateScale(Scale, pivot);
            if (Rotation != 0)
                matrix *= Matrix3x2.CreateRotation(Rotation * MathF.PI / 180, pivot);
            matrix.Translation += corner;
            return matrix;
        }
    }

    /// <summary>To the surface that the node is on.</summary>
    public Matrix3x2 WorldMatrix => Parent is null ? LocalMatrix : LocalMatrix * Parent.WorldMatrix;

    public Vector2 ToWorld(Vector2 point) => Vector2.Transform(point, WorldMatrix);

    /// <summary>Not a number where the node is squeezed to nothing.</summary>
    public Vector2 FromWorld(Vector2 point) => Matrix3x2.Invert(WorldMatrix, out var inverse) ? Vector2.Transform(point, inverse) : new Vector2(float.NaN);

    /// <param name="point">In the node's own units.</param>
    protected internal virtual bool Contains(Vector2 point) => point.X >= 0 && point.Y >= 0 && point.X < Width && point.Y < Height;

    /// <summary>Takes the size of the content where nobody has set another one.</summary>
    protected internal void FitSize(Vector2 content)
    {
        if (HasFreeWidth)
            ownSize.X = content.X;
        if (HasFreeHeight)
            ownSize.Y = content.Y;
    }

    /// <summary>Places the children, after they have placed theirs.</summary>
    protected virtual void Arrange()
    {
    }

    /// <summary>Before each frame is drawn everything is arranged. Code that measures earlier than that asks for it.</summary>
    public void ArrangeTree()
    {
        if (!active)
            return;

        for (var i = 0; i < children.Count; i++)
            children[i].ArrangeTree();
        try
        {
            Arrange();
        }
        catch (Exception error)
        {
            Game.Report(error);
        }
    }

    /// <summary>Puts the node where that matrix would draw it.</summary>
    private void Place(Matrix3x2 local)
    {
        var flip = local.GetDeterminant() < 0 ? -1 : 1;
        var scaleX = new Vector2(local.M11, local.M12).Length();
        Scale = new Vector2(scaleX * flip, scaleX == 0 ? 0 : local.GetDeterminant() * flip / scaleX);
        Rotation = MathF.Atan2(local.M12 * flip, local.M11 * flip) * 180 / MathF.PI;
        var pivot = Pivot * Size;
        position = Vector2.Transform(pivot, local) - pivot - AnchorMin * (Parent?.Size ?? default);
    }
}
