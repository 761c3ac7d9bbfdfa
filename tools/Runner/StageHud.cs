/*
 * Puts the battle's HUD and the round information over a field, with the hero's bags, shops and
 * purse filled beforehand. The constructor does it all in one go: it builds the HUD, fills the
 * hero, adds the units and then refreshes what the HUD shows. After that, OnEveryFrame keeps the
 * calculated values and action gauges moving.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Engine;

namespace Runner;

/// <summary>A player's screen with everything on it: full bags, full shops, sets, skills, a round to read about.</summary>
internal sealed class StageHud : Node
{
    private readonly UIManager hud;

    public StageHud(MainLayer field, List<UnitData> units, Unit hero)
    {
        this.Stretched();
        hud = new UIManager(field);
        var round = new PveRoundInformation(new ToastTimer());
        Add([hud, round]);
        round.Show();
        round.SetRound(3);
        // Comes before the refreshes below, which would otherwise show the bags and gold as they
        // were.
        Fill(hero);
        units.ForEach(hud.AddUnit);
        hud.RefreshAllItems();
        hud.RefreshMyContainer();
        hud.RefreshGold();
    }

    /// <summary>Numbers and bars over the fighters.</summary>
    public FieldHud Field => hud.Children.OfType<FieldHud>().Single();

    protected override void OnEveryFrame()
    {
        hud.UpdateConcurrentlyCalculatedUI();
        hud.UpdateActionGauges();
    }

    private static void Fill(Unit hero)
    {
        var (items, pool) = (hero.ItemInfo, hero.Battle.ItemPool);
        var kinds = TemplateContainer<ItemsTemplate>.Values.Select(static item => item.Id).ToArray();
        // Enough different items for all slots and the warehouse; with fewer templates than that,
        // some places stay empty.
        foreach (var kind in kinds.Take(Consts.MaxItemSlot + Consts.MaxItemInWarehouse))
            items.AddItem(pool.CreateNewItem(hero.Nickname, kind), forPrecalculation: false);
        items.SetShopItems([.. kinds.TakeLast(4).Select(kind => pool.CreateNewItem(hero.Nickname, kind))]);
        // The four kinds before those in the hero's own shop: of 20 kinds, the friend's shop gets
        // the 13th to 16th and the own shop the 17th to 20th.
        foreach (var kind in kinds.TakeLast(8).Take(4))
            hero.AddItemToFriendShopByTutorial(pool.CreateNewItem("a friend", kind));
        items.IncreaseGold(500, false);
    }
}
