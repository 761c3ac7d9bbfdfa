/*
 * Turns the queued battle events into animations, sounds, numbers and HUD changes.
 * NextProcessSkillEvent takes one event from the front of skillEvents per call; a skill's start
 * event leads to ProcessStartSkillEvent, which builds a SkillPresentationState and schedules
 * SkillImpactStart, SkillFireStart, SkillImpactEnd and SkillAllEnd by the template's times. Those
 * steps reach ahead into the same queue and remove what they show, so an event is shown either by
 * its skill or later by NextProcessSkillEvent, but not by both. Raised animation counts have to be
 * lowered again on the same path, and ChangeState tells the scene whether to wait or go on.
 */
using System.Collections;
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.ContinuousStates;
using GameContents.Battle.Effects;
using GameContents.Battle.Events.UnitEvents;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// Shows the queued events of a turn. A skill takes three steps: the caster gets ready, the effects fly, and they arrive.
/// Each step takes the events that belong to it out of the queue.
/// </summary>
public abstract partial class BaseBattleScene
{
    /// <summary>
    /// In milliseconds, like the template times that AddEventCallback is given.
    /// </summary>
    private const int TrapRemovalTime = 300;

    /// <summary>Hits, heals and states of an effect that its row has a time for; all others come together with the last one.</summary>
    private const int TimedParts = 3;

    /// <summary>Seconds between numbers over the same unit.</summary>
    private const float NumberGap = 0.3f;

    private static readonly SKColor ResistedColour = Colours.Enemy;

    /// <summary>
    /// Set for move skills too, which leave currentSkill as it was, so after a move the two can
    /// speak of different skills. Log lines read it at the moment they are written.
    /// </summary>
    private string currentSkillName = "";
    /// <summary>
    /// Stays set after the skill has ended, until the next skill that isn't a move replaces it. A
    /// revival uses it to find the caster and the slot of the effect to play.
    /// </summary>
    private SkillPresentationState? currentSkill;

    /// <summary>One skill while it is shown.</summary>
    private sealed class SkillPresentationState
    {
        /// <summary>
        /// The timed steps read their times, sounds and category from here, so they don't depend on
        /// which skill is current when they run.
        /// </summary>
        public required SkillsTemplate Template { get; init; }

        public required UnitData UnitData { get; init; }

        public required string Name { get; init; }

        /// <summary>
        /// Queue searches compare this with the turn of an event, so that nothing from a later turn
        /// is drawn into the skill.
        /// </summary>
        public required int Turn { get; init; }

        /// <summary>Its place in the caster's list, from 1.</summary>
        public required int SkillIndex { get; init; }

        /// <summary>
        /// SkillImpactStart raises the animation count under this test and SkillAllEnd lowers it
        /// under the same one, so the answer must not change in between.
        /// </summary>
        public bool NeedAnimation => Template.IsNeedAnimation();

        /// <summary>
        /// Decides which start events name the skill's effects, and which end event closes the
        /// search in FindOfSkill.
        /// </summary>
        public bool IsPassive => Template.Type == SkillType.Passive;

        /// <summary>The effects to be shown.</summary>
        public List<ISkillEffect> ExecutionSkillEffects { get; set; } = [];

        /// <summary>States that are only told by an icon, because a stronger one is shown.</summary>
        public List<SkillEvent> ExceptAbnormalStateEffects { get; } = [];

        /// <summary>
        /// Filled by FireDamage when the hits set out and emptied by SkillImpactEnd as soon as they
        /// are handed to ShowDamages, so that they are counted and shown once.
        /// </summary>
        public List<SkillEvent> DamageEvents { get; set; } = [];
    }

