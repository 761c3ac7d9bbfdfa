/*
 * Runs a battle on screen, frame by frame. The constructor wires the layers, the show and the news
 * to one stage, and the first frame with a started battle builds units, map and HUD once. From
 * then on a frame drains the session's events: those with a place in the picture are queued in the
 * show, the rest act at once. Only when the timeline neither waits nor shows is the derived scene
 * asked for another turn, whose events are drained in the same frame. Once the battle has ended
 * and its events are shown, the derived scene's end jobs run, and PopupEndBattle gathers the
 * results and leads to the result scene.
 */
using GameContents.Battle;
using GameContents.Battle.Events;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Skills;
using GameContents.Battle.Units;
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI;
using Vorn.Engine.Input;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// Steps a battle and shows it. The simulation goes on only when everything that has happened so far was shown, so the
/// picture sets the pace and never changes the battle. How a battle is stepped, and what follows its end, is up to the
/// scenes that derive from this one.
/// </summary>
public abstract class BaseBattleScene : SceneBase, IRoundResults
{
    /// <summary>Players who have come less far are still being shown around and cannot leave.</summary>
    private const int BackKeyProgress = 3;

    /// <summary>Between two turns only the action gauges fill, and nobody wants to wait for them.</summary>
    protected const int TicksInFrame = 4;

    private bool initialized;
    /// <summary>
    /// True only after OnStartBattle has returned. After a failed set-up this stays false while
    /// initialized is true, and frames then stop short of the battle.
    /// </summary>
    private bool isReady;
    /// <summary>
    /// Decided when Escape goes down and read when it goes up, so a press that closed a popup does
    /// not also ask to leave on release.
    /// </summary>
    private bool isBackKeyFree;
    /// <summary>
    /// Set at the end of PopupEndBattle and makes later calls return at once.
    /// </summary>
    private bool isEnd;

    protected BaseBattleScene()
    {
        MainLayer = new MainLayer();
        // MakeHud is virtual and runs before the body of a derived constructor, so an override
        // cannot count on anything that body sets.
        Hud = MakeHud(MainLayer);
        // Units and timeline are taken from the stage, and the show is built on the same stage, so
        // what the show does to the timeline is what OnEveryFrame tests.
        var stage = new BattleStage(Session, Hud, MainLayer) { OnCompletedSetFocusAction = () => OnCompletedSetFocusAction() };
        (Units, Timeline) = (stage.Units, stage.Timeline);
        Show = new BattleShow(stage);
        Show.SkillLevelUpAsked += ProcessSkillLevelUp;
        Show.Deaths.Died += AfterDieEventInvoke;
        Items = new ItemNews(Session, Hud);
        Rounds = new RoundNews(Session, Hud, Units, this);
        Add([MainLayer, Hud, Rounds, Hud.PopupEmoticon, Hud.GainLayer, Hud.PopupCanvas]);
    }

    protected static BattleManager Session => BattleManager.Instance;

    /// <summary>
    /// Null when a battle runs without a game of rounds. The users in this class give that case a
    /// meaning of its own: battle music, stage -1, and teams split by ally and enemy.
    /// </summary>
    protected static GameManager? CurrentGame => BattleManager.Instance.GameManager;

    /// <summary>Only while the session has one.</summary>
    protected static Battle Battle => BattleManager.Instance.Battle!;

    protected BattleUnits Units { get; }

    /// <summary>
    /// Filled by MakeUnitDatas during set-up; code that runs earlier finds none of the battle's
    /// starting units here.
    /// </summary>
    protected List<UnitData> AllyDatas => Units.Allies;

    protected List<UnitData> EnemyDatas => Units.Enemies;

    protected MainLayer MainLayer { get; }

    protected UIManager Hud { get; }

    protected ItemNews Items { get; }

    protected RoundNews Rounds { get; }

    protected BattleShow Show { get; }

    protected BattleTimeline Timeline { get; }

