/*
 * Plays many seeded battles and arena games between randomly drawn teams and prints each hero's
 * wins out of 100, one table column per setting. Run fills one Tally per entry of Columns through
 * PlayBattles and a last one through PlayGames, then writes a row per hero and two rows of battle
 * lengths. The seeds are spread over threads, so a Tally is shared state and takes a lock when a
 * result is added. It is read without the lock, which works because both methods return only after
 * their parallel loop has ended.
 */
using ClientDataContainer;
using GameContents.Battle;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Runner.Simulation;

namespace Runner;

/// <summary>
/// How often each hero wins. Every hero should stay between 40 and 60 of 100 in every column; the table that the content
/// was tuned to stands beside the data.
/// </summary>
internal sealed class BalanceVerb : IVerb
{
    /// <summary>
    /// Exp and SkillLevel apply to both teams alike, so a column compares heroes of equal strength.
    /// Names are printed nine wide; a longer one would push its heading out of line with the
    /// numbers.
    /// </summary>
    private static readonly Column[] Columns =
    [
        new("1", Exp: 0, SkillLevel: 0, AnySkills: false),
        new("6", Exp: 900, SkillLevel: 0, AnySkills: false),
        new("8", Exp: 1650, SkillLevel: 1, AnySkills: false),
        new("11", Exp: 7300, SkillLevel: 2, AnySkills: false),
        new("8 any", Exp: 1650, SkillLevel: 1, AnySkills: true),
        new("11 any", Exp: 4000, SkillLevel: 2, AnySkills: true),
        new("top any", Exp: 7300, SkillLevel: 3, AnySkills: true),
    ];

    /// <summary>Nobody shops, but some skills live off gold.</summary>
    private const int PocketMoney = 100;

    /// <param name="SkillLevel">From 0.</param>
    private sealed record Column(string Name, int Exp, int SkillLevel, bool AnySkills);

    public string Name => "balance";

    public string Help => "how often each hero wins, in random teams and in arena games: [--battles 40000] [--games 3000] [--seed 0]";

    public int Run(string[] args)
    {
        if (Options.Parse(args, ["--battles", "--games", "--seed", "--data"], ["--verbose"]) is not { } options)
            return 2;

        GameData.Load(options);
        // The columns all start from this seed, so a run can be repeated. Counting and sorting do
        // not depend on which thread finishes first.
        var firstSeed = options.Number("--seed", 0);
        var tallies = new List<(string Name, Tally Tally)>();
        foreach (var column in Columns)
            tallies.Add((column.Name, PlayBattles(column, firstSeed, options.Number("--battles", 40000))));
        tallies.Add(("games", PlayGames(firstSeed, options.Number("--games", 3000))));

        Console.WriteLine($"{"wins of 100",-12}{string.Concat(tallies.Select(column => $"{column.Name,9}"))}");
        foreach (var hero in PlayableCharacterListHolder.Instance.PlayableCharacters)
            Console.WriteLine($"{hero.StringId,-12}{string.Concat(tallies.Select(column => $"{column.Tally.WinsOf100(hero.Id),9:0.0}"))}");
        // TurnsOf sorts the lengths and takes the one at index count * percent / 100: of 200
        // battles, 50 picks index 100 and 95 picks index 190. Without battles it gives 0.
        Console.WriteLine($"{"turns, half",-12}{string.Concat(tallies.Select(column => $"{column.Tally.TurnsOf(50),9}"))}");
        Console.WriteLine($"{"turns, 95%",-12}{string.Concat(tallies.Select(column => $"{column.Tally.TurnsOf(95),9}"))}");
        return 0;
    }

    private static Tally PlayBattles(Column column, int firstSeed, int count)
    {
        var tally = new Tally();
        // The upper bound is exclusive: from seed 5 with a count of 3, the seeds 5, 6 and 7 are
        // played.
        Parallel.For(firstSeed, firstSeed + count, seed =>
        {
            var (blue, red) = RandomTeams.Draw(seed, Equip);
            var battle = BattleRun.Play(new BattleSettings { Seed = seed, Blue = blue, Red = red, Gold = PocketMoney }, new RunLog());
            tally.Add(blue, red, battle.Winner, battle.CurrentTurn);
        });
        return tally;

        // Draw calls this with its own random generator, so drawn skills follow from the seed as
        // the teams do.
        PlayerSpec Equip(CharactersTemplate hero, RandomGeneratorByFixedSeed random) =>
            new(hero.Id, column.Exp, RandomTeams.OffsetOf(hero))
            {
                LearnedLevel = column.SkillLevel,
                OwnsAllSkins = false,
                Skills = column.AnySkills ? DrawSkills(hero, random) : null,
            };
    }

