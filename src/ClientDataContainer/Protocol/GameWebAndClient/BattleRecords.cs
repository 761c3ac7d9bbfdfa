using System.Text.Json.Serialization;

namespace Protocol.GameWebAndClient;

/// <summary>Names one unit of a battle by its side and its place in the party.</summary>
public sealed class UnitInfo(bool isAlly, int unitIndex)
{
    public bool IsAlly { get; set; } = isAlly;
    public int UnitIndex { get; set; } = unitIndex;

    public bool IsEqual(UnitInfo other) => IsAlly == other.IsAlly && UnitIndex == other.UnitIndex;
}

/// <summary>One entry of a battle's event or action recorder; the body is the JSON text of the event.</summary>
public sealed class EventRecord(string name, UnitInfo? owner, int currentTick, int randomGeneratorUsedIndex, string body)
{
    public string Name { get; set; } = name;
    public UnitInfo? Owner { get; set; } = owner;
    public int CurrentTick { get; set; } = currentTick;
    public int RandomGeneratorUsedIndex { get; set; } = randomGeneratorUsedIndex;
    public string Body { get; set; } = body;
}

/// <summary>A unit's chosen action; an index outside its active skills means that it does nothing.</summary>
public sealed class ActionControl(UnitInfo unitInfo, int skillIndex)
{
    public UnitInfo UnitInfo { get; } = unitInfo;
    public int SkillIndex { get; } = skillIndex;
}

/// <summary>The actions chosen for one turn.</summary>
public sealed class ActionControlData
{
    public List<ActionControl> ActionControls { get; set; }
    public int UsedTurn { get; set; }

    [JsonConstructor]
    private ActionControlData(List<ActionControl> actionControls) => ActionControls = actionControls;

    public ActionControlData(int usedTurn, IEnumerable<ActionControl> actionControls)
        : this([.. actionControls]) => UsedTurn = usedTurn;

    public void AddActionControl(ActionControl actionControl) => ActionControls.Add(actionControl);
}

/// <summary>All recorded events of one battle: class name, event id, turn and JSON text of each.</summary>
public sealed class BattleEventsOfBattle(
    long gameId, string recorder, bool isFromServer, List<(string Name, int Id, int Turn, string Body)> battleEvents)
{
    public long GameId { get; set; } = gameId;
    public string Recorder { get; set; } = recorder;
    public bool IsFromServer { get; set; } = isFromServer;
    public List<(string Name, int Id, int Turn, string Body)> BattleEvents { get; set; } = battleEvents;
}

/// <summary>How a running battle stands, for the players of the other battles of the round.</summary>
public sealed class BattleStatus
{
    public PartyStatus AllyParty { get; set; }
    public PartyStatus EnemyParty { get; set; }

    [JsonConstructor]
    private BattleStatus(PartyStatus allyParty, PartyStatus enemyParty)
    {
        AllyParty = allyParty;
        EnemyParty = enemyParty;
    }

    public BattleStatus(string allyPartyLeaderNickname, int allyPartyPercentage, string enemyPartyLeaderNickname, int enemyPartyPercentage)
        : this(new PartyStatus(allyPartyLeaderNickname, allyPartyPercentage), new PartyStatus(enemyPartyLeaderNickname, enemyPartyPercentage))
    {
    }

    public sealed class PartyStatus(string leaderNickname, int percentage)
    {
        public string LeaderNickname { get; set; } = leaderNickname;
        public int Percentage { get; set; } = percentage;
    }
}

public sealed class PlayerInfoOfEndGame
{
    public string Nickname { get; set; } = "";
    public int TrophyPoint { get; set; }

    /// <summary>None where nobody has counted them.</summary>
    public HeroDeeds? Deeds { get; set; }
}

/// <summary>What a hero has done in the rounds of a game's result.</summary>
public sealed class HeroDeeds
{
    public int DamageDealt { get; set; }
    public int DamageTaken { get; set; }
    public int HealingDone { get; set; }
}

/// <summary>How a live game has ended, what it brought and what it cost. Every dungeon costs an entry.</summary>
/// <param name="IsEarned">False when the player was away for most of it: then only a loss counts.</param>
/// <param name="Rounds">Of a dungeon, that were cleared while the player was there.</param>
/// <param name="ClanPoints">For the clan's dungeon.</param>
public sealed record LeftGameData(GameMode Mode, bool IsWon, bool IsEarned, int Rounds, int Gold, int Trophies, int Cards, int ClanPoints)
{
    /// <summary>It broke off, with its server for example, and has changed nothing.</summary>
    public bool IsBroken { get; init; }

    /// <summary>The most trophies that the player had ever had, if this game has brought more.</summary>
    public int? BeatenTrophyPoint { get; init; }
}

/// <summary>One player of a battle in the history.</summary>
public sealed class PlayerModel(
    string nickname, int point, bool isAiPlayer, CharacterData characterData, List<CharacterUpgradedData> deck,
    List<ItemData> itemDatas, List<ItemData> itemDatasInWarehouse, List<SkillModel> skills)
{
    public string Nickname { get; set; } = nickname;
    public int Point { get; set; } = point;
    public bool IsAiPlayer { get; set; } = isAiPlayer;
    public CharacterData CharacterData { get; set; } = characterData;
    public List<CharacterUpgradedData> Deck { get; set; } = deck;
    public List<ItemData> ItemDatas { get; set; } = itemDatas;
    public List<ItemData> ItemDatasInWarehouse { get; set; } = itemDatasInWarehouse;
    public List<SkillModel> Skills { get; set; } = skills;
}

public sealed class BattleModel(long gameId, GameMode gameMode, List<PlayerModel> blueTeamPlayers, List<PlayerModel> redTeamPlayers)
{
    public long GameId { get; set; } = gameId;
    public GameMode GameMode { get; set; } = gameMode;
    public List<PlayerModel> BlueTeamPlayers { get; set; } = blueTeamPlayers;
    public List<PlayerModel> RedTeamPlayers { get; set; } = redTeamPlayers;
}

public enum ItemRequestType
{
    RefreshItemShop, BuyItemInShop, SellItemInInventory, SellItemInWarehouse, BuyItemInFriendShop, EquipItem, MoveItemToWarehouse,
    ExchangeItemsOfInvenAndWarehouse, DesiredItem, ExchangeItemIndexInInventory, ExchangeItemIndexInWarehouse, SynchronizedShopItemDataByServer,
}

/// <summary>One item action of the player while a stored deck is set up, kept so that it can be repeated.</summary>
public sealed class AutoSettingItemEvent
{
    public EventType Type { get; set; }
    public int Index { get; set; }
    public int UnitIndex { get; set; }
    public int Item1Id { get; set; }
    public int Item2Id { get; set; }

    [JsonConstructor]
    private AutoSettingItemEvent(EventType type) => Type = type;

    public AutoSettingItemEvent(int index, int unitIndex, EventType eventType, int item1Id, int item2Id)
        : this(eventType)
    {
        Index = index;
        UnitIndex = unitIndex;
        Item1Id = item1Id;
        Item2Id = item2Id;
    }

    public sealed class EventType(bool isResetEvent, ItemRequestType requestType)
    {
        public bool IsResetEvent { get; set; } = isResetEvent;
        public ItemRequestType RequestType { get; set; } = requestType;
    }
}
