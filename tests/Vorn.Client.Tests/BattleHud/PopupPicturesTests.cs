/*
 * Opens the windows and small parts of a battle by clicks or by direct calls, saves a picture of
 * each state and checks a few facts that a picture alone would not guard. Each test starts its own
 * ArenaGame, so none sees the items or popups of another. Waits given in seconds let windows
 * finish moving before the picture is taken. Where the choice of skills could open by itself and
 * cover the scene, it is marked as asked beforehand.
 */
using ClientDataContainer;
using GameContents.Battle.Skills;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Tests.Scenes;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Tests.BattleHud;

/// <summary>Everything that can open over a battle, opened as a player does it. Leaves a picture of each for people to look at.</summary>
public sealed class PopupPicturesTests
{
    [Fact]
    public void Everything_opens_with_a_click_and_closes_with_another_beside_it()
    {
        using var game = new ArenaGame();
        ArenaGame.Session.SkillLevelUpController!.SetAskedPopup(true); // nothing else opens
        // The three calls overlap: the first kind comes three times, the second and third twice,
        // the others once. Equal items merge, so the panel shows items of different levels.
        game.Give(ArenaGame.Kinds(7));
        game.Give(ArenaGame.Kinds(3));
        game.Give(ArenaGame.Kinds(1));
        game.Screen.StepSeconds(2);
        game.SavePng("panel");

        Look("item", static (game) => game.Screen.Click(game.SlotsOf(ItemContainerType.Inventory)[0].GetItemIcon()!));
        Look("item-parts", static (game) =>
        {
            game.Screen.Click(game.SlotsOf(ItemContainerType.Inventory)[0].GetItemIcon()!);
            game.Screen.StepSeconds(0.3);
            game.Screen.Click("detail");
        });
        Look("offer", static (game) => game.Screen.Click(game.SlotsOf(ItemContainerType.Shop)[1].GetItemIcon()!));
        Look("set", static (game) => game.Screen.Click(game.Screen.Game.Root.Descendants().OfType<SetEffectIcon>().First()));
        Look("wish", static (game) => game.Screen.Click("wish"));
        Look("unwish", static (game) =>
        {
            // With a wish already set, the same button opens a different window from the one
            // above.
            game.Hud.DesiredItemButtonRefresh(new ItemData(-1, ArenaGame.Kinds(1)[0]));
            game.Screen.Click("wish");
        });
        Look("hero", static (game) => game.Screen.Click("entry of " + ArenaGame.Hero.Nickname), isToRead: true);
        Look("log", static (game) => game.Screen.Click("battle-log"), isToRead: true);
        Look("status", static (game) => game.Screen.Click("battle-status"), isToRead: true);
        Look("others", static (game) => game.Screen.Click("other-battles"), isToRead: true);

        // What is only to be read closes with a click on it, too.
        void Look(string name, Action<ArenaGame> open, bool isToRead = false)
        {
            open(game);
            game.Screen.StepSeconds(0.6);
            Assert.True(UIManager.HasAnyPopup(), name);
            game.SavePng(name);
            // The last child of the canvas is the popup that was opened last.
            var popup = game.Hud.PopupCanvas.Children.OfType<PopupBase>().Last();
            // A popup that is only to be read must be reached itself by a click, so the expected
            // list holds just the popup; for the others it is empty. The name stands on both sides
            // so that a failed comparison tells which window it was.
            Assert.Equal((name, string.Join(' ', isToRead ? [popup] : Array.Empty<Node>())), (name, string.Join(' ', PopupSurface.FindReached(game.Screen, popup))));
            // A point at the left edge of the screen, beside the popups, where a click has to
            // close them.
            game.Screen.Click(new System.Numerics.Vector2(4, 400));
            game.Screen.StepSeconds(0.2);
            Assert.False(UIManager.HasAnyPopup(), name);
            // The darkened background must go together with its popup, or it would remain over the
            // battle.
            Assert.Null(game.Screen.Find("popup background"));
        }
    }

    /// <summary>Its first floors have the numbers of the first stages, where the lessons keep what the player has bought.</summary>
    [Fact]
    public void In_the_clan_dungeon_items_can_be_sold_at_once()
    {
        using var game = new ArenaGame("PVEClanDungeon");
        game.Give(ArenaGame.Kinds(1));

        game.Screen.Click(game.SlotsOf(ItemContainerType.Inventory)[0].GetItemIcon()!);
        game.Screen.StepSeconds(0.6);

        // Both buttons must be there straight after the item was given, in the first round of this
        // mode.
        Assert.NotNull(game.Screen.Find("sell"));
        Assert.NotNull(game.Screen.Find("move"));
    }

