/*
 * Covers a clan's life from founding to deletion: joining, looking clans up, managing members and
 * settings, and buying clan goods. There are two ways in. CreateClanJoin files an application,
 * which LoadClanJoins lists and AcceptClanJoin or DeclineClanJoin settles by the applicant's
 * nickname; AutoJoinClan gives membership at once. Requests that only change a setting or a
 * member's standing get answers with no fields of their own, so the client has to update its own
 * copy or load it again.
 */
namespace Protocol.GameWebAndClient;

/// <summary>
/// The numbers follow from the order, Ok = 0 to Max = 3, so a value inserted in the middle shifts
/// those after it.
/// </summary>
public enum CreateClanResult { Ok, FailedToBannedName, DuplicatedName, Max }

public sealed record CreateClan(string ClanName, Regions Region) : CommonRequest<CreateClanResponse>;

/// <summary><see cref="CreateClanResult"/> is filled in refusals too.</summary>
public sealed record CreateClanResponse : CommonResponse
{
    public CreateClanResult CreateClanResult { get; set; }
    /// <summary>
    /// Never null by default, so a null test can't reveal a refusal; CreateClanResult has to be
    /// read.
    /// </summary>
    public ClanData CreatedClanData { get; set; } = new();
    public ClanMemberInfo CreatedClanMemberInfo { get; set; } = new();
}

public sealed record CreateClanJoin(string ClanName) : CommonRequest<CreateClanJoinResponse>;

/// <summary>
/// Returns the application, not a membership: no ClanMemberInfo exists for the applicant until it
/// is accepted.
/// </summary>
public sealed record CreateClanJoinResponse : CommonResponse
{
    public ClanJoin CreatedClanJoin { get; set; } = new();
}

/// <summary>
/// Refusals are negative and success is 0. CreateChatResult has success at 1 and a refusal at 0, so
/// one numeric test can't serve both enums.
/// </summary>
public enum AutoJoinClanResult { Success = 0, ClanMemberIsFull = -1, ClanChangedToAutoJoin = -2 }

/// <summary>Joins a clan that takes everybody.</summary>
public sealed record AutoJoinClan(string ClanName) : CommonRequest<AutoJoinClanResponse>;

/// <summary><see cref="Result"/> is filled in refusals too.</summary>
public sealed record AutoJoinClanResponse : CommonResponse
{
    public ClanData JoinedClanData { get; set; } = new();
    public ClanMemberInfo MyClanMemberInfo { get; set; } = new();
    public AutoJoinClanResult Result { get; set; }
}

/// <summary>
/// Names the applicant alone; the clan is not part of the request.
/// </summary>
public sealed record AcceptClanJoin(string JoinNickname) : CommonRequest<AcceptClanJoinResponse>;

public sealed record AcceptClanJoinResponse : CommonResponse
{
    public ClanMemberInfo AcceptedClanMemberInfo { get; set; } = new();
}

public sealed record DeclineClanJoin(string JoinNickname) : CommonRequest<DeclineClanJoinResponse>;

public sealed record DeclineClanJoinResponse : CommonResponse;

public sealed record LoadClanJoins(string ClanName) : CommonRequest<LoadClanJoinsResponse>;

public sealed record LoadClanJoinsResponse : CommonResponse
{
    /// <summary>
    /// Each application comes with its applicant's details, so the list can be shown without a
    /// further request per nickname.
    /// </summary>
    public List<(ClanMemberInfo Applicant, ClanJoin Join)> ClanJoins { get; set; } = [];
}

/// <summary>The player's own open applications.</summary>
public sealed record LoadMyClanJoins : CommonRequest<LoadMyClanJoinsResponse>;

public sealed record LoadMyClanJoinsResponse : CommonResponse
{
    public List<ClanJoin> ClanJoins { get; set; } = [];
}

public sealed record GetRandomClanInfos : CommonRequest<GetRandomClanInfosResponse>;

public sealed record GetRandomClanInfosResponse : CommonResponse
{
    /// <summary>
    /// Gives only the number of members, where LoadClanInfosOfSpecificName returns the member lists
    /// themselves.
    /// </summary>
    public List<(string LeaderNickname, int MemberCount, ClanData Clan)> RandomClanDatas { get; set; } = [];
}

