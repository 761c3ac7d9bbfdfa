using System.Collections;
using System.Numerics;
using System.Runtime.CompilerServices;
using Vorn.Engine.Input;

namespace Vorn.Engine;

/// <summary>
/// A part of the picture. Children are drawn over their parent and in their order, and are asked for clicks the other way
/// round. Place and size count in units of the 1280x720 reference surface, from the upper left corner.
/// </summary>
public partial class Node : IEnumerable<Node>
{
    private readonly List<Node> children = [];
    private List<Component>? components;
    private Game? game;
    private bool active = true;
    private bool isEnabled;
    private bool wasShown;

    public string Name { get; set; } = "";

    public Node? Parent { get; private set; }

    /// <summary>In drawing order.</summary>
    public NodeList Children => new(children);

    /// <summary>False once it was destroyed; whoever still holds it can ask.</summary>
    public bool IsAlive { get; private set; } = true;

    /// <summary>The game on whose screen the node is, or was made for.</summary>
    public Game Game => game ?? Game.Current;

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

    /// <summary>Clicks end here, even when nobody takes them.</summary>
    public bool BlocksPointer { get; set; }

    /// <summary>Neither the node nor anything on it is asked for clicks.</summary>
    public bool IgnoresPointer { get; set; }

    /// <summary>What happens under the pointer. A node that nobody asked for it has none.</summary>
    public PointerEvents Pointer => HandledPointer ??= new PointerEvents();

    internal PointerEvents? HandledPointer { get; private set; }

    // Building

    /// <summary>Onto the node, or for one with an inside of its own, into that.</summary>
    public virtual void Add(Node? child)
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
        ObjectDisposedException.ThrowIf(!IsAlive, this);
        if (Parent == parent)
            return;
        for (var above = parent; above is not null; above = above.Parent)
        {
            if (above == this || !above.IsAlive)
                throw new InvalidOperationException($"{this} cannot be put on {parent}, which {(above == this ? "is a part of it" : "was destroyed")}");
        }

        var world = keepWorld ? WorldMatrix : default;
        Parent?.children.Remove(this);
        Parent = parent;
        parent?.children.Add(this);
        if (keepWorld)
            Place(parent is not null && Matrix3x2.Invert(parent.WorldMatrix, out var toParent) ? world * toParent : world);
        SetGame(parent?.game);
        UpdateEnabled();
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
        for (var i = 0; i < components?.Count; i++)
        {
            if (components[i] is T wanted)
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

    public override string ToString() => Name.Length > 0 ? $"{GetType().Name} {Name}" : GetType().Name;
}

/// <summary>The children of a node. Walking over them makes no garbage.</summary>
public readonly struct NodeList(List<Node> nodes) : IReadOnlyList<Node>
{
    public int Count => nodes.Count;

    public Node this[int index] => nodes[index];

    public List<Node>.Enumerator GetEnumerator() => nodes.GetEnumerator();

    IEnumerator<Node> IEnumerable<Node>.GetEnumerator() => nodes.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => nodes.GetEnumerator();
}
