namespace Protocol.GameWebAndClient;

public enum CreateChatResult { Success = 1, InvalidRequest = 0, DbError = -1, BannedChat = -2 }

public sealed record CreateGlobalChat(ChatRequest GlobalChat, Regions Region) : CommonRequest<CreateGlobalChatResponse>;

public sealed record CreateGlobalChatResponse : CommonResponse
{
    public GlobalChat GlobalChat { get; set; } = new();
    public CreateChatResult CreateChatResult { get; set; }
}

public sealed record CreateClanChat(ChatRequest ClanChat, Regions Region) : CommonRequest<CreateClanChatResponse>;

public sealed record CreateClanChatResponse : CommonResponse
{
    public ClanChat ClanChat { get; set; } = new();
    public CreateChatResult CreateChatResult { get; set; }
}

public sealed record CreatePrivateChat(string ReceiverNickname, ChatRequest PrivateChat, Regions Region) : CommonRequest<CreatePrivateChatResponse>;

public sealed record CreatePrivateChatResponse : CommonResponse
{
    public PrivateChat PrivateChat { get; set; } = new();
    public CreateChatResult CreateChatResult { get; set; }
}

/// <param name="RecentChatId">The newest message that the client holds.</param>
/// <param name="ClanNameForCheckChanged">The player's clan as the client knows it, so that the server can tell when that is out of date.</param>
public sealed record GetNewGlobalChats(long RecentChatId, string? ClanNameForCheckChanged) : CommonRequest<GetNewGlobalChatsResponse>;

public sealed record GetNewGlobalChatsResponse : CommonResponse
{
    public List<GlobalChat> GlobalChats { get; set; } = [];
    public bool IsNeedToRelogin { get; set; }

    /// <summary>Why: the account was opened in another window.</summary>
    public bool IsPlayedElsewhere { get; set; }

    /// <summary>Why: a live game has ended that the player had left. Otherwise the clan has changed.</summary>
    public bool HasLeftGameEnded { get; set; }
}

/// <param name="RecentChatId">The newest message that the client has confirmed with <see cref="CheckClanChat"/>.</param>
public sealed record GetNewClanChats(long RecentChatId) : CommonRequest<GetNewClanChatsResponse>;

/// <summary>The newest message comes first.</summary>
public sealed record GetNewClanChatsResponse : CommonResponse
{
    public List<ClanChat> ClanChats { get; set; } = [];
}

/// <param name="LatestCheckedPrivateChatReadId">As the previous answer gave it.</param>
public sealed record GetNewPrivateChats(List<PrivateChatInfo> PrivateChatInfos, long LatestCheckedPrivateChatReadId)
    : CommonRequest<GetNewPrivateChatsResponse>;

public sealed record GetNewPrivateChatsResponse : CommonResponse
{
    public List<PrivateChatBundle> PrivateChatBundles { get; set; } = [];
    public long LatestCheckedPrivateChatReadId { get; set; }
}

public sealed record CheckClanChat(long RecentChatId, Regions Region) : CommonRequest<CheckClanChatResponse>;

public sealed record CheckClanChatResponse : CommonResponse;

public sealed record CheckPrivateChat(string ReceiverNickname, long ReadChatId) : CommonRequest<CheckPrivateChatResponse>;

public sealed record CheckPrivateChatResponse : CommonResponse
{
    public string ReceiverNickname { get; set; } = "";
}

public sealed record ExitPrivateChat(string ReceiverNickname, long ExitedChatId) : CommonRequest<ExitPrivateChatResponse>;

public sealed record ExitPrivateChatResponse : CommonResponse
{
    public string ReceiverNickname { get; set; } = "";
}
