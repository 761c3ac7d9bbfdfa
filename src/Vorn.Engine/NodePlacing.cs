using System.Numerics;

namespace Vorn.Engine;

/// <summary>Short ways to say where a part goes, so that a view reads like its picture.</summary>
public static class NodePlacing
{
    public static T At<T>(this T node, float x, float y) where T : Node
    {
        node.Position = new Vector2(x, y);
        return node;
    }

    public static T At<T>(this T node, float x, float y, float width, float height) where T : Node
    {
        node.Position = new Vector2(x, y);
        node.Size = new Vector2(width, height);
        return node;
    }

    public static T Sized<T>(this T node, float width, float height) where T : Node
    {
        node.Size = new Vector2(width, height);
        return node;
    }

    /// <summary>Fills the parent, but for a margin.</summary>
    public static T Stretched<T>(this T node, float margin = 0) where T : Node => node.Stretched(margin, margin, margin, margin);

    public static T Stretched<T>(this T node, float left, float top, float right, float bottom) where T : Node
    {
        node.AnchorMin = Vector2.Zero;
        node.AnchorMax = Vector2.One;
        node.Position = new Vector2(left, top);
        node.Size = new Vector2(-left - right, -top - bottom);
        return node;
    }

    /// <summary>The node's middle on the parent's middle, but for an offset.</summary>
    public static T Centred<T>(this T node, float x = 0, float y = 0) where T : Node
    {
        node.AnchorMin = node.AnchorMax = new Vector2(0.5f, 0.5f);
        node.Position = new Vector2(x, y) - node.Size / 2;
        return node;
    }

    public static T Named<T>(this T node, string name) where T : Node
    {
        node.Name = name;
        return node;
    }

    public static T Hidden<T>(this T node) where T : Node
    {
        node.Active = false;
        return node;
    }
}
