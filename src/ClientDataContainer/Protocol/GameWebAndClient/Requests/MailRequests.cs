namespace Protocol.GameWebAndClient;

public sealed record PostList : CommonRequest<PostListResponse>;

public sealed record PostListResponse : CommonResponse
{
    public List<PostData> PostDatas { get; set; } = [];
}

public enum ReceivePostFailReason { Success, NotFound, TimeExpired }

public sealed record ReceivePost(long PostId) : CommonRequest<ReceivePostResponse>;

/// <summary>Only the goods that <see cref="PostType"/> names are taken from <see cref="Rewards"/>.</summary>
public sealed record ReceivePostResponse : CommonResponse
{
    public SystemEnums.ItemType PostType { get; set; }
    public Rewards Rewards { get; set; } = new();
    public ReceivePostFailReason FailReasonCode { get; set; }
}

public sealed record ReceivePosts(List<long> PostIds) : CommonRequest<ReceivePostsResponse>;

/// <summary>One entry per mail taken.</summary>
public sealed record ReceivePostsResponse : CommonResponse
{
    public List<Rewards> Rewards { get; set; } = [];
    public ReceivePostFailReason FailReasonCode { get; set; }
}

/// <summary>Answered with the mails that are left.</summary>
public sealed record DeletePost(long PostId) : CommonRequest<PostListResponse>;

/// <param name="LanguageType">The language in which the mail is written.</param>
public sealed record RequestEventReward(LanguageType LanguageType) : CommonRequest<RequestEventRewardResponse>;

public sealed record RequestEventRewardResponse : CommonResponse
{
    public List<EventRewardNotifier> EventRewardNotifiers { get; set; } = [];
}
