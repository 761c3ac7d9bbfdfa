using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using MorvelUtils.Log;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Network;

/// <summary>
/// One open connection. Any thread may send; received frames are taken apart on the threads of the socket, one after
/// another. A session ends disposed and never connects again.
/// </summary>
public sealed class Session : ISender, IDisposable
{
    private const int MaxPendingBytes = 1024 * 1024;
    private const int MaxPendingFrames = 10_000; // the shortest ones take far more memory than their bytes
    private const int QueuedFramesToReport = 100;

    // Most frames are far shorter, and a server has thousands of sessions.
    private const int UsualBufferLength = 4096;
    private const int MillisecondsForLastFrames = 5000;

    private readonly Socket socket;
    private readonly PacketSerializerBase serializer;
    private readonly PacketDeserializerBase deserializer;
    private readonly IPEndPoint? endPoint;
    private readonly ConcurrentQueue<NetworkBuffer> sendBufferQueue = new();
    private readonly ConcurrentBag<ISessionComponent> sessionComponents = [];
    private readonly NetworkBuffer sendBuffer = NetworkBuffer.Allocate(UsualBufferLength);
    private readonly NetworkBuffer receiveBuffer = NetworkBuffer.Allocate(UsualBufferLength);
    private readonly CancellationTokenSource sendingEnds = new();
    private Action<Session>? onDisposedCallback;
    private long sendPending;
    private int sending;
    private int isQueueReported;
    private int startedReceiving;
    private int disposed;

    public Session(Socket socket, PacketSerializerBase serializer, PacketDeserializerBase deserializer)
    {
        this.socket = socket;
        this.serializer = serializer;
        this.deserializer = deserializer;
        try
        {
            endPoint = socket.RemoteEndPoint as IPEndPoint;
            socket.NoDelay = true;
            if (socket.AddressFamily == AddressFamily.InterNetwork)
                socket.DontFragment = false;
        }
        catch (SocketException)
        {
            // The other side is gone already. The first read says so, and the session ends like any other.
        }
    }

    /// <summary>The other side has said something that can be understood.</summary>
    public bool HasReceived { get; private set; }

    private ServerId<Session> SessionId { get; } = new();

    private bool IsDisposed => Volatile.Read(ref disposed) != 0;

    public long GetServerId() => SessionId.ID;

    public void BindComponent(ISessionComponent component)
    {
        component.SetSession(this);
        sessionComponents.Add(component);
    }

    public void SetDelegateFunctions(Action<Session> onDisposed) => onDisposedCallback = onDisposed;

    public string GetRemoteIp()
    {
        if (endPoint is not null)
            return endPoint.Address.ToString();

        Log.Error("cannot get session ip");
        return "";
    }

    public int GetRemotePort()
    {
        if (endPoint is not null)
            return endPoint.Port;

        Log.Error("cannot get session port");
        return 0;
    }

    public void StartReceiveJob()
    {
        if (Interlocked.Exchange(ref startedReceiving, 1) != 0)
        {
            Log.Warn("Start receiving job called twice!");
            return;
        }

        _ = ReceiveAsync();
    }

    public bool IsStartedReceiveJob() => Volatile.Read(ref startedReceiving) != 0;

    public bool Send(IMessage message)
    {
        if (IsDisposed)
        {
            Log.Info("Send called on disposed session.");
            return false;
        }

        var length = message.GetLength();
        Log.Trace($"Sending {message.GetProtocol()} - {length}"); // no information for everybody: some peers want an answer without end
        if (length + PacketSerializerBase.SizeOfLength >= NetworkBuffer.MaxBufferLength)
        {
            Log.AssertAndError($"packet should be smaller than maxbufferlength {length}");
            return false;
        }

        return Send(serializer.MakeSendBuffer(message));
    }

    /// <summary>Queues a finished frame, unless it is too long. A peer that lets too much pile up loses the connection.</summary>
    public bool Send(NetworkBuffer frame)
    {
        if (IsDisposed)
        {
            Log.Info("Send called on disposed session.");
            return false;
        }

        if (frame.SpaceToRead() > NetworkBuffer.MaxBufferLength)
        {
            Log.AssertAndError($"buffer is too big. {frame.SpaceToRead()}");
            return false; // at the head of the queue it would hold up all others for ever
        }

        var (pending, queued) = (Interlocked.Add(ref sendPending, frame.SpaceToRead()), sendBufferQueue.Count);
        if (pending > MaxPendingBytes || queued >= MaxPendingFrames)
        {
            Log.Error($"IO Pending is too big! {pending / 1024}kb in {queued} frames");
            Dispose(); // the other side takes nothing any more, and what waits for it would fill the memory
            return false;
        }

        if (queued > QueuedFramesToReport)
            ReportQueue(queued);

        sendBufferQueue.Enqueue(frame);

        // On a thread of its own, so that what is sent in quick succession shares one call of the system.
        if (TryBecomeSender())
            PoolTask.Run(SendExclusivelyAsync);
        return true;
    }

