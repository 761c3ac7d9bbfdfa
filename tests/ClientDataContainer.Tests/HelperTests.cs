/*
 * Tests the helpers that work out levels, prices, rewards and grades from the game's tables. The
 * constructor asks for the tables before each test, since xUnit makes a new instance for every
 * one. Many expected values are read from those same tables and follow them when they change.
 * Numbers written out, such as prices and highest levels, have to be adapted by hand.
 */
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client;

namespace ClientDataContainer.Tests;

public class HelperTests
{
    private const int Fighter = 1000;

    public HelperTests() => JsonLoader.InitializeJsonData();

    [Fact]
    public void A_hero_s_level_follows_from_what_was_paid()
    {
        var helper = CharacterStatHelper.Instance;
        for (var level = 1; level <= 20; level++)
        {
            var exp = helper.GetTotalIncreasedExp(Fighter, level);

            Assert.Equal(level, helper.GetExternalLevel(Hero(exp)));
            // One point less belongs to the level below. Level 1 has none below it, so there the
            // expected level stays 1.
            Assert.Equal(Math.Max(level - 1, 1), helper.GetExternalLevel(Hero(exp - 1)));
        }

        // With the most experience an int can hold there is nothing left to pay for: the next
        // level is still given as 21, but costs and next statistics are 0 and the pair is null.
        var top = Hero(int.MaxValue);
        Assert.Equal(21, helper.GetNextExternalLevel(top));
        Assert.Equal(0, helper.GetNeedExpToLevelUp(top) + helper.GetNeedGoldToLevelUp(top));
        Assert.Null(helper.GetNextIncreasingExpAndGold(top));
        Assert.Equal(0, helper.GetNextStatistics(CharacterStatHelper.StatisticsType.HealthPoint, top));
    }

    [Fact]
    public void An_upgrade_gives_its_whole_bonus_over_the_first_level()
    {
        var helper = CharacterStatHelper.Instance;
        var first = TemplateContainer<CharactersTemplate>.Find(Fighter).Base.Hp;
        // The first row of a hero is the step to level 2; level 1 has no row, hence the null
        // further down.
        var second = TemplateContainer<CharactersLevelUpTemplate>.Find(levelUp => levelUp.NameRef.Id == Fighter)[0];
        var third = Hero(helper.GetTotalIncreasedExp(Fighter, 3));

        Assert.Equal(first + second.Hp, helper.GetNextStatistics(CharacterStatHelper.StatisticsType.HealthPoint, Hero(0)));
        // A row holds the sum of all steps so far, so the bonus of level 2 is not added again.
        // With 100 at first and rows of 10 and 25, level 3 has 125, not 135.
        Assert.Equal(first + helper.GetStatByExternalLevel(Fighter, 3)!.Hp, helper.GetCurrentStatistics(CharacterStatHelper.StatisticsType.HealthPoint, third));
        Assert.Null(helper.GetStatByExternalLevel(Fighter, 1));
        Assert.Equal((second.NeedExp, second.NeedGold), helper.GetNextIncreasingExpAndGold(Hero(0)));
    }

    [Fact]
    public void Chosen_skills_come_once_each_and_at_most_six()
    {
        using var log = LogCapture.Start();
        var skills = TemplateContainer<CharactersTemplate>.Find(Fighter).Skills;

        // The numbers are positions in the hero's list of skills, not ids. The second 2 and the
        // 99, which is beyond the list, are dropped without spoiling the rest.
        var chosen = CharacterStatHelper.Instance.MakeCustomCharacterSkills(Fighter, [2, 2, 5, 99]);

        Assert.Equal([skills[2].Id, skills[5].Id], chosen!.Select(skill => skill.TemplateId));
        // Seven different positions are one too many: the choice is refused as a whole, not cut to
        // six.
        Assert.Null(CharacterStatHelper.Instance.MakeCustomCharacterSkills(Fighter, [0, 1, 2, 3, 4, 5, 6]));
        Assert.Equal(6, CharacterStatHelper.Instance.MakeDefaultCharacterSkills(Fighter)!.Count);
        Assert.Null(CharacterStatHelper.Instance.MakeDefaultCharacterSkills(5));
    }

    [Fact]
    public void An_account_reaches_a_level_when_its_heroes_have_enough()
    {
        // A hero without experience counts as one point. If the first step took 10, ten such
        // heroes would make level 2, and nine would give 9 of 10 at level 1.
        var toSecond = TemplateContainer<AccountLevelUpTemplate>.Values[0].ToNextExp;
        var heroes = Enumerable.Repeat(Hero(0), toSecond).ToList();

        Assert.Equal(2, AccountLevelHelper.Instance.GetAccountLevel(heroes));
        Assert.Equal((toSecond - 1, toSecond, 1), AccountLevelHelper.Instance.GetExpsAndAccountLevel(heroes[1..]));
        Assert.Equal(500, AccountLevelHelper.Instance.GetAccountLevel(Enumerable.Repeat(Hero(int.MaxValue), 100_000).ToList()));
    }

