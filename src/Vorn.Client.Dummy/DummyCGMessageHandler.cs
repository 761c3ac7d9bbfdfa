/*
 * Drives a bot through one game. JoinGame sends the request, and the server's messages then arrive
 * in the Process overloads, which feed the Replica. Play steps the replica until it has nothing
 * left to do, and Report tells the server, usually after a delay, that the turn was seen. Jobs
 * given to Post and onlookers in Read share one lock, so the replica is not read while such a job
 * changes it. The first outcome settles Ended: a result, null for a broken line, or an exception.
 */
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Units;
using GameContents.Live;
using MorvelCore.Network;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.ClientAndGame;
using Protocol.GameWebAndClient;
using Vorn.Client.UI;

namespace Vorn.Client.Dummy;

/// <summary>
/// Plays one game over one connection, as the game does it without its pictures: repeats the battles that the server leads, shows
/// each turn for a while and wants something now and then.
/// </summary>
public sealed class DummyCGMessageHandler : HandlerBinder<DummyCGMessageHandler>
{
    /// <summary>So long is the hero phase, or a break.</summary>
    private const int TurnsInPhase = 10;

    private readonly DummyClientSettings settings;
    private readonly string nickname;
    private readonly Lock gate = new(); // between the socket and the delayed reports
    /// <summary>
    /// Holds no state of its own: each thread draws from its own generator, so jobs on pool threads
    /// can use it too.
    /// </summary>
    private readonly RandomGenerator random = new();
    /// <summary>
    /// Without this option, code awaiting Ended could run inside TrySetResult, on the handler's
    /// thread and perhaps under its lock.
    /// </summary>
    private readonly TaskCompletionSource<GCProtocol.EndGame?> ended = new(TaskCreationOptions.RunContinuationsAsynchronously);
    /// <summary>
    /// Maps nickname to hero template id. The join answer, dice, abandoned heroes and exchanges
    /// write it; StartRound compares and empties it.
    /// </summary>
    private readonly Dictionary<string, int> heroes = []; // of the team, as far as the messages told
    private volatile bool isLineBroken;
    /// <summary>
    /// Written by the ping handler and read by a delayed check that does not take the lock, hence
    /// volatile.
    /// </summary>
    private volatile int lastPing;
    private CGProtocol.JoinGameServer? join;

    public DummyCGMessageHandler(DummyClientSettings settings, string nickname)
    {
        this.settings = settings;
        this.nickname = nickname;
        Replica = new GameReplica(nickname, static () => new DummyUnitEventHandler(), TimeProvider.System);
    }

    public GameReplica Replica { get; }

    public DummyBattleManager BattleManager { get; } = new();

    /// <summary>None when the line broke before the end. Fails when the server gave the bot up.</summary>
    public Task<GCProtocol.EndGame?> Ended => ended.Task;

    /// <summary>Looks at who fights with which hero.</summary>
    public FieldComparer? Fields { get; init; }

    /// <summary>Told after every turn that was played here.</summary>
    public Action<GameReplica>? TurnPlayed { get; init; }

    /// <summary>Told when the bot reports that a turn was seen.</summary>
    public Action<GameReplica>? Reported { get; set; }

    /// <summary>Told when the server lets the next turn begin.</summary>
    public Action<GameReplica>? TurnReleased { get; set; }

    public void JoinGame(CGProtocol.JoinGameServer message)
    {
        // Kept because JoinAgain sends the same request once more.
        join = message;
        Session?.Send(message);
    }

    public void Process(GCProtocol.JoinGameServerResponse message)
    {
        Log.Trace("joingameserverresponse called");
        if (!message.Ok)
        {
            GiveUp("invalid response");
            return;
        }

        switch (message.JoinGameResult)
        {
            case JoinGameResult.CannotFindGame:
                // Not awaited, so the handler returns at once. Another CannotFindGame answer
                // starts another wait.
                _ = JoinAgain();
                break;
            case JoinGameResult.ReadyToStart:
                StartPickban(message);
                break;
            case JoinGameResult.DuplicatedConnection or JoinGameResult.FailedToAdd:
                GiveUp($"[{nickname}] Something wrong");
                break;
        }
    }