    /// <summary>A lesson holds the question for the next skill back.</summary>
    protected bool SkillLevelUpPendingByTutorial { get; set; }

    // What the scenes for each kind of battle say

    /// <summary>Before the battle starts: its round, its panel, the way requests go.</summary>
    protected abstract void PrepareRound();

    protected abstract void ProcessChangedPlayerConnections();

    /// <summary>Goes on by one turn at most.</summary>
    protected abstract void ProcessRaceTurn();

    /// <summary>In every frame from the battle's end until the scene is left.</summary>
    protected abstract void ProcessEndRoundJobs();

    protected abstract void ProcessUserRequests();

    /// <summary>
    /// Reached through the end popup's callback, after the results have opened and the popup was
    /// closed.
    /// </summary>
    protected abstract void OnEndBattle();

    /// <summary>
    /// ProcessSkillLevelUp calls this only with a chosen skill; its -1 for no choice is held back
    /// there.
    /// </summary>
    protected abstract void SyncLevelUpSkill(int skillLevelUpRequest);

    public abstract bool GetPreviousRoundWinnerAtNextRound();

    public abstract (bool AllRoundFinished, bool Won, bool WonBefore) GetAllRoundFinishedAndResult();

    /// <summary>Whether there is another fight for which to learn.</summary>
    protected virtual bool CanPopupSkillLevelUpAfterBattleEnded() => CurrentGame?.CheckAllRoundFinished() is null;

    protected virtual UIManager MakeHud(MainLayer mainLayer) => new UIManager(mainLayer);

    /// <summary>
    /// Clicks on a unit are dropped while the skill question, the end popup or one of the two round
    /// toasts is up.
    /// </summary>
    protected virtual void UnitDataRaycastDetector(UnitHandler unitHandler)
    {
        if (!IsOpenPopup<PopupSkillLevelUp>() && !Rounds.ToastTimer.IsShow() && !Rounds.ToastWaitingPlayer.IsShow() && !IsOpenPopup<PopupBattleEnd>())
            Hud.OnClickUnitData(unitHandler);
    }

    /// <summary>
    /// Called before the timeline is tested for waiting or showing, so it also runs in frames in
    /// which the picture holds the battle back.
    /// </summary>
    protected virtual void CheckReceivedNextStartTurnFromServer()
    {
    }

    protected virtual void RefreshRoundString() => Rounds.RefreshRoundString();

    /// <summary>Between two rounds.</summary>
    protected virtual void RefreshNextRoundString() => Rounds.RefreshNextRoundString();

    /// <summary>The camera has settled after a move.</summary>
    protected virtual void OnCompletedSetFocusAction()
    {
    }

    /// <summary>
    /// The last step after a death, when dropped items and the skill question have been dealt with.
    /// </summary>
    protected virtual void OnAfterDieEvent(UnitData dieUnitData)
    {
    }

    protected virtual void LogAppsFlyer()
    {
    }

    protected virtual void CheckPingTooLate()
    {
    }

    // From the scene's start to the battle's

    protected override void OnFirstShown()
    {
        SetScreenWidthAndHeight();
        Log.Trace($"res {GetScreenWidth()} {GetScreenHeight()} {GetRatedScreenHeight()}");
        PrepareRound();
        PlayBGM();
        BattleAssetData.IsReturn = false;
        JinterSceneManager.SetCurrentScene(SceneType.BattleScene);
    }

    private static void PlayBGM()
    {
        var music = SoundManager.Instance.MusicPlayer;
        // The order of the cases counts: null comes first, so the guards can use CurrentGame, and
        // the guarded cases come before the general one for the same modes. A story round that is
        // both boss round and last round fails the first story guard and gets the final battle
        // music. Modes other than these two end in the dungeon music.
        switch (CurrentGame?.GameMode)
        {
            case null:
                music.PlayBattleBGM();
                break;
            case GameMode.PVP when CurrentGame.IsDuelsRound():
            case GameMode.PVEStory when CurrentGame.IsBossRoundOfStory() && !CurrentGame.IsLastRoundOfStory():
                music.PlayReconBGM();
                break;
            case GameMode.PVP when CurrentGame.IsTeamFightRound():
            case GameMode.PVEStory when CurrentGame.IsLastRoundOfStory():
                music.PlayFinalBattleBG();
                break;
            case GameMode.PVP or GameMode.PVEStory:
                music.PlayBattleBGM();
                break;
            default:
                music.PlayDungeonBGM();
                break;
        }
    }

