/*
 * Keeps what the server reported about a live game until the turn loop and the screens ask for it.
 * A turn may be played once it is released, or once the round's end is known and the turn is not
 * beyond it. For a client that returns to a round, SetRoundHistoryData sorts the others' actions
 * by turn and SetReconnectTurn marks how far the replay goes. InitiateVariables resets turns, end
 * flags and ping; histories, names and notices have Clear methods of their own.
 */
using GameContents.Battle;
using MorvelUtils.Log;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;

namespace Vorn.Client;

/// <summary>What a live game needs so that every client plays the same turn: releases, the round's end, the way back into a round.</summary>
public sealed partial class BattleManager
{
    public const int MaxTurn = 50;

    /// <summary>
    /// Lies below every turn from 0 on, so an unset reconnectTurn never counts as a replay; for
    /// serverEndRoundTicks it means that no time was given.
    /// </summary>
    private const int Unset = -1;

    /// <summary>Turns that every client may play.</summary>
    private readonly HashSet<int> releasedTurns = [];

    /// <summary>
    /// These five are keyed by turn and filled through At, which makes a turn's list at the first
    /// request.
    /// </summary>
    private readonly Dictionary<int, List<SkillHistoryData>> skillLevelUpHistories = [];
    private readonly Dictionary<int, List<CGProtocol.ItemRequest>> itemRequestHistories = [];
    private readonly Dictionary<int, List<DropGoldHistoryData>> dropGoldEventHistories = [];
    private readonly Dictionary<int, List<DropItemHistoryData>> dropItemEventHistories = [];
    private readonly Dictionary<int, List<GCProtocol.SynchronizeShopItemDatas>> synchronizeShopItemEventHistories = [];
    private readonly List<string> leavedPlayerNicknames = [];
    private readonly List<string> reconnectedPlayerNicknames = [];
    private readonly List<string> reservedNotices = [];
    private readonly List<PlayerGameData> allyPlayers = [];

    /// <summary>
    /// Ticks of the last ping, 0 for none. It is shared between threads, hence the Volatile access
    /// wherever it is used.
    /// </summary>
    private long pingTick;
    private bool receivedEndRound;
    private bool receivedEndGame;
    private int reconnectTurn = Unset;
    /// <summary>
    /// Means something only together with receivedEndRound; after InitiateVariables it is 0.
    /// </summary>
    private int endRoundTurn;
    private long serverEndRoundTicks;
    private long timeleftToStartTicks;
    private long serverTimeTicks;

    /// <summary>The game server's verdict on the last round.</summary>
    public bool RoundWinByNetwork { get; set; }

    public bool PreviousRoundWinByNetwork { get; set; }

    /// <summary>
    /// In ticks of 100 nanoseconds, so 10,000,000 are one second.
    /// </summary>
    private static long Now => TimeControl.Clock.GetLocalNow().Ticks;

    public void InitiateVariables()
    {
        serverEndRoundTicks = Unset;
        ClearReceivedTurn();
        receivedEndGame = false;
        SetReceivedEndRound(false, 0);

        // The last game's ping says nothing about this one's server.
        Volatile.Write(ref pingTick, 0);
    }

    // Turns

    public void SetReceivedStartTurnFromServer(bool set, int turn)
    {
        if (set)
            releasedTurns.Add(turn);
        else
            releasedTurns.Remove(turn);
    }

    /// <summary>With the round's end the battle may run on to its last turn without waiting.</summary>
    public bool ReceivedStartTurnFromServer(int turn) => releasedTurns.Contains(turn) || (receivedEndRound && turn <= endRoundTurn);

    public void ClearReceivedTurn() => releasedTurns.Clear();

    /// <summary>Forgets the turns that were played.</summary>
    public void CleaerReceivedStartTurnFromServer()
    {
        // At turn 7, releases 6 and 7 go and 8 stays. Without a battle the limit is 0, so releases
        // for later turns survive.
        var played = Battle?.CurrentTurn ?? 0;
        releasedTurns.RemoveWhere(turn => turn <= played);
    }

    /// <summary>
    /// Call it with false and 0 to take the end back. Either way the game's waiting time is
    /// initialized anew, which GetEndRoundCorrectionSecond falls back on.
    /// </summary>
    public void SetReceivedEndRound(bool set, int endRoundTurn)
    {
        this.endRoundTurn = endRoundTurn;
        receivedEndRound = set;
        Log.Debug($"Set Received EndRound {set} {endRoundTurn}");
        GameManager?.InitializeWaitingStartedTick();
    }

    public bool GetReceivedEndRound() => receivedEndRound;

    /// <summary>
    /// Looks at the turn alone and not at whether an end was received: while endRoundTurn is 0, a
    /// battle in turn 0 or later passes. GetReceivedEndRound answers the other half.
    /// </summary>
    public bool IsRoundComplateTurn() => Battle is not null && Battle.CurrentTurn >= endRoundTurn;

    public void SetReceivedEndGame(bool set) => receivedEndGame = set;

    public bool GetReceivedEndGame() => receivedEndGame;

    public void SetRoundWinByNetwork(bool win)
    {
        // The old verdict must move first, or both would hold the new one. A second call for the
        // same round pushes the earlier round's verdict out.
        PreviousRoundWinByNetwork = RoundWinByNetwork;
        RoundWinByNetwork = win;
    }

    /// <summary>
    /// The last turn to catch up with, inclusive: with 12, turns up to 12 are replay and 13 is not.
    /// If the round's end was received for turn 10, the replay is over from turn 10 on.
    /// </summary>
    public void SetReconnectTurn(int turn) => reconnectTurn = turn;

