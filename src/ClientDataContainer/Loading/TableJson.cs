/*
 * Gives the serializer's metadata for a list of records, found by reflection through one shared
 * options object that fills the lists and objects a record already holds.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace ClientDataContainer;

/// <summary>How a table's JSON becomes records.</summary>
internal static class TableJson
{
    private static readonly JsonSerializerOptions Options = new()
    {
        PreferredObjectCreationHandling = JsonObjectCreationHandling.Populate,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver(),
    };

    public static JsonTypeInfo<List<T>> ListOf<T>() => (JsonTypeInfo<List<T>>)Options.GetTypeInfo(typeof(List<T>));
}
