using System.Security.Cryptography;
using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace MorvelCore.Accounts;

/// <summary>A secret of this device. What it opens is lost with it, so it is kept twice, and each time with a checksum.</summary>
public static class DeviceKey
{
    private const int Size = 32;

    public static byte[]? Find(string path)
    {
        byte[][] stored = [Read(path), Read(CopyOf(path))];
        return (stored.FirstOrDefault(IsSealed) ?? stored.FirstOrDefault(static key => key.Length == Size))?[..Size]; // earlier versions have stored the key alone
    }

    public static byte[] FindOrMake(string path)
    {
        var found = Find(path);
        var key = found ?? RandomNumberGenerator.GetBytes(Size);
        foreach (var file in (string[])[path, CopyOf(path)])
        {
            if (!Read(file).AsSpan().SequenceEqual(Seal(key)))
                PrivateFile.Replace(file, Seal(key), found is null ? file + ".bad" : null); // what it opens may have been put aside, too
        }

        return key;
    }

    private static string CopyOf(string path) => path + ".copy";

    /// <summary>Empty, too, when the disk doesn't give it back: then the other one has to do. A key that belongs to somebody else stays as it is.</summary>
    private static byte[] Read(string file)
    {
        try
        {
            return File.Exists(file) ? File.ReadAllBytes(file) : [];
        }
        catch (IOException exception)
        {
            Log.Error("A key cannot be read: " + exception.Message);
            return [];
        }
    }

    private static byte[] Seal(byte[] key) => [.. key, .. SHA256.HashData(key)];

    private static bool IsSealed(byte[] stored) => stored.Length > Size && stored.AsSpan().SequenceEqual(Seal(stored[..Size]));
}
