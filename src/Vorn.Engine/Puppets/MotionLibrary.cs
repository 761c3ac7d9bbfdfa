using System.Text.Json;
using System.Text.Json.Nodes;
using MorvelUtils.Log;

namespace Vorn.Engine.Puppets;

/// <summary>All motions of one folder: those that puppets share, those some creatures have of their own, and how each figure holds its weapon.</summary>
public sealed class MotionLibrary
{
    private readonly Dictionary<string, PuppetMotion> shared = [];
    private readonly Dictionary<string, Dictionary<string, PuppetMotion>> own = [];
    private readonly Dictionary<string, Dictionary<string, float>> grips = [];
    private readonly Dictionary<string, PuppetMotion> effects = [];

    public MotionLibrary(string folder)
    {
        Read(Path.Combine(folder, "humanoid.json"), json => ReadMotions(json, shared, "all puppets"));
        Read(Path.Combine(folder, "creatures.json"), json =>
        {
            foreach (var figure in json.EnumerateObject())
                ReadMotions(figure.Value, own[figure.Name] = [], figure.Name);
        });
        Read(Path.Combine(folder, "effects.json"), json => ReadMotions(json, effects, "the effects"));
        Read(Path.Combine(folder, "characters.json"), json =>
        {
            foreach (var figure in json.EnumerateObject())
            {
                if (figure.Value.TryGetProperty("grip", out var angles))
                    grips[figure.Name] = angles.EnumerateObject().ToDictionary(hand => hand.Name, hand => hand.Value.GetSingle());
            }
        });
    }

    /// <summary>Of the motions that all puppets share.</summary>
    public IReadOnlyCollection<string> Names => shared.Keys;

    /// <summary>Those that a creature plays in its own way.</summary>
    public IEnumerable<(string Figure, string Name)> OwnMotions => own.SelectMany(figure => figure.Value.Keys.Select(name => (figure.Key, name)));

    public IReadOnlyCollection<string> EffectNames => effects.Keys;

    public PuppetMotion? FindEffect(string name) => effects.GetValueOrDefault(name);

    public PuppetMotion? Find(string figure, string name)
        => own.TryGetValue(figure, out var motions) && motions.TryGetValue(name, out var motion) ? motion : shared.GetValueOrDefault(name);

    internal float GripOf(string figure, string hand)
    {
        if (grips.TryGetValue(figure, out var angles) && angles.TryGetValue(hand, out var angle))
            return angle;
        return hand == "hand-front" ? 105 : 0; // an upright weapon, which most of them hold
    }

    private static void Read(string file, Action<JsonElement> read)
    {
        try
        {
            using var json = JsonDocument.Parse(File.ReadAllBytes(file));
            read(json.RootElement);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException or InvalidOperationException or FormatException)
        {
            Log.Error($"Animations {file} cannot be read: {e.Message}");
        }
    }

    private static void ReadMotions(JsonElement json, Dictionary<string, PuppetMotion> motions, string owner)
    {
        foreach (var motion in json.EnumerateObject())
        {
            try
            {
                motions[motion.Name] = PuppetMotion.Parse(motion.Name, Complete(json, motion.Value));
            }
            catch (Exception e) when (e is FormatException or InvalidOperationException or KeyNotFoundException or ArgumentException or IndexOutOfRangeException)
            {
                Log.Error($"Animation {motion.Name} of {owner} is left out: {e.Message}");
            }
        }
    }

    /// <summary>A motion "like" another one has all of it but for the pictures that it names itself.</summary>
    private static JsonElement Complete(JsonElement all, JsonElement motion)
    {
        if (!motion.TryGetProperty("like", out var model))
            return motion;
        var whole = JsonObject.Create(all.GetProperty(model.GetString()!))!.DeepClone();
        foreach (var picture in motion.GetProperty("pictures").EnumerateObject())
        {
            foreach (var change in picture.Value.EnumerateObject())
                whole["pictures"]![picture.Name]![change.Name] = JsonNode.Parse(change.Value.GetRawText());
        }

        if (motion.TryGetProperty("loop", out var loop))
            whole["loop"] = loop.GetBoolean();
        return JsonSerializer.SerializeToElement(whole);
    }
}
