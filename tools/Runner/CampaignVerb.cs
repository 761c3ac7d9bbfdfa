/*
 * Simulates the whole campaign and reports where its difficulty curve breaks. PlayAsync keeps one
 * account for each first hero and takes all of them through the stages in turn: TryEnter raises
 * the grade a stage asks for, PlayStage runs the games in parallel, and Clear books the win and
 * spends the rewards, so each stage depends on those before. A Tally gathers the games of all
 * accounts at one stage, with a LossLog for each game. Judge compares the finished tallies and
 * adds to the same list of faults that decides the exit code.
 */
using ClientDataContainer;
using GameContents.Battle;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Runner.Simulation;

namespace Runner;

/// <summary>
/// Plays every stage many times, at the strength of an account that has only what the stages before gave it and was lucky
/// with no box. To win without losing a life should become rarer from land to land, but no stage may stand like a wall.
/// </summary>
internal sealed class CampaignVerb : IVerb
{
    /// <summary>
    /// Up to and including this stage, every star counts as earned.
    /// </summary>
    private const int LastLesson = 1002;
    private const int MostRounds = 40;
    /// <summary>
    /// Besides the main hero, who is always in the team.
    /// </summary>
    private const int OthersInDeck = 5;

    /// <summary>Lower than this no stage may be in what it gives to those who use all lives.</summary>
    private const double LeastWins = 90;

    /// <summary>So many more may lose a life than one stage before.</summary>
    private const double SteepestStep = 25;

    private const double LeastUnhurtAtEnd = 35;

    /// <summary>The cards that a new player chooses from.</summary>
    private static readonly string[] FirstHeroes = ["Fighter", "Magician", "Archer"];

    public string Name => "campaign";

    public string Help => "how often an account wins each stage with what the stages before gave it: [--games 150] [--seed 0]; exit code 1 where the curve breaks";

    public int Run(string[] args)
    {
        if (Options.Parse(args, ["--games", "--seed", "--data"], ["--verbose"]) is not { } options)
            return 2;

        // Must come first, since the stages and heroes below are read from the loaded tables.
        GameData.Load(options);
        var faults = new List<string>();
        var tallies = PlayAsync(options.Number("--games", 150), options.Number("--seed", 0), faults).GetAwaiter().GetResult();
        Judge(tallies, faults);
        foreach (var fault in faults)
            Console.WriteLine(fault);
        return faults.Count == 0 ? 0 : 1;
    }

    private static async Task<List<Tally>> PlayAsync(int games, int seed, List<string> faults)
    {
        var accounts = Array.ConvertAll(FirstHeroes, hero => new Account(seed, TemplateContainer<CharactersTemplate>.Find(hero).Id));
        var tallies = new List<Tally>();
        Console.WriteLine($"{"stage",-7}{"hero",-10}{"grades",-13}{"won",5}{"unhurt",8}{"lives",7}   {"stars",-13}lives lost in round");
        foreach (var stage in TemplateContainer<StagesTemplate>.Values)
        {
            var tally = new Tally(stage);
            foreach (var account in accounts)
            {
                // A missing grade is noted, but the stage is played all the same, so that the
                // later stages are still measured.
                if (!TryEnter(account, stage))
                    faults.Add($"{stage.Id} asks for grade {stage.EnterCondition.Value} of a hero who cannot have it yet");
                // The games are shared out evenly: 150 make 50 for each of the three accounts,
                // while 100 make 33 each, 99 in all. Every account gets the same seeds.
                PlayStage(account, stage, games / accounts.Length, seed, tally);
                // The tally holds the games of the accounts before as well, so the second
                // account's stars rest on the games of two.
                Clear(account, stage, tally);
            }

            Console.WriteLine(tally);
            tallies.Add(tally);
        }

        foreach (var account in accounts)
            await account.DisposeAsync();
        return tallies;
    }

    /// <summary>Only grades can be short: the other conditions take effort, but no luck.</summary>
    private static bool TryEnter(Account account, StagesTemplate stage)
    {
        if (stage.EnterCondition.Type != StageEnterCondition.CurrentHeroOverStar)
            return true;

        var hero = account.MainHeroOf(stage);
        // Upgrades one grade after another until the condition is met; the first upgrade that
        // can't be had ends it.
        while (account.GradeOf(hero) < stage.EnterCondition.Value)
        {
            if (!account.TryUpgrade(hero))
                return false;
        }

        return true;
    }

