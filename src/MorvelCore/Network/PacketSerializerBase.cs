using System.Buffers.Binary;

namespace MorvelCore.Network;

/// <summary>
/// Makes frames: the total length in four bytes, the lowest first, which counts itself, and then the message.
/// </summary>
public abstract class PacketSerializerBase
{
    public const int SizeOfLength = 4;

    public abstract NetworkBuffer MakeSendBuffer(IMessage message);
}

public abstract class NetworkPacketSerializer<T> : PacketSerializerBase
    where T : IMessage
{
    public sealed override NetworkBuffer MakeSendBuffer(IMessage message)
    {
        var length = message.GetLength() + SizeOfLength;
        var frame = NetworkBuffer.Allocate(length);
        BinaryPrimitives.WriteInt32LittleEndian(frame.Free.Span, length);
        frame.IncreaseWriteOffset(SizeOfLength);
        WriteMessageToSendBuffer((T)message, frame);
        return frame;
    }

    protected abstract void WriteMessageToSendBuffer(T message, NetworkBuffer frame);
}
