using System.Numerics;
using SkiaSharp;
using Vorn.Engine;
using Vorn.Engine.Testing;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes;

/// <summary>Whether a popup is where it looks to be. Whoever clicks on its edge, its title or between two of its buttons doesn't mean what lies behind it.</summary>
public static class PopupSurface
{
    private const int Step = 10;

    /// <summary>What clicks on the popup's picture reach instead of something on it: what lies behind it, or the popup as a whole.</summary>
    public static List<Node> FindReached(Headless screen, Node popup)
    {
        var behind = new ColourBox(SKColors.Black).Stretched();
        popup.Parent!.Add(behind);
        behind.SiblingIndex = popup.SiblingIndex; // just below it
        var (seen, alpha) = (FindOpaque(), popup.Alpha);
        popup.Alpha = 0;
        seen.ExceptWith(FindOpaque()); // lies over the popup
        popup.Alpha = alpha;
        behind.Destroy();
        Assert.NotEmpty(seen);
        return [.. seen.Select(point => screen.Game.Pointer.ClickableBelow(behind, point)).OfType<Node>().Where(reached => !IsBelow(reached)).Distinct()];

        // Nothing behind shines through there.
        HashSet<Vector2> FindOpaque()
        {
            behind.Colour = SKColors.Black;
            using var onBlack = Take();
            behind.Colour = SKColors.White;
            using var onWhite = Take();
            var points = new HashSet<Vector2>();
            for (var y = Step / 2; y < onBlack.Height; y += Step)
            {
                for (var x = Step / 2; x < onBlack.Width; x += Step)
                {
                    if (onBlack.GetPixel(x, y) == onWhite.GetPixel(x, y))
                        points.Add(new(x, y));
                }
            }

            return points;
        }

        SKBitmap Take()
        {
            using var picture = screen.TakePicture();
            return SKBitmap.FromImage(picture);
        }

        bool IsBelow(Node? node)
        {
            do
                node = node?.Parent;
            while (node is not null && node != popup);
            return node is not null;
        }
    }
}
