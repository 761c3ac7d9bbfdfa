/*
 * Searches the shared skillEvents queue for what belongs to a turn or a skill, matches events to
 * table rows, and shows damage. Finders that take events out make the caller responsible for
 * showing them, while FindOfSkill leaves its find in the queue for the caller to remove.
 * CheckDuplicateSkillEffects thins out a skill's effects before they are shown. A hit passes
 * through twice: PrepareEffectInvoke sends out its effect, and ShowDamages later brings the
 * number, the tallies and the health bar, both reading the delay stored on the record.
 */
using System.Collections;
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.Effects;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Units;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Finds in the queue what belongs to a skill, and shows its hits.</summary>
public abstract partial class BaseBattleScene
{
    /// <summary>Takes all events of a kind out of the turn, in their order.</summary>
    private List<SkillEvent> FindSkillEvent<T>(int turn, Predicate<SkillEvent>? fits = null) where T : BattleEvent
    {
        // Collected first and removed after the loop, since a list must not be changed while
        // foreach runs over it.
        var found = new List<SkillEvent>();
        foreach (var record in skillEvents)
        {
            if (record.BattleEvent.Turn != turn)
                continue;
            // Without a condition the call gives null, which differs from false, so any event of
            // the kind is accepted.
            if (record.BattleEvent is T && fits?.Invoke(record) != false)
                found.Add(record);
            // Comes after the test above, so the end event itself could still be taken when it is
            // the kind asked for.
            if (record.BattleEvent is EndTurnEvent)
                break;
        }

        skillEvents.RemoveAll(found.Contains);
        return found;
    }

    /// <summary>Takes out the turn's first event that fits; none when the end comes first.</summary>
    private SkillEvent? TakeFirst(int turn, Predicate<BattleEvent> fits, Predicate<BattleEvent> isEnd)
    {
        // Stops at the first event of the turn that either fits or ends the search; the next test
        // tells which of the two it was. For a move wanted from buff, end of turn, move, it stops
        // at the end and returns null.
        var index = skillEvents.FindIndex(record => record.BattleEvent.Turn == turn && (fits(record.BattleEvent) || isEnd(record.BattleEvent)));
        if (index < 0 || !fits(skillEvents[index].BattleEvent))
            return null;

        var found = skillEvents[index];
        skillEvents.RemoveAt(index);
        return found;
    }

    /// <summary>
    /// The end of the skill doesn't stop this search, only the end of the turn does.
    /// </summary>
    private SkillEvent? FindFirstMoveEvent(int turn) => TakeFirst(turn, static battleEvent => battleEvent is MoveEvent, static battleEvent => battleEvent is EndTurnEvent);

    /// <summary>
    /// An added state is recognised by its type, a resisted one by the name of the table row, as
    /// either may be the outcome of the same effect.
    /// </summary>
    private SkillEvent? FindFirstAddAbnormalStateEvent(int turn, SkillsEffectsAbnormalStateTemplate effect) => TakeFirst(
        turn,
        battleEvent => battleEvent switch
        {
            AddAbnormalStateEvent added => added.AbnormalState.Type() == effect.Type,
            EffectResistanceEvent resisted => resisted.Effect.GetTemplateName() == effect.StringId,
            _ => false,
        },
        static battleEvent => battleEvent is EndTurnEvent);

    /// <summary>
    /// Stops at the first end of a passive skill, unlike FindSkillEvent. If two passive skills
    /// follow each other in a turn, the effects of the second stay queued for its own start.
    /// </summary>
    private List<SkillEvent> FindStartPassiveSkillEffectEvent(int turn)
    {
        var found = new List<SkillEvent>();
        foreach (var record in skillEvents)
        {
            if (record.BattleEvent.Turn != turn)
                continue;
            if (record.BattleEvent is EndPassiveSkillEvent)
                break;
            if (record.BattleEvent is StartPassiveSkillEffectEvent)
                found.Add(record);
        }

        skillEvents.RemoveAll(found.Contains);
        return found;
    }

