/*
 * Tests the deck, the heroes' levels, skins and skills, the book and the lessons by mouse against
 * real servers. Changes made through player.Ask reach the servers only; RestartIntoDeck then
 * starts the client again, which loads them and also proves that earlier changes were stored. The
 * helpers at the end find cards and drag them, and they search the tree anew on each call because
 * the screen is rebuilt. The lessons are marked as known at the start, so that they don't lie over
 * the screen in tests about other things.
 */
using System.Numerics;
using System.Text.Json;
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Platform;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes.Heroes;

/// <summary>Everything by mouse and with real servers. After a new start all is as it was left.</summary>
public sealed class HeroTests : IDisposable
{
    private const int Magician = 1001;
    private const int Lich = 1020;
    /// <summary>
    /// The template of a skin. In the test of the order, the same number is a hero's.
    /// </summary>
    private const int MagicianSkin = 1003;

    private readonly LobbyScreen player = new(level: AccountAdminLevel.Administrator);

    public HeroTests()
    {
        player.EnterLobby();
        KnowLessons(1);
    }

    private static UserInfo User => UserInfo.Instance;

    public void Dispose() => player.Dispose();

    [Fact]
    public void Heroes_are_dragged_into_the_deck()
    {
        // The pieces make the Lich one of the player's heroes; the restart lets the client know.
        player.Ask(new UpsertCharacterPieceByAdmin(Lich, 12));
        RestartIntoDeck();
        player.SavePng("deck");
        // Page returns a copy, so this list keeps the old state and is changed by hand to what is
        // expected.
        var before = Page(0);

        Drag(ListCard("Magician"), "Slot3"); // stands on the page already
        TellsAndChangesNothing();
        Drag(ListCard("Ranger"), "Slot3"); // isn't the player's
        Assert.Equal(before, Page(0));

        Drag(ListCard("Lich"), "Slot3");
        before[3] = Lich;
        Assert.Equal(before, Page(0));
        // Dropped on another slot, the two heroes change places.
        Drag(SlotCard(0), "Slot5");
        (before[0], before[5]) = (before[5], before[0]);
        Assert.Equal(before, Page(0));

        // What was expected before the restart has to come back from the servers.
        RestartIntoDeck();
        Assert.Equal(before, Page(0));

        // Each refusal shows one alert. It has to be confirmed, or it would catch the next drag.
        void TellsAndChangesNothing()
        {
            Assert.Equal(1, JinterUIManager.PopupCount);
            player.Find<Alert>()!.OnClickConfirm();
            player.Screen.StepSeconds(0.5);
            Assert.Equal(before, Page(0));
        }
    }

    [Fact]
    public void A_new_page_begins_as_a_copy_and_stays_open()
    {
        OpenDeck();
        player.Screen.Click("Page3");
        player.Screen.StepUntil(() => !JinterUIManager.IsLoading());
        player.Screen.StepSeconds(0.5);
        player.SavePng("deck-4");
        Assert.Equal(4, User.DeckInfos.Count);
        // The pages between were made as well: four now, and they all hold the heroes of the
        // first.
        Assert.All(User.DeckInfos, page => Assert.Equal(Page(0), page.Characters));

        // Swaps two heroes on the new page only, so that it can be told from the first one after
        // the restart.
        Drag(SlotCard(1), "Slot2");
        RestartIntoDeck();
        Assert.Equal(3, DeckControl.CurrentPageIndex);
        Assert.NotEqual(Page(0), Page(3));

        // The servers refuse a page with somebody else's hero: the one before stays open.
        User.DeckInfos[0].Characters[0] = Lich;
        // Leads from the fourth page to a fifth, which has to be stored first and is refused.
        player.Screen.Click("PageRight");
        player.Screen.StepUntil(() => JinterUIManager.PopupCount > 0);
        Assert.Equal(3, DeckControl.CurrentPageIndex);
        Assert.Equal(4, User.DeckInfos.Count);
        player.Screen.StepSeconds(0.5);
        // The six slots must still be filled on the screen, not only in the data.
        Assert.Equal(6, player.Find<DeckSettingUI>()!.Descendants().OfType<DeckUIItem>().Count(static card => card.ActiveInTree && card.SlotIndex is not null));
    }

