/*
 * Checks the rules of time and order in the battle panel: when a skill is chosen for the player,
 * which message waits for which, and what prices, countdowns and notices say. Most tests open
 * something, step a number of frames and look again, just before and just after a change is due.
 * Sixty frames make a second, so the frame counts are the limits under test and cannot be changed
 * freely.
 */
using ClientDataContainer;
using GameContents.Battle;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine.Input;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.BattleHud;

public sealed class HudRulesTests : IDisposable
{
    private readonly ArenaGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Whoever_does_not_choose_a_skill_is_shown_one_and_then_gets_it()
    {
        var learned = CountLevels();
        StepUntil(SceneBase.IsOpenPopup<PopupSkillLevelUp>);
        // The finger has no name to search for, so it is found as the last picture in the popup
        // that is 104 wide.
        var finger = game.Screen.Game.Overlay.Descendants().OfType<PopupSkillLevelUp>().Single().Descendants()
            .OfType<Picture>().Last(static picture => picture.Width == 104);

        // Counted from the opening: no finger after 4 seconds, a finger after 6, nothing learned
        // after 14, and one level more with the popup gone after 17.
        game.Screen.StepUnseen(4 * 60);
        Assert.False(finger.ActiveInTree);
        game.Screen.StepUnseen(2 * 60);
        Assert.True(finger.ActiveInTree);
        game.Screen.StepUnseen(8 * 60);
        Assert.Equal(learned, CountLevels());
        game.Screen.StepUnseen(3 * 60);

        Assert.Equal(learned + 1, CountLevels());
        Assert.False(SceneBase.IsOpenPopup<PopupSkillLevelUp>());

        // The added 1 makes a skill at level 0 count. A newly learned skill and a higher level of
        // a known one both raise the sum by one, whichever card the game picks.
        static int CountLevels() => ArenaGame.Hero.GetAllSkills().Sum(static skill => skill.GetLevel() + 1);
    }

    private void StepUntil(Func<bool> holds)
    {
        // Gives up after 6000 frames, a hundred seconds of play, so that a condition that never
        // comes true fails the test instead of hanging it. Nothing is stepped if it holds already.
        for (var frame = 0; frame < 6000 && !holds(); frame++)
            game.Screen.StepUnseen();
        Assert.True(holds());
    }

    /// <summary>As when the rounds before are only caught up with.</summary>
    [Fact]
    public void A_panel_that_was_hidden_from_the_start_knows_what_new_offers_cost()
    {
        // A second manager over the same layer, hidden before its first refresh. The price can
        // only have come from the refresh that it got while hidden.
        var hud = new UIManager(game.Screen.Game.Root.Descendants().OfType<MainLayer>().Single());
        game.Screen.Game.Root.Add(hud);

        hud.HideInventoryAndshop();
        hud.RefreshAllShops();
        hud.RestoreInventoryAndShop();

        Assert.Equal("5", hud.GetInventoryManager().GetCurrentShopLayer().GetRefreshButton().PriceText);
    }

    [Fact]
    public void Two_items_announce_their_set_once()
    {
        foreach (var text in (string[])["2 of bone: more accuracy", "2 of bone: more accuracy", "2 undead: more gold"])
            game.Hud.ShowItemSetEffectDesc(text, RaceType.Undead, 0);
        game.Screen.StepUnseen(30);

        // Three calls with two different texts leave two announcements; the repeated one adds
        // nothing.
        Assert.Equal(2, game.Screen.Game.Root.Descendants().OfType<RisingText>().Count(static text => text.Active));
    }