    /// <summary>Half a battlefield would stay so for the whole round. Whoever starts over comes back into a running game, and finds all of it.</summary>
    private void SetUpBattle()
    {
        try
        {
            OnStartBattle();
            isReady = true;
        }
        catch
        {
            // isReady stays false, so no later frame touches the half-built battle, and this alert
            // is the way out to the first scene. The exception still goes on to the caller.
            JinterUIManager.ShowAlert("", StringsHelper.GetMessage(StringsHelper.Message.FailedToGameStart), static () => JinterSceneManager.LoadScene(SceneType.InitScene));
            throw;
        }
    }

    private void OnStartBattle()
    {
        LogAppsFlyer();
        BattleAssetData.RoundBattleDataClear();
        // Both lists must be filled before the characters, the camera focus and the HUD's units
        // are made, since these are built from them.
        MakeUnitDatas(Battle.GetAllAllyUnits(), AllyDatas);
        MakeUnitDatas(Battle.GetAllEnemyUnits(), EnemyDatas);
        Show.Start();
        MainLayer.MakeMap();
        MainLayer.MakeCharacters(AllyDatas, EnemyDatas);
        MainLayer.SetFocusAction(AllyDatas, EnemyDatas, null);
        foreach (var unitData in Units.All)
            Hud.AddUnit(unitData);

        // The controller's questions go through AskLevelUp, which turns them into events, and do
        // not open a popup directly.
        if (Session.SkillLevelUpController is { } controller)
            controller.AskLevelUpFunc = AskLevelUp;
        // Above turn 0 the battle was already running when the scene came in, so its present state
        // is shown first. At turn 0 there is nothing to catch up with.
        if (Battle.CurrentTurn > 0)
        {
            Show.ShowPresent();
            Session.AskSkillLevelUp(); // the question may have come while nobody was there
        }

        MainLayer.UnitDataRaycastDetector.SetDetectCallback(UnitDataRaycastDetector);
        RefreshRoundString();
        Items.RefreshDesiredItem();
        Rounds.InitNoticedDamageUpTurn();
        Hud.RefreshGold();
        Hud.SetBattleStatueShareButtonVisible();
        // Set-up runs inside a frame that goes on to ExecuteEventCallbacks, so callbacks left
        // until now would be carried out right after it.
        Timeline.ClearCallbacks();
        UnitHandler.SetSpeed(1);
        if (Session.IsReconnectReplayTurn())
            Hud.ToggleShowInventoryAndshop();
        else if (!Session.ShouldHideInventoryLayers())
            UIManager.SetUIHide(false);
    }

    private static void MakeUnitDatas(List<Unit> units, List<UnitData> unitDatas)
    {
        // The index starts at 0 on each side, so the first ally and the first enemy both get 0.
        foreach (var (index, unit) in units.Index())
            unitDatas.Add(new UnitData(unit, unit == Battle.GetPlayingUnit(), index));
    }

    // A frame

