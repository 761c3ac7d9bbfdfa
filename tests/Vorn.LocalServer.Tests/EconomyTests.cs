/*
 * Checks the rules about what players pay, receive and may take: goods, chests, rewards, daily
 * quests and offers, events and mails. Most tests go through a TestClient against running servers
 * and compare the answers with amounts they add up themselves; two call RewardGiver directly on a
 * Player made by hand. Login fetches the state anew, so it is used both to see what the servers
 * have really stored and to let a new day begin. Days pass only when a test moves the clock, and
 * amounts come from the game's templates where they can be looked up there.
 */
using System.Text.Json;
using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.Client;
using Vorn.LocalServer.Economy;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Tests;

public class EconomyTests
{
    private const int Fighter = 1000;
    private const int Paladin = 1009;
    private const int Lich = 1020; // nobody begins with it
    private const int IronChest = 1005;
    /// <summary>
    /// The two ids after this one are chests as well: a test buys 1006, 1007 and 1008 in turn.
    /// </summary>
    private const int RareChest = 1006;
    private const int PremiumPass = 1013;
    private const int FighterSkin = 1100;
    private const int SkillScroll = 1082;
    private const int FreeGold = 1026;
    private const int FreeGems = 1083;

    /// <summary>
    /// Looks into the templates, so they have to be loaded first. A price of 0 marks goods that are
    /// free.
    /// </summary>
    private static int PriceOf(int goods) => TemplateContainer<GoodsTemplate>.Find(goods).Asset.Value;

    /// <summary>
    /// Makes new accounts administrators, because the requests that grant gems or trophies are
    /// refused to others.
    /// </summary>
    private static LocalServerSettings WithGrants(LocalServerSettings settings) => settings with { LevelOfNewAccounts = AccountAdminLevel.Administrator };

    /// <summary>
    /// Goes through requests that an honest client wouldn't send, or not yet. They are made one
    /// after the other by the same new player, so the state at the end shows whether any of them
    /// left a trace.
    /// </summary>
    [Fact]
    public async Task What_a_player_may_not_do_is_refused_and_changes_nothing()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        // The ids of the six skills in use serve below to build choices that are wrong in just one
        // respect, such as five of them, or five and the first one again.
        var skills = client.State.CharacterUpgradedDatas.Find(hero => hero.TemplateId == Fighter)!.SkillAlignmentInfo.SkillTemplateIds;
        Assert.Equal(6, skills.Count);

