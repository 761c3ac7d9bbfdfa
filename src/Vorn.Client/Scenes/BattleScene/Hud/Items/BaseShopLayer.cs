/*
 * Lays out a shop and keeps the icons in its slots in step with a list of offers. SetManager has
 * to come first, then Initialize, which takes the slots from the subclass. Subclasses also supply
 * the icons and decide what RefreshShop shows, with RefreshShopItems to fill the slots, tag the
 * offers and mark teammates' wishes. The hero and the session are read from BattleManager on each
 * use, and the item refreshes do nothing while there is no playing unit.
 */
using ClientDataContainer;
using GameContents.Battle;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Where a hero buys: its own offers, its gold, and new offers for gold. Owned items can be sold here.</summary>
public abstract class BaseShopLayer : Node
{
    public const int SlotCount = 4;
    public const float SlotStep = 126;

    private readonly GoldPanel haveGold = new();
    private readonly ItemIconDropHandler shopDropLayer = new();
    private readonly BlockForTeamFightStage blockForTeamFightStage = new();

    protected BaseShopLayer(RefreshButton refreshButton)
    {
        RefreshButton = refreshButton;
        this.At(548, 544, 732, 172);
        Add([shopDropLayer.At(0, 0, 516, 172), haveGold.At(524, 0), refreshButton]);
        shopDropLayer.Add(Pieces.Well(0, 0, 516, 172));
        shopDropLayer.Add(ShopSlots);
    }

    protected static BattleManager Session => BattleManager.Instance;

    /// <summary>
    /// Looked up anew on each access and null when there is no battle, so methods test it once and
    /// go on with the local variable.
    /// </summary>
    protected static Unit? Hero => BattleManager.Instance.Battle?.GetPlayingUnit();

    protected RefreshButton RefreshButton { get; }

    protected Node ShopSlots { get; } = new();

    protected List<InventorySlot> ShopItems { get; } = [];

    protected IItemManager ItemManager { get; private set; } = null!; // comes before anything else

    public void SetManager(IItemManager manager) => ItemManager = manager;

    /// <summary>
    /// Hands the manager to the slots and the drop layer, so a manager set later does not reach
    /// them from here. Meant to run once: a second call would append another set of slots to
    /// ShopItems.
    /// </summary>
    public virtual void Initialize()
    {
        foreach (var slot in MakeSlots())
        {
            slot.Init(ItemManager, ItemContainerType.Shop);
            ShopItems.Add(slot);
            ShopSlots.Add(slot);
        }

        shopDropLayer.Init(ItemManager, ItemContainerType.Shop);
        Add(blockForTeamFightStage.At(0, 0, 516, 172).Hidden()); // beside the drop layer, so that nothing falls through it
    }

    protected abstract IEnumerable<InventorySlot> MakeSlots();

    protected abstract ItemIconOfShop MakeIcon();

    public abstract void RefreshShop();

    public abstract void RefreshFriendShop();

    public virtual void DesiredItemButtonRefresh(ItemData? desiredItemData)
    {
    }

    public virtual void RefreshAllItems() => RefreshIcons(ShopItems);

    public virtual void UpdateConcurrentlyCalculatedUI() => UpdateCombatPower(ShopItems);

    /// <summary>
    /// Renews what the icons show without changing which item lies where. Each icon gets back its
    /// own manager and container type, so the method works for slots of different containers. Empty
    /// slots and icons of other kinds are passed over.
    /// </summary>
    protected void RefreshIcons(List<InventorySlot> slots)
    {
        foreach (var slot in slots)
        {
            if (slot.GetItemIcon() is not ItemIconOfShop icon || icon.GetItemData() is not { } item || Hero is not { } hero)
                continue;

            icon.Refresh(item, icon.GetManager(), icon.GetItemContainerType(), hero);
            RefreshDesiredItem(icon);
        }
    }

    protected static void UpdateCombatPower(List<InventorySlot> slots)
    {
        for (var i = 0; i < slots.Count; i++)
            slots[i].GetItemIcon()?.RefreshCombatPower();
    }

    /// <summary>
    /// Matches slots and offers by position: slot i shows items[i], and slots past the end of the
    /// list are emptied. With 4 slots and 3 offers, slot 3 is cleared.
    /// </summary>
    protected void RefreshShopItems(List<InventorySlot> slots, List<ItemData> items, ItemContainerType type)
    {
        if (Hero is not { } hero)
            return;

        var recommended = GetRecommendedItemIndex(items);
        for (var i = 0; i < slots.Count; i++)
        {
            var item = i < items.Count ? items[i] : null;
            // The icon is replaced only when the item differs; an unchanged offer keeps its icon
            // and is merely refreshed below. An empty slot without an offer compares null with
            // null and is left alone.
            if (slots[i].GetItemIcon()?.GetItemData() != item)
            {
                slots[i].DeleteItem();
                if (item is not null)
                    slots[i].SetItemIcon(MakeIcon());
            }

            if (item is null || slots[i].GetItemIcon() is not ItemIconOfShop icon)
                continue;

            DecideItemTagType(i, recommended, item, icon); // before the refresh, which shows it
            icon.Refresh(item, ItemManager, type, hero);
            RefreshDesiredItem(icon);
        }
    }

