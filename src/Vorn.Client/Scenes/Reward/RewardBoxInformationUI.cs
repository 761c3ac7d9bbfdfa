/*
 * Opens a window with the contents of one chest, and with a notice below them if the chest is for
 * sale. Build puts the nodes together, and Setup fills them and then sizes the window. That order
 * matters, because the height follows from what the list has measured. A click on the cover closes
 * it like the button does.
 */
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What a chest can hold, before the player pays for it or opens it.</summary>
[View("Prefabs/Main/Reward/RewardBoxInformationUI")]
public sealed class RewardBoxInformationUI : UIItem
{
    private const float LeastHeight = 200;
    private const float MostHeight = 476;
    private const float Frame = 104;
    private const float NoticeHeight = 36;

    private readonly Node panel = new Node().At(160, 72, 960, 0);
    private readonly Picture body = Pieces.Popup(0, 0, 960, 0);
    private readonly Ribbon title = new(480, -38);
    private readonly RewardBoxContents contents = new RewardBoxContents().At(24, 68, 880, MostHeight);
    private readonly Label widerrufsrecht = new Label(Texts.InkHint.Centred.Sized(20)).At(80, 0, 800, NoticeHeight);
    private readonly Button close = new Button(Looks.Close).At(924, -26).Named("Close");

    public RewardBoxInformationUI() => FadesOut();

    protected override Node Build()
    {
        var cover = Pieces.Cover();
        cover.Pointer.Clicked = _ => OnClickClose();
        panel.Add([body, contents, Pieces.ScrollBar(contents, 920, 68, MostHeight - 8), widerrufsrecht, title, close]);
        return new Node { cover, panel }.Stretched();
    }

    public void Setup(string titleText, string box, bool isForSale)
    {
        title.Title.Text = titleText;
        widerrufsrecht.Text = StringsHelper.GetMessage(Message.widerrufsrecht);
        widerrufsrecht.Active = isForSale;
        // Has to come before the sizes below, which read ContentHeight.
        contents.SetupRewardList(box);

        // As high as it has to be, in the middle of the screen.
        contents.Size = new(880, Math.Clamp(contents.ContentHeight, LeastHeight, MostHeight));
        // With 300 of content and the notice, the panel is 300 + 104 + 36 = 440 high. Longer lists
        // stop at MostHeight and scroll.
        body.Size = panel.Size = new(960, contents.Height + Frame + (isForSale ? NoticeHeight : 0));
        panel.Y = (Game.SurfaceHeight - panel.Height) / 2 + 20;
        // Counted from the lower edge, so it can only be placed once the panel has its height.
        widerrufsrecht.Y = panel.Height - 62;
        On(close, OnClickClose);
    }
}
