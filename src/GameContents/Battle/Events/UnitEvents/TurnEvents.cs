using GameContents.Battle.Skills;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Events.UnitEvents;

public sealed class EndTurnEvent(int id, int turn) : BattleEvent(id, turn);

public sealed class ExpIncreasedEvent(int id, int turn) : BattleEvent(id, turn);

public sealed class LevelUpEvent(int id, int turn) : BattleEvent(id, turn);

/// <summary>The player may raise one of these skills.</summary>
public sealed class AskSkillLevelUpEvent(int id, int turn, List<Skill> candidates) : BattleEvent(id, turn)
{
    public List<Skill> Candidates { get; } = candidates;
}

/// <summary>A skill was learned or raised.</summary>
public sealed class RefreshSkillEvent(int skillTemplateId, int id, int turn) : BattleEvent(id, turn)
{
    public int SkillTemplateId { get; } = skillTemplateId;
}

/// <summary>How the other battles of the round stand.</summary>
public sealed class BattleStatusEvent(int otherBattleTurn, List<BattleStatus> otherBattleStatuses, int id, int turn) : BattleEvent(id, turn)
{
    public int OtherBattleTurn { get; } = otherBattleTurn;
    public List<BattleStatus> OtherBattleStatuses { get; } = otherBattleStatuses;
}
