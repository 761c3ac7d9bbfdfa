/*
 * Measures how many small messages a session over the loopback address carries there and back. Run
 * connects a client and a server within this process, then calls Measure once to warm up and once
 * for the result. Measure sends turns and runs the main-thread queue; Server answers each one, and
 * Client counts the answers in answered, which lets Measure send more and tells it when to stop.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.ClientAndGame;

namespace Runner;

/// <summary>Sends small messages through one session on this machine, there and back, with everything that belongs to it: log, JSON, checks, main-thread queue.</summary>
internal sealed class BenchNetworkVerb : IVerb
{
    private const int Wanted = 50_000;
    private const int InFlight = 100; // a game never has more on the way; a longer queue is only reported as such

    /// <summary>
    /// Static, because the handlers are made by the session creators and share no object with
    /// Measure.
    /// </summary>
    private static int answered;

    public string Name => "bench network";

    public string Help => $"[messages] messages a second through one session; below {Wanted} it fails";

    public int Run(string[] args)
    {
        var messages = args.Length > 0 ? int.Parse(args[0]) : 500_000;
        Log.Sink = new TextLogSink(TextWriter.Null);

        // Port 0 lets the system choose a free one, which is read back for the connection below.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var ready = new TaskCompletionSource<Session>();
        var client = new SessionCreator(static () => JsonSessions.HandledBy(new Client()), session =>
        {
            session.StartReceiveJob();
            ready.SetResult(session);
        });
        new Connector(client).Connect("127.0.0.1", (ushort)((IPEndPoint)listener.LocalEndpoint).Port, 1, 100);
        var server = new SessionCreator(static () => JsonSessions.HandledBy(new Server()));
        // Waits for the client, so Connect has to be called first.
        server.OnCreated(server.CreateSession(listener.AcceptSocket()));
        // Blocks until the client's callback has started receiving and handed over its session.
        using var session = ready.Task.Result;

        // A tenth of the messages as a warm-up, whose speed is thrown away.
        Measure(session, messages / 10);
        var perSecond = Measure(session, messages);
        Console.WriteLine($"{perSecond:N0} messages a second each way, {messages:N0} sent and answered");
        return perSecond >= Wanted ? 0 : 1;
    }

    private static double Measure(Session session, int messages)
    {
        answered = 0;
        var time = Stopwatch.StartNew();
        for (var sent = 0; answered < messages;)
        {
            // Sends until 100 are unanswered; after 30 answers there is room for 30 more.
            for (; sent < messages && sent - answered < InFlight; sent++)
                session.Send(new CGProtocol.CompleteTurn("Ann", sent));
            // The answers are counted in here, so without this call answered would stay at 0 and
            // the loop would never end.
            ThreadSafeMessageExecutor.Run();
            Thread.Yield(); // the servers' threads need the processor more than this loop
        }

        return messages / time.Elapsed.TotalSeconds;
    }

    private sealed class Server : HandlerBinder<Server>
    {
        /// <summary>
        /// Answers at once on the socket's thread instead of waiting for the queue that Measure
        /// runs.
        /// </summary>
        [HandledOnSocketThread]
        public void Process(CGProtocol.CompleteTurn message) => Session!.Send(new GCProtocol.StartTurn(message.Turn));
    }

    private sealed class Client : HandlerBinder<Client>
    {
        public void Process(GCProtocol.StartTurn message) => answered++;
    }
}
