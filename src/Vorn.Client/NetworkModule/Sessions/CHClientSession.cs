/*
 * Keeps what a chat connection needs until it exists, then logs in over it. SetSession lets
 * ClientSession bind the connection first and then sends the login; later chat text goes through
 * the inherited Send.
 */
using MorvelCore.Network;
using MorvelUtils.Log;
using Vorn.Client.Network.Player;

namespace Vorn.Client.Network.Sessions;

/// <summary>A player on the chat server, logged in as soon as the connection exists.</summary>
public sealed class CHClientSession(string nickname, UserInfo user) : ClientSession(nickname)
{
    private string password = "";
    private int channel;

    public void SetChannel(int channel) => this.channel = channel;

    public void SetPassword(string password) => this.password = password;

    public string GetPassword() => password;

    public override void SetSession(Session session)
    {
        base.SetSession(session);
        Log.Info("Requested login " + Nickname);
        // Token and channel are read only now, so SetChannel has to come earlier; a later call
        // sends nothing.
        session.Send(CHMessageFactory.CreateLogin(Nickname, user.OneTimeToken, channel));
    }

    public void Send(string message)
    {
        // Without a connection the text is dropped silently, where the inherited Send would log an
        // error.
        if (IsConnected)
            Send(CHMessageFactory.CreateChatNormal(message));
    }
}
