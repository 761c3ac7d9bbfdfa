/*
 * Checks that maps, items, rounds, stages, enemies, trades and the clan dungeon hold what the
 * battles rely on. Run calls one method per subject, and each reports into the shared Faults
 * through Unless, whose condition states what must be true. The small helpers for id order, team
 * battles and tier chances are shared by several tables. Much rests on ids that start at FirstId
 * without gaps, because a record's place in its table is worked out as its id less FirstId.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using GameContents.Battle.Items;
using Protocol.GameWebAndClient;
using Vorn.Client;
using Vorn.LocalServer.Clans;

namespace Runner.Checks;

/// <summary>Maps, items, rounds and stages: what the games take for granted when they build their battles.</summary>
internal static class RoundCheck
{
    /// <summary>
    /// Round and stage ids count up from here, so id 1002 is the record at position 2.
    /// </summary>
    private const int FirstId = 1000;
    private const int PiecesOfLargestSet = 6;

    // The campaign shows these as the enemies of ordinary rounds.
    private static readonly string[] PicturedMonsters = ["Goblin", "Orc_hammer", "Bugbear_blunt", "Slime", "Skeleton_archer", "Imp", "Dragon", "Golem"];

    public static void Run(Faults faults)
    {
        CheckMaps(faults);
        CheckItems(faults);
        CheckRounds(faults);
        CheckOrder<StagesTemplate>(1, faults);
        foreach (var stage in Records.Of<StagesTemplate>())
            CheckStage(stage, faults);
        foreach (var enemies in Records.Of<StagesEnemiesTemplate>())
            CheckEnemies(enemies, faults);
        foreach (var trade in Records.Of<StageSpecialTradesTemplate>())
            CheckTrade(trade, faults);
        CheckLessons(faults);
        CheckClanDungeon(faults);
    }

    private static void CheckMaps(Faults faults)
    {
        // The cells are 0 to 4, hence MaxX 5 with the enemy starting at 4.
        foreach (var map in Records.Of<MapsTemplate>())
            faults.Unless(map is { MaxX: 5, AllyPos.InitialX: 0, EnemyPos.InitialX: 4 }, map, "MaxX", "units move on five cells and start at the ends");
        faults.Unless(!Records.Find<MapsTemplate>(1003).IsInvalid(), "Maps", "the clan dungeon needs map 1003");
    }

    private static void CheckItems(Faults faults)
    {
        var items = Records.Of<ItemsTemplate>();
        // Max is the end marker of the enum and is excluded, here as in the loops below.
        for (var tier = ItemTier.One; tier < ItemTier.Max; tier++)
            faults.Unless(items.Any(item => item.Tier == tier), "Items", $"tier {tier} is empty");
        // Each record is a different item, so counting records is enough to know that the largest
        // set can be filled without repeats.
        for (var race = RaceType.Human; race < RaceType.Max; race++)
            faults.Unless(items.Count(item => item.Race == race) >= PiecesOfLargestSet, "Items", $"a {race} set needs six different items");
        for (var material = MaterialType.Glass; material < MaterialType.Max; material++)
            faults.Unless(items.Count(item => item.Material == material) >= PiecesOfLargestSet, "Items", $"a {material} set needs six different items");
    }

    private static void CheckRounds(Faults faults)
    {
        CheckOrder<RoundsTemplate>(9, faults);
        foreach (var round in Records.Of<RoundsTemplate>())
        {
            // Positions count from 0: id 1002 must be the duel and 1006 or higher a team fight,
            // while 1000, 1001 and 1003 to 1005 may be neither.
            var isFit = (round.Id - FirstId) switch
            {
                2 => round.BattleType == BattleType.Battle1vs1,
                >= 6 => round.BattleType == BattleType.Battle3vs3,
                _ => round.BattleType is not (BattleType.Battle1vs1 or BattleType.Battle3vs3),
            };
            faults.Unless(isFit, round, "BattleType", "round 2 is a duel, 6 to 8 are fights of the teams, the others are against monsters");
        }

        CheckTeamRounds<PveRoundsTemplate>(9, faults);
        CheckTeamRounds<PveScarecrowRoundsTemplate>(1, faults);
        CheckTeamRounds<PveDragonRoundsTemplate>(1, faults);
        CheckTeamRounds<PveGolemRoundsTemplate>(1, faults);
        // The longest stage sets how many story rounds must exist. Max throws on an empty
        // sequence, so at least one stage is needed to get past this line.
        CheckTeamRounds<StoryRoundsTemplate>(Records.Of<StagesTemplate>().Max(stage => stage.Enemy.Count), faults);

        foreach (var round in Records.Of<PveRoundsTemplate>())
        {
            // A PvE round carries two sets of chances, one for each overload, and each must make
            // 100 by itself. The round is passed twice, as the record to blame and as the source
            // of the chances.
            CheckOdds(round, round, faults);
            CheckOdds(round, round, "DropTier1Prob", faults);
            // A boss of level 0 counts as no boss, and then Values must hold somebody.
            faults.Unless(round.Boss.Level > 0 || round.Values().Count > 0, round, "Enemy", "nobody fights here");
        }

        foreach (var round in Records.Of<StoryRoundsTemplate>())
            CheckOdds(round, round, faults);
        foreach (var round in Records.Of<ClanDungeonRoundProbTemplate>())
            CheckOdds(round, round, faults);
    }

    private static void CheckOrder<T>(int atLeast, Faults faults) where T : TemplateBase, new()
    {
        var ids = Records.Of<T>().Select(round => round.Id).ToList();
        // The order in the table counts as well: 1000, 1002, 1001 fails just like 1000, 1002. The
        // table name comes from InvalidData, so it is known even when the table has no records.
        faults.Unless(ids.Count >= atLeast && ids.SequenceEqual(Enumerable.Range(FirstId, ids.Count)), TemplateContainer<T>.InvalidData.TableName, $"the ids must run from {FirstId} without a gap, for {atLeast} rounds or more");
    }

    private static void CheckTeamRounds<T>(int atLeast, Faults faults) where T : RoundTemplate, new()
    {
        CheckOrder<T>(atLeast, faults);
        foreach (var round in Records.Of<T>())
            CheckIsTeamBattle(round, round.BattleType, faults);
    }

    private static void CheckIsTeamBattle(TemplateBase record, BattleType type, Faults faults) =>
        faults.Unless(type is BattleType.Battle3vs3M or BattleType.Battle3vs2M or BattleType.Battle3vs1M, record, "BattleType", "only a whole team can fight here");

    private static void CheckOdds(TemplateBase record, IItemTierProbs odds, Faults faults) =>
        faults.Unless(odds.Tier1Prob + odds.Tier2Prob + odds.Tier3Prob + odds.Tier4Prob + odds.Tier5Prob == 100, record, "Tier1Prob", "the five chances must make 100");

    /// <summary>
    /// Takes the column as an argument because these chances stand in different places: in the
    /// round itself and in each boss of a stage's enemies.
    /// </summary>
    private static void CheckOdds(TemplateBase record, IItemDropTierProbs odds, string column, Faults faults) =>
        faults.Unless(odds.DropTier1Prob + odds.DropTier2Prob + odds.DropTier3Prob + odds.DropTier4Prob + odds.DropTier5Prob == 100, record, column, "the five chances must make 100");

    private static void CheckStage(StagesTemplate stage, Faults faults)
    {
        // The division cuts to whole chapters: if a chapter had 10 stages, ids 1000 to 1009 would
        // need Stage 1, and 1010 would need 2.
        faults.Unless(stage.Stage == 1 + (stage.Id - FirstId) / StoryControl.StageInChapter, stage, "Stage", $"a chapter has {StoryControl.StageInChapter} stages");
        faults.Unless(!Records.Find<StringsTemplate>(stage.StringId).IsInvalid(), stage, "StringId", "its name is missing in Strings");
        faults.Unless(stage.StarCondition.Count == 3, stage, "StarCondition", "three missions are needed");
        foreach (var mission in stage.StarCondition)
            CheckMission(stage, mission, faults);

        // The most that a player can reach for this kind of condition. Kinds without a known limit
        // get int.MaxValue, so the comparison below always holds for them.
        var highest = stage.EnterCondition.Type switch
        {
            StageEnterCondition.HeroOverStar or StageEnterCondition.CurrentHeroOverStar => Consts.CharacterLimitGrade,
            StageEnterCondition.ArenaPointOver => Consts.MaxTrophyPoint,
            _ => int.MaxValue,
        };
        faults.Unless(stage.EnterCondition.Value <= highest, stage, "EnterCondition", $"nobody gets beyond {highest}, and the campaign would end here");
        // Reads as "if the condition is HeroOverStar, its character must be playable"; other
        // conditions pass at once.
        faults.Unless(stage.EnterCondition.Type != StageEnterCondition.HeroOverStar || stage.EnterCondition.CharacterConditionalRef.IsPlayableCharacter, stage, "EnterCondition", "whose grade?");
        faults.Unless(stage.HeroCount is 1 or 3, stage, "HeroCount", "must be 1 or 3");
        faults.Unless(stage.Enemy.Count is (>= 1 and <= 9) or 15, stage, "Enemy", "the map shows one to nine rounds, or fifteen");

        // The first hero stands at the place of the player's choice, or the stage has none of them.
        string[] firstHeroes = ["Fighter", "Magician", "Archer"];
        // A list with only the Magician fails both halves: it is not the full three, yet it shares
        // a name with them.
        faults.Unless(stage.Hero.SequenceEqual(firstHeroes) || !stage.Hero.Intersect(firstHeroes).Any(), stage, "Hero", "either exactly the three first heroes in their order, or none of them");

        for (var round = 0; round < stage.EnemyConditionalRef.Count; round++)
        {
            // A round without enemies has no leader to judge and is skipped; CheckEnemies reports
            // an empty Boss list.
            var leader = stage.EnemyConditionalRef[round].Boss.FirstOrDefault()?.CharacterConditionalRef;
            if (leader is null)
                continue;

            var isLast = round == stage.Enemy.Count - 1;
            // Rounds count from 0 here: in a stage of seven, rounds 2, 5 and 6 show a boss, the
            // last because it is the end.
            var showsBoss = round % 3 == 2 || isLast;
            var column = $"Enemy[{round}]";
            // Holds both ways: a boss round needs a playable hero in front, and any other round
            // must not have one there.
            faults.Unless(leader.IsPlayableCharacter == showsBoss, stage, column, showsBoss ? "the map shows a boss here: the first enemy must be a hero" : "only every third round and the last have a boss");
            faults.Unless(showsBoss || PicturedMonsters.Contains(leader.SkeletonName), stage, column, $"the map has no picture for {leader.SkeletonName}");
            // Offers are needed only after boss rounds that have another round behind them. The
            // trades count rounds from 1, so round 2 here looks for trades with Round 3.
            faults.Unless(!showsBoss || isLast || Records.Of<StageSpecialTradesTemplate>().Count(trade => trade.Round == round + 1) >= 3, stage, column, $"StageSpecialTrades needs an offer for each of three heroes in round {round + 1}");
        }
    }

    private static void CheckMission(StagesTemplate stage, StagesTemplate.CStarCondition mission, Faults faults)
    {
        const string Column = "StarCondition";
        // The middle != joins two truth values and so means "exactly one": a mission with both a
        // reward and a box fails, as does one with neither.
        faults.Unless(mission.Reward.Length > 0 != mission.RewardBox.Length > 0, stage, Column, "either a reward or a box is needed");
        switch (mission.Type)
        {
            case StarCondition.MadeSet:
                // GetSets is asked with the stage's position, so stage 1004 passes 4. The sets it
                // returns are those that the mission may ask for.
                var (races, materials) = Consts.GetSets(0, stage.Id - FirstId);
                // Max in Race or Material means that this one is not used. Without a race the
                // material must be an open one; with a race the material must be Max, so a mission
                // cannot ask for both.
                faults.Unless(mission.Race == RaceType.Max ? materials.Contains(mission.Material) : mission.Material == MaterialType.Max && races.Contains(mission.Race),
                    stage, Column, "one set is needed, which is open to whoever comes here first");
                // The level table of whichever kind is used. If neither is, the list is empty and
                // the check below fails for any value.
                var steps = mission.Race < RaceType.Max ? ItemInfoForBattle.RaceSetLevelChecker[(int)mission.Race]
                    : mission.Material < MaterialType.Max ? ItemInfoForBattle.MaterialSetLevelChecker[(int)mission.Material] : [];
                faults.Unless(steps.Any(step => step.Level == mission.Value), stage, Column, $"the set has no level {mission.Value}");
                break;

            case StarCondition.UsedSpecificSkill:
                faults.Unless(mission.CharacterConditionalRef.Skills.Contains(mission.SkillConditionalRef), stage, Column, $"{mission.Character} does not learn {mission.Skill}");
                break;

            case StarCondition.UsedHero:
                // A stage for one hero has no place for a companion, so this mission fits only
                // where more heroes fight.
                faults.Unless(mission.CharacterConditionalRef.IsPlayableCharacter && stage.HeroCount > 1, stage, Column, "a hero is needed whom players can bring along");
                break;
        }
    }

    private static void CheckEnemies(StagesEnemiesTemplate enemies, Faults faults)
    {
        faults.Unless(enemies.Boss.Count is >= 1 and <= 3, enemies, "Boss", "one to three enemies are needed");
        for (var i = 0; i < enemies.Boss.Count; i++)
        {
            var boss = enemies.Boss[i];
            var column = $"Boss[{i}]";
            CheckOdds(enemies, boss.DropTierProb, $"{column}.DropTierProb", faults);
            // Equal bounds are allowed and give a fixed amount.
            faults.Unless(boss.MinDropGold <= boss.MaxDropGold, enemies, $"{column}.MinDropGold", "is above MaxDropGold");
            faults.Unless(boss.DropTierProb.DropLevelMin <= boss.DropTierProb.DropLevelMax, enemies, $"{column}.DropTierProb", "DropLevelMin is above DropLevelMax");
            // The skills that the enemy's character has, by StringId, which is the form in which
            // the enemy record names its skills.
            var own = boss.CharacterConditionalRef.Skills.Select(skill => skill.StringId).ToHashSet();
            foreach (var skill in boss.Skill.Where(skill => !own.Contains(skill.Name)))
                faults.Add(enemies, $"{column}.Skill", $"{boss.Character} has no {skill.Name}");
            // Exactly one: no basic attack is as much a fault as two.
            faults.Unless(boss.Skill.Count(skill => Records.Find<SkillsTemplate>(skill.Name).SkillCategory == SkillCategoryType.BaseAttack) == 1, enemies, $"{column}.Skill", "one basic attack is needed");
            // All is true for an empty list, so the count is what catches an enemy without skills.
            faults.Unless(boss.Skill.Count is >= 1 and <= Consts.MaxSkillCount && boss.Skill.All(skill => skill.Level is >= 1 and <= 3), enemies, $"{column}.Skill", $"one to {Consts.MaxSkillCount} skills of level 1 to 3 are needed");
            faults.Unless(boss.Item.Count <= Consts.MaxItemSlot, enemies, $"{column}.Item", $"nobody carries more than {Consts.MaxItemSlot} items");
            // Only playable heroes are held to the range; a monster passes with any ExternalLevel.
            faults.Unless(!boss.CharacterConditionalRef.IsPlayableCharacter || boss.ExternalLevel is >= 1 and <= Consts.MaxExternalLevel, enemies, $"{column}.ExternalLevel", $"must be 1 to {Consts.MaxExternalLevel}");
            faults.Unless(boss.AccountLevel is >= 1 and <= Consts.MaxAccountLevel, enemies, $"{column}.AccountLevel", $"must be 1 to {Consts.MaxAccountLevel}");
            foreach (var item in boss.Item)
            {
                ItemsTemplate[] parts = [item.Tid1ConditionalRef, item.Tid2ConditionalRef, item.Tid3ConditionalRef, item.Tid4ConditionalRef];
                // Unused places give invalid records and are dropped first. The count must be
                // exactly 1, so an item without a single valid part fails too, with a count of 0.
                faults.Unless(parts.Where(part => !part.IsInvalid()).Select(part => part.Tier).Distinct().Count() == 1, enemies, $"{column}.Item", "the parts of an item have one tier");
                // Keeps the places filled in order, with no gap before the fourth.
                faults.Unless(item.Tid4.Length == 0 || item.Tid3.Length > 0, enemies, $"{column}.Item", "a fourth part needs a third");
            }
        }
    }

    // Prices and gains are cut to whole numbers: 15 percent more than 100 would be 114.
    private static void CheckTrade(StageSpecialTradesTemplate trade, Faults faults)
    {
        // What is left or gained, in percent of the normal amount: a discount of 20 gives 80,
        // additional gold of 50 gives 150. Other types leave 100, which passes both checks.
        var percent = trade.Type switch
        {
            SpecialTradeType.ThreeRoundDiscount => 100 - trade.Value,
            SpecialTradeType.ThreeRoundAdditionalGold or SpecialTradeType.ThreeRoundExpIncrease => 100 + trade.Value,
            _ => 100,
        };
        faults.Unless(percent > 0, trade, "Value", "nothing would be left to pay");
        // The cast drops the fraction, so a product that lands just below the whole number loses
        // one. 150 / 100.0 is exact as a double and passes; 115 / 100.0 is not, and fails.
        faults.Unless((int)(100 * (percent / 100.0)) == percent, trade, "Value", "a hundred would become one less than it says");
    }

    // A script leads through the first stages and waits for exact events: a level-up after the first kills, a set of
    // two cheap items.
    private static void CheckLessons(Faults faults)
    {
        var first = Records.Find<StagesTemplate>(FirstId);
        // The pattern needs at least two rounds; a shorter first stage skips the check of
        // experience.
        if (first.EnemyConditionalRef is [var round0, var round1, ..])
        {
            var exp0 = round0.Boss.FirstOrDefault()?.Exp ?? 0;
            var exp1 = round1.Boss.FirstOrDefault()?.Exp ?? 0;
            // The second threshold is held against the sum of both kills, as experience adds up:
            // with thresholds of 10 and 25, kills worth 10 and 15 would just do. Round 0 must have
            // a single enemy, so that its first entry is all there is to gain.
            faults.Unless(round0.Boss.Count == 1 && exp0 >= Consts.ExpPerLevel[0] && exp0 + exp1 >= Consts.ExpPerLevel[1], first, "Enemy", $"the first kills of rounds 0 and 1 must raise the hero's level ({Consts.ExpPerLevel[0]}, then {Consts.ExpPerLevel[1]} experience)");
        }

        foreach (var id in new[] { 1001, 1002, 1023 })
            faults.Unless(Records.Find<ItemsTemplate>(id).Race == RaceType.Undead, Records.Find<ItemsTemplate>(id), "Race", "the first lesson makes an Undead set of this item");
        // This list differs from the one above: 1000 is bound by its tier only and 1023 by its
        // race only, while 1001 and 1002 must meet both.
        foreach (var id in new[] { 1000, 1001, 1002 })
            faults.Unless(Records.Find<ItemsTemplate>(id).Tier == ItemTier.One, Records.Find<ItemsTemplate>(id), "Tier", "the lessons give just enough gold for an item of tier one");
    }

    private static void CheckClanDungeon(Faults faults)
    {
        // The floor number is itself the id of the record, and the last floor is included.
        for (var floor = ClanDungeon.FirstFloor; floor <= ClanDungeon.LastFloor; floor++)
            faults.Unless(!Records.Find<ClanDungeonStageTemplate>(floor).IsInvalid(), "ClanDungeonStage", $"clans come to floor {floor}");
        foreach (var floor in Records.Of<ClanDungeonStageTemplate>())
        {
            CheckIsTeamBattle(floor, floor.BattleType, faults);
            // The chances belong to the round's position and are shared by all floors: a floor
            // with five rounds needs the records 1000 to 1004.
            for (var round = 0; round < floor.Round.Count; round++)
                faults.Unless(!Records.Find<ClanDungeonRoundProbTemplate>(FirstId + round).IsInvalid(), floor, $"Round[{round}]", $"ClanDungeonRoundProb lacks {FirstId + round}");
        }

        // Asked for on its own, so the demand holds whatever range of floors the loop above
        // covers.
        faults.Unless(!Records.Find<ClanDungeonStageTemplate>(1025).IsInvalid(), "ClanDungeonStage", "practice needs floor 1025");
    }
}