    private static void PlayStage(Account account, StagesTemplate stage, int games, int seed, Tally tally)
    {
        var player = account.State;
        var level = account.Level;
        // Read once before the games, which all play with the same account and change nothing in
        // it here.
        var sets = Consts.GetSets(player.Resources.HighestTrophyPoint, StageStars.GetStageProgress(player.Stages));
        var main = account.MainHeroOf(stage);
        // The five best grades among the other heroes; where grades are equal, those earlier in
        // the account's list go first.
        var deck = player.Heroes.ConvertAll(hero => hero.TemplateId).FindAll(hero => hero != main)
            .OrderByDescending(account.GradeOf).Take(OthersInDeck).ToList();
        tally.Heroes = $"{TemplateContainer<CharactersTemplate>.Find(main).StringId,-10}{string.Join(" ", deck.Prepend(main).Select(account.GradeOf)),-13}";

        Parallel.For(seed, seed + games, number =>
        {
            // Each game has its own generator, so threads don't disturb one another and a number
            // gives the same draws again. The companions are drawn before the learning seeds;
            // another order would change every game.
            var random = new RandomGeneratorByFixedSeed(number);
            // One place is the main hero's, so a stage for three draws two from the deck.
            var companions = RandomPicker.Instance.GetSomeOfCandidates(stage.HeroCount - 1, deck, random); // dice choose them
            var settings = new GameSettings
            {
                Mode = GameMode.PVEStory,
                StageNo = stage.Id,
                Seed = number,
                Blue = [.. companions.Prepend(main).Select(hero => new PlayerSpec(hero, IncreasedExp: player.FindHero(hero)!.IncreasedExp)
                {
                    LearningSeed = random.GetRandom(int.MaxValue),
                    OwnsAllSkins = false,
                    AccountLevel = level,
                    Sets = sets,
                })],
                Rounds = MostRounds,
                Trades = true,
                Retry = true,
            };
            var losses = new LossLog();
            tally.Add(new GameRun(settings, losses).Play(), losses);
        });
    }

    /// <summary>
    /// With the stars that most winners have; besides, people make the set that a mission asks for, and do what the first lessons
    /// teach. Then all gold goes into upgrades, the lowest grades first.
    /// </summary>
    private static void Clear(Account account, StagesTemplate stage, Tally tally)
    {
        var stars = new StageStars { TemplateId = stage.Id };
        // Has to come before the loop, which goes over the stars made here.
        stars.CreateDummyStars();
        for (var i = 0; i < stars.Stars.Count; i++)
        {
            var isAimedAt = stage.StarCondition[i].Type is StarCondition.Clear or StarCondition.MadeSet || stage.Id <= LastLesson;
            stars.SetStarCompleted(i, isAimedAt || tally.HasMostly(i));
        }

        // The stage is booked first, then its mail is taken, then the gold is spent; upgrading
        // earlier would miss this stage's rewards. Boxes stay closed, so that no luck comes in.
        account.Demand(new ClearStory(stars));
        account.EmptyMailbox(withBoxes: false);
        account.UpgradeHeroes();
    }

    private static void Judge(List<Tally> tallies, List<string> faults)
    {
        foreach (var tally in tallies.Where(tally => tally.Won < LeastWins))
            faults.Add($"{tally.Stage.Id} is won by {tally.Won:0} of 100 only");
        // Pairs each stage with the next, so the first has nothing to be compared with. Stages
        // that get easier are no fault here.
        foreach (var (before, tally) in tallies.Zip(tallies.Skip(1)).Where(pair => pair.First.Unhurt - pair.Second.Unhurt > SteepestStep))
            faults.Add($"{tally.Stage.Id} is a wall: {tally.Unhurt:0} of 100 win it without losing a life, {before.Unhurt:0} the one before");
        if (tallies[^1].Unhurt < LeastUnhurtAtEnd)
            faults.Add($"the last stage is too hard: {tallies[^1].Unhurt:0} of 100 win it without losing a life");

        // Each stage weighs the same in its land. The lands keep the order in which the stages
        // were played, which the next comparison relies on.
        var lands = tallies.GroupBy(tally => tally.Stage.Stage).Select(land => (Number: land.Key, Unhurt: land.Average(tally => tally.Unhurt))).ToList();
        // Equal averages are a fault too, as each land has to be harder than the last.
        foreach (var (before, land) in lands.Zip(lands.Skip(1)).Where(pair => pair.Second.Unhurt >= pair.First.Unhurt))
            faults.Add($"land {land.Number} is not harder than the one before: {land.Unhurt:0} and {before.Unhurt:0} of 100 win without losing a life");
    }

