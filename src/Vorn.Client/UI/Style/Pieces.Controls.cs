using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Style;

/// <summary>What can be set, filled or scrolled, in the looks of the game.</summary>
public static partial class Pieces
{
    /// <param name="y">Of the handle, which is 56 high.</param>
    public static Slider Slider(float x, float y, float width) => new Slider(Ui("slider-track"), Ui("slider-fill"), Ui("slider-handle")).At(x, y, width, 56);

    /// <summary>A box to tick.</summary>
    public static Toggle Check(float x = 0, float y = 0) => new Toggle(Ui("check-on"), Ui("check-off")).At(x, y);

    /// <summary>One choice of a group.</summary>
    public static Toggle Radio(ToggleGroup group, float x = 0, float y = 0) => new Toggle(Ui("radio-on"), Ui("radio-off")) { Group = group }.At(x, y);

    public static Toggle Switch(float x = 0, float y = 0) => new Toggle(Ui("toggle-on"), Ui("toggle-off")).At(x, y);

    /// <summary>A line to type in.</summary>
    public static TextInput Input(float x, float y, float width, float height) =>
        new TextInput(Ui("input"), Texts.Value, Texts.Hint.Sized(20), 24) { FocusedBackground = Ui("input-focus") }.At(x, y, width, height);

    /// <param name="fill">player, team, enemy, experience or gauge.</param>
    public static ProgressBar Bar(string fill, float x, float y, float width, float height = 28) =>
        new ProgressBar(Ui("bar-track"), Ui("bar-fill-" + fill)).At(x, y, width, height);

    /// <summary>A list in a well: what goes on behind its edges sinks into the ground.</summary>
    public static ScrollList<TRow> List<TRow>(float x, float y, float width, float height, float gap = 8) where TRow : Node, new() =>
        new ScrollList<TRow> { Gap = gap, FadesInto = Colours.Well }.At(x, y, width, height);

    /// <summary>Beside a list, as high as it.</summary>
    public static ScrollBar ScrollBar(ScrollArea list, float x, float y, float height) =>
        new ScrollBar(list, Ui("scroll-track"), Ui("scroll-thumb")).At(x, y, 16, height);
}

/// <summary>Stands on the upper edge of a window, 56 above it.</summary>
public sealed class Tab : Toggle
{
    private readonly Label on = new Label(Texts.Value.Centred with { Outline = Colours.Outline }).Stretched(12, 0, 12, 4);
    private readonly Label off = new Label(Texts.Value.Centred with { Colour = Colours.Muted }).Stretched(12, 4, 12, 0);

    public Tab(ToggleGroup group, float x, float y, float width = 184)
        : base(Pieces.Ui("tab-on"), Pieces.Ui("tab-off"))
    {
        this.At(x, y, width, 64);
        Group = group;
        On.Add(on);
        Off.Add(off);
    }

    public string Text
    {
        set => on.Text = off.Text = value;
    }
}

/// <summary>One way to see a list: the chosen one stands out as a button would, the others lie flat.</summary>
public sealed class Choice : Toggle
{
    private readonly Label on = new Label(Texts.Button.Sized(20)).Stretched(12, 0, 12, 11);
    private readonly Label off = new Label(Texts.Body.Centred.Coloured(Colours.Muted)).Stretched(12, 0, 12, 4);

    public Choice(ToggleGroup group, float x, float y, float width)
        : base(Pieces.Ui("button-blue"), Pieces.Ui("panel-inner"))
    {
        this.At(x, y, width, 56);
        Group = group;
        On.Add(on);
        Off.Add(off);
    }

    public string Text
    {
        set => on.Text = off.Text = value;
    }
}