        // The requests wait in functions, so that none is sent before its turn. The text beside
        // each appears in the test's output if that request is accepted.
        var refused = new (string Why, Func<Task<ICommonResponse>> Ask)[]
        {
            ("too dear", async () => await client.Ask(new PurchaseGoods(IronChest))),
            ("no such goods", async () => await client.Ask(new PurchaseGoods(-1))),
            ("one of the day's offers", async () => await client.Ask(new PurchaseGoods(FreeGold))),
            ("free, but not like this", async () => await client.Ask(new PurchaseGoods(FreeGems))),
            ("offered after stage 3", async () => await client.Ask(new PurchaseGoods(SkillScroll))),
            ("offer in another place", async () => await client.Ask(new PurchaseDailyGoods(1, FreeGold))),
            ("no place of an offer", async () => await client.Ask(new PurchaseDailyGoods(-1, FreeGold))),
            ("no pieces yet", async () => await client.Ask(new IncreaseCharacterExp(Fighter, 10))),
            ("a price of one's own", async () => await client.Ask(new IncreaseCharacterExp(Fighter, -10))),
            ("somebody else's hero", async () => await client.Ask(new IncreaseCharacterExp(Lich, 10))),
            ("hero not owned", async () => await client.Ask(new SetUpDeck(new DeckInfo { Characters = [Lich] }))),
            ("the same hero twice", async () => await client.Ask(new SetUpDeck(new DeckInfo { Characters = [Fighter, Fighter] }))),
            ("no heroes", async () => await client.Ask(new SetUpDeck(new DeckInfo { Characters = [-1, -1] }))),
            ("a page with a gap before it", async () => await client.Ask(new SetUpDeck(new DeckInfo { Index = 2, Characters = [Fighter] }))),
            ("no such page", async () => await client.Ask(new SaveDeckIndex(1))),
            ("skin not owned", async () => await client.Ask(new EquipSkin(Fighter, 1001))),
            ("five skills", async () => await client.Ask(new EquipCharacterSkills(Fighter, skills[..5]))),
            ("a skill twice", async () => await client.Ask(new EquipCharacterSkills(Fighter, [.. skills[..5], skills[0]]))),
            ("no ultimate", async () => await client.Ask(new EquipCharacterSkills(Fighter, [.. skills.Where(IsNoUltimate), -1]))),
            ("not one of the first heroes", async () => await client.Ask(new UpdateFirstHeroId(Paladin))),
            ("stage before not cleared", async () => await client.Ask(new ClearStory(JourneyTests.Stars(1001, true, true, true)))),
            ("no such stage", async () => await client.Ask(new ClearStory(JourneyTests.Stars(999, true, true, true)))),
            ("four stars", async () => await client.Ask(new ClearStory(JourneyTests.Stars(1000, true, true, true, true)))),
            ("no cards", async () => await client.Ask(new OpenPveCardBox())),
            ("no such mail", async () => await client.Ask(new ReceivePost(1))),
            ("quest not done", async () => await client.Ask(new TakeDailyAchievementReward(1010))),
            ("record not reached", async () => await client.Ask(new TakeTrophyReward(100, false))),
            ("no such step", async () => await client.Ask(new TakePveTrophyReward(0, false))),
            ("no administrator", async () => await client.Ask(new CreateCashByAdmin(1))),
            ("signs in the name", async () => await client.Ask(new ChangeNickname("a_b"))),
            ("too long a name", async () => await client.Ask(new ChangeNickname(new string('a', Consts.MaxNicknameLength + 1)))),
            ("not here yet", async () => await client.Ask(new DeleteClan(""))),
        };
        foreach (var (why, ask) in refused)
        {
            var answer = await ask();
            Assert.False(answer.Ok, why);
            // A refusal must also give the player a reason to read.
            Assert.False(string.IsNullOrEmpty(answer.FailReason), why);
        }

        // A fresh login shows what is stored: the 1000 gold and 60 gems of the beginning, one deck
        // and no stars.
        var after = await client.Login();
        Assert.Equal((1000, 60), (after.UserData.Gold, after.UserData.Cash));
        Assert.Single(after.DeckInfos);
        Assert.Empty(after.StageStars);