    [Fact]
    public void The_page_comes_first_then_the_best_and_equals_stay_in_their_order()
    {
        // The servers get both heroes with 0 pieces, and the client's entries are added by hand
        // below, in an order that the test knows.
        player.Ask(new UpsertCharacterPieceByAdmin(Lich, 0));
        player.Ask(new UpsertCharacterPieceByAdmin(1005, 0));
        OpenDeck();
        User.CharacterUpgradedDatas.Add(new CharacterUpgradedData(1005, 0, 0, []));
        User.CharacterUpgradedDatas.Add(new CharacterUpgradedData(Lich, 0, 0, []));
        // Only the Magician has some experience spent, so of the heroes on the page it alone moves
        // to the front.
        User.CharacterUpgradedDatas.Find(static hero => hero.TemplateId == Magician)!.IncreasedExp = 10;

        DeckControl.CurrentOrderType = CharacterOrderType.LevelDescending;
        // The first six are on the page, the Magician ahead of five equals. Then come 1005 and the
        // Lich, equal too, in the order in which they were added.
        Assert.Equal([Magician, 1000, 1003, 1004, 1006, 1009, 1005, Lich], DeckControl.GetOrderCharacterData().Select(static hero => hero.TemplateId));
        DeckControl.CurrentOrderType = CharacterOrderType.Tier;
        // Neither is on the page, so both stay at the end, but by tier the Lich goes before 1005.
        Assert.Equal([Lich, 1005], DeckControl.GetOrderCharacterData().Select(static hero => hero.TemplateId).TakeLast(2));
    }

    [Fact]
    public void A_hero_rises_with_exactly_enough_pieces()
    {
        OpenDeck();
        OpenHero("Magician");
        player.SavePng("hero");
        player.Screen.Click("Upgrade");
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("GradeUp"); // without pieces
        player.Screen.StepSeconds(0.5);
        Assert.NotNull(player.Find<Alert>());

        // Exactly what the first rise costs: afterwards 0 pieces are left.
        player.Ask(new UpsertCharacterPieceByAdmin(Magician, 10));
        RestartIntoDeck();
        User.SetFirstUpgradeExplanation(true);
        OpenHero("Magician");
        player.Screen.Click("Upgrade");
        player.Screen.StepSeconds(0.5);
        player.SavePng("upgrade");
        // Taken before the rise, because its Value and Next are compared with the view and with
        // the hero afterwards.
        var magic = HeroStats.Of(Hero(Magician))[3];
        var button = player.Screen.Find("GradeUp")!;
        // The middle of the button is kept as a point, since later clicks must hit the same place
        // even when another window covers it.
        var place = button.ToWorld(button.Size / 2);
        player.Screen.Click(place);
        // Comes before the first click is answered. A second rise would show in the level or the
        // gold below.
        player.Screen.Click(place); // an impatient player rises once
        Assert.True(player.Screen.StepUntil(() => DeckControl.CharacterUpgradePopup.Current!.CharacterUpgrade.Active));
        player.Screen.StepSeconds(0.3);
        Assert.Equal(2, player.Find<CharacterUpgrade>()!.Descendants().OfType<Label>().Count(label => label.ActiveInTree && label.Text == $"{magic.Value}")); // the new value grows out of the old one
        player.Screen.Click(place); // and sees it
        player.Screen.StepSeconds(1.2);
        player.SavePng("upgrade-2");
        // Level 2, no pieces left and 900 gold: paid for once.
        Assert.Equal((2, 0, 900), (CharacterStatHelper.Instance.GetExternalLevel(Hero(Magician)), Hero(Magician).UnincreasedEarnedExp(), User.UserResourceData.Gold));
        Assert.True(magic.Grows);
        Assert.Equal(magic.Next, HeroStats.Of(Hero(Magician))[3].Value);

        // One press of the back key for each window. The account's own rise is told after the hero's.
        Func<Node?>[] open = [player.Find<CharacterUpgrade>, player.Find<Alert>, player.Find<CharacterUpgradePopup>, player.Find<CharacterDetailDataUI>, player.Find<DeckSettingUI>];
        // Listed from the topmost window down. Each must be open before the key is pressed and
        // gone after it, so a press that closes two windows fails in the next round.
        for (var i = 0; i < open.Length; i++)
        {
            Assert.NotNull(open[i]());
            player.Screen.Press(Key.Escape);
            player.Screen.StepSeconds(0.5);
            Assert.Null(open[i]());
        }

        RestartIntoDeck();
        Assert.Equal(2, CharacterStatHelper.Instance.GetExternalLevel(Hero(Magician)));
    }

