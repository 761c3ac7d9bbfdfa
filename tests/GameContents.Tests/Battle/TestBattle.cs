/*
 * Sets up a complete battle for the other tests from a Settings record and the game's real tables.
 * The constructor loads the tables once per process, turns hero ids into battle data through
 * MakeHero, builds both parties and empties the log. Tests then reach units through Ally and
 * Enemy, act on them directly or call Play, and read what happened from Log.
 */
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.AI;
using GameContents.Battle.Items;
using GameContents.Battle.Party;
using GameContents.Battle.Units;
using GameContents.Data;
using MorvelUtils.Framework;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;

namespace GameContents.Tests.Battle;

/// <summary>A battle of the game's own heroes. Skills are known from the start; nobody has items or gold unless a test gives them.</summary>
internal sealed class TestBattle
{
    public const int Fighter = 1000;
    public const int Magician = 1001;
    public const int Priest = 1002;
    public const int Thief = 1004;
    public const int Knight = 1014;
    /// <summary>
    /// Also the border in MakeHero: ids from here on are treated as NPCs.
    /// </summary>
    public const int Goblin = 10000;

    /// <summary>
    /// Static and lazy, so all battles share one load, and the first constructor to ask for it
    /// triggers it.
    /// </summary>
    private static readonly Lazy<IReadOnlyList<TableFault>> Content = new(static () => GeneratedTemplateLoader.Reload(ContentFolder.PathOf("data")));

    private readonly Settings settings;

    public TestBattle(Settings settings)
    {
        // This comes first because the lookups below need the tables; a faulty table fails the
        // test here and not somewhere later.
        Assert.Empty(Content.Value);
        // Must be set before the parties are built, since MakeHero reads it.
        this.settings = settings;
        Battle = new GameContents.Battle.Battle(
            Log.MakeBattleHandler(),
            new PartyMakingInfo(Consts.TeamType.Blue, settings.Allies.Select((id, index) => MakeHero(id, $"B{index}"))),
            new PartyMakingInfo(Consts.TeamType.Red, settings.Enemies.Select((id, index) => MakeHero(id, $"R{index}"))),
            new ItemPool(new RandomGeneratorByFixedSeed(settings.Seed), []),
            TemplateContainer<MapsTemplate>.Find(1000),
            settings.Seed,
            EventRecordUsingType.Recorder,
            [],
            new AIActionController(),
            new AITargetSelector(),
            new AISkillLevelUpController(),
            settings.Round,
            settings.IsOnline,
            isClientBattle: false,
            TemplateContainer<PveRoundsTemplate>.Find(1000),
            TemplateContainer<PveRoundsTemplate>.Find(1000),
            settings.Mode,
            settings.Trades,
            Log.MakeUnitHandler);
        Battle.ItemPool.NumberPlayers(Battle.GetAllUnitsInBattle().Select(static unit => unit.Nickname));
        // Drops the events of the setup, so a test's first Take holds just what the test caused.
        Log.Take();
    }

    public EventLog Log { get; } = new();

    public GameContents.Battle.Battle Battle { get; }

    /// <summary>
    /// The index points into the present list. Summoned units come after the heroes, and a summoned
    /// helper that dies is taken out, which shifts those behind it; keep a reference to a unit
    /// across deaths.
    /// </summary>
    public Unit Ally(int index = 0) => Battle.GetAllAllyUnits()[index];

    public Unit Enemy(int index = 0) => Battle.GetAllEnemyUnits()[index];

    /// <summary>Plays to the end, or to the turn limit.</summary>
    public TestBattle Play(int turns = 200)
    {
        while (Battle.State != BattleState.Ended)
        {
            Battle.RaceTurn();
            // RaceTurn may have ended the battle itself, so the state is checked again before
            // stopping. Requests are processed in the last pass too.
            if (Battle.State != BattleState.Ended && Battle.CurrentTurn >= turns)
                Battle.Stop();
            Battle.ProcessUserRequests();
        }

        return this;
    }

    private CharacterDataForBattle MakeHero(int heroId, string nickname)
    {
        var isNpc = heroId >= Goblin;
        var skills = Unit.GetSkillsByTemplate(TemplateContainer<CharactersTemplate>.Find(heroId))
            .Take(6)
            .Select(static skill => new CharacterSkill(skill.Id, true))
            .ToList();
        // The list of levels may be shorter than the list of skills: KnownSkills = 2 gives two
        // levels for up to six skills, and the rest count as not learned.
        var hero = new CharacterData(
            new CharacterUpgradedData(heroId, 0, 0, skills),
            new CharacterVariables { Exp = settings.Exp, SkillLevels = [.. skills.Take(settings.KnownSkills).Select(_ => settings.SkillLevel)] });
        var (races, materials) = Consts.GetAllSets();
        var data = new CharacterDataForBattle(
            nickname, isNpc, hero, new AIActionController(), new AISkillLevelUpController(), new AIItemController(), Log.MakeUnitHandler(),
            new ItemInfo(settings.Gold, [], []), races, materials, isAiUser: false, initialXOffset: 0, accountLevel: 1, clanName: "", null);
        if (isNpc)
            data.NpcLevel = 1;
        return data;
    }

    /// <summary>
    /// Applies to both sides alike: Exp, Gold and the skill settings go to each hero. Being a
    /// record, it can be varied using "with", but the copy shares the lists that are not replaced.
    /// </summary>
    internal sealed record Settings
    {
        public List<int> Allies { get; init; } = [Fighter];

        public List<int> Enemies { get; init; } = [Fighter];

        public int Seed { get; init; } = 1;

        public int Round { get; init; }

        public GameMode Mode { get; init; } = GameMode.PVP;

        /// <summary>
        /// When set, a kill logs no gold, and granted wishes get item ids from 1,000,000 on.
        /// </summary>
        public bool IsOnline { get; init; }

        public int Exp { get; init; }

        public int Gold { get; init; }

        /// <summary>Of the hero's skills, the first ones.</summary>
        public int KnownSkills { get; init; } = 6;

        /// <summary>
        /// 0 is already a learned skill; one not learned has -1.
        /// </summary>
        public int SkillLevel { get; init; }

        public List<StageSpecialTradesTemplate> Trades { get; init; } = [];
    }
}
