/*
 * Takes the events that the session has gathered and decides when each takes effect.
 * ProcessAndClearEvents handles battle events first and UI events second, clearing each list after
 * its pass. ProcessEvent turns what must be shown in its time into SkillEvent records in
 * skillEvents, which the timed steps look up by turn; the rest refreshes the HUD, updates the
 * status of other battles or goes to Items. The later methods serve those steps with the question
 * for a new skill, with sounds and with the work after a death.
 */
using ClientDataContainer;
using GameContents.Battle.Events;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine.Sound;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Takes in what has happened: some of it is shown in its time, the rest changes the player's screen at once.</summary>
public abstract partial class BaseBattleScene
{
    /// <summary>
    /// In order of arrival, except that a working trap changes places with the move of its victim;
    /// see AddSkillEvent.
    /// </summary>
    private readonly List<SkillEvent> skillEvents = [];

    private static SoundPlayer Sounds => SoundManager.Instance.SoundPlayer;

    private void ProcessAndClearEvents()
    {
        ProcessEvents(Session.GetInvokedEvents());
        // Clearing comes after processing, so that the next call does not handle the same events
        // again.
        Session.ClearInvokedEvents();
        ProcessUiEvents(Session.GetInvokedUiEvents());
        Session.ClearInvokedUiEvents();
        Rounds.ShowDamageUpTurn();
    }

    protected virtual void ProcessEvents(List<(Unit Unit, BattleEvent Event)> events)
    {
        // Counts by index and reads Count each time. If handling an event adds another to this
        // list, it is still processed in this pass, whereas a foreach would throw.
        for (var i = 0; i < events.Count; i++)
        {
            var (unit, battleEvent) = events[i];
            // A unit that is not found here fights in another battle, and its event goes to Items
            // instead.
            if (Units.GetUnitData(unit) is { } unitData)
                ProcessEvent(unitData, battleEvent);
            else
                Items.ProcessEventOfOtherBattle(unit, battleEvent);
        }
    }

    protected void ProcessEvent(UnitData unitData, BattleEvent? battleEvent)
    {
        switch (battleEvent)
        {
            case StartTurnEvent:
                // A new turn puts the state machine on to the next action at once, although the
                // record itself is queued like the others.
                ChangeState(State.NextSkillAction);
                AddSkillEvent(unitData, battleEvent);
                break;
            // These wait as records until their turn is shown. An event type missing from this
            // list and without a case of its own falls through to Items.ProcessEvent at the end.
            case EndTurnEvent or MoveEvent or StartPassiveSkillEffectEvent or EndPassiveSkillEffectEvent or EffectResistanceEvent or MoveImmediatelyEvent
                or ReviveEvent or DamageEvent or DieEvent or StartSkillEvent or StartPassiveSkillEvent or EndPassiveSkillEvent or StartSkillEffectEvent
                or EndSkillEffectEvent or EndSkillEvent or AddAbnormalStateEvent or RemoveAbnormalStateEvent or AddBuffEvent or RemoveBuffEvent or HealEvent
                or LevelUpEvent or AskSkillLevelUpEvent or DropItemEvent or ReduceAllSkillsCooltimeEvent or TrapCreatedEvent or TrapDestroyedEvent
                or CreateNewUnitEvent:
                AddSkillEvent(unitData, battleEvent);
                break;
            case RefreshSkillEvent:
                Hud.RefreshSkills();
                break;
            // While the battle is still on, the condition fails and the event is handled by the
            // last case, through Items. Null matches no case and is ignored.
            case RefreshGoldEvent when Session.IsBattleEnded():
                Hud.RefreshGold();
                Hud.RefreshAllShops();
                Hud.RefreshDetailPopupIsBuyable();
                break;
            case BattleStatusEvent status:
                ProcessBattleStatus(unitData, status);
                break;
            case not null:
                Items.ProcessEvent(unitData, battleEvent);
                break;
        }
    }