    /// <summary>The first event that fits and belongs to the skill. It stays in the queue.</summary>
    private SkillEvent? FindOfSkill(SkillPresentationState skill, Predicate<BattleEvent> fits)
    {
        foreach (var record in skillEvents)
        {
            var battleEvent = record.BattleEvent;
            if (battleEvent.Turn != skill.Turn)
                continue;
            // Tested before the end, so an event that fits is returned even if it is an end event
            // itself.
            if (fits(battleEvent))
                return record;
            // An active skill is searched past the ends of passive ones inside it, so states that
            // those give are found with it too.
            if (battleEvent is EndTurnEvent || (skill.IsPassive ? battleEvent is EndPassiveSkillEvent : battleEvent is EndSkillEvent))
                return null;
        }

        return null;
    }

    /// <summary>Marks whom the skill's first effect is aimed at. What passive skills do meanwhile doesn't count.</summary>
    private void FindTargetSkillEvent(int turn)
    {
        // True between the start and the end of a passive effect. With passive start, buff on A,
        // passive end, damage on B, only B is marked.
        var isInPassive = false;
        foreach (var record in skillEvents)
        {
            if (record.BattleEvent.Turn != turn)
                continue;

            if (record.BattleEvent is StartPassiveSkillEffectEvent)
                isInPassive = true;
            else if (record.BattleEvent is EndPassiveSkillEffectEvent)
                isInPassive = false;
            // Skipping here also passes over end events inside a passive part, so they can't stop
            // the search early.
            if (isInPassive)
                continue;

            if (record.BattleEvent is DamageEvent or AddAbnormalStateEvent or AddBuffEvent)
                record.UnitData!.GetUnitHandler().SetTarget(true);
            else if (record.BattleEvent is EndSkillEvent or EndSkillEffectEvent)
                return;
        }
    }

    // Which row of the tables an event is about

    private static ISkillEffect? GetSkillEffect(UnitData unitData, SkillsTemplate template, EffectInfo effectInfo)
    {
        // Asks the template for its effects at the level of each active skill the unit has now,
        // and takes the first row whose subsection is the effect's name. Only if no level matches
        // are the rows of all levels searched; null means that none has the name.
        foreach (var skill in unitData.Unit.GetActiveSkills())
        {
            if (template.GetActiveEffects(skill.GetLevel())?.Find(IsIt) is { } effect)
                return effect;
        }

        // The blow may have raised the very skill that dealt it.
        return template.Effects.SelectMany(static level => level).FirstOrDefault(IsIt);

        bool IsIt(ISkillEffect effect) => effect.GetSubsection() == effectInfo.TemplateName;
    }

    /// <summary>
    /// Works like GetSkillEffect, but the event brings no template, so the unit's own passive
    /// skills are searched: first at their present level, then at any level.
    /// </summary>
    private static ISkillEffect? GetPassiveSkillEffect(UnitData unitData, EffectInfo effectInfo)
    {
        foreach (var skill in unitData.Unit.GetAllSkills())
        {
            if (skill.Template.Type == SkillType.Passive && skill.Template.GetPassiveSkillEffects(skill.GetLevel())?.Find(IsIt) is { } effect)
                return effect;
        }

        return unitData.Unit.GetAllSkills().SelectMany(static skill => skill.Template.PassiveEffects).SelectMany(static level => level).FirstOrDefault(IsIt);

        bool IsIt(ISkillEffect effect) => effect.GetSubsection() == effectInfo.TemplateName;
    }