    /// <summary>
    /// Any six that the deck editor accepts: one base attack, one ultimate, four others. Sets with nothing to do but the base
    /// attack are left out.
    /// </summary>
    private static List<CharacterSkill> DrawSkills(CharactersTemplate hero, RandomGeneratorByFixedSeed random)
    {
        List<SkillsTemplate> chosen;
        do
        {
            // The index in the array is the kind that KindOf returns, the value is how many to
            // draw of it: one of kind 0, one of kind 1, four of kind 2.
            chosen = [.. new[] { 1, 1, 4 }.SelectMany((count, kind) =>
                RandomPicker.Instance.GetSomeOfCandidates(count, hero.Skills.FindAll(skill => KindOf(skill) == kind), random))];
        }
        while (chosen.Count(skill => skill.Type == SkillType.Active) < 2);

        // Reached only with at least two Active skills; a set with fewer is thrown away whole and
        // drawn anew, so a hero needs enough of them for the loop to end.
        return chosen.ConvertAll(skill => new CharacterSkill(skill.Id, true));

        // These numbers must stay in step with the positions in the array of counts above.
        static int KindOf(SkillsTemplate skill) => skill.SkillCategory switch
        {
            SkillCategoryType.BaseAttack => 0,
            SkillCategoryType.Ultimate => 1,
            _ => 2,
        };
    }

    private static Tally PlayGames(int firstSeed, int count)
    {
        var tally = new Tally();
        Parallel.For(firstSeed, firstSeed + count, seed =>
        {
            // As people play: everybody in a sensible column, any skills of theirs, learned by chance; no wardrobe.
            var (blue, red) = RandomTeams.Draw(seed, (hero, random) => new PlayerSpec(hero.Id, Offset: RandomTeams.OffsetOf(hero))
            {
                LearningSeed = random.GetRandom(int.MaxValue),
                OwnsAllSkins = false,
                Skills = DrawSkills(hero, random),
            });
            // One counter per game, since games run at the same time and each must keep its own
            // last battle.
            var log = new TurnCounter();
            var game = new GameRun(GameSettings.Default(GameMode.PVP, seed) with { Blue = blue, Red = red }, log).Play();
            // Wins are counted by the whole game, but the turns are those of its last battle only,
            // or 0 if no round was started.
            tally.Add(blue, red, game.GetWinner(), log.LastBattle?.CurrentTurn ?? 0);
        });
        return tally;
    }

    /// <summary>Remembers the last team fight of a game.</summary>
    private sealed class TurnCounter : RunLog
    {
        public Battle? LastBattle { get; private set; }

        /// <summary>
        /// Each round overwrites the one before, so the final round's battle remains. The list must
        /// not be empty.
        /// </summary>
        public override void StartRound(int round, IReadOnlyList<Battle> battles) => LastBattle = battles[^1];
    }

    private sealed class Tally
    {
        private readonly Dictionary<int, (int Fights, int Wins)> heroes = [];
        /// <summary>
        /// Also serves as the lock for heroes, so that both change together.
        /// </summary>
        private readonly List<int> turns = [];

        public void Add(List<PlayerSpec> blue, List<PlayerSpec> red, bool blueWon, int turnCount)
        {
            lock (turns)
            {
                turns.Add(turnCount);
                Count(blue, blueWon);
                Count(red, !blueWon);
            }
        }

        /// <summary>
        /// Called only while Add holds the lock. An unknown hero starts from (0, 0); one who stands
        /// in both teams gets two fights and one win from the same battle.
        /// </summary>
        private void Count(List<PlayerSpec> team, bool won)
        {
            foreach (var hero in team)
            {
                var (fights, wins) = heroes.GetValueOrDefault(hero.HeroId);
                heroes[hero.HeroId] = (fights + 1, wins + (won ? 1 : 0));
            }
        }

        public double WinsOf100(int heroId)
        {
            var (fights, wins) = heroes.GetValueOrDefault(heroId);
            // 30 wins in 48 fights give 62.5. The Max makes a hero who never fought show 0 instead
            // of dividing zero by zero.
            return 100.0 * wins / Math.Max(1, fights);
        }

        /// <summary>That many of 100 battles were over by this turn.</summary>
        public int TurnsOf(int percent) => turns.Order().ElementAtOrDefault(turns.Count * percent / 100);
    }
}
