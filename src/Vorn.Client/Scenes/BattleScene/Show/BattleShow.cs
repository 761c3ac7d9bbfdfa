/*
 * Turns the queue of battle events into what the player sees, one event per call. AddSkillEvent
 * resolves who caused an event and whom it concerns, and appends it to the stage's queue.
 * NextProcessSkillEvent takes the next record and hands it to the helper for its kind: travels,
 * states, hits, traps, skills or deaths. All of them share one BattleStage, whose timeline holds
 * the pace; an empty queue puts that timeline back to waiting for a turn. Start has to run once
 * the units are in the stage, because it puts each of them on its cell.
 */
using ClientDataContainer;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Skills;
using MorvelUtils.Log;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Shows what happens in a battle, one thing after the other.</summary>
public sealed class BattleShow
{
    private readonly BattleStage stage;
    private readonly Travels travels;
    private readonly StateShow states;
    private readonly HitShow hits;
    private readonly TrapShow traps;
    private readonly SkillShow skills;

    public BattleShow(BattleStage stage)
    {
        // The order matters: each helper receives the ones built before it, and a property or
        // field read too early would hand over null. Formation keeps the stage's own BattleUnits,
        // so units that join later are seen by it as well.
        this.stage = stage;
        Formation = new Formation(stage.Units, stage.Field);
        travels = new Travels(stage, Formation);
        states = new StateShow(stage, travels);
        Deaths = new DeathShow(stage, Formation, travels);
        hits = new HitShow(stage, Deaths);
        traps = new TrapShow(stage, travels, hits, states);
        skills = new SkillShow(stage, travels, new SkillMoves(stage, Formation, travels), hits, states, traps, Deaths);
    }

    public Formation Formation { get; }

    public DeathShow Deaths { get; }

    /// <summary>The hero's next skill is to be chosen.</summary>
    public event Action<List<Skill>>? SkillLevelUpAsked;

    /// <summary>
    /// Speaks of the queue only. After a DieEvent has been taken as the last record this is true,
    /// while the step of the fall may still be running in the timeline.
    /// </summary>
    public bool IsAllShown => stage.Events.Count == 0;

    /// <summary>The units must be there.</summary>
    public void Start()
    {
        traps.FacilityManager.SetMainLayer(stage.Field);
        // Makes one cell for each x from 0 up to the map's width less one, then enters the units
        // by their position; a unit outside that range would throw. The session must have its
        // battle by now.
        Formation.Fill(stage.Session.Battle!.Map.GetXSize());
    }

    /// <summary>Who comes back to a battle finds it as it stands, with the fallen, the traps and the states.</summary>
    public void ShowPresent()
    {
        foreach (var unitData in stage.Units.All)
        {
            // Asks the simulation's unit, as nothing has been shown of it yet. The fallen are laid
            // down at once, without a timed step.
            if (unitData.Unit.IsDead())
                Deaths.ShowFallen(unitData);
            else
                states.ShowPresent(unitData);
        }

        traps.ShowPresent(stage.Session.Battle!.Traps);
    }

    /// <summary>It is shown in its turn.</summary>
    public void AddSkillEvent(UnitData unitData, BattleEvent battleEvent)
    {
        // Null when the event has no source or when the source is on neither side of this battle.
        var source = stage.Units.GetUnitData(stage.Session.GetSource(battleEvent));
        // A heal is aimed at its source, while damage, states and buffs are aimed at the unit they
        // were recorded for. Other events carry no target.
        var target = battleEvent switch
        {
            HealEvent => source,
            DamageEvent or AddAbnormalStateEvent or AddBuffEvent => unitData,
            _ => null,
        };
        stage.Events.Add(new SkillEvent(unitData, battleEvent, target) { Source = source });
    }

