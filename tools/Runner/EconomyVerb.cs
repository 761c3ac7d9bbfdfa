/*
 * Plays through an account day by day and then tests whether purchases can pay for themselves.
 * LiveAsync repeats one fixed day: log in, play, collect, spend, write the diary, wait.
 * PlayForAnHour shares out the minutes and tells Collect how many stages were won, and Diary
 * measures how long nothing new came. LoopAsync uses an account of its own that owns everything
 * and buys the same thing again and again. Both add to one list of faults, which decides the exit
 * code.
 */
using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Runner.Simulation;
using Vorn.LocalServer.Games;

namespace Runner;

/// <summary>
/// Sixty days of a player who plays an hour a day, under the servers' own rules. Every week should bring something to be
/// happy about, and nobody should get rich by doing one thing over and over.
/// </summary>
internal sealed class EconomyVerb : IVerb
{
    private const int Days = 60;
    private const int LongestDrought = 7;

    private const int MinutesADay = 60;
    private const double StoryRoundMinutes = 1.5;
    private const int LabyrinthMinutes = 12;
    private const int DungeonMinutes = 8;
    private const int ArenaMinutes = 8;

    /// <summary>
    /// An upper limit for the loop; a purchase that is refused ends it earlier.
    /// </summary>
    private const int PurchasesToJudge = 200;
    /// <summary>
    /// The gems that OwnEverything hands out, and the mark from which Judge measures what was
    /// spent.
    /// </summary>
    private const int Fortune = 10_000_000;

    /// <summary>Wins of 100 from this many trophies on: the others get better, too.</summary>
    private static readonly (int From, int Value)[] ArenaWins = [(0, 65), (300, 58), (900, 54), (1500, 51), (2500, 48), (3500, 46)];

    /// <summary>Rounds won in the labyrinth and the dungeons, by the grade of the best hero.</summary>
    private static readonly (int From, int Value)[] RoundsWon = [(1, 11), (5, 12), (7, 13), (9, 14), (13, 15)];

    private static readonly GameMode[] Dungeons = [GameMode.PVEScarecrow, GameMode.PVEDragon, GameMode.PVEGolem];

    public string Name => "economy";

    public string Help => "what a player owns who plays an hour a day for 60 days: [--seed 0]; exit code 1 when a week brings nothing new, or when a loop makes rich";

    /// <summary>
    /// Gives 2 for options that cannot be parsed, 1 when there are faults and 0 otherwise. The data
    /// has to be loaded before the two simulations, since both look up templates at once.
    /// </summary>
    public int Run(string[] args)
    {
        if (Options.Parse(args, ["--seed", "--data"], ["--verbose"]) is not { } options)
            return 2;

        GameData.Load(options);
        var faults = new List<string>();
        LiveAsync(options.Number("--seed", 0), faults).GetAwaiter().GetResult();
        LoopAsync(faults).GetAwaiter().GetResult();
        foreach (var fault in faults)
            Console.WriteLine(fault);
        return faults.Count == 0 ? 0 : 1;
    }

    private static async Task LiveAsync(int seed, List<string> faults)
    {
        await using var account = new Account(seed, TemplateContainer<CharactersTemplate>.Find("Fighter").Id);
        // The same seed drives the account and the arena results, so a run can be repeated with
        // --seed.
        var random = new RandomGeneratorByFixedSeed(seed);
        var diary = new Diary(account);
        var wantsSkin = true;
        for (var day = 1; day <= Days; day++)
        {
            account.Demand(new Login(0));
            Collect(account, stages: PlayForAnHour(account, random, day));
            // The wish changes only after a purchase went through. Until then the gems are saved
            // for the same thing.
            if (Spend(account, wantsSkin))
                wantsSkin = !wantsSkin;
            diary.Write(day);
            account.Wait(TimeSpan.FromDays(1));
        }

        // The day stays 0 when no new hero came at all, so that case is reported here as well.
        if (diary.DayOfFirstHero != 1)
            faults.Add($"the first new hero comes on day {diary.DayOfFirstHero}, not on the first");
        if (diary.LongestDrought > LongestDrought)
            faults.Add($"{diary.LongestDrought} days without a new hero, grade or skin");
    }

