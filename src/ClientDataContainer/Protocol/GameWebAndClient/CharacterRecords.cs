using ClientDataContainer;

namespace Protocol.GameWebAndClient;

public sealed class CharacterSkill(int templateId, bool equipped)
{
    public int TemplateId { get; set; } = templateId;
    public bool Equipped { get; set; } = equipped;
}

public sealed class Skin(int templateId, bool equipped)
{
    public int TemplateId { get; set; } = templateId;
    public bool Equipped { get; set; } = equipped;
}

public sealed class SkillModel(int templateId, int level)
{
    public int TemplateId { get; set; } = templateId;
    public int Level { get; set; } = level;
}

public sealed class MaterialData
{
    public int TemplateId { get; set; }
    public int Amount { get; set; }
}

public sealed class CharacterDataRequest(long characterId)
{
    public long CharacterId { get; set; } = characterId;
}

/// <summary>One deck page; -1 marks an empty slot.</summary>
public sealed class DeckInfo
{
    public int Index { get; set; }
    public List<int> Characters { get; set; } = [];
}

/// <summary>What a hero takes from one round of a game into the next.</summary>
public sealed class CharacterVariables
{
    public int Exp { get; set; }

    /// <summary>In the order of <see cref="CharacterData.Skills"/>.</summary>
    public List<int> SkillLevels { get; set; } = [];

    public int LevelUpPoint { get; set; }
}

public enum StatEventType { EffectHit, EffectResistance, EffectBeaten, KillEnemy, DealedDamage, HitDamage, OccurCritical, WishItemGiven, Max }

/// <summary>One player's hero and items as the game server hands them to every client at a round's start.</summary>
public sealed class CharacterRelatedDatas(
    string nickname, CharacterData characterData, ItemInfo itemInfo, List<RaceType> races, List<MaterialType> materials,
    int initialXOffset, int accountLevel, string clanName, List<(StatEventType Event, int Count)> statEvents)
{
    public string Nickname { get; set; } = nickname;
    public string ClanName { get; set; } = clanName;
    public CharacterData CharacterData { get; set; } = characterData;
    public ItemInfo ItemInfo { get; set; } = itemInfo;
    public List<RaceType> Races { get; set; } = races;
    public List<MaterialType> Materials { get; set; } = materials;
    public int InitialXOffset { get; set; } = initialXOffset;
    public int AccountLevel { get; set; } = accountLevel;
    public List<(StatEventType Event, int Count)> StatEvents { get; set; } = statEvents;
}