    /// <summary>
    /// One burst of numbers and one pose are enough for a skill: only its first damage is shown, and of its states those
    /// that no stronger one before them hides.
    /// </summary>
    /// <returns>What is shown, and the states that only get an icon.</returns>
    internal static (List<ISkillEffect> Execution, List<SkillsEffectsAbnormalStateTemplate> Except) CheckDuplicateSkillEffects(List<ISkillEffect> effects)
    {
        // Grows while the effects are gone through, so an effect is only compared with those
        // before it that are still shown.
        var execution = new List<ISkillEffect>();
        var except = new List<SkillsEffectsAbnormalStateTemplate>();
        foreach (var effect in effects)
        {
            // A second damage is dropped without an entry in the other list, as its events are
            // shown with the first. Types other than damage and states aren't hidden.
            var isHidden = effect.Type() switch
            {
                SkillEffectType.Damage => execution.Exists(static shown => shown.Type() == SkillEffectType.Damage),
                SkillEffectType.AbnormalState => IsHidden(effect.GetAbnormalStateTemplate()!),
                _ => false,
            };
            if (!isHidden)
                execution.Add(effect);
        }

        return (execution, except);

        bool IsHidden(SkillsEffectsAbnormalStateTemplate state)
        {
            var shownStates = execution.FindAll(static shown => shown.Type() == SkillEffectType.AbnormalState);
            // The same state twice needs one pose only; the second becomes an icon.
            if (shownStates.Exists(shown => shown.GetAbnormalStateTemplate()!.Type == state.Type))
            {
                except.Add(state);
                return true;
            }

            var priority = GetPriorityAbnormalState(state.Type);
            // A stronger state hides only what follows it: Sleep and then Stun are both shown,
            // since nothing before Stun outranks it.
            var stronger = shownStates.FindIndex(shown => PriorityOf(shown) > priority);
            if (stronger < 0)
                return false;

            // A hidden state also pulls down weaker ones that stood before the stronger. For
            // Sleep, Stun, Restrict, the third finds Stun at index 1, and Sleep before it has 1
            // against 3, so Sleep and Restrict become icons and only Stun is shown. Removing is
            // possible here because shownStates is a separate list.
            foreach (var weaker in shownStates.Take(stronger).Where(shown => PriorityOf(shown) < priority))
            {
                except.Add(weaker.GetAbnormalStateTemplate()!);
                execution.Remove(weaker);
            }

            except.Add(state);
            return true;
        }

        static int PriorityOf(ISkillEffect effect) => GetPriorityAbnormalState(effect.GetAbnormalStateTemplate()!.Type);
    }

    /// <summary>
    /// Restrict stands above Sleep here and below it in PoseRank, so the two tables can't be
    /// merged. Types with 0 don't hide one another, but any ranked state before them hides them.
    /// </summary>
    private static int GetPriorityAbnormalState(AbnormalStateType type) => type switch
    {
        AbnormalStateType.Stun => 5,
        AbnormalStateType.Freezing => 4,
        AbnormalStateType.Restrict => 3,
        AbnormalStateType.Sleep => 1,
        _ => 0,
    };

    // Hits

    private IEnumerator PrepareEffectInvoke(List<SkillEvent> records, UnitData caster, int skillIndex, int fireTime)
    {
        foreach (var record in records)
        {
            // A single hit sets out at once, even if its record has a delay; ShowDamages still
            // waits for that delay.
            if (records.Count > 1)
                yield return ShowDelay(record);

            var (hitter, slot) = FindHitter(record, caster, skillIndex);
            // The hitter may be another unit than the caster, so the time is handed to the handler
            // that plays the effect.
            hitter.GetEffectHandler().SetFireTime(fireTime);
            hitter.GetEffectHandler().Skill(record, slot);
        }
    }

    /// <summary>Who hits back meanwhile, or has a wolf that bites as well, shows that skill and not the one it happens in.</summary>
    internal static (UnitData Hitter, int Slot) FindHitter(SkillEvent record, UnitData caster, int skillIndex)
    {
        // Without a source the caster counts as the hitter. The slot comes from the damage's own
        // skill if it has one, index 2 giving slot 3; otherwise the slot of the running skill is
        // used.
        var hitter = record.Source ?? caster;
        return (hitter, DamageOf(record)?.SkillsTemplate is { } skill ? hitter.Unit.GetFightSkillIndex(skill.StringId) + 1 : skillIndex);
    }

    private static IEnumerator ShowDelay(SkillEvent record)
    {
        // Turns milliseconds into seconds, 250 into 0.25. With no delay it ends without waiting.
        if (record.GetDelay() > 0)
            yield return new JinterCoroutineTime(record.GetDelay() / 1000f);
    }

