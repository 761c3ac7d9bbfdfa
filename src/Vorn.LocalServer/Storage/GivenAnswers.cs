using System.Security.Cryptography;
using System.Text;

namespace Vorn.LocalServer.Storage;

/// <summary>
/// An answer can get lost on its way to the client, when the server is killed or the connection breaks. The client asks
/// again under the same key, and must get what was done for it, not the same thing done twice. Answers hold secrets, so
/// they are encrypted with the key that only the client has.
/// </summary>
internal sealed class GivenAnswers
{
    private const int MostKept = 100;

    private readonly Database database;
    private readonly Statement find;
    private readonly Statement add;
    private readonly Statement forget;

    public GivenAnswers(Database database)
    {
        this.database = database;
        find = database.Prepare("SELECT Answer FROM GivenAnswers WHERE Name = $1");
        add = database.Prepare("INSERT INTO GivenAnswers (Name, Answer) VALUES ($1, $2)");
        forget = database.Prepare("DELETE FROM GivenAnswers WHERE Number <= (SELECT MAX(Number) FROM GivenAnswers) - $1");
    }

    /// <summary>Does the work in a transaction, unless its answer is known. What changes nothing may as well be done again.</summary>
    public byte[] Answer(string key, Func<byte[]> work) => database.Transact(() =>
    {
        if (key.Length == 0)
            return work();

        var (name, secret) = (Hash("name", key), Hash("secret", key));
        if (find.Ask(name) is byte[] known)
            return Decrypt(secret, known);

        var changes = database.Changes;
        var answer = work();
        if (database.Changes != changes)
        {
            add.Run(name, Encrypt(secret, answer));
            forget.Run(MostKept);
        }

        return answer;
    });

    private static byte[] Hash(string purpose, string key) => SHA256.HashData(Encoding.UTF8.GetBytes(purpose + key));

    private static byte[] Encrypt(byte[] secret, byte[] text)
    {
        var sealedText = new byte[AesGcm.TagByteSizes.MaxSize + text.Length];
        using var aes = new AesGcm(secret, AesGcm.TagByteSizes.MaxSize);
        aes.Encrypt(Nonce, text, sealedText.AsSpan(AesGcm.TagByteSizes.MaxSize), sealedText.AsSpan(0, AesGcm.TagByteSizes.MaxSize));
        return sealedText;
    }

    private static byte[] Decrypt(byte[] secret, byte[] sealedText)
    {
        var text = new byte[sealedText.Length - AesGcm.TagByteSizes.MaxSize];
        using var aes = new AesGcm(secret, AesGcm.TagByteSizes.MaxSize);
        aes.Decrypt(Nonce, sealedText.AsSpan(AesGcm.TagByteSizes.MaxSize), sealedText.AsSpan(0, AesGcm.TagByteSizes.MaxSize), text);
        return text;
    }

    // Each secret seals one text only.
    private static ReadOnlySpan<byte> Nonce => new byte[12];
}
