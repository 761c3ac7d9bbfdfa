using System.Globalization;
using System.Numerics;
using System.Text;
using ClientDataContainer;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Motion;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>
/// One of a hero's items in a battle, to be clicked and dragged. It changes nothing by itself: its manager decides what a drop
/// asks for, and the next refresh shows what came of it.
/// </summary>
public class ItemIcon : Node
{
    private const int LongestTag = 6; // bytes
    private const float DraggedScale = 1.15f;
    private const float ReturnTime = 0.12f;

    private readonly CombatPowerLabel combatPower;
    private readonly Tag nicknameTag = new("blue", -8, -14);
    private Unit? unit;
    private bool isPowerDue;
    private Node? initialParent;
    private Vector2 initialPosition;
    private Tween? wayHome;

    public ItemIcon(float size = 68)
    {
        this.Sized(size, size);
        ItemPicture = new ItemPicture(size);
        combatPower = new CombatPowerLabel(size + 5, -7);
        nicknameTag.Scale = new Vector2(0.85f);
        nicknameTag.Pivot = default;
        Add([ItemPicture, combatPower.Hidden(), nicknameTag.Hidden()]);
        Pointer.Clicked = _ => OnPointerClick();
        Pointer.DragBegan = OnBeginDrag;
        Pointer.Dragged = OnDrag;
        Pointer.DragEnded = _ => OnEndDrag();
        SetEmptySlot(true);
    }

    /// <summary>At most one is dragged at a time.</summary>
    public static ItemIcon? CurrentDragItemIcon { get; private set; }

    /// <summary>From where it is being dragged.</summary>
    public Node? HomeSlot => CurrentDragItemIcon == this ? initialParent : null;

    protected ItemPicture ItemPicture { get; }

    protected ItemData? ItemData { get; private set; }

    protected IItemManager? Manager { get; private set; }

    protected ItemContainerType ContainerType { get; private set; } = ItemContainerType.Max;

    protected static BattleManager Session => BattleManager.Instance;

    /// <summary>The first lessons wait for the purchases that they ask for.</summary>
    protected static bool IsTutorial => Session.GameManager is { Lesson: 1 or 2 };

    public ItemData? GetItemData() => ItemData;

    public IItemManager? GetManager() => Manager;

    public ItemContainerType GetItemContainerType() => ContainerType;

    /// <summary>Whose items and sets count.</summary>
    public virtual void Refresh(ItemData itemData, IItemManager? manager, ItemContainerType popupType, Unit unit)
    {
        var template = TemplateContainer<ItemsTemplate>.Find(itemData.TID);
        if (template.IsInvalid())
        {
            Log.Error($"Item Not Found! Item id {itemData.TID}");
            return;
        }

        (ItemData, Manager, ContainerType, this.unit) = (itemData, manager, popupType, unit);
        ItemPicture.Show(template, itemData.GetLevel());
        ItemPicture.ShowsRace = unit.GetRaces().Contains(template.Race);
        ItemPicture.ShowsMaterial = unit.GetMaterials().Contains(template.Material);
        SettingRace(template.Race, unit.ItemInfo);
        SettingMaterial(template.Material, unit.ItemInfo);
        SetEmptySlot(false);
        isPowerDue = popupType is ItemContainerType.Inventory or ItemContainerType.Warehouse or ItemContainerType.Shop or ItemContainerType.FriendShop
            or ItemContainerType.CharacterDetailInformation;
        if (!isPowerDue)
            combatPower.Active = false;
    }

    public void SetEmptySlot(bool isEmpty) => ItemPicture.Active = !isEmpty;

    public void Clear()
    {
        ItemData = null;
        isPowerDue = false;
        ItemPicture.Clear();
        SetEmptySlot(true);
    }

    // Sets

    /// <summary>An item that is worn shows the set that it belongs to, an offer the step that it would complete.</summary>
    private void SettingRace(RaceType race, ItemInfoForBattle itemInfo)
    {
        if (ContainerType == ItemContainerType.Inventory)
            ItemPicture.RaceStep = StepOf(itemInfo.GetRaceSetInfo(race), ItemInfoForBattle.RaceSetLevelChecker[(int)race]);
        else if (IsOffer)
            ItemPicture.RaceStep = ItemPicture.ShowsRace ? NewStep(itemInfo.GetRaceSetInfo(race), ItemInfoForBattle.GetRaceSetInfo(WithOffer(itemInfo), race), ItemInfoForBattle.RaceSetLevelChecker[(int)race]) : 0;
    }

    private void SettingMaterial(MaterialType material, ItemInfoForBattle itemInfo)
    {
        if (ContainerType == ItemContainerType.Inventory)
            ItemPicture.MaterialStep = StepOf(itemInfo.GetMaterialSetInfo(material), ItemInfoForBattle.MaterialSetLevelChecker[(int)material]);
        else if (IsOffer)
            ItemPicture.MaterialStep = ItemPicture.ShowsMaterial ? NewStep(itemInfo.GetMaterialSetInfo(material), ItemInfoForBattle.GetMaterialSetInfo(WithOffer(itemInfo), material), ItemInfoForBattle.MaterialSetLevelChecker[(int)material]) : 0;
    }

    private bool IsOffer => ContainerType is ItemContainerType.Shop or ItemContainerType.FriendShop;

