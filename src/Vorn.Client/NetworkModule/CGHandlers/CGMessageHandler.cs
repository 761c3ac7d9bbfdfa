/*
 * Turns the game server's messages into changes of the joined game, events for the battle and
 * changes of scene. `game` keeps the progress of the joined game, `session` takes the events that
 * the battle shows, and the connection is closed or joined again through NetworkClientModule. A
 * usual run goes from a join response to the pick and ban scene, then through StartRound,
 * StartTurn and EndRound to EndGame. A player who comes back enters by ReconnectGameResponse
 * instead, and a refused join or a cancelled game leaves through ReturnToStart.
 */
using GameContents.Battle.Events.UnitEvents;
using MorvelCore.Network;
using MorvelUtils.Log;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Network.Sessions;
using Vorn.Client.UI;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client.Network.CGHandlers;

/// <summary>What the game server tells the player, from joining a game to its end.</summary>
public sealed class CGMessageHandler(JoinedGame game, BattleManager session) : HandlerBinder<CGMessageHandler>
{
    /// <summary>It did not happen in the battle itself, and takes no number of its events.</summary>
    private const int NoEvent = -1;

    /// <summary>
    /// Comes on top of the pause in NetworkClientModule.SendJoinGame: with both at one second, an
    /// ordinary join goes out again about two seconds after the answer, a tournament join after
    /// about one.
    /// </summary>
    private static readonly TimeSpan WaitBeforeJoiningAgain = TimeSpan.FromSeconds(1);

    private static NetworkClientModule Network => NetworkClientModule.Instance;

    // Joining

    public void Process(GCProtocol.JoinGameServerResponse message) => OnJoined(
        message.Ok, message.JoinGameResult, message.PlayerDatas, message.TimeleftToStartTicks, message.CurrentServerTimeTicks, Message.FailedToGameStart);

    /// <summary>
    /// Takes the same path as the ordinary join, and only the text for a refusal differs. A
    /// repeated join is a tournament join again, because the module remembers the last way of
    /// joining.
    /// </summary>
    public void Process(GCProtocol.JoinGameServerByTournamentResponse message) => OnJoined(
        message.Ok, message.JoinGameResult, message.PlayerDatas, message.TimeleftToStartTicks, message.CurrentServerTimeTicks, Message.TournamentCannotConnectByEnded);

    private void OnJoined(bool ok, JoinGameResult result, List<PlayerGameData> players, long startTicks, long serverTicks, Message refusal)
    {
        // Tested before ok, so that this result gets its own notice instead of the general
        // refusal, whatever ok says.
        if (result == JoinGameResult.DuplicatedConnection)
        {
            ReturnToStart(Message.PlayedElsewhere);
            return;
        }

        if (!ok)
        {
            ReturnToStart(refusal);
            return;
        }

        // Only reached when ok is set, so CannotFindGame counts here as "not yet" and not as a
        // refusal.
        switch (result)
        {
            case JoinGameResult.CannotFindGame:
                _ = ResendJoinGame();
                break;
            // The connection stays open and nothing changes on the screen; a later response with
            // ReadyToStart moves the player on.
            case JoinGameResult.WaitingForGame:
                break;
            case JoinGameResult.ReadyToStart:
                Log.Trace("StartPckban!");
                Session?.Send(CGMessageFactory.CreateReadyToPickBan(UserInfo.Instance.LocalUserData.NickName));
                UserInfo.Instance.RemoveGameToReconnectionInfo(); // whoever comes back so early still chooses a hero
                // The players and times are handed over before the scene starts to load, so they
                // are there when it opens.
                game.SetAllyPlayers(players, startTicks, serverTicks);
                ClientEventManager.Instance.SetClientEventController(new NetworkClientEventController()); // others may be quicker than the scene
                JinterUIManager.CloseAllPopup(); // the game doesn't wait for an answer
                JinterSceneManager.LoadSceneAsync(SceneType.PickbanScene, JinterUIManager.HideLoading);
                break;
            default:
                ReturnToStart(Message.FailedToGameStart);
                break;
        }
    }

    /// <summary>The match server was quicker to tell the players of the game than the game server.</summary>
    private async Task ResendJoinGame()
    {
        // The session is looked at only after this pause, and if there is none by then, nothing is
        // sent. Another CannotFindGame in answer starts the same round again.
        await Task.Delay(WaitBeforeJoiningAgain);
        Log.Trace("resending join game...");
        if (Session is { } connected)
            Network.JoinAgain(connected);
    }

    public void Process(GCProtocol.JoinPlayer message)
    {
        // The round's start says who plays.
    }

