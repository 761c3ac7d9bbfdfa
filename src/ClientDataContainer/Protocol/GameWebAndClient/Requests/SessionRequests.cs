/*
 * Opens a session between the client and the web server and keeps it usable: the client asks where
 * the downloadable files are, logs in, and gets the player's state in one answer. A request names
 * its answer as a type parameter, and its own type name is its path on the server, so renaming one
 * changes the address that is called. The tokens of the login can later be renewed through
 * RecreateTokens, or one of them tested through CheckTokenValid, without loading that state again.
 * The last two requests report the player's region and Firebase token.
 */
namespace Protocol.GameWebAndClient;

/// <summary>
/// Derives from WebRecord alone, so it carries neither AuthInfo nor AppVersion and can be sent
/// before a login. Its answer likewise has no Ok or FailReason to look at.
/// </summary>
public sealed record RequestCDNAddress : WebRecord, IWebRequest<ResponseCDNAddress>;

/// <summary>Only the first address is used; file paths are appended to it as it stands.</summary>
public sealed record ResponseCDNAddress : WebRecord
{
    /// <summary>
    /// Starts empty, so whoever takes the first entry has to allow for there being none.
    /// </summary>
    public List<string> CDNAddress { get; set; } = [];
}

/// <summary>
/// Only the channel is given here; the player is known by the inherited AuthInfo, which is filled
/// in when the request is sent.
/// </summary>
public sealed record Login(int Channel) : CommonRequest<LoginResponse>;

/// <summary>The whole state of the player.</summary>
public sealed record LoginResponse : CommonResponse
{
    public int BigVersion { get; set; }
    public int MiddleVersion { get; set; }
    public int SmallVersion { get; set; }
    public string Nickname { get; set; } = "";
    public UserData UserData { get; set; } = new();
    public List<CharacterUpgradedData> CharacterUpgradedDatas { get; set; } = [];

    /// <summary>Server addresses are numbers in text form, not host names.</summary>
    public string ChatServerAddress { get; set; } = "";

    public string MatchServerAddress { get; set; } = "";

    /// <summary>Of the chat server; the other two servers have tokens of their own.</summary>
    public string OneTimeToken { get; set; } = "";

    /// <summary>
    /// Null when the server names none, whereas the chat and match addresses start as empty text;
    /// the two cases need different checks.
    /// </summary>
    public string? TournamentGameServerAddress { get; set; }
    public string MatchServerOneTimeToken { get; set; } = "";
    public string GameServerOneTimeToken { get; set; } = "";
    public int Channel { get; set; }
    public List<EventData> EventDatas { get; set; } = [];
    public List<DeckInfo> DeckInfos { get; set; } = [];
    public List<PostData> PostDatas { get; set; } = [];
    /// <summary>
    /// A later grant of premium time brings a new value in Rewards.UpdatedPremiumLeftSeconds, which
    /// replaces this one and must not be added to it.
    /// </summary>
    public int LeftPremiumSeconds { get; set; }
    public GameToReconnectInfo? GameToReconnectInfo { get; set; }
    public int DeckIndex { get; set; }
    public List<DailyGoodData> DailyGoodDatas { get; set; } = [];
    public List<AchievementData> DailyAchievementDatas { get; set; } = [];

    /// <summary>The number of the day, by the servers' clock, to which the quests belong.</summary>
    public int QuestDay { get; set; }

