using System.Numerics;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;

namespace Vorn.Engine.Testing;

/// <summary>What somebody in front of the screen sees and can click. Nodes are named by their <see cref="Node.Name"/>, or by the text they show.</summary>
public sealed class ScreenReader(Game game)
{
    /// <summary>In drawing order.</summary>
    public IEnumerable<Node> Nodes => game.Root.Descendants().Concat(game.Overlay.Descendants()).Where(static node => node.ActiveInTree);

    /// <summary>Everything that a click at its middle would reach now, in drawing order.</summary>
    public IEnumerable<Node> Clickables =>
        Nodes.Where(node => node.HandledPointer?.TakesClicks == true && IsClickable(node, node.ToWorld(node.Size / 2)));

    private bool IsClickable(Node node, Vector2 middle) => PointerInput.ClickableAt(game.Pointer.HitTest(middle)) == node && !game.Pointer.IsTooNew(middle);

    /// <summary>Everything that can be read, in drawing order.</summary>
    public IEnumerable<string> Texts => Nodes.OfType<Label>().Select(static label => label.Text).Where(static text => text.Length > 0);

    /// <summary>What lies on top, when several have the name.</summary>
    public Node? Find(string name) => game.Overlay.Descendants().Concat(game.Root.Descendants().Reverse())
        .FirstOrDefault(node => node.ActiveInTree && (node.Name == name || (node is Button button && button.Text == name)));
}
