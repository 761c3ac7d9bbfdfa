namespace Protocol.ChatAndClient;

/// <summary>
/// Client to chat server. The place of a message in this list is its number on the wire, which
/// <see cref="CHProtocolId"/> spells out: new ones go to the end.
/// </summary>
public static class CHProtocol
{
    public sealed record Login(string Nickname, string OneTimeToken, int Channel);

    public sealed record ChatNormal(string Message);

    public sealed record ChatPrivate(string ReceiverNickname, string Message);

    public sealed record ChangeChannel(int ChannelToGo);
}

public enum CHProtocolId : ushort { Login, ChatNormal, ChatPrivate, ChangeChannel, Max }

/// <summary>Chat server to client, numbered by <see cref="HCProtocolId"/>.</summary>
public static class HCProtocol
{
    public sealed record LoginResponse(LoginResponseType Response);

    public sealed record BroadcastChatNormal(string SenderNickname, string Message);

    public sealed record ChatPrivate(string SenderNickname, string Message);

    public sealed record YouAreExiled(ExileReason Reason);

    public sealed record ChangeChannelResponse(ChangeChannelResult Result, int CurrentChannel);
}

public enum HCProtocolId : ushort { LoginResponse, BroadcastChatNormal, ChatPrivate, YouAreExiled, ChangeChannelResponse, Max }

public enum LoginResponseType { Ok, DuplicateConnection }

public enum ExileReason { DuplicateConnection, ByAdmin }

public enum ChangeChannelResult { Ok, ConnectToAnotherServer }

public enum ChatMessageType { ChatMessageNormal, ChatMessagePrivate, ChatMessageNotice, MaxChatMessage }
