/*
 * Plays a battle whose turns are released by a remote game server, on top of BaseBattleScene. The
 * overrides read the joined game from the session, step it forward tick by tick, and send turn
 * reports, item requests and skill requests through the network module; several return at once
 * when no game is joined. A lost connection, a long absence or the third return from the
 * background leads to DisposeCGSessionAndPopup, which isDisconnect keeps from running twice. Once
 * the battle is over, ProcessEndRoundJobs picks between the waiting panel, the next-round panel
 * and the final popup.
 */
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>
/// A round of a live game. A turn is played when the game server has released it, and reported when the player has seen it.
/// What players do comes back from the game server, the own wishes as well, so that all machines play the same battle.
/// </summary>
public sealed class NetworkBattleScene : BaseBattleScene
{
    /// <summary>That the player may look away during a round. The last time he is out.</summary>
    private const int TimesAway = 3;

    /// <summary>In seconds.</summary>
    private const double LongestAbsence = 5;

    private readonly NetworkClientEventController clientEventController = new();
    private int timesAway;
    private bool isDisconnect;
    private bool isAlert;
    /// <summary>
    /// Stays true once the end of the round was handled, so the refresh button is redrawn a single
    /// time however often ProcessEndRoundJobs runs afterwards.
    /// </summary>
    private bool isRoundEnded;
    /// <summary>
    /// Starts at -1 because 0 is a real turn number: the first pass through ProcessRaceTurn must
    /// differ from it, so that turn 0 is traced as well.
    /// </summary>
    private int seenTurn = -1;
    private double turnStart;
    private long timeOfTurns;

    private static NetworkClientModule Network => NetworkClientModule.Instance;

    /// <summary>This scene is only opened with one, and closes it when it is left.</summary>
    private static JoinedGame? Joined => Session.JoinedGame;

    protected override void PrepareRound()
    {
        turnStart = Game.Clocks.UnscaledTime;
        ClientEventManager.Instance.SetClientEventController(clientEventController);
        var game = CurrentGame!;
        Rounds.ShowPanel(
            game.GameMode switch
            {
                GameMode.PVEClanDungeon => Rounds.ClanDungeonRound,
                GameMode.PVP => Rounds.PvpRound,
                _ => Rounds.PveRound,
            },
            game.Round);
        // Whoever enters a battle that is already running gets its turn text here; otherwise it
        // would be missing until ProcessRaceTurn next sees the turn change.
        if (Battle.CurrentTurn > 0)
            ShowCurrentTurn();
        if (game.IsRoundBetweenPlayers() && !Session.GetReceivedEndRound()) // who comes back may be in the break
            Hud.HideInventoryAndshop();
        Hud.ActiveDoubleSpeed(true); // whoever wants to look closely can, but the others wait for him
    }

    protected override void OnFirstShown()
    {
        base.OnFirstShown();
        // Must stay paired with the removal in OnDestroyed, as an attached handler would go on
        // counting absences for a destroyed scene.
        Game.Paused += OnPaused;
    }

    protected override void OnDestroyed()
    {
        Game.Paused -= OnPaused;
        base.OnDestroyed();
    }

    // Turns

    protected override void CheckReceivedNextStartTurnFromServer()
    {
        // The number of released turns that still have to be played, held between 0 and 2. With
        // turn 7 released and turn 5 current it is 2, with turn 9 released it is still 2, and with
        // turn 5 released it is 0. A replica that is ahead of the release never yields a negative
        // number.
        if (Joined is { } joined)
            Timeline.ReceivedStartTurnAndNotStartedTurn = Math.Clamp(joined.Replica.ReleasedTurn - Battle.CurrentTurn, 0, 2);
    }

    /// <summary>
    /// Reports the turn that was just seen, then steps the game by up to TicksInFrame ticks. The
    /// turn number is compared before and after, because many calls may pass within one turn and
    /// the panel, the clock and the sent mark may change only when a new turn has begun.
    /// </summary>
    protected override void ProcessRaceTurn()
    {
        if (Joined is not { } joined)
            return;

        var before = Battle.CurrentTurn;
        if (before != seenTurn)
            TraceTimeOf(before);
        ReportTurn(before);
        for (var tick = 0; tick < TicksInFrame; tick++)
        {
            // Any result but a passed tick ends the loop, so the remaining ticks of this call are
            // dropped and not made up for here.
            if (joined.Step() != ProcessActionResult.TickPassed)
                break;
        }

        if (Battle.CurrentTurn == before)
            return;

        Log.Trace($"ran turn {Battle.CurrentTurn}");
        turnStart = Game.Clocks.UnscaledTime;
        // Comes after the number has changed and before the next call reports it, so the mark of
        // the previous turn does not stand for the new one.
        Network.ResetSentCompleteTurn();
        ShowCurrentTurn();
    }

