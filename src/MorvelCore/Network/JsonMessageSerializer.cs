/*
 * Writes a JSON message into the frame that the base class has opened with its length: first the
 * protocol key in two bytes, lowest first, then the body.
 */
using System.Buffers.Binary;
using MorvelUtils.Log;

namespace MorvelCore.Network;

public sealed class JsonMessageSerializer : NetworkPacketSerializer<JsonMessage>
{
    protected override void WriteMessageToSendBuffer(JsonMessage message, NetworkBuffer frame)
    {
        BinaryPrimitives.WriteUInt16LittleEndian(frame.Free.Span, message.GetProtocol());
        frame.IncreaseWriteOffset(JsonMessage.SizeOfProtocolKey);
        if (!frame.Fill(message.Body))
            Log.Error($"Failed to fill body! {message.GetProtocol()}");
    }
}
