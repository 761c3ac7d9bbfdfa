/*
 * Tests the shop, reward, trophy, ranking, clan and quest tables against constants and ids fixed
 * in the code, and against each other. Run goes through the four larger groups first and then
 * handles trades, account levels, clan levels and quests itself. A failed test only adds to the
 * shared Faults and nothing stops early, so one mistake can be reported by several tests.
 * References are followed without a test, so the tables must be loaded and ReferenceCheck must
 * have found nothing.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client;
using Vorn.LocalServer.Economy;

namespace Runner.Checks;

/// <summary>Shop, rewards and progress: what the screens look up by fixed names, and what must add up.</summary>
internal static class EconomyCheck
{
    /// <summary>
    /// CheckShops looks up each of these numeric ids; a row removed from Goods while its id stays
    /// here is reported.
    /// </summary>
    private static readonly int[] GoodsOfTheCode = [1013, 1026, 1027, 1028, 1079, 1080, 1081, 1082, 1083];

    private static readonly string[] BoxesOfTheCode =
        ["PveBox", "TournamentFirstBox", "TournamentDoneBox", "TournamentDailyWinBox", "TournamentDailyLoseBox"];

    /// <summary>
    /// CheckRewards adds "Skill" to each name: the reward ArcherSkill must exist and have Archer as
    /// its Character.
    /// </summary>
    private static readonly string[] HeroesOfSkillRewards =
    [
        "Archer", "Bard", "Berserker", "Captain", "Clown", "Dancer", "Fighter", "Knight",
        "Magician", "Paladin", "Priest", "Sorcerer", "Thief", "Valkyrie", "Warrior", "Witch",
    ];

    public static void Run(Faults faults)
    {
        CheckShops(faults);
        CheckRewards(faults);
        CheckRoads(faults);
        CheckRanks(faults);

        // Equal amounts fail as well, since the cost must be below the value.
        foreach (var trade in Records.Of<StageSpecialTradesTemplate>().Where(static trade => trade.Type == SpecialTradeType.GiveGoldToHeroImmediately))
            faults.Unless(trade.Cost < trade.Value, trade, "Cost", "a hero who fights alone must not lose by it");

        var levels = Records.Of<AccountLevelUpTemplate>();
        // Comparing whole sequences catches gaps, duplicates, wrong order and a wrong number of
        // rows at once: 1, 2, 4 and 2, 1, 3 both fail.
        faults.Unless(levels.Select(level => level.CurrentLevel).SequenceEqual(Enumerable.Range(1, Consts.MaxAccountLevel)), "AccountLevelUp", $"the levels 1 to {Consts.MaxAccountLevel} are needed in their order");
        // Four steps lead from level 1 to level 5, so their sum is the experience needed to get
        // there. A sum of 6 fails and 7 passes.
        faults.Unless(levels.Take(4).Sum(level => level.ToNextExp) > 6, "AccountLevelUp", "six new heroes must not reach level 5, where the lessons end");

        var clans = Records.Of<ClanTemplate>();
        // Zip pairs each level with the next one, and the experience must rise strictly: 0, 100,
        // 100 fails at the last pair.
        faults.Unless(clans.Select(clan => clan.Level).SequenceEqual(Enumerable.Range(1, Consts.ClanMaxLevel)) && clans.Zip(clans.Skip(1)).All(pair => pair.First.Exp < pair.Second.Exp), "Clan", $"the levels 1 to {Consts.ClanMaxLevel} are needed with rising experience");

        var quests = Records.Of<AchievementsTemplate>();
        // Kinds of mission are counted, not rows, so three quests of the same kind count as one.
        faults.Unless(quests.Where(quest => quest.Type == DailyAchievementType.Quest).Select(quest => quest.Mission.Type).Distinct().Count() >= 3, "Achievements", "three different quests are needed for a day");
        faults.Unless(quests.Any(quest => quest.Type == DailyAchievementType.FreeItems), "Achievements", "a free gift is needed");
        foreach (var quest in quests)
        {
            faults.Unless(quest.Reward.Count > 0, quest, "Reward", "nobody works for nothing");
            // The two comparisons must agree, so both a gift with a real mission and a quest with
            // a free one are reported.
            faults.Unless(quest.Type == DailyAchievementType.FreeItems == (quest.Mission.Type == PeriodicQuestType.Free), quest, "Mission", "gifts ask for nothing, and quests for something");
        }
    }

    private static void CheckShops(Faults faults)
    {
        foreach (var good in Records.Of<GoodsTemplate>())
        {
            // The inequality of two tests works as an exclusive or: both filled fails just as both
            // empty does.
            faults.Unless(good.Reward.Length > 0 != good.RewardBox.Length > 0, good, "Reward", "either a reward or a box is needed");
            faults.Unless(good.Category == GoodsCategoryType.DailyGoods ? good.Asset.Type == PayAssetType.Gold : good.Asset.Type == PayAssetType.Cash, good, "Asset.Type", "the offers of the day cost gold, everything else gems");
            faults.Unless(good.Asset.Value > 0 || good.Category is GoodsCategoryType.DailyGoods or GoodsCategoryType.CashGoods, good, "Asset.Value", "only gifts of the day and films are free");
            // The limit is the number of stage rows, not a stage id.
            faults.Unless(good.OpenStage <= Records.Of<StagesTemplate>().Count, good, "OpenStage", "there are not so many stages");
            // Applies to skin goods alone. Their id must be found in Skins, because no other
            // column names the skin here.
            faults.Unless(good.Category != GoodsCategoryType.SkinGoods || !Records.Find<SkinsTemplate>(good.StringId).IsInvalid(), good, "StringId", "a skin is sold under its own name");
        }

        // The amount is a constant in the code, so the table has to follow it. Change both
        // together.
        faults.Unless(Records.Find<GoodsTemplate>(FreeCash.TemplateId).RewardConditionalRef.ValueMin == Consts.AdvertisementReward, "Goods", $"a film gives {Consts.AdvertisementReward} gems, whatever {FreeCash.TemplateId} says");
        foreach (var id in GoodsOfTheCode)
            faults.Unless(!Records.Find<GoodsTemplate>(id).IsInvalid(), "Goods", $"the screens ask for {id}");

        foreach (var good in Records.Of<ClanGoodsTemplate>())
        {
            // Gold is exempt; for the other categories the id of the good doubles as the id of a
            // box.
            faults.Unless(good.Category == ClanGoodsCategoryType.Gold || !Records.Find<BoxesTemplate>(good.StringId).IsInvalid(), good, "StringId", "its information button opens the box of this name, which is missing");
            faults.Unless(good.NeedClanLevel <= Consts.ClanMaxLevel, good, "NeedClanLevel", $"clans reach level {Consts.ClanMaxLevel}");
            faults.Unless(good.Type == ClanGoodsType.Always || good.PurchasableCount > 0, good, "PurchasableCount", "nobody could buy it");
        }

        // Max is the end marker and is not tested itself. A category added before it is asked for
        // here without further change.
        for (var category = ClanGoodsCategoryType.Gold; category < ClanGoodsCategoryType.Max; category++)
            faults.Unless(Records.Of<ClanGoodsTemplate>().Any(good => good.Category == category), "ClanGoods", $"{category} is empty");
    }

    private static void CheckRewards(Faults faults)
    {
        foreach (var box in Records.Of<BoxesTemplate>())
        {
            // Rewards with the full probability are set apart, and only the rest share the draw. A
            // quarter and three quarters of Certain pass, with or without certain rewards beside
            // them; a quarter alone fails.
            var chances = box.Rewards.Where(reward => reward.Prob != BoxesTemplate.Certain).ToList();
            faults.Unless(chances.Count == 0 || chances.Sum(reward => reward.Prob) == BoxesTemplate.Certain, box, "Rewards", $"the chances beside what is certain must make {BoxesTemplate.Certain}");
            // Needed beside the sum, because a box without rewards has no chances either and
            // passes the test above.
            faults.Unless(box.Rewards.Count > 0, box, "Rewards", "the box is empty");
        }

        foreach (var box in BoxesOfTheCode)
            faults.Unless(!Records.Find<BoxesTemplate>(box).IsInvalid(), "Boxes", $"the screens ask for {box}");

        foreach (var reward in Records.Of<RewardsTemplate>())
        {
            faults.Unless(reward.ValueMin <= reward.ValueMax, reward, "ValueMin", "is above ValueMax");
            faults.Unless(reward.CharacterTier is >= 0 and <= 3 && reward.SkinTier is >= 0 and <= 3, reward, "CharacterTier", "tiers go from 0 to 3");
            var isForOne = reward.RewardType is RewardType.CharacterExp or RewardType.CharacterSkill or RewardType.CharacterSkillSpecific;
            faults.Unless(!isForOne || !reward.CharacterConditionalRef.IsInvalid(), reward, "Character", "whose?");

            // Whoever has all the skills and skins of a kind gets something else.
            var kind = reward.RewardType.ToString();
            // The test goes by the name of the enum value, so renaming a kind or adding one with
            // Skill or Skin in its name changes what is asked of SpareRewards.
            var canRunOut = kind.Contains("Skill") || kind.Contains("Skin");
            // A named hero's own tier wins over the tier in the row. A reward for a hero of tier 2
            // needs a spare of tier 2, even if CharacterTier says 0.
            var tier = reward.CharacterConditionalRef.IsInvalid() ? reward.CharacterTier : reward.CharacterConditionalRef.Tier;
            faults.Unless(!canRunOut || Records.Of<SpareRewardsTemplate>().Any(spare => spare.RewardType == reward.RewardType && spare.Tier == tier), reward, "RewardType", $"SpareRewards has nothing of tier {tier} instead");
        }

        // The array starts at 0 and the months in the message at 1.
        for (var month = 0; month < Calendar.Rewards.Length; month++)
            faults.Unless(!Records.Find<RewardsTemplate>(Calendar.Rewards[month]).IsInvalid(), "Rewards", $"the event of month {month + 1} gives {Calendar.Rewards[month]}");

        foreach (var hero in HeroesOfSkillRewards)
            faults.Unless(Records.Find<RewardsTemplate>(hero + "Skill").Character == hero, "Rewards", $"{hero}Skill must give a skill of this hero");
    }

    private static void CheckRoads(Faults faults)
    {
        var arena = Records.Of<TrophiesTemplate>();
        // With a maximum of 500 the expected ends are 100, 200, 300, 400 and 500.
        faults.Unless(arena.Select(step => step.Max).SequenceEqual(Enumerable.Range(1, Consts.MaxTrophyPoint / 100).Select(step => 100 * step)), "Trophies", $"the steps must end at 100, 200 and so on to {Consts.MaxTrophyPoint}");
        // The list pattern also fails on an empty table, where an index would throw.
        faults.Unless(arena is [{ Grade: TrophyGrade.Wood }, ..], "Trophies", "the road begins with wood");
        CheckRoad(arena, faults);

        CheckRoundRoad<TrophiesOfPveTemplate>(11, faults);
        CheckRoundRoad<TrophiesOfPveScarecrowTemplate>(1, faults);
        CheckRoundRoad<TrophiesOfPveDragonTemplate>(1, faults);
        CheckRoundRoad<TrophiesOfPveGolemTemplate>(1, faults);
    }

    /// <summary>
    /// Every road of this kind has 40 steps, one for each round: from 11 they run to 50, from 1 to
    /// 40. The table name comes from InvalidData, so it is known even when the road has no rows.
    /// </summary>
    private static void CheckRoundRoad<T>(int firstRound, Faults faults) where T : RoundTrophyRoadTemplate, new()
    {
        var road = Records.Of<T>();
        faults.Unless(road.Select(step => step.Round).SequenceEqual(Enumerable.Range(firstRound, 40)), TemplateContainer<T>.InvalidData.TableName, $"the steps must be rounds {firstRound} to {firstRound + 39}");
        CheckRoad(road, faults);
    }

    /// <summary>
    /// AssetCheck joins Reward and Box into one picture name and relies on exactly one of them
    /// being filled.
    /// </summary>
    private static void CheckRoad(IEnumerable<TrophyRoadTemplate> road, Faults faults)
    {
        foreach (var step in road)
        {
            faults.Unless(step.NormalRewards.Reward.Length > 0 != step.NormalRewards.Box.Length > 0, step, "NormalRewards", "either a reward or a box is needed");
            faults.Unless(step.PremiumRewards.Reward.Length > 0 != step.PremiumRewards.Box.Length > 0, step, "PremiumRewards", "either a reward or a box is needed");
        }
    }

    private static void CheckRanks(Faults faults)
    {
        for (var type = TournamentRewardType.FirstParticipate; type < TournamentRewardType.Max; type++)
            faults.Unless(Records.Of<TournamentRewardsTemplate>().Any(reward => reward.Category == type), "TournamentRewards", $"{type} is missing");
        // A cut line of 100 percent takes in everyone whom the rows before it left out.
        faults.Unless(Records.Of<TournamentRewardsTemplate>().Any(reward => reward is { Category: TournamentRewardType.FinalPercentage, CutLine: 100 }), "TournamentRewards", "nobody may fall below the last percentage");
        faults.Unless(Records.Of<SoloArenaRewardsTemplate>().Any(reward => reward is { Category: SoloArenaRewardType.FinalPercentage, CutLine: 100 }), "SoloArenaRewards", "nobody may fall below the last percentage");
        // Rows without a cut line are left out, because several zeros in one category would break
        // the strict rise. The solo arena rows below are all tested.
        CheckCutLines(Records.Of<TournamentRewardsTemplate>().Where(reward => reward.CutLine > 0).Select(reward => ((TemplateBase)reward, (int)reward.Category, reward.CutLine)), faults);
        CheckCutLines(Records.Of<SoloArenaRewardsTemplate>().Select(reward => ((TemplateBase)reward, (int)reward.Category, reward.CutLine)), faults);
        CheckBands(Records.Of<ClanDungoenClanRewardTemplate>(), faults);
        CheckBands(Records.Of<ClanDungoenPersonalRewardTemplate>(), faults);
    }

    /// <summary>
    /// Categories come as int so that two different enums can share this method. Grouping keeps the
    /// table order, so within a category 1, 10, 100 passes, while a second 10 after a 10 is
    /// reported on the later row.
    /// </summary>
    private static void CheckCutLines(IEnumerable<(TemplateBase Reward, int Category, int CutLine)> rewards, Faults faults)
    {
        foreach (var category in rewards.GroupBy(reward => reward.Category))
        {
            foreach (var (above, reward) in category.Zip(category.Skip(1)))
                faults.Unless(above.CutLine < reward.CutLine, reward.Reward, "CutLine", "the best come first");
        }
    }

    /// <summary>
    /// Bands must start at rank 1 and follow each other without gap or overlap, as 1 to 1, 2 to 10,
    /// 11 to 50 do. After a wrong start the count goes on from that band's end, so one gap gives
    /// one fault.
    /// </summary>
    private static void CheckBands(IEnumerable<ClanDungeonRankRewardTemplate> bands, Faults faults)
    {
        var next = 1;
        foreach (var band in bands)
        {
            faults.Unless(band.RankStart == next, band, "RankStart", $"rank {next} comes next");
            next = band.RankEnd + 1;
        }
    }
}