    /// <summary>
    /// The last two rows start from the same full price of 2000: the friend shop halves it to 1000,
    /// and the rate of 0.29 makes it 580.
    /// </summary>
    [Theory]
    [InlineData(ItemTier.One, 1, false, 1.0, 10)]
    [InlineData(ItemTier.One, 1, true, 1.0, 5)]
    [InlineData(ItemTier.Two, 2, false, 1.0, 60)]
    [InlineData(ItemTier.Five, 3, true, 1.0, 1000)]
    [InlineData(ItemTier.Five, 3, false, 0.29, 580)]
    public void An_item_costs_by_tier_and_level(ItemTier tier, int level, bool isInFriendShop, double rate, int price)
    {
        var item = new ItemData(1, ItemListCacher.Instance.ItemToTierMap[tier][0].Id);
        // The level is one more than the number of places that are not -1: level 1 sets none,
        // level 2 the first, level 3 the first two.
        item.Set(level > 1 ? 1 : -1, level > 2 ? 1 : -1, -1);

        Assert.Equal(price, ItemDataHelper.Instance.GetItemPrice(item, isInFriendShop, rate));
    }

    [Fact]
    public void An_item_is_worth_what_a_hero_makes_of_its_stats()
    {
        const int BoneMask = 1023; // hit points and defence: two stats, which a fighter likes

        var holder = ItemRecommendationHolder.Instance;

        Assert.Equal((17, 20), (holder.GetRecommendationPoint(Fighter, BoneMask, false), holder.GetRecommendationPoint(Fighter, BoneMask, true)));
        Assert.InRange(holder.GetAverageRecommendationPoint(Fighter), 1, 100);
    }

    [Fact]
    public void The_same_seed_draws_the_same_hero()
    {
        var heroes = PlayableCharacterListHolder.Instance;
        var random = new RandomGeneratorByFixedSeed(1);
        // Drawn from a second generator with the same seed, so that the first one is still unused
        // when the helper gets it.
        var index = new RandomGeneratorByFixedSeed(1).GetRandom(heroes.PlayableCharacters.Count);

        Assert.Same(heroes.PlayableCharacters[index], heroes.GetRandomPlayableCharacter(random));
        // Exactly one number may be used up: another would shift everything drawn from this
        // generator later.
        Assert.Equal(1, random.Index);
    }

    [Fact]
    public void Rewards_go_by_the_first_cut_line_that_is_not_passed()
    {
        using var log = LogCapture.Start();
        var rewards = TemplateContainer<TournamentRewardsTemplate>.Values;
        var holder = TournamentRewardHolder.Instance;

        Assert.Same(Box(TournamentRewardType.FinalRank, 2), holder.GetReward(TournamentRewardType.FinalRank, 2));
        // A value of 6 passes the smaller cut lines and stops at 10. Rank 4 is beyond the last
        // line, which is an ordinary case and logs nothing; a percentage of 101 cannot be, and is
        // logged.
        Assert.Same(Box(TournamentRewardType.FinalPercentage, 10), holder.GetReward(TournamentRewardType.FinalPercentage, 6));
        Assert.Null(holder.GetReward(TournamentRewardType.FinalRank, 4));
        Assert.Empty(log.Lines);
        Assert.Null(holder.GetReward(TournamentRewardType.FinalPercentage, 101));
        Assert.StartsWith("invalid reward value 101", Assert.Single(log.Lines).Line);

        BoxesTemplate Box(TournamentRewardType type, int cutLine) => rewards.Single(reward => reward.Category == type && reward.CutLine == cutLine).RewardBoxRef;
    }

    [Fact]
    public void A_defeat_does_not_cost_a_grade()
    {
        var helper = TrophyHelper.Instance;
        var trophies = TemplateContainer<TrophiesTemplate>.Values;
        // The points at which the first higher grade begins. Max is already outside its own row,
        // as the last assertion shows: the Max of row 0 belongs to row 1.
        var floor = trophies.Zip(trophies.Skip(1)).First(pair => pair.Second.Grade > pair.First.Grade).First.Max;

        // With a floor of 100, a loss of 10 takes 105 only down to 101. Exactly at 100 the loss
        // counts in full, and so it does at 150, which stays above the floor anyway.
        Assert.Equal(-4, helper.GetModifiedPointForRankFloor(floor + 5, -10));
        Assert.Equal(-10, helper.GetModifiedPointForRankFloor(floor, -10));
        Assert.Equal(-10, helper.GetModifiedPointForRankFloor(floor + 50, -10));
        Assert.Equal(0, helper.GetCurrentUpPoint(4000));
        Assert.Equal(trophies[^1].Winning, helper.GetCurrentUpPoint(3999));
        Assert.Same(trophies[1], helper.GetTrophiesTemplateAtPoint(trophies[0].Max));
    }

    [Fact]
    public void A_clan_leaves_a_level_when_it_has_its_experience()
    {
        var second = TemplateContainer<ClanTemplate>.Values[1];

        // Exp is the end of a row's own level: one point less is still level 2, and the exact
        // number is level 3. Beyond the last row the level stays 7.
        Assert.Equal(2, ClanLevelCalculator.Instance.GetClanLevel(second.Exp - 1));
        Assert.Equal(3, ClanLevelCalculator.Instance.GetClanLevel(second.Exp));
        Assert.Equal(7, ClanLevelCalculator.Instance.GetClanRestrictionByExp(int.MaxValue).Level);
    }

    private static CharacterUpgradedData Hero(int increasedExp) => new() { TemplateId = Fighter, IncreasedExp = increasedExp };
}
