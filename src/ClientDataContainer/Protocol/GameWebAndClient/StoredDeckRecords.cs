namespace Protocol.GameWebAndClient;

/// <summary>One hero of a stored deck with the items and gold it fights with.</summary>
public sealed class AutoSettingCharacterData
{
    public int TemplateId { get; set; }
    public List<Skin> Skins { get; set; } = [];
    public List<CharacterSkill> Skills { get; set; } = [];
    public int IncreasedExp { get; set; }
    public int Gold { get; set; }
    public List<AutoSettingItemData> ItemDatas { get; set; } = [];
    public List<AutoSettingItemData> ItemDatasInWarehouse { get; set; } = [];
}

/// <summary>An item and its slot: 0 to 7 in the inventory, from 8 on in the warehouse.</summary>
public sealed class AutoSettingItemData
{
    public int Index { get; set; }
    public ItemData ItemData { get; set; } = new(Consts.InvalidItemId, -1);
}

public sealed class SoloArenaUserData
{
    public string ClanName { get; set; } = "";
    public string Nickname { get; set; } = "";
    public int AccountLevel { get; set; }
    public int Point { get; set; }
    public int Rank { get; set; }
}

/// <summary>A battle as the server keeps it; <see cref="Finished"/> is 0 until it ends.</summary>
public sealed class SoloArenaMatch
{
    public long Id { get; set; }
    public int SeasonIndex { get; set; }
    public int RandomSeed { get; set; }
    public string AttackerNickname { get; set; } = "";
    public string DefenderNickname { get; set; } = "";
    public int Finished { get; set; }
    public long StartedTime { get; set; }
}

public sealed class SoloArenaMatchRecord
{
    public long Id { get; set; }
    public SoloArenaMatchRecordUserInfo Winner { get; set; } = new();
    public SoloArenaMatchRecordUserInfo Loser { get; set; } = new();
    public long CreatedTick { get; set; }
}

public sealed class SoloArenaMatchRecordUserInfo
{
    public string Nickname { get; set; } = "";
    public int Point { get; set; }
    public int Inc { get; set; }
}
