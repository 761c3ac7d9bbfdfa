/*
 * Builds one column of the book, with a coloured header over a scrolling grid of the items whose
 * tier matches. The items are picked once, in the constructor, so the templates must be loaded
 * before. The header stays without text until SetTranslation is called.
 */
using ClientDataContainer;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>All items of one quality under its name.</summary>
internal sealed class BookShelf : Node
{
    private const float IconSize = 66;

    /// <summary>
    /// Looked up by the number of the tier, so the order must follow ItemTier; a sixth tier needs a
    /// sixth colour.
    /// </summary>
    private static readonly SKColor[] Colour = [new(0x8d, 0x9b, 0xb5), new(0x5c, 0xae, 0x55), new(0x3a, 0x94, 0xea), new(0xa0, 0x66, 0xea), new(0xf0, 0x9a, 0x28)];

    private readonly ItemTier tier;
    private readonly Label name = new Label(Texts.Outlined.Centred).At(8, 8, 216, 40);

    public BookShelf(ItemTier tier)
    {
        this.tier = tier;
        this.Sized(232, 512);
        // Three icons of 66 and two gaps of 7 make 212, which fits the 220 of the scroll area.
        var items = new Grid(3) { Cell = new(IconSize), Gap = new(7, 10) }.At(4, 6);
        foreach (var template in TemplateContainer<ItemsTemplate>.Values)
        {
            if (template.Tier == tier)
                items.Add(new BookUIItem(template, IconSize));
        }

        var shelf = new ScrollArea { FadesInto = Colours.Well }.At(8, 50, 220, 456);
        shelf.Add(items);
        Add([
            Pieces.Well(0, 0, 232, 512), new ColourBox(Colours.Outline, 13).At(8, 8, 216, 40), new ColourBox(Colour[(int)tier], 10).At(11, 11, 210, 34),
            new ColourBox(Colours.Cream.WithAlpha(0x50), 2).At(18, 14, 196, 4), name, shelf,
        ]);
    }

    public void SetTranslation() => name.Text = StringsTemplate.GetTier(tier);
}
