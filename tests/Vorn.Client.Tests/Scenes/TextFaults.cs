using System.Numerics;
using System.Text.RegularExpressions;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Engine;
using Vorn.Engine.Testing;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes;

/// <summary>Texts that a player can't read: cut off, over the edge of the screen, on top of each other, or with their makings in them.</summary>
public static partial class TextFaults
{
    /// <summary>Letters have some room around them.</summary>
    private const float Touch = 3;

    private static readonly SKRect Screen = SKRect.Inflate(new SKRect(0, 0, Game.SurfaceWidth, Game.SurfaceHeight), Touch, Touch);

    private const float SmallestSeen = 0.35f;

    public static IEnumerable<string> Find(Headless screen)
    {
        var order = new Dictionary<Node, int>();
        foreach (var node in screen.Game.Root.Descendants().Concat(screen.Game.Overlay.Descendants()))
            order[node] = order.Count;
        var covers = order.Keys.Where(static node => node.ActiveInTree && IsOpaque(node)).Select(node => (Node: node, Place: BoxOf(node, node.Size.X, node.Size.Y))).ToList();
        var texts = new List<(Label Label, SKRect Ink)>();
        foreach (var label in order.Keys.OfType<Label>().Where(static label => label.ActiveInTree && label.Text.Length > 0 && AlphaOf(label) > SmallestSeen))
        {
            var ink = InkOf(label);
            if (Visible(label, ink) is not { } seen || !Screen.IntersectsWith(seen) || covers.Exists(cover => order[cover.Node] > order[label] && cover.Place.Contains(ink) && !IsInside(label, cover.Node)))
                continue;

            if (label.IsCut && (!label.Style.IsPlain || label.Text.Length <= Consts.MaxClanNameLength)) // what people write may be longer than its place; their names must not be
                yield return $"cut: {Name(label)}";
            else if (!Screen.Contains(seen))
                yield return $"over the edge: {Name(label)}";
            if (label.Text.Contains("{0", StringComparison.Ordinal) || label.Text.Contains("{1", StringComparison.Ordinal))
                yield return $"not filled in: {Name(label)}";
            if (Fonts.Script != Script.English && !label.Style.IsPlain && IsEnglish(label.Text))
                yield return $"still in English: {Name(label)}";
            texts.Add((label, seen));
        }

        for (var i = 0; i < texts.Count; i++)
        {
            for (var other = i + 1; other < texts.Count; other++)
            {
                var shared = SKRect.Intersect(texts[i].Ink, texts[other].Ink);
                if (shared.Width <= Touch || shared.Height <= Touch || texts[i].Label.Text == texts[other].Label.Text) // a text may have a shadow
                    continue;

                var lower = order[texts[i].Label];
                if (!covers.Exists(cover => order[cover.Node] > lower && cover.Place.Contains(shared) && !IsInside(texts[i].Label, cover.Node)))
                    yield return $"on top of each other: {Name(texts[i].Label)} and {Name(texts[other].Label)}";
            }
        }
    }

    /// <summary>Also a single word, or the letter behind a number.</summary>
    private static bool IsEnglish(string text) => English().IsMatch(SameEverywhere().Replace(text, ""));

    [GeneratedRegex(@"[A-Za-z]{2}|\d[A-Za-z]")]
    private static partial Regex English();

    /// <summary>Tags, addresses, codes, brands, the names that new players get, what is understood in all languages, and what a refusal tells a helper.</summary>
    [GeneratedRegex(@"<[^>]*>|\S+@\S+|https?:\S+|Hero[A-Z0-9]+|[A-Z0-9]{8}|Google|Facebook|Apple|GitHub|English|VORN|GLOBAL|Lv|LV|Ver|MAX|OK|HP|VS|AI|NPC|ID|^Error$|\bFREE\b|\[\w+\] \w+\(\) \w+ : False reason : ")]
    private static partial Regex SameEverywhere();

    private static string Name(Label label)
    {
        Node? owner = label;
        while (owner is not null && owner.GetType().Namespace?.StartsWith("Vorn.Engine", StringComparison.Ordinal) != false)
            owner = owner.Parent;
        return $"\"{label.Text.ReplaceLineEndings(" ")}\" in {owner?.GetType().Name}";
    }

    private static SKRect InkOf(Label label)
    {
        var ink = label.Ink;
        var corner = label.ToWorld(new Vector2(ink.Left, ink.Top));
        var end = label.ToWorld(new Vector2(ink.Right, ink.Bottom));
        return new SKRect(corner.X, corner.Y, end.X, end.Y).Standardized;
    }

    private static SKRect BoxOf(Node node, float width, float height)
    {
        var (corner, end) = (node.ToWorld(Vector2.Zero), node.ToWorld(new Vector2(width, height)));
        return new SKRect(corner.X, corner.Y, end.X, end.Y).Standardized;
    }

    /// <summary>Rows that are scrolled out of sight are no fault, nor are those that are cut by the edge of their list.</summary>
    private static SKRect? Visible(Label label, SKRect ink)
    {
        for (var node = label.Parent; node is not null; node = node.Parent)
        {
            if (!node.Clips)
                continue;

            var window = BoxOf(node, node.Width, node.Height);
            if (!window.IntersectsWith(ink))
                return null;
            ink = SKRect.Intersect(window, ink);
        }

        return ink;
    }

    private static bool IsOpaque(Node node) => node switch
    {
        ColourBox box => box.Colour.Alpha >= 100 && AlphaOf(node) > 0.9f, // what is darkened is not for reading
        Picture { Sprite: not null } picture => picture.BlocksPointer && AlphaOf(node) > 0.9f,
        _ => false,
    };

    private static float AlphaOf(Node node)
    {
        var alpha = 1f;
        for (Node? part = node; part is not null; part = part.Parent)
            alpha *= part.Alpha;
        return alpha;
    }

    private static bool IsInside(Node node, Node parent)
    {
        for (var part = node.Parent; part is not null; part = part.Parent)
        {
            if (part == parent)
                return true;
        }

        return false;
    }
}
