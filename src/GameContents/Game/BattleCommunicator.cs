/*
 * Builds the battles of a round in the constructor and then drives them until the last one has
 * ended. The constructor finds the round's template, picks the item probabilities and creates the
 * battles one after another, each registered under the nicknames of its players. A caller then
 * steps either one player's battle or all of them; both paths stop a battle at the turn limit and
 * refresh AllBattleEnded. Winners and carry-over data are handed out only after that flag is set.
 * The battle list and the nickname map are the shared state, and the constructor fills both.
 */
using System.Collections.Concurrent;
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.AI;
using GameContents.Battle.EventHandlers;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using GameContents.Data;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace GameContents.Battle;

/// <summary>
/// All battles of one round. Building them draws from the game's generator and item pool, so every client that builds the
/// same round must have made the same calls before.
/// </summary>
public sealed partial class BattleCommunicator
{
    /// <summary>
    /// Turn limit of each battle when the round holds more than one, be it against players or
    /// monsters; GetMaxTurn picks it.
    /// </summary>
    private const int maxDuelTurn = 30;
    /// <summary>
    /// Added to the round number to get a template id, so round 7 is looked up as 1007.
    /// </summary>
    private const int RoundBaseId = 1000;

    /// <summary>
    /// Keeps the order of registration, which decides whom GetMatcherNickname finds first. Players
    /// who share a battle point to the same Battle object.
    /// </summary>
    private readonly OrderedDictionary<string, Battle> battleOfNicknameMap = [];
    private readonly List<Battle> battles = [];
    private readonly Func<IUnitEventHandler> createUnitEventHandler;
    private readonly RandomGeneratorByFixedSeed randomGenerator;
    /// <summary>
    /// Separate from the shared generator, so draws made from it do not move the shared sequence.
    /// </summary>
    private readonly RandomGeneratorByFixedSeed randomGeneratorForPveNpcCreation;
    private readonly GameMode gameMode;
    private readonly int round;
    private readonly int stageNo;
    private readonly bool isClientBattle;
    private readonly bool itemAlreadyAttributed;
    private readonly IItemTierProbs? itemTierProbs;
    private readonly IItemDropTierProbs? itemDropTierProbs;
    private readonly List<StageSpecialTradesTemplate> stageSpecialTradesTemplates;

    public BattleCommunicator(
        GameMode gameMode,
        NetworkType networkType,
        int round,
        IEnumerable<CharacterDataForBattle> bluePlayers,
        IEnumerable<CharacterDataForBattle> redPlayers,
        Func<IUnitEventHandler> createNpcUnitEventHandlerFunc,
        ItemPool itemPool,
        RandomGeneratorByFixedSeed randomGenerator,
        List<string> matchedEnemies,
        bool itemAlreadyAttributed,
        bool isClientBattle,
        int stageNo,
        List<StageSpecialTradesTemplate> stageSpecialTradesTemplates)
    {
        this.randomGenerator = randomGenerator;
        this.gameMode = gameMode;
        this.isClientBattle = isClientBattle;
        this.itemAlreadyAttributed = itemAlreadyAttributed;
        this.stageSpecialTradesTemplates = stageSpecialTradesTemplates;
        this.round = round;
        this.stageNo = stageNo;
        createUnitEventHandler = createNpcUnitEventHandlerFunc;
        // Seed plus round sets the start of this generator: seed 500 in round 7 gives 507.
        randomGeneratorForPveNpcCreation = new RandomGeneratorByFixedSeed(randomGenerator.Seed + round);
        ItemPool = itemPool;
        NetworkType = networkType;
        // Has to come before BuildBattles, which makes enemies and battles from this pool. Blue
        // nicknames are passed first, then red.
        itemPool.NumberPlayers(bluePlayers.Concat(redPlayers).Select(static player => player.Nickname));

        // The pattern fails when FindRound gives null. The constructor then returns without
        // battles, the item probabilities stay null and GetCurrentFirstBattle would throw.
        if (FindRound() is not var (template, offset))
        {
            Log.AssertAndError($"invalid game mode {gameMode}");
            return;
        }

        StagesEnemiesTemplate? stageEnemies = null;
        if (gameMode == GameMode.PVEStory)
        {
            // Here the round is a zero-based position in the stage's list and not an id, so round
            // 0 takes the first entry. A round past the end gives null.
            stageEnemies = TemplateContainer<StagesTemplate>.Find(stageNo).EnemyConditionalRef.ElementAtOrDefault(round);
            // FindRound gives a StoryRoundsTemplate in this mode, so the cast needs that type to
            // implement IItemTierProbs. The drop probabilities stay null in story mode.
            itemTierProbs = (IItemTierProbs)template;
        }
        else
        {
            (itemDropTierProbs, itemTierProbs) = Battle.GetItemTierProbsFromRound(round);
            // Replaces only the tier probabilities just read; the drop probabilities of the round
            // stay in use.
            if (gameMode == GameMode.PVEClanDungeon)
                itemTierProbs = TemplateContainer<ClanDungeonRoundProbTemplate>.Find(RoundBaseId + round);
        }

        // Comes last because CreateNewBattle reads the fields set above, the probabilities
        // included, and passes them to each battle.
        BuildBattles(template, offset, stageEnemies, [.. bluePlayers], [.. redPlayers], matchedEnemies);
    }

