/*
 * Runs battles on the client itself, either as a game of rounds held in CurrentGame or as a single
 * battle, for which CurrentGame is null; IsOneBattle tells them apart. PrepareRound sets up the
 * battle and the HUD. ProcessRaceTurn then plays ticks in each frame, through ProcessTick and
 * ProcessTurn. At the end ProcessEndRoundJobs lets the winners cheer, and then shows the final
 * result or loads the scene again for the next round. Derived scenes change single steps, such as
 * pauses, lessons and how a turn is played, by overriding the virtual methods.
 */
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Events.UnitEvents;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// Battles that need no server: a game of rounds, each of which is a new scene, or a single battle that somebody has put
/// into the session.
/// </summary>
public class LocalBattleScene : BaseBattleScene
{
    /// <summary>Milliseconds for the winners to cheer.</summary>
    private const int CheerTime = 2200;

    private readonly LocalClientEventController clientEventController = new();
    /// <summary>
    /// Null until the round's end is first processed; being set also marks that the winners have
    /// begun to cheer.
    /// </summary>
    private double? cheerEnd;

    /// <summary>By which the game knows the player's hero.</summary>
    protected string Nickname { get; set; } = "";

    protected virtual IRoundInformation RoundPanel => CurrentGame?.GameMode switch
    {
        GameMode.PVEClanDungeon => Rounds.ClanDungeonRound,
        GameMode.PVP => Rounds.PvpRound,
        _ => Rounds.PveRound,
    };

    protected override void PrepareRound()
    {
        ClientEventManager.Instance.SetClientEventController(clientEventController);
        // A single battle from the session is used only if it is being played and still at turn 0.
        // With none there, or one already under way, a sample battle is started.
        if (!IsOneBattle())
            StartRoundByLocalGameManager();
        else if (Session.Battle is not { State: BattleState.Playing, CurrentTurn: 0 })
            TestGames.StartLocalSampleBattle();

        // Only after the round has been created, since GetRound reads its number from the game.
        Rounds.ShowPanel(RoundPanel, GetRound());
        if (IsOneBattle())
            Hud.SetOneRoundBattleUIs();
        if (IsOneBattle() || CurrentGame?.IsRoundBetweenPlayers() == true)
            Hud.HideInventoryAndshop();
        Hud.ActiveDoubleSpeed(UserInfo.Instance.LocalUserData.DoubleSpeed);
    }

    protected virtual void SetNickname() => Nickname = Session.NicknameLocal;

    protected virtual void StartRoundByLocalGameManager()
    {
        SetNickname();
        // Taken from the session where it has them, so that they outlive this scene, which is new
        // in each round.
        var skills = Session.SkillLevelUpController ?? Session.MakeNewSkillLevelUpController();
        var items = Session.ItemController ?? Session.MakeNewItemController();
        // The order matters: the round is created with the renewed controllers, and only then can
        // the session take up the player's battle from it.
        CurrentGame!.RenewControllers(Nickname, new AIActionController(), skills, items);
        CurrentGame.CreateRound(itemAlreadyAttributed: false, []);
        Session.SetCurrentGameManagerBattle(Nickname);
    }

    protected virtual ProcessActionResult ExpectNextRaceTurn() => CurrentGame!.ExpectNextRaceTurn(Nickname);

    /// <summary>True when a lesson takes the battle's place.</summary>
    protected virtual bool TryTutorialSteps(int round, int turn) => false;

    protected virtual int GetRound() => CurrentGame?.Round ?? 0;

    /// <summary>A round whose results were taken has no last turn any more; what was shown stays.</summary>
    protected virtual void ShowCurrentTurn()
    {
        // Without a game the general limit of turns applies. A limit of 0 leaves the text as it
        // was.
        if ((CurrentGame?.GetMaxTurn() ?? BattleManager.MaxTurn) is > 0 and var maxTurn)
            Rounds.SetCurrentTurnText(Battle.CurrentTurn, maxTurn);
    }

    protected virtual ProcessActionResult RaceTurn() => Session.RaceTurnOfLocalBattles();

    protected virtual bool IsPaused() => false;

