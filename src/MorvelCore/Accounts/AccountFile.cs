using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using MorvelCore.Network;
using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace MorvelCore.Accounts;

/// <summary>
/// The saved account on the disk. Whoever has the password has the account, and a guest has no other way back to it: so
/// the password is encrypted with a key from a file of its own, only the player may read the two, and there is a whole
/// record on the disk at any moment.
/// </summary>
/// <typeparam name="TAccount">A record with a text named Password.</typeparam>
public sealed class AccountFile<TAccount>(string folder, string name) where TAccount : class
{
    private const string Mark = "aes-gcm-record:";
    private const string FormerMark = "aes-gcm:"; // then the password alone was guarded, and a wrong letter in the account's name went unnoticed
    private const string Password = "Password";

    private readonly string path = Path.Combine(folder, name);
    private readonly string previousPath = Path.Combine(folder, Path.ChangeExtension(name, "previous.dat"));
    private readonly string keyPath = Path.Combine(folder, Path.ChangeExtension(name, "key"));

    /// <summary>The saved account was there and could not be read.</summary>
    public bool IsDamaged { get; private set; }

    /// <summary>Null when there is none. When the file cannot be read, the one before it takes its place.</summary>
    public TAccount? Load() => TryLoad(path) ?? TryLoad(previousPath);

    private TAccount? TryLoad(string path)
    {
        if (!File.Exists(path))
            return null;

        try
        {
            var text = File.ReadAllBytes(path);
            var record = JsonNode.Parse(text) as JsonObject ?? throw new JsonException("The file holds no account.");
            record[Password] = Decrypt(record[Password] is JsonValue secret && secret.TryGetValue(out string? password) ? password : "", text);
            return record.Deserialize<TAccount>(WireJson.Answers);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException or FormatException or CryptographicException)
        {
            IsDamaged = true;
            Log.Error("The saved account cannot be read: " + exception.Message);
            if (exception is JsonException or FormatException) // of the others, nobody knows whether they last
                PutAside(path);
            return null;
        }
    }

    /// <summary>False when nothing can be written.</summary>
    public bool Save(TAccount data)
    {
        try
        {
            PrivateFolder.Create(folder);
            if (File.Exists(path) && TryLoad(path) is null && File.Exists(path))
                PutAside(path); // the account of somebody who may read it one day, after a new one has begun here
            var record = JsonSerializer.SerializeToNode(data, WireJson.Messages)!.AsObject();
            var password = (string?)record[Password] ?? "";
            record.Remove(Password);
            var rest = Encoding.UTF8.GetBytes($"{record.ToJsonString(WireJson.Messages)[..^1]},\"{Password}\":\"");
            PrivateFile.Replace(path, [.. rest, .. Encoding.UTF8.GetBytes(Encrypt(password, rest)), .. "\"}"u8], previousPath);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error("The account cannot be saved: " + exception.Message);
            return false;
        }
    }

    /// <summary>The account opens nothing any more. Its file stays beside the next one: servers that know it may come back.</summary>
    public void GiveUp()
    {
        PutAside(path);
        Delete();
    }

    public void Delete()
    {
        File.Delete(path);
        File.Delete(previousPath);
    }

    private static void PutAside(string path)
    {
        try
        {
            File.Move(path, path + ".bad", overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error("Nor can it be put aside: " + exception.Message);
        }
    }

    /// <param name="rest">All that comes before the password. Whoever changes it cannot read the password any more.</param>
    private string Encrypt(string password, ReadOnlySpan<byte> rest)
    {
        var nonce = RandomNumberGenerator.GetBytes(AesGcm.NonceByteSizes.MaxSize);
        var text = Encoding.UTF8.GetBytes(password);
        var cipher = new byte[text.Length];
        var tag = new byte[AesGcm.TagByteSizes.MaxSize];
        using var aes = new AesGcm(DeviceKey.FindOrMake(keyPath), tag.Length);
        aes.Encrypt(nonce, text, cipher, tag, rest);
        return Mark + Convert.ToBase64String([.. nonce, .. tag, .. cipher]);
    }

    private string Decrypt(string password, ReadOnlySpan<byte> file)
    {
        if (password.Length > 0 && password.All(char.IsAsciiLetterOrDigit))
            return password; // a file from before there was a key

        var mark = password.StartsWith(Mark, StringComparison.Ordinal) ? Mark
            : password.StartsWith(FormerMark, StringComparison.Ordinal) ? FormerMark
            : throw new FormatException("There is no password.");
        var start = mark == Mark ? file.IndexOf(Encoding.UTF8.GetBytes(password)) : 0;
        if (start < 0)
            throw new FormatException("The password doesn't stand there as it was written.");

        var bytes = Convert.FromBase64String(password[mark.Length..]).AsSpan();
        var nonceSize = AesGcm.NonceByteSizes.MaxSize;
        var tagSize = AesGcm.TagByteSizes.MaxSize;
        if (bytes.Length < nonceSize + tagSize)
            throw new FormatException("The password is cut off.");

        var cipher = bytes[(nonceSize + tagSize)..];
        var text = new byte[cipher.Length];
        using var aes = new AesGcm(DeviceKey.Find(keyPath) ?? throw new CryptographicException("There is no key."), tagSize);
        aes.Decrypt(bytes[..nonceSize], cipher, bytes.Slice(nonceSize, tagSize), text, file[..start]);
        return Encoding.UTF8.GetString(text);
    }
}
