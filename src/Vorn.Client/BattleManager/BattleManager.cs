using System.Collections.Concurrent;
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Controller;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Events;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;

namespace Vorn.Client;

/// <summary>
/// The battle session: where everything that takes part in a battle on this client meets. It runs no rules; scenes and
/// the game server's messages decide when the simulation goes on.
/// </summary>
public sealed class BattleManager : PlayerSingleton<BattleManager>
{
    /// <summary>The last one of a battle that no game limits.</summary>
    public const int MaxTurn = Consts.MaxOneRoundPvpTurn;

    private readonly List<(Unit Unit, BattleEvent Event)> invokedEvents = [];
    private readonly Dictionary<BattleEvent, Unit> sources = [];
    private readonly List<IClientEvent> invokedUiEvents = [];
    private readonly List<BattleEvent> allInvokedEvents = [];

    public BattleManager()
    {
        var random = new RandomGenerator();
        NicknameLocal = string.Concat(Enumerable.Range(0, 5).Select(_ => random.GetRandom(10)));
        Log.Error($"your nickname is {NicknameLocal}"); // among the errors, where whoever reads of one looks for whose battle it was
    }

    /// <summary>For questions that a screen asks of the rules: it must not touch the battle's own draws.</summary>
    public RandomGeneratorByFixedSeed DummyRandomGenerator { get; } = new(0);

    /// <summary>The player's name in games without a server.</summary>
    public string NicknameLocal { get; set; }

    /// <summary>The current game; none between games and in a single battle.</summary>
    public GameManager? GameManager { get; set; }

    /// <summary>The battle in which the player's own hero fights.</summary>
    public Battle? Battle { get; set; }

    /// <summary>None while the player is in no live game.</summary>
    public JoinedGame? JoinedGame { get; private set; }

    /// <summary>None while the player fights against no stored deck.</summary>
    public DeckMatch? DeckMatch { get; set; }

    public SkillLevelUpController? SkillLevelUpController { get; set; }

    public ItemController? ItemController { get; set; }

    /// <summary>The player is being asked whether to leave a story battle.</summary>
    public bool IsPausedOfStoryMode { get; set; }

    // Game and battle

    public void SetGameManager(GameManager gameManager)
    {
        if (GameManager is not null)
            Log.Warn("overwriting gamemanager...");
        GameManager = gameManager;
        allInvokedEvents.Clear();
        JoinedGame = null;
    }

    public void DeleteGameManager()
    {
        GameManager = null;
        JoinedGame = null;
    }

    public void SetCurrentGameManagerBattle(string nickname)
    {
        Battle = GameManager?.GetRelatedBattle(nickname);
        Battle?.SetBattleEventHandler(new BattleEventHandler());
    }

    public void SetBattle(Battle battle) => Battle = battle;

    public void EndBattle() => Battle = null;

    public bool IsBattleStarted() => Battle is not null;

    /// <summary>A single battle, without a game around it.</summary>
    public void StartLocalBattle(PartyMakingInfo allyDatas, PartyMakingInfo enemyDatas, ItemPool itemPool, MapsTemplate mapsTemplate, int randomSeed) =>
        StartBattle(GameMode.PVP, allyDatas, enemyDatas, itemPool, mapsTemplate, randomSeed);

    internal void StartOneRoundPvpBattle(PartyMakingInfo allyDatas, PartyMakingInfo enemyDatas, ItemPool itemPool, MapsTemplate mapsTemplate, int randomSeed) =>
        StartBattle(GameMode.PVPAutoSetBattle, allyDatas, enemyDatas, itemPool, mapsTemplate, randomSeed);

    private void StartBattle(
        GameMode gameMode, PartyMakingInfo allyDatas, PartyMakingInfo enemyDatas, ItemPool itemPool, MapsTemplate mapsTemplate, int randomSeed)
    {
        if (Battle is not null)
            Log.Trace("battle already exists");

        // Without a game nobody else begins a new log, and it would grow from battle to battle.
        allInvokedEvents.Clear();
        ClearInvokedEvents();
        var (dropTiers, shopTiers) = Battle.GetItemTierProbsFromRound(0);
        Battle = new Battle(
            new BattleEventHandler(), allyDatas, enemyDatas, itemPool, mapsTemplate, randomSeed, EventRecordUsingType.Recorder,
            new ConcurrentQueue<EventRecord>(), new AIActionController(), new AITargetSelector(), new AISkillLevelUpController(), round: 0,
            itemAlreadyAttributed: false, isClientBattle: true, shopTiers, dropTiers, gameMode, [], CreateUnitEventHandler);
    }

    public ItemController MakeNewItemController() => ItemController = new ItemController();

    public ISkillLevelUpController MakeNewSkillLevelUpController() => SkillLevelUpController = new SkillLevelUpController();