    protected void NextProcessSkillEvent()
    {
        // An empty queue is the only way from here to WaitTurn; otherwise exactly one event is
        // handled per call.
        if (skillEvents.Count == 0)
        {
            ChangeState(State.WaitTurn);
            return;
        }

        var record = skillEvents[0];
        // It is taken out before it is handled, because the handlers below search and shorten the
        // same list.
        skillEvents.RemoveAt(0);
        var unitData = record.UnitData!;
        // An event without a case is dropped without being shown. That holds for a HealEvent that
        // no skill has taken out before it gets here.
        switch (record.BattleEvent)
        {
            case StartTurnEvent e:
                ShowTurn(unitData, e.IsAdditionalTurn);
                break;
            case EndTurnEvent:
                CombatPowerAllRefresh();
                Hud.UpdateStatus(unitData);
                Hud.RefreshGold();
                Hud.RefreshDetailPopupIsBuyable();
                Hud.RefreshAllShops();
                // Drops whatever counts are still open, so the next turn starts from zero.
                animationStack = 0;
                break;
            case StartSkillEvent e:
                Hud.SetCharacterUseSkillActive(e.Skill.skillId, unitData);
                ProcessStartSkillEvent(unitData, e.Skill.GetTemplateStringId(), e.Turn);
                break;
            case StartPassiveSkillEvent e:
                Hud.SetCharacterUseSkillActive(e.Skill.skillId, unitData);
                ProcessStartSkillEvent(unitData, e.Skill.GetTemplateStringId(), e.Turn);
                break;
            case StartSkillEffectEvent e:
                // FindEffects takes these events out when an active skill starts, so only what it
                // left comes here, such as the effect events of a move skill, which returns before
                // that search.
                ProcessDestroyedFacilityEvent(e.Turn, unitData);
                break;
            case StartPassiveSkillEffectEvent e:
                ProcessStartPassiveSkillEffectEvent(unitData, e);
                break;
            case ReviveEvent:
                unitData.GetUnitHandler().Revive();
                // Has to come before the pose is checked, since
                // CheckAndResetAnimaitonAbnormalStateUnit returns at once for a dead unit.
                unitData.Revive();
                CheckAndResetAnimaitonAbnormalStateUnit(unitData); // who falls stunned comes back stunned
                currentSkill?.UnitData.GetEffectHandler().Skill(record, currentSkill.SkillIndex);
                Hud.UpdateHp(unitData);
                Hud.UpdateStatus(unitData);
                break;
            case RemoveAbnormalStateEvent e:
                ProcessRemoveAbnormalStateEvent(e, unitData);
                break;
            case TrapDestroyedEvent:
                // The queue goes on only from the callback, when the trap's removal has been
                // shown.
                ShowTrapDestroyed(record, () => ChangeState(State.NextSkillAction));
                break;
            case RemoveBuffEvent e:
                ProcessRemoveBuffEvent(e, unitData);
                break;
            case EndSkillEffectEvent:
                ChangeState(State.NextSkillAction);
                break;
            case LevelUpEvent:
                Hud.UpdateLevel(unitData);
                break;
            case AskSkillLevelUpEvent e:
                ProcessSkillLevelUp(e.Candidates);
                break;
            case DropItemEvent e:
                Log.Debug($"[NextProcessSkillEvent] DropItemEvent Turn {e.Turn}");
                break;
            case EndSkillEvent e:
                // A move skill leaves the unit marked as active; the end of any other skill takes
                // the mark away.
                if (TemplateContainer<SkillsTemplate>.Find(e.Skill.skillId).SkillCategory != SkillCategoryType.MoveSkill)
                    unitData.GetUnitHandler().SetActiveTurn(false);
                ChangeState(State.NextSkillAction);
                break;
            case MoveEvent e:
                StartMoveActionEvent(unitData, e.New);
                break;
            case MoveImmediatelyEvent e:
                PlaceImmediately(unitData, e);
                break;
            case DieEvent e:
                Log.Debug($"[NextProcessSkillEvent] DieEvent Turn {e.Turn}");
                ProcessCharacterDead(unitData, e.Turn);
                break;

            // Poison hurts without any skill, and at higher speed the queue overtakes the last effects of a skill.
            case DamageEvent:
                // The list holds this one record, so ShowDamages has no additional hits to group
                // with it.
                this.Run(ShowDamages([record]));
                break;
            case AddBuffEvent e:
                ShowBuff(unitData, e.Buff);
                break;
            case AddAbnormalStateEvent or EffectResistanceEvent:
                ShowAbnormalState(record);
                break;
        }
    }