    [Fact]
    public void A_set_is_announced_above_the_panel_that_has_come_up_meanwhile()
    {
        game.Hud.HideInventoryAndshop();
        game.Screen.StepUnseen(30);
        UIManager.ShowConfirmAlert("", "Something to read", PopupConfirmAlert.PopupType.Confirm);
        game.Hud.ShowItemSetEffectDesc("2 undead: more gold", RaceType.Undead, 0);
        UIManager.CloseAllPopup();
        game.Hud.RestoreInventoryAndShop();
        game.Screen.StepUnseen();

        // The height is read one frame after the panel was called back, but compared with the
        // panel's start point 30 frames later. The text must therefore aim at where the panel
        // comes to rest. The tolerance of 10 covers what it has risen in that frame.
        var start = game.Screen.Game.Root.Descendants().OfType<RisingText>().Single(static text => text.Active).Y;
        game.Screen.StepUnseen(30);
        Assert.Equal(game.Hud.GetInventoryManager().SetEffectStart.Y, start, 10f); // it rises already
    }

    [Fact]
    public void Nobody_can_wish_for_what_has_grown_up()
    {
        var kind = ArenaGame.Kinds(1)[0];
        // Four of one kind merge into a single item of level 3, the highest.
        game.Give(kind, kind, kind, kind);
        Assert.Equal(3, ArenaGame.Hero.ItemInfo.GetItemDatasInInventory().Single().GetLevel());
        var wishes = (ShopAndFriendShopLayer)game.Hud.GetInventoryManager().GetCurrentShopLayer();

        game.Screen.Click("wish");
        // Calls the handler of the closing popup directly, as if the player had picked this kind.
        // The refusal must show as text and leave no request behind.
        wishes.OnDesiredItemPopupClose(new ItemData(-1, kind));
        game.Screen.StepUnseen(20);

        Assert.Contains("You already own this item at the highest level.", game.Screen.Texts);
        Assert.DoesNotContain(ArenaGame.Session.ItemController!.GetItemRequests(), static request => request.Type == ItemRequestType.DesiredItem);
    }