    [Fact]
    public void What_lies_beside_the_popups()
    {
        using var game = new ArenaGame();
        var skill = game.Screen.Game.Root.Descendants().OfType<SkillIcon>().First();
        // The tip appears when the pointer rests on the icon, without a press.
        game.Screen.Game.Pointer.MoveTo(skill.ToWorld(skill.Size / 2));
        game.Screen.StepSeconds(0.5);
        game.SavePng("skill-tip");
        Assert.True(game.Screen.Game.Root.Descendants().OfType<SkillDesc>().Single().ActiveInTree);
        game.Screen.Game.Pointer.MoveTo(default);
        // Two frames after the pointer has left, the tip is gone again.
        game.Screen.Step(2);
        Assert.DoesNotContain(game.Screen.Game.Root.Descendants().OfType<SkillDesc>(), static desc => desc.ActiveInTree);
        game.Screen.Click(skill); // is a click on its hero
        Assert.True(UIManager.HasAnyPopup());
        UIManager.CloseAllPopup();

        game.Give(ArenaGame.Kinds(6));
        // Something from the shop is held over one part of the screen and something worn over
        // another, so the pictures show what the panel offers during each kind of drag.
        Hold("drag-offer", game.SlotsOf(ItemContainerType.Shop)[1], new(180, 480));
        Hold("drag-item", game.SlotsOf(ItemContainerType.Inventory)[0], new(700, 440));

        game.Screen.Click("emote");
        game.Screen.Click("round map");
        game.Screen.StepSeconds(0.3);
        game.SavePng("faces");
        game.Screen.Click(game.Screen.Game.Root.Descendants().OfType<EmoticonSlot>().First());
        game.Screen.StepSeconds(0.6);
        game.SavePng("face");
        // Exactly one bubble, so a single click on a face shows it once.
        Assert.Single(game.Screen.Game.Root.Descendants().OfType<PopupEmoticonChat>(), static bubble => bubble.ActiveInTree);

        // Between two rounds there is more time for it, and windows stand over the field.
        game.Screen.Click("round map");
        // The windows that stand between two rounds are called up directly, since waiting for the
        // end of a round would take long.
        game.Screen.Game.Root.Descendants().OfType<ChoiceStartPoint>().Single().Show(isPvpRound: false);
        game.Screen.Game.Root.Descendants().OfType<ToastTimer>().Single().Show();
        game.Screen.Game.Root.Descendants().OfType<NoticePrinter>().Single().AddNotice(new("Somebody has left the battle.", 2000));
        game.Hud.HideBars();
        game.Screen.StepSeconds(0.5);
        game.Screen.Click("emote");
        game.Screen.StepSeconds(0.5);
        game.SavePng("faces-between-rounds");
        // Faults carry the name of the type that shows the text, so this looks for trouble with
        // the notice alone and ignores other faults in this crowded scene.
        Assert.DoesNotContain(TextFaults.Find(game.Screen), static fault => fault.Contains(nameof(NoticePrinter), StringComparison.Ordinal));
        game.Screen.Click(game.Screen.Game.Root.Descendants().OfType<EmoticonSlot>().First());
        game.Screen.StepSeconds(0.6);
        game.SavePng("face-between-rounds");
        Assert.Single(game.Screen.Game.Root.Descendants().OfType<PopupEmoticonChat>(), static bubble => bubble.ActiveInTree);
        game.Screen.Click("arrow-down");
        game.Screen.StepSeconds(0.5);
        game.SavePng("hidden");

        void Hold(string name, InventorySlot slot, System.Numerics.Vector2 place)
        {
            var pointer = game.Screen.Game.Pointer;
            pointer.Press(slot.ToWorld(slot.Size / 2));
            pointer.MoveTo(place);
            game.Screen.Step(5);
            // The picture is taken while the button is still down; after the release the drag
            // would be over.
            game.SavePng(name);
            pointer.Release(place);
            game.Screen.StepSeconds(0.3);
        }
    }

