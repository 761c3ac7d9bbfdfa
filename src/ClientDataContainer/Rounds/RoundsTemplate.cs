namespace ClientDataContainer;

/// <summary>A round of a match between players.</summary>
public sealed class RoundsTemplate : MonsterRoundTemplate;