    /// <summary>Ends the connection, once, from any thread. What was sent before still goes out if the other side takes it.</summary>
    public void Dispose()
    {
        if (Interlocked.Exchange(ref disposed, 1) != 0)
            return;

        // A component that fails must not keep the others, the socket or the owner from hearing of the end.
        while (sessionComponents.TryTake(out var component))
            Guard(component.Dispose);
        sendingEnds.CancelAfter(MillisecondsForLastFrames);
        if (TryBecomeSender())
            _ = SendExclusivelyAsync();
        Guard(() => onDisposedCallback?.Invoke(this));
        Log.Info($"Session disposed normally. {GetServerId()}");
    }

    /// <summary>One warning for each time that the other side falls behind; the frames that pile up meanwhile would fill the log.</summary>
    private void ReportQueue(int queued)
    {
        if (Interlocked.Exchange(ref isQueueReported, 1) == 0)
            Log.Warn($"[{GetServerId()}] Too many buffer in queue : {queued}");
        else
            Log.Trace($"[{GetServerId()}] Too many buffer in queue : {queued}");
    }

    private static void Guard(Action step)
    {
        try
        {
            step();
        }
        catch (Exception exception)
        {
            Log.Error("Error occurred at disposing session. " + exception.Message);
        }
    }

    private async PoolTask ReceiveAsync()
    {
        try
        {
            while (!IsDisposed)
            {
                var received = await socket.ReceiveAsync(receiveBuffer.Free).ConfigureAwait(false);
                if (IsDisposed)
                    break;

                if (received == 0)
                {
                    Log.Info("Socket Disconnected.");
                    break;
                }

                receiveBuffer.IncreaseWriteOffset(received);
                if (!ProcessReceivedPackets())
                {
                    if (!IsDisposed)
                        Log.Error($"Length is invalid! {GetRemoteIp()} : {GetRemotePort()}");
                    break;
                }

                if (receiveBuffer.SpaceToRead() == 0 || !receiveBuffer.Writable())
                    receiveBuffer.Compact();
                if (!receiveBuffer.Writable())
                    receiveBuffer.Grow();
            }
        }
        catch (Exception exception) when (IsDisposed && exception is SocketException or ObjectDisposedException)
        {
            // Closing the socket is how a waiting read ends.
        }
        catch (SocketException exception) when (exception.SocketErrorCode == SocketError.ConnectionReset)
        {
            Log.Info($"Socket error occurred. {exception.SocketErrorCode}"); // no fault: the other side has left before it read everything, as at each game's end
        }
        catch (SocketException exception)
        {
            Log.Error($"Socket error occurred. {exception.SocketErrorCode}");
        }
        catch (Exception exception)
        {
            Log.Error($"Exception occurred on receiving! {exception}");
        }

        Dispose();
    }

    /// <summary>False when the stream cannot be understood any more.</summary>
    private bool ProcessReceivedPackets()
    {
        bool invalidLengthReceived;
        while (PacketDeserializerBase.TakeReceivedPacket(receiveBuffer, out invalidLengthReceived) is { } message)
        {
            HasReceived = true;
            deserializer.ProcessPacket(message);
        }

        return !invalidLengthReceived;
    }

    private bool TryBecomeSender() => Interlocked.CompareExchange(ref sending, 1, 0) == 0;

    /// <summary>
    /// Runs for whoever has become the sender, until the queue is empty: frames go out in batches, one at a time. Closing
    /// the socket is the sender's work too, so that nobody closes it under frames on their way.
    /// </summary>
    private async PoolTask SendExclusivelyAsync()
    {
        try
        {
            while (true)
            {
                while (GatherBatch() is { } next)
                {
                    while (next.SpaceToRead() > 0)
                    {
                        var sent = await socket.SendAsync(next.Unread, sendingEnds.Token).ConfigureAwait(false);
                        Interlocked.Add(ref sendPending, -sent);
                        next.IncreaseReadOffset(sent);
                    }
                }

                if (IsDisposed)
                    break;

                Volatile.Write(ref isQueueReported, 0);

                // A frame or the end that came between the last look and this line found the place taken: look once more.
                Interlocked.Exchange(ref sending, 0);
                if ((sendBufferQueue.IsEmpty && !IsDisposed) || !TryBecomeSender())
                    return;
            }
        }
        catch (OperationCanceledException)
        {
            Log.Error("Send buffer queue count over zero!");
        }
        catch (SocketException exception)
        {
            if (!IsDisposed)
                Log.Warn("SendCallback SocketError : " + exception.SocketErrorCode);
            Dispose();
        }

        socket.Dispose();
    }

    /// <summary>As many short frames as go out together, or a long one alone. Null when nothing is left.</summary>
    private NetworkBuffer? GatherBatch()
    {
        sendBuffer.Clear();
        while (sendBufferQueue.TryPeek(out var frame))
        {
            if (!sendBuffer.Fill(frame))
            {
                Log.Trace($"buffer is too big. {frame.GetLength()}");
                break;
            }

            sendBufferQueue.TryDequeue(out _);
        }

        if (sendBuffer.SpaceToRead() > 0)
            return sendBuffer;

        return sendBufferQueue.TryDequeue(out var longFrame) ? longFrame.View() : null;
    }
}
