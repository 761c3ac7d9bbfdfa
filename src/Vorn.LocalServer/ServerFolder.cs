using System.Text.Json;
using MorvelCore.Network;
using MorvelUtils.Framework;
using MorvelUtils.Log;

namespace Vorn.LocalServer;

/// <summary>
/// The folder that the servers work in, which only one of them can have at a time. Whoever has it leaves word of where it is
/// reached, for the owner of the folder only: each user of a computer has servers of their own.
/// </summary>
internal sealed class ServerFolder : IDisposable
{
    private const string LockName = "servers.lock";
    private const string AddressName = "servers.json";

    private readonly string path;
    private readonly FileLock held;

    private ServerFolder(string path, FileLock held)
    {
        this.path = path;
        this.held = held;
    }

    /// <summary>Null while other servers have the folder.</summary>
    public static ServerFolder? TryTake(string path)
    {
        PrivateFolder.Create(path);
        if (FileLock.TryTake(Path.Combine(path, LockName)) is not { } held)
            return null;

        File.Delete(Path.Combine(path, AddressName)); // of killed servers
        return new ServerFolder(path, held);
    }

    /// <summary>Null when no servers have the folder, or not for long enough.</summary>
    public static LocalServerAddress? FindAddress(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<LocalServerAddress>(File.ReadAllBytes(Path.Combine(path, AddressName)), WireJson.Messages);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            return null;
        }
    }

    /// <summary>Others find the whole address or none.</summary>
    public void Announce(LocalServerAddress address) =>
        PrivateFile.Replace(Path.Combine(path, AddressName), JsonSerializer.SerializeToUtf8Bytes(address, WireJson.Messages));

    /// <summary>From here on clients wait for the next servers instead of asking these.</summary>
    public void WithdrawAddress()
    {
        try
        {
            File.Delete(Path.Combine(path, AddressName));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"the servers' address stays although they end: {error.Message}"); // nobody answers there, as after a crash
        }
    }

    public void Dispose() => held.Dispose();
}
