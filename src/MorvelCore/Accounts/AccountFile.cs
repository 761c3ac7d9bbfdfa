using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using MorvelCore.Network;
using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace MorvelCore.Accounts;

/// <summary>
/// The saved account on the disk. Whoever has the password has the account, and a guest has no other way back to it: so
/// the record is encrypted with a key from a file of its own, only the player may read the two, and there is a whole
/// record on the disk at any moment. What was damaged cannot be decrypted, so nobody takes it for an account.
/// </summary>
/// <typeparam name="TAccount">A record with a text named Password.</typeparam>
public sealed class AccountFile<TAccount>(string folder, string name) where TAccount : class
{
    private const byte Mark = 1; // no text begins with it
    private const int NonceSize = 12;
    private const int TagSize = 16;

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
            var file = File.ReadAllBytes(path);
            return file is [Mark, .. var secret] ? JsonSerializer.Deserialize<TAccount>(Decrypt(secret), WireJson.Answers) : ReadFormer(file);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or JsonException or FormatException or CryptographicException)
        {
            IsDamaged = true;
            Log.Error("The saved account cannot be read: " + exception.Message);
            return null;
        }
    }

    /// <summary>False when nothing can be written.</summary>
    public bool Save(TAccount data)
    {
        try
        {
            PrivateFolder.Create(folder);
            byte[] file = [Mark, .. Encrypt(JsonSerializer.SerializeToUtf8Bytes(data, WireJson.Messages))]; // first: without a key, the old one has to stay
            if (File.Exists(path) && TryLoad(path) is null)
                PutAside(path); // the account of somebody who may read it one day, after a new one has begun here
            PrivateFile.Replace(path, file, previousPath);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error("The account cannot be saved: " + exception.Message);
            return false;
        }
    }

    /// <summary>
    /// The account opens nothing any more. Its files stay beside the next one: servers that know it may come back. Both do, as either may be damaged,
    /// or get its key back one day.
    /// </summary>
    public void GiveUp()
    {
        PutAside(path);
        PutAside(previousPath);
        Delete();
    }

    public void Delete()
    {
        File.Delete(path);
        File.Delete(previousPath);
    }

    /// <summary>What was put aside before stays, too: it may be the one that can be read.</summary>
    private static void PutAside(string path)
    {
        if (!File.Exists(path))
            return;

        var aside = path + ".bad";
        for (var i = 2; File.Exists(aside); i++)
            aside = $"{path}.bad{i}";
        try
        {
            File.Move(path, aside);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error("Nor can it be put aside: " + exception.Message);
        }
    }

    private byte[] Encrypt(byte[] text)
    {
        var nonce = RandomNumberGenerator.GetBytes(NonceSize);
        var tag = new byte[TagSize];
        var cipher = new byte[text.Length];
        using var aes = new AesGcm(DeviceKey.FindOrMake(keyPath), TagSize);
        aes.Encrypt(nonce, text, cipher, tag);
        return [.. nonce, .. tag, .. cipher];
    }

    /// <param name="guarded">What nobody may have changed either.</param>
    private byte[] Decrypt(ReadOnlySpan<byte> secret, ReadOnlySpan<byte> guarded = default)
    {
        if (secret.Length < NonceSize + TagSize)
            throw new FormatException("It is cut off.");

        var text = new byte[secret.Length - NonceSize - TagSize];
        using var aes = new AesGcm(DeviceKey.Find(keyPath) ?? throw new CryptographicException("There is no key."), TagSize);
        aes.Decrypt(secret[..NonceSize], secret[(NonceSize + TagSize)..], secret.Slice(NonceSize, TagSize), text, guarded);
        return text;
    }

    /// <summary>Earlier versions encrypted the password alone, and the first of them not even that.</summary>
    private TAccount ReadFormer(byte[] file)
    {
        var account = JsonSerializer.Deserialize<TAccount>(file, WireJson.Answers) ?? throw new JsonException("The file holds no account.");
        var member = WireJson.Answers.GetTypeInfo(typeof(TAccount)).Properties.Single(static member => member.Name == "Password");
        var password = (string)member.Get!(account)!;
        member.Set!(account, password.Split(':') switch
        {
            ["aes-gcm-record", var secret] => Encoding.UTF8.GetString(Decrypt(Convert.FromBase64String(secret), file.AsSpan(..^(password.Length + 2)))), // all before it is guarded, too
            ["aes-gcm", var secret] => Encoding.UTF8.GetString(Decrypt(Convert.FromBase64String(secret))),
            [{ Length: > 0 } readable] when readable.All(char.IsAsciiHexDigitLower) => readable,
            _ => throw new FormatException("There is no password."),
        });
        return account;
    }
}
