namespace ClientDataContainer;

/// <summary>A round of the scarecrow's daily dungeon.</summary>
public sealed class PveScarecrowRoundsTemplate : MonsterRoundTemplate;
