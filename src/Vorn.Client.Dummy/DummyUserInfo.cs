using ClientDataContainer;
using MorvelCore.Accounts;
using Protocol.GameWebAndClient;

namespace Vorn.Client.Dummy;

/// <summary>One bot's account and what its login and its games brought. Bots share nothing.</summary>
/// <param name="folder">Where the account can be saved: the working folder unless given.</param>
public sealed class DummyUserInfo(string folder = ".")
{
    private const string Letters = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";

    private static int currentUserIndex = -1;

    private AccountLevel accountLevel;
    private bool isLogin;

    /// <summary>Counts the bots of this process.</summary>
    public int Index { get; } = Interlocked.Increment(ref currentUserIndex);

    /// <summary>With it the bot can come back in another run.</summary>
    public ClientUserData LocalUserData { get; private set; } = new();

    public string Nickname => LocalUserData.NickName;

    public UserData UserResourceData { get; private set; } = new();

    public List<PostData> UserPostData { get; private set; } = [];

    public List<AchievementData> UserQuestData { get; private set; } = [];

    /// <summary>The daily goods of the shop.</summary>
    public List<DailyGoodData> ProductData { get; private set; } = [];

    public List<EventData> EventData { get; private set; } = [];

    /// <summary>Deck pages without their empty slots.</summary>
    public List<DeckInfo> DeckInfos { get; } = [];

    public int DeckIndex { get; private set; }

    public List<CharacterUpgradedData> CharacterUpgradedDatas { get; private set; } = [];

    /// <summary>Of the chat server.</summary>
    public string OneTimeToken { get; private set; } = "";

    public string MatchServerOneTimeToken { get; private set; } = "";

    public string GameServerOneTimeToken { get; private set; } = "";

    public string MatchServerAddress { get; private set; } = "";

    public AccountAdminLevel AccountAdminLevel { get; private set; }

    /// <summary>A game that this player left and that still runs.</summary>
    public GameToReconnectInfo? GameToReconnectInfo { get; private set; }

    public int Level => accountLevel.Level;

    private AccountFile<ClientUserData> File => new(folder, UserDataName());

    public string GetUserName() => $"{Index}번";

    /// <summary>Names that nobody else has: from the time, the process and the bot's number.</summary>
    public void ChooseNames()
    {
        LocalUserData.AccountName = $"{DateTime.Now:yyyyMMddHHmmssfff}-{Environment.ProcessId}-{Index}";
        var number = (DateTime.Now.Ticks / TimeSpan.TicksPerMillisecond * 10_000) + Index;
        Span<char> name = stackalloc char[Consts.MaxNicknameLength];
        for (var i = name.Length - 1; i >= 0; i--)
        {
            name[i] = Letters[(int)(number % Letters.Length)];
            number /= Letters.Length;
        }

        LocalUserData.NickName = name.ToString();
    }

    public static string GetMail(string accountName) => $"{accountName}@{ClientUserData.MailDomain}";

    // The saved account

    public string UserDataName() => $"UserData{Index}.dat";

    public bool IsUserData() => LocalUserData.AccountName.Length > 0;

    public void SaveUserData() => File.Save(LocalUserData);

    /// <summary>False when there is none that can be read.</summary>
    public bool LoadUserData()
    {
        if (File.Load() is not { } saved)
            return false;

        LocalUserData = saved;
        return true;
    }

    public void DeleteUserData()
    {
        File.Delete();
        LocalUserData = new ClientUserData();
    }

    public bool IsTutorialPickbanDone() => LocalUserData.TutorialPickbanDone;

    public void SetTutorialPickbanDone(bool done) => LocalUserData.TutorialPickbanDone = done;

    // The login

    /// <param name="onComplete">Told whether the bot has the hero of the tutorial.</param>
    public void SetUser(LoginResponse login, Action<bool>? onComplete = null)
    {
        LocalUserData.LatestLoginDateTime = DateTime.Now.Ticks;
        LocalUserData.NickName = login.Nickname;
        UserResourceData = login.UserData;
        UserPostData = login.PostDatas;
        CharacterUpgradedDatas = login.CharacterUpgradedDatas;
        UserQuestData = login.DailyAchievementDatas;
        EventData = login.EventDatas;
        ProductData = login.DailyGoodDatas;
        SetTokens(login.OneTimeToken, login.MatchServerOneTimeToken, login.GameServerOneTimeToken);
        MatchServerAddress = login.MatchServerAddress;
        SetDeckInfo(login.DeckInfos);
        isLogin = true;
        GameToReconnectInfo = login.GameToReconnectInfo;
        DeckIndex = login.DeckIndex;
        AccountAdminLevel = login.AdminLevel;
        onComplete?.Invoke(IsTutorialDone());
    }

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

    // Heroes

    /// <summary>That is when everybody gets this hero.</summary>
    public bool IsTutorialDone() => GetCharacterUpgradedData(Consts.PriestTemplateId) is not null;

    public CharacterUpgradedData? GetCharacterUpgradedData(int templateId) => CharacterUpgradedDatas.Find(hero => hero.TemplateId == templateId);

    public void AddCharacterUpgradedData(CharacterUpgradedData hero) => CharacterUpgradedDatas.Add(hero);

    /// <summary>The hero goes to the end of the list in any case.</summary>
    public void AddOrUpdateCharacterUpgradedData(CharacterUpgradedData hero)
    {
        CharacterUpgradedDatas.RemoveAll(known => known.TemplateId == hero.TemplateId);
        AddCharacterUpgradedData(hero);
    }

    /// <summary>To be called after the heroes have changed.</summary>
    public void SetBonusData() => accountLevel = AccountLevel.Of(CharacterUpgradedDatas);

    public void SetDeckInfo(List<DeckInfo> deckInfos)
    {
        var pages = deckInfos.ConvertAll(static page => new DeckInfo { Index = page.Index, Characters = page.Characters.FindAll(static hero => hero != -1) });
        DeckInfos.Clear();
        DeckInfos.AddRange(pages);
    }
}
