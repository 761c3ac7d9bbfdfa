using System.Net.Sockets;
using MorvelUtils.Log;

namespace MorvelCore.Network;

/// <summary>What one new connection needs of its own.</summary>
public sealed record SessionSerializers(PacketSerializerBase Serializer, PacketDeserializerBase Deserializer, params ISessionComponent[] Components);

/// <summary>
/// Turns connected sockets into sessions, for the connecting and the accepting side alike. All callbacks run on the
/// threads of the sockets.
/// </summary>
/// <param name="makeSerializers">Called anew for every session.</param>
/// <param name="onSessionCreated">Must start the session's receive job; without it, the creator does.</param>
public sealed class SessionCreator(
    Func<SessionSerializers> makeSerializers, Action<Session>? onSessionCreated = null, Action<Session>? onSessionDisposed = null)
{
    private readonly List<ISessionComponent> sessionComponents = [];

    /// <summary>Binds the component to every session made from now on.</summary>
    public void AddSessionComponent(ISessionComponent sessionComponent) => sessionComponents.Add(sessionComponent);

    public Session CreateSession(Socket socket)
    {
        var (serializer, deserializer, components) = makeSerializers();
        var session = new Session(socket, serializer, deserializer);
        foreach (var component in components)
            session.BindComponent(component);
        foreach (var component in sessionComponents)
            session.BindComponent(component);
        if (onSessionDisposed is not null)
            session.SetDelegateFunctions(onSessionDisposed);
        return session;
    }

    public void OnCreated(Session session)
    {
        if (onSessionCreated is not null)
            onSessionCreated(session);
        else
            session.StartReceiveJob();
        Log.Info($"Session Created! {session.GetServerId()}");
    }
}
