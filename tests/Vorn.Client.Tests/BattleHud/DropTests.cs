/*
 * Drags item icons around the battle panel and checks what becomes of the items, and how an open
 * drag gets along with the choice of a skill. The constructor builds one fixed starting position
 * and gives its items letters, so that a whole state reads as a short string such as "abc|de":
 * worn items, a bar, stored items. Owned writes that string from the hero's data and Shown from
 * the visible slots; a drop has to change both alike.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;
using static Vorn.Client.Constants.ItemContainerType;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Tests.BattleHud;

public sealed class DropTests : IDisposable
{
    private readonly ArenaGame game = new();

    /// <summary>a, b and c are worn, d and e stored; s is in the shop and f in the friends' shop.</summary>
    private readonly Dictionary<int, char> letters = [];

    public DropTests()
    {
        var items = ArenaGame.Hero.ItemInfo;
        var offered = items.GetItemDatasInShop().ConvertAll(static item => item.TID);
        // Kinds that the shop offers are left out, because equal items merge: a bought s would
        // otherwise vanish into one of the hero's own.
        int[] kinds = [.. TemplateContainer<ItemsTemplate>.Values.Select(static item => item.Id).Where(id => !offered.Contains(id)).Take(6)];
        game.Give(kinds[..5]);
        // Index 3 is right both times. Once d has left a, b, c, d, e, the item e moves up from
        // index 4 to 3.
        foreach (var letter in "de")
            items.MoveItemToWarehouse(items.GetItemDatasInInventory()[3].Id);
        var friendly = ArenaGame.Session.Battle!.ItemPool.CreateNewItem("a friend", kinds[5]);
        ArenaGame.Hero.AddItemToFriendShopByTutorial(friendly);
        game.Hud.RefreshMyContainer();
        // Letters follow the lists as they are after the moves, worn items first, so a, b, c are
        // worn and d, e stored.
        foreach (var (letter, item) in "abcde".Zip(items.GetItemDatasInInventory().Concat(items.GetItemDatasInWarehouse())))
            letters[item.Id] = letter;
        (letters[items.GetItemDatasInShop()[0].Id], letters[friendly.Id]) = ('s', 'f');
        game.Screen.StepUnseen(2);
    }

    public void Dispose() => game.Dispose();

    private string Owned => $"{Write(ArenaGame.Hero.ItemInfo.GetItemDatasInInventory())}|{Write(ArenaGame.Hero.ItemInfo.GetItemDatasInWarehouse())}";

    /// <summary>
    /// Empty slots drop out here, so a gap between two items would not show in the string. An item
    /// without a letter throws.
    /// </summary>
    private string Shown => string.Join('|', new[] { Inventory, Warehouse }.Select(type =>
        string.Concat(game.SlotsOf(type).Select(slot => slot.GetItemIcon()?.GetItemData()).OfType<ItemData>().Select(item => letters[item.Id]))));

    private string Write(List<ItemData> items) => string.Concat(items.Select(item => letters[item.Id]));

    /// <summary>
    /// A drop on a taken place swaps: a on stored place 1 gives "ebc|da". A drop on an empty place
    /// of the other container appends: a on stored place 2 gives "bc|dea". Within its own container
    /// an item dropped on an empty place stays where it was. What is bought goes to the worn items
    /// even when dropped on the store, as s on stored place 3 gives "abcs|de". The last value is
    /// the sign of the change in gold: 1 for a sale, -1 for a purchase.
    /// </summary>
    [Theory]
    [InlineData('a', Warehouse, 2, "bc|dea", 0)]
    [InlineData('a', Warehouse, 1, "ebc|da", 0)]
    [InlineData('d', Inventory, 5, "abcd|e", 0)]
    [InlineData('d', Inventory, 1, "adc|be", 0)]
    [InlineData('a', Inventory, 2, "cba|de", 0)]
    [InlineData('a', Inventory, 6, "abc|de", 0)]
    [InlineData('a', Inventory, 0, "abc|de", 0)]
    [InlineData('d', Warehouse, 1, "abc|ed", 0)]
    [InlineData('d', Warehouse, 3, "abc|de", 0)]
    [InlineData('b', Shop, 2, "ac|de", 1)]
    [InlineData('b', FriendShop, 2, "ac|de", 1)]
    [InlineData('e', Shop, 0, "abc|d", 1)]
    [InlineData('e', FriendShop, 3, "abc|d", 1)]
    [InlineData('s', Inventory, 4, "abcs|de", -1)]
    [InlineData('s', Inventory, 0, "abcs|de", -1)]
    [InlineData('s', Warehouse, 3, "abcs|de", -1)]
    [InlineData('s', Shop, 2, "abc|de", 0)]
    [InlineData('s', FriendShop, 2, "abc|de", 0)]
    [InlineData('f', Inventory, 7, "abcf|de", -1)]
    [InlineData('f', Warehouse, 0, "abcf|de", -1)]
    [InlineData('f', Shop, 1, "abc|de", 0)]
    public void An_item_does_what_the_place_it_is_dropped_on_stands_for(char item, ItemContainerType target, int place, string expected, int goldSign)
    {
        Assert.Equal("abc|de", Owned);
        var gold = ArenaGame.Hero.ItemInfo.GetGold();

        // The other offers in the shop have no letter, hence TryGetValue instead of the indexer.
        game.Screen.Drag(game.Icons.Single(icon => letters.TryGetValue(icon.GetItemData()!.Id, out var letter) && letter == item), PlaceOf(target, place));
        game.Screen.StepUnseen(5);

        Assert.Equal(expected, Owned);
        Assert.Equal(expected, Shown);
        Assert.Equal(goldSign, Math.Sign(ArenaGame.Hero.ItemInfo.GetGold() - gold));
    }

    [Fact]
    public void An_item_that_is_caught_on_its_way_home_still_finds_its_slot()
    {
        var icon = game.SlotsOf(Inventory)[0].GetItemIcon()!;
        // Home is read once, before the first drag. The target is a bare node and no slot, so the
        // icon has to fly back.
        var (home, field) = (icon.Position, new Node().At(600, 300));
        game.Screen.Game.Root.Add(field);

        for (var i = 0; i < 3; i++)
        {
            game.Screen.DragUnseen(icon, field);
            game.Screen.StepUnseen(2);
            // Proves that the icon is still in flight, so the next round really catches it in
            // midair. An icon that took the place where it was caught for its home would fail the
            // last check.
            Assert.NotEqual(home, icon.Position);
        }

        game.Screen.StepUnseen(30);
        Assert.Equal(home, icon.Position);
    }

    [Fact]
    public void A_skill_to_choose_waits_until_the_player_has_let_go()
    {
        var (icon, target) = (game.SlotsOf(Inventory)[0].GetItemIcon()!, PlaceOf(Warehouse, 2));
        // The drag is done by hand here, because the popup has to open between press and release.
        var pointer = game.Screen.Game.Pointer;
        pointer.Press(icon.ToWorld(icon.Size / 2));
        pointer.MoveTo(target.ToWorld(target.Size / 2));
        game.Screen.StepUnseen();
        var popup = SceneBase.OpenPopup<PopupSkillLevelUp>();
        popup.Init(new SkillLevelUpController(), ArenaGame.Hero.GetProperSkillSet().ReservedSkills[..3], static () => { });
        popup.Show();
        game.Screen.StepUnseen(30);
        pointer.Release(target.ToWorld(target.Size / 2));
        game.Screen.StepUnseen(40);

        // The drop still counts although the popup was opened during the drag.
        Assert.Equal("bc|dea", Owned);
        Assert.DoesNotContain(game.Screen.Clickables, static node => node is SkillCandidateData); // the cards still move
        // The cards cannot be clicked 40 frames after the release, but can be after 70.
        game.Screen.StepUnseen(30);
        Assert.Contains(game.Screen.Clickables, static node => node is SkillCandidateData);
        SceneBase.ReleaseAllPopupResource();
    }

    [Fact]
    public void Skills_to_choose_make_way_for_a_message()
    {
        var popup = SceneBase.OpenPopup<PopupSkillLevelUp>();
        popup.Init(new SkillLevelUpController(), ArenaGame.Hero.GetProperSkillSet().ReservedSkills[..3], static () => { });
        popup.Show();
        game.Screen.StepUnseen(30);
        JinterUIManager.ShowAlert("", "The line is gone.");
        game.Screen.StepUnseen(30);
        // The popup is not closed by the message; its cards merely stop being clickable and come
        // back once the message is answered.
        Assert.DoesNotContain(game.Screen.Clickables, static node => node is SkillCandidateData);

        game.Screen.Click("OK");
        game.Screen.StepUnseen(60);
        Assert.Equal(0, JinterUIManager.PopupCount);
        Assert.Contains(game.Screen.Clickables, static node => node is SkillCandidateData);
        SceneBase.ReleaseAllPopupResource();
    }

    /// <summary>A battle never waits for somebody who isn't there.</summary>
    [Fact]
    public void A_skill_is_chosen_behind_a_message_that_nobody_answers()
    {
        ArenaGame.Session.SkillLevelUpController!.SetAskedPopup(true); // the game asks nothing itself
        var popup = SceneBase.OpenPopup<PopupSkillLevelUp>();
        popup.Init(new SkillLevelUpController(), ArenaGame.Hero.GetProperSkillSet().ReservedSkills[..3], static () => { });
        popup.Show();
        game.Screen.StepUnseen(60);
        JinterUIManager.ShowAlert("", "The line is gone.");
        // With the second before the message this makes fourteen seconds, and the choice is still
        // open. Three more seconds end it, although the message still stands there as the one
        // counted popup.
        game.Screen.StepUnseen(60 * 13);
        Assert.True(SceneBase.IsOpenPopup<PopupSkillLevelUp>());

        game.Screen.StepUnseen(60 * 3);

        Assert.False(SceneBase.IsOpenPopup<PopupSkillLevelUp>());
        Assert.Equal(1, JinterUIManager.PopupCount);
    }

    /// <summary>
    /// Both shops share one run of cells in tree order, and the friends' shop starts at the fifth.
    /// Place 3 there is cell 3 + 4 = 7, while place 3 in the hero's own shop is cell 3.
    /// </summary>
    private Node PlaceOf(ItemContainerType type, int place) => type is Inventory or Warehouse
        ? game.SlotsOf(type)[place]
        : game.Screen.Game.Root.Descendants().OfType<ShopCell>().Where(static cell => cell.ActiveInTree).ElementAt(place + (type == FriendShop ? 4 : 0));
}
