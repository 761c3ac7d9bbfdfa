using MorvelCore.Network;

namespace Vorn.Client.Network;

/// <summary>The battle's part in a connection to a game server.</summary>
public interface IGameSession
{
    /// <summary>The game server has announced the end of the game: losing the connection is no loss any more.</summary>
    bool ReceivedEndGame { get; }

    /// <summary>Called for each new connection, on a thread of the network. As a rule <c>JsonSessions.HandledBy(new ...)</c>.</summary>
    SessionSerializers MakeSerializers();
}
