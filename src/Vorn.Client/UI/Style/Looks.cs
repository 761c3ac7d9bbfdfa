using SkiaSharp;
using Vorn.Engine;
using Vorn.Engine.Pictures;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Style;

/// <summary>The faces of the buttons, by their role: gold is the one thing to do next and stands on a screen only once.</summary>
public static class Looks
{
    private const float Lip = 11;

    public static readonly ButtonLook Gold = Of("button-gold", Texts.MainButton) with { Calls = true };

    /// <summary>Confirm, accept, more.</summary>
    public static readonly ButtonLook Green = Of("button-green", Texts.Button);

    /// <summary>Everything else.</summary>
    public static readonly ButtonLook Blue = Of("button-blue", Texts.Button);

    /// <summary>Close, delete, leave.</summary>
    public static readonly ButtonLook Red = Of("button-red", Texts.Button);

    public static readonly ButtonLook Close = Of("button-close", Texts.Button);

    public static readonly ButtonLook Back = Of("button-back", Texts.Button);

    public static readonly ButtonLook RoundBlue = Of("button-round-blue", Texts.Button, "button-round-disabled");

    public static readonly ButtonLook RoundGreen = Of("button-round-green", Texts.Button, "button-round-disabled");

    public static readonly ButtonLook RoundGold = Of("button-round-gold", Texts.Button, "button-round-disabled");

    public static readonly ButtonLook RoundRed = Of("button-round-red", Texts.Button, "button-round-disabled");

    /// <summary>A large card of the lobby.</summary>
    public static ButtonLook Card(string colour) => new("ui", $"card-mode-{colour}", $"card-mode-{colour}", $"card-mode-{colour}", Texts.CardTitle, 6, 3);

    private static ButtonLook Of(string name, TextStyle label, string? disabled = null) => new(
        "ui", name, name + "-pressed", disabled ?? (name is "button-close" or "button-back" ? name : "button-disabled"), label, Lip, 5);
}

/// <summary>The pieces that windows and popups are made of.</summary>
public static partial class Pieces
{
    public static Sprite Ui(string name) => Sprites.Get("ui", name);

    public static Picture Icon(string name, float size) => new Picture(Ui("icon-" + name)).Sized(size, size);

    /// <summary>Body of a window on a menu screen.</summary>
    public static Picture Window(float x, float y, float width, float height) => Panel("panel-window", x, y, width, height);

    /// <summary>Cream body of a popup.</summary>
    public static Picture Popup(float x, float y, float width, float height) => Panel("panel-popup", x, y, width, height);

    /// <summary>A hollow in a window that groups what belongs together.</summary>
    public static Picture Well(float x, float y, float width, float height) => Panel("panel-inner", x, y, width, height);

    /// <summary>The same on a cream popup.</summary>
    public static Picture LightWell(float x, float y, float width, float height) => Panel("panel-inner-light", x, y, width, height);

    /// <summary>Dark ground for texts over scenery.</summary>
    public static Picture Strip(float x, float y, float width, float height) => Panel("panel-strip", x, y, width, height);

    public static Picture LightRow(float x, float y, float width, float height) => Panel("row-light", x, y, width, height);

    /// <summary>The whole row of the toggle can be clicked: a box to tick and what is ticked.</summary>
    public static void MakeCheckRow(Toggle toggle, Label label)
    {
        const float BoxSize = 56;
        var y = (toggle.Height - BoxSize) / 2 - 1;
        var row = LightRow(0, 0, toggle.Width, toggle.Height);
        row.BlocksPointer = false;
        toggle.Add(row);
        row.SiblingIndex = 0;
        toggle.Add(label.At(BoxSize + 32, 0, toggle.Width - BoxSize - 48, toggle.Height - 2));
        toggle.Off.Add(new Picture("ui", "check-off").At(12, y, BoxSize, BoxSize));
        toggle.On.Add(new Picture("ui", "check-on").At(12, y, BoxSize, BoxSize));
    }

    private static Picture Panel(string name, float x, float y, float width, float height) =>
        new Picture(Ui(name)) { BlocksPointer = true }.At(x, y, width, height);

    /// <summary>Darkens what lies below and keeps clicks from it.</summary>
    public static ColourBox Cover(byte alpha = 0xb8) => new ColourBox(Colours.Night.WithAlpha(alpha)) { BlocksPointer = true }.Stretched();

    public static ColourBox Line(float x, float y, float width) => new ColourBox(new SKColor(0x8a, 0x5a, 0x3c, 0x80)).At(x, y, width, 2);
}

/// <summary>A ribbon with a title, as wide as its text needs. Its place is that of its middle.</summary>
public sealed class Ribbon : Node
{
    private const float Ends = 44;
    private readonly Picture cloth;
    private readonly float centre;

    /// <param name="centre">Where its middle stands.</param>
    public Ribbon(float centre, float top, bool isGold = false)
    {
        this.centre = centre;
        Y = top;
        cloth = new Picture(Pieces.Ui(isGold ? "ribbon-gold" : "ribbon-title")) { BlocksPointer = true }; // it hangs over the edge of its window, and is no way out
        Title = new Label(Texts.Ribbon);
        Size = cloth.Size;
        Add(cloth);
        Add(Title);
    }

    public Label Title { get; }

    /// <summary>A longer title gets smaller letters.</summary>
    public float LongestTitle { get; init; } = 620;

    public bool IsGold
    {
        set => cloth.Sprite = Pieces.Ui(value ? "ribbon-gold" : "ribbon-title");
    }

    protected override void Arrange()
    {
        var width = Math.Max(192, MathF.Ceiling(Math.Min(LongestTitle, Title.FullWidth) + 2 * (Ends + 28)));
        Size = new(width, 72);
        X = centre - width / 2;
        cloth.Size = Size;
        Title.At(Ends, 4, width - 2 * Ends, 52);
    }
}
