using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using MorvelCore.Network;

namespace Vorn.LocalServer.Storage;

/// <summary>
/// How records are stored: as JSON whose last member is a checksum of the others. SQLite sees when a page of its file is torn, but not
/// that a letter has become another one, and a record that cannot be read would lock out its player and whoever meets them.
/// </summary>
internal static class StoredRecord
{
    private static ReadOnlySpan<byte> Checksum => ",\"Checksum\":\""u8;

    public static byte[] Write<T>(T record) where T : class => Seal(JsonSerializer.SerializeToUtf8Bytes(record, WireJson.Messages));

    /// <summary>From here on the text counts as it is.</summary>
    public static byte[] Seal(ReadOnlySpan<byte> text) => [.. text[..^1], .. EndOf(text[..^1])];

    public static T Read<T>(byte[] text) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(text, WireJson.Messages)!;
        }
        catch (JsonException error) // not to be taken for the fault of a request
        {
            throw new InvalidDataException($"a stored {typeof(T).Name} was damaged while the servers run; the next start mends it", error);
        }
    }

    public static bool IsReadable(byte[] text, Type type)
    {
        try
        {
            return JsonSerializer.Deserialize(text, type, WireJson.Messages) is not null;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    public static bool IsSound(byte[] text)
    {
        var length = text.AsSpan().LastIndexOf(Checksum);
        return length < 0
            ? IsReadable(text, typeof(JsonElement)) // somebody has changed it by hand
            : text.AsSpan(length).SequenceEqual(EndOf(text.AsSpan(0, length)));
    }

    private static byte[] EndOf(ReadOnlySpan<byte> text) =>
        [.. Checksum, .. Encoding.ASCII.GetBytes(Convert.ToHexStringLower(SHA256.HashData(text).AsSpan(0, 4))), .. "\"}"u8];
}
