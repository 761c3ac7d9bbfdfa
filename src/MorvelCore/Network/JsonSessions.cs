namespace MorvelCore.Network;

/// <summary>Shorthand for connections that carry JSON messages, which is all of them.</summary>
public static class JsonSessions
{
    public static bool Send<T>(this ISender sender, T packet) where T : class => sender.Send(JsonMessage.MakeJsonMessage(packet));

    /// <summary>What a session creator needs to have each connection handled by a handler of its own.</summary>
    public static SessionSerializers HandledBy<THandler>(THandler handler) where THandler : IJsonHandler, ISessionComponent =>
        new(new JsonMessageSerializer(), new JsonMessageDeserializer(handler), handler);
}