    /// <summary>Merging needs no trial: sets count kinds of items, and a merged one is of the same kind.</summary>
    private List<ItemData> WithOffer(ItemInfoForBattle itemInfo) => [.. itemInfo.GetItemDatasInInventory(), ItemData!];

    private static int NewStep(ItemSetInfo before, ItemSetInfo after, ItemSetInfo[] levels) => after.Level == before.Level ? 0 : StepOf(after, levels);

    private static int StepOf(ItemSetInfo set, ItemSetInfo[] levels) => set.Level < 1 ? 0 : ItemInfoForBattle.GetActiveMatchLevel(levels, set.MatchCount).MatchCount;

    // Power

    /// <summary>
    /// Called in every frame. A refresh only asks for the comparison, as often several follow each other before anybody sees
    /// them.
    /// </summary>
    public void RefreshCombatPower()
    {
        if (!isPowerDue || unit is null || ItemData is null)
            return;

        isPowerDue = false;
        combatPower.Active = true;
        var power = unit.GetCurrentTotalPower();
        if (ContainerType is ItemContainerType.Inventory or ItemContainerType.CharacterDetailInformation)
        {
            combatPower.Show(MainControl.ParseProperty(GetPowerOfWornItem(unit, ItemData, power)));
            return;
        }

        var (isCombined, powerWithItem) = unit.GetPrecalculatedTotalPower(ItemData, clearWarehouse: true);
        if (isCombined)
            combatPower.ShowRandomNumbers("+?", GuessDigits(power));
        else
            combatPower.Show(WriteChange(powerWithItem - power));
    }

    /// <summary>What the hero would lose without it; nothing for an item that isn't worn.</summary>
    public static int GetPowerOfWornItem(Unit unit, ItemData itemData, int power)
    {
        var index = unit.ItemInfo.GetItemDatasInInventory().IndexOf(itemData);
        if (index < 0)
            return 0;

        var without = unit.ItemInfo.Copy();
        without.RemoveItemForPrecalculation(index);
        return power - unit.GetTotalPower(without);
    }

    public static string WriteChange(int change) => (change > 0 ? "+" : "") + MainControl.ParseProperty(change);

    /// <summary>Of what merging will add. It is much less than the hero has already.</summary>
    public static int GuessDigits(int power) => power.ToString(CultureInfo.InvariantCulture).Length - 1;

    // Looks

    public void ChangeAlphaValue(float alpha) => Alpha = alpha;

    public float GetAlphaValue() => Alpha;

    /// <summary>Off for an icon on a button, which takes the click.</summary>
    public void SetRayTargets(bool isActive) => IgnoresPointer = !isActive;

    /// <summary>A teammate wishes for this item.</summary>
    public void SetDesiredItemTag(string nickname)
    {
        var name = Shorten(Unit.GetNicknameForUI(nickname));
        nicknameTag.Active = name.Length > 0;
        nicknameTag.Text = name;
        combatPower.Y = name.Length > 0 ? 13 : -7;
    }

    public void HideDesiredItemTag() => SetDesiredItemTag("");

    /// <summary>As many whole letters as fit into the tag.</summary>
    private static string Shorten(string name)
    {
        if (Encoding.UTF8.GetByteCount(name) <= LongestTag)
            return name;

        var bytes = 0;
        var kept = new StringBuilder();
        foreach (var letter in name.EnumerateRunes())
        {
            bytes += letter.Utf8SequenceLength;
            if (bytes > LongestTag)
                break;
            kept.Append(letter);
        }

        return kept.Append("...").ToString();
    }

    // The pointer

    protected virtual void OnPointerClick()
    {
        if (Session.GameManager is not { Lesson: 1 } && ItemData is not null)
            Manager?.OnItemClick(this);
    }

    protected virtual bool CanBeDragged() => !IsTutorial && ContainerType is not (ItemContainerType.DesiredItem or ItemContainerType.CharacterDetailInformation);

    private void OnBeginDrag(PointerArgs args)
    {
        if (CurrentDragItemIcon is not null || ItemData is null || Manager is null || !CanBeDragged())
            return;

        wayHome?.Finish(); // grabbed again before it was there
        initialParent = Parent;
        initialPosition = Position;
        CurrentDragItemIcon = this;
        SetParent(Manager.GetDragAndDropLayer(), keepWorld: true);
        Scale = new Vector2(DraggedScale);
        OnDragChanged(isDragged: true);
    }

    private void OnDrag(PointerArgs args)
    {
        if (CurrentDragItemIcon == this && Parent is { } layer)
            Position = layer.FromWorld(args.Position) - ItemPicture.Position - ItemPicture.Size / 2;
    }

    /// <summary>Comes after the drop, which may have put the icon somewhere else.</summary>
    private void OnEndDrag()
    {
        if (CurrentDragItemIcon != this)
            return;

        CurrentDragItemIcon = null;
        Scale = Vector2.One;
        OnDragChanged(isDragged: false);
        if (Parent == Manager!.GetDragAndDropLayer())
            SetParent(initialParent, keepWorld: true);
        wayHome = this.Play(this.MoveTo(initialPosition.X, initialPosition.Y, ReturnTime), unscaled: true);
    }

    protected virtual void OnDragChanged(bool isDragged)
    {
    }

    /// <summary>An item can vanish from the hand: a merge uses it up, a new round brings a new shop.</summary>
    protected override void OnDestroyed()
    {
        if (CurrentDragItemIcon == this)
            CurrentDragItemIcon = null;
    }
}
