/*
 * Accepts connections in the background and gives each a Session with its own Handler, which puts
 * the messages into Received. Sessions that end go into Ended, so a test can wait for both on its
 * own thread. Dispose closes the listener and thereby stops accepting, but leaves accepted
 * sessions open.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using MorvelCore.Network;
using Protocol.ClientAndMatch;

namespace MorvelCore.Tests.Network;

/// <summary>A match server on a free port that only keeps what its clients say.</summary>
internal sealed class TestServer : IDisposable
{
    private readonly TcpListener listener;
    private readonly SessionCreator creator;

    public TestServer(int port = 0)
    {
        // Ended and Received exist by now, since property initializers run before the
        // constructor's body.
        creator = new SessionCreator(
            () => JsonSessions.HandledBy(new Handler(this)), onSessionDisposed: Ended.Add);
        listener = new TcpListener(IPAddress.Loopback, port);
        listener.Start();
        _ = AcceptAsync();
    }

    /// <summary>
    /// Read from the listener, because port 0 lets the system choose one.
    /// </summary>
    public ushort Port => (ushort)((IPEndPoint)listener.LocalEndpoint).Port;

    public BlockingCollection<object> Received { get; } = [];

    public BlockingCollection<Session> Ended { get; } = [];

    /// <summary>
    /// Opens a server and closes it again. The port is free on return, but nothing reserves it.
    /// </summary>
    public static ushort FreePort()
    {
        using var server = new TestServer();
        return server.Port;
    }

    public Socket ConnectRaw()
    {
        // The timeout, in milliseconds, lets a Receive without an answer fail instead of blocking
        // the test run.
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true, ReceiveTimeout = 90_000 };
        socket.Connect(IPAddress.Loopback, Port);
        return socket;
    }

    public void Dispose() => listener.Dispose();

    private async System.Threading.Tasks.Task AcceptAsync()
    {
        try
        {
            while (true)
                creator.OnCreated(creator.CreateSession(await listener.AcceptSocketAsync()));
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
            // Disposed.
        }
    }

    internal sealed class Handler(TestServer server) : HandlerBinder<Handler>
    {
        public void Process(CMProtocol.SearchGame message) => server.Received.Add(message);

        public void Process(CMProtocol.MakeTeam message) => server.Received.Add(message);

        public void Process(CMProtocol.JoinTeam message) => server.Received.Add(message);

        public void Process(CMProtocol.StartMatchByCurrentTeamMembers message) => server.Received.Add(message);

        [HandledOnSocketThread]
        public void Process(CMProtocol.PingOne message) => Session!.Send(new MCProtocol.PongOne());

        /// <summary>
        /// Throws to show what a failing handler does to its connection.
        /// </summary>
        public void Process(CMProtocol.MakeAIPlayerClanDungeon message) => throw new InvalidOperationException("broken handler");

        /// <summary>
        /// Runs the job at once on the calling thread, so messages are recorded in the order of
        /// their arrival.
        /// </summary>
        protected override void Post(Action job) => job();
    }
}