    public ItemPool ItemPool { get; }

    public NetworkType NetworkType { get; }

    /// <summary>An enemy of this story round is a hero, not a monster.</summary>
    public bool IsBossOfStoryMode { get; private set; }

    /// <summary>Once true it stays true.</summary>
    public bool AllBattleEnded { get; private set; }

    /// <summary>Levels that deeper rounds add to their enemies.</summary>
    public static int GetFloorBonus(int round) => (round / 5) + (round / 10 * (round / 10));

    /// <summary>
    /// Rests on the order of the enum: values up to and including Battle1vs3M give three battles,
    /// later ones give one. A new battle type must be placed with that in mind.
    /// </summary>
    public static int GetPVEBattleCountByBattleType(BattleType battleType) => battleType <= BattleType.Battle1vs3M ? 3 : 1;

    /// <summary>
    /// In PVP the count covers both teams: six solo fights against monsters, three duels, two team
    /// fights against monsters or one fight of team against team. Story mode has one battle
    /// whatever the type.
    /// </summary>
    public static int GetBattleCountByBattleType(BattleType battleType, GameMode gameMode)
    {
        switch (gameMode)
        {
            case GameMode.PVEStory:
                return 1;
            case GameMode.PVP:
                switch (battleType)
                {
                    case BattleType.Battle1vs1M or BattleType.Battle1vs2M or BattleType.Battle1vs3M:
                        return 6;
                    case BattleType.Battle1vs1:
                        return 3;
                    case BattleType.Battle3vs3M or BattleType.Battle3vs2M or BattleType.Battle3vs1M:
                        return 2;
                    case BattleType.Battle3vs3:
                        return 1;
                    default:
                        Log.AssertAndError($"invalid battle type {battleType}");
                        return 0;
                }

            default:
                return GetPVEBattleCountByBattleType(battleType);
        }
    }

    /// <summary>
    /// Picks the record that sets map and battle type, and the levels to add. Auto setting uses
    /// record 1000 in any round. The clan dungeon is looked up by stage, so there the round acts
    /// only through the floor bonus; round 23, for example, gives 4 + 2 * 2 = 8.
    /// </summary>
    private (IRound Template, int Offset)? FindRound()
    {
        var deepest = PveRoundManager.Instance;
        return gameMode switch
        {
            GameMode.PVP => (TemplateContainer<RoundsTemplate>.Find(RoundBaseId + round), GetFloorBonus(round)),
            GameMode.PVE => FindRoundOrDeepest(deepest.MaxRound, levelsPerExcess: 1),
            GameMode.PVEScarecrow => FindRoundOrDeepest(deepest.MaxScarecrowRound, levelsPerExcess: 10),
            GameMode.PVEDragon => FindRoundOrDeepest(deepest.MaxDragonRound, levelsPerExcess: 10),
            GameMode.PVEGolem => FindRoundOrDeepest(deepest.MaxGolemRound, levelsPerExcess: 10),
            GameMode.PVEStory => (TemplateContainer<StoryRoundsTemplate>.Find(RoundBaseId + round), GetFloorBonus(round)),
            GameMode.PVPAutoSetting => (TemplateContainer<StoryRoundsTemplate>.Find(RoundBaseId), GetFloorBonus(round)),
            GameMode.PVEClanDungeon => (TemplateContainer<ClanDungeonStageTemplate>.Find(stageNo), GetFloorBonus(round)),
            _ => null, // a single stored-deck battle has no rounds
        };
    }