    /// <summary>In milliseconds, with that of all turns so far: whoever is slow holds up the others.</summary>
    private void TraceTimeOf(int turn)
    {
        seenTurn = turn;
        var time = (long)(1000 * (Game.Clocks.UnscaledTime - turnStart));
        timeOfTurns += time;
        Log.Trace($"[{turn}] {time} / {timeOfTurns}");
    }

    private void ShowCurrentTurn() => Rounds.SetCurrentTurnText(Battle.CurrentTurn, CurrentGame!.GetMaxTurn());

    /// <summary>The base asks for the next turn only when this one was seen.</summary>
    private static void ReportTurn(int turn)
    {
        if (turn == 0)
            Network.SendStartRoundResponse();
        else
            Network.SendCompleteTurn(turn);
    }

    // What the player wants

    protected override void ProcessUserRequests()
    {
        // Has to run first, so that wishes raised by the queued events are already in the
        // controller when its requests are read below.
        ClientEventManager.Instance.ProcessReqeustEvents();
        if (Joined is not { } joined || Session.ItemController is not { } controller)
            return;

        joined.Replica.CarryOutOrders();
        foreach (var request in controller.GetItemRequests())
        {
            // A wish carries no turn, other requests do. A shop refresh is sent only if
            // BeginShopRefresh agrees; one it turns down is still removed by the clearing below
            // and not tried again.
            if (request.Type == ItemRequestType.DesiredItem)
                Network.SendDesiredItem(request.RelatedItem1);
            else if (request.Type != ItemRequestType.RefreshItemShop || joined.BeginShopRefresh())
                Network.SendItemRequest(request.Type, request.RelatedItem1, request.RelatedItem2, Battle.CurrentTurn);
        }

        // Clearing after the loop keeps the same request from being sent on the next call. The
        // early return above skips this, so requests are not cleared while no game is joined.
        controller.ClearItemRequests();
    }

    protected override void SyncLevelUpSkill(int skillLevelUpRequest)
    {
        Network.SendLevelUpSkill(skillLevelUpRequest, Battle.CurrentTurn);
        Session.SkillLevelUpController?.ResetLevelUpSkill(skillLevelUpRequest, Battle.CurrentTurn);
    }

    protected override void ProcessUiEvents(List<IClientEvent> uiEvents)
    {
        // isAlert stays set until the player closes the alert, so pressing back repeatedly does
        // not stack several of them.
        if (!isAlert && uiEvents.Exists(static uiEvent => uiEvent is BackButtonEvent))
        {
            isAlert = true;
            Tell(Message.ArenaBackButtonMessage, () => isAlert = false);
        }

        // If the button was switched several times since the last call, only the last state
        // counts.
        if (uiEvents.OfType<DoubleSpeedEvent>().LastOrDefault() is { } speed)
            Hud.ActiveDoubleSpeed(speed.IsOn);
        base.ProcessUiEvents(uiEvents);
    }

    // The others, and the connection

    protected override void ProcessChangedPlayerConnections()
    {
        if (Joined is not { } joined)
            return;

        // A closed session matters only while the round is still being played; after the end of
        // the round or of the game it is no reason to throw the player out.
        if (!Network.IsCgSessionEnabled() && !joined.Replica.IsRoundEnded && !joined.ReceivedEndGame)
            DisposeCGSessionAndPopup();
        TellAll(joined.LeavedPlayerNicknames, StringsTemplate.GetPlayerLeavedString);
        TellAll(joined.ReconnectedPlayerNicknames, StringsTemplate.GetPlayerReconnectedString);
        TellAll(joined.ReservedNotices, static text => text);
    }

