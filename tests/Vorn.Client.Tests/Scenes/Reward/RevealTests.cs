/*
 * Plays the reveal of rewards from start to end, with and without a box, and checks which texts,
 * popups and presents are there at given moments. Many supplies the same seven presents to most
 * tests, and the names expected for the skill and the skin are read from the templates.
 * RewardControl.Reveal starts each run; after that the tests click, press keys and let seconds
 * pass, so the waiting times are part of what is checked.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Engine.Input;

namespace Vorn.Client.Tests.Scenes.Reward;

public sealed class RevealTests : IDisposable
{
    private readonly ClientScreen client = new();

    public RevealTests()
    {
        // Fresh local data for each test, since what has been explained to the player is
        // remembered there and would change which popups come.
        UserInfo.Instance.LocalUserData = new ClientUserData();
        UserInfo.Instance.SetUser(new LoginResponse());
    }

    private static string Skill => TemplateContainer<SkillsTemplate>.Find("Ninja_Masked").NameConditionalRef.Get();

    private static string Skin => TemplateContainer<SkinsTemplate>.Find("Knight.alt").NameRef.Get();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_chest_gives_one_card_after_the_other_and_all_of_them_at_the_end()
    {
        RewardControl.Reveal(Many(), "ChestHeroic");
        client.Screen.StepSeconds(2.2);
        client.SavePng("reveal/chest");
        // Kept for the end of the test, where a second chest has to stand at the same place.
        var place = Chest().ToWorld(default);
        client.Screen.StepSeconds(5);
        Assert.Equal(["Your rewards"], client.Screen.Texts); // it waits for the player

        var open = client.Screen.Find("Open")!;
        client.Screen.Click(open);
        // The same node is clicked twice in a row. A second later the first card is still on show,
        // so the impatient click hasn't skipped it.
        client.Screen.Click(open);
        client.Screen.StepSeconds(0.42);
        client.SavePng("reveal/chest-opens");
        client.Screen.StepSeconds(0.6);
        client.SavePng("reveal/card-arrives");
        Assert.Contains("Gold ×1,200", client.Screen.Texts);

        client.Screen.StepSeconds(2);
        // The gems follow the gold without a click; from here on Next brings each card sooner.
        Assert.Contains("Gems ×30", client.Screen.Texts);
        foreach (var (card, name) in new[] { ("Knight ×20", "rare"), ("Ninja ×45", "heroic"), ("Wukong ×18", "legendary"), (Skill, "skill"), (Skin, "skin") })
        {
            client.Screen.Click("Next");
            client.Screen.StepSeconds(1.1);
            client.SavePng("reveal/card-" + name);
            Assert.Contains(card, client.Screen.Texts);
            Assert.DoesNotContain("Gems ×30", client.Screen.Texts);
        }

        client.Screen.StepSeconds(2);
        client.SavePng("reveal/summary");
        // All seven presents stand together: two currencies and five entries for heroes. The skin
        // has its ×1 here, while the skill stands without a number.
        Assert.Equal(["Gold ×1,200", "Gems ×30", "Knight ×20", "Ninja ×45", "Wukong ×18", Skill, Skin + " ×1", "OK", "Your rewards"], client.Screen.Texts);
        client.Screen.Click("Confirm");
        client.Screen.StepSeconds(0.5);
        Assert.False(RewardControl.RewardBoxUI.IsOpen);

        RewardControl.Reveal(Many(), "ChestLegendary");
        client.Screen.StepSeconds(0.1);
        Assert.Equal(place, Chest().ToWorld(default)); // not where the last one has sunk to

        TreasureChest Chest() => client.Screen.Game.Root.Descendants().OfType<TreasureChest>().Single(static chest => chest.ActiveInTree);
    }

    [Theory]
    [InlineData("Wukong", false, 0)]
    [InlineData("Fighter", true, 2)]
    public void How_much_is_made_of_a_skill_depends_on_its_kind_and_not_on_the_hero(string hero, bool isUltimate, int tier)
    {
        var template = TemplateContainer<CharactersTemplate>.Find(hero);
        // The Wukong's normal skill gets tier 0 and the Fighter's ultimate tier 2, so the tier
        // follows the skill's category, whoever it belongs to.
        var skill = template.Skills.First(skill => skill.SkillCategory == (isUltimate ? SkillCategoryType.Ultimate : SkillCategoryType.Normal));
        Assert.Equal(tier, Assert.Single(Present.ListOf(new Rewards { CharacterRewardDatas = [new() { TemplateId = template.Id, AcquiredSkill = skill.Id }] })).Tier);
    }

    /// <summary>The back key, too, and at any moment.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("PveBox")]
    public void Whoever_is_in_a_hurry_is_at_the_end_at_once(string? box)
    {
        MainControl.Init();
        JinterSceneManager.SetCurrentScene(SceneType.StoryScene);
        // The rewards contain a skin, and its explanation would otherwise come between the summary
        // and the last key.
        UserInfo.Instance.LocalUserData.FirstPostExplanation = true;
        RewardControl.Reveal(Many(), box);
        client.Screen.StepSeconds(0.3);
        // Without a box one click on Skip leads to the summary. With a box Escape is pressed
        // twice, with time between for the first press to take effect.
        if (box is null)
            client.Screen.Click("Skip");
        else
            client.Screen.Press(Key.Escape);
        client.Screen.StepSeconds(1.2);
        if (box is not null)
            client.Screen.Press(Key.Escape);
        client.Screen.StepSeconds(0.2);
        Assert.Contains(Skin + " ×1", client.Screen.Texts);

        // One more press closes the summary itself and must leave no text behind.
        client.Screen.Press(Key.Escape);
        client.Screen.StepSeconds(0.5);
        Assert.Empty(client.Screen.Texts);
    }

    [Fact]
    public void A_skill_that_the_player_has_is_explained_until_they_have_heard_enough()
    {
        // The first two rounds bring a popup, answered once with Confirm and once with Cancel, and
        // the third brings none. So either answer counts as having heard it.
        for (var time = 0; time < 3; time++)
        {
            var rewards = new Rewards { Gold = 300 };
            rewards.CharacterRewardDatas.Add(new() { TemplateId = 1000, GivenSpareRewardOfSkill = true });
            RewardControl.Reveal(rewards);
            client.Screen.Click("Skip");
            client.Screen.StepSeconds(0.5);
            Assert.Equal(time < 2 ? 1 : 0, JinterUIManager.PopupCount);
            // There is one amount in each round, so the skill the player already has adds no
            // second one.
            Assert.Equal(1, client.Screen.Texts.Count(static text => text.Contains('×')));
            if (time < 2)
                client.Screen.Click(time == 0 ? "Confirm" : "Cancel");
            client.Screen.StepSeconds(0.5);
        }
    }

    [Theory]
    [InlineData(null, "Skip")]
    [InlineData("PveBox", "Open")]
    public void The_new_level_is_read_first_and_covers_no_present(string? box, string button)
    {
        UserInfo.Instance.LocalUserData.FirstPostExplanation = true;
        // So much experience that a new level is due and its popup comes up along with the reveal.
        UserInfo.Instance.CharacterUpgradedDatas.Add(new() { TemplateId = 1000, IncreasedExp = 1_000_000 });
        var rewards = Many();
        RewardControl.Receive(rewards);
        RewardControl.Reveal(rewards, box);
        client.Screen.StepSeconds(3);
        // After three seconds only the popup about the level is there. The reveal hasn't begun
        // behind it, or its first card would be gone by the time the player can look.
        Assert.Equal(1, JinterUIManager.PopupCount);
        Assert.DoesNotContain("Your rewards", client.Screen.Texts);

        JinterUIManager.ClosePopup();
        client.Screen.StepSeconds(0.5);
        // Without a box the first card comes at once, while a box first shows its title and waits
        // to be opened.
        Assert.Contains(box is null ? "Gold ×1,200" : "Your rewards", client.Screen.Texts); // from the beginning
        client.Screen.Click(button);
        client.Screen.StepSeconds(1.2);
        // Opening the box only starts the cards, so it takes a further Skip to reach the summary.
        if (box is not null)
            client.Screen.Click("Skip");
        client.Screen.StepSeconds(0.7);
        client.Screen.Click(new System.Numerics.Vector2(640, 300)); // anywhere
        Assert.False(RewardControl.RewardBoxUI.IsOpen);
    }

    [Fact]
    public void The_first_skin_is_explained_once_and_the_finger_goes_with_the_mail()
    {
        // The mail window has to exist beforehand, because the finger goes away with it when it
        // closes.
        var mail = MailControl.MailUI.Current = JinterUIManager.AddAbsoluteUI<MailUI>();
        mail.Setup();
        for (var time = 0; time < 2; time++)
        {
            RewardControl.Reveal(Many());
            client.Screen.Click("Skip");
            client.Screen.Step(2);
            client.Screen.Click("Confirm");
            client.Screen.StepSeconds(0.5);
            var lines = 0;
            // Clicks through the explanation and counts its lines: one in the first round, none in
            // the second.
            for (; JinterUIManager.IsExplaining; lines++)
            {
                client.Screen.Click(new System.Numerics.Vector2(640, 300));
                client.Screen.StepSeconds(0.5);
            }

            Assert.Equal(time == 0 ? 1 : 0, lines);
            // The finger comes only with the explanation, and closing the mail takes it away.
            Assert.Equal(time == 0, JinterUIManager.FingerTip is not null);
            mail.Close();
            client.Screen.StepSeconds(0.5);
            Assert.Null(JinterUIManager.FingerTip);
        }
    }

    private static Rewards Many()
    {
        // Each currency makes a present of its own, and so does each entry below. The Knight and
        // the Ninja come twice, once with pieces and once with a skin or a skill, which keeps
        // these on separate cards.
        var rewards = new Rewards { Gold = 1200, Cash = 30 };
        Add("Knight", 20);
        Add("Ninja", 45);
        Add("Wukong", 18);
        Add("Ninja", skill: TemplateContainer<SkillsTemplate>.Find("Ninja_Masked").Id);
        Add("Knight", skin: TemplateContainer<SkinsTemplate>.Find("Knight.alt").Id);
        return rewards;

        // A zero means that the entry brings nothing of that kind, so each call names just one.
        void Add(string hero, int pieces = 0, int skill = 0, int skin = 0) => rewards.CharacterRewardDatas.Add(new()
        {
            TemplateId = TemplateContainer<CharactersTemplate>.Find(hero).Id, Exp = pieces, AcquiredSkill = skill, AcquiredSkin = skin,
        });
    }
}
