using System.Numerics;

namespace Vorn.Engine.Input;

/// <summary>Finds out which node the pointer means.</summary>
public sealed class PointerInput(Game game)
{
    private const float DragDistance = 8;
    private const double HoldSeconds = 0.5;
    private const double SecondClickSeconds = 0.3;
    private const float SecondClickDistance = 12;
    private const double NoticeSeconds = 0.15;
    private const double RecogniseSeconds = 0.5;

    private readonly List<Newcomer> newcomers = [];
    private Node? hovered;
    private Node? pressed;
    private Node? clickable;
    private Node? draggable;
    private Node? dragged;
    private Vector2 pressPosition;
    private double pressTime;
    private double releaseTime = double.NegativeInfinity;
    private double clickTime = double.NegativeInfinity;
    private Vector2 clickPosition;
    private bool isHeld;
    private bool isInWindow;

    /// <summary>Told just before a node hears that it was clicked.</summary>
    public event Action<Node>? Clicking;

    public Vector2 Position { get; private set; }

    public bool IsDown { get; private set; }

    /// <summary>How long ago the player clicked, on whatever.</summary>
    public double SecondsSinceClick => game.Clocks.UnscaledTime - releaseTime;

    /// <summary>The topmost node at the point that wants or blocks the pointer.</summary>
    /// <param name="except">What is being dragged lies under the pointer itself.</param>
    public Node? HitTest(Vector2 point, Node? except = null) => Hit(game.Overlay, point, except) ?? Hit(game.Root, point, except);

    private static Node? Hit(Node node, Vector2 pointInParent, Node? except)
    {
        if (!node.ActiveInTree || node.IgnoresPointer || node.Alpha <= 0 || node == except || !Matrix3x2.Invert(node.LocalMatrix, out var toNode))
            return null;

        var point = Vector2.Transform(pointInParent, toNode);
        var isInside = node.Contains(point);
        if (node.Clips && !isInside)
            return null;

        for (var i = node.Children.Count - 1; i >= 0; i--)
        {
            if (Hit(node.Children[i], point, except) is { } hit)
                return hit;
        }

        return isInside && (node.BlocksPointer || node.HandledPointer is not null) ? node : null;
    }

    /// <summary>What a click there would reach, if something didn't lie over it.</summary>
    public Node? ClickableBelow(Node except, Vector2 point) => ClickableAt(HitTest(point, except));

    internal static Node? ClickableAt(Node? hit) => Climb(hit, static events => events.TakesClicks);

    private static Node? Climb(Node? node, Func<PointerEvents, bool> wants)
    {
        while (node is not null && (node.HandledPointer is null || !wants(node.HandledPointer)))
            node = node.Parent;
        return node;
    }

    /// <summary>What the pointer holds may be gone by now.</summary>
    private static PointerEvents? EventsOf(Node? node) => node is { IsAlive: true } ? node.HandledPointer : null;

    public void Press(Vector2 point)
    {
        if (IsDown)
            Cancel();
        MoveTo(point);
        IsDown = true;
        isHeld = false;
        pressPosition = point;
        pressTime = game.Clocks.UnscaledTime;
        var hit = HitTest(point);
        draggable = Climb(hit, static events => events.TakesDrags);
        if (IsSecondClick(point) || IsTooNew(hit, point))
            return;

        pressed = Climb(hit, static events => events.Pressed is not null || events.TakesClicks || events.TakesDrags);
        clickable = ClickableAt(hit);
        game.Focus.OnPressed(hit);
        EventsOf(pressed)?.Pressed?.Invoke(new PointerArgs(point, default, pressed));
    }

    /// <summary>
    /// Many people double-click. The second half reaches nothing: the first may have opened, closed or moved what lies there.
    /// It doesn't count itself, so that of many quick clicks every second one does. A drag may begin so, as touchpads do it.
    /// </summary>
    private bool IsSecondClick(Vector2 point) => pressTime - clickTime < SecondClickSeconds && Vector2.Distance(point, clickPosition) < SecondClickDistance;

    /// <summary>
    /// The node has just come up. Whoever clicks on it before they can have noticed it means what was there before. Where they
    /// clicked last it takes a little longer, for slow double clicks. Such clicks reach nothing.
    /// </summary>
    /// <param name="isUnasked">The player is busy with something else, and has to recognise it first.</param>
    public void Introduce(Node node, bool isUnasked)
    {
        var now = game.Clocks.UnscaledTime;
        newcomers.RemoveAll(old => old.Node == node || now - old.Since >= RecogniseSeconds);
        newcomers.Add(new Newcomer(node, isUnasked));
    }

    /// <summary>Whether a click there would reach nothing, because what lies there has only just come up.</summary>
    public bool IsTooNew(Vector2 point) => IsTooNew(HitTest(point), point);

