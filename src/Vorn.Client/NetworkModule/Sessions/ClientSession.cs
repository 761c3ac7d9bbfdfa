using MorvelCore.Network;
using MorvelUtils.Log;

namespace Vorn.Client.Network.Sessions;

/// <summary>The player's side of one connection, made before the connection and bound to it when it exists.</summary>
public abstract class ClientSession(string nickname) : ISessionComponent
{
    private Session? session;
    private volatile bool disposed;

    public string Nickname { get; } = nickname;

    public bool IsConnected => Volatile.Read(ref session) is not null;

    /// <summary>Also when the connection has ended since.</summary>
    public bool HasConnected { get; private set; }

    /// <summary>The client itself has ended the connection: there is nothing to tell the player.</summary>
    public bool IsClosedByClient { get; private set; }

    public virtual void SetSession(Session session)
    {
        Interlocked.Exchange(ref this.session, session);
        HasConnected = true;

        // Given up while the connection was being made.
        if (disposed)
            Dispose();
    }

    public void CloseByClient()
    {
        IsClosedByClient = true;
        Dispose();
    }

    public void Dispose()
    {
        disposed = true;
        Interlocked.Exchange(ref session, null)?.Dispose();
    }

    /// <summary>Without a connection the message is lost; nothing is kept for a later one.</summary>
    public void Send(JsonMessage message)
    {
        if (Volatile.Read(ref session) is { } connected)
            connected.Send(message);
        else if (!IsClosedByClient) // whoever leaves while the connection is being made has nothing more to say
            Log.Error($"invalid session! {message.GetProtocol()}"); // its text may hold a token
    }
}
