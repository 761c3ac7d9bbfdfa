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

    /// <summary>Nobody sits there: one of the residents, who keep a lonely player company.</summary>
    public bool IsComputer { get; init; }

    /// <summary>Ticks of the coordinated time.</summary>
    public long LastLogin { get; set; }

    /// <summary>What the clock showed each time, right or wrong. The latest comes last.</summary>
    public List<DateTimeOffset> Visits { get; set; } = [];

    public LanguageType Language { get; set; } = LanguageType.English;

    /// <summary>One for each device that recovered the account. The one that has it open comes last; the first falls out.</summary>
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

    /// <summary>Whose mail has been sent: those of the calendar and ends of seasons.</summary>
    public List<string> PastEvents { get; set; } = [];

    /// <summary>The day to which quests, offers and chances belong.</summary>
    public DateOnly Day { get; set; }

    /// <summary>In order. A clock that is turned back and forth brings none of them again.</summary>
    public List<DateOnly> DaysBegun { get; set; } = [];

    public List<AchievementData> Quests { get; set; } = [];
    public List<DailyGoodData> DailyGoods { get; set; } = [];
    public int AdvertisementsLeft { get; set; }
    public Term AdvertisementPause { get; set; } = new();

    /// <summary>Of the premium pass. There are several when the last one seemed to be over, which may have been the clock's fault: they are good for one after the other.</summary>
    public List<Term> Passes { get; set; } = [];

    [JsonIgnore]
    internal DateTimeOffset PremiumUntil =>
        Passes.OrderBy(static pass => pass.Start).Aggregate(DateTimeOffset.MinValue, static (until, pass) => (pass.Start > until ? pass.Start : until) + pass.Length);

    /// <summary>Offers that can be bought only once.</summary>
    public List<int> OneTimeGoods { get; set; } = [];

    /// <summary>Empty without a clan.</summary>
    public string ClanName { get; set; } = "";

    public ClanClass ClanClass { get; set; } = ClanClass.Max;
    public long ClanChangedTime { get; set; }

    /// <summary>To spend. They stay with the player whatever becomes of the clan.</summary>
    public int ClanPoint { get; set; }

    public int ClanTotalPoint { get; set; }
    public List<ClanPurchase> ClanPurchases { get; set; } = [];

    /// <summary>The items of the stored decks, by their page.</summary>
    public Dictionary<int, List<PreparedHero>> PreparedHeroes { get; set; } = [];

    public BegunFight? BegunFight { get; set; }

    public LeftGame? LeftGame { get; set; }

    public int SoloArenaPoint { get; set; } = 1000;
    public List<SoloArenaMatchRecord> SoloArenaMatches { get; set; } = [];

    /// <summary>As the leaderboard has them.</summary>
    public int ArenaWins { get; set; }

    /// <summary>By the wins that each takes: when it was reported first.</summary>
    public Dictionary<int, DateTime> ArenaAchievements { get; set; } = [];

    public TournamentStanding Tournament { get; set; } = new();

    /// <summary>Somebody else has changed the player's clan, which the client learns only by another login.</summary>
    public bool NeedsLogin { get; set; }

    public DateTimeOffset LoginReminded { get; set; }
    public long ReadClanChatId { get; set; }
    public List<Conversation> Conversations { get; set; } = [];

    /// <summary>Of today, by kind.</summary>
    public Dictionary<ChatType, int> LimitedChats { get; set; } = [];

    public Dictionary<BattlePassTypeForTrophyReward, List<TrophyRewardedInfo>> TakenTrophyRewards { get; set; } = [];
    public HashSet<BattlePassTypeForTrophyReward> MarkedRoads { get; set; } = [];

    /// <summary>The points of the running week.</summary>
    public int ClanDungeonScore { get; set; }

    /// <summary>The same points by the clan in which they were earned, wherever the player is now.</summary>
    public Dictionary<string, int> ClanDungeonPoints { get; set; } = [];

    /// <summary>For another entry.</summary>
    public Term ClanDungeonWait { get; set; } = new();

    /// <summary>The latest first.</summary>
    public List<RecentGame> RecentGames { get; set; } = [];

    /// <summary>All that runs out by itself. Whatever is missing here goes wrong with the computer's clock.</summary>
    [JsonIgnore]
    internal IEnumerable<Term> Terms => [.. Passes, AdvertisementPause, ClanDungeonWait, .. Mails.Select(static mail => mail.Time)];

    /// <summary>As it was read, to write only what has changed.</summary>
    [JsonIgnore]
    internal byte[] Stored { get; set; } = [];

    /// <summary>The player's own lists, too, say by the name which of the fighters it was.</summary>
    public void Rename(string nickname)
    {
        foreach (var fighter in RecentGames.SelectMany(game => game.Battle.BlueTeamPlayers.Concat(game.Battle.RedTeamPlayers)).Where(fighter => fighter.Nickname == Nickname))
            fighter.Nickname = nickname;
        foreach (var fighter in SoloArenaMatches.SelectMany(match => (SoloArenaMatchRecordUserInfo[])[match.Winner, match.Loser]).Where(fighter => fighter.Nickname == Nickname))
            fighter.Nickname = nickname;
        Nickname = nickname;
    }

    public CharacterUpgradedData? FindHero(int templateId) => Heroes.Find(hero => hero.TemplateId == templateId);

    public bool HasPassword(string? password) => Passwords.Exists(known => known.Matches(password));

    public void OpenOn(string? password)
    {
        var device = Passwords.Find(known => known.Matches(password))!;
        Passwords.Remove(device);
        Passwords.Add(device);
    }

    public bool IsOpenOn(string? password) => Passwords[^1].Matches(password);

    public string MakePassword()
    {
        Passwords.Insert(Math.Max(0, Passwords.Count - 1), Secret.Make(out var password)); // nobody has opened it with this one yet
        if (Passwords.Count > MaxPasswords)
            Passwords.RemoveAt(0);
        return password;
    }

    /// <summary>A new one each time: like a password, it is known to its owner only. In groups, for people who type it.</summary>
    public string MakeRestoreCode()
    {
        RestoreCode = Secret.Make(out var code);
        return string.Join('-', (AccountCode + code.ToUpperInvariant()).Chunk(8).Select(static group => new string(group)));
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