    /// <summary>The match server was quicker to tell the players of the game than the game server.</summary>
    private async Task JoinAgain()
    {
        await Task.Delay(2 * settings.RetryInterval).ConfigureAwait(false);
        Session?.Send(join!);
    }

    private void StartPickban(GCProtocol.JoinGameServerResponse message)
    {
        Log.Trace("StartPckban!");
        Session?.Send(new CGProtocol.ReadyToPickBan(nickname));
        BattleManager.SetAllyPlayers(message.PlayerDatas);
        BattleManager.SetTimeleftToStartTicks(message.TimeleftToStartTicks);
        BattleManager.SetServerTimeTicks(message.CurrentServerTimeTicks);
        // The heroes at the start; later messages overwrite them by nickname.
        foreach (var player in message.PlayerDatas)
            heroes[player.Nickname] = player.CharacterUpgradedData.TemplateId;
        if (settings.WishesPerHundredTurns > 0)
        {
            // These requests leave heroes untouched; only the server's answers change it.
            Session?.Send(new CGProtocol.RollDice(nickname));
            Session?.Send(new CGProtocol.ExchangeCharacterRequest(nickname, Pick(message.PlayerDatas).Nickname));
        }

        // One roll stands for the whole hero phase.
        TryLuck(TurnsInPhase);
    }

    public void Process(GCProtocol.JoinGameServerByTournamentResponse message)
    {
    }

    public void Process(GCProtocol.JoinPlayer message)
    {
    }

    public void Process(GCProtocol.LeavePlayer message)
    {
    }

    public void Process(GCProtocol.ReconnectPlayer message)
    {
    }

    public void Process(GCProtocol.ReadyStartGame message)
    {
    }

    public void Process(GCProtocol.StartRound message)
    {
        Log.Trace("StartRound");
        // Has to come before the clearing, which leaves nothing to compare.
        Fields?.Compare(nickname, heroes, message);
        heroes.Clear();
        Replica.Process(message);
        // Turn 0 marks the start of the round, which Send answers with StartRoundResponse instead
        // of CompleteTurn.
        Report(0);
    }

    public void Process(GCProtocol.ReconnectGameResponse message)
    {
        if (!message.Ok)
        {
            Log.Error("invalid state");
            // Counts as a lost line, not as a failure: Dispose then completes Ended with null,
            // where GiveUp would make it fail.
            BreakLine(); // the game ended meanwhile
            return;
        }

        Replica.Process(message);
        // When history follows, the replica is not stepped here; the next StartTurn or EndRound
        // does that.
        if (!message.HistoryFollows)
            Play();
    }

    public void Process(GCProtocol.EndRound message)
    {
        Replica.Process(message);
        // CurrentTurn is read before Play steps the replica any further; without a battle it is 0.
        Session?.Send(new CGProtocol.EndRoundResponse(nickname, Replica.Battle?.CurrentTurn ?? 0));
        Play();
        // Comes after Play, so the bot chooses from the hero's items as they are once the
        // remaining steps are done.
        if (settings.WishesPerHundredTurns > 0)
            Shop();
        TryLuck(TurnsInPhase);
    }

    public void Process(GCProtocol.StartTurn message)
    {
        // Told before the replica takes the message, so the listener still sees the state before
        // the release. Without a battle there is no earlier turn to follow.
        if (Replica.Battle is not null)
            TurnReleased?.Invoke(Replica);
        Replica.Process(message);
        Play();
        Report(message.Turn);
    }

    public void Process(GCProtocol.ItemRequestFailure message)
    {
    }

    public void Process(GCProtocol.ItemRequestBroadcast message) => Replica.Process(message);