    private void AddSkillEvent(UnitData unitData, BattleEvent battleEvent)
    {
        var source = Units.GetUnitData(Session.GetSource(battleEvent));
        // The target depends on the kind of event: a heal takes its source, while damage, states
        // and buffs take the unit that reported them. Others have none, and for a destroyed trap
        // this means that nobody stepped into it.
        var target = battleEvent switch
        {
            HealEvent => source,
            DamageEvent or AddAbnormalStateEvent or AddBuffEvent => unitData,
            _ => null,
        };
        var record = new SkillEvent(unitData, battleEvent, target) { Source = source };

        // A trap goes off before its victim is announced to have moved. It is shown when the victim has arrived.
        if (battleEvent is MoveEvent or MoveImmediatelyEvent && skillEvents is [.., { BattleEvent: TrapDestroyedEvent { Reason: TrapDestroyedReason.Worked } } trap])
        {
            // Looks no further back than the last record. A queue ending in the trap ends in the
            // move and then the trap, which now names the moving unit as its target. The variable
            // is reused, so the Add below appends the trap.
            skillEvents[^1] = record;
            record = new SkillEvent(trap.UnitData, trap.BattleEvent, unitData);
        }

        skillEvents.Add(record);
    }

    /// <summary>How the other battles of the round stand.</summary>
    private static void ProcessBattleStatus(UnitData unitData, BattleStatusEvent statusEvent)
    {
        if (CurrentGame is not { } game)
            return;

        var isBlue = game.IsBlueTeamPlayer(unitData.Unit.Nickname);
        var statuses = new List<BattleStatusData>();
        foreach (var status in statusEvent.OtherBattleStatuses)
        {
            var (ally, enemy) = (status.AllyParty, status.EnemyParty);
            // Either leader is enough to find the battle. If both searches fail, the entry is
            // logged and skipped, so the result may be shorter than the incoming list.
            if ((game.GetRelatedBattle(ally.LeaderNickname) ?? game.GetRelatedBattle(enemy.LeaderNickname)) is not { } battle)
            {
                Log.Error("cannot find battle");
                continue;
            }

            // Outside PvP the enemy leader may not be found by name, and the first enemy unit
            // stands in, if there is one. In PvP the leader stays null.
            var enemyLeader = battle.GetUnit(enemy.LeaderNickname) ?? (game.IsPvpRound() ? null : battle.GetAllEnemyUnits().FirstOrDefault());
            statuses.Add(new BattleStatusData
            {
                AllyPartyStatusData = Make(battle.GetUnit(ally.LeaderNickname), ally.Percentage),
                EnemyPartyStatusData = Make(enemyLeader, enemy.Percentage),
            });
        }

        unitData.SetOtherBattleStatus(statusEvent.OtherBattleTurn, statuses);

        // A leader is an ally when on the same team as the unit that received the event, be it
        // blue or red. Without a leader the answer is false, but the percentage is kept.
        PartyStatusData Make(Unit? leader, int percentage) => new()
        {
            PartyLeader = leader,
            Percentage = percentage,
            IsAlly = leader is not null && (isBlue ? game.IsBlueTeamPlayer(leader.Nickname) : game.IsRedTeamPlayer(leader.Nickname)),
        };
    }

    // What players do beside the fight

    protected virtual void ProcessUiEvents(List<IClientEvent> uiEvents)
    {
        for (var i = 0; i < uiEvents.Count; i++)
            ProcessUiEvent(uiEvents[i]);
    }

    protected void ProcessUiEvent(IClientEvent? uiEvent)
    {
        if (uiEvent is ChangedInitiaiXEvent changed)
            ProcessChangeInitXEvent(changed);
        else if (uiEvent is EmoticonEvent emoticon)
            ProcessEmoticonEvent(emoticon);
    }

    private void ProcessChangeInitXEvent(ChangedInitiaiXEvent changed)
    {
        // Passed on for whoever moved, so that the choice of teammates becomes visible too. The
        // hero's own next position is changed further down, and only if the names match.
        Rounds.ChoiceStartPoint.ChangeInitX(changed.Nickname, changed.InitialXOffset);

        // Teammates choose too, but only for themselves.
        if (Session.Battle?.GetPlayingUnit() is { } hero && hero.Nickname == changed.Nickname)
            hero.ChangeNextRoundInitialX(changed.InitialXOffset);
    }

