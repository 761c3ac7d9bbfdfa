/*
 * Pairs each testing grant with the answer it brings back: the type argument of CommonRequest ties
 * a request to its response type. Requests take their values through the constructor, while
 * answers have settable properties that start at defaults and are filled in afterwards. Deleting
 * an account stands apart, built on WebRecord and IWebRequest instead of the common bases.
 */
namespace Protocol.GameWebAndClient;

// Grants for testing. The server answers them only to accounts whose level allows it.

public sealed record CreateCashByAdmin(int Cash) : CommonRequest<CreateCashByAdminResponse>;

public sealed record CreateCashByAdminResponse : CommonResponse
{
    public int Cash { get; set; }
}

public sealed record CreateGoldByAdmin(int Gold) : CommonRequest<CreateGoldByAdminResponse>;

public sealed record CreateGoldByAdminResponse : CommonResponse
{
    public int Gold { get; set; }
}

public sealed record CreatePveCardByAdmin(int Diff) : CommonRequest<CreatePveCardByAdminResponse>;

public sealed record CreatePveCardByAdminResponse : CommonResponse
{
    public int UpdatedPveCard { get; set; }
}

public sealed record ModifyTrophyPointByAdmin(int Inc) : CommonRequest<ModifyTrophyPointByAdminResponse>;

public sealed record ModifyTrophyPointByAdminResponse : CommonResponse
{
    public int TrophyPoint { get; set; }
}

public sealed record UpsertCharacterPieceByAdmin(int TemplateId, int Piece) : CommonRequest<UpsertCharacterPieceByAdminResponse>;

public sealed record UpsertCharacterPieceByAdminResponse : CommonResponse
{
    public CharacterUpgradedData CharacterUpgradedData { get; set; } = new();
    /// <summary>
    /// Null is a legal value here, whereas CharacterUpgradedData starts as an empty object, so
    /// check this one before using it.
    /// </summary>
    public DeckInfo? UpdatedDeckInfo { get; set; }
}

public sealed record AcquireAdditionalSkillByAdmin(int CharacterTemplateId, int SkillId) : CommonRequest<AcquireAdditionalSkillByAdminResponse>;

public sealed record AcquireAdditionalSkillByAdminResponse : CommonResponse
{
    public CharacterUpgradedData CharacterUpgradedData { get; set; } = new();
    public DeckInfo? UpdatedDeckInfo { get; set; }
}

/// <summary>
/// The answer type is InsertCharacterResponse, without the Admin suffix, so a search by the usual
/// name pair misses it.
/// </summary>
public sealed record InsertCharacterAdmin(int TemplateId) : CommonRequest<InsertCharacterResponse>;

public sealed record InsertCharacterResponse : CommonResponse
{
    public CharacterData CharacterData { get; set; } = new();
}

public sealed record CreateLimitedGoodsByAdmin(int TemplateId, int PurchasableCount, long BeginTime, long EndTime)
    : CommonRequest<CreateLimitedGoodsByAdminResponse>;

public sealed record CreateLimitedGoodsByAdminResponse : CommonResponse
{
    public long LimitedGoodsId { get; set; }
}

/// <summary>
/// SenderName and Content are neighbouring strings: swapped arguments still compile, so name them
/// at the call.
/// </summary>
public sealed record CreatePostByAdmin(SystemEnums.ItemType PostType, int Amount, string SenderName, string Content, int TemplateId)
    : CommonRequest<CreatePostByAdminResponse>;

public sealed record CreatePostByAdminResponse : CommonResponse
{
    public PostData PostData { get; set; } = new();
}

public sealed record DeleteAccountByAdmin(string AccountName, string Nickname) : WebRecord, IWebRequest<DeleteAccountResponse>;

public sealed record DeleteAccountResponse : WebRecord
{
    /// <summary>
    /// Carried here because this answer derives from WebRecord directly and gets nothing from
    /// CommonResponse.
    /// </summary>
    public bool Ok { get; set; }
}
