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
    private const string EncryptedMark = "aes-gcm:";
    private const int KeySize = 32;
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
            var record = JsonNode.Parse(File.ReadAllBytes(path)) as JsonObject ?? throw new JsonException("The file holds no account.");
            if (record[Password] is JsonValue secret && secret.TryGetValue(out string? password))
                record[Password] = Decrypt(password);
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
            record[Password] = Encrypt((string?)record[Password] ?? "");
            Replace(path, Encoding.UTF8.GetBytes(record.ToJsonString(WireJson.Messages)), previousPath);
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

    /// <summary>The old file stays until the new one is complete on the disk, and longer when it has a place to go.</summary>
    private static void Replace(string path, byte[] content, string? previousPath = null)
    {
        var newPath = path + ".new";
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) // there, the folder belongs to the player alone
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;

        using (var file = new FileStream(newPath, options))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }

        if (previousPath is not null && File.Exists(path))
            File.Replace(newPath, path, previousPath);
        else
            File.Move(newPath, path, overwrite: true);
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

    private string Encrypt(string password)
    {
        if (!File.Exists(keyPath) || new FileInfo(keyPath).Length != KeySize)
            Replace(keyPath, RandomNumberGenerator.GetBytes(KeySize));

        var nonce = RandomNumberGenerator.GetBytes(AesGcm.NonceByteSizes.MaxSize);
        var text = Encoding.UTF8.GetBytes(password);
        var cipher = new byte[text.Length];
        var tag = new byte[AesGcm.TagByteSizes.MaxSize];
        using var aes = new AesGcm(File.ReadAllBytes(keyPath), tag.Length);
        aes.Encrypt(nonce, text, cipher, tag);
        return EncryptedMark + Convert.ToBase64String([.. nonce, .. tag, .. cipher]);
    }

    private string Decrypt(string password)
    {
        // A file from before there was a key.
        if (!password.StartsWith(EncryptedMark, StringComparison.Ordinal))
            return password;

        var bytes = Convert.FromBase64String(password[EncryptedMark.Length..]).AsSpan();
        var nonceSize = AesGcm.NonceByteSizes.MaxSize;
        var tagSize = AesGcm.TagByteSizes.MaxSize;
        if (bytes.Length < nonceSize + tagSize)
            throw new FormatException("The password is cut off.");

        var cipher = bytes[(nonceSize + tagSize)..];
        var text = new byte[cipher.Length];
        using var aes = new AesGcm(File.ReadAllBytes(keyPath), tagSize);
        aes.Decrypt(bytes[..nonceSize], cipher, bytes.Slice(nonceSize, tagSize), text);
        return Encoding.UTF8.GetString(text);
    }
}
