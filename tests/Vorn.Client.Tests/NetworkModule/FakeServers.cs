/*
 * Runs small web, match and game servers on local addresses so that the client under test talks
 * over real connections. The web server records each POST and answers from a dictionary that the
 * test fills. The socket server accepts connections in a background loop, gives each session a
 * handler of its own, and collects sessions and heard messages in blocking collections, which a
 * test empties from its own thread. MatchServer and GameServer pass on what the client says
 * without answering it, except for a ping, so the test answers through the session it has taken.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;
using MorvelCore.Network;
using Protocol.ClientAndGame;
using Protocol.ClientAndMatch;

namespace Vorn.Client.Tests.NetworkModule;

/// <summary>A web server that gives prepared answers, and none to what it does not know.</summary>
internal sealed class FakeWebServer : IDisposable
{
    private readonly WebApplication app;

    public FakeWebServer()
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        // Port 0 lets the system pick a free port, so servers of several tests cannot collide.
        builder.WebHost.UseUrls("http://127.0.0.1:0");
        app = builder.Build();
        app.MapPost("/{name}", async (string name, HttpRequest request) =>
        {
            using var reader = new StreamReader(request.Body);
            // Recorded before the answer is looked up, so a request without a prepared answer can
            // be seen as well.
            Requests.Add((name, await reader.ReadToEndAsync()));
            // An unknown name gets a successful reply with an empty body, not an error status.
            return Answers.TryGetValue(name, out var answer) ? JsonSerializer.Serialize(answer, answer.GetType(), WireJson.Messages) : "";
        });
        // Waits until the server listens, since Address can give the real port only after that.
        app.StartAsync().GetAwaiter().GetResult();
    }

    public string Address => app.Urls.Single() + "/";

    public ConcurrentDictionary<string, object> Answers { get; } = new();

    public BlockingCollection<(string Name, string Body)> Requests { get; } = [];

    public void Dispose() => app.DisposeAsync().AsTask().GetAwaiter().GetResult();
}

/// <summary>Any of the servers behind a socket: keeps what it is told, and the test answers.</summary>
internal sealed class FakeSocketServer<THandler> : IDisposable where THandler : HandlerBinder<THandler>, IHears, new()
{
    private readonly TcpListener listener;
    private readonly SessionCreator creator;

    public FakeSocketServer(string address = "127.0.0.1", int port = 0)
    {
        // One handler for each session, but one Heard collection for them all. Receiving starts
        // before the session is published, so a test that has taken a session need not start it.
        creator = new SessionCreator(
            () => JsonSessions.HandledBy(new THandler { Heard = Heard.Add }),
            session =>
            {
                session.StartReceiveJob();
                Sessions.Add(session);
            });
        listener = new TcpListener(IPAddress.Parse(address), port);
        listener.Start();
        _ = AcceptAsync();
    }

    public ushort Port => (ushort)((IPEndPoint)listener.LocalEndpoint).Port;

    public BlockingCollection<Session> Sessions { get; } = [];

    public BlockingCollection<object> Heard { get; } = [];

    /// <summary>
    /// Ends the accept loop only. Sessions that were accepted before stay open until someone
    /// disposes them.
    /// </summary>
    public void Dispose() => listener.Dispose();

    private async Task AcceptAsync()
    {
        // Disposing the listener makes the pending accept throw, which is how this endless loop
        // ends.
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
}

/// <summary>
/// Lets the generic server hand its callback to whichever handler type it creates.
/// </summary>
internal interface IHears
{
    Action<object> Heard { get; init; }
}

internal sealed class MatchServer : HandlerBinder<MatchServer>, IHears
{
    public Action<object> Heard { get; init; } = null!;

    public void Process(CMProtocol.SearchGame message) => Heard(message);

    public void Process(CMProtocol.MakeTeam message) => Heard(message);

    public void Process(CMProtocol.JoinTeam message) => Heard(message);

    /// <summary>
    /// Answered here and kept out of Heard, so a ping cannot take the place of the message a test
    /// waits for.
    /// </summary>
    public void Process(CMProtocol.PingOne message) => Session!.Send(new MCProtocol.PongOne());

    /// <summary>
    /// Runs the job at once on the calling thread, so no queue has to be run before a message is
    /// heard.
    /// </summary>
    protected override void Post(Action job) => job();
}

internal sealed class GameServer : HandlerBinder<GameServer>, IHears
{
    public Action<object> Heard { get; init; } = null!;

    public void Process(CGProtocol.JoinGameServer message) => Heard(message);

    public void Process(CGProtocol.JoinGameServerByTournament message) => Heard(message);

    public void Process(CGProtocol.ReconnectGame message) => Heard(message);

    public void Process(CGProtocol.CompleteTurn message) => Heard(message);

    public void Process(CGProtocol.StartRoundResponse message) => Heard(message);

    public void Process(CGProtocol.EndRoundResponse message) => Heard(message);

    public void Process(CGProtocol.RollDice message) => Heard(message);

    public void Process(CGProtocol.ReadyToPickBan message) => Heard(message);

    public void Process(CGProtocol.ExchangeCharacterResponse message) => Heard(message);

    protected override void Post(Action job) => job();
}
