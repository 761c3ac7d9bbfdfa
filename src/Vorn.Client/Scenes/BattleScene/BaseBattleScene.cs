using GameContents.Battle;
using GameContents.Battle.Units;
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine.Input;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// Steps a battle and shows it. The simulation goes on only when everything that has happened so far was shown, so the
/// picture sets the pace and never changes the battle. How a battle is stepped, and what follows its end, is up to the
/// scenes that derive from this one.
/// </summary>
public abstract partial class BaseBattleScene : SceneBase, IRoundResults
{
    /// <summary>Players who have come less far are still being shown around and cannot leave.</summary>
    private const int BackKeyProgress = 3;

    private readonly Dictionary<int, List<UnitData>> worldUnits = [];
    private readonly List<Unit> summonUnits = [];
    private State state = State.WaitTurn;
    private bool initialized;
    private int animationStack;

    protected BaseBattleScene()
    {
        MainLayer = new MainLayer();
        Hud = MakeHud(MainLayer);
        Items = new ItemNews(Session, Hud);
        Rounds = new RoundNews(Session, Hud, Units, this);
        Add([MainLayer, (Engine.Node)Hud, Rounds, Hud.PopupCanvas]);
    }

    private enum State { WaitTurn, RaceTurn, WaitSkillAction, NextSkillAction }

    protected static BattleManager Session => BattleManager.Instance;

    protected static GameManager? CurrentGame => BattleManager.Instance.GameManager;

    /// <summary>Only while the session has one.</summary>
    protected static Battle Battle => BattleManager.Instance.Battle!;

    protected BattleUnits Units { get; } = new();

    protected List<UnitData> AllyDatas => Units.Allies;

    protected List<UnitData> EnemyDatas => Units.Enemies;

    protected MainLayer MainLayer { get; }

    protected IBattleHud Hud { get; }

    protected ItemNews Items { get; }

    protected RoundNews Rounds { get; }

    protected FacilityManager FacilityManager { get; } = new();

    protected EventPlayTimes EventPlayTimes { get; } = FieldSettings.Instance.EventPlayTimes;

    /// <summary>A lesson holds the question for the next skill back.</summary>
    protected bool SkillLevelUpPendingByTutorial { get; set; }

    /// <summary>Turns that the game server has released and that are not played yet, 2 at most.</summary>
    protected int ReceivedStartTurnAndNotStartedTurn { get; set; }

    // What the scenes for each kind of battle say

    /// <summary>Before the battle starts: its round, its panel, the way requests go.</summary>
    protected abstract void PrepareRound();

    protected abstract void ProcessChangedPlayerConnections();

    /// <summary>Goes on by one turn at most.</summary>
    protected abstract void ProcessRaceTurn();

    protected abstract bool CanPopupSkillLevelUpAfterBattleEnded();

    /// <summary>In every frame from the battle's end until the scene is left.</summary>
    protected abstract void ProcessEndRoundJobs();

    protected abstract void ProcessUserRequests();

    protected abstract void OnEndBattle();

    protected abstract void SyncLevelUpSkill(int skillLevelUpRequest);

    public abstract bool GetPreviousRoundWinnerAtNextRound();

    public abstract (bool AllRoundFinished, bool Won, bool WonBefore) GetAllRoundFinishedAndResult();

    protected virtual IBattleHud MakeHud(MainLayer mainLayer) => new UIManager(mainLayer);

