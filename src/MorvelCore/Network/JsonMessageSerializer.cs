using System.Buffers.Binary;

namespace MorvelCore.Network;

public sealed class JsonMessageSerializer : NetworkPacketSerializer<JsonMessage>
{
    protected override void WriteMessageToSendBuffer(JsonMessage message, NetworkBuffer frame)
    {
        BinaryPrimitives.WriteUInt16LittleEndian(frame.Free.Span, message.GetProtocol());
        frame.IncreaseWriteOffset(JsonMessage.SizeOfProtocolKey);
        frame.Fill(message.Body);
    }
}
