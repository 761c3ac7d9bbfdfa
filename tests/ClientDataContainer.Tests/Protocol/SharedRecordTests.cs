/*
 * Tests the rules that the protocol's records and constants work out themselves: glory points,
 * opened item sets, skill slots, item containers, copies and sums of rewards. The records are
 * built by hand in each test. The class shares its collection with ResourceCalculatorTests, so the
 * two never run at the same time and the clock set there is not seen here.
 */
using Protocol.GameWebAndClient;

namespace ClientDataContainer.Tests.Protocol;

[Collection(nameof(ResourceCalculator.Clock))] // the process has only one
public sealed class SharedRecordTests
{
    /// <summary>
    /// The rows stand on both sides of a step in the difference, winner minus loser: 46 gives 11
    /// points and 45 gives 10; -45 gives 2 and -46 gives 1.
    /// </summary>
    [Theory]
    [InlineData(100, 54, 11)]
    [InlineData(100, 55, 10)]
    [InlineData(0, 45, 2)]
    [InlineData(0, 46, 1)]
    public void A_win_over_a_weaker_player_is_worth_more(int winner, int loser, int points) =>
        Assert.Equal(points, Consts.GetGloryPoints(winner, loser));

    [Theory]
    [InlineData(0, 0, 1, 0)]
    [InlineData(140, 0, 8, 0)]
    [InlineData(159, 0, 8, 0)]
    [InlineData(0, 9, 8, 2)]
    [InlineData(4000, 0, 8, 8)]
    public void Item_sets_open_with_the_further_of_trophies_and_story(int trophies, int story, int races, int materials)
    {
        var sets = Consts.GetSets(trophies, story);

        // Sets open in the order of the fixed lists, so a count says which: story 9 without
        // trophies opens the first eight races and the first two materials.
        Assert.Equal(Consts.AcquirableRaces[..races], sets.Races);
        Assert.Equal(Consts.AcquirableMaterials[..materials], sets.Materials);
    }

    /// <summary>
    /// A -1 is a free place. Three skills get two of them, five get one, and of eight skills only
    /// the first six find a place.
    /// </summary>
    [Theory]
    [InlineData(0, "-1,-1,-1")]
    [InlineData(3, "1,2,3,-1,-1")]
    [InlineData(5, "1,2,3,4,5,-1")]
    [InlineData(8, "1,2,3,4,5,6")]
    public void An_alignment_keeps_room_for_skills_to_come(int equipped, string alignment)
    {
        // Before each equipped skill comes one that is not, with an id over 100, which must not
        // show up in the alignment.
        var skills = Enumerable.Range(1, equipped).SelectMany(id => new[] { new CharacterSkill(100 + id, false), new CharacterSkill(id, true) }).ToList();

        Assert.Equal(alignment, string.Join(",", new SkillAlignmentInfo(7, skills).SkillTemplateIds));
    }

    [Fact]
    public void A_hero_enters_the_battle_with_its_equipped_skills_in_slot_order()
    {
        // The alignment gives the order, and its -1 and the unequipped 44 are skipped. Of two
        // skins marked as equipped, the first counts.
        var owned = new CharacterUpgradedData(
            7, 0, 120, [new(30, true), new(12, true), new(44, false)], new SkillAlignmentInfo(7, [12, -1, 44, 30]), [new(1, false), new(2, true), new(3, true)]);

        var hero = new CharacterData(owned);
        Assert.Equal([12, 30], hero.Skills.Select(skill => skill.TemplateId));
        Assert.Equal((7, 120, 2), (hero.TemplateId, hero.IncreasedExp, hero.EquippedSkin));

        // An alignment made for another hero is not used, even though two skills are equipped.
        owned.SkillAlignmentInfo.CharacterTemplateId = 5;
        Assert.Empty(new CharacterData(owned).Skills);
    }

    [Theory]
    [InlineData(0, true, "9,1,2,3")]
    [InlineData(3, true, "1,2,3,9")]
    [InlineData(4, false, "1,2,3")]
    [InlineData(-1, false, "1,2,3")]
    public void An_item_is_inserted_only_where_there_is_a_slot(int index, bool inserted, string ids)
    {
        // Three items in four slots: index 3 appends, index 4 would leave a gap. A successful
        // insertion fills the container, so the second attempt succeeds only where the first was
        // refused.
        var container = new ItemContainer([new(1, 0), new(2, 0), new(3, 0)], 4);

        Assert.Equal(inserted, container.TryAddAtIndex(new ItemData(9, 0), index));
        Assert.Equal(ids, string.Join(",", container.GetValues().Select(item => item.Id)));
        Assert.Equal(!inserted, container.TryAddAtIndex(new ItemData(10, 0), 0)); // the slot is taken now
    }

    [Fact]
    public void A_trial_copy_of_items_has_neither_ids_nor_gold_nor_wish_and_a_deep_copy_only_lacks_the_wish()
    {
        var info = new ItemInfo(30, [new(10, 1)], [new(11, 2)]);
        info.ItemDatasInShop.TryAdd(new ItemData(12, 3), false);
        info.SetDesiredItemData(1044);

        var trial = info.Copy();
        var copy = info.DeepCopy();

        Assert.Equal((-1, 2, 0, 0, -1), (trial.ItemDatas.GetFirstElement().Id, trial.ItemDatas.GetFirstElement().TID, trial.Gold, trial.ItemDatasInShop.Count(), trial.DesiredItemData.TID));
        Assert.Equal((11, 30, 1, -1), (copy.ItemDatas.GetFirstElement().Id, copy.Gold, copy.ItemDatasInShop.Count(), copy.DesiredItemData.TID));
        // Id and TID are equal, yet the item is not found: the copy has item objects of its own.
        Assert.Equal(-1, info.ItemDatas.GetIndex(copy.ItemDatas.GetFirstElement()));
        // A refused payment takes nothing, or the 30 could not be paid next.
        Assert.False(copy.ModifyGold(-31));
        Assert.True(copy.ModifyGold(-30));
    }

    [Fact]
    public void Later_rewards_add_amounts_and_replace_new_values()
    {
        var rewards = new Rewards { Gold = 10, UpdatedBattlePass = 3, UpdatedPremiumLeftSeconds = 60, UpdatedDeckInfo = new DeckInfo { Index = 1 } };
        // The -1 means no new value, so the 60 stays, as do fields a later record leaves unset.
        rewards.Add(new Rewards { Gold = 5, UpdatedPremiumLeftSeconds = -1, CharacterRewardDatas = { new CharacterRewardData() } });
        rewards.Add(new Rewards { UpdatedBattlePass = 7 });

        Assert.Equal((15, 7, 60, 1, 1), (rewards.Gold, rewards.UpdatedBattlePass, rewards.UpdatedPremiumLeftSeconds, rewards.UpdatedDeckInfo!.Index, rewards.CharacterRewardDatas.Count));
    }

    [Fact]
    public void Story_progress_is_the_number_of_the_highest_stage()
    {
        Assert.Equal(0, StageStars.GetStageProgress([]));
        // The highest id counts, 1004 - 1000 + 1 = 5, whatever the order and the gaps.
        Assert.Equal(5, StageStars.GetStageProgress([new() { TemplateId = 1000 }, new() { TemplateId = 1004 }, new() { TemplateId = 1002 }]));
    }
}
