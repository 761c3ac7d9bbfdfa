using ClientDataContainer;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using GameContents.Data;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace GameContents.Battle;

/// <summary>
/// One game of several rounds: both teams, the battles of the current round, the wait between two rounds and the end. It
/// has no loop and no thread; its owner steps it and asks it whether to wait, to go on or to end. All draws of a game hang
/// on its seed and on the order of the calls.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>Team fights that win an arena game.</summary>
    public const int MaxWinableRound = 2;

    private const int Unset = -1;

    private readonly TimeProvider clock;
    private readonly Func<IUnitEventHandler> createUnitEventHandler;
    private readonly ItemPool itemPool;
    private readonly RandomGeneratorByFixedSeed randomGenerator;
    private readonly int randomSeed;
    private readonly NetworkType networkType;
    private readonly bool isClientBattle;
    private readonly int limitBattleEndTimeSecond = Unset;

    private List<CharacterDataForBattle> blueTeamPlayers;
    private List<CharacterDataForBattle> redTeamPlayers;
    private BattleCommunicator? currentBattleCommunicator;
    private long gameStartTicks = Unset;
    private long gameEndTicks = Unset;

    /// <param name="clock">Waits and the clan dungeon's time limit are read from it; with one that stands still none runs out.</param>
    public GameManager(
        GameMode gameMode,
        int randomSeed,
        PartyMakingInfo blueTeamPlayers,
        PartyMakingInfo redTeamPlayers,
        Func<IUnitEventHandler> createUnitEventHandlerFunc,
        bool isClientBattle,
        NetworkType networkType,
        int stageNo,
        TimeProvider clock)
    {
        this.clock = clock;
        this.randomSeed = randomSeed;
        this.blueTeamPlayers = [.. blueTeamPlayers.CharacterDatas];
        this.redTeamPlayers = [.. redTeamPlayers.CharacterDatas];
        this.isClientBattle = isClientBattle;
        this.networkType = networkType;
        createUnitEventHandler = createUnitEventHandlerFunc;
        randomGenerator = new RandomGeneratorByFixedSeed(randomSeed);
        itemPool = new ItemPool(randomGenerator, []);
        GameMode = gameMode;
        StageNo = stageNo;

        if (gameMode == GameMode.PVEStory && stageNo != Unset)
        {
            currentLifes = Consts.MaxStoryLife;
            currnetGemReviveChances = 1;
            CreateStarConditionCheckers(stageNo);
        }

        if (gameMode == GameMode.PVEClanDungeon)
        {
            limitBattleEndTimeSecond = TemplateContainer<ClanDungeonStageTemplate>.Find(stageNo).SecondsToClear;
            this.blueTeamPlayers.ForEach(RaiseToTop);
        }
    }

    public GameMode GameMode { get; }

    /// <summary>Set by whoever needs it; the game itself goes by <see cref="StageNo"/>.</summary>
    public int StoryTemplateId { get; set; }

    /// <summary>From 0.</summary>
    public int Round { get; private set; }

    public bool AllRoundFinished { get; private set; }

    public int BlueTeamWins { get; private set; }

    public int RedTeamWins { get; private set; }

    /// <summary>When the wait for the next round began, -1 while none runs.</summary>
    public long WaitingStartedTick { get; private set; } = Unset;

    /// <summary>The story stage or the floor of the clan dungeon, -1 in other modes.</summary>
    public int StageNo { get; }

    private long Now => clock.GetLocalNow().Ticks;

    /// <summary>The clan dungeon is fought by full-grown heroes.</summary>
    private static void RaiseToTop(CharacterDataForBattle player)
    {
        var variables = player.BaseData.Variables;
        variables.Exp = Math.Max(variables.Exp, Consts.ExpPerLevel[^1]); // who comes back has earned more
        var skillCount = Math.Max(player.BaseData.Skills.Count, variables.SkillLevels.Count);
        variables.SkillLevels = [.. Enumerable.Repeat(Consts.MaxDefaultSkillLevel, skillCount)];
    }

    /// <param name="itemAlreadyAttributed">The game server deals shops, drops and gold.</param>
    /// <param name="matchedEnemies">Who fights the blue players in a duel round; drawn here when empty.</param>
    public void CreateRound(bool itemAlreadyAttributed, List<string> matchedEnemies)
    {
        itemPool.KeepInitialFriendShops();
        currentBattleCommunicator = new BattleCommunicator(
            GameMode,
            networkType,
            Round,
            blueTeamPlayers,
            redTeamPlayers,
            createUnitEventHandler,
            itemPool,
            randomGenerator,
            matchedEnemies,
            itemAlreadyAttributed,
            isClientBattle,
            StageNo,
            specialTradeDatas.ConvertAll(trade => trade.Template));
    }

    /// <summary>For who takes over a game between its final fights.</summary>
    public void SetScore(int blueWins, int redWins) => (BlueTeamWins, RedTeamWins) = (blueWins, redWins);

    public void SetRound(int round)
    {
        Round = round;
        currentBattleCommunicator = null;
    }

    /// <summary>One step of that player's battle alone.</summary>
    public ProcessActionResult RaceTurn(string nickname) =>
        currentBattleCommunicator?.RaceTurn(nickname) ?? ProcessActionResult.Ended;

    /// <summary>One step of every battle of the round.</summary>
    public void RaceTurnOfBattles()
    {
        if (IsBattleTimeOut())
            TimeOutBattles();
        else
            currentBattleCommunicator?.RaceTurnOfBattles();
    }

    public ProcessActionResult ExpectNextRaceTurn(string nickname)
    {
        var result = currentBattleCommunicator?.ExpectNextRaceTurn(nickname) ?? ProcessActionResult.Ended;
        if (result != ProcessActionResult.TurnEnded || !IsBattleTimeOut())
            return result;

        TimeOutBattles();
        return ProcessActionResult.Ended;
    }

    /// <summary>Every battle that still runs is lost.</summary>
    public void TimeOutBattles() => currentBattleCommunicator?.TimeOutBattles();

    public void ProcessUserRequests() => currentBattleCommunicator?.ProcessUserRequestsOfBattles();

    public int GetMaxTurn() => currentBattleCommunicator?.GetMaxTurn() ?? 0;

    /// <summary>Only the clan dungeon has a time limit.</summary>
    public bool IsBattleTimeOut() =>
        GameMode == GameMode.PVEClanDungeon && limitBattleEndTimeSecond < GetCurrentGameElapsedSecond();

    public bool IsRoundEnded() => currentBattleCommunicator?.AllBattleEnded ?? true;

    /// <summary>
    /// None while the game goes on, else whether the blue side won it. Answers as soon as the last battle is decided, before
    /// the round is closed, and so before the wins are counted.
    /// </summary>
    public Tuple<bool>? CheckAllRoundFinished()
    {
        if (currentBattleCommunicator?.GetWinners() is not { } winners)
            return null;

        if (GameMode == GameMode.PVP)
        {
            if (!IsTeamFightRound() || !HasOneTeamFight(winners.Count))
                return null;

            var wins = winners[0] ? BlueTeamWins : RedTeamWins;
            return wins + 1 < MaxWinableRound ? null : Tuple.Create(winners[0]);
        }

        if (!winners.Contains(true))
            return Tuple.Create(false);
        if (!IsLastRound())
            return null;

        if (winners[0] && GameMode == GameMode.PVEStory)
            CompleteFinishedStarConditions();
        if (winners[0] && GameMode == GameMode.PVEClanDungeon)
            BlueTeamWins = 1; // not counted up: owners ask every frame
        return Tuple.Create(true);
    }

    private static bool HasOneTeamFight(int count)
    {
        if (count != 1)
            Log.AssertAndError($"invalid end battle info count! {count}");
        return count > 0;
    }

    /// <summary>The labyrinth and the daily dungeons have no last round: they end with a defeat.</summary>
    private bool IsLastRound() => GameMode switch
    {
        GameMode.PVEStory => IsLastRoundOfStory(),
        GameMode.PVEClanDungeon => TemplateContainer<ClanDungeonStageTemplate>.Find(StageNo).Round.Count == Round + 1,
        _ => false,
    };

    public bool NeedToWaitingNextRound() => CheckAllRoundFinished() is null && WaitingStartedTick == Unset;

    public void StartWaitingNextRound()
    {
        Log.Info($"{Round} started to next round");
        if (currentBattleCommunicator is null)
            return;

        SetRefreshPriceFree(1);
        WaitingStartedTick = Now;
    }

    /// <summary>The next refreshes of every player in the round cost nothing.</summary>
    public void SetRefreshPriceFree(int count) => currentBattleCommunicator?.SetCurrentRefreshPriceFree(count);

    /// <summary>For a player whom nobody else has to wait for.</summary>
    public void SkipWaiting()
    {
        if (WaitingStartedTick != Unset)
            WaitingStartedTick = Now - GetCurrentRoundWaitTime() * TimeSpan.TicksPerSecond;
    }

    /// <summary>Whole seconds.</summary>
    public int GetElapsedWaitingTime() => WaitingStartedTick == Unset ? 0 : SecondsBetween(WaitingStartedTick, Now);

    public bool NeedToGoNextRound() =>
        CheckAllRoundFinished() is not null || GetElapsedWaitingTime() >= GetCurrentRoundWaitTime();

    public int GetCurrentRoundWaitTime() => GetCurrentRoundWaitTime(GameMode, Round);

    public static int GetCurrentRoundWaitTime(GameMode gameMode, int round)
    {
        if (gameMode != GameMode.PVP)
            return Consts.PveWaitTime;
        if (round >= 0 && round < Consts.WaitTimeForRound.Length)
            return Consts.WaitTimeForRound[round];

        Log.AssertAndError($"invalid round! {round}");
        return Consts.PveWaitTime;
    }

    public void InitializeWaitingStartedTick() => WaitingStartedTick = Unset;

    /// <summary>Closes the round: the players take what they have into the next one, or the game ends.</summary>
    public void GatherEndedBattleInfosAndRelease()
    {
        currentBattleCommunicator?.ReleaseShopItems();
        if (currentBattleCommunicator?.GetEndedBattleInfosAndRelease() is { } infos)
        {
            CarryOverPlayers(infos);
            EndGameOrAdvance(infos);
        }

        RemoveEndedSpecialTradeDatas();
        InitializeWaitingStartedTick();
    }

    private void EndGameOrAdvance(List<EndedBattleInfos> infos)
    {
        if (IsGameDecided(infos))
            EndGame();

        currentBattleCommunicator = null;
        if (!AllRoundFinished)
            Round++;
    }

    private bool IsGameDecided(List<EndedBattleInfos> infos)
    {
        switch (GameMode)
        {
            case GameMode.PVP:
                if (!IsTeamFightRound() || !HasOneTeamFight(infos.Count))
                    return false;
                if (infos[0].IsAllyWin)
                    BlueTeamWins++;
                else
                    RedTeamWins++;
                return BlueTeamWins >= MaxWinableRound || RedTeamWins >= MaxWinableRound;
            case GameMode.PVEStory:
                return IsLastRound() || !infos[0].IsAllyWin;
            default:
                return IsLastRound() || !infos.Exists(info => info.IsAllyWin);
        }
    }

    public void EndGame()
    {
        gameEndTicks = Now;
        AllRoundFinished = true;
    }

    public bool GetWinner() => BlueTeamWins > RedTeamWins;

    public void SetGameStartTicks(long ticks) => gameStartTicks = ticks;

    public int GetCurrentGameElapsedSecond() => gameStartTicks == Unset ? 0 : SecondsBetween(gameStartTicks, Now);

    public int GetSecondToEndGame()
    {
        if (gameEndTicks == Unset)
            gameEndTicks = Now;
        return SecondsBetween(gameStartTicks, gameEndTicks);
    }

    private static int SecondsBetween(long fromTicks, long toTicks) => (int)((toTicks - fromTicks) / TimeSpan.TicksPerSecond);

    public static bool IsPVPGame(GameMode gameMode) => gameMode == GameMode.PVP;

    /// <summary>The battlefield shows the arena's ground.</summary>
    public bool IsToUsePvpTiles() => GameMode is GameMode.PVP or GameMode.PVEStory;

    /// <summary>True in the third round of every mode.</summary>
    public bool IsPvpRound() => Round == 2 || IsTeamFightRound();

    public bool IsRoundBetweenPlayers() => Battle.IsBetweenPlayers(GameMode, Round);

    public bool IsTeamFightRound() => GameMode == GameMode.PVP && Round is 6 or 7 or 8;

    /// <summary>In the arena all that comes before the team fights only prepares for them.</summary>
    public bool IsRoundOfResult() => GameMode != GameMode.PVP || IsTeamFightRound();

    public bool IsDuelsRound() => currentBattleCommunicator?.IsPvpDuelsRound() ?? false;

    public bool IsClientBattle() => isClientBattle;

    public int GetRandomSeed() => randomSeed;

    public NetworkType GetNetworkType() => networkType;

    public Battle? GetRelatedBattle(string nickname) => currentBattleCommunicator?.GetRelatedBattle(nickname);

    public Battle? GetFirstBattle() => currentBattleCommunicator?.GetCurrentFirstBattle();

    /// <summary>The round's battles in the order in which they were built; none when no round is built.</summary>
    public IReadOnlyList<Battle> GetBattles() => currentBattleCommunicator?.GetBattles() ?? [];

    public string? GetMatcherName(string nickname) => currentBattleCommunicator?.GetMatcherNickname(nickname);
}
