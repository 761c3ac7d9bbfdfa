using MorvelUtils.Framework;

namespace ClientDataContainer;

/// <summary>The last round of each computer mode. Deeper ones are played like it.</summary>
public sealed class PveRoundManager : Singleton<PveRoundManager>
{
    public PveRoundsTemplate? MaxRound { get; } = FindLast<PveRoundsTemplate>();

    public PveScarecrowRoundsTemplate? MaxScarecrowRound { get; } = FindLast<PveScarecrowRoundsTemplate>();

    public PveDragonRoundsTemplate? MaxDragonRound { get; } = FindLast<PveDragonRoundsTemplate>();

    public PveGolemRoundsTemplate? MaxGolemRound { get; } = FindLast<PveGolemRoundsTemplate>();

    /// <summary>The id of the last record, like the next three; 0 for an empty table.</summary>
    public int MaxPveRound => MaxRound?.Id ?? 0;

    public int MaxPveScarecrowRound => MaxScarecrowRound?.Id ?? 0;

    public int MaxPveDragonRound => MaxDragonRound?.Id ?? 0;

    public int MaxPveGolemRound => MaxGolemRound?.Id ?? 0;

    private static T? FindLast<T>() where T : RoundTemplate, new() => TemplateContainer<T>.Values.MaxBy(round => round.Id);
}