    protected override void OnEveryFrame()
    {
        // Stands before the test for a started battle, so that waiting messages are carried out
        // even while there is none.
        ThreadSafeMessageExecutor.Run();
        if (!Session.IsBattleStarted())
            return;

        if (!initialized)
        {
            // Set before the call, because a set-up that throws must not run again in the next
            // frame and add the units a second time.
            initialized = true;
            SetUpBattle();
        }

        if (!isReady)
            return;

        if (Game.Keyboard.WasPressed(Key.Escape))
            isBackKeyFree = JinterUIManager.CurrentPopup is null && !IsAnyPopupSeen && !UIManager.ClosePopupByKey() && !Hud.HideEmoticons(); // what lies on top takes the key, and is gone when it goes up
        if (Game.Keyboard.WasReleased(Key.Escape) && isBackKeyFree)
        {
            // With a progress of 2 the frame ends here without a request; with 3 the request is
            // made and the frame goes on.
            if (StageStars.GetStageProgress(UserInfo.Instance.StageStars) < BackKeyProgress)
                return;
            ClientEventManager.Instance.AddRequestClientEvent(new RequestBackButtonEvent());
        }

        Hud.UpdateConcurrentlyCalculatedUI();
        CheckPingTooLate();
        CheckReceivedNextStartTurnFromServer();
        Timeline.ExecuteEventCallbacks();
        ProcessChangedPlayerConnections();
        ProcessUserRequests();
        // Drained before the timeline is tested, so that whatever the steps above brought in is
        // queued first and can still hold back the next turn.
        ProcessAndClearEvents();
        if (Timeline.IsWaiting)
            return;

        // One frame takes as many events as it can, until one makes the timeline wait or none is
        // left. Either way no new turn starts in this frame.
        if (Timeline.IsShowing)
        {
            // Much of what happens is nothing to look at, and must not cost a frame each.
            while (Timeline is { IsShowing: true, IsWaiting: false })
                Show.NextProcessSkillEvent();
            return;
        }

        // Only the first turn waits for the map and the curtain. A battle joined at turn 5, say,
        // goes on without this test.
        if (Battle.CurrentTurn == 0 && (MainLayer.IsLoading || SceneCurtain.IsDown))
            return;

        Timeline.StartRaceTurn();
        ProcessRaceTurn();
        // The turn just taken has left new events. Queued now, they are known to the end check
        // below, which would otherwise take the battle for fully shown.
        ProcessAndClearEvents();
        Hud.UpdateActionGauges();
        CheckAndProcessEndRoundJobs();
    }

    /// <summary>What follows the battle waits until its last blow was seen.</summary>
    private void CheckAndProcessEndRoundJobs()
    {
        if (!Session.IsBattleEnded() || Timeline.IsWaiting)
            return;

        // With something left to show, the show goes on by one event and the end jobs wait for a
        // later frame.
        if (Show.IsAllShown)
            ProcessEndRoundJobs();
        else
            Show.NextProcessSkillEvent();
    }

    // What has happened: some of it is shown in its time, the rest changes the player's screen at once

    private void ProcessAndClearEvents()
    {
        ProcessEvents(Session.GetInvokedEvents());
        Session.ClearInvokedEvents();
        ProcessUiEvents(Session.GetInvokedUiEvents());
        Session.ClearInvokedUiEvents();
        Rounds.ShowDamageUpTurn();
    }

    protected virtual void ProcessEvents(List<(Unit Unit, BattleEvent Event)> events)
    {
        // Count is read anew in each pass, so events appended to this list while it is handled are
        // still reached, where a foreach would throw.
        for (var i = 0; i < events.Count; i++)
        {
            var (unit, battleEvent) = events[i];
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
            // The timeline must go on before the turn's start is queued.
            case StartTurnEvent:
                Timeline.GoOn();
                Show.AddSkillEvent(unitData, battleEvent);
                break;
            // These have a place in the picture, so they are only queued here and take effect on
            // screen when the show reaches them.
            case EndTurnEvent or MoveEvent or StartPassiveSkillEffectEvent or EndPassiveSkillEffectEvent or EffectResistanceEvent or MoveImmediatelyEvent
                or ReviveEvent or DamageEvent or DieEvent or StartSkillEvent or StartPassiveSkillEvent or EndPassiveSkillEvent or StartSkillEffectEvent
                or EndSkillEffectEvent or EndSkillEvent or AddAbnormalStateEvent or RemoveAbnormalStateEvent or AddBuffEvent or RemoveBuffEvent or HealEvent
                or LevelUpEvent or AskSkillLevelUpEvent or DropItemEvent or ReduceAllSkillsCooltimeEvent or TrapCreatedEvent or TrapDestroyedEvent
                or CreateNewUnitEvent:
                Show.AddSkillEvent(unitData, battleEvent);
                break;
            case RefreshSkillEvent:
                Hud.RefreshSkills();
                break;
            // The guard matters: while the battle still runs, the same event falls through to the
            // last case and goes to Items.
            case RefreshGoldEvent when Session.IsBattleEnded():
                Hud.RefreshGold();
                Hud.RefreshAllShops();
                Hud.RefreshDetailPopupIsBuyable();
                break;
            case BattleStatusEvent status:
                Rounds.ProcessBattleStatus(unitData, status);
                break;
            case not null:
                Items.ProcessEvent(unitData, battleEvent);
                break;
        }
    }

