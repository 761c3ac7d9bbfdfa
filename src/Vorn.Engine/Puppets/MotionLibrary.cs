/*
 * Loads three JSON files once, in the constructor, and afterwards only answers lookups from its
 * dictionaries. Read guards a whole file and ReadMotions a single motion, so damaged data is
 * logged and costs as little as possible. Find and GripOf then fall back to what the puppets
 * share.
 */
using System.Text.Json;
using MorvelUtils.Log;

namespace Vorn.Engine.Puppets;

/// <summary>All motions of one folder: those that puppets share, those some creatures have of their own, and how each figure holds its weapon.</summary>
public sealed class MotionLibrary
{
    private readonly Dictionary<string, PuppetMotion> shared = [];
    /// <summary>
    /// By figure, then by motion name; the grips below go by figure, then by hand.
    /// </summary>
    private readonly Dictionary<string, Dictionary<string, PuppetMotion>> own = [];
    private readonly Dictionary<string, Dictionary<string, float>> grips = [];

    public MotionLibrary(string folder)
    {
        Read(Path.Combine(folder, "humanoid.json"), json => ReadMotions(json, shared, "all puppets"));
        Read(Path.Combine(folder, "creatures.json"), json =>
        {
            // The figure is entered before its motions are parsed, so those that succeed stay even
            // if others fail.
            foreach (var figure in json.EnumerateObject())
                ReadMotions(figure.Value, own[figure.Name] = [], figure.Name);
        });
        Read(Path.Combine(folder, "characters.json"), json =>
        {
            foreach (var figure in json.EnumerateObject())
            {
                // A figure without a grip gets no entry, and GripOf answers with its defaults.
                if (figure.Value.TryGetProperty("grip", out var angles))
                    grips[figure.Name] = angles.EnumerateObject().ToDictionary(hand => hand.Name, hand => hand.Value.GetSingle());
            }
        });
    }

    /// <summary>Of the motions that all puppets share.</summary>
    public IReadOnlyCollection<string> Names => shared.Keys;

    /// <summary>Those that a creature plays in its own way.</summary>
    public IEnumerable<(string Figure, string Name)> OwnMotions => own.SelectMany(figure => figure.Value.Keys.Select(name => (figure.Key, name)));

    /// <summary>
    /// A figure's own motion hides the shared one of the same name. Null only when neither exists.
    /// </summary>
    public PuppetMotion? Find(string figure, string name)
        => own.TryGetValue(figure, out var motions) && motions.TryGetValue(name, out var motion) ? motion : shared.GetValueOrDefault(name);

    internal float GripOf(string figure, string hand)
    {
        if (grips.TryGetValue(figure, out var angles) && angles.TryGetValue(hand, out var angle))
            return angle;
        // So an unlisted figure gets 105 for hand-front and 0 for another hand. The default holds
        // for each hand by itself: a figure that lists only one still gets it for the other.
        return hand == "hand-front" ? 105 : 0; // an upright weapon, which most of them hold
    }

    private static void Read(string file, Action<JsonElement> read)
    {
        try
        {
            using var json = JsonDocument.Parse(File.ReadAllBytes(file));
            // The elements are valid only until the document is disposed, so read must take what
            // it needs before it returns.
            read(json.RootElement);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException or InvalidOperationException or FormatException)
        {
            // What was stored before the error stays; the rest of this file is missing, and the
            // other files are still read.
            Log.Error($"Animations {file} cannot be read: {e.Message}");
        }
    }

    private static void ReadMotions(JsonElement json, Dictionary<string, PuppetMotion> motions, string owner)
    {
        foreach (var motion in json.EnumerateObject())
        {
            try
            {
                // Stored only after parsing succeeds. A creature's faulty motion therefore leaves
                // no entry, and Find gives the shared one instead. Of two with the same name the
                // later wins.
                motions[motion.Name] = PuppetMotion.Parse(motion.Name, motion.Value);
            }
            catch (Exception e) when (e is FormatException or InvalidOperationException or KeyNotFoundException or ArgumentException or IndexOutOfRangeException)
            {
                Log.Error($"Animation {motion.Name} of {owner} is left out: {e.Message}");
            }
        }
    }
}
