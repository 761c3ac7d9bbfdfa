namespace MorvelCore.Network;

/// <summary>Something that fits into one frame.</summary>
public interface IMessage
{
    /// <summary>The number by which the other side knows the kind of message.</summary>
    ushort GetProtocol();

    /// <summary>Bytes that the message takes behind the frame's length.</summary>
    int GetLength();
}
