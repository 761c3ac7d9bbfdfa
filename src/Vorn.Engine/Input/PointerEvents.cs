using System.Numerics;

namespace Vorn.Engine.Input;

/// <summary>Where the pointer is, on the surface, and how far it came since the last event.</summary>
public readonly record struct PointerArgs(Vector2 Position, Vector2 Delta, Node? Source = null);

/// <summary>What a node hears of the pointer.</summary>
public sealed class PointerEvents
{
    public Action<PointerArgs>? Entered { get; set; }

    public Action<PointerArgs>? Left { get; set; }

    public Action<PointerArgs>? Pressed { get; set; }

    public Action<PointerArgs>? Released { get; set; }

    public Action<PointerArgs>? Clicked { get; set; }

    /// <summary>Pressed for a while without moving.</summary>
    public Action<PointerArgs>? Held { get; set; }

    public Action<PointerArgs>? DragBegan { get; set; }

    public Action<PointerArgs>? Dragged { get; set; }

    /// <summary>Something was let go over this node; comes before the end of the drag at its source.</summary>
    public Action<PointerArgs>? Dropped { get; set; }

    public Action<PointerArgs>? DragEnded { get; set; }

    /// <summary>The wheel turned, in notches; up is positive.</summary>
    public Action<float>? Scrolled { get; set; }

    internal bool TakesClicks => Clicked is not null;

    internal bool TakesDrags => Dragged is not null || DragBegan is not null;
}
