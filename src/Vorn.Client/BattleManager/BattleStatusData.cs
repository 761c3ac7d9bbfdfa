using GameContents.Battle.Units;

namespace Vorn.Client;

/// <summary>How far one side of another battle of the round is.</summary>
public sealed class PartyStatusData
{
    public Unit? PartyLeader { get; set; }

    public int Percentage { get; set; }

    public bool IsAlly { get; set; }
}

public sealed class BattleStatusData
{
    public PartyStatusData? AllyPartyStatusData { get; set; }

    public PartyStatusData? EnemyPartyStatusData { get; set; }
}
