/*
 * Explains the deck on two pages, each with its own lit area and text on a shared board. Setup
 * shows page 0 and binds both the button and the whole screen to OnClickNext, which turns the page
 * or, after the last, closes the lesson through OutGameTutorialControl. GoBack closes it from
 * either page, and that too counts as done.
 */
using SkiaSharp;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What a deck is, and how it is changed.</summary>
[View("Prefabs/Tutorial/OutGameTutorialDeckUI")]
public sealed class OutGameTutorialDeckUI : UIItem
{
    /// <summary>
    /// One text for each entry of depthGO, in the same order. The name hides the style class Texts,
    /// which is why the label below spells out its namespace.
    /// </summary>
    private static readonly Message[] Texts = [Message.TutorialInformationDeckSettingA, Message.TutorialInformationDeckSettingB];

    private readonly Spotlights[] depthGO = [new(new LitPlace(SKRect.Create(16, 80, 872, 304))), new(new LitPlace(SKRect.Create(16, 392, 1248, 320)))];
    private readonly Node board = new Node().Sized(760, 168);
    private readonly Label information = new Label(UI.Style.Texts.Ink.Wrapped.Sized(22)).At(36, 16, 500, 128);
    private readonly Button next = new Button(Looks.Gold) { Icon = Pieces.Icon("arrow-right", 46) }.At(560, 40, 168, 80).Named("Next");
    private int depth;

    public OutGameTutorialDeckUI() => FadesOut(0.12f);

    protected override Node Build()
    {
        board.Add([Pieces.Popup(0, 0, 760, 168), information, next]);
        return new Node { depthGO, board }.Stretched();
    }

    public void Setup()
    {
        Show(0);
        On(next, OnClickNext);
        On(this, OnClickNext); // a click beside the button means the same
    }

    private void OnClickNext()
    {
        SoundManager.PlayClickLevel2();
        // From page 0 the sum is 1, less than 2, so page 1 follows; from page 1 it is 2 and the
        // lesson ends.
        if (depth + 1 < depthGO.Length)
            Show(depth + 1);
        else
            OutGameTutorialControl.CloseTutorialDeck();
    }

    /// <summary>Who has seen enough isn't told again.</summary>
    public override void GoBack() => OutGameTutorialControl.CloseTutorialDeck();

    /// <summary>The board stands where it hides nothing of what it speaks of.</summary>
    private void Show(int page)
    {
        depth = page;
        Game.Pointer.Introduce(this, isUnasked: false);
        for (var i = 0; i < depthGO.Length; i++)
        {
            depthGO[i].Active = i == page;
            depthGO[i].SetTranslation();
        }

        information.Text = StringsHelper.GetMessage(Texts[page]);
        // Page 0 lights 80 to 384, so the board stands from 436 to 604; page 1 lights 392 to 712,
        // so it moves up to 190 to 358.
        board.At(260, page == 0 ? 436 : 190);
    }
}
