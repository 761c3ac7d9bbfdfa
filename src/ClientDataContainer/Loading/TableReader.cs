/*
 * Reads a table's UTF-8 JSON in one forward pass and builds the records by reflection. ReaderOf
 * keeps one reader per type; those for lists and objects call the readers of their elements and
 * members, all advancing the same Utf8JsonReader. Each reader starts with the cursor on the first
 * token of its value and leaves it on the last, so the caller's next Read moves to what follows.
 * Wrong token kinds and numbers out of range surface as JsonException with a line number.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Text;
using System.Text.Json;

namespace ClientDataContainer;

/// <summary>
/// Turns the JSON of a table into records. The serializers of the standard library first compile some thousand small
/// methods for the many record types, which took longer than everything else at the start of the game.
/// </summary>
internal static class TableReader
{
    private static readonly ConcurrentDictionary<Type, ValueReader> Readers = new();

    /// <exception cref="JsonException">The text is not an array of such records.</exception>
    public static List<T> Read<T>(ReadOnlySpan<byte> json) where T : TemplateBase
    {
        if (json.StartsWith(Encoding.UTF8.Preamble)) // some editors put one there
            json = json[Encoding.UTF8.Preamble.Length..];
        var reader = new Utf8JsonReader(json);
        try
        {
            reader.Read();
            var records = (List<T>)ReaderOf(typeof(List<T>)).Read(ref reader, null);
            reader.Read(); // anything behind the array is an error
            return records;
        }
        catch (Exception exception) when (exception is InvalidOperationException or FormatException)
        {
            var line = 1 + json[..(int)reader.TokenStartIndex].Count((byte)'\n');
            throw new JsonException($"Line {line}: {exception.Message}", exception);
        }
    }

    /// <summary>
    /// GetOrAdd runs this function outside its locks, so building a list's reader may ask here for
    /// its element's reader. Two threads may both build one, but only one is kept.
    /// </summary>
    private static ValueReader ReaderOf(Type type) => Readers.GetOrAdd(type, static type => type switch
    {
        _ when type == typeof(int) => new IntReader(),
        _ when type == typeof(bool) => new BoolReader(),
        _ when type == typeof(double) => new DoubleReader(),
        _ when type == typeof(string) => new StringReader(),
        { IsEnum: true } => new EnumReader(type),
        { IsGenericType: true } => new ListReader(type),
        _ => new ObjectReader(type),
    });

    private abstract class ValueReader
    {
        /// <param name="existing">What the property holds now: lists and objects are filled, not replaced.</param>
        public abstract object Read(ref Utf8JsonReader reader, object? existing);
    }

    private sealed class IntReader : ValueReader
    {
        private static readonly object[] SmallNumbers = [.. Enumerable.Range(0, 256).Cast<object>()];

        public override object Read(ref Utf8JsonReader reader, object? existing)
        {
            var number = reader.GetInt32();
            // The cast turns negatives into huge values, so one comparison checks both ends: -1
            // becomes 4294967295 and is boxed anew, while 255 comes from the array.
            return (uint)number < (uint)SmallNumbers.Length ? SmallNumbers[number] : number;
        }
    }

    private sealed class BoolReader : ValueReader
    {
        private static readonly object True = true;
        private static readonly object False = false;

        public override object Read(ref Utf8JsonReader reader, object? existing) => reader.GetBoolean() ? True : False;
    }

    private sealed class DoubleReader : ValueReader
    {
        public override object Read(ref Utf8JsonReader reader, object? existing) => reader.GetDouble();
    }

    private sealed class StringReader : ValueReader
    {
        public override object Read(ref Utf8JsonReader reader, object? existing) =>
            reader.GetString() ?? throw new FormatException("A text is null.");
    }

    private sealed class EnumReader(Type type) : ValueReader
    {
        /// <summary>
        /// One box for each number met. Numbers without a name in the enum pass too, as
        /// Enum.ToObject doesn't check them.
        /// </summary>
        private readonly ConcurrentDictionary<int, object> values = new();

        public override object Read(ref Utf8JsonReader reader, object? existing) =>
            values.GetOrAdd(reader.GetInt32(), static (number, type) => Enum.ToObject(type, number), type);
    }

    private sealed class ListReader(Type type) : ValueReader
    {
        private readonly ValueReader elementReader = ReaderOf(type.GetGenericArguments()[0]);

        public override object Read(ref Utf8JsonReader reader, object? existing)
        {
            if (reader.TokenType != JsonTokenType.StartArray)
                throw new FormatException("A list is missing.");

            // Adding to the existing list keeps what it holds, so a property that stands twice in
            // a record appends its second list.
            var list = (IList)(existing ?? Activator.CreateInstance(type)!);
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                list.Add(elementReader.Read(ref reader, null));
            return list;
        }
    }

    private sealed class ObjectReader(Type type) : ValueReader
    {
        /// <summary>
        /// Properties without a setter, such as TableName, are left out, so their names in a file
        /// count as unknown.
        /// </summary>
        private readonly Member[] members = [.. type.GetProperties().Where(property => property.CanWrite).Select(Member.Of)];

        public override object Read(ref Utf8JsonReader reader, object? existing)
        {
            if (reader.TokenType != JsonTokenType.StartObject)
                throw new FormatException("A record is missing.");

            var target = existing ?? Activator.CreateInstance(type)!;
            var expected = 0;
            while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
            {
                var index = FindMember(ref reader, expected);
                reader.Read();
                if (index < 0)
                {
                    // An unknown name is no error: Skip passes over its whole value, nested ones
                    // included, and expected stays as it was.
                    reader.Skip();
                    continue;
                }

                members[index].Read(ref reader, target);
                expected = index + 1;
            }

            return target;
        }

        // Files and classes mostly have the same order, so the search begins behind the last member that was read.
        private int FindMember(ref Utf8JsonReader reader, int expected)
        {
            for (var i = 0; i < members.Length; i++)
            {
                // With 5 members and expected 4 the order is 4, 0, 1, 2, 3. After the last member
                // expected equals the length, which the remainder turns into 0.
                var index = (expected + i) % members.Length;
                if (reader.ValueTextEquals(members[index].Name))
                    return index;
            }

            return -1;
        }
    }

    private sealed class Member(PropertyInfo property, FieldInfo? field)
    {
        /// <summary>
        /// Looked up at the first read, not in the constructor, so that a record type that contains
        /// itself doesn't build readers without end.
        /// </summary>
        private ValueReader? valueReader;

        public byte[] Name { get; } = Encoding.UTF8.GetBytes(property.Name);

        // Writing the field behind a property needs no compiled code, calling its setter does.
        public static Member Of(PropertyInfo property) => new(
            property,
            property.DeclaringType!.GetField($"<{property.Name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic));

        public void Read(ref Utf8JsonReader reader, object target)
        {
            valueReader ??= ReaderOf(property.PropertyType);
            // Only lists and objects need the old value; if it is null, their reader creates a new
            // one. Without a backing field, the setter gets a newly made value instead.
            if (field is not null)
                field.SetValue(target, valueReader.Read(ref reader, valueReader is ListReader or ObjectReader ? field.GetValue(target) : null));
            else
                property.SetValue(target, valueReader.Read(ref reader, null));
        }
    }
}