public sealed record LoadClanInfosOfSpecificName(string SpecificClanName) : CommonRequest<LoadClanInfosOfSpecificNameResponse>;

public sealed record LoadClanInfosOfSpecificNameResponse : CommonResponse
{
    public List<(List<ClanMemberInfo> Members, ClanData Clan)> ClanDatas { get; set; } = [];
}

public sealed record LoadClanInfo(string ClanName) : CommonRequest<LoadClanInfoResponse>;

public sealed record LoadClanInfoResponse : CommonResponse
{
    /// <summary>
    /// The initializer fills both halves, as a default tuple would hold two nulls. Tuples are value
    /// types, so replace this one as a whole: assigning to ClanData.Members through the property
    /// doesn't compile.
    /// </summary>
    public (List<ClanMemberInfo> Members, ClanData Clan) ClanData { get; set; } = ([], new());
}

public sealed record LoadClanMembers(string ClanName) : CommonRequest<LoadClanMembersResponse>;

public sealed record LoadClanMembersResponse : CommonResponse
{
    public List<ClanMemberInfo> ClanMembers { get; set; } = [];
}

public sealed record LoadClanMemberInfo(string Nickname) : CommonRequest<LoadClanMemberInfoResponse>;

public sealed record LoadClanMemberInfoResponse : CommonResponse
{
    public ClanMemberInfo ClanMemberUserData { get; set; } = new();
}

/// <summary>
/// Takes no nickname because it concerns the sender; LoadClanMemberInfo is the one for a named
/// player.
/// </summary>
public sealed record GetMyClanMemberInfo : CommonRequest<GetMyClanMemberInfoResponse>;

public sealed record GetMyClanMemberInfoResponse : CommonResponse
{
    public ClanMemberInfo MyClanMemberInfo { get; set; } = new();
}

public sealed record ChangeClanClass(string MemberToChangeClass, ClanClass ClassToChange) : CommonRequest<ChangeClanClassResponse>;

public sealed record ChangeClanClassResponse : CommonResponse;

public sealed record ChangeClanMaster(string MemberToBeMaster) : CommonRequest<ChangeClanMasterResponse>;

public sealed record ChangeClanMasterResponse : CommonResponse;

public sealed record ExileClanMember(string ExileNickname) : CommonRequest<ExileClanMemberResponse>;

public sealed record ExileClanMemberResponse : CommonResponse;

public sealed record WithdrawClan : CommonRequest<WithdrawClanResponse>;

public sealed record WithdrawClanResponse : CommonResponse;

public sealed record DeleteClan(string ClanName) : CommonRequest<DeleteClanResponse>;

public sealed record DeleteClanResponse : CommonResponse;

/// <summary>
/// AutoJoin is the state wanted, not a toggle, so sending the same request twice asks for the same
/// thing.
/// </summary>
public sealed record UpdateClanAutoJoin(string ClanName, bool AutoJoin) : CommonRequest<UpdateClanAutoJoinResponse>;

public sealed record UpdateClanAutoJoinResponse : CommonResponse;

public sealed record UpdateClanInformation(string ClanName, string Introduction) : CommonRequest<UpdateClanInformationResponse>;

public sealed record UpdateClanInformationResponse : CommonResponse;

public sealed record UpdateClanMarkIndex(string ClanName, int MarkIndex) : CommonRequest<UpdateClanMarkIndexResponse>;

public sealed record UpdateClanMarkIndexResponse : CommonResponse;

/// <summary>
/// Only the goods' id is sent, neither price nor quantity, so the client learns the outcome from
/// the balances and Rewards in the answer.
/// </summary>
public sealed record PurchaseClanGoods(int TemplateId) : CommonRequest<PurchaseClanGoodsResponse>;

/// <summary>The three balances are new totals.</summary>
public sealed record PurchaseClanGoodsResponse : CommonResponse
{
    public int UpdatedCash { get; set; }
    public int UpdatedGold { get; set; }
    public int UpdatedClanPoint { get; set; }
    public Rewards Rewards { get; set; } = new();
    /// <summary>
    /// Time remaining, not a point in time: 90000 means 25 hours from the answer, and the client
    /// has to count down from there itself.
    /// </summary>
    public int LeftSecondsToNextWeekReset { get; set; }
    public int LeftSecondsToNextMonthReset { get; set; }
}
