using System.Collections;
using System.Numerics;
using System.Runtime.CompilerServices;
using SkiaSharp;
using Vorn.Engine.Input;

namespace Vorn.Engine;

/// <summary>
/// A part of the picture. Children are drawn over their parent and in their order, and are asked for clicks the other way
/// round. Place and size count in units of the 1280x720 reference surface, from the upper left corner.
/// </summary>
public partial class Node : IEnumerable<Node>
{
    private static readonly SKPaint LayerPaint = new();

    private readonly List<Node> children = [];
    private List<Component>? components;
    private Game? game;
    private Vector2 position;
    private Vector2 ownSize;
    private bool active = true;
    private bool isEnabled;
    private bool wasShown;

    public string Name { get; set; } = "";

    public Node? Parent { get; private set; }

    /// <summary>In drawing order.</summary>
    public IReadOnlyList<Node> Children => children;

    /// <summary>False once it was destroyed; whoever still holds it can ask.</summary>
    public bool IsAlive { get; private set; } = true;

    /// <summary>The game on whose screen the node is, or was made for.</summary>
    public Game Game => game ?? Game.Current;

    /// <summary>Whether it is on a screen at all.</summary>
    public bool IsOnScreen => game is not null;

    /// <summary>The node's own switch.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value)
                return;

