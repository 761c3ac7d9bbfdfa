/*
 * Checks what the battle scene tells the player of items: their values, completed sets,
 * combinations, wishes and loot without room. Both tests prepare a local PVE game, add a
 * SpiedScene by hand and read what its Spy has recorded. The first buys through the session's
 * ItemController and steps the screen after each purchase, the second hands drop events to the
 * scene and then overfills the hero.
 */
using ClientDataContainer;
using GameContents.Battle.Events.UnitEvents;
using GameContents.Battle.Items;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene;
using Vorn.Client.Scenes.BattleScene.Hud;

namespace Vorn.Client.Tests.Battle;

public sealed class ItemEventTests
{
    /// <summary>Both are of the undead and of bone; two of them are a set of each.</summary>
    private const int BoneArmour = 1023;
    private const int BoneStaff = 1071;

    [Fact]
    public void What_an_item_brings_is_told_when_it_comes_and_a_wish_ends_with_its_highest_level()
    {
        using var screen = new BattleScreen();
        BattleLauncher.Parse(new Dictionary<string, string> { ["mode"] = "PVE" })!.Prepare();
        var scene = new SpiedScene();
        screen.Screen.Game.Root.Add(scene);
        Step();
        var session = BattleManager.Instance;
        var hero = session.Battle!.GetPlayingUnit()!;
        hero.ItemInfo.IncreaseGold(10_000, false);
        // Wished for before the first purchase, so that the wish can be seen to outlast level two
        // and to end at level three, where the id becomes -1.
        session.ItemController!.DesiredItemRequest(new ItemRequest(0, ItemRequestType.DesiredItem, BoneArmour, -1));

        Buy(BoneArmour);
        Assert.Equal([("Health + 120", 0), ("Armour + 10", 0.3f)], scene.Spy.ItemTexts);
        Assert.Empty(scene.Spy.Sets);

        Buy(BoneStaff);
        Assert.Equal([(RaceType.Undead, 0), (MaterialType.Bone, 0.4f)], scene.Spy.Sets);

        // Cleared so that only the texts of the combined item are compared, which come from its
        // TID2 template.
        scene.Spy.ItemTexts.Clear();
        Buy(BoneArmour);
        Assert.Equal(2, Assert.Single(scene.Spy.Combined).GetLevel());
        Assert.Equal(TextsOf(scene.Spy.Combined[0].TID2), scene.Spy.ItemTexts.Select(static told => told.Text));
        Assert.Equal(BoneArmour, WishedItem());

        // This third armour finds no equal of its level and stays as it is. Its texts are cleared
        // as well, so only the fourth purchase is judged.
        Buy(BoneArmour);
        scene.Spy.ItemTexts.Clear();
        Buy(BoneArmour); // with its equal, and both with the one of the second level
        var best = scene.Spy.Combined[^1];
        Assert.Equal(3, best.GetLevel());
        Assert.Equal([.. TextsOf(best.TID3), .. TextsOf(best.TID32)], scene.Spy.ItemTexts.Select(static told => told.Text));
        Assert.Equal(-1, WishedItem());

        void Buy(int templateId)
        {
            // The item becomes the hero's only offer before it is requested, and the step lets the
            // scene hear of the purchase.
            var item = session.Battle!.ItemPool.CreateNewItem(hero.Nickname, templateId);
            hero.SetShopItems([item]);
            session.ItemController!.RequestBuyItem(item);
            Step();
        }

        void Step() => screen.Screen.StepUnseen(3);

        static IEnumerable<string> TextsOf(int templateId) =>
            ItemHelper.GetItemSpecWithoutZeroValue(TemplateContainer<ItemsTemplate>.Find(templateId)).Select(static spec => $"{spec.Label} + {spec.Value}");

        int WishedItem() => session.GameManager!.GetBlueTeamDatas()[0].ItemInfo.DesiredItemData.TID;
    }

    [Fact]
    public void Loot_and_wishes_that_found_no_room_are_told_of()
    {
        using var screen = new BattleScreen();
        BattleLauncher.Parse(new Dictionary<string, string> { ["mode"] = "PVE" })!.Prepare();
        var scene = new SpiedScene();
        screen.Screen.Game.Root.Add(scene);
        screen.Screen.StepUnseen(3);
        var hero = scene.Hero.Unit;
        var (kept, sold) = (new ItemData(7000, BoneArmour), new ItemData(7001, BoneStaff));
        // Only this item lies in the friend shop when the two like events are shown, so one text
        // is expected and not two.
        hero.GetParty().PushItemToFriendShop(sold);

        foreach (var item in new[] { kept, sold })
            scene.ShowOfHero(new DropItemEvent(hero.GetUnitInfo(), item, 0, 0));

        Assert.Equal([("No room: sold", 0)], scene.Spy.ItemTexts);

        // Takes up each slot and the whole warehouse, with ids from 8000 on that cannot meet the
        // loot's 7000 and 7001, so that the granted wish finds no room.
        foreach (var (index, template) in TemplateContainer<ItemsTemplate>.Values.Take(Consts.MaxItemSlot + Consts.MaxItemInWarehouse).Index())
            hero.ItemInfo.AddItem(new ItemData(8000 + index, template.Id), forPrecalculation: false);
        hero.SetFirstWishGivableCount(1);
        hero.DesiredItem(BoneArmour);
        screen.Screen.StepUnseen(3);
        // The loot's text was not cleared, so the wish adds the second.
        Assert.Equal(2, scene.Spy.ItemTexts.Count);
    }
}