    public IUnitEventHandler CreateUnitEventHandler() => new UnitEventHandler();

    /// <summary>One step of every battle of the game, or of the single battle.</summary>
    public ProcessActionResult RaceTurnOfLocalBattles()
    {
        if (GameManager is not null)
        {
            GameManager.RaceTurnOfBattles();
            return ProcessActionResult.TickPassed;
        }

        if (Battle is not { } battle)
            return ProcessActionResult.TickPassed;

        var result = battle.State == BattleState.Ended ? ProcessActionResult.TickPassed : battle.RaceTurn();

        // A game stops its battles at their last turn. Two sides that only heal would otherwise fight for ever.
        if (battle.State != BattleState.Ended && battle.CurrentTurn >= MaxTurn)
            battle.Stop();
        if (battle.State == BattleState.Ended)
            Log.Trace("battle ended!");
        return result;
    }

    public void ProcessLocalRequests() => Battle?.ProcessUserRequests();

    public void RequestRefreshShop() => ItemController?.RequestRefreshShop();

    // The live game

    public JoinedGame JoinGame(string nickname)
    {
        DeleteGameManager();
        EndBattle();
        return JoinedGame = new JoinedGame(nickname, this);
    }

    /// <summary>The player has seen the end, or given up.</summary>
    public void LeaveJoinedGame()
    {
        DeleteGameManager();
        EndBattle();
    }

    /// <summary>What the scenes show from now on.</summary>
    internal void ShowRound(JoinedGame joined)
    {
        if (GameManager != joined.Replica.Game)
            allInvokedEvents.Clear();
        ClearInvokedEvents();
        GameManager = joined.Replica.Game;
        Battle = joined.IsCatchingUp ? null : joined.Replica.Battle;
        Battle?.SetBattleEventHandler(new BattleEventHandler());
    }

    /// <summary>The last battle of the round is over, for all players.</summary>
    public bool GetReceivedEndRound() => JoinedGame?.Replica.IsRoundEnded == true;

    public bool GetReceivedEndGame() => JoinedGame?.ReceivedEndGame == true;

    /// <summary>The client still catches up with what it missed.</summary>
    public bool IsReconnectReplayTurn() => JoinedGame?.IsCatchingUp == true;

    /// <summary>Seconds since the round's end.</summary>
    public double GetEndRoundCorrectionSecond() => JoinedGame?.GetSecondsSinceRoundEnd()
        ?? (GameManager is { WaitingStartedTick: var start } ? new TimeSpan(TimeControl.Stopwatch.GetLocalNow().Ticks - start).TotalSeconds : 0);

    // The player's hero

    public bool IsPlayerAlly() => Battle?.GetPlayingUnit()?.IsAlly ?? true;

    public bool IsPlayingCharacter(UnitInfo unitInfo) => Battle?.GetPlayingUnit()?.GetUnitInfo().IsEqual(unitInfo) ?? false;

    public bool AskSkillLevelUp() => Battle?.GetPlayingUnit()?.AskSkillLevelUp() ?? false;

    public bool IsBattleEnded() => GameManager?.IsBattleTimeOut() == true || Battle?.State == BattleState.Ended;

    /// <summary>In fights that count, nobody shops.</summary>
    public bool ShouldHideInventoryLayers()
    {
        if (GameManager is not { } game)
            return false;
        return (game.GameMode == GameMode.PVEStory && game.IsBossRoundOfStory()) || game.IsTeamFightRound() || game.IsDuelsRound();
    }

    // What happened since the last frame

    /// <param name="unit">Whose event it is. Without one the event is only logged.</param>
    public void InsertEvents(Unit? unit, BattleEvent battleEvent)
    {
        if (battleEvent is not BattleStatusEvent)
            allInvokedEvents.Add(battleEvent);
        if (unit is not null)
            invokedEvents.Add((unit, battleEvent));
    }

    public List<(Unit Unit, BattleEvent Event)> GetInvokedEvents() => invokedEvents;

    public void ClearInvokedEvents()
    {
        invokedEvents.Clear();
        sources.Clear();
    }

    public void SetSource(BattleEvent battleEvent, Unit unit) => sources[battleEvent] = unit;

    /// <summary>Who dealt the blow or healed; known as long as the event is among the invoked ones.</summary>
    public Unit? GetSource(BattleEvent battleEvent) => sources.GetValueOrDefault(battleEvent);

    public void InsertUiEvents(IClientEvent uiEvent) => invokedUiEvents.Add(uiEvent);

    public List<IClientEvent> GetInvokedUiEvents() => invokedUiEvents;

    public void ClearInvokedUiEvents() => invokedUiEvents.Clear();

    /// <summary>Everything that has happened in the current game.</summary>
    public List<BattleEvent> GetAllInvokedEvents() => allInvokedEvents;
}
