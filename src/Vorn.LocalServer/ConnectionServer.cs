using System.Collections.Concurrent;
using System.Net;
using MorvelCore.Config;
using MorvelCore.Network;

namespace Vorn.LocalServer;

/// <summary>A server with connections, for clients on this machine. When it stops, so do they.</summary>
internal abstract class ConnectionServer : IDisposable
{
    private const int Backlog = 100;
    private const int PendingAccepts = 4;

    private static readonly TimeSpan FirstMessageLimit = TimeSpan.FromSeconds(10);

    private readonly Listener listener;
    private readonly ConcurrentDictionary<long, Session> sessions = new();

    protected ConnectionServer(string name)
    {
        Loop = new ServerLoop(name);
        listener = new Listener(
            new NetworkConfig { BacklogCount = Backlog, AcceptCount = PendingAccepts },
            new SessionCreator(MakeSerializers, OnSessionCreated, session => sessions.TryRemove(session.GetServerId(), out _)),
            IPAddress.Loopback);
    }

    public int Port => listener.Port;

    /// <summary>All logic belongs here; only the answer to a ping does not wait for it.</summary>
    public ServerLoop Loop { get; }

    /// <summary>At any free port. False when the system has none.</summary>
    public bool Start() => listener.Start();

    public void Dispose()
    {
        listener.Dispose();
        foreach (var session in sessions.Values)
            session.Dispose();
        Loop.Dispose();
    }

    /// <summary>Called for every new connection, on a thread of the sockets.</summary>
    protected abstract SessionSerializers MakeSerializers();

    private void OnSessionCreated(Session session)
    {
        sessions[session.GetServerId()] = session;
        session.StartReceiveJob();
        Loop.Reserve(FirstMessageLimit, () =>
        {
            if (!session.HasReceived)
                session.Dispose(); // nobody opens a connection to say nothing
        });
    }
}
