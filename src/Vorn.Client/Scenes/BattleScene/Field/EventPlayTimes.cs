namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>How long the scene's steps take, in milliseconds.</summary>
public sealed class EventPlayTimes
{
    public int MoveTime { get; set; }

    /// <summary>In percent of one step of the field a second.</summary>
    public int MoveSpeedRate { get; set; }

    public int AbnormalStatePlayTime { get; set; }

    public int BuffPlayTime { get; set; }

    public int DeathPlayTime { get; set; }

    public int DamagedPlayTime { get; set; }

    public int RevivePlayTime { get; set; }

    public int KnightChangePositionTime { get; set; }

    public int WarriorRushTime { get; set; }

    public int BerserkerUltimateEffectTime { get; set; }

    public int TrapPlayTime { get; set; }
}
