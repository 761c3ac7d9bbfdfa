/*
 * Sets up battles that run on the client alone. The games of rounds describe their heroes as
 * Fighter records and meet in Start, which clears the session, turns the records into battle data
 * and gives the session a new GameManager. The boss games go through StartBoss, which draws two
 * companions first. The single battle takes another way, with heroes from LocalPlayers and no
 * GameManager made here. All of them read the shared sets, so RefreshSets has to run before a game
 * starts, and the caller loads the scene afterwards.
 */
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Controller;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using GameContents.Data;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace Vorn.Client;

/// <summary>Games of every mode that developers start without a server. They are put into the session, and wait there for the battle scene.</summary>
public static class TestGames
{
    private const int Seeds = 10000;
    /// <summary>
    /// Passed as the stage by the games that aren't tied to one.
    /// </summary>
    private const int NoStage = -1;
    private const int ClanDungeonHero = 1003;
    private const int ClanDungeonStage = 1025;
    private const int SampleMap = 1002;
    private const int SampleGold = 1000;

    /// <summary>What the administrator has unlocked; every hero here knows it. Nothing until the page has been opened.</summary>
    private static (List<RaceType> Races, List<MaterialType> Materials) sets = ([], []);

    /// <summary>
    /// Puts new empty lists in place instead of clearing the old ones, which fighters of an earlier
    /// game have been given.
    /// </summary>
    public static void Reset() => sets = ([], []);

    public static void RefreshSets() => sets = StoryProcessor.GetSets();

    // Games of rounds

    /// <param name="skills">Places in the hero's list of skills, as everywhere here.</param>
    public static void StartPVPLocal(int heroId, IReadOnlyList<int> skills)
    {
        // The two sets differ in the fourth place alone, 8 or 9. Both are places in a hero's list,
        // so they have to exist for the heroes that get them.
        int[] fighter = [0, 1, 2, 8, 4, 5], paladin = [0, 1, 2, 9, 4, 5];
        Start(
            GameMode.PVP, DrawSeed(), stage: 1000, new Fighter(heroId) { Skills = skills }, [new(1000) { Skills = fighter }, new(1000) { Skills = fighter }],
            [new(1006) { Skills = fighter }, new(1009) { Skills = paladin }, new(1009) { Skills = paladin }]);
    }

    /// <summary>
    /// Names no enemies, so the red party handed to the game is empty.
    /// </summary>
    public static void StartPVELocal(int heroId, IReadOnlyList<int> skills) => Start(
        GameMode.PVE, DrawSeed(), NoStage, new Fighter(heroId) { Skills = skills, AccountLevel = 50, XOffset = 1 },
        [new(1013) { Exp = 20000, AccountLevel = 50 }, new(1006) { Exp = 20000, AccountLevel = 50 }]);

    /// <summary>
    /// Like the other boss games, takes no choice of skills, so the hero starts with the default
    /// ones.
    /// </summary>
    public static void StartPVEScarecrowLocal(int heroId) => StartBoss(GameMode.PVEScarecrow, heroId, DrawSeed());

    public static void StartPVEDragonLocal(int heroId) => StartBoss(GameMode.PVEDragon, heroId, DrawSeed());

    public static void StartPVEGolemLocal(int heroId) => StartBoss(GameMode.PVEGolem, heroId, DrawSeed());

    /// <summary>The companions come from the game's own seed, so a game that is played again has the same ones.</summary>
    internal static void StartBoss(GameMode mode, int heroId, int seed)
    {
        // The seed goes both to this generator and to the game. Drawing the companions from
        // another source, or in another order, would give a replay different heroes for the same
        // seed.
        var random = new RandomGeneratorByFixedSeed(seed);
        Start(mode, seed, NoStage, new Fighter(heroId), [DrawHero(), DrawHero()]);

        Fighter DrawHero() => new(PlayableCharacterListHolder.Instance.GetRandomPlayableCharacter(random).Id);
    }

    /// <returns>The hero who plays it, always the same.</returns>
    public static int StartClanDungeon()
    {
        int[] companion = [0, 1, 2, 6, 7, 8];
        Start(
            GameMode.PVEClanDungeon, DrawSeed(), TemplateContainer<ClanDungeonStageTemplate>.Find(ClanDungeonStage).Id,
            new Fighter(ClanDungeonHero) { Skills = [0, 1, 2, 3, 4, 5], Gold = Consts.ClanDungeonStartGold },
            [
                new(1013) { Skills = companion, Gold = Consts.ClanDungeonStartGold, AccountLevel = 50 },
                new(1006) { Skills = companion, Gold = Consts.ClanDungeonStartGold, AccountLevel = 50 },
            ]);
        // Has to follow Start, which puts the GameManager there. It takes the time from the same
        // clock that the game was given.
        BattleManager.Instance.GameManager!.SetGameStartTicks(TimeControl.Stopwatch.GetLocalNow().Ticks); // its time is limited
        return ClanDungeonHero;
    }