    [Fact]
    public void A_skin_is_tried_on_bought_and_worn()
    {
        OpenDeck();
        OpenHero("Magician");
        player.Screen.Click("Skins");
        player.Screen.StepSeconds(0.5);
        // A hero without a skin answers with its own id.
        Assert.Equal(Magician, SkinControl.CheckEquipSkin(TemplateContainer<CharactersTemplate>.Find(Magician), Hero(Magician)));
        player.Screen.Click("Change"); // wears it already
        TellsSomething();
        player.Screen.Click("Purchase"); // with the gems of a beginner
        TellsSomething();

        // Raises the gems to exactly the price, so the purchase has to leave 0.
        player.Ask(new CreateCashByAdmin(TemplateContainer<GoodsTemplate>.Find("Magician.alt").Asset.Value - User.UserResourceData.Cash));
        RestartIntoDeck();
        OpenHero("Magician");
        player.Screen.Click("Skins");
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("Magician.alt");
        player.Screen.Click("Information");
        player.Screen.StepSeconds(0.8);
        player.SavePng("skins");
        player.Screen.Click("Purchase");
        player.Screen.StepSeconds(0.5);
        player.Screen.Click("Confirm");
        player.WaitFor<RewardBoxUI>();
        player.SavePng("skin-bought");
        RewardControl.RewardBoxUI.Close();
        player.Screen.StepSeconds(0.5);
        Assert.Equal(0, User.UserResourceData.Cash);
        Assert.True(SkinControl.IsOwn(MagicianSkin));
        player.Screen.Click("Change");
        // The client takes over the skin only after the servers have answered, so the test waits
        // for it.
        Assert.True(player.Screen.StepUntil(() => User.GetCharacterEquipSkinId(Magician) == MagicianSkin));
        Assert.Equal(MagicianSkin, SkinControl.CheckEquipSkin(TemplateContainer<CharactersTemplate>.Find(Magician), Hero(Magician)));
        player.Screen.StepSeconds(0.5);
        player.SavePng("skins-2");
        SkinControl.SkinUI.Close();
        player.Screen.StepSeconds(0.5);
        player.SavePng("hero-in-new-skin");
        // Looks at the figure that is drawn, as the stored id alone would not show that the hero's
        // window was refreshed.
        Assert.Equal("alt", player.Find<CharacterDetailDataUI>()!.Descendants().OfType<PuppetNode>().First().Puppet.Skin);
        Assert.Equal(MagicianSkin, new CharacterData(Hero(Magician)).EquippedSkin); // what battles are made of

        RestartIntoDeck();
        Assert.Equal(MagicianSkin, User.GetCharacterEquipSkinId(Magician));
        Assert.True(SkinControl.IsOwn(MagicianSkin)); // the shop doesn't sell it again

        StoryProcessor.Instance.StartStoryBattle(TemplateContainer<StagesTemplate>.Find(1000));
        player.Screen.WaitUntil(static () => JinterSceneManager.CurrentSceneType == SceneType.BattleScene, "the battle");
        player.Screen.StepSeconds(1);
        player.SavePng("skin-in-battle");
        // Follows the skin one step further, to the unit that stands in the battle.
        Assert.Equal(MagicianSkin, BattleManager.Instance.Battle!.GetPlayingUnit()!.GetEquippedSkinTemplateId());

        // Fails when there is no alert, so it also checks that the player was told something.
        void TellsSomething()
        {
            player.Screen.StepSeconds(0.5);
            player.Find<Alert>()!.OnClickConfirm();
            player.Screen.StepSeconds(0.5);
        }
    }

