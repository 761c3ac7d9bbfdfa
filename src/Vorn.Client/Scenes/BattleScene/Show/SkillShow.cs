/*
 * Runs a skill from its start event to its end. ProcessStartSkillEvent gathers the effects into a
 * SkillPresentationState and puts the callbacks on the timeline: SkillImpactStartCallback,
 * SkillFireStartCallback, SkillImpactEndCallback and SkillAllEndCallback. They consume records
 * from the shared event queue, so what an earlier step takes is gone for a later one, and the
 * order decides who shows an event. FireDamage hands its records to the arrival through
 * DamageEvents. Quiet passive skills go through the same callbacks at once, while
 * ProcessStartPassiveSkillEffectEvent handles passive moves at the start of a turn apart from all
 * this.
 */
using System.Collections;
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.Events.UnitEvents;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// Shows skills. Each takes three steps: the caster gets ready, the effects fly, and they arrive. Each step takes the
/// events that belong to it out of the queue.
/// </summary>
public sealed class SkillShow(BattleStage stage, Travels travels, SkillMoves moves, HitShow hits, StateShow states, TrapShow traps, DeathShow deaths)
{
    /// <summary>Hits, heals and states of an effect that its row has a time for; all others come together with the last one.</summary>
    private const int TimedParts = 3;

    /// <summary>
    /// The latest skill that isn't a plain move; it stays set after its end and is null until the
    /// first one. Only ShowRevival reads it, while the callbacks carry their own skill, so a new
    /// one doesn't disturb those still running.
    /// </summary>
    private SkillPresentationState? currentSkill;

    /// <summary>One skill while it is shown.</summary>
    private sealed class SkillPresentationState
    {
        public required SkillsTemplate Template { get; init; }

        public required UnitData UnitData { get; init; }

        public required string Name { get; init; }

        public required int Turn { get; init; }

        /// <summary>Its place in the caster's list, from 1.</summary>
        public required int SkillIndex { get; init; }

        public bool NeedAnimation => Template.IsNeedAnimation();

        public bool IsPassive => Template.Type == SkillType.Passive;

        /// <summary>The effects to be shown.</summary>
        public List<ISkillEffect> ExecutionSkillEffects { get; set; } = [];

        /// <summary>States that are only told by an icon, because a stronger one is shown.</summary>
        public List<SkillEvent> ExceptAbnormalStateEffects { get; } = [];

        /// <summary>
        /// Filled by FireDamage and emptied by the first pass of SkillImpactEndCallback, so the
        /// numbers are shown once.
        /// </summary>
        public List<SkillEvent> DamageEvents { get; set; } = [];
    }

    public void ProcessStartSkillEvent(UnitData unitData, string templateStringId, int turn)
    {
        var template = TemplateContainer<SkillsTemplate>.Find(templateStringId);
        if (template.IsInvalid())
            Log.Error($"SkillsTemplate is Invalid! Template id : {templateStringId}");
        // Set before the branch for moves, and read again when hits and heals are logged, so those
        // lines carry the name of the skill started last.
        hits.CurrentSkillName = StringsTemplate.GetSkillNameString(template.Id);
        // Walking has no effects to present: its MoveEvent goes straight to the travels, and
        // currentSkill keeps its old value.
        if (template.SkillCategory == SkillCategoryType.MoveSkill)
        {
            if (stage.Events.FindFirstMoveEvent(turn) is { BattleEvent: MoveEvent move })
                travels.StartMoveActionEvent(unitData, move.New);
            return;
        }

        var skill = currentSkill = new SkillPresentationState
        {
            Template = template,
            UnitData = unitData,
            Name = hits.CurrentSkillName,
            Turn = turn,
            SkillIndex = unitData.Unit.GetFightSkillIndex(templateStringId) + 1,
        };
        // Must come before FindEffects: it recognises passive answers by their
        // StartPassiveSkillEffectEvent, and FindEffects takes those records out for a passive
        // skill.
        stage.Events.FindTargetSkillEvent(turn, unitData);
        (skill.ExecutionSkillEffects, var except) = SkillEffectLookup.CheckDuplicateSkillEffects(FindEffects(skill));
        foreach (var state in except)
        {
            // Taken out now, so that ShowAbnormalStates doesn't find the event later and show a
            // hidden state in full. A resisted state is found here as well.
            if (stage.Events.FindFirstAddAbnormalStateEvent(turn, state) is { } record)
                skill.ExceptAbnormalStateEffects.Add(record);
        }

        if (IsQuiet(skill))
        {
            // Several often come in a row, and everybody would just stand there: they are shown together.
            SkillImpactStartCallback(skill);
            SkillFireStartCallback(skill);
            stage.Field.Run(SkillImpactEndCallback(skill));
            SkillAllEndCallback(skill);
            return;
        }

        // The first entry gets ready at its start and fires at its end. The other two act only
        // when their time is over, so the effects arrive after FireTime and the skill is closed
        // after ProcessTime.
        stage.Timeline.AddEventCallback(template.PrepareTime, () => SkillImpactStartCallback(skill), () => SkillFireStartCallback(skill));
        stage.Timeline.AddEventCallback(template.FireTime, null, () => stage.Field.Run(SkillImpactEndCallback(skill)));
        stage.Timeline.AddEventCallback(template.ProcessTime, null, () => SkillAllEndCallback(skill));
    }