    /// <returns>How many stages of the story were won.</returns>
    private static int PlayForAnHour(Account account, RandomGeneratorByFixedSeed random, int day)
    {
        // Taken once, so a grade gained during the hour raises the rounds won from the next day
        // on.
        var best = account.State.Heroes.Max(hero => account.GradeOf(hero.TemplateId));
        var rounds = ValueAt(RoundsWon, best);
        Play(GameMode.PVE, isWinner: false);
        // The dungeons take turns by the day: day 1 is the dragon, day 2 the golem, day 3 the
        // scarecrow.
        Play(Dungeons[day % Dungeons.Length], isWinner: false);
        // Labyrinth and dungeon are already played, which leaves 60 - 12 - 8 = 40 minutes.
        double minutes = MinutesADay - LabyrinthMinutes - DungeonMinutes;
        var stages = 0;

        // A stage is begun only with 16 minutes or more left. The time is tested first because
        // ClearNextStage really plays the stage. With stages of 10 rounds, 40 minutes shrink to 25
        // and then to 10, which leaves one arena fight.
        while (minutes >= 2 * ArenaMinutes && ClearNextStage(account) is > 0 and var storyRounds)
        {
            minutes -= storyRounds * StoryRoundMinutes;
            stages++;
        }

        // The trophies are read anew before each fight, so the chance falls while the player
        // climbs, from 65 of 100 at the start to 46 from 3500 on.
        for (; minutes >= ArenaMinutes; minutes -= ArenaMinutes)
            Play(GameMode.PVP, isWinner: random.GetRandomPercentage() < ValueAt(ArenaWins, account.State.Resources.TrophyPoint));
        return stages;

        void Play(GameMode mode, bool isWinner) => account.Change(player =>
        {
            GameResults.Give(player, mode, isWinner, mode == GameMode.PVP ? 0 : rounds);
            GameResults.CountForQuests(player, mode, isWinner);
        });
    }

    /// <summary>With the star for the victory and the one for the set.</summary>
    /// <returns>The rounds that it took; 0 at the end of the story, and where a grade or trophies are short.</returns>
    private static int ClearNextStage(Account account)
    {
        var player = account.State;
        // The progress is added to the id of the first stage, so stage ids have to follow each
        // other without gaps. Past the last stage the record is invalid, and the story is over.
        var stage = TemplateContainer<StagesTemplate>.Find(TemplateContainer<StagesTemplate>.Values[0].Id + StageStars.GetStageProgress(player.Stages));
        if (stage.IsInvalid())
            return 0;

        var condition = stage.EnterCondition;
        // The records decide and not the present trophies, so a stage that was open does not close
        // after defeats. Conditions of other types count as met.
        var isOpen = condition.Type switch
        {
            StageEnterCondition.CurrentHeroOverStar => account.GradeOf(account.MainHeroOf(stage)) >= condition.Value,
            StageEnterCondition.ArenaPointOver => player.Resources.HighestTrophyPoint >= condition.Value,
            StageEnterCondition.LabyrinthStageClear => player.Resources.HighestPveRecord >= condition.Value,
            _ => true,
        };
        if (!isOpen)
            return 0;

        var stars = new StageStars { TemplateId = stage.Id };
        stars.CreateDummyStars();
        // Star i belongs to condition i of the stage, so the stage needs a condition for each
        // star. Conditions other than Clear and MadeSet stay unfulfilled.
        for (var i = 0; i < stars.Stars.Count; i++)
            stars.SetStarCompleted(i, stage.StarCondition[i].Type is StarCondition.Clear or StarCondition.MadeSet);
        account.Demand(new ClearStory(stars));
        account.EmptyMailbox();
        account.UpgradeHeroes();
        // One round for each enemy entry. The caller reads 0 as the end of the story.
        return stage.Enemy.Count;
    }