    [Fact]
    public void A_newly_learned_skill_joins_the_set()
    {
        LearnSkill();
        RestartIntoDeck();
        // The hero that has learned is the one with a seventh skill, and the new skill is the last
        // in its list.
        var hero = User.CharacterUpgradedDatas.Find(static one => one.Skills.Count == 7)!;
        var learned = Skill(hero.Skills[^1].TemplateId);
        var set = hero.SkillAlignmentInfo.SkillTemplateIds.ToList();
        // Sorts the six slots by whether the new skill may go there. If slots 0 and 5 had a fault,
        // slots[false] would hold 0 and 5 and slots[true] 1 to 4, and the test would use slots 0
        // and 1.
        var slots = Enumerable.Range(0, 6).ToLookup(slot => DeckControl.FindFault(hero, set, learned.Id, slot) is null);

        OpenHero(TemplateContainer<CharactersTemplate>.Find(hero.TemplateId).StringId);
        player.Screen.Click("Skills");
        player.Screen.StepSeconds(0.5);
        player.SavePng("hero-skills");
        var page = player.Find<CharacterDetailDataUI>()!;
        // Scrolls the list so that the row of the new skill can be grabbed.
        page.Descendants().OfType<ScrollArea>().First(static list => list.ActiveInTree).ShowPlace(700, 200);
        player.Screen.Step(2);

        Drag(Row(), $"SkillSlot{slots[false].First()}"); // the only base attack, or the only ultimate
        player.Screen.StepSeconds(0.5);
        player.Find<Alert>()!.OnClickConfirm();
        player.Screen.StepSeconds(0.5);
        // The refused drag must leave the set as it was.
        Assert.Equal(set, Hero(hero.TemplateId).SkillAlignmentInfo.SkillTemplateIds);

        Drag(Row(), $"SkillSlot{slots[true].First()}");
        set[slots[true].First()] = learned.Id;
        player.Screen.StepSeconds(0.5);
        player.SavePng("skill-lesson");
        // Ten presses are more than the lesson needs, and they must not close the hero's window
        // behind it. Only the next press does.
        for (var board = 0; board < 10; board++)
            player.Screen.Press(Key.Escape); // as good as a click
        Assert.NotNull(player.Find<CharacterDetailDataUI>());
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        Assert.Null(player.Find<CharacterDetailDataUI>());
        Assert.Equal(set, Hero(hero.TemplateId).SkillAlignmentInfo.SkillTemplateIds);
        RestartIntoDeck();
        Assert.Equal(set, Hero(hero.TemplateId).SkillAlignmentInfo.SkillTemplateIds);

        // Found anew for each drag, as the list may have been rebuilt.
        Node Row() => page.Descendants().OfType<CharacterSkillDataItem>().First(row => row.Skill.Id == learned.Id);
    }

    [Fact]
    public void The_book_tells_of_items_and_their_sets()
    {
        player.Screen.Click("Settings");
        player.Screen.StepSeconds(0.5);
        // The button is named by its translated text, so the name is taken from the same messages.
        player.Screen.Click(StringsHelper.GetMessage(StringsHelper.Message.Book));
        player.Screen.StepSeconds(0.5);
        player.SavePng("book");
        player.Screen.Click("Sets");
        player.Screen.StepSeconds(0.5);
        player.SavePng("book-2");
        player.Screen.Click("Dragon");
        player.Screen.StepSeconds(0.5);
        player.SavePng("book-set");
        var items = player.Find<BookUISetEffectInformationUI>()!.Descendants().OfType<BookUIItem>().ToList();
        // Compares the order as well: the set shows its items as the templates list them.
        Assert.Equal(TemplateContainer<ItemsTemplate>.Values.Where(static item => item.Race == RaceType.Dragon).Select(static item => item.StringId), items.Select(static item => item.Name));
        player.Screen.Click(items[4]);
        player.Screen.StepSeconds(0.5);
        player.SavePng("book-item");
        Assert.Contains("40", player.Screen.Texts); // a rare item is worth half of its price

        // From the topmost window down; one press of the back key closes one window.
        foreach (var window in new Func<Node?>[] { player.Find<BookUIItemInformationUI>, player.Find<BookUISetEffectInformationUI>, player.Find<BookUI> })
        {
            Assert.NotNull(window());
            player.Screen.Press(Key.Escape);
            player.Screen.StepSeconds(0.5);
            Assert.Null(window());
        }
    }

    [Fact]
    public void The_finger_points_at_the_buttons_it_means()
    {
        User.CharacterUpgradedDatas[0].EarnedExp = 10;
        OpenDeck();
        PointsAt(PointIndicationStaticTransform.FirstDeckOwnHeroPosition, "Fighter");
        OpenHero("Fighter");
        PointsAt(PointIndicationStaticTransform.CharacterDetailSkinChange, "Skins");
        PointsAt(PointIndicationStaticTransform.CharacterDetailUpgrade, "Upgrade");
        player.Screen.Click("Upgrade");
        player.Screen.StepSeconds(0.5);
        PointsAt(PointIndicationStaticTransform.CharacterDetailUpgradePopupConfirm, "GradeUp");

        // The finger's places are fixed points, so moving a button on its screen breaks them.
        // HitTest may return something inside the button, so the search climbs to the parents
        // until the name fits.
        void PointsAt(PointIndicationStaticTransform place, string name)
        {
            var node = player.Screen.Game.Pointer.HitTest(ZandorArenaFigerPoint.Positions[(int)place]);
            while (node is not null && node.Name != name)
                node = node.Parent;
            Assert.True(node is not null, $"There is no {name} under the finger");
        }
    }

