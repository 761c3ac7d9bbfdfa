using Vorn.Engine;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>A panel that stands for a whole container: what is let go beside its slots counts as well.</summary>
public sealed class ItemIconDropHandler : Node
{
    private readonly DropMark mark = new();
    private IItemManager? manager;
    private ItemContainerType itemContainerType = ItemContainerType.Max;

    public ItemIconDropHandler()
    {
        BlocksPointer = true;
        Add(mark.Hidden());
        Pointer.Dropped = _ => OnDrop();
    }

    public void Init(IItemManager manager, ItemContainerType itemContainerType)
    {
        this.manager = manager;
        this.itemContainerType = itemContainerType;
    }

    /// <param name="text">What will happen.</param>
    public void SetDropMark(bool isActive, string text = "")
    {
        mark.Active = isActive;
        mark.Text = text;
        mark.SiblingIndex = Children.Count;
    }

    private void OnDrop()
    {
        if (manager is not null && ItemIcon.CurrentDragItemIcon is { } icon)
            manager.OnDropItem(icon, itemContainerType);
    }
}
