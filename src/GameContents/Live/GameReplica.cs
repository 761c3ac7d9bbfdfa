using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Controller;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using GameContents.Battle.Units;
using GameContents.Data;
using MorvelUtils.Log;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;

namespace GameContents.Live;

/// <summary>
/// A live game as one of its players plays it. The game server decides everything; this follows: it plays the player's own battle
/// up to the turn that the server has released, and carries out what players did in the order in which the server tells it.
/// What belongs to a later turn waits for it, and with it all that came behind, so that a slow machine and one that comes back
/// play the very battle that the others play.
/// </summary>
/// <param name="nickname">The player's name in this game.</param>
/// <param name="createUnitEventHandler">Hears what happens to each unit.</param>
public sealed class GameReplica(string nickname, Func<IUnitEventHandler> createUnitEventHandler, TimeProvider clock)
{
    /// <summary>The name of the round's end for <see cref="Reached"/>.</summary>
    public const int RoundEnd = -1;

    private const int FirstFinalRound = 6;

    private readonly Queue<Filed> orders = [];
    private readonly List<bool> verdicts = [];
    private int received;
    private bool hasDiffered;

    /// <summary>Only then all drops lie where they fell. What teammates elsewhere did after them has to find them there.</summary>
    private int turnAfterDrops;

    /// <summary>None before the first round.</summary>
    public GameManager? Game { get; private set; }

    /// <summary>The player's own battle of the round. The others stand still; they only hold what their players own.</summary>
    public Battle.Battle? Battle { get; private set; }

    /// <summary>Turns that may have been played.</summary>
    public int ReleasedTurn { get; private set; }

    /// <summary>All battles of the round are over, for the server and here.</summary>
    public bool IsRoundEnded { get; private set; }

    /// <summary>Whether the player won, for each round that is over.</summary>
    public IReadOnlyList<bool> Verdicts => verdicts;

    /// <summary>
    /// Told wherever the game server stood, too: 0 when the round has begun, the number of each order that was carried out,
    /// <see cref="RoundEnd"/>. There both must agree.
    /// </summary>
    public Action<GameReplica, int>? Reached { get; set; }

    /// <summary>Of the running round, when the player has come back into it.</summary>
    public RoundHistory History { get; } = new();

    /// <summary>Of the running round.</summary>
    public RoundRecording Recording { get; } = new(nickname);

    /// <summary>Chooses what the player's hero learns, when a person does it here. Set before the first round.</summary>
    public ISkillLevelUpController? OwnSkillChoice { get; init; }

    public void Process(GCProtocol.StartRound message)
    {
        Recording.Add(message);
        StartRound(
            message.GameMode, message.Round, message.AllyDatas, message.EnemyDatas, message.BlueFriendShopItems, message.RedFriendShopItems,
            message.MatchedEnemyNicknames, message.RandomSeed, message.StageNo);
        Game!.SetGameStartTicks(clock.GetLocalNow().Ticks - (message.GameElapsedSecond * TimeSpan.TicksPerSecond));
        Reached?.Invoke(this, 0);
    }

    /// <summary>
    /// The round as it began, and what has happened in it since. That is filed as what the others heard, so that this machine does the same
    /// in the same turns.
    /// </summary>
    public void Process(GCProtocol.ReconnectGameResponse message)
    {
        Recording.Add(message with { RoundHistoryData = new RoundHistoryData(), HistoryFollows = true });
        Game = null;
        StartRound(
            message.GameMode, message.Round, message.AllyDatas, message.EnemyDatas, message.BlueFriendShopItems, message.RedFriendShopItems,
            message.MatchedEnemyNicknames, message.RandomSeed, message.StageNo);
        Game!.SetGameStartTicks(clock.GetLocalNow().Ticks - (message.GameElapsedSeconds * TimeSpan.TicksPerSecond));
        if (!message.ImmediateParticipation)
        {
            Battle = null; // this round goes on without the player
            return;
        }

        Reached?.Invoke(this, 0);
        if (message.HistoryFollows)
            return;

        History.SetRoundHistoryData(message.RoundHistoryData, player => Battle!.GetUnit(player) is not null);
        foreach (var turn in History.Turns.TakeWhile(turn => turn < message.Turn))
            ProcessSkillAndItemReqeustHistory(turn);
        Process(new GCProtocol.StartTurn(message.Turn - 1));
        if (message.RoundEnded)
        {
            Process(new GCProtocol.EndRound(message.GameId, Win: false, message.Turn, message.ElapsedSeconds));
            orders.Enqueue(new Filed(message.Turn, () => verdicts[^1] = Battle!.GetUnit(nickname)?.IsAlly == Battle.Winner)); // nobody has said it
        }

        foreach (var turn in History.Turns.SkipWhile(turn => turn < message.Turn))
            ProcessSkillAndItemReqeustHistory(turn); // after the last turn most of it belongs to the break
    }

