/*
 * Lays out the clan shop as one horizontal strip, with a tab for each section. Setup has Fill
 * build the strip and note in starts where each section begins, and a click on a tab makes
 * MoveCategory scroll there. Pages, tabs and starts share one index and must keep the same order.
 * Refresh brings prices, locks and clan points up to date without building the strip again, and
 * DisposeUI hands the pooled cards back.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What clan points buy: calendar pages for what comes once a month or week, then chests and gold.</summary>
[View("Prefabs/Main/Clan/ClanShop/ClanShopUI")]
public sealed class ClanShopUI : UIItem
{
    private const float MOVE_DURATION = 0.5f;
    private const float CardStep = 272;
    private const float ShelfGap = 24;

    /// <summary>
    /// The order is more than display: Fill takes its shelf by the index minus 2, so the two
    /// calendar categories must stay first and the two shelf categories last.
    /// </summary>
    private static readonly (ClanGoodsCategoryType Category, Message Title)[] Pages =
    [
        (ClanGoodsCategoryType.Monthly, Message.ClanShopCategoryMonth), (ClanGoodsCategoryType.Weekly, Message.ClanShopCategoryWeek),
        (ClanGoodsCategoryType.Box, Message.Box), (ClanGoodsCategoryType.Gold, Message.Gold),
    ];

    private readonly MenuFrame frame = new("shop");
    private readonly NumberLabel clanPointText = new NumberLabel(Texts.Value.Right).At(1150, 18, 100, 40);
    private readonly ScrollArea contents = new ScrollArea { IsHorizontal = true, FadesInto = Colours.Plum }.At(28, 156, 1224, 532);
    private readonly Tab[] tabs;
    private readonly ShopUICategoryList[] shelves = [new(), new()];
    private readonly List<ShopUICategoryItem> cards = [];
    private readonly float[] starts = new float[Pages.Length];
    /// <summary>
    /// Kept so that the next click on a tab can stop a scroll that is still running.
    /// </summary>
    private Tween? scrolling;

    public ClanShopUI()
    {
        FadesOut();
        var group = new ToggleGroup();
        tabs = [.. Pages.Select((page, i) => new Tab(group, 40 + i * 160, 88, 152).Named(page.Category.ToString()))];
    }

    protected override Node Build()
    {
        foreach (var shelf in shelves)
        {
            shelf.BuildOnce();
            contents.Add(shelf);
        }

        return new Node
        {
            frame, new Picture("ui", "pill").At(1096, 10, 168, 56), Pieces.Icon("clan-point", 52).At(1090, 12), clanPointText, Pieces.Window(16, 144, 1248, 560), tabs, contents,
        }.Stretched();
    }

    public void Setup()
    {
        frame.Title = StringsHelper.GetMessage(Message.ClanMainClanShop);
        Fill();
        // The first tab is chosen before the handlers below are attached, and the offset is set
        // directly, so opening the shop starts no scroll.
        tabs[0].SetSilently(true);
        contents.Offset = 0;
        ShowClanPoint();
        TimeControl.SecondChangeHandler += ShowClanPoint;
        // Each subscription needs its removal, or the handler would go on writing to a label of a
        // closed screen.
        Undo(() => TimeControl.SecondChangeHandler -= ShowClanPoint);
        for (var i = 0; i < tabs.Length; i++)
        {
            // The handler needs its own copy. Captured directly, i would be 4 for all four tabs by
            // the time of a click, which is past the end of starts.
            var page = i;
            On(tabs[i], isOn =>
            {
                if (isOn)
                    MoveCategory(page);
            });
        }

        On(frame.Back, OnClickClose);
    }

    /// <summary>Something was bought, or the clan's level opens more.</summary>
    public void Refresh()
    {
        ShowClanPoint();
        cards.ForEach(static card => card.Refresh());
        foreach (var shelf in shelves)
            shelf.Refresh();
    }

    private void ShowClanPoint() => clanPointText.RunTo(UserInfo.Instance.ClanMemberInfo?.ClanPoint ?? 0);

    private void Fill()
    {
        var x = ShelfGap;
        for (var i = 0; i < Pages.Length; i++)
        {
            var (category, message) = Pages[i];
            var title = tabs[i].Text = StringsHelper.GetMessage(message);
            // x runs on across all sections. With two monthly cards, Monthly starts at 24, its
            // cards stand at 24 and 296, and Weekly starts at 568 + 16 = 584.
            starts[i] = x;
            if (category is ClanGoodsCategoryType.Monthly or ClanGoodsCategoryType.Weekly)
            {
                foreach (var product in ClanShopControl.GetProducts(category))
                {
                    var card = JinterObjectPool.Spawn<ShopUICategoryItem>(contents.Content);
                    card.Setup(product, category.ToString(), title);
                    cards.Add(card.At(x, 40));
                    x += CardStep;
                }

                x += 16;
            }
            else
            {
                // Box is page 2 and Gold is page 3, so they take shelves 0 and 1.
                var shelf = shelves[i - 2];
                shelf.Setup(title, ClanShopControl.GetProducts(category), isGreen: false);
                shelf.Position = new(x, 16);
                x += shelf.Width + ShelfGap;
            }
        }
    }

    private void MoveCategory(int page)
    {
        // Stepping back by the gap keeps a margin to the left of the section: the first one starts
        // at 24 and so scrolls to 0. The last sections may stop earlier, at the end of the strip.
        var target = Math.Min(starts[page] - ShelfGap, contents.MaxOffset);
        // Two running scrolls would both write the offset and pull against each other.
        scrolling?.Stop();
        scrolling = this.Play(Clip.Value(() => contents.Offset, target, MOVE_DURATION, offset => contents.Offset = offset), unscaled: true);
    }

    public override void DisposeUI()
    {
        cards.ForEach(static card => JinterObjectPool.Recycle(card));
        // Recycled cards may be spawned elsewhere, so the list must let go of them, or Refresh
        // would still reach them.
        cards.Clear();
        foreach (var shelf in shelves)
            shelf.Clear();
    }
}
