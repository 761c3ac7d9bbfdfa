namespace MorvelCore.Network;

/// <summary>The way to another machine.</summary>
public interface ISender
{
    /// <summary>False when the message cannot go out: the connection has ended, or the message is too long for a frame.</summary>
    bool Send(IMessage message);

    /// <summary>A finished frame.</summary>
    bool Send(NetworkBuffer frame);
}