    /// <summary>Below the last record of its table a dungeon goes on with that record and stronger enemies.</summary>
    private (IRound Template, int Offset) FindRoundOrDeepest<T>(T? deepest, int levelsPerExcess)
        where T : TemplateBase, IRound, new()
    {
        // The deepest record steps in only when the round has no record of its own. If that record
        // had id 1100, round 105 would get a bonus of 21 + 10 * 10 = 121, and 1105 + 121 - 1100 =
        // 126 is then multiplied by levelsPerExcess: 126 with 1, 1260 with 10.
        var template = TemplateContainer<T>.Find(RoundBaseId + round);
        return template.IsInvalid() && deepest is not null
            ? (deepest, (RoundBaseId + round + GetFloorBonus(round) - deepest.Id) * levelsPerExcess)
            : (template, GetFloorBonus(round));
    }

    /// <summary>
    /// Each battle is finished before the next one's enemies are made: both draw from the same pool and generators.
    /// </summary>
    private void BuildBattles(
        IRound template,
        int offset,
        StagesEnemiesTemplate? stageEnemies,
        List<CharacterDataForBattle> blue,
        List<CharacterDataForBattle> red,
        List<string> matchedEnemies)
    {
        // The type comes from the template, but the mode has a say in the count: Battle1vs3M
        // builds three battles in PVE and six in PVP.
        var count = GetBattleCountByBattleType(template.BattleType, gameMode);
        switch (template.BattleType)
        {
            case BattleType.Battle1vs1M or BattleType.Battle1vs2M or BattleType.Battle1vs3M:
                for (var index = 0; index < count; index++)
                {
                    // Blue's players fight first, then red's. With three to a team, index 4 is
                    // red's player at 4 % 3 = 1, and a count of three covers blue only.
                    var isBlue = index < Consts.MaxCharacterInTeam;
                    var player = (isBlue ? blue : red).ElementAtOrDefault(index % Consts.MaxCharacterInTeam);
                    // An empty seat is logged and skipped before enemies are made for it; the
                    // remaining battles are still built.
                    if (player is null)
                        Log.AssertAndError($"no player for battle {index}");
                    else
                        FightNpcs(isBlue, [player]);
                }

                break;

            case BattleType.Battle3vs3M or BattleType.Battle3vs2M or BattleType.Battle3vs1M:
                // The first battle takes the whole blue team and the second the whole red team;
                // with a count of 1 red does not fight.
                for (var index = 0; index < count; index++)
                    FightNpcs(index == 0, index == 0 ? blue : red);
                break;

            case BattleType.Battle1vs1:
                // Copies are passed because BuildDuels removes players from its lists as it pairs
                // them.
                BuildDuels(template.MapRef, count, [.. blue], [.. red], matchedEnemies);
                break;

            case BattleType.Battle3vs3:
                FightPlayers(template.MapRef, blue, red);
                break;
        }

        void FightNpcs(bool isBlue, List<CharacterDataForBattle> players)
        {
            var enemies = MakeEnemyNpcDatas(template, ItemPool, offset, stageEnemies);
            // The players are the ally side here even when they are red, so a true entry in
            // GetWinners means that they beat the monsters.
            var team = isBlue ? Consts.TeamType.Blue : Consts.TeamType.Red;
            Register(CreateNewBattle(team, players, Consts.TeamType.Npc, enemies, template.MapRef), players);
        }
    }

