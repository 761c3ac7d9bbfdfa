using System.IO.Compression;
using System.Security.Cryptography;
using MorvelUtils.Framework;
using SkiaSharp;

namespace Vorn.Engine.Pictures;

/// <summary>
/// Rasterised pictures on disk: reading one back is some thirty times faster than drawing its SVG. The name of an entry
/// is a hash of the source and of all that was asked of it, so a changed picture is simply another entry.
/// </summary>
public sealed class PixelCache(string folder)
{
    private const int Magic = 0x32584956; // another layout of the files needs another number

    /// <summary>Entries that nobody has read for this long are removed.</summary>
    private static readonly TimeSpan Lifetime = TimeSpan.FromDays(60);

    /// <summary>The last room on the disk is for the player's progress. When even that runs short, the cache makes room for it.</summary>
    private const long RoomToLeave = 200 << 20;

    private const long LeastRoom = RoomToLeave / 2;

    /// <summary>The cache of this player, shared by everything that rasterises.</summary>
    public static PixelCache Shared { get; } = new(Path.Combine(UserFolder.Path, "pictures"));

    /// <summary>The bytes that are free on the disk of a folder.</summary>
    internal Func<string, long> FindRoom { get; init; } = FindFreeSpace;

    public static string Key(ReadOnlySpan<byte> source, string request)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(source);
        hash.AppendData(System.Text.Encoding.UTF8.GetBytes(request));
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    /// <summary>The stored pixels (premultiplied, in the byte order of the screen), or null when there are none or they are damaged.</summary>
    public SKImage? Read(string key) => Read(key, out _);

    /// <param name="numbers">What was stored beside the pixels.</param>
    public SKImage? Read(string key, out int[] numbers)
    {
        numbers = [];
        var file = Path.Combine(folder, key);
        try
        {
            if (!File.Exists(file))
                return null;
            using var stream = File.OpenRead(file);
            using var inflate = new ZLibStream(stream, CompressionMode.Decompress);
            using var reader = new BinaryReader(inflate);
            if (reader.ReadInt32() != Magic)
                return null;
            var (width, height) = (reader.ReadInt32(), reader.ReadInt32());
            if (width is < 1 or > 16384 || height is < 1 or > 16384)
                return null;

            numbers = new int[Math.Clamp(reader.ReadInt32(), 0, 4096)];
            for (var i = 0; i < numbers.Length; i++)
                numbers[i] = reader.ReadInt32();

            var info = Rasteriser.Info(width, height);
            using var pixels = SKData.Create(info.BytesSize);
            inflate.ReadExactly(pixels.Span);
            if (inflate.ReadByte() >= 0) // at the end it compares the checksum
                return null;
            return SKImage.FromPixels(info, pixels, info.RowBytes);
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return null; // a damaged or locked entry costs only the time to draw the picture again
        }
    }

    public void Write(string key, SKImage image, params ReadOnlySpan<int> numbers)
    {
        var file = Path.Combine(folder, key);
        var unfinished = $"{file}.{Guid.NewGuid():N}"; // two clients on one machine share the folder
        try
        {
            Directory.CreateDirectory(folder);
            if (FindRoom(folder) < RoomToLeave)
                return;

            using (var stream = File.Create(unfinished))
            {
                using var pixmap = image.PeekPixels();
                using var deflate = new ZLibStream(stream, CompressionLevel.Fastest);
                using var writer = new BinaryWriter(deflate);
                writer.Write(Magic);
                writer.Write(image.Width);
                writer.Write(image.Height);
                writer.Write(numbers.Length);
                foreach (var number in numbers)
                    writer.Write(number);
                writer.Write(pixmap.GetPixelSpan());
            }

            File.Move(unfinished, file, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Remove(unfinished); // a full or read-only disk makes the next start slower, nothing else
        }
    }

    private static void Remove(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // then it isn't there either
        }
    }

    /// <summary>Also what is still of use, on a full disk.</summary>
    public void RemoveOld()
    {
        try
        {
            if (!Directory.Exists(folder))
                return;

            var isFull = FindRoom(folder) < LeastRoom;
            foreach (var file in new DirectoryInfo(folder).EnumerateFiles())
            {
                if (isFull || DateTime.UtcNow - file.LastAccessTimeUtc > Lifetime)
                    file.Delete();
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // another client may be tidying too
        }
    }

    private static long FindFreeSpace(string folder)
    {
        try
        {
            return new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace;
        }
        catch (ArgumentException)
        {
            return long.MaxValue; // a folder on another computer belongs to no drive
        }
    }
}
