using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Vorn.Engine.Puppets;

/// <summary>
/// The joints of one figure, and how a pose becomes a matrix for each part. A slot is an index into a pose: first the
/// joints that have no picture, then the parts in the order in which they are drawn.
/// </summary>
internal sealed partial class PuppetRig
{
    public const int Root = 0;
    public const int Hips = 1;
    public const int FootFront = 2;
    public const int FootBack = 3;
    public const int FirstPart = 4;

    /// <summary>The line the soles stand on, and the point every figure is centred on.</summary>
    public const float GroundY = 470;
    public const float CentreX = 256;

    private const float BootHeight = 34;
    private static readonly Vector2 HipsPivot = new(256, 380);

    private readonly Part[] parts;
    private readonly int[] parentsFirst;
    private readonly Vector2[] slotPivots;

    private PuppetRig(Part[] parts)
    {
        this.parts = parts;
        slotPivots = [new(CentreX, GroundY), HipsPivot, default, default, .. parts.Select(part => part.Pivot)];

        var order = new List<int>();
        while (order.Count < parts.Length)
        {
            var before = order.Count;
            for (var i = 0; i < parts.Length; i++)
            {
                if (!order.Contains(i) && (parts[i].Parent < FirstPart || order.Contains(parts[i].Parent - FirstPart)))
                    order.Add(i);
            }

            if (order.Count == before)
                throw new FormatException("its parts hang on each other in a circle");
        }

        parentsFirst = [.. order];
    }

    public int SlotCount => FirstPart + parts.Length;

    public int PartCount => parts.Length;

    public int HeadSlot => FirstPart + Array.FindIndex(parts, part => part.Id == "head");

    public string NameOf(int part) => parts[part].Id;

    /// <summary>Reads the joints from the text of the picture: its top-level groups say what they hang on and where they turn.</summary>
    public static PuppetRig Parse(string svg, Func<string, float> gripOf)
    {
        var groups = PartTag().Matches(svg);
        if (groups.Count == 0)
            throw new FormatException("it has no moving parts");
        var ids = groups.Select(group => group.Groups["id"].Value).ToList();
        return new PuppetRig([.. groups.Select(group => new Part(
            group.Groups["id"].Value,
            ParentSlot(ids, group.Groups["parent"].Value),
            new Vector2(Number(group.Groups["x"]), Number(group.Groups["y"])),
            gripOf(group.Groups["id"].Value)))]);
    }

    public PartTrack?[] Bind(PuppetMotion motion)
        => [motion.TrackOf("root"), motion.TrackOf("hips"), motion.TrackOf("foot-front"), motion.TrackOf("foot-back"), .. parts.Select(part => motion.TrackOf(part.Id))];

    /// <summary>Writes the matrix of every part, from the units of the picture to those of the standing figure.</summary>
    public void Solve(ReadOnlySpan<PartPose> pose, Span<Matrix3x2> matrices)
    {
        var root = matrices[Root] = Joint(pose[Root], slotPivots[Root], 0);
        var hips = Joint(pose[Hips], HipsPivot, 0);
        matrices[Hips] = hips * root;
        foreach (var i in parentsFirst)
        {
            ref readonly var part = ref parts[i];
            var slot = FirstPart + i;
            matrices[slot] = part is { Parent: Hips, Id: "leg-front" or "leg-back" }
                ? Leg(hips, part.Pivot, pose[part.Id == "leg-front" ? FootFront : FootBack], pose[slot]) * root
                : Joint(pose[slot], part.Pivot, part.Grip) * matrices[part.Parent];
        }
    }

    /// <summary>Moves, turns and stretches around the pivot.</summary>
    private static Matrix3x2 Joint(in PartPose pose, Vector2 pivot, float grip)
    {
        var (sin, cos) = MathF.SinCos((pose.Rotate + grip * pose.Grip) * MathF.PI / 180);
        var (a, b, c, d) = (cos * pose.ScaleX, sin * pose.ScaleX, -sin * pose.ScaleY, cos * pose.ScaleY);
        return new Matrix3x2(a, b, c, d, pivot.X + pose.X - a * pivot.X - c * pivot.Y, pivot.Y + pose.Y - b * pivot.X - d * pivot.Y);
    }

    /// <summary>
    /// A leg joins its hip joint to its sole, wherever the hips go: so feet stand still unless their own track moves them.
    /// A tilted foot stands on its toe or heel.
    /// </summary>
    private static Matrix3x2 Leg(in Matrix3x2 hips, Vector2 pivot, in PartPose foot, in PartPose leg)
    {
        var joint = Vector2.Transform(pivot + new Vector2(leg.X, leg.Y), hips);
        var (sin, cos) = MathF.SinCos(foot.Rotate * MathF.PI / 180);
        var sole = new Vector2(pivot.X + foot.X, GroundY + foot.Y - BootHeight * MathF.Abs(sin));
        var down = (sole - joint) / (GroundY - pivot.Y);
        return new Matrix3x2(cos, sin, down.X, down.Y, joint.X - cos * pivot.X - down.X * pivot.Y, joint.Y - sin * pivot.X - down.Y * pivot.Y);
    }

    /// <summary>A figure without the parent hangs the part on the nearest one it has.</summary>
    private static int ParentSlot(List<string> ids, string parent)
    {
        if (parent == "hips")
            return Hips;
        var index = ids.IndexOf(parent);
        if (index < 0 && parent == "head")
            index = ids.IndexOf("torso");
        return index < 0 ? Hips : FirstPart + index;
    }

    private static float Number(Group group) => float.Parse(group.ValueSpan, CultureInfo.InvariantCulture);

    [GeneratedRegex("""<g id="(?<id>[^"]+)" data-parent="(?<parent>[^"]+)" data-pivot="(?<x>[-\d.]+),(?<y>[-\d.]+)"[^>]*>""")]
    private static partial Regex PartTag();

    private readonly record struct Part(string Id, int Parent, Vector2 Pivot, float Grip);
}