    private bool IsTooNew(Node? hit, Vector2 point)
    {
        var isLastPlace = Vector2.Distance(point, clickPosition) < SecondClickDistance;
        foreach (var newcomer in newcomers)
        {
            var age = game.Clocks.UnscaledTime - newcomer.Since;
            if (age < (newcomer.IsUnasked || isLastPlace ? RecogniseSeconds : NoticeSeconds) && IsWithin(hit, newcomer.Node))
                return true;
        }

        return false;
    }

    private static bool IsWithin(Node? node, Node ancestor)
    {
        while (node is not null && node != ancestor)
            node = node.Parent;
        return node is not null;
    }

    public void MoveTo(Vector2 point)
    {
        var delta = point - Position;
        Position = point;
        isInWindow = true;
        if (dragged is not null)
        {
            EventsOf(dragged)?.Dragged?.Invoke(new PointerArgs(point, delta, dragged));
            return;
        }

        if (!IsDown)
            Hover();
        else if (Vector2.Distance(point, pressPosition) > DragDistance && draggable is { } source)
            BeginDrag(source, point);
    }

    private void BeginDrag(Node source, Vector2 point)
    {
        var released = pressed;
        pressed = clickable = draggable = null;
        dragged = source;
        EventsOf(released)?.Released?.Invoke(new PointerArgs(point, default, released));
        EventsOf(source)?.DragBegan?.Invoke(new PointerArgs(pressPosition, default, source));
        if (dragged == source)
            EventsOf(source)?.Dragged?.Invoke(new PointerArgs(point, point - pressPosition, source));
    }

    /// <summary>Also when the pointer rests: things move under it, come and go.</summary>
    private void Hover()
    {
        var node = isInWindow ? Climb(HitTest(Position), static events => events.Entered is not null) : null;
        if (node == hovered)
            return;

        var left = hovered;
        hovered = node;
        EventsOf(left)?.Left?.Invoke(new PointerArgs(Position, default, left));
        EventsOf(node)?.Entered?.Invoke(new PointerArgs(Position, default, node));
    }

    public void Release(Vector2 point)
    {
        if (!IsDown)
            return;

        MoveTo(point);
        var (source, released, clicked) = (dragged, pressed, clickable);
        IsDown = false;
        releaseTime = game.Clocks.UnscaledTime;
        dragged = draggable = pressed = clickable = null;
        if (source is not null)
        {
            var target = Climb(HitTest(point, except: source), static events => events.Dropped is not null);
            if (source.IsAlive)
                EventsOf(target)?.Dropped?.Invoke(new PointerArgs(point, default, source));
            EventsOf(source)?.DragEnded?.Invoke(new PointerArgs(point, default, source));
            return;
        }

        if (released is not null && !isHeld)
            (clickTime, clickPosition) = (game.Clocks.UnscaledTime, point);

        // A click needs both ends on the same node.
        var isClick = !isHeld && clicked is { ActiveInTree: true } && Climb(HitTest(point), static events => events.TakesClicks) == clicked;
        EventsOf(released)?.Released?.Invoke(new PointerArgs(point, default, released));
        if (!isClick)
            return;

        Clicking?.Invoke(clicked!);
        EventsOf(clicked)?.Clicked?.Invoke(new PointerArgs(point, default, clicked));
    }

    public void Scroll(Vector2 point, float notches)
    {
        if (!IsDown)
            MoveTo(point);
        Climb(HitTest(point), static events => events.Scrolled is not null)?.HandledPointer!.Scrolled!(notches);
    }

    internal void Step()
    {
        foreach (var newcomer in newcomers)
            newcomer.Step(game.Clocks.UnscaledTime);
        if (!IsDown)
        {
            Hover();
            return;
        }

        if (isHeld || dragged is not null || game.Clocks.UnscaledTime - pressTime < HoldSeconds)
            return;

        if (Climb(pressed, static events => events.Held is not null) is { } held)
        {
            isHeld = true;
            EventsOf(held)?.Held?.Invoke(new PointerArgs(Position, default, held));
        }
    }

    /// <summary>The game lost the pointer: what was pressed is let go without a click, what was dragged falls where it is, on nothing.</summary>
    public void Cancel()
    {
        var (source, released) = (dragged, pressed);
        IsDown = false;
        dragged = draggable = pressed = clickable = null;
        EventsOf(released)?.Released?.Invoke(new PointerArgs(Position, default, released));
        EventsOf(source)?.DragEnded?.Invoke(new PointerArgs(Position, default, source));
    }

    /// <summary>The pointer left the window.</summary>
    public void Leave()
    {
        isInWindow = false;
        if (!IsDown)
            Hover();
    }

    private sealed class Newcomer(Node node, bool isUnasked)
    {
        private const double UsualFrame = 1 / 60.0;

        public Node Node => node;

        public bool IsUnasked => isUnasked;

        /// <summary>Nobody notices anything before it is drawn, and on a slow machine that is a while after the click.</summary>
        public double Since { get; private set; } = double.PositiveInfinity;

        public void Step(double now) => Since = Math.Min(Since, now - UsualFrame);
    }
}
