/*
 * Opens a TCP connection to a server on this machine and sorts incoming messages by their protocol
 * key into one queue each. The session's deserializer hands them to Process as they arrive, and a
 * test takes them out with Receive, so it may wait for kinds of messages in another order than
 * they came.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;
using MorvelCore.Network;

namespace Vorn.LocalServer.Tests;

/// <summary>A client's end of a connection: keeps what comes until it is asked for.</summary>
internal sealed class Connection : IDisposable, IJsonHandler
{
    private static readonly TimeSpan Limit = TimeSpan.FromSeconds(90);

    private readonly Session session;
    /// <summary>
    /// Continuations run asynchronously, so a test that awaits Closed doesn't go on inside the
    /// session's own callback.
    /// </summary>
    private readonly TaskCompletionSource closed = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly ConcurrentDictionary<ushort, Channel<JsonMessage>> received = new();

    public Connection(int port)
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
        socket.Connect(IPAddress.Loopback, port);
        session = new Session(socket, new JsonMessageSerializer(), new JsonMessageDeserializer(this));
        // Set before receiving starts, so that an early close is not missed.
        session.SetDelegateFunctions(_ => closed.TrySetResult());
        session.StartReceiveJob();
    }

    public Task Closed => closed.Task.WaitAsync(Limit);

    public void Send<T>(T message) where T : class => session.Send(JsonMessage.MakeJsonMessage(message));

    /// <summary>The next message of this kind.</summary>
    public async Task<T> Receive<T>() where T : class =>
        (await ChannelOf(MessageKeys.KeyOf<T>()).Reader.ReadAsync().AsTask().WaitAsync(Limit)).GetObjectFromJson<T>()!;

    /// <summary>Messages of this kind that nobody has asked for yet.</summary>
    public int CountOf<T>() where T : class => ChannelOf(MessageKeys.KeyOf<T>()).Reader.Count;

    public void Process(ushort protocolKey, JsonMessage message) => ChannelOf(protocolKey).Writer.TryWrite(message);

    public void Dispose() => session.Dispose();

    /// <summary>
    /// Whichever comes first, the message or the question for it, creates the queue, so neither has
    /// to wait for the other.
    /// </summary>
    private Channel<JsonMessage> ChannelOf(ushort key) => received.GetOrAdd(key, _ => Channel.CreateUnbounded<JsonMessage>());
}