    /// <summary>A passive skill after which everybody still stands where he stood, unhurt.</summary>
    private static bool IsQuiet(SkillPresentationState skill) =>
        skill.IsPassive && !skill.NeedAnimation && !skill.ExecutionSkillEffects.Exists(static effect =>
            effect.Type() == SkillEffectType.Damage || effect.GetInstantTemplate()?.Type is InstantType.Move or InstantType.MoveBack or InstantType.Flash
                or InstantType.Push or InstantType.Pull or InstantType.MoveToNearestAlly or InstantType.MoveToNearestEnemy or InstantType.ChangePositionWithFastestAlly
                or InstantType.Summon or InstantType.SummonSelf or InstantType.CreateTrap or InstantType.RemoveTrap or InstantType.Revive);

    private List<ISkillEffect> FindEffects(SkillPresentationState skill)
    {
        var effects = new List<ISkillEffect>();
        // A passive skill takes its effects only up to its EndPassiveSkillEvent and looks in all
        // skills of the unit in the record; an active one takes those of the turn and looks in its
        // own template.
        if (skill.IsPassive)
        {
            foreach (var record in stage.Events.FindStartPassiveSkillEffectEvent(skill.Turn))
                Add(SkillEffectLookup.GetPassiveSkillEffect(record.UnitData!, ((StartPassiveSkillEffectEvent)record.BattleEvent).Effect));
        }
        else
        {
            foreach (var record in stage.Events.FindSkillEvent<StartSkillEffectEvent>(skill.Turn))
                Add(SkillEffectLookup.GetSkillEffect(record.UnitData!, skill.Template, ((StartSkillEffectEvent)record.BattleEvent).Effect));
        }

        return effects;

        void Add(ISkillEffect? effect)
        {
            if (effect is not null)
                effects.Add(effect);
        }
    }

    /// <summary>Of somebody whom the current skill brings back.</summary>
    public void ShowRevival(SkillEvent record) => currentSkill?.UnitData.GetEffectHandler().Skill(record, currentSkill.SkillIndex);

    // The caster gets ready

    private void SkillImpactStartCallback(SkillPresentationState skill)
    {
        var (template, unitData) = (skill.Template, skill.UnitData);
        if (template.SkillCategory == SkillCategoryType.Ultimate)
        {
            var speed = UnitHandler.GetAnimationSpeed();
            // The times are divided by the animation speed: a PrepareTime of 500 and a ProcessTime
            // of 700 give 1500 with the 300 added, and 750 at speed 2.
            stage.Field.ShowUltimateEffect((int)(200 / speed), (int)((template.PrepareTime + template.ProcessTime + 300) / speed), (int)(500 / speed));
            unitData.GetEffectHandler().Ultimate(unitData.ObjectInScene);
            BattleStage.Sounds.GetUltimate(template.PrepareSound)?.Play();
        }

        if (skill.NeedAnimation)
            unitData.GetUnitHandler().Skill(skill.SkillIndex);
        stage.Timeline.Wait();
        // SkillAllEndCallback takes this back under the same condition, so NeedAnimation must not
        // change between the two.
        if (skill.NeedAnimation)
            stage.Timeline.IncreaseAnimationStack();
        stage.Hud.ShowSkillName(unitData, skill.Name, !skill.IsPassive, template.SkillCategory, 0);
    }

    // The effects fly