    /// <summary>The client still catches up with what it missed.</summary>
    public bool IsReconnectReplayTurn() =>
        Battle is { } battle && reconnectTurn >= battle.CurrentTurn && !(receivedEndRound && battle.CurrentTurn >= endRoundTurn);

    // Times

    public void SetEndRoundTicks(long ticks) => serverEndRoundTicks = ticks;

    /// <summary>Seconds since the round's end.</summary>
    public double GetEndRoundCorrectionSecond()
    {
        // Prefers the server's time, then the moment the game began to wait, then the present,
        // which gives about 0 seconds.
        var start = serverEndRoundTicks == Unset ? GameManager?.WaitingStartedTick ?? Now : serverEndRoundTicks;
        return new TimeSpan(Now - start).TotalSeconds;
    }

    /// <summary>Called on a thread of the network; everything else here belongs to the main thread.</summary>
    public void SetReceivedPing() => Volatile.Write(ref pingTick, Now);

    public bool CheckPingTooLate()
    {
        // Read once, so that both checks see the same value even if a ping arrives between them.
        // Before the first ping nothing is late; after it, 5 seconds exactly are still in time and
        // anything longer is not.
        var last = Volatile.Read(ref pingTick);
        return last != 0 && new TimeSpan(Now - last).TotalSeconds > 5.0;
    }

    // What the others did in a round that this client plays again

    public void SetRoundHistoryData(RoundHistoryData? history)
    {
        if (history is null)
        {
            Log.AssertAndError("[roundHistoryData] data is null");
            return;
        }

        // Entries are appended to what is there, so taking the same history twice without
        // ClearHistorys doubles every action in it.
        history.ItemRequestHistoryDatas.ForEach(data => GetItemRequestHistoryData(data.Turn).Add(data));
        history.DropItemHistoryDatas.ForEach(data => GetDropItemHistoryDatas(data.Turn).Add(data));
        history.DropGoldHistoryDatas.ForEach(data => GetDropGoldEventHistoryDatas(data.Turn).Add(data));
        history.SkillHistoryDatas.ForEach(data => GetSkillHistoryDatas(data.Turn).Add(data));
        history.SynchronizeShopItemHistoryDatas.ForEach(data => GetSynchronizeShopItemHistoryDatas(data.Turn).Add(data));
    }

    public void ClearHistorys()
    {
        skillLevelUpHistories.Clear();
        itemRequestHistories.Clear();
        dropGoldEventHistories.Clear();
        dropItemEventHistories.Clear();
        synchronizeShopItemEventHistories.Clear();
    }

    public List<SkillHistoryData> GetSkillHistoryDatas(int turn) => At(skillLevelUpHistories, turn);

    public List<CGProtocol.ItemRequest> GetItemRequestHistoryData(int turn) => At(itemRequestHistories, turn);

    public List<DropGoldHistoryData> GetDropGoldEventHistoryDatas(int turn) => At(dropGoldEventHistories, turn);

    public List<DropItemHistoryData> GetDropItemHistoryDatas(int turn) => At(dropItemEventHistories, turn);

    public List<GCProtocol.SynchronizeShopItemDatas> GetSynchronizeShopItemHistoryDatas(int turn) => At(synchronizeShopItemEventHistories, turn);

    /// <summary>What callers add to the list stays there.</summary>
    private static List<T> At<T>(Dictionary<int, List<T>> histories, int turn)
    {
        // A turn without history gets an empty list that is stored, so callers never see null, and
        // asking alone adds an entry to the dictionary.
        if (!histories.TryGetValue(turn, out var list))
            histories.Add(turn, list = []);
        return list;
    }

    // For the screen of a live game

    public void AddNotice(string text) => reservedNotices.Add(text);

    /// <summary>
    /// Hands out the list itself, as the getters for names and allies do: the matching Clear also
    /// empties it for whoever still holds it.
    /// </summary>
    public List<string> GetReservedNotices() => reservedNotices;

    public void ClearReservedNotices() => reservedNotices.Clear();

    public void InsertLeavedPlayerNicknames(string nickname) => leavedPlayerNicknames.Add(nickname);

    public List<string> GetLeavedPlayerNicknames() => leavedPlayerNicknames;

    public void ClearLeavedPlayerNicknames() => leavedPlayerNicknames.Clear();

    public void InsertReconnectedPlayerNicknames(string nickname) => reconnectedPlayerNicknames.Add(nickname);

    public List<string> GetReconnectedPlayerNicknames() => reconnectedPlayerNicknames;

    public void ClearReconnectedPlayerNicknames() => reconnectedPlayerNicknames.Clear();

    // Before a game in which heroes are picked and banned

    public void SetAllyPlayers(List<PlayerGameData> players)
    {
        // The entries are copied into the own list, so later additions to the caller's list do not
        // show here. Do not pass the list from GetAllyPlayers: it would be emptied before it is
        // read.
        allyPlayers.Clear();
        allyPlayers.AddRange(players);
    }

    public List<PlayerGameData> GetAllyPlayers() => allyPlayers;

    public void ClearAllyCharacterRelatedDatas() => allyPlayers.Clear();

    public void SetTimeleftToStartTicks(long ticks) => timeleftToStartTicks = ticks;

    public long GetTimeleftToStartTicks() => timeleftToStartTicks;

    public void SetServerTimeTicks(long ticks) => serverTimeTicks = ticks;

    public long GetServerTimeTicks() => serverTimeTicks;
}
