using System.Net;
using System.Net.Sockets;
using MorvelCore.Config;
using MorvelUtils.Log;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Network;

/// <summary>
/// Accepts connections and makes a session of each. A listener that was stopped stays stopped.
/// </summary>
/// <param name="address">Where to listen; every IPv4 address of the machine unless given.</param>
public sealed class Listener(NetworkConfig config, SessionCreator sessionCreator, IPAddress? address = null) : IDisposable
{
    private static readonly TimeSpan PauseAfterFailure = TimeSpan.FromMilliseconds(500);

    private Socket? socket;
    private bool started;
    private bool disposed;

    /// <summary>The port in use: it differs from the configured one when that is 0, which means any free port.</summary>
    public int Port { get; private set; }

    /// <summary>False when it was started before, or when the port cannot be had.</summary>
    public bool Start()
    {
        if (started)
            return false;

        var listening = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            listening.Bind(new IPEndPoint(address ?? IPAddress.Any, (ushort)config.Port)); // the upper half of the ports is negative there
            listening.Listen(config.BacklogCount);
        }
        catch (SocketException error)
        {
            Log.Error(error.Message);
            listening.Dispose();
            return false;
        }

        socket = listening;
        Port = ((IPEndPoint)listening.LocalEndPoint!).Port;
        for (var i = 0; i < config.AcceptCount; i++)
        {
            var arg = new SocketAsyncEventArgs();
            arg.Completed += AcceptCallback;
            StartAccept(listening, arg);
        }

        started = true;
        return true;
    }

    /// <summary>False when it never started. Sessions that exist go on.</summary>
    public bool Stop()
    {
        if (!started)
            return false;

        var listening = socket;
        socket = null; // first: the pending accepts that fail now are no faults
        try
        {
            listening?.Dispose();
        }
        catch (SocketException error)
        {
            Log.Error($"SocketException {error.SocketErrorCode}");
        }
        catch (Exception error)
        {
            Log.Error("Cannot stop listener " + error.Message);
        }

        return true;
    }

    public void Dispose()
    {
        if (disposed)
            return;
        Stop();
        disposed = true;
    }

    private void AcceptCallback(object? sender, SocketAsyncEventArgs arg)
    {
        var listening = (Socket)sender!;
        if (Take(arg))
            StartAccept(listening, arg);
        else
            _ = StartAcceptLaterAsync(listening, arg);
    }

    /// <summary>What keeps the system from accepting, such as too many open files, needs a moment to go away.</summary>
    private async PoolTask StartAcceptLaterAsync(Socket listening, SocketAsyncEventArgs arg)
    {
        await PoolTask.Delay(PauseAfterFailure).ConfigureAwait(false);
        StartAccept(listening, arg);
    }

    /// <summary>Connections that are waiting already are taken here, in a loop, so that a crowd does not nest calls.</summary>
    private void StartAccept(Socket listening, SocketAsyncEventArgs arg)
    {
        try
        {
            while (!listening.AcceptAsync(arg))
            {
                if (Take(arg))
                    continue;
                _ = StartAcceptLaterAsync(listening, arg);
                return;
            }
        }
        catch (ObjectDisposedException)
        {
            arg.Dispose(); // stopped: this is how the pending accepts end
        }
    }

    /// <summary>False when no connection could be accepted.</summary>
    private bool Take(SocketAsyncEventArgs arg)
    {
        var accepted = arg.AcceptSocket;
        arg.AcceptSocket = null;
        if (arg.SocketError == SocketError.Success)
        {
            try
            {
                sessionCreator.OnCreated(sessionCreator.CreateSession(accepted!));
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                Log.Warn($"a connection was lost before it became a session: {error.Message}");
                accepted!.Dispose();
            }

            return true;
        }

        if (socket is not null)
            Log.Error("AcceptCallback function failed.");
        return false;
    }
}
