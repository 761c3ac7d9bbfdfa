/*
 * Draws SVG pictures for one hero by reusing those of another playable hero of the same tier. Run
 * picks that model and calls Draw once for the piece, once for the skill scroll and once for each
 * skin that is not the default. Draw keeps the model's frame, swaps in parts of the figure with
 * the definitions they need, scales them by the figure's portrait box and saves under the new
 * name. A missing file or SVG element throws, and pictures saved before that stay on disk.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using ClientDataContainer;
using MorvelUtils.Framework;
using Runner.Simulation;

namespace Runner;

/// <summary>
/// Puts a hero's figure into the frames of its piece, its skill scroll and its skins. The frames come from the pictures of
/// another hero who is as rare.
/// </summary>
internal sealed partial class HeroPicturesVerb : IVerb
{
    /// <summary>
    /// The middle is where the portrait's centre goes from left to right, before the shift typed as
    /// RIGHT; the top is the portrait's upper edge at size 1.
    /// </summary>
    private const float Middle = 64;
    private const float Top = 6;

    private static readonly XNamespace Svg = "http://www.w3.org/2000/svg";

    /// <summary>Head and chest; what waves behind them would fill the frame.</summary>
    private static readonly string[] ShownParts = ["hair-back", "torso", "head"];

    public string Name => "hero-pictures";

    public string Help => "HERO [SIZE RIGHT]: draws its piece and skill scroll, and the pictures of its skins, from the figure; 0.9 9 when long hair sticks out at the left";

    public int Run(string[] args)
    {
        GameData.Load(Options.Parse([], [], [])!);
        // Size and shift count only as a pair: unless there are exactly three words, they stay 1
        // and 0.
        var (size, right) = args is [_, var first, var second] ? (float.Parse(first, CultureInfo.InvariantCulture), float.Parse(second, CultureInfo.InvariantCulture)) : (1, 0);
        if (args is not [var name, ..] || TemplateContainer<CharactersTemplate>.Find(name) is not { IsPlayableCharacter: true } hero)
        {
            Console.Error.WriteLine($"Runner {Name} {Help}");
            return 2;
        }

        // Throws when no other playable hero shares the tier, since there is then no frame to
        // borrow.
        var model = TemplateContainer<CharactersTemplate>.Values.First(other => other.IsPlayableCharacter && other.Tier == hero.Tier && other != hero);
        Draw($"Piece_{model.StringId}", $"Piece_{hero.StringId}", hero.SkeletonName, 104, size, right);
        Draw($"{model.StringId}Skill", $"{hero.StringId}Skill", hero.SkeletonName, 94, size, right);
        foreach (var skin in TemplateContainer<SkinsTemplate>.Find(skin => skin.CharacterRef == hero && !skin.IsDefault))
            Draw($"Piece_{model.StringId}.alt", $"Piece_{skin.StringId}", skin.StringId, 100, size, right);
        return 0;
    }

    /// <param name="width">Of the figure's portrait in such a picture.</param>
    private static void Draw(string model, string file, string figure, float width, float size, float right)
    {
        var picture = XDocument.Load(PathOf("common", model));
        var source = XDocument.Load(PathOf("characters", figure)).Root!;
        var definitions = picture.Root!.Element(Svg + "defs")!;
        // The model's own gradients and clips go, so that their ids cannot clash with those of the
        // new figure.
        definitions.Elements().Where(node => !IsOfFrame(node)).Remove();

        var parts = source.Elements(Svg + "g").Where(part => ShownParts.Contains(IdOf(part))).ToList();
        // The list is made first because removing nodes while walking them would break the walk.
        // It happens before the definitions are sought, so nothing is brought along just for the
        // closed eyes.
        parts.Descendants().Where(node => IdOf(node) == "eyes-closed").ToList().ForEach(eyes => eyes.Remove());
        definitions.Add(FindDefinitions(source, parts));

        var box = source.Elements().Single(node => IdOf(node) == "portrait-box");
        // With width 104, size 1 and a box 52 wide at x 10, the scale is 2 and the box's centre 36
        // lands at 72, so the figure moves by 64 - 72 = -8. The box's bottom always lands at 6 +
        // 104 = 110, so a smaller size shrinks the figure towards its bottom middle.
        var scale = width * size / NumberOf(box, "width");
        var place = picture.Descendants(Svg + "g").First(group => group.Attribute("clip-path")?.Value == "url(#window)").Element(Svg + "g")!;
        place.SetAttributeValue("transform", string.Create(
            CultureInfo.InvariantCulture,
            $"translate({Middle + right - (NumberOf(box, "x") + NumberOf(box, "width") / 2) * scale:0.##} {Top + width - (NumberOf(box, "y") + NumberOf(box, "height")) * scale:0.##}) scale({scale:0.####})"));
        place.ReplaceNodes(parts);
        picture.DescendantNodes().OfType<XComment>().First().Value = $" {file} ";
        picture.Save(PathOf("common", file));
        Console.WriteLine($"drew {file} in the frame of {model}");
    }

    private static bool IsOfFrame(XElement definition) =>
        IdOf(definition) is { } id && (id == "window" || id.StartsWith("back-", StringComparison.Ordinal) || id.StartsWith("front-", StringComparison.Ordinal));

    /// <summary>All that the parts refer to, and what that refers to, in the order of the figure's file.</summary>
    private static IEnumerable<XElement> FindDefinitions(XElement source, List<XElement> parts)
    {
        var all = source.Element(Svg + "defs")!.Elements().ToList();
        var used = new HashSet<XElement>();
        var open = new Queue<XElement>(parts);
        while (open.TryDequeue(out var node))
        {
            // Taking only definitions that are new to the set ends the search even when two refer
            // to each other.
            var targets = node.DescendantsAndSelf().Attributes().Select(attribute => Reference().Match(attribute.Value).Groups[1].Value).ToHashSet();
            foreach (var definition in all.Where(definition => targets.Contains(IdOf(definition) ?? "") && used.Add(definition)))
                open.Enqueue(definition);
        }

        return all.Where(used.Contains);
    }

    private static string? IdOf(XElement node) => node.Attribute("id")?.Value;

    private static float NumberOf(XElement node, string attribute) => float.Parse(node.Attribute(attribute)!.Value, CultureInfo.InvariantCulture);

    private static string PathOf(string folder, string name) => ContentFolder.PathOf("art", folder, name + ".svg");

    /// <summary>
    /// The whole attribute must be the reference: "url(#hair)" and "#hair" both give "hair", but
    /// "fill:url(#hair)" inside a style gives nothing.
    /// </summary>
    [GeneratedRegex(@"^(?:url\()?#([^)]+)\)?$")]
    private static partial Regex Reference();
}
