/*
 * Checks the SVG files below the art folder and reports what is wrong with them under their
 * relative paths. Run first looks for names that differ in case only, then parses one file after
 * the other: CheckPicture sees each file that parses, CheckFigure just those in a characters
 * folder that creatures.json does not list. At the end the icons named by items and skills are
 * held against the files to find pictures without a use. Broken XML becomes a fault of its file,
 * and the loop goes on.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using ClientDataContainer;
using MorvelUtils.Framework;

namespace Runner.Checks;

/// <summary>
/// Every picture can be drawn on every system and edited by hand, and every figure has the joints that the shared motions
/// turn.
/// </summary>
internal static partial class PictureCheck
{
    private static readonly string[] Banned = ["text", "image", "script", "style", "foreignObject"];

    /// <summary>From back to front, as they are drawn.</summary>
    private static readonly (string Part, string Parent, string Pivot)[] Joints =
    [
        ("cape", "torso", "250,286"), ("hair-back", "head", "214,190"), ("arm-back", "torso", "298,296"), ("hand-back", "arm-back", "326,340"),
        ("leg-back", "hips", "282,386"), ("leg-front", "hips", "234,388"), ("torso", "hips", "256,380"), ("skirt", "torso", "256,366"),
        ("head", "torso", "258,270"), ("arm-front", "torso", "214,298"), ("hand-front", "arm-front", "188,344"),
    ];

    private static readonly string[] Optional = ["cape", "hair-back", "skirt"];

    private static string Root => ContentFolder.PathOf("art");

    public static void Run(Faults faults)
    {
        var files = Directory.GetFiles(Root, "*.svg", SearchOption.AllDirectories);
        // A group of two can only come up where the file system itself tells the cases apart;
        // elsewhere such a pair cannot exist and this finds nothing.
        foreach (var twice in files.GroupBy(file => file, StringComparer.OrdinalIgnoreCase).Where(same => same.Count() > 1))
            Add(twice.Key, "another differs in letter case only, and is the same file on some systems");

        // Stands outside the try below, so a missing or broken creatures.json ends the run instead
        // of becoming a fault. Its root must be an object, as TryGetProperty throws on other
        // kinds.
        using var creatures = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(Root, "animations", "creatures.json")));
        // Ordinal order keeps the faults in the same order on every system.
        foreach (var file in files.Order(StringComparer.Ordinal))
        {
            try
            {
                var svg = XDocument.Load(file).Root!;
                CheckPicture(svg, reason => Add(file, reason));
                // The name ends at the first dot: "wolf.side.svg" is looked up as "wolf".
                var figure = Path.GetFileName(file).Split('.')[0];
                if (Path.GetFileName(Path.GetDirectoryName(file)) == "characters" && !creatures.RootElement.TryGetProperty(figure, out _))
                    CheckFigure(svg, reason => Add(file, reason));
            }
            catch (XmlException exception)
            {
                Add(file, exception.Message);
            }
        }

        CheckUse("items", Records.Of<ItemsTemplate>().Select(item => item.Icon));
        CheckUse("skills", Records.Of<SkillsTemplate>().Select(skill => skill.Icon));

        void CheckUse(string folder, IEnumerable<string> wanted)
        {
            // Works one way only: a file without a record is reported here, an icon without a file
            // is not.
            foreach (var file in files.Where(file => Path.GetFileName(Path.GetDirectoryName(file)) == folder).ExceptBy(wanted, Path.GetFileNameWithoutExtension))
                Add(file, "nothing in the data shows it");
        }

        void Add(string file, string reason) => faults.Add("art", Path.GetRelativePath(Root, file).Replace('\\', '/'), "", reason);
    }

    private static void CheckPicture(XElement svg, Action<string> fault)
    {
        var ids = new HashSet<string>();
        // Add returns false for an id that is already in the set. The loop also fills the set, so
        // it must run to its end before the references below are looked up.
        foreach (var id in svg.DescendantsAndSelf().Select(node => node.Attribute("id")?.Value).OfType<string>().Where(id => !ids.Add(id)))
            fault($"the id {id} stands twice");
        foreach (var attribute in svg.DescendantsAndSelf().Attributes())
        {
            // An href loses its leading #; another attribute counts only if its whole value is a
            // url, so fill="url(#shade)" gives "shade". Without a match the group is empty and the
            // attribute is skipped.
            var target = attribute.Name.LocalName == "href" ? attribute.Value.TrimStart('#') : Reference().Match(attribute.Value).Groups[1].Value;
            if (target.Length > 0 && !ids.Contains(target))
                fault($"nothing has the id {target}");
        }

        foreach (var name in svg.Descendants().Select(node => node.Name.LocalName).Intersect(Banned))
            fault($"<{name}> is not drawn alike everywhere");
    }

    private static void CheckFigure(XElement svg, Action<string> fault)
    {
        var parts = svg.Elements().Where(node => node.Name.LocalName == "g").ToList();
        var names = parts.ConvertAll(part => part.Attribute("id")?.Value ?? "");
        // The expected order is that of Joints, less the optional parts that the figure lacks. A
        // missing cape is skipped on both sides, while a missing head stays expected and breaks
        // the equality, as does a group without an id.
        if (!names.SequenceEqual(Joints.Select(joint => joint.Part).Where(part => names.Contains(part) || !Optional.Contains(part))))
            fault($"these parts, or their order, are not those of the shared motions: {string.Join(", ", names)}");
        foreach (var (part, parent, pivot) in Joints)
        {
            // A missing part is passed over, since the comparison above has judged it. The pivot
            // is compared as text, so "250, 286" with a space would not match.
            if (parts.Find(group => group.Attribute("id")?.Value == part) is { } group && (group.Attribute("data-parent")?.Value, group.Attribute("data-pivot")?.Value) != (parent, pivot))
                fault($"{part} hangs on {parent} at {pivot}");
        }

        foreach (var id in (string[])["eyes-open", "eyes-closed", "portrait-box", "face-box"])
        {
            if (!svg.Descendants().Any(node => node.Attribute("id")?.Value == id))
                fault($"has no {id}");
        }
    }

    [GeneratedRegex(@"^url\(#([^)]+)\)$")]
    private static partial Regex Reference();
}