    private void ShowTurn(UnitData unitData, bool isAdditionalTurn)
    {
        // The loop covers the unit whose turn it is as well, so its own mark can only be set
        // afterwards.
        foreach (var other in Units.All)
        {
            other.GetUnitHandler().SetActiveTurn(false);
            other.GetUnitHandler().SetTarget(false);
        }

        unitData.GetUnitHandler().SetActiveTurn(true);
        if (isAdditionalTurn)
            Hud.ShowCommonFloatingText(unitData, StringsHelper.GetMessage(StringsHelper.Message.GetAdditionalTurn), 0, Colours.Cream);
    }

    /// <summary>
    /// Serves active and passive skills alike. It reads the queue ahead for the targets, effects
    /// and hidden states, and leaves the showing to the scheduled steps.
    /// </summary>
    private void ProcessStartSkillEvent(UnitData unitData, string templateStringId, int turn)
    {
        var template = TemplateContainer<SkillsTemplate>.Find(templateStringId);
        // An invalid template is only logged; the method goes on with it.
        if (template.IsInvalid())
            Log.Error($"SkillsTemplate is Invalid! Template id : {templateStringId}");
        currentSkillName = StringsTemplate.GetSkillNameString(template.Id);
        if (template.SkillCategory == SkillCategoryType.MoveSkill)
        {
            // The move is taken out of the queue here, so NextProcessSkillEvent won't play it a
            // second time. A move skill gets no timed steps, and without a move event nothing is
            // shown.
            if (FindFirstMoveEvent(turn) is { BattleEvent: MoveEvent move })
                StartMoveActionEvent(unitData, move.New);
            return;
        }

        // The callbacks below hold on to this local and not to the field, so they keep working on
        // their own skill even when the next one has already replaced currentSkill. The slot is
        // the list index plus one: index 0 gives 1.
        var skill = currentSkill = new SkillPresentationState
        {
            Template = template,
            UnitData = unitData,
            Name = currentSkillName,
            Turn = turn,
            SkillIndex = unitData.Unit.GetFightSkillIndex(templateStringId) + 1,
        };
        // Must run before FindEffects. It recognises passive parts by their
        // StartPassiveSkillEffectEvent, and FindEffects takes those events out for a passive
        // skill, after which the results would look like those of an active one.
        FindTargetSkillEvent(turn);
        (skill.ExecutionSkillEffects, var except) = CheckDuplicateSkillEffects(FindEffects(skill));
        foreach (var state in except)
        {
            // Takes the event of a hidden state out now, so that ShowAbnormalStates can't find it
            // and play its pose. It may also be a resistance; if the turn has neither, nothing is
            // kept.
            if (FindFirstAddAbnormalStateEvent(turn, state) is { } record)
                skill.ExceptAbnormalStateEffects.Add(record);
        }

        // The first pair frames the preparation: the caster's pose at its start, the firing at its
        // end. The other two steps act only when their time is over.
        AddEventCallback(template.PrepareTime, () => SkillImpactStart(skill), () => SkillFireStart(skill));
        AddEventCallback(template.FireTime, null, () => this.Run(SkillImpactEnd(skill)));
        AddEventCallback(template.ProcessTime, null, () => SkillAllEnd(skill));
    }

    /// <summary>
    /// Takes the effect events out of the queue and looks up the table row of each. Rows come back
    /// in the order of the events, which matters because CheckDuplicateSkillEffects favours what
    /// comes first.
    /// </summary>
    private List<ISkillEffect> FindEffects(SkillPresentationState skill)
    {
        var effects = new List<ISkillEffect>();
        if (skill.IsPassive)
        {
            foreach (var record in FindStartPassiveSkillEffectEvent(skill.Turn))
                Add(GetPassiveSkillEffect(record.UnitData!, ((StartPassiveSkillEffectEvent)record.BattleEvent).Effect));
        }
        else
        {
            foreach (var record in FindSkillEvent<StartSkillEffectEvent>(skill.Turn))
                Add(GetSkillEffect(record.UnitData!, skill.Template, ((StartSkillEffectEvent)record.BattleEvent).Effect));
        }

        return effects;

        // An event whose row isn't found is left out without a message; it is gone from the queue
        // all the same.
        void Add(ISkillEffect? effect)
        {
            if (effect is not null)
                effects.Add(effect);
        }
    }