    private void ProcessSkillAndItemReqeustHistory(int turn)
    {
        Log.Trace($"[ProcessSkillAndItemReqeustHistory] Round {Game!.Round} turn : {turn}");
        foreach (var learned in History.GetSkillHistoryDatas(turn))
            Process(new GCProtocol.SkillLevelUpBroadcast(learned.Nickname, learned.Turn, learned.TemplateId, default));
        foreach (var gold in History.GetDropGoldEventHistoryDatas(turn))
            Process(new GCProtocol.GoldIncreasedBroadcast(gold.Nickname, gold.Turn, gold.IncreaseGold));
        foreach (var request in History.GetItemRequestHistoryData(turn))
        {
            Process(new GCProtocol.ItemRequestBroadcast(request.Nickname, request.Turn, request.RelatedItem1Id, request.RelatedItem2Id, request.Type, default));
            var shops = History.GetSynchronizeShopItemHistoryDatas(request.Turn);
            if (request.Type == ItemRequestType.RefreshItemShop && shops.Find(shop => shop.Nickname == request.Nickname) is { } offers)
            {
                shops.Remove(offers); // the next refresh brought others
                Process(offers);
            }
        }

        foreach (var drop in History.GetDropItemHistoryDatas(turn))
            Process(new GCProtocol.ItemDroppedBroadcast(drop.Nickname, drop.Turn, drop.ItemData));
    }

    public void Process(GCProtocol.StartTurn message)
    {
        Recording.Add(message);
        ReleasedTurn = Math.Max(ReleasedTurn, message.Turn);
    }

    /// <returns>False when that turn is over here. It is carried out all the same.</returns>
    public bool Process(GCProtocol.ItemRequestBroadcast message)
    {
        var isInTime = IsInTime(message.Nickname, message.Turn);
        Order(message, message.Nickname, message.Turn, (unit, _) =>
        {
            if (message.Type == ItemRequestType.DesiredItem)
                Wishes.Set(unit, message.RelatedItem1Id);
            unit.ProcessItemRequest(new ItemRequest(unit.GetCurrentTurn(), message.Type, message.RelatedItem1Id, message.RelatedItem2Id));
            Wishes.ForgetFulfilled(unit);
        });
        return isInTime;
    }

    public void Process(GCProtocol.DesiredItemBroadcast message) => Order(message, message.PlayerNickname, Battle?.CurrentTurn ?? 0, (unit, _) =>
    {
        Wishes.Set(unit, message.DesiredItem.TID);
        if (message.ForRoundStart)
            unit.AnnounceDesiredItem(message.DesiredItem.TID);
        else
            unit.DesiredItem(message.DesiredItem.TID);
    });

    /// <inheritdoc cref="Process(GCProtocol.ItemRequestBroadcast)"/>
    public bool Process(GCProtocol.SynchronizeShopItemDatas message)
    {
        var isInTime = IsInTime(message.Nickname, message.Turn);
        Order(message, message.Nickname, message.Turn, (unit, isOwnBattle) =>
        {
            unit.SetShopItems(message.ItemDatas);
            if (isOwnBattle)
                unit.AnnounceRefreshedShop();
        });
        return isInTime;
    }

    public void Process(GCProtocol.ItemDroppedBroadcast message)
    {
        Order(message, message.Nickname, message.Turn, (unit, isOwnBattle) =>
        {
            if (isOwnBattle && unit.Battle.State != BattleState.Ended && message.Turn >= unit.GetCurrentTurn())
                unit.ReserveDroppedItem(message.ItemData, message.Turn);
            else
                unit.AcquireItem(message.ItemData); // that turn never comes here, or never again
        });
        if (Battle?.GetUnit(message.Nickname) is not null)
            turnAfterDrops = message.Turn + 1;
    }

    public void Process(GCProtocol.GoldIncreasedBroadcast message) => Order(message, message.Nickname, message.Turn, (unit, _) =>
        unit.ItemInfo.IncreaseGold(message.Increased, canIncrease: false));

    public void Process(GCProtocol.SkillLevelUpBroadcast message) => Order(message, message.Nickname, message.Turn, (unit, isOwnBattle) =>
    {
        if (!isOwnBattle)
            return; // it has not earned it here, and nobody would see it

        unit.SkillLevelUpController!.SetLevelUpSkill(message.TemplateId, unit.GetCurrentTurn());
        unit.ProcessSkillLevelUp();
    });

    /// <summary>Those of earlier rounds come before a player who is back gets the round.</summary>
    public void Process(GCProtocol.EndRound message)
    {
        Recording.Add(message);
        verdicts.Add(message.Win);
        ReleasedTurn = Math.Max(ReleasedTurn, message.Turn); // no other release need come
        Log.Trace($"Set Received EndRound True {message.Turn}");
        orders.Enqueue(new Filed(message.Turn, () =>
        {
            if (Battle!.State != BattleState.Ended)
            {
                Log.Trace($"battle not ended, but {Battle.CurrentTurn}");
                Game!.TimeOutBattles(); // only the server has the clock
            }

            if (Game!.NeedToWaitingNextRound())
                Game.StartWaitingNextRound();
            IsRoundEnded = true;
            Reached?.Invoke(this, RoundEnd);
            CompareWithServer(message.State);
        }));
    }

