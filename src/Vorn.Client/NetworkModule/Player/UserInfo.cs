using System.Globalization;
using ClientDataContainer;
using MorvelCore.Accounts;
using MorvelUtils.Framework;
using Protocol.GameWebAndClient;
using Vorn.Client.UI;

namespace Vorn.Client.Network.Player;

/// <summary>
/// The player as the client knows them: filled by the login, then kept up to date in place by the features of the lobby
/// after their own requests. Lives on the main thread.
/// </summary>
public sealed partial class UserInfo : Singleton<UserInfo>
{
    private readonly IClientShell shell;
    private AccountLevel accountLevel;
    private bool isLogin;
    private Countdown premium;

    public UserInfo()
        : this(new ClientShell())
    {
    }

    public UserInfo(IClientShell shell) => this.shell = shell;

    private AccountFile<ClientUserData> File => new(shell.DataFolder, "UserData.dat");

    public UserData UserResourceData { get; set; } = new();
    public ClanData? ClanData { get; set; }
    public ClanMemberInfo? ClanMemberInfo { get; set; }
    public List<ClanGoodsPurchasedInfo> ClanGoodsPurchasedInfos { get; set; } = [];
    public List<PostData> UserPostData { get; set; } = [];
    public List<AchievementData> UserQuestData { get; set; } = [];

    /// <inheritdoc cref="LoginResponse.QuestDay"/>
    public int QuestDay { get; private set; }

    /// <summary>The daily goods of the shop.</summary>
    public List<DailyGoodData> ProductData { get; set; } = [];

    /// <summary>Deck pages without their empty slots.</summary>
    public List<DeckInfo> DeckInfos { get; } = [];

    public List<EventData> EventData { get; set; } = [];
    public List<TrophyRewardUpdated> TrophyRewardUpdateds { get; set; } = [];

    /// <summary>Of the chat server.</summary>
    public string OneTimeToken { get; private set; } = "";

    public string MatchServerOneTimeToken { get; private set; } = "";
    public string GameServerOneTimeToken { get; private set; } = "";
    public string MatchServerAddress { get; set; } = "";

    /// <summary>Null while no server has been found for the match of the day.</summary>
    public string? TournamentGameServerAddress { get; set; }

    public ClanRankingWarSeasonInfo ClanRankingWarSeasonInfo { get; set; } = new();
    public int LeftSecondsToArenaSeasonEnd { get; set; }
    public int LeftSecondsToLabyrinthSeasonEnd { get; set; }
    public List<CharacterUpgradedData> CharacterUpgradedDatas { get; set; } = [];
    public List<LimitedGoods> LimitedGoods { get; set; } = [];

    /// <summary>The game that the player has left running, if any.</summary>
    public GameToReconnectInfo? GameToReconnectInfo { get; set; }

    public int DeckIndex { get; set; }

    /// <summary>Who fights: the heroes on the chosen page, the leader first. -1 is an empty place.</summary>
    public IReadOnlyList<int> Deck => DeckInfos.ElementAtOrDefault(DeckIndex)?.Characters ?? [];

    public AccountAdminLevel AccountAdminLevel { get; set; }

    /// <summary>The first change of the nickname was free.</summary>
    public bool NicknameChanged { get; set; }

    public TournamentInfo? TournamentInfo { get; set; }
    public TournamentMatch? TournamentMatch { get; set; }

    /// <summary>Null as long as the servers count nobody.</summary>
    public TournamentUserRecord? TournamentUserRecord { get; set; }

    public PreviousTournamentInfo? PreviousTournamentInfo { get; set; }
    public List<StageStars> StageStars { get; set; } = [];
    public int TournamentParticipatedCount { get; set; }
    public int TournamentCurrentPoint { get; set; }

    /// <summary>0 until the player has chosen a first hero.</summary>
    public int FirstHeroId { get; set; }

    public int TournamentBestRank { get; set; }
    public ChatServerInfo ChatServerInfo { get; set; } = new("", 0, "");

    /// <summary>Template ids of the goods that are sold only once, with how often they were bought.</summary>
    public List<(int TemplateId, int Count)> OneTimeLimitedGoodsPurchasedInfo { get; set; } = [];

    public int Level => accountLevel.Level;

    /// <summary>Of the monthly subscription. Runs down by itself; 0 without one.</summary>
    public int LeftPremiumSeconds
    {
        get => premium.Seconds;
        set => premium.Seconds = value;
    }