    private static void Collect(Account account, int stages)
    {
        account.Demand(new GiveAdvertisementReward());
        foreach (var offer in account.State.DailyGoods.Where(offer => TemplateContainer<GoodsTemplate>.Find(offer.TemplateId).Asset.Value == 0))
            account.Demand(new PurchaseDailyGoods(offer.Index, offer.TemplateId));

        foreach (var quest in TemplateContainer<AchievementsTemplate>.Values)
        {
            // Story quests get the real count, others their full target. With two stages won, a
            // quest for three is reported as 2, and its reward is merely asked for.
            var done = quest.Mission.Type == PeriodicQuestType.DoStory ? stages : quest.Mission.Value; // monsters, sets and items come by the way
            account.Demand(new ProgressDailyAchievement([quest.Id], [done], account.State.Day.DayNumber));
            account.Ask(new TakeDailyAchievementReward(quest.Id));
        }

        // All steps up to the record are asked for again every day, and the answers are ignored,
        // so a refusal does not stop the run.
        var records = account.State.Resources;
        foreach (var step in TemplateContainer<TrophiesTemplate>.Values.Where(step => step.Max <= records.HighestTrophyPoint))
            account.Ask(new TakeTrophyReward(step.Max, IsPremium: false));
        for (var round = 1; round <= records.HighestPveRecord; round++)
            account.Ask(new TakePveTrophyReward(round, IsPremium: false));
        for (var round = 1; round <= records.HighestPveScarecrowRecord; round++)
            account.Ask(new TakePveScarecrowTrophyReward(round, IsPremium: false));
        for (var round = 1; round <= records.HighestPveDragonRecord; round++)
            account.Ask(new TakePveDragonTrophyReward(round, IsPremium: false));
        for (var round = 1; round <= records.HighestPveGolemRecord; round++)
            account.Ask(new TakePveGolemTrophyReward(round, IsPremium: false));
        // Opens boxes until one is refused; the loop relies on that refusal to end.
        while (account.Ask(new OpenPveCardBox()).Ok)
        {
        }
    }

    /// <summary>Gold goes into grades and pieces; gems in turn into a skin for a hero that the player has, and into a chest.</summary>
    /// <returns>Whether there were gems enough for the one wanted now.</returns>
    private static bool Spend(Account account, bool wantsSkin)
    {
        account.UpgradeHeroes();
        foreach (var offer in account.State.DailyGoods.Where(offer => !offer.Bought))
            account.Ask(new PurchaseDailyGoods(offer.Index, offer.TemplateId));
        // A second time, because the offers just bought may have brought what a further grade
        // needs.
        account.UpgradeHeroes();

        var player = account.State;
        // The cheapest skin that is not owned yet, for a hero that is. MinBy gives null when there
        // is none, and then the chest is bought even if it is the skin's turn.
        var skin = TemplateContainer<GoodsTemplate>.Values
            .Where(goods => goods.Category == GoodsCategoryType.SkinGoods && player.FindHero(goods.RewardConditionalRef.SkinConditionalRef.CharacterRef.Id) is { } hero
                && !hero.Skins.Exists(owned => owned.TemplateId == goods.RewardConditionalRef.SkinConditionalRef.Id))
            .MinBy(goods => goods.Asset.Value);
        return account.Ask(new PurchaseGoods(skin is not null && wantsSkin ? skin.Id : TemplateContainer<GoodsTemplate>.Find("ChestHeroic").Id)).Ok;
    }

    /// <summary>Whoever owns everything gets spare rewards, gems among them: even then each purchase has to cost more than it brings.</summary>
    private static async Task LoopAsync(List<string> faults)
    {
        await using var account = new Account(seed: 0, TemplateContainer<CharactersTemplate>.Find("Fighter").Id);
        // Just goods that cost gems and are always on sale can be bought over and over. Skins are
        // left out.
        foreach (var goods in TemplateContainer<GoodsTemplate>.Values.Where(goods => goods is { Asset: { Type: PayAssetType.Cash, Value: > 0 }, AlwaysSale: true, Category: not GoodsCategoryType.SkinGoods }))
        {
            // Sets gems and heroes back before each kind of goods, so that the spending of one is
            // not charged to the next.
            account.Change(OwnEverything);
            var bought = 0;
            while (bought < PurchasesToJudge && account.Ask(new PurchaseGoods(goods.Id)).Ok)
                bought++;
            Judge(goods.StringId, bought);
        }

        account.Change(OwnEverything);
        for (var i = 0; i < PurchasesToJudge; i++)
        {
            // Each visit needs its chance refilled first. The 50 rounds are fixed here and do not
            // depend on RoundsWon.
            account.Demand(new RefillPveCardChance());
            account.Change(player => GameResults.Give(player, GameMode.PVE, isWinner: false, clearedRounds: 50));
            while (account.Ask(new OpenPveCardBox()).Ok)
            {
            }
        }

        Judge("a labyrinth visit", PurchasesToJudge);

        void Judge(string what, int times)
        {
            // What is missing from the fortune, shared among the purchases: 9,980,000 gems left
            // after 200 purchases make 100 gems each. Gems that came back as rewards are already
            // in the balance. Math.Max avoids a division by zero.
            var cost = (Fortune - account.State.Resources.Cash) / (double)Math.Max(1, times);
            Console.WriteLine($"{what,-20}costs {cost:0} gems after what it brings");
            if (cost <= 0)
                faults.Add($"{what} brings more gems than it costs");
        }
    }