    [Fact]
    public void A_heros_details_follow_what_it_wears()
    {
        using var game = new ArenaGame();
        ArenaGame.Session.SkillLevelUpController!.SetAskedPopup(true);
        game.Give(ArenaGame.Kinds(1));
        // The window is opened before the items arrive, because the test is about whether an open
        // window keeps up.
        game.Screen.Click("entry of " + ArenaGame.Hero.Nickname);
        game.Screen.StepUnseen(30);
        var details = game.Screen.Game.Root.Descendants().OfType<PopupCharacterDetailInformation>().Single();
        var health = details.Descendants().OfType<UILabelAndValue>().First();
        Assert.Contains("/", health.Text);

        // Four different items of one material, so that its set takes effect and raises the hero's
        // health.
        var light = TemplateContainer<ItemsTemplate>.Values.Where(static item => item.Material == MaterialType.Light).Select(static item => item.Id).Take(4).ToArray();
        // Added to the hero without ArenaGame.Give, which would also refresh the panel. The open
        // window has to notice the change by itself.
        foreach (var template in light)
            ArenaGame.Hero.ItemInfo.AddItem(ArenaGame.Session.Battle!.ItemPool.CreateNewItem(ArenaGame.Hero.Nickname, template), forPrecalculation: false);
        game.Screen.StepUnseen(5);
        game.SavePng("hero-of-light");

        var bonus = ArenaGame.Hero.ItemInfo.GetMaterialSetInfo(MaterialType.Light).Value1;
        // The text starts with the full maximum, bonus included, followed by the bonus in green
        // brackets. StartsWith leaves open what comes after that.
        Assert.StartsWith($"{MainControl.ParseProperty(ArenaGame.Hero.GetMaxHp())} <size=20><color=#2d7a33ff>(+{MainControl.ParseProperty(bonus)})", health.Text);
        var power = ArenaGame.Hero.GetCurrentTotalPower();
        // Each icon has to show the share that its item has in the hero's power. The total is read
        // once beforehand, so that all shares refer to the same value.
        Assert.All(details.Descendants().OfType<ItemIcon>(), icon =>
            Assert.Contains(icon.Descendants().OfType<Label>(), label => label.Text == MainControl.ParseProperty(ItemIcon.GetPowerOfWornItem(ArenaGame.Hero, icon.GetItemData()!, power))));
    }

    [Fact]
    public void Small_parts()
    {
        using var game = new ArenaGame();
        ArenaGame.Session.SkillLevelUpController!.SetAskedPopup(true);
        var hero = ArenaGame.Hero;
        // Skills for movement are left out. The hero's other skills come first and the reserved
        // ones fill up the four.
        var skills = hero.GetAllSkills().Where(static skill => !skill.IsMoveSkill).Concat(hero.GetProperSkillSet().ReservedSkills).Take(4).ToArray();
        var icons = skills.Select(static _ => new SkillIconWithLevelAndDesc()).ToArray();
        for (var i = 0; i < icons.Length; i++)
        {
            game.Screen.Game.Root.Add(icons[i].At(300 + i * 156, 300));
            // The four icons differ on purpose: i / 3 gives 0, 0, 0, 1, and the third icon has
            // neither name nor description.
            icons[i].Refresh(skills[i], i, i / 3, isNameShow: i != 2, isDescShow: i != 2);
        }

        var (buy, tooDear, gold) = (new ItemBuyTextForButton(), new ItemBuyTextForButton(), new GoldPanel());
        buy.SetActive();
        tooDear.SetDeactive();
        gold.SetPlayingCharacter(new UnitData(hero, true, 0));
        gold.Refresh();
        game.Screen.Game.Root.Add(
        [
            new Button(Looks.Green) { buy.Stretched() }.At(940, 200, 200, 72), new Button(Looks.Green) { tooDear.Stretched() }.At(940, 290, 200, 72),
            gold.At(940, 380), new GetPriest().At(820, 72),
        ]);

        // Leaves exactly 5 gold whatever the hero had before: with 2000 in hand, 1995 are taken
        // away.
        hero.ItemInfo.DecreaseGold(hero.ItemInfo.GetGold() - 5, force: true);
        // The offers have to be drawn again after the gold has changed, or the picture would still
        // show them as affordable.
        game.Hud.RefreshAllItems();
        game.Hud.RefreshGold();
        game.Screen.StepUnseen(40);
        game.SavePng("too-dear");
        game.Hud.GetInventoryManager().ChangeShopMode(true);
        game.Hud.RefreshMyShop();

        // The description opens between 15 and 25 frames of holding. Each call of Hold lets go
        // first, so the second one counts from zero and does not continue the first.
        Hold(icons[1], 15);
        Assert.DoesNotContain(icons[1].Descendants().OfType<Label>(), static label => label.ActiveInTree && label.Text.EndsWith('칸'));
        Hold(icons[1], 25);
        game.SavePng("small-parts");
        Assert.Contains(icons[1].Descendants().OfType<Label>(), static label => label.ActiveInTree && label.Text.EndsWith('칸'));
        // This icon was made with isDescShow false, so even 60 frames bring up nothing. The check
        // covers all icons and so also proves that the description of the second one has closed
        // after the release.
        Hold(icons[2], 60);
        Assert.DoesNotContain(icons.SelectMany(static icon => icon.Descendants().OfType<Label>()), static label => label.ActiveInTree && label.Text.EndsWith('칸'));

        void Hold(Node node, int frames)
        {
            // Ends the hold of the call before; without it the pointer would still be down when
            // the next press comes.
            game.Screen.Game.Pointer.Release(default);
            game.Screen.StepUnseen(40); // or it is a second click
            game.Screen.Game.Pointer.Press(node.ToWorld(node.Size / 2));
            game.Screen.StepUnseen(frames);
        }
    }

