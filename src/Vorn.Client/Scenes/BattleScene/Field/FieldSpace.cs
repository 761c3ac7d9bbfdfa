/*
 * Draws the field's tree as one flat list. Each time, Draw lets Collect walk the children and file
 * every active FieldObject by SortingOrder, together with its matrix from object to field, and
 * then renders the list in that order. Arrange maps the field to the screen from the camera, which
 * OnEveryFrame steps.
 */
using System.Numerics;
using SkiaSharp;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Everything that stands or flies on the battlefield, drawn by its order instead of its place in the tree.</summary>
public sealed class FieldSpace : Node
{
    private readonly List<(FieldObject Object, Matrix3x2 Matrix)> sorted = [];

    public FieldSpace()
    {
        IgnoresPointer = true;
        Add(Particles);
    }

    public BattleCamera Camera { get; } = new();

    public FieldParticles Particles { get; } = new();

    /// <summary>Everybody who can be seen.</summary>
    public IEnumerable<UnitHandler> Units
    {
        get
        {
            foreach (var child in Children)
            {
                if (child.ActiveInTree && child.GetComponent<UnitHandler>() is { } unit)
                    yield return unit;
            }
        }
    }

    protected override void OnEveryFrame() => Camera.Step(Game.Clocks.DeltaTime);

    protected override void Arrange()
    {
        Position = Camera.ToScreen(Vector2.Zero) + Camera.Offset;
        // The negative Y turns the field's upward axis into the screen's downward one.
        Scale = new Vector2(Camera.Zoom, -Camera.Zoom);
    }

    protected override void Draw(SKCanvas canvas)
    {
        sorted.Clear();
        for (var i = 0; i < Children.Count; i++)
            Collect(Children[i], Matrix3x2.Identity);

        for (var i = 0; i < sorted.Count; i++)
        {
            var (item, m) = sorted[i];
            var saved = canvas.Save();
            // Matrix3x2 multiplies row vectors and SKMatrix column vectors, so the terms go in
            // transposed.
            canvas.Concat(new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1));
            item.Render(canvas);
            canvas.RestoreToCount(saved);
        }
    }

    private void Collect(Node node, Matrix3x2 parent)
    {
        // An inactive object, or a node of another kind, takes its whole subtree out of the
        // picture.
        if (node is not FieldObject { Active: true } item)
            return;

        var matrix = item.LocalMatrix * parent;
        var place = sorted.Count;
        // Only strictly higher orders are passed, so equals keep their tree order: into 0, 1
        // another 0 goes between them.
        while (place > 0 && sorted[place - 1].Object.SortingOrder > item.SortingOrder)
            place--;
        sorted.Insert(place, (item, matrix));
        for (var i = 0; i < item.Children.Count; i++)
            Collect(item.Children[i], matrix);
    }
}