    /// <summary>
    /// Replaces the gems and the list of heroes and leaves the other resources alone. The heroes
    /// are built anew on each call, with all their skills and skins, so nothing carries over from
    /// an earlier round.
    /// </summary>
    private static void OwnEverything(Vorn.LocalServer.Players.Player player)
    {
        player.Resources.Cash = Fortune;
        player.Heroes = TemplateContainer<CharactersTemplate>.Values.Where(hero => hero.IsPlayableCharacter)
            .Select(hero => new CharacterUpgradedData(hero.Id, 0, 0, hero.Skills.ConvertAll(skill => new CharacterSkill(skill.Id, false)))
            {
                Skins = [.. TemplateContainer<SkinsTemplate>.Values.Where(skin => skin.CharacterRef == hero).Select(skin => new Skin(skin.Id, skin.IsDefault))],
            }).ToList();
    }

    /// <summary>
    /// Takes the last row that starts at or below the value: 1000 trophies give 54, grade 8 gives
    /// 13. The rows have to rise, and the first must not start above the lowest value asked for,
    /// since Last throws when none fits.
    /// </summary>
    private static int ValueAt((int From, int Value)[] table, int at) => table.Last(row => row.From <= at).Value;

    /// <summary>What the player has, day by day.</summary>
    private sealed class Diary(Account account)
    {
        /// <summary>
        /// Heroes already named in the output, beginning with those the account starts with.
        /// </summary>
        private readonly HashSet<int> told = [.. account.State.Heroes.Select(hero => hero.TemplateId)];
        private (int Heroes, int Grades, int Skins) last;
        private int lastJoy;

        public int DayOfFirstHero { get; private set; }

        public int LongestDrought { get; private set; }

        public void Write(int day)
        {
            var player = account.State;
            var grades = player.Heroes.ConvertAll(hero => account.GradeOf(hero.TemplateId));
            var now = (Heroes: player.Heroes.Count, Grades: grades.Sum(), Skins: player.Heroes.Sum(hero => hero.Skins.Count));
            // Has to come before the printing below, which adds the new heroes to told and would
            // make the two counts equal.
            if (DayOfFirstHero == 0 && now.Heroes > told.Count)
                DayOfFirstHero = day;
            // A change in heroes, grades or skins counts as joy. As last starts with zeros, day 1
            // is always one. After a change on day 10, day 17 gives a drought of 7, which is still
            // allowed.
            if (now != last)
                lastJoy = day;
            last = now;
            LongestDrought = Math.Max(LongestDrought, day - lastJoy);

            if (day == 1)
                Console.WriteLine($"{"day",3}{"level",7}{"heroes",8}{"best",6}{"grades",8}{"skins",7}{"skills",8}{"gold",8}{"gems",7}{"trophies",10}{"stages",8}   new heroes");
            // Prints the first week daily, then each seventh day, and day 60, which is no multiple
            // of 7. Add filters and remembers at once, so a hero won on day 9 is named on day 14
            // and not again.
            if (day <= 7 || day % 7 == 0 || day == Days)
                Console.WriteLine($"{day,3}{account.Level,7}{now.Heroes,8}{grades.Max(),6}{now.Grades,8}{now.Skins,7}{player.Heroes.Sum(hero => hero.Skills.Count),8}{player.Resources.Gold,8}{player.Resources.Cash,7}{player.Resources.TrophyPoint,10}{player.Stages.Count,8}   {string.Join(", ", player.Heroes.Where(hero => told.Add(hero.TemplateId)).Select(hero => TemplateContainer<CharactersTemplate>.Find(hero.TemplateId).StringId))}");
        }
    }
}
