namespace Protocol.GameWebAndClient;

public enum Regions { Korea, Asia, Europe, Usa, Max }

public enum GameMode { PVP, PVE, PVEScarecrow, PVEDragon, PVEGolem, PVEStory, PVPAutoSetting, PVEClanDungeon, PVPAutoSetBattle, Max }

/// <summary>Who sends a web request. The password is a secret: it is in no log, error text or exception.</summary>
public sealed class AuthInfo
{
    public string AccountName { get; set; } = "";
    public string Password { get; set; } = "";

    public override string ToString() => AccountName;
}

public sealed class AppVersion
{
    public int Big { get; set; }
    public int Middle { get; set; }
    public int Small { get; set; }
}

/// <summary>The player's resources and records. A battle pass is 0 while it is not owned.</summary>
public sealed class UserData
{
    public int UserExp { get; set; }
    public int Gold { get; set; }
    public int Cash { get; set; }
    public int TrophyPoint { get; set; }
    public int HighestTrophyPoint { get; set; }
    public int PveCards { get; set; }
    public int PveCardChance { get; set; }
    public int PveDungeonCardChance { get; set; }
    public int DiceCount { get; set; }
    public int BattlePass { get; set; }
    public int BattlePassPve { get; set; }
    public int BattlePassPveScarecrow { get; set; }
    public int BattlePassPveDragon { get; set; }
    public int BattlePassPveGolem { get; set; }
    public int HighestPveRecord { get; set; }
    public int HighestPveScarecrowRecord { get; set; }
    public int HighestPveDragonRecord { get; set; }
    public int HighestPveGolemRecord { get; set; }
    public int Win { get; set; }
    public int Lose { get; set; }
    public int ClanDungeonChance { get; set; }
    public int RemainChargeClanDungeonChanceSecond { get; set; }
    public Regions Region { get; set; }

    /// <summary>Rounds cleared at best; 0 in modes that keep no record.</summary>
    public int GetRecord(GameMode mode) => mode switch
    {
        GameMode.PVE => HighestPveRecord,
        GameMode.PVEScarecrow => HighestPveScarecrowRecord,
        GameMode.PVEDragon => HighestPveDragonRecord,
        GameMode.PVEGolem => HighestPveGolemRecord,
        _ => 0,
    };

    public void SetRecord(GameMode mode, int rounds)
    {
        switch (mode)
        {
            case GameMode.PVE:
                HighestPveRecord = rounds;
                break;
            case GameMode.PVEScarecrow:
                HighestPveScarecrowRecord = rounds;
                break;
            case GameMode.PVEDragon:
                HighestPveDragonRecord = rounds;
                break;
            case GameMode.PVEGolem:
                HighestPveGolemRecord = rounds;
                break;
        }
    }
}

/// <summary>One entry of a ranking list, with the deck it is shown with.</summary>
public sealed class PlayerInfo
{
    public string Nickname { get; set; } = "";
    public int UserExp { get; set; }
    public int HighestTrophyPoint { get; set; }
    public int CurrentTrophyPoint { get; set; }
    public int HighestPveRecord { get; set; }
    public int HighestPveScarecrowRecord { get; set; }
    public int HighestPveGolemRecord { get; set; }
    public int HighestPveDragonRecord { get; set; }
    public int DeckIndex { get; set; }
    public List<CharacterUpgradedData> CharacterUpgradedDatas { get; set; } = [];
    public DeckInfo UsingDeckInfo { get; set; } = new();

    /// <summary>Equal scores share one. 0 from servers that leave it to the place in the list, where nobody beyond the best can stand.</summary>
    public int Rank { get; set; }
}

/// <summary>A player as the game server knows it.</summary>
public sealed class UserGameData(
    string nickname, string gameServerOneTimeToken, int point, int highestPoint, bool isAIPlayer,
    List<CharacterUpgradedData> deck, int diceCount, int accountLevel, string clanName, int storyProgress)
{
    public string Nickname { get; set; } = nickname;
    public string ClanName { get; set; } = clanName;
    public string GameServerOneTimeToken { get; set; } = gameServerOneTimeToken;
    public int Point { get; set; } = point;
    public int HighestPoint { get; set; } = highestPoint;
    public int StoryProgress { get; set; } = storyProgress;
    public bool IsAIPlayer { get; set; } = isAIPlayer;
    public List<CharacterUpgradedData> Deck { get; set; } = deck;
    public int DiceCount { get; set; } = diceCount;
    public int AccountLevel { get; set; } = accountLevel;
    public bool IsTeamLeader { get; set; }
}

/// <summary>A running game that the player left and may enter again.</summary>
public sealed class GameToReconnectInfo
{
    public GameMode GameMode { get; set; }
    public long GameId { get; set; }
    public string GameServerIp { get; set; } = "";
    public string OneTimeToken { get; set; } = "";
    public long Started { get; set; }

    /// <summary>There the player has another name.</summary>
    public bool IsTournament { get; set; }
}

public sealed class AdvertisementInfo
{
    public int AdvertisementChance { get; set; }
    public int RemainCoolTimeSecond { get; set; }
}

public enum ImageNoticeTouchAction { GoToURL, GoToShop, JustClose, Max }

public enum ImageNoticeButtonTouchAction { CloseForOneDay, CloseForSevenDay, Max }

/// <summary>A picture shown in the lobby between two moments of the device's local time; pictures and links by display language.</summary>
public sealed class ImageNoticeModel
{
    public string Id { get; set; } = "";
    public long BeginTime { get; set; }
    public long EndTime { get; set; }
    public string ImageUrl { get; set; } = "";
    public List<string> ImageUrls { get; set; } = [];
    public ImageNoticeTouchAction Action { get; set; }
    public string URL { get; set; } = "";
    public List<ImageNoticeTouchAction> Actions { get; set; } = [];
    public List<string> URLs { get; set; } = [];
    public ImageNoticeButtonTouchAction ButtonAction { get; set; }
}

public sealed class ImageNoticeList
{
    public List<ImageNoticeModel> ImageNotices { get; set; } = [];
}

public sealed class VersionInfo(string name, long version)
{
    public string Name { get; set; } = name;
    public long Version { get; set; } = version;
}

public sealed class VersionList
{
    public List<VersionInfo?> Versions { get; set; } = [];

    public VersionInfo? GetVersionInfo(string name) => Versions.Find(version => version?.Name == name);
}

public sealed class ClientScriptModel
{
    public string File { get; set; } = "";
    public int Version { get; set; }
}

public sealed class SeasonInfo
{
    public DateTime Start { get; set; }
}