    protected virtual void ProcessTickPassed()
    {
        // ExpectNextRaceTurn has foretold a mere tick; any other result means that forecast and
        // play disagree, which is logged while play goes on.
        if (CurrentGame!.RaceTurn(Nickname) is var result && result != ProcessActionResult.TickPassed)
            Log.Error($"expectation error! should be tickpassed {result}");
    }

    protected virtual bool IsOneBattle() => CurrentGame is null;

    protected override void ProcessChangedPlayerConnections()
    {
    }

    protected override void ProcessUserRequests()
    {
        ClientEventManager.Instance.ProcessReqeustEvents();
        Session.ProcessLocalRequests();
    }

    protected override void ProcessUiEvents(List<IClientEvent> uiEvents)
    {
        base.ProcessUiEvents(uiEvents);
        foreach (var uiEvent in uiEvents)
        {
            if (uiEvent is DoubleSpeedEvent speed)
                SetDoubleSpeed(speed.IsOn);
        }
    }

    protected virtual void SetDoubleSpeed(bool isOn)
    {
        Hud.ActiveDoubleSpeed(isOn);
        UserInfo.Instance.LocalUserData.DoubleSpeed = isOn; // for the next round, and the next game
        // While a battle is being watched the choice holds in memory but is not written to the
        // user's data.
        if (BattleLauncher.Watched is null)
            UserInfo.Instance.SaveUserData();
    }

    /// <summary>Also after the player's battle has ended: the others of the round need their steps.</summary>
    protected override void ProcessRaceTurn()
    {
        // Before the first turn of round 0 a pause or a lesson holds back all ticks. While paused,
        // the lesson is not even tried.
        if (GetRound() == 0 && Battle.CurrentTurn == 0 && (IsPaused() || TryTutorialSteps(0, 0)))
            return;

        // Ends early at the first tick in which more than time has passed, so that no further
        // ticks are played on top of it in this frame.
        for (var tick = 0; tick < TicksInFrame && ProcessTick(); tick++)
        {
        }
    }

    /// <returns>Whether only time has passed.</returns>
    protected bool ProcessTick()
    {
        if (IsOneBattle())
        {
            // A single battle is not asked beforehand: the turn is played first, and counts as a
            // mere tick if it left no events and did not end the battle.
            ProcessTurn();
            return Session.GetInvokedEvents().Count == 0 && !Session.IsBattleEnded();
        }

        var isTick = ExpectNextRaceTurn() == ProcessActionResult.TickPassed;
        if (isTick)
            ProcessTickPassed();
        else
            ProcessTurn();
        return isTick;
    }

    private void ProcessTurn()
    {
        if (!IsOneBattle())
        {
            // The answer is not needed here; a lesson that wants to stop the turn does so through
            // IsPaused, which is therefore asked afterwards.
            TryTutorialSteps(GetRound(), Battle.CurrentTurn);
            if (IsPaused())
                return;
        }

        // Read before the turn is played, because that turn may end the round: its status is still
        // told, those of later turns are not.
        var wasOver = CurrentGame?.IsRoundEnded() == true;
        RaceTurn();
        if (!wasOver && CurrentGame is { } game)
            TellStatusOfOtherBattles(game);
        if (Battle.CurrentTurn > 0)
            ShowCurrentTurn();
    }

    private static void TellStatusOfOtherBattles(GameManager game)
    {
        if (Battle.GetPlayingUnit() is not { } hero)
            return;

        var team = game.IsBlueTeamPlayer(hero.Nickname) ? game.GetBlueTeamDatas() : game.GetRedTeamDatas();
        var battles = new List<Battle>();
        foreach (var player in team)
        {
            // Team mates can share a battle, which is listed once: three players, two of them
            // together, give two battles.
            if (game.GetRelatedBattle(player.Nickname) is { } battle && !battles.Contains(battle))
                battles.Add(battle);
        }

        var turn = Battle.CurrentTurn;
        Session.InsertEvents(hero, new BattleStatusEvent(turn, battles.ConvertAll(static battle => battle.GetCurrentBattleStatus()), Battle.GetBattleEventIndex(), turn));
    }