    /// <summary>
    /// Hangs on the show's Died and not on ProcessEvent, which merely queues the DieEvent.
    /// </summary>
    private void AfterDieEventInvoke(UnitData dieUnitData)
    {
        if (Hud.IsAnyDroppedItem())
        {
            BattleStage.Sounds.DropItem.Play();
            Hud.ProcessDropItemEffects(dieUnitData);
        }

        Hud.RefreshSetEffect();
        Session.AskSkillLevelUp();
        OnAfterDieEvent(dieUnitData);
    }

    // What players do beside the fight

    protected virtual void ProcessUiEvents(List<IClientEvent> uiEvents)
    {
        for (var i = 0; i < uiEvents.Count; i++)
            ProcessUiEvent(uiEvents[i]);
    }

    /// <summary>
    /// Other kinds of events, and null, are passed over.
    /// </summary>
    protected void ProcessUiEvent(IClientEvent? uiEvent)
    {
        if (uiEvent is ChangedInitiaiXEvent changed)
            ProcessChangeInitXEvent(changed);
        else if (uiEvent is EmoticonEvent emoticon)
            ProcessEmoticonEvent(emoticon);
    }

    private void ProcessChangeInitXEvent(ChangedInitiaiXEvent changed)
    {
        Rounds.ChoiceStartPoint.ChangeInitX(changed.Nickname, changed.InitialXOffset);

        // Teammates choose too, but only for themselves.
        if (Session.Battle?.GetPlayingUnit() is { } hero && hero.Nickname == changed.Nickname)
            hero.ChangeNextRoundInitialX(changed.InitialXOffset);
    }

    private void ProcessEmoticonEvent(EmoticonEvent emoticon)
    {
        // Both sides are searched, with no else between them, so a nickname found on each side
        // shows the emoticon twice. The last argument tells the enemy side.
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
        // Nothing is asked in a replay after reconnecting, or without a hero who has a point to
        // spend. The inserted event comes back through ProcessEvents into the show, whose
        // SkillLevelUpAsked calls ProcessSkillLevelUp.
        if (!Session.IsReconnectReplayTurn() && Session.Battle?.GetPlayingUnit() is { } hero && hero.IsHaveLevelUpPoint())
            Session.InsertEvents(hero, new AskSkillLevelUpEvent(-1, Battle.CurrentTurn, candidates));
    }

    protected void ProcessSkillLevelUp(List<Skill> candidates)
    {
        // Tested again although AskLevelUp has tested already, because the question has waited in
        // the show meanwhile: the point may be spent, another choice open or the battle over.
        // Comparing with true also covers a missing hero.
        if (SkillLevelUpPendingByTutorial || Session.SkillLevelUpController is not { } controller || controller.IsChoosingSkill()
            || Session.Battle?.GetPlayingUnit()?.IsHaveLevelUpPoint() != true || (Session.IsBattleEnded() && !CanPopupSkillLevelUpAfterBattleEnded()))
        {
            return;
        }

        var popup = OpenPopup<PopupSkillLevelUp>();
        controller.SetAskedPopup(true);
        popup.Init(controller, candidates, () =>
        {
            // -1 means that nothing was chosen. Then nothing is passed on, but the controller's
            // mark for an open question is taken back all the same.
            var choice = controller.GetLevelUpSkill(ItemController.GetCurrentTurn());
            if (choice != -1)
                SyncLevelUpSkill(choice);
            controller.SetAskedPopup(false);
        });
        popup.Show();
    }