        // Takes the ultimate out of the skills, and the request puts -1 in its place. The list is
        // then refused for the empty place and not for its length.
        static bool IsNoUltimate(int skill) => TemplateContainer<SkillsTemplate>.Find(skill).SkillCategory != SkillCategoryType.Ultimate;
    }

    /// <summary>
    /// Follows the gems through a skin, the pass and forty chests. The expected balance is kept
    /// here, independently of the servers, and compared after each purchase.
    /// </summary>
    [Fact]
    public async Task Goods_are_paid_once_and_what_is_given_is_owned()
    {
        await using var servers = await TestServers.StartAsync(WithGrants);
        var client = await TestClient.CreateAsync(servers);
        await client.Ask(new CreateCashByAdmin(30_000));
        // The 60 gems of a new player and the 30,000 just granted.
        var gems = 30_060;

        var skin = await client.Ask(new PurchaseGoods(FighterSkin));
        // The subtraction within the tuple lowers the expected balance and compares it in the same
        // step, so the next purchase starts from the new amount.
        Assert.Equal((true, gems -= PriceOf(FighterSkin)), (skin.Ok, skin.UpdatedCash));
        var entry = Assert.Single(skin.Rewards.CharacterRewardDatas);
        client.Merge(skin.Rewards);
        // The skin is owned now, so a second purchase must fail. The balance expected further on
        // doesn't count it, so it would also show if gems had been taken.
        Assert.False((await client.Ask(new PurchaseGoods(FighterSkin))).Ok);

        var pass = await client.Ask(new PurchaseGoods(PremiumPass));
        // The pass has to open all the roads at once, the one for trophies and those of the four
        // modes below, and it can't be bought again while it runs.
        Assert.Equal((gems -= PriceOf(PremiumPass), Consts.PremiumValidSeconds), (pass.UpdatedCash, pass.Rewards.UpdatedPremiumLeftSeconds));
        Assert.Equal((1, 1, 1, 1, 1), (pass.Rewards.UpdatedBattlePass, pass.Rewards.UpdatedBattlePassPve, pass.Rewards.UpdatedBattlePassPveScarecrow, pass.Rewards.UpdatedBattlePassPveDragon, pass.Rewards.UpdatedBattlePassPveGolem));
        Assert.False((await client.Ask(new PurchaseGoods(PremiumPass))).Ok);

        for (var i = 0; i < 40; i++)
        {
            var chest = await client.Ask(new PurchaseGoods(RareChest + i % 3));
            // A chest can contain gems itself. With a price of 100 and 10 gems inside, the balance
            // falls by 90.
            Assert.Equal(gems += chest.Rewards.Cash - PriceOf(RareChest + i % 3), chest.UpdatedCash);
            // Picks the lines of the chest that come without luck. One of them is gold with a
            // known amount, and the others are pieces.
            var certain = TemplateContainer<BoxesTemplate>.Find(TemplateContainer<GoodsTemplate>.Find(RareChest + i % 3).RewardBox).Rewards
                .Where(line => line.Prob == BoxesTemplate.Certain).Select(line => line.NameConditionalRef).ToList();
            Assert.Equal(certain.Single(reward => reward.RewardType == RewardType.Gold).ValueMax, chest.Rewards.Gold);
            // The gold line is counted among the certain ones but makes no entry for a hero. With
            // gold and two kinds of pieces certain, three entries are needed, so at least one has
            // come by luck.
            Assert.True(chest.Rewards.CharacterRewardDatas.Count >= certain.Count, "beside the certain pieces luck brings something");
            client.Merge(chest.Rewards);
        }

        // The client repeats what the answers say, and must end where the server is.
        var merged = JsonSerializer.Serialize(client.State.CharacterUpgradedDatas);
        var state = await client.Login();
        Assert.Equal(merged, JsonSerializer.Serialize(state.CharacterUpgradedDatas));
        Assert.True(state.CharacterUpgradedDatas.Count > 6);
        Assert.Equal((gems, 1), (state.UserData.Cash, state.UserData.BattlePass));
        Assert.True((await client.Ask(new EquipSkin(Fighter, entry.AcquiredSkin))).CharacterUpgradedData.Skins.Single(owned => owned.Equipped).TemplateId == entry.AcquiredSkin);

        // The pass doesn't raise the chances of the day on which it was bought; the extra ones
        // come with the next day.
        Assert.Equal(Consts.MaxDailyPveCardChance, state.UserData.PveCardChance);
        servers.Clock.Move(TimeSpan.FromDays(1));
        Assert.Equal(Consts.MaxDailyPveCardChance + Consts.PremiumExtraChances, (await client.Login()).UserData.PveCardChance);
        // With the day before, 30 days have gone by since the purchase, and premium time and pass
        // must both be over.
        servers.Clock.Move(TimeSpan.FromDays(29));
        // The left side of the tuple is worked out first, so client.State is already the one from
        // this login when BattlePass is read.
        Assert.Equal((0, 0), ((await client.Login()).LeftPremiumSeconds, client.State.UserData.BattlePass));
    }

    [Fact]
    public async Task A_reward_of_a_road_is_taken_once_and_the_better_one_needs_the_pass()
    {
        await using var servers = await TestServers.StartAsync(WithGrants);
        var client = await TestClient.CreateAsync(servers);
        // 400 points reach the step at 400 but not the one at 500, which is asked for below.
        await client.Ask(new ModifyTrophyPointByAdmin(400));

        var taken = await client.Ask(new TakeTrophyReward(400, false));
        Assert.NotEqual(0, taken.Rewards.CharacterRewardDatas.Single().AcquiredSkill);
        Assert.Equal("You've taken this already.", (await client.Ask(new TakeTrophyReward(400, false))).FailReason);
        Assert.Equal("This needs the premium pass.", (await client.Ask(new TakeTrophyReward(400, true))).FailReason);
        // Also sets the language of the account, so the next reason comes in Korean.
        await client.Ask(new UpdateFirebaseToken("", LanguageType.Korean));
        Assert.Equal("아직 조건을 채우지 못했습니다.", (await client.Ask(new TakeTrophyReward(500, false))).FailReason);
        // Only the one reward that was really given is noted; the three refusals have left nothing
        // behind.
        Assert.Equal([(400, false)], (await client.Ask(new LoadTrophyRewards())).TrophyRewardedInfos.Select(info => (info.TrophyPoint, info.IsPremium)));
    }

    /// <summary>
    /// Gives the same reward to a player with a single hero until there is nothing new left in it.
    /// From then on something else must be given, with a mark in the answer so that the client can
    /// say so.
    /// </summary>
    [Theory]
    [InlineData("FighterSkill")]
    [InlineData("SkillNormal")]
    [InlineData("Skin_Fighter.alt")]
    [InlineData("SkinNormal")]
    [InlineData("FirstHeroSkin")]
    public void A_player_who_has_them_all_gets_something_else_and_is_told(string reward)
    {
        // No servers are started here, so the test has to load the templates itself.
        JsonLoader.InitializeJsonData();
        var player = new Player { AccountName = "", AccountCode = "", Nickname = "", Heroes = [NewPlayers.MakeHero(Fighter)], Decks = [new DeckInfo()] };
        var giver = new RewardGiver(new RandomGenerator(), TimeProvider.System);
        for (var i = 0; i < 100; i++)
        {
            var given = new Rewards();
            giver.Give(player, TemplateContainer<RewardsTemplate>.Find(reward), given);
            // Matches once the first entry carries the mark for a spare reward; further entries
            // are collected in spare. Until then the gift was something new, and the next one is
            // tried.
            if (given.CharacterRewardDatas is not [{ GivenSpareRewardOfSkill: true }, .. var spare])
                continue;

            // The substitute is either gems or pieces. If there are gems, the right side isn't
            // looked at, so spare may be empty then.
            Assert.True(given.Cash > 0 || spare.Single().Exp > 0);
            var hero = player.FindHero(Fighter)!;
            // The gifts so far must not have given the hero a skill or a skin twice.
            Assert.Equal(hero.Skills.Count, hero.Skills.DistinctBy(skill => skill.TemplateId).Count());
            Assert.Equal(hero.Skins.Count, hero.Skins.DistinctBy(skin => skin.TemplateId).Count());
            return;
        }

        Assert.Fail("never");
    }

    /// <summary>Chests and scrolls promise them also to those who have nobody yet whom they are for.</summary>
    [Theory]
    [InlineData("SkillNormal", 0)]
    [InlineData("SkillHeroic", 2)]
    [InlineData("SkillLegendary", 3)]
    [InlineData("SkinNormal", 0)]
    [InlineData("SkinRare", 1)]
    public void Who_has_no_hero_as_rare_gets_one_with_the_skill_or_skin(string reward, int tier)
    {
        JsonLoader.InitializeJsonData();
        var giver = new RewardGiver(new RandomGenerator(), TimeProvider.System);
        // The choice is made by chance, so it is tried twenty times. The player is made anew each
        // time, because a hero from the last gift would change the next one.
        for (var i = 0; i < 20; i++)
        {
            var player = new Player { AccountName = "", AccountCode = "", Nickname = "", Heroes = [NewPlayers.MakeHero(Fighter)], Decks = [new DeckInfo()] };
            var given = new Rewards();
            giver.Give(player, TemplateContainer<RewardsTemplate>.Find(reward), given);
            var entry = Assert.Single(given.CharacterRewardDatas);
            Assert.Equal(tier, TemplateContainer<CharactersTemplate>.Find(entry.TemplateId).Tier);
            var hero = player.FindHero(entry.TemplateId)!;
            // The hero must really own what the answer names, as a skill or as a skin; the entry
            // alone would not prove it.
            Assert.True(hero.Skills.Exists(skill => skill.TemplateId == entry.AcquiredSkill) || hero.Skins.Exists(skin => skin.TemplateId == entry.AcquiredSkin));
            // The fighter is of tier 0, so a gift of that tier goes to him and he stays alone. For
            // the higher tiers a second hero has to join.
            Assert.Equal(tier == 0 ? 1 : 2, player.Heroes.Count); // an own hero comes first
        }
    }

    [Fact]
    public async Task Every_day_brings_new_quests_and_offers()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        Assert.Equal(Enumerable.Range(0, 7), client.State.DailyGoodDatas.Select(offer => offer.Index));
        // The test clock starts twelve hours before the next daily reset and four and a half days
        // before the weekly one.
        Assert.Equal((12 * 3600, 4 * 86400 + 12 * 3600), (client.State.LeftSecondsToNextDayReset, client.State.LeftSecondsToNextWeekReset));

        // Pieces are for heroes whom the player has, while there are any as rare.
        Assert.All(
            client.State.DailyGoodDatas.Where(offer => TemplateContainer<CharactersTemplate>.Find(offer.SelectedCharacterId) is { Tier: 0, IsPlayableCharacter: true }),
            offer => Assert.Contains(client.State.CharacterUpgradedDatas, hero => hero.TemplateId == offer.SelectedCharacterId));

        // Offers are drawn by chance, so twenty days are looked at. Five of the seven are for
        // heroes, and no hero may appear twice on a day; -1 marks an offer without one.
        for (var day = 0; day < 20; day++)
        {
            var heroes = client.State.DailyGoodDatas.Select(offer => offer.SelectedCharacterId).Where(hero => hero != -1).ToList();
            Assert.Equal((5, 5), (heroes.Count, heroes.Distinct().Count()));
            servers.Clock.Move(TimeSpan.FromDays(1));
            await client.Login();
        }

        var gold = client.State.UserData.Gold;
        // Takes the free offers one by one. They add their gold and cost none, and a second
        // purchase of the same offer must fail.
        foreach (var offer in client.State.DailyGoodDatas.Where(offer => TemplateContainer<GoodsTemplate>.Find(offer.TemplateId).Asset.Value == 0))
        {
            var bought = await client.Ask(new PurchaseDailyGoods(offer.Index, offer.TemplateId));
            Assert.True(bought is { Ok: true, UpdatedDailyGoodData.Bought: true });
            Assert.Equal(gold += bought.Rewards.Gold, bought.UpdatedGold);
            Assert.False((await client.Ask(new PurchaseDailyGoods(offer.Index, offer.TemplateId))).Ok);
        }

        const int WinArena = 1013, BuyFreeGoods = 1014, KillGoblin = 1015, ThreeLevelItem = 1021;
        // Progress is sent together with the day it belongs to, so that a late message can't count
        // for another day.
        var today = client.State.QuestDay;
        // The same message twice must leave the goblins at 3 and not make them 6. Of the 60 items
        // only the 2 that the quest asks for count, and neither the arena win nor the unknown
        // quest 1 is taken from the client.
        for (var i = 0; i < 2; i++) // an answer got lost
            await client.Ask(new ProgressDailyAchievement([WinArena, KillGoblin, ThreeLevelItem, 1], [1, 3, 60, 1], today));
        // Nine goblins of the day before must not change today's 3.
        await client.Ask(new ProgressDailyAchievement([KillGoblin], [9], today - 1));
        Assert.Equal(
            [(BuyFreeGoods, 1), (KillGoblin, 3), (ThreeLevelItem, 2)],
            (await client.Login()).DailyAchievementDatas.Where(quest => quest.Count > 0).Select(quest => (quest.TemplateId, quest.Count)));
        // The quest is fulfilled with its count of 2; its 10 gems are given a single time.
        Assert.Equal(10, (await client.Ask(new TakeDailyAchievementReward(ThreeLevelItem))).Rewards.Cash);
        Assert.False((await client.Ask(new TakeDailyAchievementReward(ThreeLevelItem))).Ok);

        Assert.Equal(Consts.AdvertisementReward, (await client.Ask(new GiveAdvertisementReward())).Rewards.Cash);
        Assert.Equal(AdvertisementFailReason.TimeHasNotPassed, (await client.Ask(new GiveAdvertisementReward())).Reason);

        // Whole days have passed so far, so the reset is still twelve hours away, and thirteen
        // hours lead just beyond it.
        servers.Clock.Move(TimeSpan.FromHours(13));
        var tomorrow = await client.Login();
        Assert.All(tomorrow.DailyAchievementDatas, quest => Assert.Equal((AchievementState.NotRewarded, 0), (quest.State, quest.Count)));
        Assert.All(tomorrow.DailyGoodDatas, offer => Assert.False(offer.Bought));
        Assert.Equal((Consts.MaxAdvertisementCount, 0), (tomorrow.AdvertisementInfo!.AdvertisementChance, tomorrow.AdvertisementInfo.RemainCoolTimeSecond));
    }

    /// <summary>
    /// Pieces for a hero who has reached the last grade would be money for nothing, so such heroes
    /// must not appear among the offers.
    /// </summary>
    [Fact]
    public async Task Nobody_is_sold_pieces_that_no_grade_takes()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        int[] complete = [Fighter, 1001, 1003];
        servers.Change(client.Nickname, player =>
        {
            // Gives the three heroes all the pieces that the way up to the highest grade takes.
            foreach (var hero in complete)
                player.FindHero(hero)!.EarnedExp = CharacterStatHelper.Instance.GetTotalIncreasedExp(hero, Consts.CharacterLimitGrade);
        });
        for (var day = 0; day < 20; day++)
        {
            servers.Clock.Move(TimeSpan.FromDays(1));
            await client.Login();
            Assert.DoesNotContain(client.State.DailyGoodDatas, offer => complete.Contains(offer.SelectedCharacterId));
        }
    }

    /// <summary>
    /// Players can turn the clocks of their computers. That must neither give them a day's gifts
    /// twice nor make them wait longer than the usual time.
    /// </summary>
    [Fact]
    public async Task A_day_begins_once_however_the_clock_is_turned_and_no_wait_grows()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        // Counted from the start, the days are 1, 0, 1, 2, 0, -5 and -4, then 96 to 126. From
        // there 9000 days back and forth lead to 126 again, which is not new, then come 127 and
        // 126. After 3126 the clock returns to 128, which is new because it follows 127, although
        // a later day was seen.
        foreach (var (days, isNew) in ((int, bool)[])
        [
            (1, true), (-1, false), (1, false), (1, true), (-2, false), (-5, false), (1, true),
            (100, true), .. Enumerable.Repeat((1, true), 30), (-9000, false), (9000, false), (1, true), (-1, false), // a dead battery after a month
            (3000, true), (-2998, true),
        ])
        {
            // Uses up a chance, so that the full number at the next login can only mean that a new
            // day has begun.
            await client.Ask(new GiveAdvertisementReward());
            servers.Clock.Move(TimeSpan.FromDays(days));
            var state = await client.Login();
            // The number of days stands on both sides only so that a failure shows which step it
            // was.
            Assert.Equal((days, isNew), (days, state.AdvertisementInfo!.AdvertisementChance == Consts.MaxAdvertisementCount));
            Assert.InRange(state.AdvertisementInfo.RemainCoolTimeSecond, 0, Consts.AdvertisementCoolTime);
        }
    }

    [Fact]
    public async Task Each_month_has_an_event_with_one_mail_for_everybody()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        var titles = new HashSet<string>();
        for (var month = 0; month < 14; month++)
        {
            // The times of events are ticks of local time, so the clock is read in the same way.
            var now = servers.Clock.GetLocalNow().DateTime.Ticks;
            Assert.Contains((await client.Login()).EventDatas, running => running.BeginTime < now && now < running.EndTime);
            var mail = Assert.Single((await client.Ask(new RequestEventReward(LanguageType.English))).EventRewardNotifiers).PostData;
            // Asking again in the same month brings no second mail.
            Assert.Empty((await client.Ask(new RequestEventReward(LanguageType.English))).EventRewardNotifiers);
            // The mail from this month is the only one in the box, since those of the earlier
            // months were received and are gone.
            Assert.Equal([mail.Id], (await client.Ask(new PostList())).PostDatas.Select(post => post.Id));
            Assert.True((await client.Ask(new ReceivePost(mail.Id))).Ok);
            titles.Add(mail.Content);
            // No month is longer than 31 days, so each step leads into a later one.
            servers.Clock.Move(TimeSpan.FromDays(31));
        }

        // Goes back the 434 days to the first month, whose mail was already given and must not
        // come again.
        servers.Clock.Move(TimeSpan.FromDays(-14 * 31));
        Assert.Empty((await client.Ask(new RequestEventReward(LanguageType.English))).EventRewardNotifiers); // the first one again
        Assert.True(titles.Count > 10 && titles.All(title => title.Length > 0));
    }

    [Fact]
    public async Task Stars_are_rewarded_by_mail_once_and_mails_expire()
    {
        await using var servers = await TestServers.StartAsync();
        var client = await TestClient.CreateAsync(servers);
        await client.Ask(new UpdateFirebaseToken("", LanguageType.Korean));
        await client.Ask(new ClearStory(JourneyTests.Stars(1000, true, false, false)));
        // The second run adds the third star, and the first one counts no second time. A star that
        // was won once stays.
        var again = await client.Ask(new ClearStory(JourneyTests.Stars(1000, true, false, true)));
        Assert.Equal([true, false, true], again.StageStars.Stars.Select(star => star.Completed));

        var mails = (await client.Ask(new PostList())).PostDatas;
        // The two mails left are the rewards for the first and the third star.
        mails.RemoveAt(0); // the invitation to the tournament
        Assert.Equal([SystemEnums.ItemType.Box, SystemEnums.ItemType.Cash], mails.Select(mail => mail.ItemType));
        // 604,800 seconds are seven days. The text is Korean because the language was set before
        // the stage was cleared.
        Assert.All(mails, mail => Assert.Equal((604800, "새 별: 사라진 점심"), (mail.LeftTime, mail.Content)));

        var gems = await client.Ask(new ReceivePost(mails[1].Id));
        Assert.Equal((SystemEnums.ItemType.Cash, 20), (gems.PostType, gems.Rewards.Cash));
        // A received mail is gone, so the code is NotFound, while the text tells the player that
        // it was already taken.
        Assert.Equal((ReceivePostFailReason.NotFound, "이미 받았습니다."), await WhyNotAsync(mails[1]));

        // Exactly the seven days of the time limit: at its end the mail has already expired, and
        // it is missing from the next login too.
        servers.Clock.Move(TimeSpan.FromDays(7));
        Assert.Equal((ReceivePostFailReason.TimeExpired, "기한이 지났습니다."), await WhyNotAsync(mails[0]));
        Assert.Empty((await client.Login()).PostDatas);

        // The var pattern matches whatever comes and only gives the answer a name, so that its
        // code and its text can be returned together.
        async Task<(ReceivePostFailReason, string?)> WhyNotAsync(PostData mail) =>
            await client.Ask(new ReceivePost(mail.Id)) is var refused ? (refused.FailReasonCode, refused.FailReason) : default;
    }
}