    /// <summary>Whoever sees another battle than the others can't know it. One line in the log is enough to find the cause: the round is in it.</summary>
    private void CompareWithServer(ulong state)
    {
        if (hasDiffered || state == 0 || state == Battle!.GetStateHash())
            return;

        hasDiffered = true;
        Log.Error($"the battle differs from the game server's: seed {Battle.GetRandomGeneratorSeed()}, round {Game!.Round}, turn {Battle.CurrentTurn}\n{Recording}");
    }

    /// <summary>
    /// Plays one tick or one turn of the player's battle. None when there is nothing to play: the next turn isn't released, or the
    /// battle is over.
    /// </summary>
    public ProcessActionResult? Step()
    {
        CarryOutOrders();
        if (Battle is not { State: BattleState.Playing } battle
            || (battle.CurrentTurn >= ReleasedTurn && battle.ExpectNextRaceTurn() != ProcessActionResult.TickPassed))
        {
            return null;
        }

        return Game!.RaceTurn(nickname);
    }

    private void StartRound(
        GameMode mode, int round, List<CharacterRelatedDatas> blueDatas, List<CharacterRelatedDatas> redDatas, List<ItemData> blueFriendShop,
        List<ItemData> redFriendShop, List<string> matchedEnemies, int seed, int stageNo)
    {
        var (blue, red) = (blueDatas.ConvertAll(MakeHero), redDatas.ConvertAll(MakeHero));
        if (Game is null || round == 0)
        {
            Game = new GameManager(
                mode, seed, new PartyMakingInfo(Consts.TeamType.Blue, blue), new PartyMakingInfo(Consts.TeamType.Red, red), createUnitEventHandler,
                isClientBattle: true, NetworkType.Network, stageNo, clock);
        }

        Game.RenewDatas(blue, red, blueFriendShop, redFriendShop);
        Game.SetRound(round);
        Game.InitializeWaitingStartedTick(); // nobody closes the rounds here, and each break begins with free offers
        if (mode == GameMode.PVP && round > FirstFinalRound)
            SetScore([.. verdicts.TakeLast(round - FirstFinalRound)]);
        Game.CreateRound(itemAlreadyAttributed: true, matchedEnemies);
        Battle = Game.GetRelatedBattle(nickname);
        ReleasedTurn = 0;
        IsRoundEnded = false;
        orders.Clear();
        History.ClearHistorys();
        (received, turnAfterDrops) = (0, 0);
    }

    /// <param name="finals">As far as they are known: not every server tells them to who comes back.</param>
    private void SetScore(List<bool> finals)
    {
        var (wins, losses) = (finals.Count(static isWon => isWon), finals.Count(static isWon => !isWon));
        if (Game!.IsBlueTeamPlayer(nickname))
            Game.SetScore(wins, losses);
        else
            Game.SetScore(losses, wins);
    }

    private CharacterDataForBattle MakeHero(CharacterRelatedDatas datas)
    {
        var orders = new ReceivedActionController();
        var isOwn = datas.Nickname == nickname;
        var hero = new CharacterDataForBattle(
            datas, isNpc: false, new AIActionController(), (isOwn ? OwnSkillChoice : null) ?? orders, orders, createUnitEventHandler(), npcLevel: 0,
            npcDropInfo: null, storyDropInfo: null, externalOtherData: null);
        if (isOwn)
            hero.SetPlayingCharacter();
        return hero;
    }

    /// <summary>Players of other battles trade with this one's, so their orders keep their place in the row, too.</summary>
    private void Order(object message, string player, int turn, Action<Unit, bool> carryOut)
    {
        Recording.Add(message);
        var number = ++received;
        if (Battle is null || Game!.GetRelatedBattle(player) is not { } battle || battle.GetUnit(player) is not { } unit)
            return;

        var isOwnBattle = battle == Battle;
        if (isOwnBattle)
            Log.Trace($"{message.GetType().Name} Turn Comparison {Battle.CurrentTurn} vs {turn}");
        orders.Enqueue(new Filed(isOwnBattle ? turn : turnAfterDrops, () =>
        {
            carryOut(unit, isOwnBattle);
            Reached?.Invoke(this, number);
        }));
    }

    private bool IsInTime(string player, int turn)
    {
        if (Battle?.GetUnit(player) is null || turn >= Battle.CurrentTurn)
            return true;

        Log.Error($"cannot be done {Battle.CurrentTurn} vs {turn}");
        return false;
    }

    /// <summary>As soon as the battle has come to their turn. Nobody who shops wants to wait for the next one.</summary>
    public void CarryOutOrders()
    {
        while (Battle is not null && orders.TryPeek(out var order) && (order.Turn <= Battle.CurrentTurn || Battle.State == BattleState.Ended))
        {
            orders.Dequeue();
            order.CarryOut();
        }
    }

    private readonly record struct Filed(int Turn, Action CarryOut);
}
