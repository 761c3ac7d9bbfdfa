using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;
using MorvelUtils.Math;

namespace Vorn.Client.Dummy;

/// <summary>
/// A long way to a server on this machine: whatever either side says arrives later, and now and then nothing arrives for a while.
/// It connects a client to the server behind it, as many as there are.
/// </summary>
public sealed class SlowLine : IDisposable
{
    private const int LargestPiece = 16384;

    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly int port;
    private readonly RandomGenerator random = new();

    /// <param name="port">Of the server.</param>
    public SlowLine(int port)
    {
        this.port = port;
        listener.Start();
        _ = Accept();
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    /// <summary>Each piece takes this long, or up to three times as long.</summary>
    public TimeSpan Delay { get; init; }

    /// <summary>Of 10,000 pieces, after how many everything behind them waits for <see cref="Stop"/>.</summary>
    public int StopsPerTenThousand { get; init; }

    public TimeSpan Stop { get; init; } = TimeSpan.FromSeconds(20);

    public void Dispose() => listener.Dispose();

    private async Task Accept()
    {
        try
        {
            while (true)
                _ = Connect(await listener.AcceptSocketAsync().ConfigureAwait(false));
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // the line is closed to others
        }
    }

    private async Task Connect(Socket client)
    {
        using var server = new Socket(SocketType.Stream, ProtocolType.Tcp);
        using (client)
        {
            try
            {
                await server.ConnectAsync(IPAddress.Loopback, port).ConfigureAwait(false);
                await Task.WhenAll(Carry(client, server), Carry(server, client)).ConfigureAwait(false);
            }
            catch (SocketException)
            {
                // one side has hung up, and so does the other now
            }
        }
    }

    private async Task Carry(Socket from, Socket to)
    {
        var underWay = Channel.CreateUnbounded<(byte[] Piece, long Due)>();
        var delivery = Deliver(underWay.Reader, to);
        try
        {
            var buffer = new byte[LargestPiece];
            while (await from.ReceiveAsync(buffer).ConfigureAwait(false) is > 0 and var length)
                underWay.Writer.TryWrite((buffer[..length], Environment.TickCount64 + (long)(Delay.TotalMilliseconds * (1 + 2 * random.NextFloat()))));
        }
        finally
        {
            underWay.Writer.Complete();
            await delivery.ConfigureAwait(false);
        }
    }

    /// <summary>In their order, so one that is late holds up the others.</summary>
    private async Task Deliver(ChannelReader<(byte[] Piece, long Due)> underWay, Socket to)
    {
        await foreach (var (piece, due) in underWay.ReadAllAsync().ConfigureAwait(false))
        {
            var wait = due - Environment.TickCount64 + (random.GetRandom(10000) < StopsPerTenThousand ? (long)Stop.TotalMilliseconds : 0);
            if (wait > 0)
                await Task.Delay((int)wait).ConfigureAwait(false);
            await to.SendAsync(piece).ConfigureAwait(false);
        }

        to.Shutdown(SocketShutdown.Send);
    }
}