    private void SkillFireStartCallback(SkillPresentationState skill)
    {
        foreach (var effect in skill.ExecutionSkillEffects)
        {
            // Effects that are neither damage nor instant do nothing here; their events are shown
            // on arrival. A false from FireInstant ends the loop for all effects behind it.
            if (effect.Type() == SkillEffectType.Damage)
                FireDamage(skill, effect);
            else if (effect.GetInstantTemplate() is { } instant && !FireInstant(skill, instant))
                return;
        }
    }

    private void FireDamage(SkillPresentationState skill, ISkillEffect effect)
    {
        // Takes the damage of the whole turn and not only up to the skill's end, so blows struck
        // in answer are shown together with it.
        var records = stage.Events.FindSkillEvent<DamageEvent>(skill.Turn);
        if (records.Count == 0)
            return;

        skill.DamageEvents = records;
        // Only blows with a skill of their own that aren't additional get an effect that flies.
        // The rest stay in DamageEvents with a delay of 0 and are seen only on arrival.
        var selected = records.FindAll(static record => record.BattleEvent is DamageEvent { DamageSet: { SkillsTemplate: not null } damage } && !damage.IsAdditional);
        // The delay is kept in the record and used by PrepareEffectInvoke and again by
        // ShowDamages, which keeps several flights and their numbers in step.
        foreach (var (index, record) in selected.Index())
            record.SetDelay(FireDelayOf(effect, index));
        stage.Field.Run(hits.PrepareEffectInvoke(selected, skill.UnitData, skill.SkillIndex, skill.Template.FireTime));
        stage.Field.Run(PlayHitSound(skill.Template));
    }

    /// <summary>It begins with the swing, so that the blow is heard when it is seen.</summary>
    private static IEnumerator PlayHitSound(SkillsTemplate template)
    {
        // A FireTime of 600 at speed 1.5 is 0.4 seconds; with a swing of 0.1 the sound starts
        // after 0.3. If the swing is as long as that time or longer, it starts at once.
        var wait = template.FireTime / 1000f / UnitHandler.GetAnimationSpeed() - SoundPlayer.GetSwing(template.HitSound);
        if (wait > 0)
            yield return new JinterCoroutineTime(wait);
        BattleStage.Sounds.GetHitSound(template.HitSound).Play();
    }

    /// <summary>
    /// With five hits, 0 to 2 get the delays of the row, and 3 and 4 get 0 and follow the third
    /// directly.
    /// </summary>
    private static int FireDelayOf(ISkillEffect effect, int index) => index < TimedParts ? effect.GetFireDelay(index) : 0;

    /// <returns>False when nothing after it can be shown.</returns>
    private bool FireInstant(SkillPresentationState skill, SkillsEffectsInstantTemplate instant)
    {
        var (turn, caster, skillIndex) = (skill.Turn, skill.UnitData, skill.SkillIndex);
        // Kinds without a fitting case, such as Move with a Value below 2, show nothing here and
        // return true, so that the next effect gets its turn.
        switch (instant.Type)
        {
            case InstantType.Move when instant.Value >= 2:
                moves.ProcessWarriorRushEvent(turn, caster, skillIndex);
                break;
            case InstantType.Summon or InstantType.SummonSelf:
                deaths.ProcessSummonCharacter(turn, caster, skillIndex);
                break;
            case InstantType.RemoveTrap:
                traps.ProcessDestroyedFacilityEvent(turn, caster);
                break;
            case InstantType.MoveToNearestEnemy or InstantType.MoveToNearestAlly:
                moves.ProcessMoveToNearest(turn, skill.IsPassive, skillIndex, skill.Template.PrepareTime);
                break;
            case InstantType.ChangePositionWithFastestAlly:
                moves.ProcessChangePositionWithFastestAlly(turn, skill.IsPassive);
                break;
            case InstantType.ReduceCooltime when !skill.IsPassive:
                foreach (var record in stage.Events.FindSkillEvent<ReduceAllSkillsCooltimeEvent>(turn))
                    caster.GetEffectHandler().Skill(record, skillIndex);
                break;
            case InstantType.Pull when caster.Unit.GetTemplateId() == Consts.BerserkerTemplateId:
                moves.ProcessBerserkerPullEvent(caster, skill.Template, turn);
                break;
            case InstantType.Pull:
                moves.ProcessMoveImmediatelyEvent(turn, isPassive: true, caster, skillIndex);
                break;
            case InstantType.Push:
                moves.ProcessPushEvent(turn);
                break;
            case InstantType.MoveBack:
                return FireMoveBack(turn);
            case InstantType.DispelAllBad or InstantType.DispelOneBad:
                FirePurification(skill);
                break;
            case InstantType.DispelAllGood or InstantType.DispelOneGood:
                UnitData? dispelled = null;
                foreach (var record in stage.Events.FindSkillEvent<RemoveBuffEvent>(turn))
                {
                    // Plays once for each run of records on the same unit, while every buff is
                    // removed: records for A, A and B give two effects and three removals.
                    if (record.UnitData != dispelled)
                        SharedEffects(record.UnitData!).Dispel();
                    dispelled = record.UnitData;
                    states.ProcessRemoveBuffEvent((RemoveBuffEvent)record.BattleEvent, record.UnitData!);
                }

                break;
            case InstantType.CreateTrap:
                foreach (var record in stage.Events.FindSkillEvent<TrapCreatedEvent>(turn))
                {
                    var trap = (TrapCreatedEvent)record.BattleEvent;
                    traps.FacilityManager.AddTrap(record.UnitData!, trap.TrapId, trap.Position);
                }

                break;
        }

        return true;
    }