    // The caster gets ready

    private void SkillImpactStart(SkillPresentationState skill)
    {
        var (template, unitData) = (skill.Template, skill.UnitData);
        if (template.SkillCategory == SkillCategoryType.Ultimate)
        {
            // Times are divided by the speed so that the layer keeps pace with the units. At speed
            // 2, with 600 to prepare and 900 to process, the arguments are 100, (600 + 900 + 300)
            // / 2 = 900, and 250.
            var speed = UnitHandler.GetAnimationSpeed();
            MainLayer.ShowUltimateEffect((int)(200 / speed), (int)((template.PrepareTime + template.ProcessTime + 300) / speed), (int)(500 / speed));
            unitData.GetEffectHandler().Ultimate(unitData.ObjectInScene);
            Sounds.GetUltimate(template.PrepareSound)?.Play();
        }

        if (skill.NeedAnimation)
            unitData.GetUnitHandler().Skill(skill.SkillIndex);
        ChangeState(State.WaitSkillAction);
        // Stays raised through all steps, until SkillAllEnd lowers it.
        if (skill.NeedAnimation)
            IncreaseAnimationStack();
        Hud.ShowSkillName(unitData, skill.Name, !skill.IsPassive, template.SkillCategory, 0);
    }

    // The effects fly

    private void SkillFireStart(SkillPresentationState skill)
    {
        // Only damage and instant effects do something here; buffs and states wait for
        // SkillImpactEnd. When FireInstant returns false, the effects after it aren't fired, but
        // SkillImpactEnd still goes through the whole list.
        foreach (var effect in skill.ExecutionSkillEffects)
        {
            if (effect.Type() == SkillEffectType.Damage)
                FireDamage(skill, effect);
            else if (effect.GetInstantTemplate() is { } instant && !FireInstant(skill, instant))
                return;
        }
    }

    /// <summary>
    /// Takes the damage events of the whole turn at once. That is enough because
    /// CheckDuplicateSkillEffects leaves a skill only one damage effect.
    /// </summary>
    private void FireDamage(SkillPresentationState skill, ISkillEffect effect)
    {
        var records = FindSkillEvent<DamageEvent>(skill.Turn);
        if (records.Count == 0)
            return;

        skill.DamageEvents = records;
        // Only hits that come from a skill and aren't additional get an effect that flies. The
        // others stay in DamageEvents and appear as numbers when the skill arrives.
        var selected = records.FindAll(static record => record.BattleEvent is DamageEvent { DamageSet: { SkillsTemplate: not null } damage } && !IsAdditionalHit(damage));
        // The index counts the selected hits and not the records, so an additional hit in between
        // doesn't use up one of the row's times.
        foreach (var (index, record) in selected.Index())
            record.SetDelay(FireDelayOf(effect, index));
        // Both run beside the scheduled steps: neither the hits' effects nor the sound holds up
        // the other or the loop over the effects.
        this.Run(PrepareEffectInvoke(selected, skill.UnitData, skill.SkillIndex, skill.Template.FireTime));
        this.Run(PlayHitSound(skill.Template));
    }

    /// <summary>It begins with the swing, so that the blow is heard when it is seen.</summary>
    private static IEnumerator PlayHitSound(SkillsTemplate template)
    {
        // In seconds: a FireTime of 800 at speed 2 and a swing of 0.1 give 0.4 - 0.1 = 0.3. If the
        // swing is as long as the flight or longer, the sound starts at once.
        var wait = template.FireTime / 1000f / UnitHandler.GetAnimationSpeed() - SoundPlayer.GetSwing(template.HitSound);
        if (wait > 0)
            yield return new JinterCoroutineTime(wait);
        Sounds.GetHitSound(template.HitSound).Play();
    }

    /// <summary>
    /// Indexes 0 to 2 read the row, from 3 on the delay is 0. Delays are waited for one after
    /// another, so 0 means together with the hit before.
    /// </summary>
    private static int FireDelayOf(ISkillEffect effect, int index) => index < TimedParts ? effect.GetFireDelay(index) : 0;

