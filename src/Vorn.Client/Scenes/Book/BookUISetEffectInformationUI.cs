/*
 * Shows the effects of one set and, below them, a scrolling grid of the items that belong to it.
 * Setup fills the effects through SetLines, replaces the tiles of the grid and connects the close
 * button. The tiles are the same BookUIItem as on the shelves, only larger, so a click on one
 * opens the information of that item.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>One set: what it does, and every item that counts for it.</summary>
[View("Prefabs/Main/Book/BookUISetEffectInformationUI")]
public sealed class BookUISetEffectInformationUI : UIItem
{
    private const float IconSize = 100;

    private readonly Ribbon title = new(300, -40);
    private readonly Button close = new Button(Looks.Close).At(556, -20).Named("Close");
    private readonly SetLines set = new SetLines(136, 104, hasName: true).At(24, 44);
    private readonly Label subTitle = new Label(Texts.Ink.Sized(26)).At(24, 188, 552, 40);
    /// <summary>
    /// Five icons of 100 and four gaps of 10 make 540, which fits the list's 560 with the 6 it is
    /// moved in.
    /// </summary>
    private readonly Grid contents = new(5) { Cell = new(IconSize), Gap = new(10, 20) };
    private readonly ScrollArea list = new ScrollArea().At(24, 236, 560, 256);

    public BookUISetEffectInformationUI() => FadesOut(0.12f);

    protected override Node Build()
    {
        list.Add(contents.At(6, 4));
        return new Node { Pieces.Cover(), new Node { Pieces.Popup(0, 0, 600, 516), title, close, set, subTitle, list }.At(340, 118, 600, 516) }.Stretched();
    }

    public static BookUISetEffectInformationUI Instantiate() => JinterUIManager.AddAbsoluteUI<BookUISetEffectInformationUI>();

    public void Setup(ItemSet shown)
    {
        title.Title.Text = StringsHelper.GetMessage(Message.BookSetEffectTitle);
        subTitle.Text = StringsHelper.GetMessage(Message.BookSetItem);
        set.Show(shown);
        // Goes through a copy, as destroying a tile may change Children meanwhile. Without this
        // step another Setup would add its items to those of the former set.
        foreach (var old in contents.Children.ToArray())
            old.Destroy();
        foreach (var item in TemplateContainer<ItemsTemplate>.Values.Where(shown.Contains))
            contents.Add(new BookUIItem(item, IconSize));
        // Another set begins at the top, wherever the list was scrolled to before.
        list.NormalizedOffset = 0;
        On(close, Close);
    }
}