    private void FirePurification(SkillPresentationState skill)
    {
        UnitData? purified = null;
        foreach (var record in stage.Events.FindSkillEvent<RemoveAbnormalStateEvent>(skill.Turn))
        {
            // An active ultimate plays its own effect for each state it removes; otherwise the
            // shared one plays once per run of records on one unit.
            if (!skill.IsPassive && skill.Template.SkillCategory == SkillCategoryType.Ultimate)
                skill.UnitData.GetEffectHandler().Skill(record, skill.SkillIndex);
            else if (record.UnitData != purified)
                SharedEffects(record.UnitData!).Purify();
            purified = record.UnitData;
            states.ProcessRemoveAbnormalStateEvent((RemoveAbnormalStateEvent)record.BattleEvent, record.UnitData!);
        }
    }

    private bool FireMoveBack(int turn)
    {
        // Without the move, FireInstant passes this false on, and SkillFireStartCallback leaves
        // the remaining effects unfired.
        if (stage.Events.FindFirstMoveEvent(turn) is not { BattleEvent: MoveEvent move } record)
            return false;

        stage.Timeline.Wait();
        stage.Timeline.AddEventCallback(
            stage.Times.MoveTime,
            () =>
            {
                stage.Timeline.IncreaseAnimationStack();
                travels.ProcessBackMoveEffect(record.UnitData!, move.New);
            },
            () =>
            {
                stage.Timeline.DecreaseAnimationStack();
                stage.Timeline.GoOn();
            });
        return true;
    }

    private static Field.Effects.ShareEffectHandler SharedEffects(UnitData unitData) => unitData.GetEffectHandler().GetShareEffectHandler();

    // They arrive

    private IEnumerator SkillImpactEndCallback(SkillPresentationState skill)
    {
        var damageEventDelay = 0;
        foreach (var effect in skill.ExecutionSkillEffects)
        {
            if (skill.DamageEvents.Count > 0)
            {
                // The sum of the delays holds the heals back until the blows are through: delays
                // of 100, 200 and 300 put 600 milliseconds before the first heal.
                damageEventDelay += skill.DamageEvents.Sum(static record => record.GetDelay());
                stage.Field.Run(hits.ShowDamages(skill.DamageEvents));
                // A new list instead of clearing the old one, because ShowDamages has been handed
                // that one. Later passes then find no damage to show.
                skill.DamageEvents = [];
            }

            yield return ShowHeals(skill, effect, damageEventDelay);
            yield return ShowBuffs(skill, effect);
            yield return ShowAbnormalStates(skill, effect);
            stage.Hud.UpdateStatus(skill.UnitData);
            stage.Timeline.InvokeNextSkillAction();
        }

        foreach (var record in skill.ExceptAbnormalStateEffects)
        {
            // The records set aside in ProcessStartSkillEvent are of two kinds: a state gets its
            // icon without a pose, a resistance is shown as such.
            if (record.BattleEvent is AddAbnormalStateEvent added)
                stage.Hud.AddContinuousStates(record.UnitData!, added.AbnormalState);
            else
                stage.ShowResisted(record.UnitData!);
        }
    }

