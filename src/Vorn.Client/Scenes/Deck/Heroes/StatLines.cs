/*
 * Two rows that present a HeroStat. StatLine writes the value and, beside it, what the next grade
 * adds. StatChange writes old value, arrow and new value, or a single value when the stat does not
 * grow. Its Show fills the texts and picks which of the two forms is active, and Arrange then
 * places arrow, old value and name around the width of the new number. To animate a rise, call
 * ShowOld first and CountUp after it.
 */
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>What a hero can do in one respect, and in green what the next grade adds.</summary>
internal sealed class StatLine : Node
{
    private readonly HeroStats.Kind kind;
    private readonly Label name = new Label(Texts.Body.Coloured(Colours.Lilac)).At(52, 0, 166, 42);
    private readonly NumberLabel value = new NumberLabel(Texts.Value.Right).At(206, 0, 76, 42);
    private readonly Label gain = new Label(Texts.Body.Right.Coloured(Colours.Good)).At(284, 0, 58, 42);

    public StatLine(HeroStats.Kind kind, bool isLight, float x, float y)
    {
        this.kind = kind;
        this.At(x, y, 352, 42);
        if (isLight)
            Add(new ColourBox(Colours.Plum, 10).Stretched());
        Add([StatIcons.Make(kind.Label, 32).At(10, 5), name, value, gain]);
    }

    /// <summary>
    /// With isNew the number stands there at once, else it runs to the new value. The gain is
    /// emptied when the hero can't rise or the stat doesn't grow, so a reused line keeps no old
    /// gain.
    /// </summary>
    public void Show(HeroStat stat, bool canRise, bool isNew)
    {
        name.Text = stat.Name;
        if (isNew)
            value.Show(stat.Value);
        else
            value.RunTo(stat.Value);
        gain.Text = canRise && stat.Grows ? $"+{MainControl.ParseProperty(stat.Next - stat.Value)}" : "";
    }
}

/// <summary>The same on a cream popup: before and after, or one value when nothing changes.</summary>
internal sealed class StatChange : Node
{
    private const float ArrowSize = 18;

    private readonly Label name = new(Texts.InkHint.Sized(20));
    private readonly Label before;
    private readonly Picture arrow = new Picture("ui", "icon-arrow-right") { Tint = Colours.InkHint }.Sized(ArrowSize, ArrowSize);
    private readonly NumberLabel after;
    private readonly Label only;

    /// <param name="column">Of the old value's right edge; 0 to have it beside the new one.</param>
    public StatChange(HeroStats.Kind kind, bool isLight, float x, float y, float width, float height, float textSize, float column = 0)
    {
        this.At(x, y, width, height);
        if (isLight)
            Add(new ColourBox(Colours.LightRow, 12).Stretched());
        var icon = Math.Min(38, height - 6);
        var right = width - 12;
        // With column 0 the width of 1 is provisional: Arrange places the label anew, 80 wide, to
        // the left of the arrow.
        before = new Label(Texts.InkHint.Sized(textSize).Right).At(0, 0, column == 0 ? 1 : column, height - 2);
        after = new NumberLabel(Texts.Ink.Sized(textSize).Right.Coloured(Colours.InkGood)).At(right - 100, 0, 100, height - 2);
        only = new Label(Texts.Ink.Sized(textSize).Right).At(right - 100, 0, 100, height - 2);
        Add([StatIcons.Make(kind.Label, icon).At(8, (height - icon) / 2), name.At(54, 0, 10, height - 2), before, arrow, after, only]);
        Column = column;
    }

    private float Column { get; }

    public void Show(HeroStat stat)
    {
        name.Text = stat.Name;
        // The two forms exclude each other, because "after" and "only" take up the same 100 units
        // at the right edge.
        before.Active = arrow.Active = after.Active = stat.Grows;
        only.Active = !stat.Grows;
        before.Text = only.Text = MainControl.ParseProperty(stat.Value);
        after.Show(stat.Next);
    }

    /// <summary>As it was until now. <see cref="CountUp"/> follows.</summary>
    public void ShowOld(HeroStat stat)
    {
        Show(stat);
        // Show has just put the next value here; this sets it back, so both numbers are equal
        // until CountUp runs.
        after.Show(stat.Value);
    }

    /// <summary>The new value grows out of the old one.</summary>
    public void CountUp(HeroStat stat) => after.RunTo(stat.Next);

    protected override void Arrange()
    {
        // Left edge of the new number's text. With Width 400, column 0 and a number 60 wide: edge
        // 328, arrow at 304, old value from 218 to 298.
        var edge = Width - 12 - after.FullWidth;
        arrow.Position = new(Column == 0 ? edge - ArrowSize - 6 : Column + 22, (Height - ArrowSize) / 2);
        if (Column == 0)
            before.At(arrow.X - 6 - 80, 0, 80, Height - 2);
        // The name starts at 54 and ends before whatever stands to its right, but keeps at least
        // 40. In the example above, an old value 50 wide leaves it 304 - 10 - 50 - 54 = 190.
        name.Size = new(Math.Max(40, (before.Active ? (Column == 0 ? arrow.X - 10 - before.FullWidth : 250) : Width - 70) - 54), Height - 2);
    }
}
