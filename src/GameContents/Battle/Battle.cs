using System.Collections.Concurrent;
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.AI;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.EventRecords;
using GameContents.Battle.Events.BattleEvents;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using GameContents.Battle.Maps;
using GameContents.Battle.Party;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace GameContents.Battle;

/// <summary>
/// A fight between two parties on a row of cells. It never runs by itself: its owner calls <see cref="RaceTurn()"/>, and each
/// call either moves all action gauges by one tick or plays one turn. The same inputs, and the same requests at the same
/// turns, give the same events on every machine.
/// </summary>
public sealed partial class Battle
{
    /// <summary>Milliseconds of battle time in one tick.</summary>
    public const int DefaultTickUnit = 33;

    public const int MaxUnitsInParty = 3;

    /// <summary>As many units of one side fit on a cell.</summary>
    public const int MaxUnitsInVorn = 3;

    public const int DefaultTurnPerMsec = 1000;

    private const double GaugeOfTurn = 100.0;

    private readonly StageSpecialTradesTemplate?[] specialTrades = new StageSpecialTradesTemplate?[(int)SpecialTradeType.GiveWishItemImmediately + 1];
    private readonly List<StageSpecialTradesTemplate> specialTradesInOrder;
    private readonly RandomGeneratorByFixedSeed randomGenerator;
    private readonly BattleEventRecorder eventRecorder;
    private readonly Party.Party allies;
    private readonly Party.Party enemies;
    private readonly bool receiveItemJobsByPacket;
    private readonly Func<IUnitEventHandler> createUnitEventHandler;
    private IBattleEventHandler eventHandler;
    private bool startedNow = true;
    private Unit? playingUnit;
    private Unit? previousTurnTakenUnit;
    private int battleEventIndex;

    /// <param name="itemAlreadyAttributed">The game server deals shops, drops and gold; this battle only applies them.</param>
    public Battle(
        IBattleEventHandler eventHandler, PartyMakingInfo allyDatas, PartyMakingInfo enemyDatas, ItemPool itemPool, MapsTemplate mapsTemplate,
        int randomSeed, EventRecordUsingType eventRecordUsingType, ConcurrentQueue<EventRecord> eventRecords, AIActionController aiActionSelector,
        AITargetSelector aiTargetSelector, AISkillLevelUpController aiSkillLevelUpController, int round, bool itemAlreadyAttributed,
        bool isClientBattle, IItemTierProbs? itemTierProbs, IItemDropTierProbs? itemDropTierProbs, GameMode gameMode,
        List<StageSpecialTradesTemplate> stageSpecialTradesTemplates, Func<IUnitEventHandler> createUnitEventHandler)
    {
        var map = MapCreator.Instance.CreateMap(mapsTemplate);
        if (map is null)
            State = BattleState.Ended; // without a field nobody can move, so it must not be stepped
        Map = map ?? new Map(0, []);

        randomGenerator = new RandomGeneratorByFixedSeed(randomSeed + round);
        Round = round;
        ItemTierProbs = itemTierProbs;
        ItemDropTierProbs = itemDropTierProbs;
        GameMode = gameMode;
        MaxUnitLevel = gameMode is GameMode.PVE or GameMode.PVEStory or GameMode.PVPAutoSetting or GameMode.PVEClanDungeon or GameMode.PVPAutoSetBattle
            ? Consts.MaxLevelInStory
            : Consts.MaxLevel;

        // The same kind of trade can be bought again while an earlier one still runs; the later one counts.
        specialTradesInOrder = stageSpecialTradesTemplates;
        foreach (var trade in stageSpecialTradesTemplates)
            specialTrades[(int)trade.Type] = trade;

        ItemPool = itemPool;
        this.eventHandler = eventHandler;
        EventRecordUsingType = eventRecordUsingType;
        eventRecorder = new BattleEventRecorder(eventRecords);

        AISkillSelector = aiActionSelector;
        AITargetSelector = aiTargetSelector;
        AISkillLevelUpController = aiSkillLevelUpController;
        aiTargetSelector.battle = this;

        this.createUnitEventHandler = createUnitEventHandler;
        IsClientBattle = isClientBattle;
        receiveItemJobsByPacket = itemAlreadyAttributed;

        allies = new Party.Party(this, true, allyDatas.TeamType, itemPool);
        enemies = new Party.Party(this, false, enemyDatas.TeamType, itemPool);
        SetParty(allies, allyDatas, mapsTemplate);
        SetParty(enemies, enemyDatas, mapsTemplate);

        if (!itemAlreadyAttributed)
            AttributeShopItemsToPlayers(allyDatas, enemyDatas);
    }

    public BattleState State { get; set; }

    /// <summary>Whether the allies won; valid once the battle has ended.</summary>
    public bool Winner { get; private set; }

