using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>A place for one item. Dragged items can be let go on it.</summary>
public sealed class InventorySlot : Node
{
    private const float Margin = 7;

    private readonly Node effects = new() { IgnoresPointer = true };
    private readonly DropMark mark = new();
    private readonly float iconX;
    private readonly float iconY;
    private SlotEffect? getEffect;
    private SlotEffect? combineEffect;
    private IItemManager? manager;
    private ItemContainerType itemDetailPopupType = ItemContainerType.Max;
    private ItemIcon? currentItemIcon;

    /// <param name="empty">What is seen while nothing lies there.</param>
    /// <param name="iconX">Where on it the icon stands.</param>
    public InventorySlot(Node? empty, float width, float height, float iconX = Margin, float iconY = Margin)
    {
        (this.iconX, this.iconY) = (iconX, iconY);
        this.Sized(width, height);
        if (empty is not null)
            empty.IgnoresPointer = true;
        Add(empty);
        Add([effects, mark.Hidden()]);
        Pointer.Dropped = _ => OnDrop();
    }

    /// <summary>A slot of a hero's own things: 68 for the icon, and no gap to the next one into which an item could fall.</summary>
    public static InventorySlot Make(string empty) => new(new Picture(Pieces.Ui(empty)).At(Margin, Margin, 68, 68), 82, 81);

    public void Init(IItemManager manager, ItemContainerType itemDetailPopupType)
    {
        this.manager = manager;
        this.itemDetailPopupType = itemDetailPopupType;
    }

    public IItemManager? GetItemManager() => manager;

    public ItemContainerType GetInventorySlotPopupType() => itemDetailPopupType;

    public ItemIcon? GetItemIcon() => currentItemIcon is { IsAlive: true } ? currentItemIcon : null;

    /// <summary>Takes the place of what was there. Rows close up, and the next item comes to lie under the pointer.</summary>
    public void SetItemIcon(ItemIcon itemIcon)
    {
        UIManager.Introduce(this);
        DeleteItem();
        currentItemIcon = itemIcon;
        Add(itemIcon.At(iconX, iconY));
        effects.SiblingIndex = Children.Count;
        mark.SiblingIndex = Children.Count;
    }

    public void DeleteItem()
    {
        currentItemIcon?.Destroy();
        currentItemIcon = null;
    }

    /// <summary>Something new came in.</summary>
    public void GetItemEffectInvoke() => Play(ref getEffect, SlotEffect.Get);

    /// <summary>Two items became one.</summary>
    public void CombineItemEffectInvoke() => Play(ref combineEffect, SlotEffect.Combine);

    private void Play(ref SlotEffect? effect, SlotEffect.Look look)
    {
        if (effect is null)
            effects.Add(effect = new SlotEffect(look).At(iconX + 34, iconY + 34));
        effect.Play();
    }

    /// <summary>The item in the player's hand could be let go here.</summary>
    public void SetDropMark(bool isActive) => mark.Active = isActive;

    private void OnDrop()
    {
        if (manager is not null && ItemIcon.CurrentDragItemIcon is { } icon)
            manager.OnDropItem(icon, this);
    }
}
