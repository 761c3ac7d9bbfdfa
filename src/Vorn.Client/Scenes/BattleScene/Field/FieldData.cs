/*
 * Loads the battlefield's settings from JSON files under the content's battle folder. Load picks
 * the file by name and lets the serializer build the type asked for, with small converters for
 * colours, ranges, sizes and vectors. These only read; their Write throws. A JSON error comes out
 * as an InvalidDataException that names the file, while others, such as a missing file, pass
 * through as they are.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using MorvelUtils.Framework;
using SkiaSharp;
using Vorn.Engine.Particles;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Reads how the battlefield looks: places, times, figures and effects.</summary>
internal static class FieldData
{
    /// <summary>
    /// A property unknown to the type is an error, so a misspelt name in the data shows at load
    /// instead of being silently ignored; upper and lower case do not matter.
    /// </summary>
    private static readonly JsonSerializerOptions Options = new()
    {
        PropertyNameCaseInsensitive = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new ColourReader(), new BetweenReader(), new SizeReader(), new VectorReader(), new JsonStringEnumConverter() },
    };

    /// <summary>A file that cannot be read is a fault of the build, and its message says which one and where.</summary>
    public static T Load<T>(string name)
    {
        var file = ContentFolder.PathOf("battle", name + ".json");
        try
        {
            // Deserialize gives null for the JSON literal null; thrown as a JsonException, it gets
            // the file's name from the catch below.
            return JsonSerializer.Deserialize<T>(File.ReadAllBytes(file), Options) ?? throw new JsonException("it is empty");
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{file}: {error.Message}", error);
        }
    }

    private sealed class ColourReader : JsonConverter<SKColor>
    {
        public override SKColor Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => SKColor.Parse(reader.GetString());

        public override void Write(Utf8JsonWriter writer, SKColor value, JsonSerializerOptions options) => throw new NotSupportedException();
    }

    /// <summary>One number, or the least and the most.</summary>
    private sealed class BetweenReader : JsonConverter<Between>
    {
        public override Between Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            // A lone number is turned into a Between by conversion; otherwise [2, 5] gives a least
            // of 2 and a most of 5.
            if (reader.TokenType == JsonTokenType.Number)
                return reader.GetSingle();
            var (least, most) = ReadPair(ref reader);
            return new Between(least, most);
        }

        public override void Write(Utf8JsonWriter writer, Between value, JsonSerializerOptions options) => throw new NotSupportedException();
    }

    private sealed class SizeReader : JsonConverter<SKSize>
    {
        public override SKSize Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var (width, height) = ReadPair(ref reader);
            return new SKSize(width, height);
        }

        public override void Write(Utf8JsonWriter writer, SKSize value, JsonSerializerOptions options) => throw new NotSupportedException();
    }

    private sealed class VectorReader : JsonConverter<System.Numerics.Vector2>
    {
        public override System.Numerics.Vector2 Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var (x, y) = ReadPair(ref reader);
            return new System.Numerics.Vector2(x, y);
        }

        public override void Write(Utf8JsonWriter writer, System.Numerics.Vector2 value, JsonSerializerOptions options) => throw new NotSupportedException();
    }

    private static (float First, float Second) ReadPair(ref Utf8JsonReader reader)
    {
        // ParseValue reads the array to its closing bracket, where a converter has to leave the
        // reader.
        using var json = JsonDocument.ParseValue(ref reader);
        // One or three numbers end in the error: a pair must be complete, as in [1.5, 2].
        return json.RootElement.GetArrayLength() == 2 ? (json.RootElement[0].GetSingle(), json.RootElement[1].GetSingle()) : throw new JsonException("not two numbers");
    }
}