    /// <summary>
    /// None and Max both count as a plain hit; any other value marks an additional one.
    /// </summary>
    private static bool IsAdditionalHit(DamageSet damage) =>
        damage.AdditionalHitType is not (DamageEffect.AdditionalHitType.None or DamageEffect.AdditionalHitType.Max);

    /// <returns>False when nothing after it can be shown.</returns>
    private bool FireInstant(SkillPresentationState skill, SkillsEffectsInstantTemplate instant)
    {
        var (turn, caster, skillIndex) = (skill.Turn, skill.UnitData, skill.SkillIndex);
        // A type without a case, or one whose condition fails, such as Move with a value of 1,
        // shows nothing here and still returns true, so the effects after it go on.
        switch (instant.Type)
        {
            case InstantType.Move when instant.Value >= 2:
                ProcessWarriorRushEvent(turn, caster, skillIndex);
                break;
            case InstantType.Summon or InstantType.SummonSelf:
                ProcessSummonCharacter(turn, caster, skillIndex);
                break;
            case InstantType.RemoveTrap:
                ProcessDestroyedFacilityEvent(turn, caster);
                break;
            case InstantType.MoveToNearestEnemy or InstantType.MoveToNearestAlly:
                ProcessMoveToNearest(turn, skill.IsPassive, skillIndex, skill.Template.PrepareTime);
                break;
            case InstantType.ChangePositionWithFastestAlly:
                ProcessChangePositionWithFastestAlly(turn, skill.IsPassive);
                break;
            case InstantType.ReduceCooltime when !skill.IsPassive:
                foreach (var record in FindSkillEvent<ReduceAllSkillsCooltimeEvent>(turn))
                    caster.GetEffectHandler().Skill(record, skillIndex);
                break;
            // The narrower case has to stand first, as the plain Pull below takes any caster.
            case InstantType.Pull when caster.Unit.GetTemplateId() == Consts.BerserkerTemplateId:
                ProcessBerserkerPullEvent(caster, skill.Template, turn);
                break;
            case InstantType.Pull:
                ProcessMoveImmediatelyEvent(turn, isPassive: true, caster, skillIndex);
                break;
            case InstantType.Push:
                ProcessPushEvent(turn);
                break;
            case InstantType.MoveBack:
                // The only case that can return false, and so the only one that can stop the loop
                // in SkillFireStart.
                return FireMoveBack(turn);
            case InstantType.DispelAllBad or InstantType.DispelOneBad:
                FirePurification(skill);
                break;
            case InstantType.DispelAllGood or InstantType.DispelOneGood:
                // Remembers the unit of the event before, so that several buffs lost in a row play
                // one effect: for units A, A, B it plays twice. The buff itself is removed for
                // each event.
                UnitData? dispelled = null;
                foreach (var record in FindSkillEvent<RemoveBuffEvent>(turn))
                {
                    if (record.UnitData != dispelled)
                        SharedEffects(record.UnitData!).Dispel();
                    dispelled = record.UnitData;
                    ProcessRemoveBuffEvent((RemoveBuffEvent)record.BattleEvent, record.UnitData!);
                }

                break;
            case InstantType.CreateTrap:
                // Taking the events out here matters, since NextProcessSkillEvent has no case for
                // them.
                foreach (var record in FindSkillEvent<TrapCreatedEvent>(turn))
                {
                    var trap = (TrapCreatedEvent)record.BattleEvent;
                    FacilityManager.AddTrap(record.UnitData!, trap.TrapId, trap.Position);
                }

                break;
        }

        return true;
    }

