/*
 * Lays out one race or material set as a wide tooltip, with its steps and bonuses above and its
 * items in a row below. Build makes the fixed frame and two empty layers, SetUI fills them from
 * the hero's set count, inventory and warehouse, and StandOver places popup and arrow by the
 * clicked node. Item clicks come back through IItemManager to OnItemClick and go on to the
 * callback given to SetUI. Steps and symbol come from the static helpers of SetEffectIcon, so icon
 * and popup agree.
 */
using ClientDataContainer;
using GameContents.Battle.Items;
using GameContents.Battle.Units;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>All about one set: what each step brings, and which of its items the hero has. It stands over the icon that was clicked.</summary>
public sealed class PopupSetEffectDetail : PopupBase, IItemManager
{
    private const int TitleText = 30124;
    private const float PopupWidth = 928;
    private const float PopupHeight = 332;
    private const float IconSize = 72;
    private const float AboveIcon = 26;
    /// <summary>
    /// The arrow's first X. With Left alignment it also ends up here, unless the popup had to be
    /// pushed back inside its margin.
    /// </summary>
    private const float ArrowAt = 66;

    private static readonly SKColor Reached = new(0x2f, 0x6b, 0x3a, 0xc0);

    private readonly Label nameText = new Label(Texts.Value.Sized(36)).At(140, 58, 240, 50);
    private readonly Picture icon = new Picture().At(28, 22, 92, 92);
    private readonly Picture arrow = new(Pieces.Ui("panel-tooltip-arrow")) { BlocksPointer = true };
    private readonly Node setEffectLayer = new();
    private readonly Node itemsLayer = new();
    private Action<ItemData?>? onDesiredItemCallback;

    public override bool IsForChoosing => true;

    protected override Node Build()
    {
        this.Sized(PopupWidth, PopupHeight);
        return new Node
        {
            new Picture(Pieces.Ui("panel-tooltip")) { BlocksPointer = true }.Stretched(),
            arrow.At(ArrowAt, PopupHeight - 8),
            icon,
            new Label(Texts.Caption.Sized(20), StringsHelper.GetMessage(TitleText)).At(140, 28, 240, 30),
            nameText,
            setEffectLayer.At(400, 20),
            Pieces.Well(20, 134, PopupWidth - 40, 170),
            itemsLayer.At(34, 148),
        }.Stretched();
    }

    public void SetUI(RaceType race, MaterialType material, UnitData unitData, bool desiredButtonVisible, Action<ItemData?> onDesiredItemCallback)
    {
        SoundManager.PlayClickLevel1();
        this.onDesiredItemCallback = onDesiredItemCallback;
        var unit = unitData.Unit;
        // Max stands for no race, and material is read only then. The caller must give a real
        // value for one of the two.
        var isRace = race != RaceType.Max;
        nameText.Text = isRace ? StringsTemplate.GetRace(race) : StringsTemplate.GetMaterial(material);
        icon.Sprite = SetEffectIcon.GetSymbol(race, material);
        var current = isRace ? unit.ItemInfo.GetRaceSetInfo(race) : unit.ItemInfo.GetMaterialSetInfo(material);
        var levels = SetEffectIcon.GetLevels(race, material);
        foreach (var (index, level) in levels.Index())
        {
            var bonus = isRace ? StringsHelper.GetEffectByRaceType(race, level) : StringsHelper.GetEffectByMaterialType(material, level);
            // Steps come lowest first, so levels[^1] holds the full count shown after each slash.
            // This layer and itemsLayer are only added to, so SetUI is meant for one call per
            // popup.
            setEffectLayer.Add(CreateEffectDesc(current, level, levels[^1].MatchCount, bonus).At(0, index * 34));
        }

        var items = isRace ? ItemListCacher.Instance.ItemToRaceMap[race] : ItemListCacher.Instance.ItemToMaterialMap[material];
        // Spreads the icons over 928 - 68 - 72 = 788 at most: 11 items stand 78.8 apart, while 10
        // or fewer keep the full 87.4. From 12 on the step falls below the icon size and they
        // overlap slightly. Max keeps the divisor at 1 or more for a single item or none.
        var step = Math.Min(87.4f, (PopupWidth - 68 - IconSize) / Math.Max(1, items.Count - 1));
        foreach (var (index, template) in items.Index())
            itemsLayer.Add(CreateItem(template, unit, desiredButtonVisible).At(index * step, 0));
    }

    private static Node CreateEffectDesc(ItemSetInfo current, ItemSetInfo level, int maxMatchCount, string bonus)
    {
        // With steps of 2, 4 and 6 and a count of 4, the first two lines are lit and the second
        // begins with "4 / 6".
        var isReached = current.MatchCount >= level.MatchCount;
        var line = new Node().Sized(PopupWidth - 424, 32);
        if (isReached)
            line.Add(new ColourBox(Reached, 10).Stretched());
        line.Add(new Label(Texts.Body.Coloured(isReached ? Colours.Good : Colours.Muted), $"{level.MatchCount} / {maxMatchCount}  {bonus}").Stretched(20, 0, 8, 0));
        return line;
    }

    private DesiredItemWithButton CreateItem(ItemsTemplate template, Unit unit, bool desiredButtonVisible)
    {
        // The highest level among the hero's copies, worn or stored. It stays 0 when there is
        // none, which greys the icon below.
        var best = 0;
        foreach (var item in unit.ItemInfo.GetItemDatasInInventory().Concat(unit.ItemInfo.GetItemDatasInWarehouse()))
        {
            if (item.TID == template.Id)
                best = Math.Max(best, item.GetLevel());
        }

        var icon = new DesiredItemWithButton(IconSize);
        // The icon shows an ItemData made from the template's Id alone, not a copy that the hero
        // holds, so the level has to be passed on through the two calls below.
        icon.Refresh(new ItemData(-1, template.Id), this, ItemContainerType.DesiredItem, unit);
        icon.SetDisactiveIcon(best == 0);
        // An item that the hero lacks can be wished for as well; one already at MaxItemLevel
        // can't.
        icon.SetDesiredButtonVisible(desiredButtonVisible && best < Consts.MaxItemLevel);
        return icon;
    }

    /// <summary>The arrow points at what was clicked; the popup never leaves the screen.</summary>
    public void StandOver(Node clicked, Constants.PopupArrowAlignment alignment)
    {
        var place = clicked.ToWorld(new(clicked.Width / 2, 0));
        var left = alignment == Constants.PopupArrowAlignment.Left ? place.X - ArrowAt - arrow.Width / 2 : place.X - PopupWidth / 2;
        // Keeps 16 free at both sides. Math.Clamp throws if its upper bound is below the lower, so
        // the surface must be at least 928 + 32 = 960 wide.
        left = Math.Clamp(left, 16, Game.SurfaceWidth - PopupWidth - 16);
        Position = new(left, place.Y - AboveIcon - PopupHeight);
        // Reckoned from the clamped left, so the arrow still points at the icon after a push. With
        // the icon's middle at 100, Left alignment and an arrow 40 wide, left goes from 14 to 16
        // and the arrow from 66 to 64.
        arrow.X = place.X - left - arrow.Width / 2;
    }

    public void OnItemClick(ItemIcon itemIcon)
    {
        // An icon without item data is passed over, so the callback gets no null from here.
        if (itemIcon.GetItemData() is { } item)
            onDesiredItemCallback?.Invoke(item);
    }

    public override void ReleaseResources()
    {
    }

    public Node GetDragAndDropLayer() => this;
}