    private IEnumerator ShowDamages(List<SkillEvent> records)
    {
        // What a skill costs its own user comes last.
        var consumed = records.FindAll(static record => DamageOf(record) is { SkillDamageType: SkillDamageType.Consumed });
        // The pattern needs a damage set, so a record without one lands in neither list and is
        // passed over.
        var hits = records.FindAll(static record => DamageOf(record) is { SkillDamageType: not SkillDamageType.Consumed });
        while (hits.Count > 0)
        {
            var record = hits[0];
            yield return ShowDelay(record);
            var damaged = record.UnitData!;
            // The first hit draws in all additional hits on the same unit that are left. With hit,
            // extra, hit, extra on one unit, the first blow shows three numbers and the second
            // just its own.
            var group = hits.FindAll(hit => hit == record || (hit.UnitData == damaged && IsAdditionalHit(DamageOf(hit)!)));
            // The group contains the first record, so the list gets shorter in each round and the
            // loop ends.
            hits.RemoveAll(group.Contains);
            var attacker = record.Source;
            // Damage without a source still shows its numbers and updates the health bar, but adds
            // to no tally and writes no log line.
            if (attacker is not null)
            {
                attacker.AddDamageDealt(DamageOf(record)!);
                foreach (var hit in group)
                {
                    damaged.AddDamageTaken(DamageOf(hit)!);
                    if (DamageOf(hit) is { SkillDamageType: SkillDamageType.Poison or SkillDamageType.Burn or SkillDamageType.Bleed })
                        continue; // long after the skill that the line would name
                    Hud.AddBattleLog(StringsHelper.GetMessage(
                        StringsHelper.Message.LogDamaged, attacker.Unit.Nickname, currentSkillName, damaged.Unit.Nickname, DamageOf(hit)!.GetTotalDamage()));
                }
            }

            StartDamaged(group, attacker, damaged);
            damaged.GetEffectHandler().Hit();
            damaged.GetUnitHandler().Damage();
            // Lowers what StartDamaged has just raised; the two belong together here and in the
            // loop below.
            DecreaseAnimationStack();
            damaged.GetUnitHandler().SetTarget(false);
            Hud.UpdateHp(damaged);
        }

        // The cost shows its number and updates the bar, but there is no hit effect, no pose and
        // no entry in the tallies.
        foreach (var record in consumed)
        {
            StartDamaged([record], record.Source, record.UnitData!);
            DecreaseAnimationStack();
            Hud.UpdateHp(record.UnitData!);
        }
    }

    /// <summary>
    /// Null for any event that isn't damage, which lets callers test the kind and the set in one
    /// pattern.
    /// </summary>
    private static DamageSet? DamageOf(SkillEvent record) => (record.BattleEvent as DamageEvent)?.DamageSet;

    /// <summary>The numbers of one blow: the hit itself, then what the attacker's sets add to it.</summary>
    private void StartDamaged(List<SkillEvent> group, UnitData? attacker, UnitData damaged)
    {
        // Leaves the animation count raised; the caller has to lower it after each call.
        IncreaseAnimationStack();
        var delay = 0f;
        // Sets the numbers apart so that they don't cover each other: three hits appear at 0, 0.3
        // and 0.6 seconds. A text over the attacker shares the delay of its hit.
        foreach (var hit in group)
        {
            var damage = DamageOf(hit)!;
            if (attacker is not null && GetPowerOfRace(damage, attacker.Unit) is { } message)
                Hud.ShowCommonFloatingText(attacker, StringsHelper.GetMessage(message), delay, Colours.Cream);
            Hud.ShowDamage(damaged, damage, delay);
            delay += NumberGap;
        }
    }

    /// <summary>
    /// Names the race whose set stands behind an additional hit, or gives null for no text. Human
    /// and Elf also need the matching damage type, while Orc depends on the kind of hit alone.
    /// </summary>
    private static StringsHelper.Message? GetPowerOfRace(DamageSet damage, Unit attacker)
    {
        return damage.AdditionalHitType switch
        {
            DamageEffect.AdditionalHitType.MagicalAttackCalucaltedWithPhysicalAttack when damage.DamageType == DamageType.Physical && Has(RaceType.Human) =>
                StringsHelper.Message.PowerOfHuman,
            DamageEffect.AdditionalHitType.PhysicalAttackCalculatedWithMagicalAttack when damage.DamageType == DamageType.Magical && Has(RaceType.Elf) =>
                StringsHelper.Message.PowerOfElf,
            DamageEffect.AdditionalHitType.PhysicalAttackCalculatedWithHp when Has(RaceType.Orc) => StringsHelper.Message.PowerOfOrc,
            _ => null,
        };

        // The set has to be at level 1 at least; without it the hit is shown with its number only.
        bool Has(RaceType race) => attacker.ItemInfo.GetRaceSetInfo(race).Level > 0;
    }
}
