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
    private const int ChecksumLetters = 8;

    private static ReadOnlySpan<byte> ChecksumName => ",\"Checksum\":\""u8;

    private static ReadOnlySpan<byte> End => "\"}"u8;

    public static byte[] Write<T>(T record) where T : class => Seal(JsonSerializer.SerializeToUtf8Bytes(record, WireJson.Messages));

    /// <summary>From here on the text counts as it is.</summary>
    public static byte[] Seal(ReadOnlySpan<byte> text) => [.. text[..^1], .. ChecksumName, .. ChecksumOf(text[..^1]), .. End];

    public static T Read<T>(byte[] text) where T : class => JsonSerializer.Deserialize<T>(text, WireJson.Messages)!;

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

    public static bool IsSound(ReadOnlyMemory<byte> text)
    {
        var end = text.Length - ChecksumName.Length - ChecksumLetters - End.Length;
        if (end > 0 && text.Span[end..].StartsWith(ChecksumName))
            return text.Span[(end + ChecksumName.Length)..^End.Length].SequenceEqual(ChecksumOf(text.Span[..end]));

        try
        {
            JsonDocument.Parse(text).Dispose(); // from before there were checksums
            return true;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    private static byte[] ChecksumOf(ReadOnlySpan<byte> text) =>
        Encoding.ASCII.GetBytes(Convert.ToHexStringLower(SHA256.HashData(text).AsSpan(0, ChecksumLetters / 2)));
}
