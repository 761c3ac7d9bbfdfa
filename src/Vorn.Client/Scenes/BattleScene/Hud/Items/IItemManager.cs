using Vorn.Engine;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Hears what the player does with the items on a screen or popup. Those of a popup can only be clicked.</summary>
public interface IItemManager
{
    bool HavePopup() => false;

    void RemovePopup()
    {
    }

    /// <summary>Let go over a panel, beside its places.</summary>
    void OnDropItem(ItemIcon itemIcon, ItemContainerType itemContainerType)
    {
    }

    void OnDropItem(ItemIcon itemIcon, InventorySlot inventorySlot)
    {
    }

    void OnItemClick(ItemIcon itemIcon);

    /// <summary>Over everything that an item can be dragged across.</summary>
    Node GetDragAndDropLayer();
}
