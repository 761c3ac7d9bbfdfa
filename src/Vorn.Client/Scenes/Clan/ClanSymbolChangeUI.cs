/*
 * Lets the player pick a new clan emblem from a grid and compare it with the present one. Setup
 * marks the clan's own emblem and selects it, and a click on a cell goes through SetSelectSymbol,
 * which keeps the selection, the preview and the highlighted cell in step. The change button sends
 * the selection to ClanControl, and the callback closes the dialog and updates the clan panel.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The clan's emblem: the old one beside the new one, and all there are.</summary>
[View("Prefabs/Main/Clan/ClanSymbolChangeUI")]
public sealed class ClanSymbolChangeUI : Dialog
{
    private readonly Picture currentSymbol = new Picture().At(92, 54, 88, 88);
    private readonly Label currentSymbolText = new Label(Texts.Ink.Centred.Sized(18)).At(36, 148, 200, 40);
    private readonly Picture changeSymbol = new Picture().At(412, 54, 88, 88);
    private readonly Label changeSymbolText = new Label(Texts.Ink.Centred.Sized(18)).At(356, 148, 200, 40);
    /// <summary>
    /// Five cells to a row, 106 apart across and 116 down. Symbol 7 is in column 2 of row 1, both
    /// counted from 0, and so stands at 244, 332. Symbols run from 0 to one below MaxClanIndex, and
    /// the rows must end above the change button at 474.
    /// </summary>
    private readonly ClanSymbolChangeUIItem[] cells = [.. Enumerable.Range(0, Consts.MaxClanIndex).Select(static i => new ClanSymbolChangeUIItem(i).At(32 + i % 5 * 106, 216 + i / 5 * 116))];
    private readonly Button change = new Button(Looks.Gold with { Label = Texts.Button }).At(160, 474, 272, 80).Named("Change");
    /// <summary>
    /// The emblem that the change button will send. Only SetSelectSymbol writes it, so it agrees
    /// with the preview.
    /// </summary>
    private int selected;

    public ClanSymbolChangeUI() : base(592, 584)
    {
        Sheet.Add([Pieces.LightWell(32, 40, 208, 152), currentSymbol, currentSymbolText, Pieces.Icon("arrow-right", 44).At(274, 92), Pieces.LightWell(352, 40, 208, 152), changeSymbol, changeSymbolText]);
        Sheet.Add(cells);
        Sheet.Add(change);
    }

    /// <param name="markIndex">The clan's own.</param>
    public void Setup(int markIndex)
    {
        Begin(StringsHelper.GetMessage(Message.ClanChangeSymbolChangeMark));
        currentSymbolText.Text = StringsHelper.GetMessage(Message.ClanChangeSymbolCurrent);
        changeSymbolText.Text = StringsHelper.GetMessage(Message.ClanChangeSymbolChange);
        change.Text = StringsHelper.GetMessage(Message.SkinChange);
        currentSymbol.Sprite = ClanControl.GetSymbol(markIndex);
        foreach (var cell in cells)
        {
            cell.SetApply(markIndex);
            // Each pass of the loop has its own cell variable, so each handler selects its own
            // symbol.
            OnClick(cell, () => SetSelectSymbol(cell.Symbol));
        }

        // Starts from the clan's own emblem, which also clears a choice left from an earlier
        // showing. Pressing change without picking another sends that same emblem.
        SetSelectSymbol(markIndex);
        OnClick(change, OnClickChange);
    }

    private void SetSelectSymbol(int markIndex)
    {
        selected = markIndex;
        changeSymbol.Sprite = ClanControl.GetSymbol(markIndex);
        // The preview shrinks to 0.7 at once and springs back to 1, so that a new pick catches the
        // eye.
        changeSymbol.Scale = new(0.7f);
        changeSymbol.Play(changeSymbol.ScaleTo(1, 0.16f, Ease.OutBack), unscaled: true);
        // All cells are written, not just the new one, because this is also what takes the
        // highlight off the previous one.
        foreach (var cell in cells)
            cell.IsChosen = cell.Symbol == markIndex;
    }

    private void OnClickChange()
    {
        // Copied before the request: another cell may be clicked while it runs, and the clan panel
        // must get the emblem that was sent.
        var markIndex = selected;
        ClanControl.ChangeClanSymbolAsync(markIndex, () =>
        {
            ClanControl.ClanSymbolChangeUI.Close();
            ClanControl.ClanInformationUI.Current?.RefreshPresentation(markIndex);
        });
    }

    private sealed class ClanSymbolChangeUIItem : Button
    {
        /// <summary>
        /// The same picture serves for all three states given here; the choice is shown by the
        /// chosen picture instead.
        /// </summary>
        private static readonly ButtonLook Look = new("ui", "row-light", "row-light", "row-light", Texts.Ink, 0, 2);

        private readonly Picture chosen = new Picture("ui", "row-light-own").Stretched();
        private readonly Tag applyGO = new("teal", 8, 70);

        public ClanSymbolChangeUIItem(int symbol) : base(Look)
        {
            Symbol = symbol;
            Size = new(102, 108);
            Add([chosen, new Picture(ClanControl.GetSymbol(symbol)).At(15, 14, 72, 72), applyGO]);
        }

        /// <summary>
        /// Fixed at creation, it is both the emblem's number and the value by which the cells are
        /// compared.
        /// </summary>
        public int Symbol { get; }

        public bool IsChosen
        {
            set => chosen.Active = value;
        }

        /// <summary>
        /// Marks the emblem the clan has now, which stays put while the highlight follows the
        /// clicks.
        /// </summary>
        public void SetApply(int markIndex)
        {
            applyGO.Active = Symbol == markIndex;
            applyGO.Text = StringsHelper.GetMessage(Message.ClanSymbolApply);
        }
    }
}
