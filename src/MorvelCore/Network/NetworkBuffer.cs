using MorvelUtils.Log;

namespace MorvelCore.Network;

/// <summary>Bytes with a place to read and a place to write. Has no lock: it belongs to one thread at a time.</summary>
public sealed class NetworkBuffer
{
    /// <summary>The longest frame.</summary>
    public const int MaxBufferLength = 65536;

    private byte[] buffer;

    /// <summary>A view of bytes that belong to somebody else.</summary>
    public NetworkBuffer(byte[] buffer, int offset, int dataLength)
    {
        this.buffer = buffer;
        ReadOffset = offset;
        WriteOffset = offset + dataLength;
    }

    public int ReadOffset { get; private set; }

    public int WriteOffset { get; private set; }

    public ReadOnlyMemory<byte> Unread => buffer.AsMemory(ReadOffset, SpaceToRead());

    public Memory<byte> Free => buffer.AsMemory(WriteOffset);

    public static NetworkBuffer Allocate(int size) => new(new byte[size], 0, 0);

    public int SpaceToRead() => WriteOffset - ReadOffset;

    public int WritableSpace() => buffer.Length - WriteOffset;

    public bool Writable() => WritableSpace() > 0;

    public int GetLength() => buffer.Length;

    /// <summary>The same bytes with a place of its own to read.</summary>
    public NetworkBuffer View() => new(buffer, ReadOffset, SpaceToRead());

    /// <summary>Makes room for twice as much, up to the longest frame.</summary>
    public void Grow() => Array.Resize(ref buffer, Math.Min(MaxBufferLength, 2 * buffer.Length));

    /// <summary>Appends what the source still has to read, or nothing when it does not fit.</summary>
    public bool Fill(NetworkBuffer source) => TryAppend(source.Unread.Span);

    /// <summary>For bytes that must be there and must fit: otherwise the log says what is wrong with them.</summary>
    public bool Fill(ReadOnlySpan<byte> source)
    {
        if (source.IsEmpty)
            Log.Warn($"Invalid length : {source.Length}");
        else if (WritableSpace() < source.Length)
            Log.Warn($"Invalid buffer size. length {source.Length}");
        return !source.IsEmpty && TryAppend(source);
    }

    /// <summary>Counts bytes that were written into <see cref="Free"/>.</summary>
    public void IncreaseWriteOffset(int count) => WriteOffset += count;

    public void IncreaseReadOffset(int count) => ReadOffset += count;

    /// <summary>The next bytes, without a copy: valid until this buffer is written again.</summary>
    public NetworkBuffer Take(int count)
    {
        var taken = new NetworkBuffer(buffer, ReadOffset, count);
        ReadOffset += count;
        return taken;
    }

    /// <summary>Moves the unread bytes to the front, so that there is room behind them.</summary>
    public void Compact()
    {
        var unread = SpaceToRead();
        buffer.AsSpan(ReadOffset, unread).CopyTo(buffer);
        ReadOffset = 0;
        WriteOffset = unread;
    }

    public void Clear() => ReadOffset = WriteOffset = 0;

    private bool TryAppend(ReadOnlySpan<byte> source)
    {
        if (!source.TryCopyTo(Free.Span))
            return false;

        WriteOffset += source.Length;
        return true;
    }
}
