namespace ClientDataContainer;

/// <summary>A round of the golem's daily dungeon.</summary>
public sealed class PveGolemRoundsTemplate : MonsterRoundTemplate;
