/*
 * Turns the JSON of a motion into keyed tracks that can be asked for a pose at a given second.
 * PuppetMotion.Parse reads the whole object once and hands each entry under "parts" to
 * PartTrack.Parse, which sorts its keys by kind. Later PuppetRig.Bind fetches the tracks by part
 * name, and PuppetFigure.Sample calls At on them in each frame. Sampling changes no state here, so
 * puppets at different moments can share one motion.
 */
using System.Text.Json;
using Vorn.Engine.Motion;

namespace Vorn.Engine.Puppets;

/// <summary>One named motion ("Stand", "Slash"), as all puppets share it.</summary>
public sealed class PuppetMotion
{
    private const string EyesClosed = "eyes-closed";

    private readonly float[] hits;
    private readonly Dictionary<string, PartTrack> parts;
    private readonly (float Time, bool EyesClosed)[] looks;

    private PuppetMotion(string name, float length, bool loops, bool holds, float[] hits, (float Time, bool EyesClosed)[] looks, Dictionary<string, PartTrack> parts)
    {
        Name = name;
        Length = length;
        Loops = loops;
        Holds = holds;
        this.hits = hits;
        this.looks = looks;
        this.parts = parts;
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    /// <summary>Made to be repeated without a seam.</summary>
    public bool Loops { get; }

    /// <summary>Ends in a pose to stay in, like a fallen hero.</summary>
    public bool Holds { get; }

    /// <summary>The moments of impact or release.</summary>
    public ReadOnlySpan<float> Hits => hits;

    /// <summary>Seconds in which another motion passes into this one: a blow must be seen at once, a stance may settle.</summary>
    public float BlendTime => hits.Length > 0 ? 0.06f : Name is "Hit" or "Death" ? 0.03f : 0.12f;

    /// <summary>
    /// Null when the motion leaves the part alone; PuppetFigure.Sample then puts it in its rest
    /// pose.
    /// </summary>
    internal PartTrack? TrackOf(string part) => parts.GetValueOrDefault(part);

    /// <summary>
    /// The last listed look whose time has come decides, so looks must be listed in time order.
    /// With closed at 1.0 and another look at 1.2, the eyes are shut at 1.1 and open from 1.2;
    /// before the first look they are open.
    /// </summary>
    internal bool HasClosedEyesAt(float time)
    {
        var closed = false;
        foreach (var look in looks)
        {
            if (look.Time <= time)
                closed = look.EyesClosed;
        }

        return closed;
    }

    internal static PuppetMotion Parse(string name, JsonElement json)
    {
        var length = json.GetProperty("length").GetSingle();
        // PuppetEntry and PuppetTrack divide by the length, and the loop over rounds in
        // PuppetTrack.Report advances by it, so zero would never end.
        if (length <= 0)
            throw new FormatException("it has no length");
        // Only "length" and "parts" are required. Events other than "hit" are dropped, and a look
        // with any name but "eyes-closed" opens the eyes.
        return new PuppetMotion(
            name,
            length,
            json.TryGetProperty("loop", out var loop) && loop.GetBoolean(),
            json.TryGetProperty("hold", out var hold) && hold.GetBoolean(),
            json.TryGetProperty("events", out var events) ? [.. events.EnumerateArray().Where(e => e[1].GetString() == "hit").Select(e => e[0].GetSingle())] : [],
            json.TryGetProperty("show", out var show) ? [.. show.EnumerateArray().Select(s => (s[0].GetSingle(), s[1].GetString() == EyesClosed))] : [],
            json.GetProperty("parts").EnumerateObject().ToDictionary(part => part.Name, part => PartTrack.Parse(part.Value)));
    }
}

/// <summary>The keys that move one part through a motion.</summary>
internal sealed class PartTrack
{
    /// <summary>
    /// An empty array means that the part has no such track; ParseKeys never returns one.
    /// </summary>
    private Key[] rotate = [];
    private Key[] move = [];
    private Key[] scale = [];
    private Key[] grip = [];

    public static PartTrack Parse(JsonElement json)
    {
        var track = new PartTrack();
        foreach (var keys in json.EnumerateObject())
        {
            switch (keys.Name)
            {
                case "rotate": track.rotate = ParseKeys(keys.Value, 1); break;
                case "move": track.move = ParseKeys(keys.Value, 2); break;
                case "scale": track.scale = ParseKeys(keys.Value, 2); break;
                case "grip": track.grip = ParseKeys(keys.Value, 1); break;
                default: throw new FormatException($"it has an unknown track {keys.Name}");
            }
        }

        return track;
    }

    /// <summary>
    /// Kinds without keys keep their rest value. Grip stays apart from rotate because
    /// PuppetRig.Joint multiplies it by the part's own grip angle before adding the two.
    /// </summary>
    public PartPose At(float time)
    {
        var pose = PartPose.Rest;
        if (rotate.Length > 0)
            (pose.Rotate, _) = Sample(rotate, time);
        if (move.Length > 0)
            (pose.X, pose.Y) = Sample(move, time);
        if (scale.Length > 0)
            (pose.ScaleX, pose.ScaleY) = Sample(scale, time);
        if (grip.Length > 0)
            (pose.Grip, _) = Sample(grip, time);
        return pose;
    }

    /// <summary>
    /// Holds the first value before the first key and the last value after the last.
    /// </summary>
    private static (float X, float Y) Sample(Key[] keys, float time)
    {
        if (time <= keys[0].Time)
            return (keys[0].X, keys[0].Y);
        for (var i = 1; i < keys.Length; i++)
        {
            if (time >= keys[i].Time)
                continue;
            var (from, to) = (keys[i - 1], keys[i]);
            // The ease belongs to the key being approached. From 10 at 0.2 s to 30 at 0.6 s, the
            // time 0.3 gives 0.25 before easing; an eased share of 0.25 would yield 15.
            var share = to.Ease.Apply((time - from.Time) / (to.Time - from.Time));
            return (from.X + (to.X - from.X) * share, from.Y + (to.Y - from.Y) * share);
        }

        return (keys[^1].X, keys[^1].Y);
    }

    /// <summary>Each key is [time, one or two numbers, the ease of the way to it].</summary>
    private static Key[] ParseKeys(JsonElement json, int numbers)
    {
        var keys = new Key[json.GetArrayLength()];
        for (var i = 0; i < keys.Length; i++)
        {
            var key = json[i];
            // The ease follows the numbers, so it sits at index 2 or 3; an unknown name throws.
            keys[i] = new Key(
                key[0].GetSingle(),
                key[1].GetSingle(),
                numbers > 1 ? key[2].GetSingle() : 0,
                key.GetArrayLength() > numbers + 1 ? Enum.Parse<Ease>(key[numbers + 1].GetString()!, ignoreCase: true) : Ease.Linear);
            // Equal times are refused too, as Sample divides by the gap between neighbours.
            if (i > 0 && keys[i].Time <= keys[i - 1].Time)
                throw new FormatException("its keys are out of order");
        }

        return keys.Length > 0 ? keys : throw new FormatException("it has a track without keys");
    }

    private readonly record struct Key(float Time, float X, float Y, Ease Ease);
}