    [Fact]
    public void Notices_wait_for_each_other()
    {
        var printer = new NoticePrinter(static () => false);
        game.Screen.Game.Root.Add(printer);
        // Each notice lasts 1000 milliseconds, or 60 frames. The first is still there at frame 50,
        // the second has replaced it at 70, and at 130 both are over.
        foreach (var text in (string[])["1", "2"])
            printer.AddNotice(new NoticePrinter.Notice(text, 1000));

        Assert.Equal("1", printer.Text);
        game.Screen.StepUnseen(50);
        Assert.Equal("1", printer.Text);
        game.Screen.StepUnseen(20);
        Assert.Equal("2", printer.Text);
        game.Screen.StepUnseen(60);
        Assert.Equal("", printer.Text);

        var skills = SceneBase.OpenPopup<PopupSkillLevelUp>(); // they would lie over it
        printer.AddNotice(new NoticePrinter.Notice("3", 1000));
        game.Screen.StepUnseen(60);
        Assert.Equal("", printer.Text);
        skills.Close();
        game.Screen.StepUnseen();
        Assert.Equal("3", printer.Text);

        UIManager.ShowConfirmAlert("", "Something else to read", PopupConfirmAlert.PopupType.Confirm);
        // Time behind a popup does not count. The third notice had one frame before the message,
        // so after 50 more it has used 51 of its 60 and is fully visible, and after another 20 it
        // is gone.
        game.Screen.StepUnseen(90);
        UIManager.CloseAllPopup();
        game.Screen.StepUnseen(50);
        Assert.Equal(("3", 1f), (printer.Text, printer.Alpha));
        game.Screen.StepUnseen(20);
        Assert.Equal("", printer.Text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_reads_until_the_fight_is_over_is_not_warned_of_it(bool isOver)
    {
        UIManager.ShowConfirmAlert("", "Something to read", PopupConfirmAlert.PopupType.Confirm);
        // The turn changes while the message is open, and one step lets the panel notice it. The
        // warning is thus held back until the message closes, and by then the fight may be over.
        ArenaGame.Session.Battle!.CurrentTurn = Consts.DamageUpTurn[0];
        game.Screen.StepUnseen();
        if (isOver)
            ArenaGame.Session.GameManager!.TimeOutBattles();

        UIManager.CloseAllPopup();
        game.Screen.StepUnseen();

        Assert.Equal(!isOver, game.Screen.Texts.Contains(StringsTemplate.Get20TurnDamageIncreasing()));
    }

    [Fact]
    public void The_choice_of_a_skill_comes_after_what_the_player_reads_but_in_time()
    {
        Read();
        StepUntil(SceneBase.IsOpenPopup<PopupSkillLevelUp>);
        // The popup with the skills is open but stays unseen behind the message for at least these
        // four seconds.
        game.Screen.StepUnseen(4 * 60);
        Assert.False(SceneBase.IsAnyPopupSeen);
        game.Screen.Press(Key.Escape); // closes what is seen
        Assert.Equal((false, true), (UIManager.HasAnyPopup(), SceneBase.IsAnyPopupSeen));

        Read();
        // About five seconds after the choice opened it is seen, although nobody has answered the
        // second message.
        game.Screen.StepUnseen(60);
        Assert.True(SceneBase.IsAnyPopupSeen); // the others fight on

        static void Read() => UIManager.ShowConfirmAlert("", "Something to read", PopupConfirmAlert.PopupType.Confirm);
    }

    [Fact]
    public void A_countdown_never_goes_up()
    {
        var timer = new ToastTimer();
        Assert.True(timer.UpdateRemainTime(7));
        // A higher value is refused: the call returns false and the text stays at 7. The lower 4
        // is taken.
        Assert.False(timer.UpdateRemainTime(9));
        Assert.Equal("7", timer.TimeText);
        Assert.True(timer.UpdateRemainTime(4));
        Assert.Equal("4", timer.TimeText);
    }

    [Fact]
    public void Refreshing_tells_its_price_or_how_long_it_is_free()
    {
        var button = game.Hud.GetInventoryManager().GetCurrentShopLayer().GetRefreshButton();
        button.SetPrice();
        Assert.Equal("5", button.PriceText);

        ArenaGame.Hero.ItemInfo.SetCurrentRefreshPriceFree(1);
        button.SetPrice();
        Assert.Equal("-", button.PriceText);

        button.SetSpecialTradeFreePriceTurn(true, 2);
        button.OnClickRefreshButton();
        button.SetPrice();
        Assert.Equal($"(1/{Consts.FreeRefreshesAfterDefeat})", button.PriceText);
        // Price and count of free refreshes must not lie over each other, so a single label with
        // text may be visible.
        Assert.Single(button.Descendants().OfType<Label>(), static label => label is { ActiveInTree: true, Text.Length: > 0 });

        game.Screen.StepUnseen(5);
        button.SetSpecialTradeFreePriceTurn(false, 0);
        button.SetSpecialTradeFreePriceRound(3);
        Assert.Equal("(3R)", button.PriceText);
    }

    [Fact]
    public void Whoever_has_fallen_can_still_show_a_feeling()
    {
        // The emoticon is shown for the panel's own UnitData, which is taken from the status bar
        // of the playing character.
        var hero = game.Screen.Game.Root.Descendants().OfType<CharacterStatus>().Single(static bar => bar.UnitData.IsPlayingCharacter).UnitData;
        hero.SetDead(true);
        game.Screen.StepUnseen();

        game.Hud.ShowEmoticonChat(hero, 0, isEnemy: false);

        Assert.Single(game.Screen.Game.Root.Descendants().OfType<PopupEmoticonChat>(), static bubble => bubble.ActiveInTree);
    }

    [Fact]
    public void A_game_without_others_waits_for_nobody()
    {
        var session = ArenaGame.Session;
        StepUntil(() => game.Screen.Find("Ready") is not null);
        var round = session.GameManager!.Round;

        // An open choice of skills would lie over the button that is clicked next.
        SceneBase.ReleaseAllPopupResource();
        game.Screen.StepUnseen(30);
        game.Screen.Click("Ready");
        game.Screen.StepUnseen(30);

        // Half a second after the click the next round is already being played, with no other
        // player to confirm.
        Assert.Equal(round + 1, session.GameManager.Round);
        Assert.Equal(BattleState.Playing, session.Battle!.State);
    }
}