    public void Process(GCProtocol.ItemDroppedBroadcast message) => Replica.Process(message);

    public void Process(GCProtocol.GoldIncreasedBroadcast message) => Replica.Process(message);

    public void Process(GCProtocol.SkillLevelUpBroadcast message) => Replica.Process(message);

    public void Process(GCProtocol.SynchronizeShopItemDatas message)
    {
        Replica.Process(message);
        Replica.CarryOutOrders();
        // Buys one random offer, but only in a break and only when the message concerns the bot's
        // own shop.
        if (Replica.IsRoundEnded && message is { Nickname: var owner, ItemDatas.Count: > 0 } && owner == nickname)
            Ask(ItemRequestType.BuyItemInShop, Pick(message.ItemDatas).Id);
    }

    public void Process(GCProtocol.SkillLevelUpFailure message)
    {
    }

    /// <summary>The server closes the connection.</summary>
    public void Process(GCProtocol.EndGame message) => ended.TrySetResult(message);

    /// <summary>Without an answer the other player couldn't ask anybody else.</summary>
    public void Process(GCProtocol.ExchangeCharacterRequest message)
    {
        if (message.ExchangeNickname == nickname)
        {
            // The wish rate decides the answer: above 0 the bot agrees, at 0 it declines.
            Session?.Send(new CGProtocol.ExchangeCharacterResponse(
                nickname, settings.WishesPerHundredTurns > 0, message.RequesterNickname, message.RequesterCharacterTemplateId, message.ExchangeCharacterTemplateId));
        }
    }

    public void Process(GCProtocol.RollDiceResponse message)
    {
        if (!message.Ok)
            return;

        heroes[message.Nickname] = message.TemplateId;
        // Reaches for the hero that another player has just given up. After the bot's own roll
        // that would be the hero it gave up itself.
        if (settings.WishesPerHundredTurns > 0 && message.Nickname != nickname)
            Session?.Send(new CGProtocol.SelectTombCharacter(nickname, message.AbandonedTemplateId));
    }

    public void Process(GCProtocol.SelectAbandonCharacterResponse message)
    {
        if (message.Ok)
            heroes[message.Nickname] = message.SelectTemplateId;
    }

    public void Process(GCProtocol.ExchangeCharacterBroadcast message)
    {
        // The message names the hero of each player, so nothing is swapped here and missing
        // entries do no harm.
        if (message.IsOk)
            (heroes[message.PlayerNickname1], heroes[message.PlayerNickname2]) = (message.CharacterUpgradedData1.TemplateId, message.CharacterUpgradedData2.TemplateId);
    }

    public void Process(GCProtocol.DesiredItemBroadcast message) => Replica.Process(message);

    public void Process(GCProtocol.GameCanceled message) => GiveUp($"the game of {nickname} was cancelled");

    public void Process(GCProtocol.BroadcastChangedInitiaiX message)
    {
    }

    public void Process(GCProtocol.BroadcastEmoticonResponse message)
    {
    }

    /// <summary>
    /// Each ping starts a check of its own, and only the check of the newest ping can break the
    /// line. If ping 8 arrives within LongestSilence after ping 7, the check for 7 finds 8 in
    /// lastPing and does nothing.
    /// </summary>
    [HandledOnSocketThread]
    public void Process(GCProtocol.Ping message)
    {
        Session?.Send(new CGProtocol.Pong(message.Index));
        lastPing = message.Index;
        if (settings.LongestSilence is { } longest)
            _ = Task.Delay(longest).ContinueWith(_ => GiveUpSilentLine(message.Index), TaskScheduler.Default);
    }

    public void Process(GCProtocol.BroadcastPlayerIsTooLate message) =>
        BattleManager.AddNotice(StringsHelper.GetMessage(StringsHelper.Message.PlayerIsTooLate, message.Nickname, message.Warned));

    public void Process(GCProtocol.ShareBattleStatus message)
    {
    }

