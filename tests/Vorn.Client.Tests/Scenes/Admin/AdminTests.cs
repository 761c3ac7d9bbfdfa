/*
 * Walks through the administrator's page: gifts, old decks, item set-up, skills, stories and test
 * games. The constructor enters the lobby as a superuser and opens the page, so a test begins
 * there and mostly acts by button names. Click lets the screen settle after the press, Look saves
 * a picture, and WaitDrawn is for battles, which need drawn steps to begin. Results are read from
 * UserInfo and BattleManager, which are shared static instances, and several tests start the game
 * again to see what lasts.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes.Admin;

public sealed class AdminTests : IDisposable
{
    /// <summary>
    /// The level is what brings the AdminPage button into the lobby; without it the constructor
    /// would find nothing to click.
    /// </summary>
    private readonly LobbyScreen player = new(level: AccountAdminLevel.Superuser);

    public AdminTests()
    {
        player.EnterLobby();
        player.Screen.Click("AdminPage");
        player.WaitFor<AdminPage>();
    }

    private static UserInfo User => UserInfo.Instance;

    public void Dispose() => player.Dispose();

    [Fact]
    public void Gifts_arrive_and_stay()
    {
        var own = User.UserResourceData;
        var before = (own.Gold, own.Cash, own.PveCards, own.TrophyPoint);
        // Buttons are picked by their text, and the same text can stand on more than one:
        // "+10,000" is expected to raise both gold and cash.
        foreach (var gift in player.Find<AdminPage>()!.Descendants().OfType<Button>().Where(static button => button.Text is "+10,000" or "+1,000" or "+100" or "-100" or "Hero pieces"))
            Click(gift);
        // One step to the left goes round to the last playable hero, whose data is checked below.
        Click("SelectJobLeft");
        Click("Hero pieces");
        player.Screen.Press(Key.Enter); // the news of a new level
        Look("admin");

        // TakeWhile stops at the first hero that is not playable, so this relies on the playable
        // ones standing first in the template.
        var last = TemplateContainer<CharactersTemplate>.Values.TakeWhile(static hero => hero.IsPlayableCharacter).Last().Id;
        var now = User.UserResourceData;
        // The trophy buttons add 100 and take 100 away, so the points end where they began while
        // the highest value keeps the 100.
        Assert.Equal(
            (before.Gold + 10000, before.Cash + 10000, before.PveCards + 1000, before.TrophyPoint, before.TrophyPoint + 100),
            (now.Gold, now.Cash, now.PveCards, now.TrophyPoint, now.HighestTrophyPoint));
        Assert.NotNull(User.GetCharacterUpgradedData(last));

        player.Start();
        player.WaitFor<MainSceneUI>();
        // The same figures after a new start show that the gifts were kept and not merely
        // displayed.
        Assert.Equal((now.Gold, now.Cash, now.PveCards, now.HighestTrophyPoint), (User.UserResourceData.Gold, User.UserResourceData.Cash, User.UserResourceData.PveCards, User.UserResourceData.HighestTrophyPoint));
        Assert.NotNull(User.GetCharacterUpgradedData(last));
    }

    [Fact]
    public void A_hero_takes_the_place_of_another_on_its_own_page()
    {
        // Gives the account these heroes with 0 pieces, so that there are heroes outside the deck
        // to choose from later.
        foreach (var hero in new[] { 1003, 1005, 1007, 1009, 1010, 1011, 1012, 1013 })
            player.Ask(new UpsertCharacterPieceByAdmin(hero, 0));
        player.Start();
        player.WaitFor<MainSceneUI>();
        var first = User.DeckInfos[0].Characters.ToList();
        // The second deck is sent to the server and also added to the local list by hand. Both get
        // their own copy of the heroes, so changing one deck cannot change the other through a
        // shared list.
        player.Ask(new SetUpDeck(new DeckInfo { Index = 1, Characters = [.. first] }));
        User.DeckInfos.Add(new DeckInfo { Index = 1, Characters = [.. first] });
        player.Screen.StepSeconds(0.5); // else it can be the second half of a double click
        player.Screen.Click("AdminPage");
        player.WaitFor<AdminPage>();
        Click("Old decks");
        var slots = player.WaitFor<OldDecksUI>().Descendants().OfType<OldDeckSlot>().ToList();
        Click(slots[0]);
        // A click on this spot of the popup closes it without a choice; the first deck must be
        // unchanged at the end.
        player.Screen.Click(player.Find<UIDeckPopup>()!.ToWorld(new(20, 20)));
        player.Screen.Step(2);
        Assert.Null(player.Find<UIDeckPopup>());

        // The slots stand deck after deck, so this is the second slot of the second deck: with
        // three heroes in a deck it would be index 4.
        Click(slots[first.Count + 1]);
        var free = player.Find<UIDeckPopup>()!.Descendants().OfType<OldDeckSlot>().ToList();
        Click(free[2]);
        Look("admin-decks");
        Click("OK");

        Assert.Equal(first, User.DeckInfos[0].Characters);
        // Only the second place has changed, to the hero picked in the popup; the others keep
        // their order.
        Assert.Equal([first[0], free[2].Hero.Id, .. first[2..]], User.DeckInfos[1].Characters);
        Assert.Null(player.Find<UIDeckPopup>());
    }

    [Fact]
    public void Escape_leaves_the_item_set_up_after_a_question()
    {
        Click("Item set-up");
        player.WaitFor<AutoSettingHeroSelector>();
        // Escape opens the question, closes it and opens it again. An odd number of presses is
        // needed, since the question must be open for the click on ConfirmButton below.
        foreach (var isAsked in new[] { true, false, true })
        {
            player.Screen.StepSeconds(1);
            player.Screen.Press(Key.Escape);
            player.Screen.StepSeconds(0.5);
            Assert.Equal(isAsked, player.Find<PopupConfirmAlert>() is not null);
        }

        player.Screen.Click("ConfirmButton");
        player.WaitFor<MainSceneUI>();
    }

    [Fact]
    public void From_the_pages_the_way_leads_back_to_the_lobby()
    {
        Click("Skills");
        Look("admin-skills");
        player.Screen.Press(Key.Escape);
        Settle();
        Click("SelectJobRight");
        // The chosen hero is noted here because the page must still show it after being closed and
        // opened again.
        var hero = ((Button)player.Screen.Find("SelectJob")!).Text;
        Click("Story");
        Look("admin-story");
        Click(player.Find<TestStoryUI>()!.Descendants().OfType<Button>().First(static button => button.Icon?.Sprite == Pieces.Ui("icon-info")));
        Look("admin-stars");
        Assert.Equal(1, JinterUIManager.PopupCount);
        // The first Escape closes only the popup and leaves the story page; the second closes that
        // too and leads to the lobby, not to the administrator's page.
        foreach (var isOpen in new[] { true, false })
        {
            player.Screen.Press(Key.Escape);
            player.Screen.StepSeconds(0.5);
            Assert.Equal((isOpen, false), (player.Find<TestStoryUI>() is not null, player.Find<AdminPage>() is not null));
        }

        Click("AdminPage");
        Assert.Equal(hero, ((Button)player.Screen.Find("SelectJob")!).Text);
        Click("Solo arena");
        Assert.NotNull(player.Find<SoloArenaUI>());
        Assert.Null(player.Find<AdminPage>());
        Click("ShowRanking");
        Assert.NotNull(player.Find<RankUI>());
        Assert.Null(player.Find<SoloArenaUI>());
        // The ranking has replaced the arena, so Escape leads from it to the lobby and not back
        // one page.
        player.Screen.Press(Key.Escape);
        player.Screen.StepSeconds(0.5);
        Assert.Null(player.Find<RankUI>());
        Assert.NotNull(player.Find<MainSceneUI>());
    }

    [Fact]
    public void A_single_fight_knows_the_sets_that_the_administrator_has_unlocked()
    {
        // Changed in the local data only, without a request. The page is then closed and opened
        // again before the battle starts.
        User.UserResourceData.HighestTrophyPoint = 100_000;
        player.Screen.Press(Key.Escape);
        Settle();
        Click("AdminPage");

        TestGames.StartLocalSampleBattle();
        Assert.All(BattleManager.Instance.Battle!.GetAllUnitsInBattle(), static unit => Assert.NotEmpty(unit.GetRaces()));
        // Starting over clears the unlocked sets, so the units of the same sample battle have no
        // races this time.
        StartOver.Run();
        TestGames.StartLocalSampleBattle();
        Assert.All(BattleManager.Instance.Battle!.GetAllUnitsInBattle(), static unit => Assert.Empty(unit.GetRaces()));
    }

    /// <summary>
    /// Only the game against other players has data for a red team, three entries; in the other
    /// modes that list is empty.
    /// </summary>
    [Theory]
    [InlineData("Monsters", GameMode.PVE, 0)]
    [InlineData("3 against 3", GameMode.PVP, 3)]
    [InlineData("Dragon", GameMode.PVEDragon, 0)]
    [InlineData("Golem", GameMode.PVEGolem, 0)]
    [InlineData("Scarecrow", GameMode.PVEScarecrow, 0)]
    [InlineData("Clan dungeon", GameMode.PVEClanDungeon, 0)]
    public void A_test_game_is_fought(string button, GameMode mode, int enemies)
    {
        // Looked up before the first click, because the page may be gone afterwards. The hasty
        // second click must not replace the game that was chosen first: the mode below is still
        // the first one.
        var other = player.Screen.Find("One fight")!;
        player.Screen.Click(button);
        player.Screen.Click(other); // in haste
        WaitDrawn(static () => BattleManager.Instance.Battle is { CurrentTurn: > 0 }, "a battle");

        var game = BattleManager.Instance.GameManager!;
        Assert.Equal((mode, 3, enemies), (game.GameMode, game.GetBlueTeamDatas().Count, game.GetRedTeamDatas().Count));
        Look("admin-game-" + mode);
    }

    [Fact]
    public void Any_stage_can_be_played()
    {
        Click("Story");
        Click("Stage 3");
        WaitDrawn(static () => BattleManager.Instance.Battle is not null, "a battle"); // the guide speaks first

        // The button says 3, but the game knows the stage by the number 1002.
        Assert.Equal((GameMode.PVEStory, 1002), (BattleManager.Instance.GameManager!.GameMode, BattleManager.Instance.GameManager.StageNo));
    }

    [Fact]
    public void After_a_test_game_the_lobby_opens()
    {
        player.Screen.Click("One fight");
        // A pass draws one step and then runs 120 undrawn ones, which brings the fight to its end
        // sooner than drawing them all.
        WaitDrawn(() =>
        {
            player.Screen.StepUnseen(120);
            return player.Screen.Texts.Contains("Click to continue");
        }, "the end");
        player.Screen.StepSeconds(1);
        player.Screen.Click(new System.Numerics.Vector2(640, 600));
        player.WaitFor<BattleResultSceneUI>();
        Settle();
        Look("admin-result");
        Click("Close");
        player.WaitFor<MainSceneUI>();
        // Closing the result leads to the plain lobby, although the fight was started from the
        // administrator's page.
        Assert.Null(player.Find<AdminPage>());
    }

    /// <summary>Battles begin when their pictures are there, and only what is drawn is loaded.</summary>
    private void WaitDrawn(Func<bool> holds, string what) => player.Screen.WaitUntil(() =>
    {
        // The drawn step comes before the condition is asked, since the pictures would otherwise
        // not load and the wait would not end.
        player.Screen.Step();
        return holds();
    }, what);

    private void Click(string name)
    {
        player.Screen.Click(name);
        Settle();
    }

    private void Click(Node node)
    {
        player.Screen.Click(node);
        Settle();
    }

    /// <summary>
    /// The first pause gives loading time to begin, as a check right after a click could come too
    /// early. The second lets the new page appear once loading is over.
    /// </summary>
    private void Settle()
    {
        player.Screen.StepSeconds(0.3);
        player.Screen.WaitUntil(static () => !JinterUIManager.IsLoading());
        player.Screen.StepSeconds(0.3);
    }

    /// <summary>
    /// Waits half a second before the picture is saved, so that movements on the page can come to
    /// rest.
    /// </summary>
    private void Look(string name)
    {
        player.Screen.StepSeconds(0.5);
        player.SavePng(name);
    }
}
