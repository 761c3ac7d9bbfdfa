using System.Buffers.Binary;

namespace MorvelCore.Network;

public sealed class JsonMessageDeserializer(IJsonHandler handler) : PacketDeserializerBase
{
    public override void ProcessPacket(NetworkBuffer message)
    {
        if (message.SpaceToRead() < JsonMessage.SizeOfProtocolKey)
            return;

        var key = BinaryPrimitives.ReadUInt16LittleEndian(message.Unread.Span);
        handler.Process(key, new JsonMessage(key, message.Unread[JsonMessage.SizeOfProtocolKey..].ToArray()));
    }
}

public interface IJsonHandler
{
    /// <summary>Called on the thread of the socket, one message at a time per session.</summary>
    void Process(ushort protocolKey, JsonMessage message);
}
