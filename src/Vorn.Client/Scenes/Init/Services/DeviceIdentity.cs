using System.Security.Cryptography;
using System.Text;
using MorvelCore.Accounts;
using MorvelUtils.Framework;
using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Engine.Platform;

namespace Vorn.Client;

/// <param name="Token">Proves the identity to the server. Never shown, never logged.</param>
public sealed record Identity(string Id, string Token, string DisplayName);

/// <summary>
/// No sign-in service speaks to this client, so each of them is stood in for by an identity of the device itself: one for
/// every service, always the same, proven by a key that only this device has.
/// </summary>
[ProgramWide]
public static class DeviceIdentity
{
    /// <summary>Answers in a later frame, as a service would. Null when there is no identity to be had.</summary>
    public static Func<string, Task<Identity?>> SignInAsync { get; set; } = static async service =>
    {
        await Task.Yield();
        try
        {
            PrivateFolder.Create(Device.Current.PersistentFolder);
            var key = DeviceKey.FindOrMake(Path.Combine(Device.Current.PersistentFolder, "Identity.key"));
            return new Identity(Derive(key, service + " id")[..20], Derive(key, service + " token"), Environment.MachineName);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error("The device has no identity: " + exception.Message);
            return null;
        }
    };

    private static string Derive(byte[] key, string use) => Convert.ToHexStringLower(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(use)));
}
