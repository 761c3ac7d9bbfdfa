using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace MorvelCore.Network;

/// <summary>
/// How records travel: members by their names, enumerations as numbers, pairs as Item1 and Item2, texts in plain UTF-8.
/// </summary>
public static class WireJson
{
    /// <summary>For messages between equals. What is null in the text is null in the record, so that the receiver can tell.</summary>
    public static JsonSerializerOptions Messages { get; } = Make(new DefaultJsonTypeInfoResolver());

    /// <summary>For answers of the web server: a null where the record has a text, a list or a record of its own leaves that as it is.</summary>
    public static JsonSerializerOptions Answers { get; } = Make(new DefaultJsonTypeInfoResolver { Modifiers = { KeepInitialValues } });

    /// <summary>For requests from outside, on a server: what is missing or null although it is needed is an error.</summary>
    public static JsonSerializerOptions Requests { get; } = new(Messages)
    {
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    private static JsonSerializerOptions Make(IJsonTypeInfoResolver resolver) => new()
    {
        IncludeFields = true, // of pairs
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        TypeInfoResolver = resolver,
    };

    private static void KeepInitialValues(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
        {
            if (property.Set is { } set && !property.PropertyType.IsValueType && !property.IsSetNullable)
            {
                property.Set = (record, value) =>
                {
                    if (value is not null)
                        set(record, value);
                };
            }
        }
    }
}
