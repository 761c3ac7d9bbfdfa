/*
 * Carries the facts of hits, healing, deaths and the like to the handlers of a unit's events. The
 * classes copy their constructor arguments into get-only properties and pass number and turn to
 * the base. Those properties are also the event's JSON text, except in DamageEvent, which writes
 * its own. Adding or renaming one therefore changes the text.
 */
using ClientDataContainer;
using GameContents.Battle.Effects;
using GameContents.Battle.Events.UnitEvents.EventSerializers;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;

namespace GameContents.Battle.Events.UnitEvents;

public sealed class DamageEvent(
    UnitInfo attacker, UnitInfo damaged, DamageSet damageSet, int damageReducedByShield, UnitStats.ShieldDamagedResult shieldDamagedResult, int id, int turn)
    : BattleEvent(id, turn)
{
    public UnitInfo Attacker { get; } = attacker;
    public UnitInfo Damaged { get; } = damaged;
    public DamageSet DamageSet { get; } = damageSet;
    public int DamageReducedByShield { get; } = damageReducedByShield;
    public UnitStats.ShieldDamagedResult ShieldDamagedResult { get; } = shieldDamagedResult;

    /// <summary>
    /// Only the amount and type of damage are written, so hits that differ just in attacker, shield
    /// result or turn give the same text.
    /// </summary>
    public override string GetSerializedString() => new DamageSetSerializer(DamageSet).GetSerializedString();
}

public sealed class DecreaseHpEvent(AbnormalStateType abnormalStateType, int id, int turn) : BattleEvent(id, turn)
{
    public AbnormalStateType AbnormalStateType { get; } = abnormalStateType;
}

/// <summary>
/// Has the same shape as AssassinateEvent but no tie to it, so a listener interested in any death
/// has to handle both.
/// </summary>
public sealed class DieEvent(UnitInfo killer, int id, int turn) : BattleEvent(id, turn)
{
    public UnitInfo Killer { get; } = killer;
}

/// <summary>Killed at one stroke, whatever its hit points.</summary>
public sealed class AssassinateEvent(UnitInfo killer, int id, int turn) : BattleEvent(id, turn)
{
    public UnitInfo Killer { get; } = killer;
}

/// <summary>
/// IsRecordableEvent does not accept this one, though it accepts DieEvent and AssassinateEvent.
/// </summary>
public sealed class ExitEvent(UnitInfo attacker, int id, int turn) : BattleEvent(id, turn)
{
    public UnitInfo Attacker { get; } = attacker;
}

/// <summary>The amount asked for; a nearly healthy unit gains less.</summary>
public sealed class HealEvent(UnitInfo healer, UnitInfo healed, int heal, int id, int turn) : BattleEvent(id, turn)
{
    public UnitInfo Healer { get; } = healer;
    public UnitInfo Healed { get; } = healed;
    public int Heal { get; } = heal;
}

public sealed class RecoverHpEvent(int recoverHp, int id, int turn) : BattleEvent(id, turn)
{
    /// <summary>
    /// The small first letter is kept in the JSON key, as no naming policy is set, so renaming the
    /// property changes the text.
    /// </summary>
    public int recoverHp { get; } = recoverHp;
}

public sealed class ReviveEvent(UnitInfo reviver, int heal, int id, int turn) : BattleEvent(id, turn)
{
    public UnitInfo Reviver { get; } = reviver;
    public int Heal { get; } = heal;
}

public sealed class ReflectDamageEvent(UnitInfo reflectedCharacter, int damage, int id, int turn) : BattleEvent(id, turn)
{
    public UnitInfo ReflectedCharacter { get; } = reflectedCharacter;
    /// <summary>
    /// A plain number and not a DamageSet, so the default JSON is used here.
    /// </summary>
    public int Damage { get; } = damage;
}

public sealed class ProtectEvent(int leftProtection, int id, int turn) : BattleEvent(id, turn)
{
    /// <summary>
    /// What is left, not what was used up: a listener that wants the difference has to know the
    /// previous value.
    /// </summary>
    public int LeftProtection { get; } = leftProtection;
}
