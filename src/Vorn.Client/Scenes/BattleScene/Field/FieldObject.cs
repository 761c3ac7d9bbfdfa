using System.Numerics;
using SkiaSharp;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>
/// Something on the battlefield. Places count in steps of the field, x to the right and y upwards, so a node's
/// <see cref="Node.Position"/> is where its feet are, and turning is counted against the clock.
/// </summary>
public class FieldObject : Node
{
    /// <summary>Higher ones cover lower ones, wherever they hang in the tree.</summary>
    public int SortingOrder { get; set; }

    /// <summary>The place on the field, whatever the object hangs on.</summary>
    public Vector2 ScenePosition
    {
        get => Vector2.Transform(Vector2.Zero, SceneMatrix);
        set => Position = Parent is FieldObject parent && Matrix3x2.Invert(parent.SceneMatrix, out var toParent) ? Vector2.Transform(value, toParent) : value;
    }

    /// <summary>The battlefield it is on.</summary>
    public FieldSpace? Space
    {
        get
        {
            var parent = Parent;
            while (parent is not null and not FieldSpace)
                parent = parent.Parent;
            return (FieldSpace?)parent;
        }
    }

    /// <summary>From the object's own units to those of the field.</summary>
    public Matrix3x2 SceneMatrix => Parent is FieldObject parent ? LocalMatrix * parent.SceneMatrix : LocalMatrix;

    private bool IsParentMirrored => Parent is FieldObject parent && parent.SceneMatrix.GetDeterminant() < 0;

    /// <summary>Turns the object so that it looks that way on the field, also on a mirrored parent.</summary>
    public void SetSceneRotation(float degrees) => Rotation = IsParentMirrored ? -degrees : degrees;

    /// <summary>Left and right exchanged as seen on the field, also on a mirrored parent.</summary>
    public void SetSceneMirrored(bool isMirrored) => Scale = Scale with { X = isMirrored == IsParentMirrored ? MathF.Abs(Scale.X) : -MathF.Abs(Scale.X) };

    /// <summary>Draws the object alone, in its own units.</summary>
    protected internal virtual void Render(SKCanvas canvas)
    {
    }
}
