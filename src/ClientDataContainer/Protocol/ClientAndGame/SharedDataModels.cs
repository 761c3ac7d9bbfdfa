using Protocol.GameWebAndClient;

namespace Protocol.ClientAndGame.SharedDataModels;

/// <summary>One player of a game before it starts: the hero in play, the rest of the deck, and the dice left to change it.</summary>
public sealed record PlayerGameData(
    string Nickname, CharacterUpgradedData CharacterUpgradedData, List<CharacterUpgradedData> Decks,
    bool IsPossibleRollTheDice, int RemainDice, int TrophyPoint);

/// <summary>Everything that has happened in the running round, for a client that comes back.</summary>
public sealed record RoundHistoryData
{
    public List<DropGoldHistoryData> DropGoldHistoryDatas { get; set; } = [];
    public List<DropItemHistoryData> DropItemHistoryDatas { get; set; } = [];
    public List<SkillHistoryData> SkillHistoryDatas { get; set; } = [];
    public List<CGProtocol.ItemRequest> ItemRequestHistoryDatas { get; set; } = [];
    public List<GCProtocol.SynchronizeShopItemDatas> SynchronizeShopItemHistoryDatas { get; set; } = [];
}

public sealed record DropItemHistoryData(ItemData ItemData, int Turn, string Nickname);

public sealed record DropGoldHistoryData(string Nickname, int IncreaseGold, int Turn);

public sealed record SkillHistoryData(int Turn, int TemplateId, string Nickname);