    private void TellAll(List<string> news, Func<string, string> describe)
    {
        // The list belongs to the joined game and is emptied here once told, so each entry becomes
        // one notice.
        news.ForEach(text => Rounds.AddNotice(Unit.GetNicknameForUI(describe(text))));
        news.Clear();
    }

    protected override void CheckPingTooLate()
    {
        // PausedSince is null while the game is not paused; the comparison is then false and only
        // the ping decides. Paused at second 100, the limit is passed just after second 105.
        if (Game.Clocks.UnscaledTime - Game.PausedSince > LongestAbsence || Joined?.CheckPingTooLate() == true)
            DisposeCGSessionAndPopup();
    }

    /// <summary>The others wait for whoever has put the window away.</summary>
    private void OnPaused(bool isPaused)
    {
        // Counts on the return, not on leaving. The first and second return bring a warning with
        // the count, and the third one disconnects.
        if (isPaused || isDisconnect || Joined is not { ReceivedEndGame: false })
            return;

        if (++timesAway == TimesAway)
            DisposeCGSessionAndPopup();
        else
            Rounds.AddNotice(StringsHelper.GetMessage(Message.DisconnectAtThreeOutOfFocusWarning, timesAway));
    }

    private void DisposeCGSessionAndPopup()
    {
        if (isDisconnect || Joined is not { ReceivedEndGame: false, IsGivenUp: false })
            return;

        // Set before the session is closed, since ProcessChangedPlayerConnections would otherwise
        // see the closed session and ask for a second popup.
        isDisconnect = true;
        if (Game.PausedSince is not null)
            Log.Trace("Disconnected By Focus");
        Network.DisposeCGSession();
        // The joined game is left only when the player closes the alert, so until then the other
        // methods still find it and rely on isDisconnect.
        Tell(Message.Disconnect, static () =>
        {
            Session.LeaveJoinedGame();
            JinterSceneManager.LoadScene(SceneType.InitScene);
        });
    }

    private static void Tell(Message message, Action closed) =>
        JinterUIManager.ShowAlert(StringsHelper.GetMessage(Message.Notice), StringsHelper.GetMessage(message), closed);

    // The end of the round, and of the game

    protected override void ProcessEndRoundJobs()
    {
        if (Joined is not { } joined)
            return;

        // The end of the game is checked before the end of the round, because it replaces both the
        // waiting panel and the next-round panel with the final popup.
        if (joined.ReceivedEndGame)
        {
            Rounds.ToastTimer.Hide();
            Rounds.ToastWaitingPlayer.Hide();
            Rounds.ChoiceStartPoint.Active = false;
            PopupEndBattle(joined.RoundWinByNetwork);
            return;
        }

        if (!joined.Replica.IsRoundEnded)
        {
            Rounds.ShowWaitingOtherPlayers();
            return;
        }

        if (!isRoundEnded)
        {
            isRoundEnded = true;
            Hud.RefreshRefreshButton(); // the first one between two rounds is free
        }

        // Null means that the game goes on, and only then is a next round announced.
        if (CurrentGame!.CheckAllRoundFinished() is null)
            RefreshNextRoundString();
    }

    public override bool GetPreviousRoundWinnerAtNextRound() => Joined?.RoundWinByNetwork == true;

    /// <summary>
    /// Without a joined game both results read as false, so a missing game looks like a loss and
    /// not like an error.
    /// </summary>
    public override (bool AllRoundFinished, bool Won, bool WonBefore) GetAllRoundFinishedAndResult() =>
        (Session.GetReceivedEndGame(), Joined?.RoundWinByNetwork == true, Joined?.PreviousRoundWinByNetwork == true);

    protected override void OnEndBattle()
    {
        Network.DisposeCGSession();
        Session.LeaveJoinedGame();
    }

    protected override void LogAppsFlyer()
    {
        // The round is sent as counted in the game, from 0, in culture-independent digits. Modes
        // other than PVP and PVE share one event, so the mode's name goes along to tell them
        // apart.
        var game = CurrentGame!;
        var round = game.Round.ToString(System.Globalization.CultureInfo.InvariantCulture);
        if (game.GameMode == GameMode.PVP)
            AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.Arena_Round_Enter, round);
        else if (game.GameMode == GameMode.PVE)
            AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.Labyrinth_Round_Enter, round);
        else
            AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.Dungeon_Round_Enter, game.GameMode.ToString(), round);
    }
}
