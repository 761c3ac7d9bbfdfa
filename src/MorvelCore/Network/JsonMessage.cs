using System.Text;
using System.Text.Json;
using MorvelUtils.Log;

namespace MorvelCore.Network;

/// <summary>A record on its way: its number and its JSON text.</summary>
public sealed class JsonMessage(ushort protocolKey, byte[] body) : IMessage
{
    public const int SizeOfProtocolKey = 2;

    /// <summary>UTF-8, without a mark in front.</summary>
    public ReadOnlySpan<byte> Body => body;

    public static JsonMessage MakeJsonMessage<T>(T packet) where T : class =>
        new(MessageKeys.KeyOf<T>(), JsonSerializer.SerializeToUtf8Bytes(packet, WireJson.Messages));

    public ushort GetProtocol() => protocolKey;

    public int GetLength() => SizeOfProtocolKey + body.Length;

    public string GetBody() => Encoding.UTF8.GetString(body);

    /// <summary>Null when there is no record in it; a broken one is logged without its text, which may hold a token.</summary>
    public T? GetObjectFromJson<T>() where T : class
    {
        if (body.Length == 0)
            return null;

        try
        {
            return JsonSerializer.Deserialize<T>(body, WireJson.Messages);
        }
        catch (JsonException exception)
        {
            Log.Error($"Json Deserialization failed! Value : {typeof(T).Name}, {body.Length} bytes Exception : {exception.Message}");
            return null;
        }
    }
}