    /// <summary>The first of the best ones. -1 when none is better than what the hero finds on average.</summary>
    public static int GetRecommendedItemIndex(List<ItemData> items)
    {
        if (Hero is not { } hero)
            return -1;

        var recommendations = ItemRecommendationHolder.Instance;
        // The average is the bar to clear, and only a strictly higher point counts. With an
        // average of 50, the points 40, 60, 60 give index 1, while a single 50 gives -1.
        var best = recommendations.GetAverageRecommendationPoint(hero.GetTemplateId());
        var index = -1;
        for (var i = 0; i < items.Count; i++)
        {
            // Such an item is passed over however many points it would get.
            if (hero.ItemInfo.HaveThreeLevelItem(items[i].TID))
                continue;

            var point = recommendations.GetRecommendationPoint(hero.GetTemplateId(), items[i].TID, checkMaterial: true);
            if (point > best)
                (best, index) = (point, i);
        }

        return index;
    }

    /// <summary>
    /// Runs only after RefreshShopItems has found a hero, which is why Hero is used without a test.
    /// A maximumIndex of -1 equals no slot's index, which leaves only Combinable and None.
    /// </summary>
    private static void DecideItemTagType(int index, int maximumIndex, ItemData item, ItemIconOfShop itemIcon)
    {
        var isCombinable = Hero!.ItemInfo.CanCombine(item, checkJustInventory: false);
        itemIcon.SetTagType((index == maximumIndex, isCombinable) switch
        {
            (true, true) => ItemTagType.HardRecommended,
            (true, false) => ItemTagType.Recommended,
            (false, true) => ItemTagType.Combinable,
            _ => ItemTagType.None,
        });
    }

    /// <summary>Names the teammate who wishes for the item, the last one of several.</summary>
    public void RefreshDesiredItem(ItemIcon itemIcon)
    {
        if (Session.GameManager is not { } game || Hero is not { } hero)
            return;

        var wisher = "";
        foreach (var mate in GetTeam(game, hero))
        {
            // Leaves out the hero, a wish whose TID is -1, which stands for no wish, and teammates
            // without a related battle. An icon without an item yields null here and matches no
            // wish.
            if (mate.Nickname != hero.Nickname && mate.ItemInfo.DesiredItemData is { TID: not -1 } wish && wish.TID == itemIcon.GetItemData()?.TID
                && game.GetRelatedBattle(mate.Nickname) is not null)
            {
                wisher = mate.Nickname;
            }
        }

        // Also called when nobody matched, so that the name of an earlier wisher does not stay on
        // the icon.
        itemIcon.SetDesiredItemTag(wisher);
    }

    /// <summary>
    /// Whoever is not a player of the blue team is taken to belong to the red one.
    /// </summary>
    protected static List<CharacterRelatedDatas> GetTeam(GameManager game, Unit hero) =>
        game.IsBlueTeamPlayer(hero.Nickname) ? game.GetBlueTeamDatas() : game.GetRedTeamDatas();

    public void SetPlayingCharacter(UnitData unitData) => haveGold.SetPlayingCharacter(unitData);

    public void RefreshGold() => haveGold.Refresh();

    public void RefreshRefreshButton() => RefreshButton.SetPrice();

    public RefreshButton GetRefreshButton() => RefreshButton;

    public void HideRefreshButton() => RefreshButton.Active = false;

    public void RestoreRefreshButton() => RefreshButton.Active = true;

    /// <summary>In fights against players and bosses everybody fights with what they brought.</summary>
    protected void BlockInFightsThatCount()
    {
        if (Session.GameManager is { } game && (game.IsRoundBetweenPlayers() || (game.GameMode == GameMode.PVEStory && game.IsBossRoundOfStory())))
            SetBlockInventoryForTeamFightStage();
    }

    /// <summary>
    /// Can also lift the block: once the battle has ended, the same call opens the shop again. The
    /// kind of round is not checked here but in BlockInFightsThatCount.
    /// </summary>
    public void SetBlockInventoryForTeamFightStage() => blockForTeamFightStage.Active = !Session.IsBattleEnded();

    public bool IsBlocking() => blockForTeamFightStage.Active;

    public void SetDropMark(bool isActive, string text) => shopDropLayer.SetDropMark(isActive, text);
}
