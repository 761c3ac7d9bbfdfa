/*
 * Shows the book as two pages over the same window, one with a shelf for each of five tiers and
 * one with the sets by race and by material. Build fills both pages once, and Setup then writes
 * the texts, picks the item page and connects the tabs. From there a tab that goes on calls
 * OnClickTab, which switches pages through ShowPage and slides the new one in. Items and sets open
 * their own windows through BookControl.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The whole collection on one page, from grey to gold; on the other one the sets.</summary>
[View("Prefabs/Main/Book/BookUI")]
public sealed class BookUI : UIItem
{
    /// <summary>Its text has no name in the code.</summary>
    private const int SetEffects = 30124;

    private readonly MenuFrame frame = new();
    private readonly Tab item;
    private readonly Tab setEffect;
    private readonly Node itemGO = new Node().Stretched();
    private readonly Node setEffectGO = new Node().Stretched();
    /// <summary>
    /// Shelves are 232 wide and 242 apart: they begin at 40, 282, 524, 766 and 1008, and the last
    /// one ends at 1240.
    /// </summary>
    private readonly BookShelf[] shelves = [.. Enumerable.Range(0, 5).Select(static i => new BookShelf((ItemTier)i).At(40 + i * 242, 168))];
    private readonly Label raceText = new Label(Texts.CardTitle).At(64, 182, 600, 44);
    private readonly Row races = new Row(15).At(60, 238);
    private readonly Label materialText = new Label(Texts.CardTitle).At(64, 446, 600, 44);
    private readonly Row materials = new Row(15).At(60, 502);

    public BookUI()
    {
        FadesOut();
        var tabs = new ToggleGroup();
        item = new Tab(tabs, 40, 88, 200).Named("Items");
        setEffect = new Tab(tabs, 248, 88, 232).Named("Sets");
    }

    protected override Node Build()
    {
        itemGO.Add(shelves);
        // Max only marks the end and gets no tile. A race added before it appears here by itself,
        // and so does a material below.
        for (var race = RaceType.Human; race < RaceType.Max; race++)
            races.Add(new BookUISetEffect(new ItemSet(race, null)));
        for (var material = MaterialType.Glass; material < MaterialType.Max; material++)
            materials.Add(new BookUISetEffect(new ItemSet(null, material)));
        setEffectGO.Add([Pieces.Well(40, 168, 1200, 248), raceText, races, Pieces.Well(40, 432, 1200, 248), materialText, materials]);
        return new Node { frame, item, setEffect, Pieces.Window(16, 144, 1248, 560), itemGO, setEffectGO }.Stretched();
    }

    public static BookUI Instantiate() => JinterUIManager.AddAbsoluteUI<BookUI>();

    public void Setup()
    {
        SetTranslation();
        // The tabs and the page are put in place before the handlers are connected, so the book
        // opens on the items without the slide.
        setEffect.SetSilently(false);
        item.SetSilently(true);
        ShowPage(itemGO);
        On(frame.Back, OnClickClose);
        On(item, isOn => OnClickTab(isOn, itemGO));
        On(setEffect, isOn => OnClickTab(isOn, setEffectGO));
    }

    private void SetTranslation()
    {
        frame.Title = StringsHelper.GetMessage(Message.Book);
        item.Text = StringsHelper.GetMessage(Message.Item);
        setEffect.Text = StringsHelper.GetMessage(SetEffects);
        raceText.Text = StringsHelper.GetMessage(Message.BookRaceEffect);
        materialText.Text = StringsHelper.GetMessage(Message.BookMaterialEffect);
        foreach (var shelf in shelves)
            shelf.SetTranslation();
    }

    private void OnClickTab(bool isOn, Node page)
    {
        // The tab that goes off reports as well; if it weren't ignored, it could bring its old
        // page back.
        if (!isOn)
            return;

        ShowPage(page);
        // The page starts invisible and 12 to the right, then reaches its place within 0.14
        // seconds, even while game time is slowed or halted.
        page.Alpha = 0;
        page.X = 12;
        this.Play(Clip.Together(page.FadeTo(1, 0.14f), page.MoveTo(0, 0, 0.14f)), unscaled: true);
    }

    private void ShowPage(Node page)
    {
        // Compared by reference, so one page hides the other; a node that is neither would hide
        // both.
        itemGO.Active = page == itemGO;
        setEffectGO.Active = page == setEffectGO;
    }
}
