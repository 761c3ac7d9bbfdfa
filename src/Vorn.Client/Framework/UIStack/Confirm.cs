/*
 * Popup with a question, a button that goes on and one that cancels. JinterUIManager.ShowConfirm
 * first tries Asks on the open questions and calls Setup on a popup only when none matches.
 * Buttons and keys lead through OnClickConfirm or OnClickCancel to Answer, which runs the chosen
 * callback, if there is one, and then closes the popup.
 */
using System.Numerics;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Input;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Framework;

/// <summary>Asks the player something. The answer that goes on stands on the right.</summary>
[View("Prefabs/Popup/Confirm")]
public sealed class Confirm : UIItem
{
    private readonly Ribbon title = new(640, 186);
    private readonly Picture body = Pieces.Popup(344, 220, 592, 288);
    private readonly Label description = new Label(Texts.Ink.Centred.Wrapped with { Size = 22 }).At(384, 268, 512, 92);
    private readonly Button confirm = new Button(Looks.Green).At(648, 396, 256, 76);
    /// <summary>
    /// Lies in the same place as confirm; Setup shows exactly one of the two.
    /// </summary>
    private readonly Button dangerous = new Button(Looks.Red).At(648, 396, 256, 76);
    private readonly Button cancel = new Button(Looks.Blue).At(376, 396, 256, 76);
    private bool isAnswered;
    private Action? confirmCallback;
    private Action? cancelCallback;

    public Confirm()
    {
        PopsUp();
        IsUseDimClick = false; // a question wants an answer
    }

    protected override Node Build()
    {
        confirm.Clicked += OnClickConfirm;
        dangerous.Clicked += OnClickConfirm;
        cancel.Clicked += OnClickCancel;
        return new Node { body, title, description, cancel.Named("Cancel"), confirm.Named("Confirm"), dangerous.Named("Confirm") }.Stretched();
    }

    public void Setup(string titleText, string text, string confirmLabel, string cancelLabel, Action? onConfirm, Action? onCancel, bool isDangerous = false)
    {
        isAnswered = false;
        title.Title.Text = titleText;
        title.Active = titleText.Length > 0;
        description.Text = text;
        confirm.Text = dangerous.Text = confirmLabel;
        (confirm.Active, dangerous.Active) = (!isDangerous, isDangerous);
        cancel.Text = cancelLabel;
        confirmCallback = onConfirm;
        cancelCallback = onCancel;

        // Long questions let the panel grow upwards; the buttons stay where the hand expects them.
        description.Size = new Vector2(512, 0);
        // Only what exceeds the usual 92 counts. A text 150 high gives an extra of 58: the panel
        // starts at 162 and is 346 high, so its lower edge stays at 508.
        var extra = Math.Max(0, description.TextSize.Height - 92);
        body.At(344, 220 - extra, 592, 288 + extra);
        title.Y = 186 - extra;
        description.At(384, 268 - extra, 512, 92 + extra);
    }

    /// <summary>
    /// An answered question no longer counts, though it is not closed until its callback has run.
    /// </summary>
    public bool Asks(string titleText, string text) => !isAnswered && title.Title.Text == titleText && description.Text == text;

    public void OnClickConfirm()
    {
        Steps.Trace(this, nameof(OnClickConfirm));
        Answer(confirmCallback);
    }

    public void OnClickCancel()
    {
        Steps.Trace(this, nameof(OnClickCancel));
        Answer(cancelCallback);
    }

    /// <summary>
    /// Escape cancels; another key confirms, except in a dangerous question, where it is swallowed
    /// without an answer.
    /// </summary>
    public override bool OnKey(Key key)
    {
        if (key == Key.Escape)
            OnClickCancel();
        else if (!dangerous.Active) // that takes a click
            OnClickConfirm();
        return true;
    }

    private void Answer(Action? answer)
    {
        SoundManager.PlayClickLevel2();
        isAnswered = true; // what the answer does may ask the same again
        // Both are dropped, so a second click finds nothing to run; the chosen one lives on in the
        // parameter.
        confirmCallback = cancelCallback = null;
        answer?.Invoke();
        JinterUIManager.Close(this);
    }
}
