/*
 * Shortens two frequent steps of the tests, putting a state on a unit and hitting it, by filling
 * in plain templates and fixed damage kinds.
 */
using ClientDataContainer;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Effects;
using GameContents.Battle.Units;

namespace GameContents.Tests.Battle;

internal static class UnitExtensions
{
    /// <summary>
    /// The unit is its own source of the state and supplies the next state index.
    /// </summary>
    public static void Put(this Unit unit, AbnormalStateType type, int value = 0, int turns = 3) => unit.AddAbnormalState(new AbnormalState(
        unit, unit.GetContinuousStateIndex(), new SkillsTemplate(), new SkillsEffectsAbnormalStateTemplate { Id = 1, Type = type, Value = value }, turns));

    public static void Hit(this Unit unit, Unit attacker, int damage, int reducedDamage = 0) => unit.Damage(attacker, new DamageSet(
        damage, reducedDamage, SkillDamageType.ActiveAttackSkill, DamageType.Physical, null, false, DamageEffect.AdditionalHitType.None));
}