    private static int DrawSeed() => new RandomGenerator().GetRandom(Seeds);

    /// <summary>
    /// The common way for the games of rounds. The session is emptied before the new game goes in,
    /// and leaving out the enemies gives an empty red party.
    /// </summary>
    private static void Start(GameMode mode, int seed, int stage, Fighter own, Fighter[] companions, params Fighter[] enemies)
    {
        var session = BattleManager.Instance;
        session.LeaveJoinedGame(); // of a battle that was watched or left before
        BattleAssetData.ResultBattleDataClear();
        // The player's hero comes first and counts as number one, so the companions are called
        // Player2 and Player3, while the enemies start at Enemy1.
        CharacterDataForBattle[] blue = [own.MakePlaying(), .. companions.Select(static (hero, i) => hero.MakeComputer($"Player{i + 2}"))];
        CharacterDataForBattle[] red = [.. enemies.Select(static (hero, i) => hero.MakeComputer($"Enemy{i + 1}"))];
        session.SetGameManager(new GameManager(
            mode, seed, new PartyMakingInfo(Consts.TeamType.Blue, blue), new PartyMakingInfo(Consts.TeamType.Red, red), session.CreateUnitEventHandler,
            isClientBattle: true, NetworkType.Local, stage, TimeControl.Stopwatch));
    }

    /// <summary>
    /// A short description of one hero, in which a game names just what differs from the defaults.
    /// Nothing is looked up until MakePlaying or MakeComputer turns it into battle data.
    /// </summary>
    private sealed record Fighter(int HeroId)
    {
        /// <summary>Empty: those that the hero begins with.</summary>
        public IReadOnlyList<int> Skills { get; init; } = [];

        public int Exp { get; init; }

        public int Gold { get; init; } = Consts.StartingGold;

        public int AccountLevel { get; init; } = 1;

        public int XOffset { get; init; }

        public CharacterDataForBattle MakePlaying()
        {
            var session = BattleManager.Instance;
            // Skills and items are handled by the session's controllers here, where a computer's
            // hero gets AI ones. The mark as playing character is set on this one hero only.
            var hero = Make(session.NicknameLocal, session.MakeNewSkillLevelUpController(), session.MakeNewItemController(), isAiUser: false);
            hero.SetPlayingCharacter();
            return hero;
        }

        public CharacterDataForBattle MakeComputer(string nickname) => Make(nickname, new AISkillLevelUpController(), new AIItemController(), isAiUser: true);

        private CharacterDataForBattle Make(string nickname, ISkillLevelUpController skillLevelUpController, IItemController itemController, bool isAiUser)
        {
            var helper = CharacterStatHelper.Instance;
            // Chosen places give a custom set, and an empty list the default one. A hero for whom
            // the helper finds no skills stops the start here, with the id in the message.
            var skills = (Skills.Count > 0 ? helper.MakeCustomCharacterSkills(HeroId, Skills) : helper.MakeDefaultCharacterSkills(HeroId))
                ?? throw new ArgumentException($"There is no hero {HeroId}");
            var upgraded = new CharacterUpgradedData(HeroId, Exp, Exp, skills, new SkillAlignmentInfo(HeroId, skills), []);
            // Computers aren't NPCs either; isAiUser is what tells them from the player. The
            // action controller is the AI one for both.
            return new CharacterDataForBattle(
                nickname, isNpc: false, new CharacterData(upgraded), new AIActionController(), skillLevelUpController, itemController,
                BattleManager.Instance.CreateUnitEventHandler(), new ItemInfo(Gold, [], []), sets.Races, sets.Materials, isAiUser, XOffset, AccountLevel, clanName: "",
                externalOtherData: null);
        }
    }

    // A single battle

    /// <summary>The fighter and two friends against three others.</summary>
    public static void StartLocalSampleBattle()
    {
        var session = BattleManager.Instance;
        // A manager left from a game of rounds is removed, because this battle is handed to the
        // session directly, with its parties, items, map and seed.
        session.DeleteGameManager();
        var hero = LocalPlayers.MakePlayingHero(1000, SampleGold, sets);
        var random = new RandomGenerator();
        // The pool gets a fixed generator with a seed of its own, and the battle a second draw
        // below, so the two don't share a sequence.
        var itemPool = new ItemPool(new RandomGeneratorByFixedSeed(random.GetRandom(100)), []);
        session.StartLocalBattle(
            new PartyMakingInfo(Consts.TeamType.Blue, [hero, Make("Player2", 1006), Make("Player3", 1006)]),
            new PartyMakingInfo(Consts.TeamType.Red, [Make("Enemy1", 1006), Make("Enemy2", 1014), Make("Enemy3", 1006)]),
            itemPool,
            TemplateContainer<MapsTemplate>.Find(SampleMap),
            random.GetRandom(100));

        static CharacterDataForBattle Make(string nickname, int heroId) => LocalPlayers.MakeComputer(nickname, heroId, sets);
    }
}
