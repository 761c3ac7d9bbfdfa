/*
 * Lays the five shelves of the shop side by side in one scroll area and keeps the tabs in step
 * with it. Setup fills and places the shelves, moves to the wanted page and only then connects the
 * tabs. Control runs both ways: a tab glides to its shelf through MoveTo, and scrolling turns on
 * the matching tab in OnEveryFrame. The field followed holds the last scroll target dealt with and
 * keeps the two from answering each other. After a purchase ShopControl calls Refresh.
 */
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using EventType = Vorn.Client.AppsFlyerManager.EventType;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>All shelves beside each other; the tabs are short ways to them.</summary>
[View("Prefabs/Main/Shop/ShopUI")]
public sealed class ShopUI : UIItem
{
    private const float ShelfGap = 24;

    /// <summary>
    /// Indexed by ShopPage, as are tabs and shelves: a new page needs an entry at the same position
    /// in the enum, here and in shelves.
    /// </summary>
    private static readonly (Message Title, EventType Event, bool IsGreen)[] Pages =
    [
        (Message.Daily, EventType.Main_Shop_daily, true), (Message.Box, EventType.Main_Shop_Box, false), (Message.Money, EventType.Main_Shop_Jewel, true),
        (Message.Gold, EventType.Main_Shop_Gold, false), (Message.Skin, EventType.Main_Shop_Skin, true),
    ];

    private readonly MenuFrame frame = new("shop");
    private readonly PropertyUI property = new PropertyUI().At(608, 12);
    private readonly ScrollArea contents = new ScrollArea { IsHorizontal = true, FadesInto = Colours.Plum }.At(24, 156, 1232, 500);
    private readonly ShopUICategoryList[] shelves = [new(), new(), new(), new(), new()];
    private readonly Tab[] tabs;
    private readonly Badge newNoticeGO = new(140, 12);
    private readonly Label notice = new Label(Texts.Hint.Centred.Sized(20)).At(240, 656, 800, 34);
    private float followed;

    public ShopUI()
    {
        FadesOut();
        var group = new ToggleGroup();
        // One tab for each page, 160 apart: the first at 40, the fifth at 680.
        tabs = [.. Pages.Select((page, i) => new Tab(group, 40 + i * 160, 88, 152).Named(page.Title.ToString()))];
    }

    protected override Node Build()
    {
        foreach (var shelf in shelves)
        {
            shelf.BuildOnce();
            contents.Add(shelf);
        }

        tabs[(int)ShopPage.Daily].Add(newNoticeGO);
        return new Node { frame, property, Pieces.Window(16, 144, 1248, 560), tabs, contents, notice }.Stretched();
    }

    public void Setup(ShopPage page)
    {
        frame.Title = StringsHelper.GetMessage(Message.Shop);
        notice.Text = StringsHelper.GetMessage(Message.widerrufsrecht);
        property.Setup();
        var x = ShelfGap;
        for (var i = 0; i < Pages.Length; i++)
        {
            var title = StringsHelper.GetMessage(Pages[i].Title);
            tabs[i].Text = title;
            shelves[i].Setup(title, ShopControl.GetProducts((ShopPage)i), Pages[i].IsGreen);
            shelves[i].Position = new(x, 0);
            // A shelf knows its width only after its own Setup. With 5 products it is 552 wide, so
            // a first shelf at 24 puts the second at 600.
            x += shelves[i].Width + ShelfGap;
        }

        Refresh();
        // Done before the handlers are connected, and silently, so that opening the shop plays no
        // click and doesn't move twice.
        tabs[(int)page].SetSilently(true);
        MoveTo(page, isAtOnce: true);
        for (var i = 0; i < tabs.Length; i++)
        {
            // A copy for each turn: the handlers would otherwise share i and see its value after
            // the loop.
            var target = (ShopPage)i;
            On(tabs[i], isOn =>
            {
                // The handler also hears of a tab being switched off, which must not move
                // anything.
                if (isOn)
                    OnClickTab(target);
            });
        }

        On(frame.Back, OnClickClose);
    }

    /// <summary>Something was bought.</summary>
    public void Refresh()
    {
        newNoticeGO.IsOn = ShopControl.HasDailyGift();
        foreach (var shelf in shelves)
            shelf.Refresh();
    }

    /// <summary>Also for the short ways from elsewhere, while the shop is open.</summary>
    public void Show(ShopPage page)
    {
        tabs[(int)page].SetSilently(true);
        MoveTo(page);
    }

    private void OnClickTab(ShopPage page)
    {
        if (page == ShopPage.Gold)
            SoundManager.PlayClickLevel2();
        else
            SoundManager.PlayClickLevel1();
        MoveTo(page);
    }

    private void MoveTo(ShopPage page, bool isAtOnce = false)
    {
        AppsFlyerManager.SendEvent(Pages[(int)page].Event);
        // The shelves may just have got new sizes; arranging them first lets MaxOffset below take
        // these into account.
        contents.ArrangeTree();
        // Leaves the gap visible left of the shelf, so the first one, at 24, gives 0. A shelf near
        // the end can't reach the left edge and stops at MaxOffset.
        var target = Math.Min(shelves[(int)page].X - ShelfGap, contents.MaxOffset);
        if (isAtOnce)
            contents.Offset = target;
        contents.GlideTo(target);
        // Marks this move as known; otherwise OnEveryFrame would take it for scrolling and might
        // turn on another tab than the chosen one.
        followed = contents.Target;
    }

    /// <summary>The player scrolls: the tab of the shelf they look at is on. That is the first one at the left end and the last one at the right.</summary>
    protected override void OnEveryFrame()
    {
        if (contents.Target == followed)
            return;

        followed = contents.Target;
        // The point looked at wanders from the left edge to the right edge as the scrolling
        // proceeds. With a width of 1232 and a MaxOffset of 2000, an offset of 1000 gives 1000 +
        // 616 = 1616.
        var seen = followed + contents.Width * Math.Clamp(followed / contents.MaxOffset, 0, 1);
        // At offset 0 no shelf starts at or before the point, as the first stands at 24; the -1
        // then becomes page 0.
        var page = Math.Max(0, Array.FindLastIndex(shelves, shelf => shelf.X <= seen));
        tabs[page].SetSilently(true);
    }

    public override void DisposeUI()
    {
        property.ClearListeners();
        // Gives the tiles back to the pool.
        foreach (var shelf in shelves)
            shelf.Clear();
    }
}
