/*
 * Plays the blows of a skill in two passes over the same records. PrepareEffectInvoke starts the
 * flying effects while the skill fires, and ShowDamages later brings the blows home: totals, log,
 * numbers, recoil, health and death. Both are coroutines that wait by the delay stored in each
 * record, so the delays must be set before they run. CurrentSkillName has to be set by then too,
 * since the log reads it at the moment a blow is shown.
 */
using System.Collections;
using ClientDataContainer;
using GameContents.Battle.Effects;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Shows the hits of a skill: what flies at whom, and the numbers.</summary>
public sealed class HitShow(BattleStage stage, DeathShow deaths)
{
    /// <summary>Seconds between numbers over the same unit.</summary>
    public const float NumberGap = 0.3f;

    /// <summary>Of the skill that is shown, for the log of the battle.</summary>
    public string CurrentSkillName { get; set; } = "";

    public IEnumerator PrepareEffectInvoke(List<SkillEvent> records, UnitData caster, int skillIndex, int fireTime)
    {
        foreach (var record in records)
        {
            // A single record starts without its delay here, while ShowDamages waits for it all
            // the same.
            if (records.Count > 1)
                yield return ShowDelay(record);

            var (hitter, slot) = FindHitter(record, caster, skillIndex);
            // Milliseconds become seconds at the current animation speed: a fireTime of 600 at
            // speed 1.5 gives 0.4.
            record.UnitData!.GetUnitHandler().AwaitBlow(fireTime / 1000f / UnitHandler.GetAnimationSpeed());
            hitter.GetEffectHandler().SetFireTime(fireTime);
            hitter.GetEffectHandler().Skill(record, slot);
        }
    }

    /// <summary>Who hits back meanwhile, or has a wolf that bites as well, shows that skill and not the one it happens in.</summary>
    internal static (UnitData Hitter, int Slot) FindHitter(SkillEvent record, UnitData caster, int skillIndex)
    {
        var hitter = record.Source ?? caster;
        // A blow with its own skill is looked up in the hitter's list, and the index from 0
        // becomes a slot from 1. Records without one, or that are no damage, keep the slot passed
        // in.
        return (hitter, DamageOf(record)?.SkillsTemplate is { } skill ? hitter.Unit.GetFightSkillIndex(skill.StringId) + 1 : skillIndex);
    }

    public static IEnumerator ShowDelay(SkillEvent record)
    {
        if (record.GetDelay() > 0)
            yield return new JinterCoroutineTime(record.GetDelay() / 1000f);
    }

    public IEnumerator ShowDamages(List<SkillEvent> records)
    {
        // What a skill costs its own user comes last.
        var consumed = records.FindAll(static record => DamageOf(record) is { SkillDamageType: SkillDamageType.Consumed });
        var hits = records.FindAll(static record => DamageOf(record) is { SkillDamageType: not SkillDamageType.Consumed });
        while (hits.Count > 0)
        {
            var record = hits[0];
            yield return ShowDelay(record);
            var damaged = record.UnitData!;
            // The blow at the head takes along the additional damage to the same unit, wherever it
            // stands in the list, so they count as one blow with several numbers. The head is
            // always in its own group, which is what ends the loop.
            var group = hits.FindAll(hit => hit == record || (hit.UnitData == damaged && DamageOf(hit)!.IsAdditional));
            hits.RemoveAll(group.Contains);
            var attacker = record.Source;
            if (attacker is not null)
            {
                attacker.AddDamageDealt(DamageOf(record)!);
                foreach (var hit in group)
                {
                    damaged.AddDamageTaken(DamageOf(hit)!);
                    if (DamageOf(hit) is { SkillDamageType: SkillDamageType.Poison or SkillDamageType.Burn or SkillDamageType.Bleed })
                        continue; // long after the skill that the line would name
                    stage.Hud.AddBattleLog(StringsHelper.GetMessage(
                        StringsHelper.Message.LogDamaged, attacker.Unit.GetNicknameForUI(), CurrentSkillName, damaged.Unit.GetNicknameForUI(), DamageOf(hit)!.GetTotalDamage()));
                }
            }

            StartDamaged(group, attacker, damaged);
            damaged.GetEffectHandler().Hit();
            // Asked after the group has left the list: only the last blow at a unit can be lethal,
            // and only when its death is the next thing in the queue that touches its health.
            var isLethal = !hits.Exists(hit => hit.UnitData == damaged) && stage.Events.IsNextDeath(damaged);
            damaged.GetUnitHandler().Damage(WeightOf(DamageOf(record)!, isLethal));
            stage.Timeline.DecreaseAnimationStack();
            damaged.GetUnitHandler().SetTarget(false);
            stage.Hud.UpdateHp(damaged);
            if (isLethal)
                deaths.Fall(damaged);
        }

        foreach (var record in consumed)
        {
            // The user's own cost shows a number and can kill, but adds to no totals, no log and
            // no recoil.
            StartDamaged([record], record.Source, record.UnitData!);
            stage.Timeline.DecreaseAnimationStack();
            stage.Hud.UpdateHp(record.UnitData!);
            if (stage.Events.IsNextDeath(record.UnitData!))
                deaths.Fall(record.UnitData!);
        }
    }

    /// <summary>How much everything stops and shakes.</summary>
    private static float WeightOf(DamageSet damage, bool isLethal) =>
        1 + (damage.IsCritical ? 0.6f : 0) + (damage.SkillsTemplate is { SkillCategory: SkillCategoryType.Ultimate } ? 0.6f : 0) + (isLethal ? 0.8f : 0);

    private static DamageSet? DamageOf(SkillEvent record) => (record.BattleEvent as DamageEvent)?.DamageSet;

    /// <summary>The numbers of one blow: the hit itself, then what the attacker's sets add to it.</summary>
    private void StartDamaged(List<SkillEvent> group, UnitData? attacker, UnitData damaged)
    {
        // Both callers take this back with DecreaseAnimationStack after StartDamaged returns; one
        // without the other would leave the count off.
        stage.Timeline.IncreaseAnimationStack();
        var delay = 0f;
        foreach (var hit in group)
        {
            var damage = DamageOf(hit)!;
            if (attacker is not null && GetPowerOfRace(damage, attacker.Unit) is { } message)
                stage.Hud.ShowCommonFloatingText(attacker, StringsHelper.GetMessage(message), delay, Colours.Cream);
            stage.Hud.ShowDamage(damaged, damage, delay);
            // Three numbers appear at 0, 0.3 and 0.6 seconds.
            delay += NumberGap;
        }
    }

    private static StringsHelper.Message? GetPowerOfRace(DamageSet damage, Unit attacker)
    {
        // The kind of additional hit alone isn't enough: the attacker must have a level in the
        // race's set, and for two kinds the damage type must match as well. Anything else gives
        // null and no text.
        return damage.AdditionalHitType switch
        {
            DamageEffect.AdditionalHitType.MagicalAttackCalucaltedWithPhysicalAttack when damage.DamageType == DamageType.Physical && Has(RaceType.Human) =>
                StringsHelper.Message.PowerOfHuman,
            DamageEffect.AdditionalHitType.PhysicalAttackCalculatedWithMagicalAttack when damage.DamageType == DamageType.Magical && Has(RaceType.Elf) =>
                StringsHelper.Message.PowerOfElf,
            DamageEffect.AdditionalHitType.PhysicalAttackCalculatedWithHp when Has(RaceType.Orc) => StringsHelper.Message.PowerOfOrc,
            _ => null,
        };

        bool Has(RaceType race) => attacker.ItemInfo.GetRaceSetInfo(race).Level > 0;
    }
}