    /// <summary>A round that begins again was lost before.</summary>
    private sealed class LossLog : RunLog
    {
        /// <summary>
        /// No round has this number, so the first one played isn't taken for a repeat.
        /// </summary>
        private int last = -1;

        public List<int> Rounds { get; } = [];

        public override void StartRound(int round, IReadOnlyList<Battle> battles)
        {
            // Rounds 0, 1, 1, 1, 2 leave 1 in the list twice: two lives lost there.
            if (round == last)
                Rounds.Add(round);
            last = round;
        }
    }

    /// <summary>The games of one stage.</summary>
    private sealed class Tally(StagesTemplate stage)
    {
        /// <summary>
        /// Of 100 games: with 150 played, five losses in a round are 3.3 and are shown, four are
        /// 2.7 and are not.
        /// </summary>
        private const int WorthTelling = 3;

        /// <summary>
        /// Counts won games only, one number for each star of the stage; it is also the lock for
        /// all counters here.
        /// </summary>
        private readonly int[] stars = new int[stage.StarCondition.Count];
        /// <summary>
        /// By round, counted from zero, with one place for each entry of the stage's enemies.
        /// </summary>
        private readonly int[] losses = new int[stage.Enemy.Count];
        private int games;
        private int wins;
        private int unhurt;
        private int lives;

        public StagesTemplate Stage => stage;

        /// <summary>Who plays, and their grades.</summary>
        public string Heroes { get; set; } = "";

        /// <summary>Of 100, as the next.</summary>
        public double Won => Of100(wins);

        /// <summary>With all lives left.</summary>
        public double Unhurt => Of100(unhurt);

        /// <summary>
        /// More than half of the winners must have it: of 50 wins, 26 are enough and 25 are not.
        /// Without a win it is false.
        /// </summary>
        public bool HasMostly(int star) => 2 * stars[star] > wins;

        public void Add(GameManager game, LossLog log)
        {
            var earned = game.GetCompletedStarConditions();
            // Games end on several threads, and all counters must change together.
            lock (stars)
            {
                games++;
                foreach (var round in log.Rounds)
                    losses[round]++;
                // The first condition stands for the win. A lost game adds to the games and the
                // lost rounds, but not to stars or lives.
                if (!earned[0].Completed)
                    return;

                wins++;
                unhurt += game.GetCurrentLifes() == Consts.MaxStoryLife ? 1 : 0;
                lives += game.GetCurrentLifes();
                for (var i = 0; i < stars.Length; i++)
                    stars[i] += earned[i].Completed ? 1 : 0;
            }
        }

        public override string ToString()
        {
            // Rounds are shown from 1 on. A game can lose the same round more than once, so this
            // is losses for 100 games, not a share of them.
            var lost = losses.Index().Where(round => Of100(round.Item) >= WorthTelling).Select(round => $"{round.Index + 1}:{Of100(round.Item):0}");
            // Lives are an average over the won games; the Max keeps a stage without wins at 0
            // instead of dividing by zero.
            return $"{stage.Id,-7}{Heroes}{Won,5:0}{Unhurt,8:0}{(double)lives / Math.Max(1, wins),7:0.0}   {string.Concat(stars.Select(TellStar)),-13}{string.Join(" ", lost)}";
        }

        /// <summary>Nobody here makes sets on purpose.</summary>
        private string TellStar(int count, int index) =>
            (stage.StarCondition[index].Type == StarCondition.MadeSet ? "set" : $"{Of100(count):0}").PadRight(4);

        /// <summary>
        /// The floating 100.0 comes first, so the division isn't cut to whole numbers.
        /// </summary>
        private double Of100(int count) => 100.0 * count / games;
    }
}
