using MorvelCore.Network;

namespace Vorn.LocalServer;

/// <summary>One client's connection. What the client says is handled on the loop of the server.</summary>
internal abstract class ConnectionHandler<THandler>(ConnectionServer server) : HandlerBinder<THandler>
    where THandler : ConnectionHandler<THandler>
{
    public void Send<T>(T message) where T : class => Session?.Send(message);

    protected override void Post(Action job) => server.Loop.Post(() =>
    {
        try
        {
            job();
        }
        catch
        {
            Session?.Dispose(); // the client would wait for an answer for ever
            throw;
        }
    });
}