    [Fact]
    public void An_item_that_a_teammate_has_bought_closes_its_details()
    {
        using var game = new ArenaGame();
        ArenaGame.Session.SkillLevelUpController!.SetAskedPopup(true);
        var item = ArenaGame.Session.Battle!.ItemPool.CreateNewItem("a friend", ArenaGame.Kinds(1)[0]);
        // Puts the item into the friends' shop directly, so no second player is needed.
        ArenaGame.Hero.AddItemToFriendShopByTutorial(item);
        game.Hud.RefreshMyContainer();
        game.Screen.Click(game.SlotsOf(ItemContainerType.FriendShop)[0].GetItemIcon()!);
        var details = game.Screen.Game.Root.Descendants().OfType<PopupItemDetail>().Single();

        // Nothing has been sold yet, so this first call must leave the window open.
        details.RemoveIfSold();
        Assert.True(UIManager.HasAnyPopup());
        // A new owner is all that marks the item as bought by someone else; the next call has to
        // close the window because of it.
        item.Owner = "somebody else";
        details.RemoveIfSold();
        Assert.False(UIManager.HasAnyPopup());
    }

    [Fact]
    public void Skills_trades_and_ends()
    {
        using var game = new ArenaGame();
        var hero = ArenaGame.Hero;
        // Three kinds of card side by side: a skill the hero already has, an ultimate one and the
        // first in reserve.
        List<Skill> candidates = [hero.GetAllSkills().First(static skill => !skill.IsMoveSkill), .. hero.GetProperSkillSet().ReservedSkills.Where(static skill => skill.Template.SkillCategory == SkillCategoryType.Ultimate).Take(1), hero.GetProperSkillSet().ReservedSkills[0]];
        var popup = SceneBase.OpenPopup<PopupSkillLevelUp>();
        popup.Init(new SkillLevelUpController(), candidates, static () => { });
        popup.Show();
        // Long enough for the pointing finger, which is not there after four seconds but is after
        // six.
        game.Screen.StepSeconds(6);
        game.SavePng("skills");
        // Cards are found by the text id of their skill, not by their place.
        game.Screen.Click(candidates[1].GetTemplateStringId());
        game.Screen.StepSeconds(0.5);
        game.SavePng("skill-chosen");
        SceneBase.ReleaseAllPopupResource();

        var trader = new SpecialTradeSelector();
        trader.BuildOnce();
        var trades = TemplateContainer<StageSpecialTradesTemplate>.Values.ToArray();
        // Every fifth trade is taken, at indexes 0, 5 and 10, to get offers that differ. The
        // middle one carries 3 where the others carry 340.
        trader.Setup([.. new[] { 1001, 1014, 1003 }.Select((id, index) => (TemplateContainer<CharactersTemplate>.Find(id), trades[index * 5], (Action)(static () => { }), index == 1 ? 3 : 340))]);
        UIManager.SetPopup(trader);
        game.Screen.StepSeconds(0.4);
        var poor = trader.Descendants().OfType<SpecialTrade>().ElementAt(1);
        poor.OnClickBuy(); // for all that there is
        // The trader is told of 20 gold after the click, and the offer that was clicked must then
        // show 20 and not an older amount.
        trader.RefreshSpecialTradeGold(20);
        game.Screen.StepSeconds(0.6);
        game.SavePng("trade");
        Assert.Equal("20", poor.Descendants().OfType<NumberLabel>().Single().Text);
        UIManager.CloseAllPopup();

        UIManager.ShowConfirmAlert("Notice", "You already own this item at the highest level.", PopupConfirmAlert.PopupType.YesOrNo);
        game.Screen.StepSeconds(0.4);
        game.SavePng("question");
        UIManager.CloseAllPopup();

        // Outside of battles between players just the defeat is shown; the other three cover each
        // result between players.
        foreach (var (result, isPvp) in new[] { (BattleResult.Win, true), (BattleResult.Lose, true), (BattleResult.Draw, true), (BattleResult.Lose, false) })
        {
            var end = SceneBase.OpenPopup<PopupBattleEnd>();
            end.Init(result, isPvp, static () => { });
            end.Show();
            game.Screen.StepSeconds(0.6);
            game.SavePng($"end-{result}-{isPvp}");
            // Released in each round, so that the next result opens in a fresh popup and the
            // pictures show one ending each.
            SceneBase.ReleaseAllPopupResource();
        }
    }
}