    // The end

    protected void PopupEndBattle(bool win)
    {
        if (isEnd)
            return;

        Rounds.RefreshTopLayerScore();
        UIManager.CloseAllPopup();
        ReleaseAllPopupResource();
        // Must come before the two calls below, which write only into results already found under
        // a unit's nickname.
        BattleAssetData.AddBattleData();
        SetBattleResultEquipList();
        SetTeam();
        BattleResultControl.StageNo = CurrentGame?.StageNo ?? -1;
        BattleResultControl.IsWin = win;

        var popup = OpenPopup<PopupBattleEnd>();
        // Says more than its name: true without a game, in PVP and for a won story stage, false
        // for a lost one. A clan dungeon replaces it below, where a loss by running out of time
        // also gives true.
        var isPvpMode = CurrentGame?.GameMode is null or GameMode.PVP || (CurrentGame.GameMode == GameMode.PVEStory && win);
        if (CurrentGame is { GameMode: GameMode.PVEClanDungeon } game)
        {
            BattleResultControl.BattleTime = game.GetSecondToEndGame();
            isPvpMode = game.IsBattleTimeOut() || win;
        }

        popup.Init(win ? BattleResult.Win : BattleResult.Lose, isPvpMode, () =>
        {
            UIManager.Initialize();
            // The popup stays until the results have opened, and only then does the derived scene
            // do its own part.
            OpenResults(() =>
            {
                popup.Close();
                OnEndBattle();
            });
        });
        popup.Show();
        // Set last, so a call that throws on the way leaves the end open for another try.
        isEnd = true;
    }

    /// <summary>
    /// An override has to call opened, or the popup stays and OnEndBattle is not reached.
    /// </summary>
    protected virtual void OpenResults(Action opened) => JinterSceneManager.LoadSceneAsync(SceneType.BattleResultScene, opened);

    protected void SetBattleResultEquipList()
    {
        foreach (var (unitData, result) in GetResults())
        {
            result.EquipSetList = BattleResultControl.GetSetEffectTexts(unitData.Unit);
            // The items are copied into a new list, so later changes to the inventory's list do
            // not alter the result.
            result.EquipList = [.. unitData.Unit.ItemInfo.GetItemDatasInInventory()];
        }
    }

    protected void SetTeam()
    {
        // In a network game the player's own name comes from the connection, otherwise from the
        // unit being played.
        var own = CurrentGame?.GetNetworkType() == GameContents.Battle.NetworkType.Network
            ? NetworkClientModule.Instance.GetNicknameInCurrentGameSession()
            : Session.Battle?.GetPlayingUnit()?.Nickname;
        foreach (var (unitData, result) in GetResults())
        {
            // The game knows the teams. Without one, whoever is no ally counts as red.
            result.IsRedTeam = CurrentGame?.IsRedTeamPlayer(unitData.Unit.Nickname) ?? !unitData.Unit.IsAlly;
            // Without a result under the player's own name, IsRedPlayer keeps its earlier value.
            if (unitData.Unit.Nickname == own)
                BattleAssetData.IsRedPlayer = result.IsRedTeam;
        }
    }

    /// <summary>
    /// Pairs units with results by nickname and leaves out units that have none. Units sharing a
    /// nickname get the same result object, so the last one written stays.
    /// </summary>
    private IEnumerable<(UnitData UnitData, BattleAssetData Result)> GetResults()
    {
        foreach (var unitData in Units.All)
        {
            if (BattleAssetData.ResultBattleDataDic.TryGetValue(unitData.Unit.Nickname, out var result))
                yield return (unitData, result);
        }
    }
}
