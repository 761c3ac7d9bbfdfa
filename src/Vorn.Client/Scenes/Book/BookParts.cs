/*
 * Holds two panels that the book's information windows share. SetLines computes its layout once
 * from the sizes given to the constructor, and Show then fills in the emblem, the lines from
 * BookControl.Describe and, if there is a label for it, the name. PriceTag shows a caption beside
 * an amount with a coin. Both can be shown again with other values, as Show only overwrites.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>What a set does, line by line, beside its emblem.</summary>
internal sealed class SetLines : Node
{
    private readonly Picture emblem;
    private readonly Label? name;
    private readonly Label lines;

    /// <param name="hasName">Over the lines.</param>
    public SetLines(float height, float emblemSize, bool hasName = false)
    {
        this.Sized(552, height);
        // The emblem has 18 on either side: at a size of 72 the text begins at 108 and is 432
        // wide.
        var left = emblemSize + 36;
        // With a name the lines start at 44, just where its label ends (6 + 38).
        var top = hasName ? 44 : 8;
        emblem = new Picture().At(18, (height - emblemSize) / 2, emblemSize, emblemSize);
        lines = new Label(Texts.Ink.Wrapped with { VerticalAlign = hasName ? VerticalAlign.Top : VerticalAlign.Middle }).At(left, top, 552 - left - 12, height - top - 8);
        Add([Pieces.LightWell(0, 0, 552, height), emblem, lines]);
        if (hasName)
            Add(name = new Label(Texts.Ink.Sized(28)).At(left, 6, 552 - left - 12, 38));
    }

    public void Show(ItemSet set)
    {
        emblem.Sprite = set.Emblem;
        lines.Text = string.Join('\n', BookControl.Describe(set));
        if (name is not null)
            name.Text = set.Name;
    }
}

/// <summary>What an item costs or brings.</summary>
internal sealed class PriceTag : Node
{
    private readonly Label caption = new Label(Texts.Body.Coloured(Colours.Lilac)).At(16, 0, 160, 50);
    private readonly Label amount = new(Texts.Value.Coloured(Colours.Gold));

    public PriceTag()
    {
        this.Sized(272, 52);
        Add([
            new ColourBox(Colours.Outline, 14).Stretched(), new ColourBox(Colours.Violet, 11).Stretched(3), caption,
            new Row(6, 1) { Pieces.Icon("coin", 34), amount }.At(120, 0, 138, 52),
        ]);
    }

    public void Show(string text, int price)
    {
        caption.Text = text;
        amount.Text = MainControl.ParseProperty(price);
    }
}
