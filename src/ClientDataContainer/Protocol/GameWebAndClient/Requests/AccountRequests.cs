/*
 * Carries the account traffic between client and server: creating an account, finding or linking
 * one through Google, Facebook or Apple, restoring it by code, and renaming it. Each request names
 * the type of its answer as a type argument, so the two change as a pair. Creation and provider
 * lookup build on WebRecord with IWebRequest, the rest on CommonRequest. Restoring takes two
 * steps: RequestRestoreCode yields the code that RequestAccountByRestoreCode later hands back.
 * Where an answer has its own outcome enum, 1 is success, 0 an invalid request, and negatives are
 * the specific failures.
 */
namespace Protocol.GameWebAndClient;

/// <summary>
/// Zero is InvalidRequest, so an answer whose Result was not set reads as a failure. The numbers
/// hold for this enum alone: DBError is -5 here, -2 in the Connect results and -3 in
/// ChangeNicknameResult, so compare by name and do not cast one enum to another.
/// </summary>
public enum CreateAccountResult
{
    Success = 1,
    InvalidRequest = 0,
    DuplicatedAccount = -1,
    DuplicatedNickname = -2,
    AlreadyAssociatedGoogleAccount = -3,
    AlreadyAssociatedFacebookAccount = -4,
    DBError = -5,
    BannedNickname = -6,
    /// <summary>
    /// The provider conflicts are -3, -4 and -7, not one run: a range test would either miss this
    /// one or take in -5 and -6.
    /// </summary>
    AlreadyAssociatedAppleAccount = -7,
    DuplicatedAccountCode = -8,
    DuplicatedRestoreCode = -9,
}

public sealed record CreateAccount(string AccountName, string Nickname, string Email, DeviceType DeviceType, string DeviceId)
    : WebRecord, IWebRequest<CreateAccountResponse>;

/// <summary>A guest account whose nickname the server chooses.</summary>
public sealed record CreateAccountRandomNickname(string AccountName, string Email, DeviceType DeviceType, string DeviceId)
    : WebRecord, IWebRequest<CreateAccountRandomNicknameResponse>;

/// <summary>
/// Wraps the plain request instead of repeating its fields, so a field added to CreateAccount
/// reaches the provider variants too.
/// </summary>
public sealed record CreateAccountWithGoogleAccount(CreateAccount CreateAccount, string GoogleUid, string GoogleToken)
    : WebRecord, IWebRequest<CreateAccountWithGoogleAccountResponse>;

public sealed record CreateAccountWithFacebookAccount(CreateAccount CreateAccount, string FacebookUid, string FacebookToken)
    : WebRecord, IWebRequest<CreateAccountWithFacebookAccountResponse>;

public sealed record CreateAccountWithAppleAccount(CreateAccount CreateAccount, string AppleId, string AppleToken)
    : WebRecord, IWebRequest<CreateAccountWithAppleAccountResponse>;

/// <summary>The server makes the password; the client keeps it and proves the account with it from then on.</summary>
public record CreateAccountResponse : WebRecord
{
    public CreateAccountResult Result { get; set; }
    public string Password { get; set; } = "";
    /// <summary>
    /// The tuple names exist only for the compiler. At run time the elements are Item1 and Item2,
    /// so their order is part of the contract.
    /// </summary>
    public List<(Regions Region, string Address)> AllMatchServers { get; set; } = [];
}

public sealed record CreateAccountRandomNicknameResponse : CreateAccountResponse
{
    /// <summary>
    /// Sent back because the request for a random nickname has none in it.
    /// </summary>
    public string Nickname { get; set; } = "";
}

public sealed record CreateAccountWithGoogleAccountResponse : CreateAccountResponse;

public sealed record CreateAccountWithFacebookAccountResponse : CreateAccountResponse;

public sealed record CreateAccountWithAppleAccountResponse : CreateAccountResponse;

public enum GetGameAccountFromGoogleAccountResponseCode { Success = 1, InvalidRequest = 0, NoAccount = -1 }

public enum GetGameAccountFromFacebookAccountResponseCode { Success = 1, InvalidRequest = 0, NoAccount = -1 }

public enum GetGameAccountFromAppleAccountResponseCode { Success = 1, InvalidRequest = 0, NoAccount = -1 }

public sealed record GetGameAccountFromGoogleAccount(string GoogleId, string GoogleToken)
    : WebRecord, IWebRequest<GetGameAccountFromGoogleAccountResponse>;

public sealed record GetGameAccountFromFacebookAccount(string FacebookId, string FacebookToken)
    : WebRecord, IWebRequest<GetGameAccountFromFacebookAccountResponse>;