    /// <summary>A name for a new guest account. No other device and no other moment gives the same.</summary>
    public string GetGuestAccount() => shell.DeviceId + TimeControl.Clock.GetLocalNow().ToString("yyyyMMddHHmmssfff", CultureInfo.InvariantCulture);

    public static string GetMail(string accountName) => $"{accountName}@{ClientUserData.MailDomain}";

    public bool IsLogin() => isLogin;

    public void SetLogin(bool isLogin) => this.isLogin = isLogin;

    public void SetTokens(string chatToken, string matchToken, string gameToken)
    {
        OneTimeToken = chatToken;
        MatchServerOneTimeToken = matchToken;
        GameServerOneTimeToken = gameToken;
    }

    /// <summary>The game has been entered again or given up.</summary>
    public void RemoveGameToReconnectionInfo() => GameToReconnectInfo = null;

    public void AddCharacterUpgradedData(CharacterUpgradedData hero) => CharacterUpgradedDatas.Add(hero);

    /// <summary>The hero goes to the end of the list in any case.</summary>
    public void AddOrUpdateCharacterUpgradedData(CharacterUpgradedData hero)
    {
        if (GetCharacterUpgradedData(hero.TemplateId) is { } old)
            CharacterUpgradedDatas.Remove(old);
        CharacterUpgradedDatas.Add(hero);
    }

    public CharacterUpgradedData? GetCharacterUpgradedData(int templateId) => CharacterUpgradedDatas.Find(hero => hero.TemplateId == templateId);

    /// <summary>-1 without a hero or a skin.</summary>
    public int GetCharacterEquipSkinId(int templateId) => SkinControl.GetEquippedSkin(GetCharacterUpgradedData(templateId));

    public void SetDeckInfo(List<DeckInfo> deckInfos)
    {
        var pages = deckInfos.ConvertAll(WithoutEmptySlots);
        DeckInfos.Clear();
        DeckInfos.AddRange(pages);
    }

    /// <summary>The servers put new heroes on it by themselves.</summary>
    public void SetFirstDeckPage(DeckInfo page)
    {
        page = WithoutEmptySlots(page);
        if (DeckInfos.Count == 0)
            DeckInfos.Add(page);
        else
            DeckInfos[0] = page;
    }

    private static DeckInfo WithoutEmptySlots(DeckInfo page) =>
        new() { Index = page.Index, Characters = page.Characters.FindAll(static hero => hero != -1) };

    /// <summary>
    /// To be called after everything that can change the heroes. The new level counts once the player has closed its
    /// announcement.
    /// </summary>
    public void CheckLevelUp()
    {
        var current = AccountLevel.Of(CharacterUpgradedDatas);
        if (current.Level != accountLevel.Level)
            shell.ShowLevelUp(StringsHelper.GetMessage(StringsHelper.Message.Notice), accountLevel, current, () => accountLevel = current);
    }

    public int GetFirstHeroId() => FirstHeroId;

    public void SetFirstHeroId(int templateId) => FirstHeroId = templateId;

    public void UpdateArenaRecord(bool win)
    {
        if (win)
            UserResourceData.Win++;
        else
            UserResourceData.Lose++;
    }

    /// <summary>A stage never cleared has a record of its own that nobody keeps.</summary>
    public StageStars GetStageStars(int stageTemplateId)
    {
        if (StageStars.Find(stage => stage.TemplateId == stageTemplateId) is { } stars)
            return stars;

        var none = new StageStars();
        none.CreateDummyStars();
        return none;
    }

    public bool IsOneTimeLimitedGoodsPurchased(int templateId) =>
        OneTimeLimitedGoodsPurchasedInfo.Find(goods => goods.TemplateId == templateId).Count > 0;

    public void SetOneTimeLimitedGoodsPurchased(int templateId)
    {
        var index = OneTimeLimitedGoodsPurchasedInfo.FindIndex(goods => goods.TemplateId == templateId);
        if (index >= 0)
            OneTimeLimitedGoodsPurchasedInfo.RemoveAt(index);
        OneTimeLimitedGoodsPurchasedInfo.Add((templateId, 1));
    }

    public bool IsPremiumUser() => LeftPremiumSeconds > 0;

    public void IncreaseTournamentParticipatedCount() => TournamentParticipatedCount++;
}

public sealed record ChatServerInfo(string ChatServerAddress, int Channel, string OneTimeToken);
