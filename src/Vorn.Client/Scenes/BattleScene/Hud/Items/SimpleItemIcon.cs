/*
 * Shows the picture of one battle item, found by its TID, and remembers the item so that its owner
 * can ask for it.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.UI.Parts;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>An item of a battle as a mere picture.</summary>
public sealed class SimpleItemIcon : ItemPicture
{
    private ItemData? itemData;

    public SimpleItemIcon(float size) : base(size) => IgnoresPointer = true;

    public void Refresh(ItemData itemData)
    {
        var template = TemplateContainer<ItemsTemplate>.Find(itemData.TID);
        if (template.IsInvalid())
        {
            Log.Error($"Item Not Found! Item id {itemData.TID}");
            return;
        }

        // Kept only once the template is found; otherwise the former item and its picture both
        // stay.
        this.itemData = itemData;
        Show(template);
    }

    public void SetVisibleTier(bool isVisible) => ShowsFrame = isVisible;

    public ItemData? GetItemData() => itemData;
}
