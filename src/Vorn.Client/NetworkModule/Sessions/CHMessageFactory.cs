/*
 * Builds the chat server's messages without sending them: each method puts its arguments unchanged
 * into a CHProtocol record, which MakeJsonMessage wraps, and a caller such as CHClientSession
 * passes the result to its connection.
 */
using MorvelCore.Network;
using Protocol.ChatAndClient;

namespace Vorn.Client.Network.Sessions;

/// <summary>All that a client can say to a chat server.</summary>
public static class CHMessageFactory
{
    public static JsonMessage CreateLogin(string nickname, string oneTimeToken, int channel) =>
        JsonMessage.MakeJsonMessage(new CHProtocol.Login(nickname, oneTimeToken, channel));

    public static JsonMessage CreateChatNormal(string message) => JsonMessage.MakeJsonMessage(new CHProtocol.ChatNormal(message));

    public static JsonMessage CreateChatPrivate(string receiverNickname, string message) =>
        JsonMessage.MakeJsonMessage(new CHProtocol.ChatPrivate(receiverNickname, message));

    public static JsonMessage CreateChangeChannel(int channelToGo) => JsonMessage.MakeJsonMessage(new CHProtocol.ChangeChannel(channelToGo));
}