    private IEnumerator ShowHeals(SkillPresentationState skill, ISkillEffect effect, int damageEventDelay)
    {
        // Takes all heals of the turn at once, so they go by the delays of the effect that is
        // shown first.
        var heals = stage.Events.FindSkillEvent<HealEvent>(skill.Turn);
        foreach (var (index, record) in heals.Index())
        {
            record.SetDelay(damageEventDelay + FireDelayOf(effect, index));
            yield return HitShow.ShowDelay(record);
            var (healed, heal) = (record.UnitData!, (HealEvent)record.BattleEvent);
            // Without a healer in the battle nobody is credited and no skill effect plays, but the
            // number and the log line still appear; the line names the skill's user.
            if (record.Source is { } healer)
            {
                healer.AddHealDone(heal.Heal);
                healer.GetEffectHandler().Skill(record, skill.SkillIndex);
            }

            SharedEffects(healed).Healing();
            healed.GetUnitHandler().SetTarget(true, isFriend: true);
            stage.Hud.ShowHeal(healed, heal.Heal, index * HitShow.NumberGap);
            var line = StringsHelper.GetMessage(StringsHelper.Message.LogHealed, skill.UnitData.Unit.GetNicknameForUI(), hits.CurrentSkillName, healed.Unit.GetNicknameForUI(), heal.Heal);
            stage.Hud.AddBattleLog($"<color=green>{line}</color>");
        }

        if (heals.Count == 0)
            yield break;

        // The marks are taken off together after the last heal, and the sound is heard once,
        // however many were healed.
        foreach (var record in heals)
            record.UnitData!.GetUnitHandler().SetTarget(false);
        BattleStage.Sounds.GetHitSound(HitSound.Heal).Play();
    }

    private IEnumerator ShowBuffs(SkillPresentationState skill, ISkillEffect effect)
    {
        // Each pass takes one buff out of the queue until none is left before the skill's end, so
        // the first effect shows them all, and from the fourth on they come without a delay.
        for (var i = 0; stage.Events.FindOfSkill(skill.Turn, skill.IsPassive, static battleEvent => battleEvent is AddBuffEvent) is { } record; i++)
        {
            record.SetDelay(FireDelayOf(effect, i));
            yield return HitShow.ShowDelay(record);
            states.ShowBuff(record.UnitData!, ((AddBuffEvent)record.BattleEvent).Buff);
        }
    }

    private IEnumerator ShowAbnormalStates(SkillPresentationState skill, ISkillEffect effect)
    {
        // Resistances to forced moves were taken in the firing step and those to hidden states at
        // the start, so only the remaining ones are left to find here.
        for (var i = 0; stage.Events.FindOfSkill(skill.Turn, skill.IsPassive, static battleEvent => battleEvent is AddAbnormalStateEvent or EffectResistanceEvent) is { } record; i++)
        {
            record.SetDelay(FireDelayOf(effect, i));
            yield return HitShow.ShowDelay(record);
            states.ShowAbnormalState(record);
        }
    }

    private void SkillAllEndCallback(SkillPresentationState skill)
    {
        if (skill.NeedAnimation)
            stage.Timeline.DecreaseAnimationStack();
        stage.Hud.UpdateStatus(skill.UnitData);
        stage.Timeline.InvokeNextSkillAction();
    }

    /// <summary>Passive skills that answer something are shown with it; those that begin a turn are shown here.</summary>
    public void ProcessStartPassiveSkillEffectEvent(UnitData unitData, StartPassiveSkillEffectEvent started)
    {
        if (SkillEffectLookup.GetPassiveSkillEffect(unitData, started.Effect) is not { } effect)
        {
            Log.Warn($"StartPassiveSkillEffectEvent Not found! Passive Effct Subsection! template Name : {started.Effect.TemplateName}");
            return;
        }

        if (TemplateContainer<SkillsPassiveEffectsTemplate>.Find(effect.StringId).Action != PassiveActionType.TurnStart)
            return;

        switch (effect.GetInstantTemplate()?.Type)
        {
            // The condition itself takes the MoveEvent out of the queue, and it is tried only for
            // MoveBack. Without a move no case fits and nothing happens.
            case InstantType.MoveBack when stage.Events.FindFirstMoveEvent(started.Turn) is { BattleEvent: MoveEvent move } record:
                stage.Timeline.Wait();
                stage.Timeline.AddEventCallback(stage.Times.MoveTime, () => travels.ProcessBackMoveEffect(record.UnitData!, move.New), stage.Timeline.GoOn);
                break;
            case InstantType.MoveToNearestAlly or InstantType.MoveToNearestEnemy:
                moves.ProcessMoveToNearest(started.Turn, isPassive: true, 1 + unitData.Unit.GetFightSkillIndex(effect.StringId), delay: 0);
                break;
        }
    }
}
