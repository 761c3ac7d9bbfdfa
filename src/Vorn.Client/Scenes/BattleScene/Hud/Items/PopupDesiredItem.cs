/*
 * Shows the items of one tier in a grid under five tabs and hands the chosen one to a callback.
 * Build lays out the popup and fills the grid; a change of tab goes through OnToggleValueChanged
 * to GetItemList, which replaces the icons. Clicks on icons come back to OnItemClick, as the popup
 * is their manager. selectItemData keeps the choice across tabs, while latestIndex is static and
 * outlives the popup until Reset. Init has to store the callback before a button is pressed, or
 * the choice reaches nobody.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>Lets the player name one item that teammates should leave, or sell, to the hero.</summary>
public sealed class PopupDesiredItem : PopupBase, IItemManager
{
    private const int TitleText = 30125;
    private const int ConfirmText = 30132;
    private const int CancelText = 30133;
    /// <summary>
    /// Tier i takes its name from this number plus i, so 10000 to 10004 must follow the order of
    /// ItemTier.
    /// </summary>
    private const int FirstTierText = 10000;
    private const int TierCount = 5;
    private const int Columns = 8;
    private const float IconSize = 108;

    /// <summary>Whoever comes back looks for something alike.</summary>
    private static int latestIndex;

    private readonly ToggleGroup tabs = new();
    private readonly Node itemGrid = new();
    private readonly Button closeButton = new Button(Looks.Close).Named("close");
    private readonly Button cancelButton = new Button(Looks.Blue).Named("cancel");
    private readonly Button confirmButton = new Button(Looks.Gold).Named("confirm");
    private List<DesiredItem> itemIcons = [];
    private Action<ItemData?>? onCloseCallback;
    private ItemData? selectItemData;

    public override bool IsForChoosing => true;

    public static void Reset() => latestIndex = 0;

    protected override Node Build()
    {
        this.At(120, 80, 1040, 584);
        SoundManager.PlayClickLevel1();
        cancelButton.Text = StringsHelper.GetMessage(CancelText);
        confirmButton.Text = StringsHelper.GetMessage(ConfirmText);
        var content = new Node
        {
            Pieces.Popup(0, 0, 1040, 584),
            new Ribbon(520, -38) { Title = { Text = StringsHelper.GetMessage(TitleText) } },
            Pieces.LightWell(24, 132, 992, 320),
            itemGrid.At(52, 156),
            cancelButton.At(264, 472, 240, 80),
            confirmButton.At(536, 472, 240, 80),
            closeButton.At(996, -22),
        }.Stretched();
        for (var i = 0; i < TierCount; i++)
        {
            var tab = new TierTab((ItemTier)i, StringsHelper.GetMessage(FirstTierText + i)) { Group = tabs }.At(24 + i * 200, 56, 192, 64);
            // Switched on before the handler is attached, so the handler doesn't hear of it; the
            // grid is filled once, after the loop.
            if (i == latestIndex)
                tab.IsOn = true;
            On(tab, isCheck => OnToggleValueChanged(tab, isCheck));
            content.Add(tab);
        }

        GetItemList((ItemTier)latestIndex);
        foreach (var button in (Button[])[closeButton, cancelButton, confirmButton])
            On(button, () => OnCloseButtonClick(button));
        return content;
    }

    public void Init(Action<ItemData?> onCloseCallback) => this.onCloseCallback = onCloseCallback;

    private void OnToggleValueChanged(Toggle tab, bool isCheck)
    {
        if (!isCheck)
            return;

        // The place in the group serves as the tier, which relies on the group keeping the order
        // in which Build made the tabs.
        latestIndex = ((List<Toggle>)[.. tabs.Toggles]).IndexOf(tab);
        GetItemList((ItemTier)latestIndex);
    }

    private void GetItemList(ItemTier itemTier)
    {
        if (BattleManager.Instance.Battle?.GetPlayingUnit() is not { } hero)
            return;

        var icons = new List<DesiredItem>();
        foreach (var template in TemplateContainer<ItemsTemplate>.Values)
        {
            if (template.Tier != itemTier)
                continue;

            var icon = new DesiredItem(IconSize);
            icon.Refresh(new ItemData(-1, template.Id), this, ItemContainerType.DesiredItem, hero);
            // The icons are new for each tier, so the mark is set again from the kept choice.
            // Template ids are compared because every icon has an ItemData of its own.
            icon.SetSelectItem(template.Id == selectItemData?.TID);
            // Icon 10 falls into column 10 % 8 = 2 and row 10 / 8 = 1, so it stands at 240, 146.
            itemGrid.Add(icon.At(icons.Count % Columns * 120, icons.Count / Columns * 146));
            icons.Add(icon);
        }

        itemIcons.ForEach(static icon => icon.Destroy());
        // The list must change together with the grid, since OnItemClick goes through it to set
        // the marks.
        itemIcons = icons;
    }

    public void OnItemClick(ItemIcon itemIcon)
    {
        if (itemIcon.GetItemData() is not { } chosen || TemplateContainer<ItemsTemplate>.Find(chosen.TID).IsInvalid())
        {
            Log.Error($"Item Not Found! Item id {itemIcon.GetItemData()?.TID}");
            return;
        }

        SoundManager.PlayClickLevel1();
        // Every icon is set, so the earlier choice loses its mark. A second click on the same item
        // keeps it chosen.
        foreach (var icon in itemIcons)
        {
            var isChosen = icon.GetItemData()!.TID == chosen.TID;
            icon.SetSelectItem(isChosen);
            if (isChosen)
                selectItemData = icon.GetItemData();
        }
    }

    /// <summary>Closing takes the choice like the confirm button; only cancelling drops it. Whoever opened the popup closes it.</summary>
    private void OnCloseButtonClick(Button button)
    {
        SoundManager.PlayClickLevel2();
        if (button == cancelButton)
            selectItemData = null;
        // Null arrives after cancelling, and also when nothing was ever picked.
        onCloseCallback?.Invoke(selectItemData);
    }

    public override void ReleaseResources()
    {
    }

    public Node GetDragAndDropLayer() => this;

    /// <summary>A quality, with its colour before the name.</summary>
    private sealed class TierTab : Toggle
    {
        public TierTab(ItemTier tier, string name)
        {
            this.Sized(192, 64);
            Off.Add(Pieces.LightRow(0, 0, 192, 62));
            Off.Children[0].BlocksPointer = false;
            Off.Add(new Label(Texts.InkHint.Sized(22).Centred, name).At(44, 0, 140, 58));
            On.Add(new Picture(Pieces.Ui("button-blue")).Stretched());
            On.Add(new Label(Texts.Button.Sized(22), name).At(44, 0, 140, 54));
            // Added to the tab itself, not to Off or On, so it shows in both states. Tier 0 gives
            // Frame_Base_Item_001.
            Add(new Picture(Pieces.Ui($"Frame_Base_Item_{(int)tier + 1:000}")) { IgnoresPointer = true }.At(14, 14, 30, 30));
        }
    }
}
