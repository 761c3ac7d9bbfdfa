/*
 * Holds a number that varies with time as a list of keys, read from JSON and sampled by At. The
 * nested Reader accepts a bare number or an array of keys and checks their order, which At relies
 * on without testing it again. An instance has no way to change after construction, so One and
 * Zero can be shared.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using Vorn.Engine.Motion;

namespace Vorn.Client.Scenes.BattleScene.Field.Effects;

/// <summary>A value that changes over time. In data: one number, or keys [seconds, value, ease of the way to it].</summary>
[JsonConverter(typeof(Reader))]
public sealed class Curve
{
    /// <summary>
    /// Has at least one key, with times strictly rising.
    /// </summary>
    private readonly Key[] keys;

    private Curve(Key[] keys) => this.keys = keys;

    public static Curve One { get; } = Always(1);

    public static Curve Zero { get; } = Always(0);

    public static Curve Always(float value) => new([new Key(0, value, Ease.Linear)]);

    /// <summary>
    /// Holds the first value before the first key and the last value after the last. With linear
    /// keys [0, 0] and [2, 10], time 0.5 is a quarter of the way and gives 2.5.
    /// </summary>
    public float At(float time)
    {
        if (time <= keys[0].Time)
            return keys[0].Value;
        for (var i = 1; i < keys.Length; i++)
        {
            if (time >= keys[i].Time)
                continue;
            var (from, to) = (keys[i - 1], keys[i]);
            // The ease belongs to the key being approached; the first key's ease is never used.
            return from.Value + (to.Value - from.Value) * to.Ease.Apply((time - from.Time) / (to.Time - from.Time));
        }

        return keys[^1].Value;
    }

    private readonly record struct Key(float Time, float Value, Ease Ease);

    private sealed class Reader : JsonConverter<Curve>
    {
        public override Curve Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            if (reader.TokenType == JsonTokenType.Number)
                return Always(reader.GetSingle());

            using var json = JsonDocument.ParseValue(ref reader);
            var keys = json.RootElement.EnumerateArray()
                .Select(static key => new Key(
                    key[0].GetSingle(), key[1].GetSingle(), key.GetArrayLength() > 2 ? Enum.Parse<Ease>(key[2].GetString()!, ignoreCase: true) : Ease.Linear))
                .ToArray();
            for (var i = 1; i < keys.Length; i++)
            {
                // Equal times are refused too, since At divides by the gap between neighbours.
                if (keys[i].Time <= keys[i - 1].Time)
                    throw new JsonException("its keys are out of order");
            }

            return keys.Length > 0 ? new Curve(keys) : throw new JsonException("it has a curve without keys");
        }

        public override void Write(Utf8JsonWriter writer, Curve value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
