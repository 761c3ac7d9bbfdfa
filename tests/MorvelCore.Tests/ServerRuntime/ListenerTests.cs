/*
 * Opens a Listener on the loopback address, connects forty clients and counts the sessions that
 * SessionCreator hands to its callback. The callback puts each session into a queue and releases a
 * semaphore, on which the test waits once per client. Start and Stop report by their result
 * whether they did anything, and a stopped listener cannot be started again.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using MorvelCore.Config;
using MorvelCore.Network;
using MorvelUtils.Log;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Tests.ServerRuntime;

public class ListenerTests
{
    [Fact]
    public async PoolTask Every_connection_becomes_a_session_until_the_listener_is_stopped_for_good()
    {
        var sessions = new ConcurrentQueue<Session>();
        using var accepted = new SemaphoreSlim(0);
        var creator = new SessionCreator(
            () => new SessionSerializers(new JsonMessageSerializer(), new JsonMessageDeserializer(new Deaf())),
            session =>
            {
                sessions.Enqueue(session);
                accepted.Release();
            });
        using var log = LogCapture.Start();
        using var listener = new Listener(new NetworkConfig { AcceptCount = 2, BacklogCount = 100 }, creator, IPAddress.Loopback);
        Assert.False(listener.Stop());
        Assert.True(listener.Start());
        Assert.False(listener.Start());
        // An address that this machine does not have cannot be bound: Start answers false and does
        // not throw.
        Assert.False(new Listener(new NetworkConfig { Port = 1, AcceptCount = 1 }, creator, IPAddress.Parse("192.0.2.1")).Start());

        // Forty connections against an AcceptCount of two, so accepting has to go on after the
        // first ones.
        var clients = Enumerable.Range(0, 40).Select(_ => new TcpClient()).ToArray();
        await PoolTask.WhenAll(clients.Select(client => client.ConnectAsync(IPAddress.Loopback, listener.Port)));
        for (var i = 0; i < clients.Length; i++)
            Assert.True(await accepted.WaitAsync(TimeSpan.FromSeconds(90)));

        Assert.True(listener.Stop());
        Assert.False(listener.Start());
        using var late = new TcpClient();
        // The port can still be read after Stop, but nobody listens on it.
        await Assert.ThrowsAsync<SocketException>(() => late.ConnectAsync(IPAddress.Loopback, listener.Port));
        // Accepts that were pending when the listener stopped must not show up as errors.
        Assert.DoesNotContain(log.Lines, line => line.Line.Contains("AcceptCallback"));

        foreach (var session in sessions)
            session.Dispose();
        Array.ForEach(clients, client => client.Dispose());
    }

    /// <summary>
    /// The deserializer needs a handler, but these clients send nothing.
    /// </summary>
    private sealed class Deaf : IJsonHandler
    {
        public void Process(ushort protocolKey, JsonMessage message)
        {
        }
    }
}
