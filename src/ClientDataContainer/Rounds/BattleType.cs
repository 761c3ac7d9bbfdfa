namespace Protocol.GameWebAndClient;

/// <summary>Who fights whom in a round. M stands for monsters, whose number the round gives.</summary>
public enum BattleType
{
    Battle1vs1M,
    Battle1vs2M,
    Battle1vs3M,
    Battle1vs1,
    Battle3vs3M,
    Battle3vs2M,
    Battle3vs1M,
    Battle3vs3,
    Max,
}