    /// <summary>
    /// Pairs blue players in list order with one red player each, who is then taken out so that
    /// nobody is paired twice.
    /// </summary>
    private void BuildDuels(
        MapsTemplate map, int count, List<CharacterDataForBattle> blue, List<CharacterDataForBattle> red, List<string> matchedEnemies)
    {
        for (var index = 0; index < count; index++)
        {
            // A team that runs short is logged and ends the pairing; the duels built so far stay.
            if (blue.Count == 0 || red.Count == 0)
            {
                Log.AssertAndError($"no players for duel {index}");
                return;
            }

            var enemy = ChooseOpponent(index);
            var ally = blue[0];
            // Blue is used up from the front, so at index 2 the first entry is blue's third
            // player. This keeps blue in step with matchedEnemies, which is read by the same
            // index.
            blue.RemoveAt(0);
            red.Remove(enemy);
            FightPlayers(map, [ally], [enemy]);
        }

        CharacterDataForBattle ChooseOpponent(int index)
        {
            // Without given pairings the opponent is drawn from those left: three red players mean
            // draws over 3, 2 and 1.
            if (matchedEnemies.Count == 0)
                return red[randomGenerator.GetRandom(red.Count)];

            // A name past the end of the list is null, and a red player already paired is no
            // longer in the list; both cases end in the logged fallback to the first red player
            // left.
            var name = matchedEnemies.ElementAtOrDefault(index);
            if (red.Find(player => player.Nickname == name) is { } matched)
                return matched;

            Log.AssertAndError($"invalid enemy! {name}");
            return red[0];
        }
    }

    private void FightPlayers(MapsTemplate map, List<CharacterDataForBattle> blue, List<CharacterDataForBattle> red) =>
        Register(CreateNewBattle(Consts.TeamType.Blue, blue, Consts.TeamType.Red, red, map), [.. blue, .. red]);

    /// <summary>
    /// Adds the battle to the list at once, but the caller must still register its players, or
    /// lookups by nickname miss it. The event queue and AI objects are new for each battle, while
    /// pool, probabilities and trades are shared.
    /// </summary>
    private Battle CreateNewBattle(
        Consts.TeamType allyTeamType,
        List<CharacterDataForBattle> allyDatas,
        Consts.TeamType enemyTeamType,
        List<CharacterDataForBattle> enemyDatas,
        MapsTemplate map)
    {
        var battle = new Battle(
            new DummyBattleEventHandler(),
            new PartyMakingInfo(allyTeamType, allyDatas),
            new PartyMakingInfo(enemyTeamType, enemyDatas),
            ItemPool,
            map,
            randomGenerator.Seed,
            EventRecordUsingType.Recorder,
            new ConcurrentQueue<EventRecord>(),
            new AIActionController(),
            new AITargetSelector(),
            new AISkillLevelUpController(),
            round,
            itemAlreadyAttributed,
            isClientBattle,
            itemTierProbs,
            itemDropTierProbs,
            gameMode,
            stageSpecialTradesTemplates,
            createUnitEventHandler);
        battles.Add(battle);
        return battle;
    }

    /// <summary>
    /// A nickname already in the map keeps its first battle, as TryAdd does not overwrite. NPCs get
    /// no entry.
    /// </summary>
    private void Register(Battle battle, List<CharacterDataForBattle> players)
    {
        foreach (var player in players)
        {
            if (!player.IsNpc)
                battleOfNicknameMap.TryAdd(player.Nickname, battle);
        }
    }

    /// <summary>
    /// The number of battles decides, not their type. A lone clan dungeon battle gets int.MaxValue,
    /// which is no limit in practice; several battles get 30 in any mode.
    /// </summary>
    public int GetMaxTurn()
    {
        if (battles.Count > 1)
            return maxDuelTurn;
        return gameMode == GameMode.PVEClanDungeon ? int.MaxValue : Consts.MaxOneRoundPvpTurn; // the clan dungeon has a clock instead
    }

    /// <summary>One step of that player's battle alone.</summary>
    public ProcessActionResult RaceTurn(string nickname)
    {
        // Throws for a nickname that was not registered, unlike GetRelatedBattle, which logs and
        // returns null.
        var battle = battleOfNicknameMap[nickname];
        if (battle.State == BattleState.Ended)
            return ProcessActionResult.Ended;

        var result = battle.RaceTurn();
        // The limit is tested after the step, and stopping there overrides what the step returned,
        // so the caller sees the end at once.
        if (StopAtTurnLimit(battle))
            result = ProcessActionResult.Ended;
        if (battle.State == BattleState.Ended)
            CheckAndSetAllBattleEnded();
        return result;
    }

    private bool StopAtTurnLimit(Battle battle)
    {
        // A battle that ended by itself gives false, so RaceTurn keeps the step's own result.
        if (battle.State == BattleState.Ended || battle.CurrentTurn < GetMaxTurn())
            return false;

        battle.Stop();
        return true;
    }

