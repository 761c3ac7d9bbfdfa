using System.Security.Cryptography;
using System.Text;

namespace Vorn.LocalServer.Players;

/// <summary>
/// What is kept of a password, token or code: enough to recognise it, too little to use it. The server makes all
/// secrets itself, 128 random bits each, so one round of a fast hash is as good as many of a slow one.
/// </summary>
internal sealed record Secret(byte[] Salt, byte[] Hash)
{
    private const int Bytes = 16;

    /// <summary>The text goes to its owner and is stored nowhere.</summary>
    public static Secret Make(out string text)
    {
        text = RandomNumberGenerator.GetHexString(2 * Bytes, lowercase: true);
        return Of(text);
    }

    public static Secret Of(string text)
    {
        var salt = RandomNumberGenerator.GetBytes(Bytes);
        return new Secret(salt, HashOf(salt, text));
    }

    public bool Matches(string? text) => text is not null && CryptographicOperations.FixedTimeEquals(Hash, HashOf(Salt, text));

    private static byte[] HashOf(byte[] salt, string text) => SHA256.HashData([.. salt, .. Encoding.UTF8.GetBytes(text)]);
}
