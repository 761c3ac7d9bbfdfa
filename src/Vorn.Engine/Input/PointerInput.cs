using System.Numerics;

namespace Vorn.Engine.Input;

/// <summary>Finds out which node the pointer means.</summary>
public sealed class PointerInput(Game game)
{
    private const float DragDistance = 8;
    private const double HoldSeconds = 0.5;

    private Node? hovered;
    private Node? pressed;
    private Node? clickable;
    private Node? dragged;
    private Vector2 pressPosition;
    private double pressTime;
    private bool isHeld;

    public Vector2 Position { get; private set; }

    public bool IsDown { get; private set; }

    public bool IsDragging => dragged is not null;

    /// <summary>The topmost node at the point that wants or blocks the pointer.</summary>
    public Node? HitTest(Vector2 point) => Hit(game.Overlay, point) ?? Hit(game.Root, point);

    private static Node? Hit(Node node, Vector2 point)
    {
        if (!node.ActiveInTree || node.IgnoresPointer || node.Alpha <= 0)
            return null;

        var isInside = node.Contains(node.FromWorld(point));
        if (node.Clips && !isInside)
            return null;

        for (var i = node.Children.Count - 1; i >= 0; i--)
        {
            if (Hit(node.Children[i], point) is { } hit)
                return hit;
        }

        return isInside && (node.BlocksPointer || node.HandledPointer is not null) ? node : null;
    }

    private static Node? Climb(Node? node, Func<PointerEvents, bool> wants)
    {
        while (node is not null && (node.HandledPointer is null || !wants(node.HandledPointer)))
            node = node.Parent;
        return node;
    }

    public void Press(Vector2 point)
    {
        MoveTo(point);
        IsDown = true;
        isHeld = false;
        pressPosition = point;
        pressTime = game.Clocks.UnscaledTime;
        var hit = HitTest(point);
        game.Focus.OnPressed(hit);
        pressed = Climb(hit, static events => events.Pressed is not null || events.TakesClicks || events.TakesDrags);
        clickable = Climb(hit, static events => events.TakesClicks);
        pressed?.HandledPointer?.Pressed?.Invoke(new PointerArgs(point, default));
    }

    public void MoveTo(Vector2 point)
    {
        var delta = point - Position;
        Position = point;
        if (dragged is not null)
        {
            dragged.HandledPointer?.Dragged?.Invoke(new PointerArgs(point, delta, dragged));
            return;
        }

        if (IsDown && Vector2.Distance(point, pressPosition) > DragDistance && Climb(pressed, static events => events.TakesDrags) is { } source)
        {
            Release(pressed, point);
            dragged = source;
            clickable = null;
            source.HandledPointer?.DragBegan?.Invoke(new PointerArgs(pressPosition, default, source));
            source.HandledPointer?.Dragged?.Invoke(new PointerArgs(point, point - pressPosition, source));
            return;
        }

        Hover(IsDown ? hovered : Climb(HitTest(point), static events => events.Entered is not null));
    }

    private void Hover(Node? node)
    {
        if (node == hovered)
            return;

        hovered?.HandledPointer?.Left?.Invoke(new PointerArgs(Position, default));
        hovered = node;
        hovered?.HandledPointer?.Entered?.Invoke(new PointerArgs(Position, default));
    }

    public void Release(Vector2 point)
    {
        MoveTo(point);
        if (!IsDown)
            return;

        IsDown = false;
        if (dragged is { } source)
        {
            dragged = null;
            if (Climb(HitTest(point), static events => events.Dropped is not null) is { } target && target != source)
                target.HandledPointer!.Dropped!(new PointerArgs(point, default, source));
            source.HandledPointer?.DragEnded?.Invoke(new PointerArgs(point, default, source));
            pressed = null;
            return;
        }

        Release(pressed, point);
        pressed = null;

        // A click needs both ends on the same node.
        if (clickable is { IsAlive: true, ActiveInTree: true } clicked && !isHeld && Climb(HitTest(point), static events => events.TakesClicks) == clicked)
            clicked.HandledPointer!.Clicked!(new PointerArgs(point, default));
        clickable = null;
        Hover(Climb(HitTest(point), static events => events.Entered is not null));
    }

    private static void Release(Node? node, Vector2 point) => node?.HandledPointer?.Released?.Invoke(new PointerArgs(point, default));

    public void Scroll(Vector2 point, float notches)
    {
        Position = point;
        Climb(HitTest(point), static events => events.Scrolled is not null)?.HandledPointer!.Scrolled!(notches);
    }

    internal void Step()
    {
        if (!IsDown || isHeld || dragged is not null || game.Clocks.UnscaledTime - pressTime < HoldSeconds)
            return;

        if (Climb(pressed, static events => events.Held is not null) is { } held)
        {
            isHeld = true;
            held.HandledPointer!.Held!(new PointerArgs(Position, default));
        }
    }

    /// <summary>The pointer left the window, or the game lost it.</summary>
    public void Cancel()
    {
        if (IsDown)
            Release(new Vector2(float.MinValue));
        Hover(null);
    }
}