    public ProcessActionResult ExpectNextRaceTurn(string nickname)
    {
        var battle = battleOfNicknameMap[nickname];
        var result = battle.ExpectNextRaceTurn();
        // One turn before the limit, the end of the turn is also the end of the battle. With a
        // limit of 30, TurnEnded at turn 29 is reported as Ended, because StopAtTurnLimit acts at
        // 30.
        var isLastTurn = battle.CurrentTurn >= GetMaxTurn() - 1;
        return result == ProcessActionResult.TurnEnded && isLastTurn ? ProcessActionResult.Ended : result;
    }

    /// <summary>One step of every battle. Players whose battle is over go on shopping meanwhile.</summary>
    public void RaceTurnOfBattles()
    {
        foreach (var battle in battles)
        {
            if (battle.State == BattleState.Ended)
            {
                battle.ProcessUserRequests();
                continue;
            }

            battle.RaceTurn();
            StopAtTurnLimit(battle);
        }

        CheckAndSetAllBattleEnded();
    }

    /// <summary>
    /// Lose is called only on battles still running, so a finished battle keeps its result. The
    /// check afterwards can then open GetWinners and GetEndedBattleInfosAndRelease.
    /// </summary>
    public void TimeOutBattles()
    {
        foreach (var battle in battles)
        {
            if (battle.State != BattleState.Ended)
                battle.Lose();
        }

        CheckAndSetAllBattleEnded();
    }

    /// <summary>
    /// The old value is part of the test, which keeps the flag set. With no battles TrueForAll
    /// gives true.
    /// </summary>
    public void CheckAndSetAllBattleEnded() =>
        AllBattleEnded = AllBattleEnded || battles.TrueForAll(battle => battle.State == BattleState.Ended);

    public void ProcessUserRequestsOfBattles() => battles.ForEach(battle => battle.ProcessUserRequests());

    /// <summary>For each battle whether the ally side won; none until all have ended.</summary>
    public List<bool>? GetWinners() => AllBattleEnded ? battles.ConvertAll(battle => battle.Winner) : null;

    /// <summary>
    /// Null until the flag is set, then one entry per battle in the order they were built.
    /// </summary>
    public List<EndedBattleInfos>? GetEndedBattleInfosAndRelease() =>
        AllBattleEnded ? battles.ConvertAll(battle => battle.GetEndedBattleInfosAndRelease()) : null;

    public void ReleaseShopItems() => battles.ForEach(battle => battle.ReleaseShopItems());

    public Battle GetCurrentFirstBattle() => battles[0];

    /// <summary>In the order in which they were built.</summary>
    public IReadOnlyList<Battle> GetBattles() => battles;

    public Battle? GetRelatedBattle(string nickname)
    {
        if (battleOfNicknameMap.TryGetValue(nickname, out var battle))
            return battle;

        Log.AssertAndError($"invalid call. cannot find battle {nickname}");
        return null;
    }

    /// <summary>
    /// Finds another player whose nickname maps to the same battle. In a team battle that is the
    /// first other one registered, teammate or opponent. An unknown nickname gives an empty string
    /// and a player alone against monsters gives null; both are logged.
    /// </summary>
    public string? GetMatcherNickname(string nickname)
    {
        if (!battleOfNicknameMap.TryGetValue(nickname, out var battle))
        {
            Log.AssertAndError($"invalid call. cannot find battle {nickname}");
            return "";
        }

        foreach (var (other, otherBattle) in battleOfNicknameMap)
        {
            if (other != nickname && otherBattle == battle)
                return other;
        }

        Log.AssertAndError($"invalid call. cannot find battle {nickname}");
        return null;
    }

    /// <summary>
    /// Judged by the number of battles, not by their type. In PVP only duels make three; PVE is
    /// left out because its solo fights against monsters also come to three.
    /// </summary>
    public bool IsPvpDuelsRound() => gameMode != GameMode.PVE && battles.Count == 3;

    public void SetCurrentRefreshPriceFree(int count)
    {
        foreach (var unit in battles.SelectMany(battle => battle.GetAllUnitsInBattle()))
        {
            if (!unit.IsNpc)
                unit.ItemInfo.SetCurrentRefreshPriceFree(count);
        }
    }

    /// <summary>Teammates share one friend shop, also while they fight in different battles.</summary>
    public void PushItemToFriendShop(List<string> nicknames, ItemData item) =>
        battles.Exists(battle => battle.PushItemToFriendShop(nicknames, item));
}