    /// <summary>Clicks, drags and the back key at the wrong moments: the client still knows what the servers know.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(9)]
    public void Restless_hands_break_nothing(int seed)
    {
        // Two more heroes and the Lich, with pieces and gems to spend, so that random clicks can
        // buy and upgrade.
        foreach (var hero in new[] { 1002, 1008, Lich })
            player.Ask(new UpsertCharacterPieceByAdmin(hero, 35));
        player.Ask(new CreateCashByAdmin(2000));
        RestartIntoDeck();
        // The same seed gives the same draws, so a failure can be repeated as long as the calls to
        // random keep their order.
        var random = new Random(seed);
        for (var i = 0; i < 400; i++)
        {
            // Clicks can lead out of the deck. It is opened again, but not while a request is
            // running.
            if (player.Find<DeckSettingUI>() is null && !JinterUIManager.IsLoading())
                OpenDeck();
            if (random.Next(10) == 0)
                player.Screen.Press(Key.Escape);
            player.Screen.Game.Pointer.Press(Anywhere());
            // No move, 3 or 6 moves between press and release: a click or a drag with stops.
            for (var moves = random.Next(3) * 3; moves > 0; moves--)
            {
                player.Screen.Game.Pointer.MoveTo(Anywhere());
                player.Screen.StepUnseen();
            }

            // One release in three jumps to another place; the others let go where the pointer is.
            player.Screen.Game.Pointer.Release(random.Next(3) == 0 ? Anywhere() : player.Screen.Game.Pointer.Position);
            player.Screen.StepUnseen(random.Next(12));
        }

        // The last request must be answered first, otherwise the two sides could differ for a
        // moment.
        Assert.True(player.Screen.StepUntil(() => !JinterUIManager.IsLoading()));
        var login = player.Ask(new Login(0));
        Assert.Equal((login.UserData.Gold, login.UserData.Cash), (User.UserResourceData.Gold, User.UserResourceData.Cash));
        // The servers write -1 for a free place. It is dropped on their side only, so the client's
        // pages must not hold it.
        Assert.Equal(login.DeckInfos.SelectMany(static page => page.Characters.Where(static hero => hero != -1)), User.DeckInfos.SelectMany(static page => page.Characters));
        // Sorted as text, because the two lists of heroes may differ in their order.
        Assert.Equal(login.CharacterUpgradedDatas.Select(Describe).Order(), User.CharacterUpgradedDatas.Select(Describe).Order());

        // The upper bounds are excluded: x is 0 to 1279 and y is 0 to 719.
        Vector2 Anywhere() => new(random.Next(1280), random.Next(720));

        static string Describe(CharacterUpgradedData hero) => JsonSerializer.Serialize(hero);
    }

    [Fact]
    public void Each_thing_is_explained_once()
    {
        // Takes back what the constructor has set, so that the lessons appear.
        KnowLessons(0);
        OpenDeck();
        player.SavePng("lesson-deck");
        player.Screen.Click("Next");
        player.Screen.StepSeconds(0.5);
        player.SavePng("lesson-deck-2");
        player.Screen.Click("Next");
        player.Screen.StepSeconds(0.5);
        OpenHero("Magician");
        player.SavePng("lesson-hero");
        player.Screen.Click("Next");
        player.Screen.StepSeconds(0.5);
        player.SavePng("lesson-hero-2");
        // Ends the lesson early, while the hero's window behind it has to stay open.
        player.Screen.Press(Key.Escape); // has seen enough
        player.Screen.StepSeconds(0.5);
        Assert.Null(player.Find<OutGameTutorialCharacterUI>());
        Assert.NotNull(player.Find<CharacterDetailDataUI>());

        // With a seventh hero and a seventh skill there is something to change.
        player.Ask(new UpsertCharacterPieceByAdmin(Lich, 1));
        LearnSkill();
        RestartIntoDeck();
        player.SavePng("lesson-drag-hero");
        Assert.NotNull(player.Find<OutGameTutorialChangeCharacterUI>());
        // Doing what the lesson shows ends it.
        Drag(ListCard("Lich"), "Slot3");
        player.Screen.StepSeconds(0.5);
        Assert.Null(player.Find<OutGameTutorialChangeCharacterUI>());
        // Opened by its data and not by a card, since which hero has learned is known only from
        // the count of its skills.
        DeckControl.OpenHero(User.CharacterUpgradedDatas.Find(static one => one.Skills.Count == 7)!);
        player.Screen.StepSeconds(1);
        player.SavePng("lesson-drag-skill");
        Assert.NotNull(player.Find<OutGameTutorialChangeSkillUI>());
        // Single also fails when the text is shown twice.
        Assert.Single(player.Screen.Texts, StringsHelper.GetMessage(StringsHelper.Message.TutorialChangeSkill));

        // Nothing was reset before this start, so what has been explained must stay away.
        RestartIntoDeck();
        Assert.Null(player.Find<OutGameTutorialChangeCharacterUI>());
        Assert.Null(player.Find<OutGameTutorialDeckUI>());
    }

