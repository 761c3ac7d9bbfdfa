using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace MorvelCore.Network;

/// <summary>
/// Finds the texts, lists and records that a received record should have and does not. The code behind may then rely on
/// the types. The elements of lists are a matter of their own.
/// </summary>
public static class MissingParts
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

    /// <summary>Whether any list in the record, at any depth, holds a null among its elements.</summary>
    public static bool HasNullElement(object record)
    {
        if (record is string)
            return false;
        if (record is not IEnumerable elements)
            return Array.Exists(PartsOfTypes.GetOrAdd(record.GetType(), FindParts), part => part.GetValue(record) is { } value && HasNullElement(value));

        foreach (var element in elements)
        {
            if (element is null || (element is not ValueType && HasNullElement(element)))
                return true;
        }

        return false;
    }

    private static PropertyInfo[] FindParts(Type type) =>
    [
        .. type.GetProperties()
            .Where(static part => !part.PropertyType.IsValueType && part.GetIndexParameters().Length == 0)
            .OrderBy(static part => part.MetadataToken),
    ];
}