    public override void Process(ushort protocolKey, JsonMessage message)
    {
        Log.Trace($"Got message {protocolKey}");
        base.Process(protocolKey, message);
    }

    /// <summary>For who looks on from another thread: nothing moves meanwhile.</summary>
    public T Read<T>(Func<GameReplica, T> look)
    {
        // The lock ends with the call, so look should return plain values or copies, not live
        // parts of the replica. While it runs, jobs in Post wait.
        lock (gate)
            return look(Replica);
    }

    /// <summary>As when a cable is pulled.</summary>
    public void BreakLine()
    {
        // Dispose reads this flag to choose between null and an exception, so it is set before the
        // session closes.
        isLineBroken = true;
        Session?.Dispose();
    }

    private void GiveUpSilentLine(int ping)
    {
        if (lastPing == ping && !ended.Task.IsCompleted)
            BreakLine();
    }

    /// <summary>
    /// An outcome that is already set stays, as the Try calls change nothing then. The check of
    /// IsCompleted is still needed: creating a BotStoppedException writes an error to the log,
    /// which would happen even after a regular end.
    /// </summary>
    public override void Dispose()
    {
        if (isLineBroken || settings.LongestSilence is not null) // where lines fall silent, the other side may be the first to notice
            ended.TrySetResult(null);
        else if (!ended.Task.IsCompleted)
            ended.TrySetException(new BotStoppedException($"the game server closed the connection of {nickname}"));
        base.Dispose();
    }

    protected override void Post(Action job)
    {
        // The job runs on the calling thread. That thread may enter the lock again, so a job can
        // call Read.
        lock (gate)
            job();
    }

    private void GiveUp(string reason)
    {
        // Ended fails before the session closes, so Dispose finds it settled and the real reason
        // is kept. Creating the exception also logs it.
        ended.TrySetException(new BotStoppedException(reason));
        Session?.Dispose();
    }

    private void Play()
    {
        var hasPlayed = false;
        // Step returns null when there is nothing to play for now. Results other than TickPassed
        // count as a played turn, and one call may play several.
        while (Replica.Step() is { } result)
        {
            if (result == ProcessActionResult.TickPassed)
                continue;

            hasPlayed = true;
            TurnPlayed?.Invoke(Replica);
        }

        if (!hasPlayed)
            return;

        // One roll for each call, however many turns the loop has caught up on.
        TryLuck(turns: 1);
        // The draw lies between 0 and 99, so a rate of 5 is met by 0 to 4 and a rate of 0 by none.
        if (random.GetRandomPercentage() < settings.WishesPerHundredTurns)
            WantSomething();
    }

    /// <summary>In that time the line may break.</summary>
    private void TryLuck(int turns)
    {
        // With 3 losses per thousand turns and 10 turns, the draws 0 to 29 out of 0 to 999 break
        // the line, a chance of 3 in 100.
        if (random.GetRandom(1000) < settings.LossesPerThousandTurns * turns)
            BreakLine();
    }

    private void Report(int turn)
    {
        // Spread evenly between the limits: with 1 and 3 seconds, a draw of 0.25 waits 1.5
        // seconds.
        var delay = settings.MinReportDelay + (random.NextFloat() * (settings.MaxReportDelay - settings.MinReportDelay));
        // A delayed report goes through Post to take the lock, because other messages may be
        // handled meanwhile.
        if (delay <= TimeSpan.Zero)
            Send();
        else
            _ = Task.Delay(delay).ContinueWith(_ => Post(SendInTime), TaskScheduler.Default);

        void SendInTime()
        {
            if (Replica.ReleasedTurn == turn)
                Send(); // else the others went on
        }

        void Send()
        {
            // The listener hears of the report before the server can react to it.
            Reported?.Invoke(Replica);
            if (turn == 0)
                Session?.Send(new CGProtocol.StartRoundResponse(nickname, 0));
            else
                Session?.Send(new CGProtocol.CompleteTurn(nickname, turn));
        }
    }