    /// <summary>
    /// An active ultimate plays the caster's own effect for each removed state. Any other skill
    /// plays the shared effect once for a run of events on the same unit. The states are taken off
    /// in both cases.
    /// </summary>
    private void FirePurification(SkillPresentationState skill)
    {
        UnitData? purified = null;
        foreach (var record in FindSkillEvent<RemoveAbnormalStateEvent>(skill.Turn))
        {
            if (!skill.IsPassive && skill.Template.SkillCategory == SkillCategoryType.Ultimate)
                skill.UnitData.GetEffectHandler().Skill(record, skill.SkillIndex);
            else if (record.UnitData != purified)
                SharedEffects(record.UnitData!).Purify();
            purified = record.UnitData;
            ProcessRemoveAbnormalStateEvent((RemoveAbnormalStateEvent)record.BattleEvent, record.UnitData!);
        }
    }

    private bool FireMoveBack(int turn)
    {
        // Without a move there is nothing to wait for, and the false ends the firing of the
        // effects that follow.
        if (FindFirstMoveEvent(turn) is not { BattleEvent: MoveEvent move } record)
            return false;

        ChangeState(State.WaitSkillAction);
        // The count is raised when the step begins and lowered when it is over; only then may the
        // queue go on.
        AddEventCallback(
            EventPlayTimes.MoveTime,
            () =>
            {
                IncreaseAnimationStack();
                StepBack(record.UnitData!, move.New);
            },
            () =>
            {
                DecreaseAnimationStack();
                ChangeState(State.NextSkillAction);
            });
        return true;
    }

    private static Field.Effects.ShareEffectHandler SharedEffects(UnitData unitData) => unitData.GetEffectHandler().GetShareEffectHandler();

    // They arrive

    private IEnumerator SkillImpactEnd(SkillPresentationState skill)
    {
        // Sum of the hits' delays in milliseconds, added to the delay of a heal so that it doesn't
        // run ahead of the numbers. Hits with 0, 200 and 200 give 400, and a first heal with 100
        // of its own then waits 500.
        var damageEventDelay = 0;
        foreach (var effect in skill.ExecutionSkillEffects)
        {
            // The hits appear with the first effect in the list, whatever its type. ShowDamages
            // runs beside this routine and isn't waited for, which is why heals need the sum
            // above.
            if (skill.DamageEvents.Count > 0)
            {
                damageEventDelay += skill.DamageEvents.Sum(static record => record.GetDelay());
                this.Run(ShowDamages(skill.DamageEvents));
                skill.DamageEvents = [];
            }

            // Heals, buffs and states are waited for in this order, so the states of an effect
            // don't begin before its buffs are done.
            yield return ShowHeals(skill, effect, damageEventDelay);
            yield return ShowBuffs(skill, effect);
            yield return ShowAbnormalStates(skill, effect);
            Hud.UpdateStatus(skill.UnitData);
            InvokeNextSkillAction();
        }

        // Comes after the loop, when the stronger states have been shown. The hidden ones add
        // their icon, or the word that they were resisted, without pose or sound.
        foreach (var record in skill.ExceptAbnormalStateEffects)
        {
            if (record.BattleEvent is AddAbnormalStateEvent added)
                Hud.AddContinuousStates(record.UnitData!, added.AbnormalState);
            else
                ShowResisted(record.UnitData!);
        }
    }

    private IEnumerator ShowHeals(SkillPresentationState skill, ISkillEffect effect, int damageEventDelay)
    {
        // Takes the heals of the whole turn with the first effect, so they follow that effect's
        // delays, and the effects after it find none of them left.
        var heals = FindSkillEvent<HealEvent>(skill.Turn);
        foreach (var (index, record) in heals.Index())
        {
            record.SetDelay(damageEventDelay + FireDelayOf(effect, index));
            yield return ShowDelay(record);
            var (healed, heal) = (record.UnitData!, (HealEvent)record.BattleEvent);
            // A heal without a source still shows its number and log line, but is credited to
            // nobody and plays no healer's effect.
            if (record.Source is { } healer)
            {
                healer.AddHealDone(heal.Heal);
                healer.GetEffectHandler().Skill(record, skill.SkillIndex);
            }

            SharedEffects(healed).Healing();
            healed.GetUnitHandler().SetTarget(true);
            // Later heals are set back further: the third one has index 2 and gets 0.6 seconds.
            Hud.ShowHeal(healed, heal.Heal, index * NumberGap);
            var line = StringsHelper.GetMessage(StringsHelper.Message.LogHealed, skill.UnitData.Unit.Nickname, currentSkillName, healed.Unit.Nickname, heal.Heal);
            Hud.AddBattleLog($"<color=green>{line}</color>");
        }

        // Keeps the sound below from playing for an effect that healed nobody.
        if (heals.Count == 0)
            yield break;

        // The marks are cleared together at the end, so a unit stays marked while the others are
        // being healed.
        foreach (var record in heals)
            record.UnitData!.GetUnitHandler().SetTarget(false);
        Sounds.GetHitSound(HitSound.Heal).Play();
    }