            active = value;
            UpdateEnabled();
        }
    }

    /// <summary>It and everything above it is switched on.</summary>
    public bool ActiveInTree => isEnabled;

    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is not { } parent)
                return;

            parent.children.Remove(this);
            parent.children.Insert(Math.Clamp(value, 0, parent.children.Count), this);
        }
    }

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

    /// <summary>The size on screen. Setting it counts from what the anchors give.</summary>
    public Vector2 Size
    {
        get => Parent is null || AnchorMin == AnchorMax ? ownSize : ownSize + (AnchorMax - AnchorMin) * Parent.Size;
        set => ownSize = value;
    }

    public float Width => Size.X;

    public float Height => Size.Y;

    /// <summary>Of the node with everything on it.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Clicks end here, even when nobody takes them.</summary>
    public bool BlocksPointer { get; set; }

    /// <summary>Neither the node nor anything on it is asked for clicks.</summary>
    public bool IgnoresPointer { get; set; }

    /// <summary>Children are cut off at the node's edge.</summary>
    public bool Clips { get; set; }

    /// <summary>What happens under the pointer. A node that nobody asked for it has none.</summary>
    public PointerEvents Pointer => HandledPointer ??= new PointerEvents();

    internal PointerEvents? HandledPointer { get; private set; }

    // Building

    public void Add(Node? child)
    {
        if (child is not null)
            child.SetParent(this);
    }

    // Without the priority, a list in brackets would become a node of its own: a node can be written as a list, too.
    [OverloadResolutionPriority(1)]
    public void Add(ReadOnlySpan<Node> several)
    {
        foreach (var child in several)
            Add(child);
    }

    IEnumerator<Node> IEnumerable<Node>.GetEnumerator() => children.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => children.GetEnumerator();

    public void SetParent(Node? parent, bool keepWorld = false)
    {
        if (!IsAlive)
            throw new ObjectDisposedException(ToString());
        if (Parent == parent)
            return;

        var world = keepWorld ? WorldMatrix : default;
        Parent?.children.Remove(this);
        Parent = parent;
        parent?.children.Add(this);
        if (keepWorld)
            Place(parent is not null && Matrix3x2.Invert(parent.WorldMatrix, out var toParent) ? world * toParent : world);
        SetGame(parent?.game);
        UpdateEnabled();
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

    public T AddComponent<T>() where T : Component, new() => AddComponent(new T());

    public T AddComponent<T>(T component) where T : Component
    {
        component.Node = this;
        (components ??= []).Add(component);
        component.Created();
        if (isEnabled)
            component.Enabled();
        return component;
    }

    public T? GetComponent<T>() where T : class
    {
        foreach (var component in components ?? [])
        {
            if (component is T wanted)
                return wanted;
        }

        return null;
    }

    /// <summary>For tests and tools. Code that needs a part keeps it in a field.</summary>
    public Node? Find(string name)
    {
        if (Name == name)
            return this;
        foreach (var child in children)
        {
            if (child.Find(name) is { } found)
                return found;
        }

        return null;
    }

    public IEnumerable<Node> Descendants()
    {
        foreach (var child in children)
        {
            yield return child;
            foreach (var below in child.Descendants())
                yield return below;
        }
    }

    public void Destroy()
    {
        if (!IsAlive)
            return;

        SetParent(null);
        DestroyTree();
    }

    private void DestroyTree()
    {
        IsAlive = false;
        foreach (var child in children.ToArray())
            child.DestroyTree();
        foreach (var component in components ?? [])
            component.Destroyed();
        OnDestroyed();
    }

    // Life

    protected virtual void OnEnabled()
    {
    }

    /// <summary>Once, before the first frame on screen.</summary>
    protected virtual void OnFirstShown()
    {
    }

    protected virtual void OnEveryFrame()
    {
    }

    protected virtual void OnDisabled()
    {
    }

    protected virtual void OnDestroyed()
    {
    }

    internal void SetGame(Game? newGame)
    {
        if (game == newGame)
            return;

        game = newGame;
        foreach (var child in children)
            child.SetGame(newGame);
    }

    internal void UpdateEnabled()
    {
        var enabled = active && IsAlive && game is not null && (Parent is null || Parent.isEnabled);
        if (enabled == isEnabled)
            return;

        isEnabled = enabled;
        if (enabled)
        {
            OnEnabled();
            foreach (var component in components?.ToArray() ?? [])
                component.Enabled();
        }
        else
        {
            OnDisabled();
            foreach (var component in components?.ToArray() ?? [])
                component.Disabled();
        }

        foreach (var child in children.ToArray())
            child.UpdateEnabled();
    }

    internal void CollectActive(List<Node> nodes)
    {
        if (!isEnabled)
            return;

        nodes.Add(this);
        for (var i = 0; i < children.Count; i++)
            children[i].CollectActive(nodes);
    }

    internal void ShowFirst()
    {
        if (!isEnabled)
            return;

        if (!wasShown)
        {
            wasShown = true;
            OnFirstShown();
        }

        for (var i = 0; i < components?.Count; i++)
        {
            if (components[i].WasShown || !isEnabled)
                continue;

            components[i].WasShown = true;
            components[i].FirstShown();
        }
    }

    internal void StepFrame()
    {
        if (!isEnabled)
            return;

        if (!wasShown)
            ShowFirst(); // came with this very frame
        OnEveryFrame();
        for (var i = 0; i < components?.Count && isEnabled; i++)
            components[i].EveryFrame();
    }

    // Geometry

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

    /// <summary>Where the pivot is on the surface.</summary>
    public Vector2 WorldPosition
    {
        get => ToWorld(Pivot * Size);
        set
        {
            var inParent = Parent is null ? value : Parent.FromWorld(value);
            position = inParent - Pivot * Size - AnchorMin * (Parent?.Size ?? default);
        }
    }

    public Vector2 ToWorld(Vector2 point) => Vector2.Transform(point, WorldMatrix);

    public Vector2 FromWorld(Vector2 point) => Matrix3x2.Invert(WorldMatrix, out var inverse) ? Vector2.Transform(point, inverse) : new Vector2(float.NaN);

    /// <param name="point">In the node's own units.</param>
    protected internal virtual bool Contains(Vector2 point) => point.X >= 0 && point.Y >= 0 && point.X < Width && point.Y < Height;

    /// <summary>Places the children, after they have placed theirs.</summary>
    protected virtual void Arrange()
    {
    }

    internal void ArrangeTree()
    {
        if (!isEnabled)
            return;

        for (var i = 0; i < children.Count; i++)
            children[i].ArrangeTree();
        Arrange();
    }

    // Drawing

    /// <summary>Draws the node itself, in its own units.</summary>
    protected virtual void Draw(SKCanvas canvas)
    {
    }

    /// <summary>Draws over the children.</summary>
    protected virtual void DrawOver(SKCanvas canvas)
    {
    }

    /// <summary>What the node's own drawing stays inside of, in its own units. Nodes that draw beyond their size say so here.</summary>
    protected virtual SKRect DrawnBox => SKRect.Create(Width, Height);

    /// <summary>The same with everything on it, and some room for rims and shadows.</summary>
    private SKRect TreeBox()
    {
        var box = DrawnBox;
        box.Inflate(16, 16);
        if (Clips)
            return box;

        for (var i = 0; i < children.Count; i++)
        {
            if (!children[i].isEnabled)
                continue;

            var m = children[i].LocalMatrix;
            box.Union(new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1).MapRect(children[i].TreeBox()));
        }

        return box;
    }

    internal void DrawTree(SKCanvas canvas)
    {
        if (!isEnabled || Alpha <= 0)
            return;

        var saved = canvas.Save();
        var m = LocalMatrix;
        canvas.Concat(new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1));
        if (Alpha < 1)
        {
            LayerPaint.Color = SKColors.White.WithAlpha((byte)(Alpha * 255));
            canvas.SaveLayer(TreeBox(), LayerPaint); // PERF: a layer as large as the screen costs 1 ms
        }

        Draw(canvas);
        if (Clips)
            canvas.ClipRect(SKRect.Create(Width, Height));
        for (var i = 0; i < children.Count; i++)
            children[i].DrawTree(canvas);
        DrawOver(canvas);
        canvas.RestoreToCount(saved);
    }

    public override string ToString() => Name.Length > 0 ? $"{GetType().Name} {Name}" : GetType().Name;
}
