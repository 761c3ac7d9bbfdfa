namespace Protocol.GameWebAndClient;

/// <param name="SkillsToEquip">The whole skill set in slot order.</param>
public sealed record EquipCharacterSkills(int CharacterTemplateId, List<int> SkillsToEquip) : CommonRequest<EquipCharacterSkillsResponse>;

public sealed record EquipCharacterSkillsResponse : CommonResponse
{
    public CharacterUpgradedData CharacterUpgradedData { get; set; } = new();
}

public sealed record EquipSkin(int CharacterTemplateId, int SkinToEquip) : CommonRequest<EquipSkinResponse>;

public sealed record EquipSkinResponse : CommonResponse
{
    public CharacterUpgradedData CharacterUpgradedData { get; set; } = new();
}

/// <param name="Increased">The experience of the next level, as the client counts it.</param>
public sealed record IncreaseCharacterExp(int CharacterTemplateId, int Increased) : CommonRequest<IncreaseCharacterExpResponse>;

public sealed record IncreaseCharacterExpResponse : CommonResponse
{
    public CharacterUpgradedData CharacterUpgradedData { get; set; } = new();

    /// <summary>Added to the player's gold: a price is negative.</summary>
    public int DecreasedGold { get; set; }
}

/// <summary>Stores a deck page, and creates it when its index is new.</summary>
public sealed record SetUpDeck(DeckInfo DeckInfo) : CommonRequest<SetUpDeckResponse>;

public sealed record SetUpDeckResponse : CommonResponse;

public sealed record SaveDeckIndex(int DeckIndex) : CommonRequest<SaveDeckIndexResponse>;

public sealed record SaveDeckIndexResponse : CommonResponse
{
    public int DeckIndex { get; set; }
}

public sealed record UpdateFirstHeroId(int FirstHeroId) : CommonRequest<UpdateFirstHeroIdResponse>;

public sealed record UpdateFirstHeroIdResponse : CommonResponse
{
    /// <summary>The first deck page, when the server has changed it.</summary>
    public DeckInfo? UpdatedDeckInfo { get; set; }
}

public sealed record UpdateLeaderCharacter(long CharacterId) : CommonRequest<UpdateLeaderCharacterResponse>;

public sealed record UpdateLeaderCharacterResponse : CommonResponse
{
    public long CharacterId { get; set; }
}

public sealed record GetPriestByTutorialDone : CommonRequest<GetPriestByTutorialDoneResponse>;

public sealed record GetPriestByTutorialDoneResponse : CommonResponse
{
    public CharacterUpgradedData CharacterUpgradedData { get; set; } = new();
    public DeckInfo? UpdatedDeckInfo { get; set; }
}
