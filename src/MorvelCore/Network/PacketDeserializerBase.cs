using System.Buffers.Binary;

namespace MorvelCore.Network;

/// <summary>Cuts the received bytes into frames and takes their messages.</summary>
public abstract class PacketDeserializerBase
{
    private const int SizeOfLength = PacketSerializerBase.SizeOfLength;

    /// <summary>Must take what it needs before it returns: the bytes are the session's, and the next read overwrites them.</summary>
    public abstract void ProcessPacket(NetworkBuffer message);

    /// <summary>The message of the next whole frame, or null while more must arrive.</summary>
    /// <param name="invalidLengthReceived">The length makes no sense: nothing behind it can be understood any more.</param>
    public static NetworkBuffer? TakeReceivedPacket(NetworkBuffer received, out bool invalidLengthReceived)
    {
        invalidLengthReceived = false;
        if (received.SpaceToRead() <= SizeOfLength)
            return null;

        var length = BinaryPrimitives.ReadInt32LittleEndian(received.Unread.Span);
        if (length < 1 || length > NetworkBuffer.MaxBufferLength)
        {
            invalidLengthReceived = true;
            return null;
        }

        if (received.SpaceToRead() < length)
            return null;

        var frame = received.Take(length);
        frame.IncreaseReadOffset(Math.Min(length, SizeOfLength));
        return frame;
    }
}