    /// <summary>
    /// A remaining time rather than a point in time: it is right only at the moment of the answer,
    /// so the reader has to count down from there.
    /// </summary>
    public int LeftSecondsToNextDayReset { get; set; }
    public int LeftSecondsToNextWeekReset { get; set; }
    public int LeftSecondsToNextMonthReset { get; set; }
    public GameMode DungeonOfToday { get; set; }
    /// <summary>
    /// Normal is the zero value, so an answer that leaves this out grants no special rights.
    /// </summary>
    public AccountAdminLevel AdminLevel { get; set; }
    public List<TrophyRewardUpdated> TrophyRewardUpdateds { get; set; } = [];
    public List<ClanChat> ClanChats { get; set; } = [];
    public List<PrivateChatBundle> PrivateChats { get; set; } = [];
    /// <summary>
    /// Null unless the server fills it, as is ClanMemberInfo; the clan lists start empty instead
    /// and can be walked without a null check.
    /// </summary>
    public ClanData? ClanData { get; set; }
    public ClanMemberInfo? ClanMemberInfo { get; set; }
    public List<GlobalChatRestriction> GlobalChatRestrictions { get; set; } = [];
    public List<LimitedGoods> LimitedGoodses { get; set; } = [];
    public List<ClanGoodsPurchasedInfo> ClanGoodsPurchasedInfo { get; set; } = [];
    public long RecentGlobalChatId { get; set; }
    public long LatestCheckedPrivateChatId { get; set; }
    public long LatestCheckedClanChatId { get; set; }
    public bool NicknameChanged { get; set; }
    public TournamentInfo? TournamentInfo { get; set; }
    public TournamentUserRecord? TournamentUserRecord { get; set; }
    public TournamentMatch? TournamentMatch { get; set; }
    public PreviousTournamentInfo? PreviousTournamentInfo { get; set; }
    public bool NeedTodayMatchResultNotice { get; set; }
    /// <summary>
    /// False for a red win and also when nothing was set, so it means something only together with
    /// NeedTodayMatchResultNotice.
    /// </summary>
    public bool TodayMatchBlueWin { get; set; }
    public List<TournamentMatcherInfo> BlueMatchers { get; set; } = [];
    public List<TournamentMatcherInfo> RedMatchers { get; set; } = [];
    /// <summary>
    /// StageStars.GetStageProgress turns such a list into progress in the campaign: a highest
    /// TemplateId of BaseStageId + 4 gives 5, and an empty list gives 0.
    /// </summary>
    public List<StageStars> StageStars { get; set; } = [];
    public int TournamentParticipatedCount { get; set; }
    public int TournamentCurrentPoint { get; set; }

    /// <summary>0 until the player has chosen a first hero, which ends the tutorial.</summary>
    public int FirstHeroId { get; set; }

    public int TournamentBestRank { get; set; }
    /// <summary>
    /// The element names exist only at compile time. To System.Text.Json a tuple is the fields
    /// Item1 and Item2, which it skips unless fields are included or a converter handles them.
    /// </summary>
    public List<(int TemplateId, int Count)> OneTimeLimitedGoodsPurchasedInfo { get; set; } = [];
    public bool YouAreMasterNow { get; set; }
    public (int, int) SoloArenaWeeklyResult { get; set; }
    public ClanDungeonClanRecord? ClanDungeonClanWeeklyRecord { get; set; }
    public ClanDungeonUserRecord? ClanDungeonPersonalWeeklyRecord { get; set; }
    public int LeftSecondsToArenaSeasonEnd { get; set; }
    public int LeftSecondsToLabyrinthSeasonEnd { get; set; }
    public int LeftSecondsToClanDungeonSeasonEnd { get; set; }
    public ClanRankingWarSeasonInfo ClanRankingWarSeasonInfo { get; set; } = new();
    public AdvertisementInfo? AdvertisementInfo { get; set; }

    /// <summary>The player has left it before its end, and is told once how it went on.</summary>
    public LeftBattleData? LeftBattle { get; set; }

    /// <summary>A live game whose end the player hasn't read yet.</summary>
    public LeftGameData? LeftGame { get; set; }
}

/// <summary>
/// Has no parameters, since AuthInfo already says whose tokens are meant.
/// </summary>
public sealed record RecreateTokens : CommonRequest<RecreateTokensResponse>;

public sealed record RecreateTokensResponse : CommonResponse
{
    /// <summary>
    /// The three tokens bear the same names as in LoginResponse, and each takes the place of its
    /// namesake there.
    /// </summary>
    public string OneTimeToken { get; set; } = "";
    public string GameServerOneTimeToken { get; set; } = "";
    public string MatchServerOneTimeToken { get; set; } = "";
}

public sealed record CheckTokenValid(string MatchServerToken) : CommonRequest<CheckTokenValidResponse>;

/// <summary>
/// Adds nothing to the common answer, so the verdict on the token can only be read from Ok and
/// FailReason.
/// </summary>
public sealed record CheckTokenValidResponse : CommonResponse;

/// <param name="UtcOffset">In whole hours, cut toward zero.</param>
public sealed record RegisterRecommendedServerRegion(Regions Region, int UtcOffset, string TimeZone)
    : CommonRequest<RegisterRecommendedServerRegionResponse>;

public sealed record RegisterRecommendedServerRegionResponse : CommonResponse;

public sealed record UpdateFirebaseToken(string FirebaseToken, LanguageType LanguageType) : CommonRequest<UpdateFirebaseTokenResponse>;

public sealed record UpdateFirebaseTokenResponse : CommonResponse;