    protected override void SyncLevelUpSkill(int skillLevelUpRequest)
    {
    }

    protected override void OnEndBattle()
    {
    }

    protected override void OpenResults(Action opened)
    {
        // No results are opened while watching, but the caller still has to be told through
        // opened.
        if (BattleLauncher.Watched is { } watched)
        {
            watched.LaunchNext();
            opened();
        }
        else
        {
            base.OpenResults(opened);
        }
    }

    /// <summary>
    /// The comparison with 1 binds first: an ally is a winner if blue has at least one win, anybody
    /// else if blue has none.
    /// </summary>
    public override bool GetPreviousRoundWinnerAtNextRound() => Session.IsPlayerAlly() == CurrentGame!.BlueTeamWins >= 1;

    /// <summary>A game that has closed its last round no longer answers who won it; the last battle does.</summary>
    public override (bool AllRoundFinished, bool Won, bool WonBefore) GetAllRoundFinishedAndResult()
    {
        var game = CurrentGame!;
        var result = game.CheckAllRoundFinished();
        // Finished counts both when the game has already closed and when the check has just found
        // a result.
        return (game.AllRoundFinished || result is not null, result?.Item1 ?? HasPlayerWon, GetPreviousRoundWinnerAtNextRound());
    }

    /// <summary>
    /// Winner is true when the allies won, so a player on the other side has won when it is false.
    /// </summary>
    protected static bool HasPlayerWon => Battle.Winner == Session.IsPlayerAlly();

    protected override void ProcessEndRoundJobs()
    {
        if (cheerEnd is null)
        {
            // Faster animations shorten the cheer in proportion; the division by 1000 turns
            // milliseconds into the seconds of the clock.
            cheerEnd = Game.Clocks.UnscaledTime + CheerTime / UnitHandler.GetAnimationSpeed() / 1000;
            Celebrate();
        }

        // Others of the round fight on meanwhile.
        if (Game.Clocks.UnscaledTime < cheerEnd)
            return;

        if (IsOneBattle())
            ProcessLocalOneBattleEndRoundJobs();
        else
            ProcessLocalEndRoundJobs();
    }

    private void Celebrate()
    {
        var winners = Battle.Winner ? AllyDatas : EnemyDatas;
        MainLayer.ShowWinners(winners);
        foreach (var unitData in winners)
        {
            if (!unitData.IsDead() && unitData.GetUnitHandler() is UnitHandler handler)
                handler.Celebrate();
        }
    }

    /// <summary>Once, after the winners have cheered.</summary>
    protected virtual void ProcessLocalOneBattleEndRoundJobs()
    {
        PopupEndBattle(HasPlayerWon);
        Session.EndBattle();
    }

    /// <summary>In every frame after the winners have cheered.</summary>
    protected virtual void ProcessLocalEndRoundJobs()
    {
        var game = CurrentGame!;
        // This runs in every frame, so without the return the popup at the end of the game would
        // be opened again and again.
        if (game.AllRoundFinished)
            return;

        if (game.NeedToWaitingNextRound())
        {
            game.StartWaitingNextRound();
            Hud.RefreshRefreshButton();
        }

        if (!game.NeedToGoNextRound())
        {
            // Asked anew, since the wait may have been started just above.
            if (!game.NeedToWaitingNextRound())
                RefreshNextRoundString();
            return;
        }

        // The results are gathered below, so the battles of the others have to be played to their
        // end first.
        while (!game.IsRoundEnded())
            game.RaceTurnOfBattles(); // whoever goes on early need not see how the others end
        if (game.IsRoundOfResult())
            BattleAssetData.AddBattleData();
        // Read before the game gathers and releases its ended battles, as a clan dungeon is
        // decided by this battle alone.
        var hasWonBattle = Battle.Winner;
        game.GatherEndedBattleInfosAndRelease();
        if (game.AllRoundFinished)
            PopupEndBattle(game.GameMode == GameMode.PVEClanDungeon ? hasWonBattle : game.GetWinner() == Session.IsPlayerAlly());
        else
            JinterSceneManager.LoadScene(SceneType.BattleScene);
    }
}
