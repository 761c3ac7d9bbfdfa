/*
 * Lists the stats of up to four templates named by one ItemData, one block below the other. Show
 * calls MakeSpecString for each, and y, passed by reference, carries the height used so far from
 * block to block. Nothing is cleared first, so each item needs a fresh instance.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>What each item that was merged into this one adds, on a drawer beside the popup.</summary>
public sealed class ItemComponents : Node
{
    private const float DrawerWidth = 372;
    private const float LineHeight = 42;
    private const float TextLeft = 130;

    private static readonly SKColor Line = new(0xcf, 0xae, 0x84);
    private static readonly SKColor HighestLevel = new(0xff, 0xdf, 0x8f, 0xcc);

    public void Show(ItemData item)
    {
        Add(Pieces.Popup(0, 0, DrawerWidth, 0));
        var y = 24f;
        MakeSpecString(item.TID, 1, isBonus: false, ref y);
        // TID is level 1. With TID2 set, that is level 2 and TID3 becomes 3; with TID2 at -1, TID3
        // takes level 2. TID32 shares the level of TID3 as its bonus.
        var level = 2;
        if (item.TID2 != -1)
            MakeSpecString(item.TID2, level++, isBonus: false, ref y);
        MakeSpecString(item.TID3, level, isBonus: false, ref y);
        MakeSpecString(item.TID32, level, isBonus: true, ref y);
        this.Sized(DrawerWidth, y + 30);
        // The background was added first, to lie behind the rows, and gets its height only now
        // that they are laid out. Two stats at level 1 and one at level 2 end at 24 + 84 + 10 + 42
        // = 160, which makes it 190 high.
        Children[0].Size = Size;
    }

    private void MakeSpecString(int templateId, int level, bool isBonus, ref float y)
    {
        if (templateId == -1 || TemplateContainer<ItemsTemplate>.Find(templateId) is not { } template || template.IsInvalid())
            return;

        var isFirst = true;
        foreach (var (label, value) in ItemHelper.GetItemSpecWithoutZeroValue(template))
        {
            // A bonus gets neither divider nor tag, so it reads on from the block above.
            if (isFirst && level > 1 && !isBonus)
            {
                Add(new ColourBox(Line).At(56, y + 4, DrawerWidth - 80, 2));
                y += 10;
            }

            if (level == Consts.MaxItemLevel)
                Add(new ColourBox(HighestLevel, 10).At(50, y + 2, DrawerWidth - 68, LineHeight - 4));
            if (isFirst && !isBonus)
                Add(new Tag(level == Consts.MaxItemLevel ? "red" : "violet", 56, y + 5) { Text = $"Lv.{level}" });
            Add(new Label(Texts.InkHint.Sized(20), label).At(TextLeft, y, DrawerWidth - 196, LineHeight));
            Add(new Label(Texts.Ink.Sized(22).Right, value.ToString(System.Globalization.CultureInfo.InvariantCulture)).At(DrawerWidth - 108, y, 80, LineHeight));
            y += LineHeight;
            isFirst = false;
        }
    }
}
