using Vorn.Client.Framework;
using Vorn.Client.Network;

namespace Vorn.Client;

/// <summary>
/// Messages that reach the player while the game is closed. Nothing delivers them to a desktop, so there is never a token;
/// the server still wants to hear the player's language at each login.
/// </summary>
public static class FirebaseControl
{
    public static void Init()
    {
    }

    public static Task SendRegisterFirebaseToken() => WebServerClientModule.Instance.UpdateFirebaseToken("", ApplicationManager.Language);
}