public sealed record GetGameAccountFromAppleAccount(string AppleId, string AppleToken)
    : WebRecord, IWebRequest<GetGameAccountFromAppleAccountResponse>;

public sealed record GetGameAccountFromGoogleAccountResponse : CommonResponse
{
    public GetGameAccountFromGoogleAccountResponseCode ResponseCode { get; set; }
    /// <summary>
    /// Starts as an empty object, not null, so a null test cannot tell NoAccount from Success;
    /// ResponseCode does.
    /// </summary>
    public AuthInfo AuthInfo { get; set; } = new();
    public string Nickname { get; set; } = "";
}

public sealed record GetGameAccountFromFacebookAccountResponse : CommonResponse
{
    public GetGameAccountFromFacebookAccountResponseCode ResponseCode { get; set; }
    public AuthInfo AuthInfo { get; set; } = new();
    public string Nickname { get; set; } = "";
}

public sealed record GetGameAccountFromAppleAccountResponse : CommonResponse
{
    public GetGameAccountFromAppleAccountResponseCode ResponseCode { get; set; }
    public AuthInfo AuthInfo { get; set; } = new();
    public string Nickname { get; set; } = "";
}

public enum CreateGoogleAccountResult { Success = 1, InvalidRequest = 0, DuplicatedAccount = -1, DBError = -2 }

public enum CreateFacebookAccountResult { Success = 1, InvalidRequest = 0, DuplicatedAccount = -1, DBError = -2 }

public enum CreateAppleAccountResult { Success = 1, InvalidRequest = 0, DuplicatedAccount = -1, DBError = -2 }

public sealed record ConnectGoogleAccount(string GoogleId, string Email, string GoogleToken) : CommonRequest<ConnectGoogleAccountResponse>;

public sealed record ConnectFacebookAccount(string FacebookId, string Email, string FacebookToken) : CommonRequest<ConnectFacebookAccountResponse>;

/// <summary>
/// Has no Email, unlike the Google and Facebook requests, so code shared by the three cannot count
/// on one.
/// </summary>
public sealed record ConnectAppleAccount(string AppleId, string AppleToken) : CommonRequest<ConnectAppleAccountResponse>;

public sealed record ConnectGoogleAccountResponse : CommonResponse
{
    public CreateGoogleAccountResult Result { get; set; }
}

public sealed record ConnectFacebookAccountResponse : CommonResponse
{
    public CreateFacebookAccountResult Result { get; set; }
}

public sealed record ConnectAppleAccountResponse : CommonResponse
{
    public CreateAppleAccountResult Result { get; set; }
}

public sealed record RequestRestoreCode : CommonRequest<RequestRestoreCodeResponse>;

public sealed record RequestRestoreCodeResponse : CommonResponse
{
    public string RestoreCode { get; set; } = "";
}

public sealed record RequestAccountByRestoreCode(string RestoreCode) : CommonRequest<RequestAccountByRestoreCodeResponse>;

/// <summary>
/// Returns the same pair as the provider lookups, but without a response code of its own.
/// </summary>
public sealed record RequestAccountByRestoreCodeResponse : CommonResponse
{
    public AuthInfo AuthInfo { get; set; } = new();
    public string Nickname { get; set; } = "";
}

/// <summary>The account code names the account to the support; it opens nothing.</summary>
public sealed record RequestAccountCode : CommonRequest<RequestAccountCodeResponse>;

public sealed record RequestAccountCodeResponse : CommonResponse
{
    public string AccountCode { get; set; } = "";
}

public enum ChangeNicknameResult { Success = 1, InvalidRequest = 0, DuplicatedNickname = -1, BannedNickname = -2, DBError = -3, NoGem = -4 }

/// <summary>
/// Carries only the wanted name. The limits and the price are kept elsewhere: NameRules,
/// Consts.MaxNicknameLength and Consts.ChangeNicknameGem.
/// </summary>
public sealed record ChangeNickname(string NicknameToChange) : CommonRequest<ChangeNicknameResponse>;

public sealed record ChangeNicknameResponse : CommonResponse
{
    public string UpdatedNickname { get; set; } = "";
    /// <summary>
    /// Reads 0 when left unset, just like an empty balance, so look at Result before taking it
    /// over.
    /// </summary>
    public int UpdatedCash { get; set; }
    public ChangeNicknameResult Result { get; set; }
}

public sealed record CheckUserExists(string UserNickname) : CommonRequest<CheckUserExistsResponse>;

/// <summary>
/// Adds no member, so the answer to the question lies in what CommonResponse provides.
/// </summary>
public sealed record CheckUserExistsResponse : CommonResponse;