    /// <summary>In each break, as people do: something old goes, something new comes, and twice there are other offers.</summary>
    private void Shop()
    {
        if (Replica.Battle?.GetUnit(nickname) is not { } hero)
            return;

        // Sells one item at most and only from three upwards, so two remain.
        if (hero.ItemInfo.GetItemDatasInInventory() is { Count: > 2 } worn)
            Ask(ItemRequestType.SellItemInInventory, Pick(worn).Id);
        // Asks for each offer without looking at gold or space; the handler for ItemRequestFailure
        // ignores refusals.
        hero.ItemInfo.GetItemDatasInShop().ForEach(offer => Ask(ItemRequestType.BuyItemInShop, offer.Id));
        hero.GetParty().ItemDatasInFriendShop?.GetValues().ForEach(offer => Ask(ItemRequestType.BuyItemInFriendShop, offer.Id));
        // New offers arrive as SynchronizeShopItemDatas, whose handler buys one of them during the
        // break.
        Ask(ItemRequestType.RefreshItemShop, Consts.InvalidItemId);
        Ask(ItemRequestType.RefreshItemShop, Consts.InvalidItemId);
        // One attempt for every 10 wishes per hundred turns: 30 gives 3.
        for (var i = 0; i < settings.WishesPerHundredTurns / 10; i++)
            WantSomething();
    }

    /// <summary>
    /// Needs a battle. Shop and WantSomething look up the hero first, and the shop message's
    /// handler asks only after a round has ended.
    /// </summary>
    private void Ask(ItemRequestType type, int item, int other = Consts.InvalidItemId) =>
        Session?.Send(new CGProtocol.ItemRequest(nickname, Replica.Battle!.CurrentTurn, item, other, type));

    /// <summary>Anything that a player could click, sensible or not.</summary>
    private void WantSomething()
    {
        if (Replica.Battle?.GetUnit(nickname) is not { } hero)
            return;

        var turn = hero.GetCurrentTurn();
        // A free level-up point goes first and uses up this attempt; item requests get their turn
        // only when no skill can be raised.
        if (hero.IsHaveLevelUpPoint() && hero.GetProperSkillSet().GetLevelUpSkillCandidates(hero.GetLevel()) is { Count: > 0 } skills)
        {
            Session?.Send(new CGProtocol.SkillLevelUp(nickname, turn, Pick(skills).Template.Id));
            return;
        }

        // The upper bound is exclusive, so SynchronizedShopItemDataByServer itself is never drawn.
        var type = (ItemRequestType)random.GetRandom((int)ItemRequestType.SynchronizedShopItemDataByServer);
        // A desired item may be any item template and has its own message. The other types take
        // two items in reach, drawn separately, so both ids can be the same.
        if (type == ItemRequestType.DesiredItem)
            Session?.Send(new CGProtocol.DesiredItemRequest(nickname, TemplateContainer<ItemsTemplate>.Values[random.GetRandom(TemplateContainer<ItemsTemplate>.Values.Count)].Id));
        else if (ItemsInReach(hero) is { Count: > 0 } items)
            Ask(type, Pick(items).Id, Pick(items).Id);
    }

    /// <summary>
    /// Builds a new list, leaving the hero's own lists untouched. A missing friend shop adds
    /// nothing.
    /// </summary>
    private static List<ItemData> ItemsInReach(Unit hero) =>
    [
        .. hero.ItemInfo.GetItemDatasInInventory(),
        .. hero.ItemInfo.GetItemDatasInWarehouse(),
        .. hero.ItemInfo.GetItemDatasInShop(),
        .. hero.GetParty().ItemDatasInFriendShop?.GetValues() ?? [],
    ];

    /// <summary>
    /// The list must not be empty: GetRandom(0) gives 0, and reading element 0 then throws.
    /// </summary>
    private T Pick<T>(List<T> candidates) => candidates[random.GetRandom(candidates.Count)];
}
