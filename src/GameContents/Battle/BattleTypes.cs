/*
 * Names the states of a battle, the outcomes of its steps and the purposes of its random draws.
 */
namespace GameContents.Battle;

/// <summary>
/// RaceTurn goes on in any state but Paused, which it only counts, and Ended, which it logs as an
/// error.
/// </summary>
public enum BattleState { Playing, Paused, Ended, Disconnected, Max }

/// <summary>What one step of a battle came to.</summary>
public enum ProcessActionResult { Ended, TurnEnded, TickPassed, Paused }

public enum EventRecordUsingType { Validator, Recorder }

/// <summary>What a number drawn from the battle's generator was for.</summary>
public enum RandomGeneratorUsedReason
{
    /// <summary>
    /// The reason goes into the event announced before each draw and has no influence on the
    /// number.
    /// </summary>
    ClanDungeonProb = 0,
    CalculateAggro = 1,
    DispelAbnormalState = 2,
    DispelBuffOrAbnormalState = 3,
    SkillTargetRandomDeadAlly = 4,
    SkillTargetLowHpAlly = 5,
    SkillTargetHighestAttackAlly = 6,
    SkillTargetRandomAlly = 7,
    CanHitStateEffect = 8,
    SkillCondition = 9,
    Assassinate = 10,
    ChangePositionWithFastestAlly = 11,
    AddInquisitorGoodOrBad = 12,
    MoveToNearestAlly = 13,
    MoveToNearestEnemy = 14,
    Teleport = 15,
    AIActionSelectActiveSkillUsable = 16,
    AIActionSelectActiveSkill = 17,
    BaseDamage = 18,
    CriticalDamage = 19,
    AdditionalTurn = 20,
}