    public void Process(GCProtocol.ReadyStartGame message)
    {
        // So does this one.
    }

    public void Process(GCProtocol.GameCanceled message) => ReturnToStart(Message.FailedToGameStart);

    /// <summary>
    /// The common way out of a game that cannot be played. The start scene loads only when the
    /// player closes the alert, so the reason can be read first.
    /// </summary>
    private void ReturnToStart(Message reason)
    {
        game.IsGivenUp = true;
        // Closing from this side marks the session as closed by the client, so its end brings no
        // second notice about a lost connection. If there was a session, it also orders new
        // one-time tokens for the next join.
        Network.DisposeCGSession();
        JinterUIManager.HideLoading();
        JinterUIManager.ShowAlert("", StringsHelper.GetMessage(reason), static () => JinterSceneManager.LoadScene(SceneType.InitScene));
    }

    // Rounds and turns

    public void Process(GCProtocol.StartRound message)
    {
        JinterUIManager.HideLoading();
        game.StartRound(message);
        OpenRound();
    }

    /// <summary>
    /// There are four outcomes: the game is over, the player waits for the next round, the battle
    /// opens at once, or, with HistoryFollows set, nothing happens yet and a following StartTurn
    /// opens it through CatchUp.
    /// </summary>
    public void Process(GCProtocol.ReconnectGameResponse message)
    {
        // Removed whatever the answer is, so the same game is not offered for a return again on
        // the strength of this entry.
        UserInfo.Instance.RemoveGameToReconnectionInfo();
        if (!message.Ok)
        {
            // It has ended meanwhile.
            Network.DisposeCGSession();
            JinterUIManager.HideLoading();
            JinterSceneManager.LoadScene(SceneType.InitScene);
        }
        else if (!game.Return(message))
        {
            JinterUIManager.HideLoading();
            JinterSceneManager.LoadScene(SceneType.WaitingBattleScene);
        }
        else if (!message.HistoryFollows)
        {
            // Must come before the response: opening the round clears the sent flags, and a
            // response sent earlier could then go out a second time.
            CatchUp();
            Network.SendStartRoundResponse(); // the battle goes on in a later turn, which alone would be reported
        }
    }

    public void Process(GCProtocol.StartTurn message)
    {
        Log.Trace($"StartTurn - Server [{message.Turn}] vs Local [{session.Battle?.CurrentTurn}]");
        // The replica takes in the turn first, because CatchUp then asks the game whether the
        // battle can be opened with what has arrived.
        game.Replica.Process(message);
        CatchUp();
    }

    private void CatchUp()
    {
        // False leaves the scene alone, so a turn that leaves nothing to catch up with does not
        // load the battle anew.
        if (!game.CatchUp())
            return;

        JinterUIManager.HideLoading();
        OpenRound();
    }

    /// <summary>
    /// Both sent flags are cleared before the scene loads; otherwise the module would swallow the
    /// new round's responses as already sent.
    /// </summary>
    private static void OpenRound()
    {
        Network.ResetSentStartRoundResponse();
        Network.ResetSentCompleteTurn();
        JinterUIManager.CloseAllPopup();
        JinterSceneManager.LoadScene(SceneType.BattleScene);
    }

    public void Process(GCProtocol.EndRound message)
    {
        // Sent before game.EndRound runs, so the turn is read from the battle as the round leaves
        // it. Without a battle it is 0.
        Session?.Send(CGMessageFactory.CreateEndRoundResponse(game.Nickname, session.Battle?.CurrentTurn ?? 0));
        game.EndRound(message);
    }

    public void Process(GCProtocol.EndGame message) => GameEnd.Process(message, game, session);

    // What players do, and what they get

    public void Process(GCProtocol.ItemRequestBroadcast message)
    {
        // A request that the replica does not accept is filed as a failure under the number in
        // Turn, while a refusal from the server itself is filed with NoEvent.
        if (!game.Replica.Process(message))
            FileFailure(message.Nickname, message.RelatedItem1Id, message.Turn);
    }

    public void Process(GCProtocol.ItemDroppedBroadcast message) => game.Replica.Process(message);

    public void Process(GCProtocol.GoldIncreasedBroadcast message) => game.Replica.Process(message);

    public void Process(GCProtocol.SkillLevelUpBroadcast message) => game.Replica.Process(message);

    public void Process(GCProtocol.SynchronizeShopItemDatas message)
    {
        // No single item is concerned here, hence the invalid id.
        if (!game.Replica.Process(message))
            FileFailure(message.Nickname, Consts.InvalidItemId, message.Turn);
    }