    private IEnumerator ShowBuffs(SkillPresentationState skill, ISkillEffect effect)
    {
        // Searches anew in each round instead of making a list first: the wait inside gives
        // NextProcessSkillEvent time to take events from the queue, and a list made earlier could
        // then show them twice.
        for (var i = 0; FindOfSkill(skill, static battleEvent => battleEvent is AddBuffEvent) is { } record; i++)
        {
            // Must happen before the wait, or the queue could reach the same record meanwhile.
            skillEvents.Remove(record);
            record.SetDelay(FireDelayOf(effect, i));
            yield return ShowDelay(record);
            ShowBuff(record.UnitData!, ((AddBuffEvent)record.BattleEvent).Buff);
        }
    }

    /// <summary>
    /// Shared by the skill steps and by NextProcessSkillEvent, so a buff that the queue overtakes
    /// looks the same as one shown by its skill.
    /// </summary>
    private void ShowBuff(UnitData unitData, Buff buff)
    {
        SharedEffects(unitData).AddBuffInvoke(buff.StatType);
        Hud.AddContinuousStates(unitData, buff);
        Hud.UpdateStatus(unitData);
        PlayForAll(Sounds.GetHitSound(HitSound.Buff));
    }

    private IEnumerator ShowAbnormalStates(SkillPresentationState skill, ISkillEffect effect)
    {
        // States and resistances share one count, so a resisted state uses up one of the row's
        // times as well. The record leaves the queue before the wait, as in ShowBuffs.
        for (var i = 0; FindOfSkill(skill, static battleEvent => battleEvent is AddAbnormalStateEvent or EffectResistanceEvent) is { } record; i++)
        {
            skillEvents.Remove(record);
            record.SetDelay(FireDelayOf(effect, i));
            yield return ShowDelay(record);
            ShowAbnormalState(record);
        }
    }

    /// <summary>
    /// Whatever isn't an added state is treated as resisted, so callers may pass only these two
    /// kinds of event.
    /// </summary>
    private void ShowAbnormalState(SkillEvent record)
    {
        if (record.BattleEvent is AddAbnormalStateEvent added)
        {
            ProcessAddContinuousStatesCharacterState(record.UnitData!, added);
            PlayAbnormalSound(added.AbnormalState.Type());
        }
        else
        {
            ShowResisted(record.UnitData!);
        }
    }

    private void ShowResisted(UnitData unitData) =>
        Hud.ShowCommonFloatingText(unitData, StringsHelper.GetMessage(StringsHelper.Message.Resisted), 0, ResistedColour);

    /// <summary>
    /// Closes what SkillImpactStart opened; without it the count of an animated skill would stay
    /// raised until the turn ends.
    /// </summary>
    private void SkillAllEnd(SkillPresentationState skill)
    {
        if (skill.NeedAnimation)
            DecreaseAnimationStack();
        Hud.UpdateStatus(skill.UnitData);
        InvokeNextSkillAction();
    }

    /// <summary>
    /// Starts the trap's removal, waits TrapRemovalTime and only then takes it off the field. goOn
    /// runs last, so whatever it starts finds the trap gone.
    /// </summary>
    private void RemoveTrap(int trapId, Action goOn)
    {
        ChangeState(State.WaitSkillAction);
        AddEventCallback(
            TrapRemovalTime,
            () =>
            {
                ChangeState(State.WaitSkillAction);
                FacilityManager.InvokeRemoveFacility(trapId, FacilityType.Trap);
            },
            () =>
            {
                FacilityManager.RemoveTrap(trapId);
                goOn();
            });
    }
}