    private void ProcessEmoticonEvent(EmoticonEvent emoticon)
    {
        // Looks through both sides by name; the last argument tells the HUD whether the speaker is
        // an enemy. Nothing appears for a name found on neither side.
        if (AllyDatas.Find(IsHis) is { } ally)
            Hud.ShowEmoticonChat(ally, emoticon.Index, false);
        if (EnemyDatas.Find(IsHis) is { } enemy)
            Hud.ShowEmoticonChat(enemy, emoticon.Index, true);

        bool IsHis(UnitData unitData) => unitData.Unit.Nickname == emoticon.Nickname;
    }

    // Skills to learn

    /// <summary>The question waits its turn like everything else that happens.</summary>
    private void AskLevelUp(List<Skill> candidates)
    {
        // Asks nothing while turns are replayed after a reconnect, nor without an unspent point.
        // The inserted event comes back through ProcessEvent, which queues it among the records.
        if (!Session.IsReconnectReplayTurn() && Session.Battle?.GetPlayingUnit() is { } hero && hero.IsHaveLevelUpPoint())
            Session.InsertEvents(hero, new AskSkillLevelUpEvent(-1, Battle.CurrentTurn, candidates));
    }

    protected void ProcessSkillLevelUp(List<Skill> candidates)
    {
        // Several things can rule the question out by the time it is due: the tutorial holds it
        // back, there is no controller, a choice is already open, or the point is gone. Comparing
        // with != true also covers a missing battle or hero.
        if (SkillLevelUpPendingByTutorial || Session.SkillLevelUpController is not { } controller || controller.IsChoosingSkill()
            || Session.Battle?.GetPlayingUnit()?.IsHaveLevelUpPoint() != true)
        {
            return;
        }

        var popup = OpenPopup<PopupSkillLevelUp>();
        // Set before the popup is shown and taken back in its callback, so the controller knows
        // about the open question throughout.
        controller.SetAskedPopup(true);
        popup.Init(controller, candidates, () =>
        {
            // A result of -1 means that no skill was picked. Nothing is sent then, but the mark is
            // still cleared.
            var choice = controller.GetLevelUpSkill(ItemController.GetCurrentTurn());
            if (choice != -1)
                SyncLevelUpSkill(choice);
            controller.SetAskedPopup(false);
        });
        popup.Show();
    }

    // Services of what is shown

    private void CombatPowerAllRefresh()
    {
        foreach (var unitData in Units.All)
        {
            if (!unitData.IsDead())
                unitData.CombatPowerRefresh();
        }
    }

    private static void PlayAbnormalSound(AbnormalStateType type)
    {
        // States not listed give null, which PlayForAll passes over in silence. The protective
        // ones and a few others share the buff sound.
        var sound = type switch
        {
            AbnormalStateType.Stun => Sounds.Stun,
            AbnormalStateType.Sleep => Sounds.Sleep,
            AbnormalStateType.Restrict => Sounds.Restrict,
            AbnormalStateType.Freezing => Sounds.Frozen,
            AbnormalStateType.Burning => Sounds.Burning,
            AbnormalStateType.Bleed => Sounds.Bleed,
            AbnormalStateType.Hide or AbnormalStateType.Shield or AbnormalStateType.Provoke or AbnormalStateType.Immunity or AbnormalStateType.BloodSuckingHit
                or AbnormalStateType.CriticalDefence => Sounds.GetHitSound(HitSound.Buff),
            _ => null,
        };
        PlayForAll(sound);
    }

    /// <summary>Whoever gets the same thing a moment later shares the sound of the first.</summary>
    private static void PlayForAll(AudioSource? sound)
    {
        // The pattern fails for null as well as for a sound that is still running, so three units
        // stunned together are heard once.
        if (sound is { IsPlaying: false })
            sound.Play();
    }

    /// <summary>
    /// Called at the end of the death step, after the unit's Die. Dropped items are optional, but
    /// the set effects, the question for a new skill and OnAfterDieEvent follow in either case.
    /// </summary>
    private void AfterDieEventInvoke(UnitData dieUnitData)
    {
        if (Hud.IsAnyDroppedItem())
        {
            Sounds.DropItem.Play();
            Hud.ProcessDropItemEffects(dieUnitData);
        }

        Hud.RefreshSetEffect();
        Session.AskSkillLevelUp();
        OnAfterDieEvent(dieUnitData);
    }
}
