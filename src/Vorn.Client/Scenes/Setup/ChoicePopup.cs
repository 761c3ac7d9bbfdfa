/*
 * Stacks the given ChoiceRow toggles in a centred panel that grows with their number. The caller
 * makes the rows with a common ToggleGroup, sets the title and connects Close, as the popup itself
 * handles no choice.
 */
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A few things of which one is chosen, each in a row of its own.</summary>
public sealed class ChoicePopup : Node
{
    private const float PanelWidth = 456;
    private const float RowStep = 76;

    private readonly Ribbon title = new(PanelWidth / 2, -40);

    public ChoicePopup(IReadOnlyList<ChoiceRow> rows)
    {
        // Three rows give 284: the first starts at 36 and the last ends at 258, leaving 26 below.
        var height = rows.Count * RowStep + 56;
        // Sits 12 below the middle, because the ribbon rises above the panel.
        this.At((Game.SurfaceWidth - PanelWidth) / 2, (Game.SurfaceHeight - height) / 2 + 12, PanelWidth, height);
        Add([Pieces.Popup(0, 0, PanelWidth, height), title, Close]);
        for (var i = 0; i < rows.Count; i++)
            Add(rows[i].At(20, 36 + i * RowStep));
    }

    public Button Close { get; } = new Button(Looks.Close).At(PanelWidth - 36, -28).Named("Close");

    public string Title
    {
        set => title.Title.Text = value;
    }
}

/// <summary>One of them, with a sign by which it is found without reading.</summary>
public sealed class ChoiceRow : Toggle
{
    private readonly Label text = new Label(Texts.Ink.Sized(24)).At(80, 6, 260, 54);

    public ChoiceRow(ToggleGroup group, SKColor colour, string text = "")
        : base(Pieces.Ui("row-light-own"), Pieces.Ui("row-light"))
    {
        this.Sized(416, 70);
        Group = group;
        Text = text;
        Off.Add(new Picture("ui", "radio-off").At(14, 10, 46, 46));
        On.Add(new Picture("ui", "radio-on").At(14, 10, 46, 46));
        // The parameter hides the field of the same name, hence this.
        Add(this.text);
        Add(new ColourBox(Colours.Outline, 12).At(350, 9, 48, 48));
        Add(new ColourBox(colour, 10).At(353, 12, 42, 42));
    }

    public string Text
    {
        set => text.Text = value;
    }

    /// <summary>
    /// Adds the sign last, over the colour box, at the position the caller gave it, and returns the
    /// row for chaining.
    /// </summary>
    public ChoiceRow With(Node sign)
    {
        Add(sign);
        return this;
    }
}