    protected virtual void UnitDataRaycastDetector(UnitHandler unitHandler)
    {
        if (!IsOpenPopup<PopupSkillLevelUp>() && !Rounds.ToastTimer.IsShow() && !Rounds.ToastWaitingPlayer.IsShow() && !IsOpenPopup<PopupBattleEnd>())
            Hud.OnClickUnitData(unitHandler);
    }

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
        Log.Debug($"res {GetScreenWidth()} {GetScreenHeight()} {GetRatedScreenHeight()}");
        PrepareRound();
        PlayBGM();
        BattleAssetData.IsReturn = false;
        JinterSceneManager.SetCurrentScene(SceneType.BattleScene);
    }

    private static void PlayBGM()
    {
        var music = SoundManager.Instance.MusicPlayer;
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

    private void OnStartBattle()
    {
        FacilityManager.SetMainLayer(MainLayer);
        worldUnits.Clear();
        for (var x = 0; x < Battle.Map.GetXSize(); x++)
            worldUnits.Add(x, []);
        LogAppsFlyer();
        BattleAssetData.RoundBattleDataClear();
        MakeUnitDatas(Battle.GetAllAllyUnits(), AllyDatas);
        MakeUnitDatas(Battle.GetAllEnemyUnits(), EnemyDatas);
        MainLayer.MakeMap();
        MainLayer.MakeCharacters(AllyDatas, EnemyDatas);
        MainLayer.SetFocusAction(AllyDatas, EnemyDatas, null);
        foreach (var unitData in Units.All)
            Hud.AddUnit(unitData);

        if (Session.SkillLevelUpController is { } controller)
            controller.AskLevelUpFunc = AskLevelUp;
        MainLayer.UnitDataRaycastDetector.SetDetectCallback(UnitDataRaycastDetector);
        RefreshRoundString();
        Items.RefreshDesiredItem();
        Rounds.InitNoticedDamageUpTurn();
        Hud.RefreshGold();
        Hud.SetBattleStatueShareButtonVisible();
        ClearCallbacks();
        UnitHandler.SetSpeed(1);
        if (Session.IsReconnectReplayTurn())
            Hud.ToggleShowInventoryAndshop();
        else if (!Session.ShouldHideInventoryLayers())
            Hud.IsUIHide = false;
    }

    private void MakeUnitDatas(List<Unit> units, List<UnitData> unitDatas)
    {
        foreach (var (index, unit) in units.Index())
        {
            var unitData = new UnitData(unit, unit == Battle.GetPlayingUnit(), index);
            unitDatas.Add(unitData);
            worldUnits[unit.Position.GetX()].Add(unitData);
        }
    }

    // A frame

    protected override void OnEveryFrame()
    {
        ThreadSafeMessageExecutor.Run();
        if (!Session.IsBattleStarted())
            return;

        if (!initialized)
        {
            initialized = true;
            OnStartBattle();
        }

        if (Game.Keyboard.WasReleased(Key.Escape))
        {
            if (StageStars.GetStageProgress(UserInfo.Instance.StageStars) < BackKeyProgress)
                return;
            ClientEventManager.Instance.AddRequestClientEvent(new RequestBackButtonEvent());
        }

        Hud.UpdateConcurrentlyCalculatedUI();
        CheckPingTooLate();
        CheckReceivedNextStartTurnFromServer();
        ExecuteEventCallbacks();
        ProcessChangedPlayerConnections();
        ProcessUserRequests();
        ProcessAndClearEvents();
        if (eventCallbacks.Count > 0 || state == State.WaitSkillAction)
            return;

        if (state == State.NextSkillAction)
        {
            NextProcessSkillEvent();
            return;
        }

        ChangeState(State.RaceTurn);
        ProcessRaceTurn();
        ProcessAndClearEvents();
        Hud.UpdateActionGauges();
        CheckAndProcessEndRoundJobs();
    }

    /// <summary>What follows the battle waits until its last blow was seen.</summary>
    private void CheckAndProcessEndRoundJobs()
    {
        if (!Session.IsBattleEnded() || eventCallbacks.Count > 0 || state == State.WaitSkillAction)
            return;

        if (skillEvents.Count > 0)
            NextProcessSkillEvent();
        else
            ProcessEndRoundJobs();
    }

    private void ChangeState(State state)
    {
        if (this.state == state)
            return;

        Log.Debug($"[{this.state}] -> [{state}]");
        this.state = state;
    }
}