    /// <summary>
    /// Marks the four lessons in the device's preferences, 1 as known and 0 as not yet seen.
    /// Lessons are remembered there and not in the account, so this has to happen before the
    /// windows open.
    /// </summary>
    private static void KnowLessons(int value)
    {
        foreach (var lesson in new[]
                 {
                     OutGameTutorialControl.TUTORIAL_DECK, OutGameTutorialControl.TUTORIAL_CHARACTER, OutGameTutorialControl.TUTORIAL_CHANGE_CHARACTER,
                     OutGameTutorialControl.TUTORIAL_CHANGE_SKILL,
                 })
        {
            Device.Current.Preferences.SetInt(lesson, value);
        }
    }

    private static CharacterUpgradedData Hero(int id) => User.GetCharacterUpgradedData(id)!;

    private static SkillsTemplate Skill(int id) => TemplateContainer<SkillsTemplate>.Find(id);

    /// <summary>
    /// Returns a copy, so a test can keep it and change it without touching the player's page.
    /// </summary>
    private static List<int> Page(int index) => [.. User.DeckInfos[index].Characters];

    private void OpenDeck()
    {
        JinterUIManager.CloseAllPopup(); // the lobby has news now and then
        JinterSceneManager.LoadScene(SceneType.DeckSettingScene);
        player.WaitFor<DeckSettingUI>();
        player.Screen.StepSeconds(0.5);
    }

    /// <summary>
    /// Starts the client again on the same account. References to nodes and heroes from before are
    /// out of date afterwards and have to be looked up again.
    /// </summary>
    private void RestartIntoDeck()
    {
        player.Start();
        player.WaitFor<MainSceneUI>();
        OpenDeck();
    }

    private void OpenHero(string name)
    {
        player.Screen.Click(ListCard(name));
        player.Screen.StepSeconds(0.5);
        Assert.NotNull(player.Find<CharacterDetailDataUI>());
    }

    /// <summary>
    /// A hero on the page can have two cards of the same name. The one in the list has no slot.
    /// </summary>
    private DeckUIItem ListCard(string name) => Cards().First(card => card.Name == name && card.SlotIndex is null);

    private DeckUIItem SlotCard(int slot) => Cards().First(card => card.SlotIndex == slot);

    /// <summary>
    /// Searches the tree when it is enumerated, so the cards are those of that moment.
    /// </summary>
    private IEnumerable<DeckUIItem> Cards() => player.Find<DeckSettingUI>()!.Descendants().OfType<DeckUIItem>().Where(static card => card.ActiveInTree);

    /// <summary>
    /// A drop may ask the servers, so it returns only when nothing is loading and the screen has
    /// had two steps to follow.
    /// </summary>
    private void Drag(Node from, string to)
    {
        player.Screen.Drag(from, player.Screen.Find(to)!);
        player.Screen.StepUntil(() => !JinterUIManager.IsLoading());
        player.Screen.Step(2);
    }

    /// <summary>The scroll that is offered after the third stage.</summary>
    private void LearnSkill()
    {
        // Clears stages 1000 to 1002 with one star of three each; the purchase below depends on
        // them.
        for (var stage = 1000; stage < 1003; stage++)
            player.Ask(new ClearStory(new StageStars { TemplateId = stage, Stars = [new() { Completed = true }, new(), new()] }));
        player.Ask(new PurchaseGoods(1082));
    }
}
