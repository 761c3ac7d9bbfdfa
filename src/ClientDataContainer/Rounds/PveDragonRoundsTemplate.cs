namespace ClientDataContainer;

/// <summary>A round of the dragon's daily dungeon.</summary>
public sealed class PveDragonRoundsTemplate : MonsterRoundTemplate;
