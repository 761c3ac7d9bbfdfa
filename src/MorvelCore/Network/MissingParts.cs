using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace MorvelCore.Network;

/// <summary>
/// Finds the texts, lists and records that a received record should have and does not. The code behind may then rely on
/// the types. The elements of lists are not looked at.
/// </summary>
internal static class MissingParts
{
    private static readonly ConcurrentDictionary<Type, PropertyInfo[]> PartsOfTypes = new();

    /// <summary>The name of the first missing part, in the order of the declarations.</summary>
    public static string? FindIn(object record)
    {
        foreach (var part in PartsOfTypes.GetOrAdd(record.GetType(), FindParts))
        {
            if (part.GetValue(record) is not { } value)
                return part.Name;
            if (value is not (string or IEnumerable) && FindIn(value) is { } missing)
                return missing;
        }

        return null;
    }

    private static PropertyInfo[] FindParts(Type type) =>
    [
        .. type.GetProperties()
            .Where(static part => !part.PropertyType.IsValueType && part.GetIndexParameters().Length == 0)
            .OrderBy(static part => part.MetadataToken),
    ];
}
