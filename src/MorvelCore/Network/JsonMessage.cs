using System.Text;
using System.Text.Json;
using MorvelUtils.Log;

namespace MorvelCore.Network;

/// <summary>A record on its way: its number and its JSON text.</summary>
public sealed class JsonMessage : IMessage
{
    public const int SizeOfProtocolKey = 2;

    private ushort protocolKey;
    private byte[] body = [];

    public JsonMessage()
    {
    }

    public JsonMessage(ushort protocolKey, byte[] body) => (this.protocolKey, this.body) = (protocolKey, body);

    /// <summary>UTF-8, without a mark in front.</summary>
    public ReadOnlySpan<byte> Body => body;

    public static JsonMessage MakeJsonMessage<T>(T packet) where T : class
    {
        var message = new JsonMessage();
        message.MakeMessageBody(MessageKeys.KeyOf<T>(), packet);
        return message;
    }

    /// <summary>A record that cannot be written leaves the body empty, and is logged without its text, which may hold a token.</summary>
    public void MakeMessageBody<T>(ushort protocolKey, T value)
    {
        this.protocolKey = protocolKey;
        try
        {
            body = JsonSerializer.SerializeToUtf8Bytes(value, WireJson.Messages);
        }
        catch (Exception exception)
        {
            Log.Error($"Json Serialization failed! Value : {typeof(T).Name} Exception : {exception.Message}");
        }
    }

    public ushort GetProtocol() => protocolKey;

    public int GetLength() => SizeOfProtocolKey + GetBodyLength();

    public int GetBodyLength() => body.Length;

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
