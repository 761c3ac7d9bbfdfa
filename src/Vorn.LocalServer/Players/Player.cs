using System.Text.Json.Serialization;
using Protocol.GameWebAndClient;

namespace Vorn.LocalServer.Players;

/// <summary>
/// Everything the server keeps of one player. It is stored as one JSON text, so the names here are a file format:
/// new ones are welcome, renamed ones lose data.
/// </summary>
internal sealed class Player
{
    private const int MaxPasswords = 5;

    public required string AccountName { get; init; }

    /// <summary>Names the account to the support and begins every restore code. No secret.</summary>
    public required string AccountCode { get; init; }

    public required string Nickname { get; set; }

    public bool NicknameChanged { get; set; }
    public AccountAdminLevel AdminLevel { get; set; }
    public LanguageType Language { get; set; } = LanguageType.English;

    /// <summary>One for each device that recovered the account; the oldest falls out.</summary>
    public List<Secret> Passwords { get; set; } = [];

    public Secret? RestoreCode { get; set; }
    public Secret? ChatToken { get; set; }
    public Secret? MatchToken { get; set; }
    public Secret? GameToken { get; set; }

    public UserData Resources { get; set; } = new();
    public List<CharacterUpgradedData> Heroes { get; set; } = [];

    /// <summary>0 until it is chosen.</summary>
    public int FirstHeroId { get; set; }

    public List<DeckInfo> Decks { get; set; } = [];
    public int DeckIndex { get; set; }
    public List<StageStars> Stages { get; set; } = [];

    public List<Mail> Mails { get; set; } = [];
    public long LastMailId { get; set; }

    /// <summary>The day to which quests, offers and chances belong.</summary>
    public DateOnly Day { get; set; }

    /// <summary>In order. A clock that is turned back and forth brings none of them again.</summary>
    public List<DateOnly> DaysBegun { get; set; } = [];

    public List<AchievementData> Quests { get; set; } = [];
    public List<DailyGoodData> DailyGoods { get; set; } = [];
    public int AdvertisementsLeft { get; set; }
    public DateTimeOffset NextAdvertisement { get; set; }

    public DateTimeOffset PremiumUntil { get; set; }

    /// <summary>Offers that can be bought only once.</summary>
    public List<int> OneTimeGoods { get; set; } = [];

    public Dictionary<BattlePassTypeForTrophyReward, List<TrophyRewardedInfo>> TakenTrophyRewards { get; set; } = [];
    public HashSet<BattlePassTypeForTrophyReward> MarkedRoads { get; set; } = [];

    /// <summary>Where the player's clan stands in its dungeon; 0 without a clan.</summary>
    public int ClanDungeonFloor { get; set; }

    /// <summary>The latest first.</summary>
    public List<RecentGame> RecentGames { get; set; } = [];

    /// <summary>As it was read, to write only what has changed.</summary>
    [JsonIgnore]
    internal byte[] Stored { get; set; } = [];

    public CharacterUpgradedData? FindHero(int templateId) => Heroes.Find(hero => hero.TemplateId == templateId);

    public bool HasPassword(string? password) => Passwords.Exists(known => known.Matches(password));

    public string MakePassword()
    {
        Passwords.Add(Secret.Make(out var password));
        if (Passwords.Count > MaxPasswords)
            Passwords.RemoveAt(0);
        return password;
    }

    /// <summary>New ones for the three servers with connections; the old ones are good for nothing any more.</summary>
    public (string Chat, string Match, string Game) MakeTokens()
    {
        ChatToken = Secret.Make(out var chat);
        MatchToken = Secret.Make(out var match);
        GameToken = Secret.Make(out var game);
        return (chat, match, game);
    }
}
