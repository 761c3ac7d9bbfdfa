using System.Net;
using System.Net.Sockets;
using MorvelUtils.Log;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Network;

/// <summary>
/// Opens connections and hands them to the session creator. A server that is not there yet is tried again until it
/// comes, or until the connector is disposed.
/// </summary>
public sealed class Connector(SessionCreator sessionCreator) : IDisposable
{
    private readonly CancellationTokenSource disposed = new();

    /// <param name="ip">An address in numbers; a name throws.</param>
    /// <param name="count">Connections to open side by side.</param>
    /// <param name="retryInterval">Milliseconds between two attempts.</param>
    public void Connect(string ip, ushort port, int count, int retryInterval)
    {
        Log.Info($"Connecting to {ip}:{port} count:{count} retryInterval:{retryInterval}");
        var endPoint = new IPEndPoint(IPAddress.Parse(ip), port);
        for (var i = 0; i < count; i++)
        {
            var index = i;
            PoolTask.Run(() => ConnectAsync(endPoint, index, retryInterval)); // a server of this machine may answer before the call returns
        }
    }

    /// <summary>Takes the first address of the name. Otherwise as <see cref="Connect"/>.</summary>
    public void ConnectToDomain(string domain, ushort port, int count, int retryInterval) =>
        Connect(Dns.GetHostAddresses(domain)[0].ToString(), port, count, retryInterval);

    /// <summary>Gives up what is not connected yet. Sessions that exist go on.</summary>
    public void Dispose() => disposed.Cancel();

    private async PoolTask ConnectAsync(IPEndPoint endPoint, int index, int retryInterval)
    {
        try
        {
            while (true)
            {
                // A socket that has failed to connect may refuse a second attempt.
                var socket = new Socket(endPoint.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
                try
                {
                    await socket.ConnectAsync(endPoint, disposed.Token).ConfigureAwait(false);
                    Log.Info($"{index} connected.");
                    sessionCreator.OnCreated(sessionCreator.CreateSession(socket));
                    return;
                }
                catch (SocketException exception)
                {
                    socket.Dispose();
                    Log.Error($"{index} ConnectCallback socketError : {exception.SocketErrorCode}");
                }
                catch
                {
                    socket.Dispose();
                    throw;
                }

                await PoolTask.Delay(retryInterval, disposed.Token).ConfigureAwait(false);
            }
        }
        catch (OperationCanceledException)
        {
            // Disposed while waiting: nobody wants the connection any more.
        }
        catch (Exception exception)
        {
            Log.Error($"{index} cannot make a session: {exception}");
        }
    }
}