    public void Process(GCProtocol.DesiredItemBroadcast message) => game.Replica.Process(message);

    public void Process(GCProtocol.ItemRequestFailure message)
    {
        // Only a refused refresh has something to end in the game; the failure is filed for every
        // type of request.
        if (message.Type == ItemRequestType.RefreshItemShop)
            game.EndShopRefresh();
        FileFailure(message.Nickname, message.RelatedItem1Id, NoEvent);
    }

    /// <summary>
    /// The event belongs to no unit, hence null, and its turn is 0 while there is no battle.
    /// </summary>
    private void FileFailure(string nickname, int itemId, int eventIndex) =>
        session.InsertEvents(null, new ItemRequestFailureEvent(nickname, itemId, eventIndex, session.Battle?.CurrentTurn ?? 0));

    /// <summary>The point is still there, so the player is asked again.</summary>
    public void Process(GCProtocol.SkillLevelUpFailure message) => session.AskSkillLevelUp();

    public void Process(GCProtocol.BroadcastChangedInitiaiX message)
    {
        // Only the player's own team is shown: blue and blue or red and red compare equal, blue
        // and red do not. Without a game manager the message is dropped.
        if (session.GameManager is { } manager && manager.IsBlueTeamPlayer(message.Nickname) == manager.IsBlueTeamPlayer(game.Nickname))
            session.InsertUiEvents(new ChangedInitiaiXEvent { Nickname = message.Nickname, InitialXOffset = message.InitialXOffset });
    }

    public void Process(GCProtocol.BroadcastEmoticonResponse message) =>
        session.InsertUiEvents(new EmoticonEvent { Nickname = message.Nickname, Index = message.EmoticonIndex });

    public void Process(GCProtocol.ShareBattleStatus message)
    {
        // Dropped when there is no playing unit, since the event takes its index and its own turn
        // from that hero.
        if (session.Battle?.GetPlayingUnit() is { } hero)
            session.InsertEvents(hero, new BattleStatusEvent(message.CurrentTurn, message.OtherBattleStatuses, hero.Battle.GetBattleEventIndex(), hero.GetCurrentTurn()));
    }

    // Players and their connections

    public void Process(GCProtocol.LeavePlayer message)
    {
        // Whoever leaves after the announced end is not listed.
        if (!game.ReceivedEndGame)
            game.LeavedPlayerNicknames.Add(message.Nickname);
    }

    public void Process(GCProtocol.ReconnectPlayer message) => game.ReconnectedPlayerNicknames.Add(message.Nickname);

    public void Process(GCProtocol.BroadcastPlayerIsTooLate message) =>
        game.ReservedNotices.Add(StringsHelper.GetMessage(Message.PlayerIsTooLate, message.Nickname, message.Warned));

    /// <summary>
    /// The only handler here with this mark, so the pong does not depend on the thread that handles
    /// the others. Whatever it calls has to bear that thread.
    /// </summary>
    [HandledOnSocketThread]
    public void Process(GCProtocol.Ping message)
    {
        Session?.Send(CGMessageFactory.CreatePong(message.Index));
        game.SetReceivedPing();
    }

    // Before the first round

    public void Process(GCProtocol.ExchangeCharacterRequest message) => ClientEventManager.Instance.AddClientEvent(new ExchangeCharacterRequestEvent(
        message.RequesterNickname, message.ExchangeNickname, message.RequesterCharacterTemplateId, message.ExchangeCharacterTemplateId));

    /// <summary>
    /// Ok travels inside the event instead of being judged here, so a refused roll reaches the
    /// event controller too.
    /// </summary>
    public void Process(GCProtocol.RollDiceResponse message) => ClientEventManager.Instance.AddClientEvent(new RollToDiceEvent(
        message.Ok, message.Nickname, message.TemplateId, message.AbandonedTemplateId, message.RemainDice));

    public void Process(GCProtocol.SelectAbandonCharacterResponse message) => ClientEventManager.Instance.AddClientEvent(new SendSelectTombCharacterEvent(
        message.Ok, message.Nickname, message.PreviousTemplateId, message.SelectTemplateId));

    /// <summary>
    /// One event carries both players with their data, so the two sides of an exchange change
    /// together.
    /// </summary>
    public void Process(GCProtocol.ExchangeCharacterBroadcast message) => ClientEventManager.Instance.AddClientEvent(new ExchangeCharacterEvent(
        message.IsOk, message.PlayerNickname1, message.PlayerNickname2, message.CharacterUpgradedData1, message.CharacterUpgradedData2));
}