    /// <summary>Turns played so far.</summary>
    public int CurrentTurn { get; set; }

    public int PausedTurnCount { get; set; }

    public AIActionController AISkillSelector { get; }

    public AITargetSelector AITargetSelector { get; }

    public AISkillLevelUpController AISkillLevelUpController { get; }

    public EventRecordUsingType EventRecordUsingType { get; }

    public Map Map { get; }

    public ItemPool ItemPool { get; }

    /// <summary>Counted from 0.</summary>
    public int Round { get; }

    /// <summary>The battle's record was taken: requests come too late.</summary>
    public bool ReleasedBattleResources { get; private set; }

    public bool IsClientBattle { get; }

    public int RaceCalledCount { get; set; }

    public bool ProcessingTurn { get; set; }

    /// <summary>Odds of the shop; none where the server deals it.</summary>
    public IItemTierProbs? ItemTierProbs { get; }

    /// <summary>None in a story battle: there every enemy has its own.</summary>
    public IItemDropTierProbs? ItemDropTierProbs { get; }

    public int MaxUnitLevel { get; }

    public GameMode GameMode { get; }

    /// <summary>In the order they were laid.</summary>
    public List<Trap> Traps { get; set; } = [];

    private static void SetParty(Party.Party party, PartyMakingInfo info, MapsTemplate map)
    {
        foreach (var data in info.CharacterDatas)
        {
            var x = party.IsAlly ? map.AllyPos.InitialX + data.InitialXOffset : map.EnemyPos.InitialX - data.InitialXOffset;
            party.CreateUnit(data, new Position(x), null);
        }

        foreach (var unit in party.Units)
            unit.SetUnitInfos();
    }

    private void AttributeShopItemsToPlayers(PartyMakingInfo allyDatas, PartyMakingInfo enemyDatas)
    {
        var players = GetAllUnitsInBattle().FindAll(static unit => !unit.IsNpc);
        var shops = ItemPool.GetInitialShopItemDatasForPlayersOfRound(players.ConvertAll(static unit => unit.Nickname), ItemTierProbs!);
        for (var i = 0; i < players.Count; i++)
            GetUnit(players[i].Nickname)!.SetShopItems(shops[i]);

        KeepInitialShops(allies, allyDatas);
        KeepInitialShops(enemies, enemyDatas);
    }

    private static void KeepInitialShops(Party.Party party, PartyMakingInfo info)
    {
        foreach (var data in info.CharacterDatas)
        {
            if (party.Units.Exists(unit => !unit.IsNpc && unit.Nickname == data.Nickname))
                data.SetInitialItemDatasInShop();
        }
    }

    /// <summary>One step: a tick, or a whole turn.</summary>
    public ProcessActionResult RaceTurn()
    {
        RaceCalledCount++;
        if (State == BattleState.Ended)
        {
            Log.AssertAndError("do not call process one turn after ended");
            return ProcessActionResult.Ended;
        }

        if (State == BattleState.Paused)
        {
            PausedTurnCount++;
            return ProcessActionResult.Paused;
        }

        if (RaceTurn(DefaultTickUnit) == ProcessActionResult.TickPassed)
            return ProcessActionResult.TickPassed;

        var ended = CheckBattleEnded();
        CurrentTurn++;
        return ended ? ProcessActionResult.Ended : ProcessActionResult.TurnEnded;
    }

    /// <param name="tickUnit">A tick always has the same length.</param>
    public ProcessActionResult RaceTurn(int tickUnit)
    {
        if (AdditionalTurnTaken())
            return ProcessTurn(previousTurnTakenUnit!);

        // Everybody moves before anybody is chosen. On equal gauges the allies go first, and within a party the earlier member.
        var best = allies.GetNextBestGauge(DefaultTickUnit);
        var fastest = allies;
        var enemyBest = enemies.GetNextBestGauge(DefaultTickUnit);
        if (enemyBest > best)
        {
            best = enemyBest;
            fastest = enemies;
        }

        if (best < GaugeOfTurn)
        {
            ProcessEvent(
                new TickPassedEvent(DefaultTickUnit, GetBattleEventIndex(), CurrentTurn), eventHandler, static (e, handler) => handler.Process(e));
            return ProcessActionResult.TickPassed;
        }

        return ProcessTurn(fastest.GetFastestCharacter()!);
    }

