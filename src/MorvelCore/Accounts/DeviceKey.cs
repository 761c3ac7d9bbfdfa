using System.Security.Cryptography;
using MorvelUtils.Framework;

namespace MorvelCore.Accounts;

/// <summary>A secret of this device. What it opens is lost with it, so it is kept twice, and each time with a checksum.</summary>
public static class DeviceKey
{
    private const int Size = 32;

    public static byte[]? Find(string path)
    {
        var stored = ((string[])[path, CopyOf(path)]).Where(File.Exists).Select(File.ReadAllBytes);
        return (stored.FirstOrDefault(IsSealed) ?? stored.FirstOrDefault(static key => key.Length == Size))?[..Size]; // earlier versions have stored the key alone
    }

    public static byte[] FindOrMake(string path)
    {
        var key = Find(path) ?? RandomNumberGenerator.GetBytes(Size);
        foreach (var file in (string[])[path, CopyOf(path)])
        {
            if (!File.Exists(file) || !File.ReadAllBytes(file).AsSpan().SequenceEqual(Seal(key)))
                PrivateFile.Replace(file, Seal(key));
        }

        return key;
    }

    private static string CopyOf(string path) => path + ".copy";

    private static byte[] Seal(byte[] key) => [.. key, .. SHA256.HashData(key)];

    private static bool IsSealed(byte[] stored) => stored.Length > Size && stored.AsSpan().SequenceEqual(Seal(stored[..Size]));
}
