/*
 * Arranges products in two rows of pooled tiles under a title and sets its own width to fit, which
 * ShopUI needs to place the next shelf. Setup adds tiles to those already held, so Clear must come
 * before a second filling.
 */
using Vorn.Client.Framework;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A shelf: its title, and its products in two rows.</summary>
public sealed class ShopUICategoryList : View
{
    private const float StepX = 184;
    private const float StepY = 224;
    private const float Top = 48;

    private readonly Label title = new Label(Texts.CardTitle).At(0, 8, 300, 36);
    private readonly ColourBox line = new(Colours.Violet.WithAlpha(0x90), 2);
    private readonly List<ProductItem> items = [];

    protected override Node Build() => new Node { title, line }.Sized(StepX, 500);

    public void Setup(string titleText, IEnumerable<Product> products, bool isGreen)
    {
        title.Text = titleText;
        var shown = products.ToList();
        // Rounds up, so the upper row takes the odd one: 5 products make 3 columns, and the fourth
        // starts the lower row at 0, 272. An empty shelf keeps one column.
        var columns = Math.Max(1, (shown.Count + 1) / 2);
        for (var i = 0; i < shown.Count; i++)
        {
            var item = JinterObjectPool.Spawn<ProductItem>(this);
            item.At(i % columns * StepX, Top + i / columns * StepY);
            item.Setup(shown[i], isGreen);
            items.Add(item);
        }

        Size = new(columns * StepX, 500);
        var from = title.FullWidth + 16;
        // Fills the rest of the title's row, down to nothing when the title is too long.
        line.At(from, 26, Math.Max(0, Width - 8 - from), 4);
    }

    public void Refresh() => items.ForEach(static item => item.Refresh());

    public void Clear()
    {
        items.ForEach(static item => JinterObjectPool.Recycle(item));
        // Recycled tiles may serve elsewhere, so Refresh must no longer reach them.
        items.Clear();
    }
}