    public ProcessActionResult ProcessTurn(Unit unit)
    {
        OnBattleStarted();
        ProcessingTurn = true;
        ProcessEvent(
            new StartTurnEvent(
                GetBattleEventIndex(), CurrentTurn, GetSpeedAndActionGauge(), randomGenerator.Index, RaceCalledCount, AdditionalTurnTaken(),
                unit.ItemInfo.GetItemDatasInInventory(), unit.ItemInfo.GetItemDatasInWarehouse(), unit.GetCurrentActionGauge()),
            unit.GetEventHandler(),
            static (e, handler) => handler.Process(e));

        OnTurnStarted();
        unit.DoActionsOnTurn();
        OnTurnEnded();

        ProcessEvent(new EndTurnEvent(GetBattleEventIndex(), CurrentTurn), unit.GetEventHandler(), static (e, handler) => handler.Process(e));
        ProcessingTurn = false;
        return ProcessActionResult.TurnEnded;
    }

    private void OnBattleStarted()
    {
        if (!startedNow)
            return;

        InvokeOnStart(allies);
        InvokeOnStart(enemies);
        startedNow = false;

        static void InvokeOnStart(Party.Party party)
        {
            foreach (var unit in party.Members)
            {
                unit.InvokePassiveSkills(unit, unit, PassiveActionType.BattleStart);
                unit.InvokePassiveSkills(unit, unit, PassiveActionType.OnAcquired);
            }
        }
    }

    private void OnTurnStarted()
    {
        InvokeEveryTurn(allies);
        InvokeEveryTurn(enemies);

        static void InvokeEveryTurn(Party.Party party)
        {
            foreach (var unit in party.Members)
                unit.InvokePassiveSkills(unit, unit, PassiveActionType.EveryTurn);
        }
    }

    private void OnTurnEnded()
    {
        allies.OnTurnEnded(CurrentTurn);
        enemies.OnTurnEnded(CurrentTurn);
        OnTrapTurnExpired();
    }

    /// <summary>What the next step would be, without taking it.</summary>
    public ProcessActionResult ExpectNextRaceTurn()
    {
        if (State == BattleState.Ended)
            return ProcessActionResult.Ended;
        if (AdditionalTurnTaken())
            return ProcessActionResult.TurnEnded;

        var best = Math.Max(allies.GetExpectedNextBestGauge(DefaultTickUnit), enemies.GetExpectedNextBestGauge(DefaultTickUnit));
        return best < GaugeOfTurn ? ProcessActionResult.TickPassed : ProcessActionResult.TurnEnded;
    }

    /// <summary>The unit that acted last has earned another turn at once.</summary>
    public bool AdditionalTurnTaken() =>
        previousTurnTakenUnit is not null && previousTurnTakenUnit.GetAchieveNextTurnImmediate() && !previousTurnTakenUnit.IsDead();

    public void SetPreviousTurnTakenUnit(Unit unit) => previousTurnTakenUnit = unit;

    public bool IsPreviousTurnTakenUnit(Unit unit) => previousTurnTakenUnit == unit;

    public int GetRandom(int max, RandomGeneratorUsedReason reason)
    {
        AnnounceDraw(reason);
        return randomGenerator.GetRandom(max);
    }

    public int GetRandom(int min, int max, RandomGeneratorUsedReason reason)
    {
        AnnounceDraw(reason);
        return randomGenerator.GetRandom(min, max);
    }

    public int GetRandomPercentage(RandomGeneratorUsedReason reason)
    {
        AnnounceDraw(reason);
        return randomGenerator.GetRandomPercentage();
    }

    public List<T> GetSomeOfCandidates<T>(int pickCount, List<T> candidates, RandomGeneratorUsedReason reason)
    {
        AnnounceDraw(reason);
        return RandomPicker.Instance.GetSomeOfCandidates(pickCount, candidates, randomGenerator);
    }

    private void AnnounceDraw(RandomGeneratorUsedReason reason) => ProcessEvent(
        new RandomGeneratorUsedEvent(GetBattleEventIndex(), CurrentTurn, randomGenerator.Index, reason),
        eventHandler,
        static (e, handler) => handler.Process(e));

    public int GetRandomGeneratorSeed() => randomGenerator.Seed;

    /// <summary>The number of the next event.</summary>
    public int GetBattleEventIndex() => battleEventIndex++;

    public List<(string Nickname, int Speed, double ActionGauge)> GetSpeedAndActionGauge()
    {
        var gauges = new List<(string, int, double)>(allies.Units.Count + enemies.Units.Count);
        Add(allies.Units);
        Add(enemies.Units);
        return gauges;

        void Add(List<Unit> units)
        {
            foreach (var unit in units)
                gauges.Add((unit.Nickname, unit.GetSpeed(), unit.GetCurrentActionGauge()));
        }
    }

    /// <summary>Hands an event over at once, before the code that raised it goes on.</summary>
    /// <param name="process">Names the handler's operation; a static lambda, so that nothing is allocated for it.</param>
    public void ProcessEvent<TEvent, THandler>(TEvent battleEvent, THandler handler, Action<TEvent, THandler> process) =>
        process(battleEvent, handler);
}