    public void NextProcessSkillEvent()
    {
        // With nothing left the timeline goes to WaitTurn, so IsShowing turns false.
        if (stage.Events.TakeNext() is not { } record)
        {
            stage.Timeline.EndShow();
            return;
        }

        var unitData = record.UnitData!;
        // An event that fits no case shows nothing and leaves the timeline's state as it was.
        // Cases without GoOn don't change that state here; the helper they call may do so.
        switch (record.BattleEvent)
        {
            case StartTurnEvent e:
                ShowTurn(unitData, e.IsAdditionalTurn);
                break;
            case EndTurnEvent:
                EndTurn(unitData);
                break;
            case StartSkillEvent e:
                stage.Hud.SetCharacterUseSkillActive(e.Skill.skillId, unitData);
                skills.ProcessStartSkillEvent(unitData, e.Skill.GetTemplateStringId(), e.Turn);
                break;
            case StartPassiveSkillEvent e:
                stage.Hud.SetCharacterUseSkillActive(e.Skill.skillId, unitData);
                skills.ProcessStartSkillEvent(unitData, e.Skill.GetTemplateStringId(), e.Turn);
                break;
            case StartSkillEffectEvent e:
                traps.ProcessDestroyedFacilityEvent(e.Turn, unitData);
                break;
            case StartPassiveSkillEffectEvent e:
                skills.ProcessStartPassiveSkillEffectEvent(unitData, e);
                break;
            case ReviveEvent:
                Revive(record, unitData);
                break;
            case RemoveAbnormalStateEvent e:
                states.ProcessRemoveAbnormalStateEvent(e, unitData);
                break;
            case TrapDestroyedEvent:
                // GoOn is handed over as a callback and not called here, which leaves the moment
                // to the trap show.
                traps.ShowTrapDestroyed(record, stage.Timeline.GoOn);
                break;
            case RemoveBuffEvent e:
                states.ProcessRemoveBuffEvent(e, unitData);
                break;
            case EndSkillEffectEvent:
                stage.Timeline.GoOn();
                break;
            case LevelUpEvent:
                stage.Hud.UpdateLevel(unitData);
                break;
            case AskSkillLevelUpEvent e:
                SkillLevelUpAsked?.Invoke(e.Candidates);
                break;
            // Has to stand before the plain DropItemEvent case, which would otherwise take these
            // too. A party without such a list gives null, which is not true, so the drop is only
            // logged.
            case DropItemEvent e when unitData.IsPlayingCharacter && unitData.Unit.GetParty().ItemDatasInFriendShop?.Contains(e.ItemData.Id) == true:
                stage.Hud.ShowItemEffectText(unitData, StringsHelper.GetMessage(StringsHelper.Message.LootWithoutRoom), 0, isItemSetEffect: false);
                break;
            case DropItemEvent e:
                Log.Trace($"[NextProcessSkillEvent] DropItemEvent Turn {e.Turn}");
                break;
            case EndSkillEvent e:
                // After a move skill the unit keeps its mark as the active one; any other skill
                // takes it away.
                if (TemplateContainer<SkillsTemplate>.Find(e.Skill.skillId).SkillCategory != SkillCategoryType.MoveSkill)
                    unitData.GetUnitHandler().SetActiveTurn(false);
                stage.Timeline.GoOn();
                break;
            case MoveEvent e:
                travels.StartMoveActionEvent(unitData, e.New);
                break;
            case MoveImmediatelyEvent e:
                travels.PlaceImmediately(unitData, e);
                break;
            case DieEvent e:
                Log.Trace($"[NextProcessSkillEvent] DieEvent Turn {e.Turn}");
                // Adds a timed step to the timeline, so the fall is played when the steps before
                // it have ended.
                Deaths.ProcessCharacterDead(unitData, e.Turn);
                break;

            // Poison hurts without any skill, and at higher speed the queue overtakes the last effects of a skill.
            case DamageEvent:
                stage.Field.Run(hits.ShowDamages([record]));
                break;
            case AddBuffEvent e:
                states.ShowBuff(unitData, e.Buff);
                break;
            case AddAbnormalStateEvent or EffectResistanceEvent:
                states.ShowAbnormalState(record);
                break;
        }
    }

    private void ShowTurn(UnitData unitData, bool isAdditionalTurn)
    {
        foreach (var other in stage.Units.All)
        {
            // Marks are taken from everybody first, so that only the unit whose turn begins is
            // left with one.
            other.GetUnitHandler().SetActiveTurn(false);
            other.GetUnitHandler().SetTarget(false);
        }

        unitData.GetUnitHandler().SetActiveTurn(true);
        if (isAdditionalTurn)
            stage.Hud.ShowCommonFloatingText(unitData, StringsHelper.GetMessage(StringsHelper.Message.GetAdditionalTurn), 0, Colours.Cream);
    }

    private void EndTurn(UnitData unitData)
    {
        foreach (var other in stage.Units.All)
        {
            // Goes by who has been shown dead, not by the simulation, which may be ahead of the
            // show.
            if (!other.IsDead())
                other.CombatPowerRefresh();
        }

        stage.Hud.UpdateStatus(unitData);
        stage.Hud.RefreshGold();
        stage.Hud.RefreshDetailPopupIsBuyable();
        stage.Hud.RefreshAllShops();
        // A count left above zero would keep InvokeNextSkillAction from ever going on, so each
        // turn ends with a clean one.
        stage.Timeline.ClearAnimationStack();
        travels.EndTurn();
    }

    private void Revive(SkillEvent record, UnitData unitData)
    {
        // The figure and its data are revived before effects, states and the revival itself are
        // shown on them; the status display comes last and so reads the finished result.
        unitData.GetUnitHandler().Revive();
        unitData.Revive();
        StateShow.ShowEffects(unitData);
        states.CheckAndResetAnimaitonAbnormalStateUnit(unitData); // who falls stunned comes back stunned
        skills.ShowRevival(record);
        stage.Hud.UpdateHp(unitData);
        stage.Hud.UpdateStatus(unitData);
    }
}
