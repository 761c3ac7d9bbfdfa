using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Style;

/// <summary>The game's name on its plate. It drops in once when it is first seen.</summary>
public sealed class TitleArt : Node
{
    private const float Above = -280;
    private const float NameWidth = 330;

    private readonly Picture plate = new Picture("backgrounds", "logo-plate").Stretched();
    private readonly TitleScenery background;
    private bool hasDropped;

    /// <param name="name">Two to six letters.</param>
    /// <param name="background">It drops in when that is there.</param>
    public TitleArt(string name, TitleScenery background)
    {
        this.background = background;
        this.At(282, Above, 717, 269);
        Add(plate);

        // Few letters are larger and stand further apart.
        var style = Texts.Outlined.Sized(name.Length < 3 ? 84 : 66).Centred;
        var widths = name.Select(letter => new Label(style, letter.ToString()).TextSize.Width).ToArray();
        var gap = Math.Min(72, (NameWidth - widths.Sum()) / (name.Length - 1));
        var x = (Width - widths.Sum() - gap * (name.Length - 1)) / 2;
        foreach (var (letter, width) in name.Zip(widths))
        {
            Add(new Label(style with { Colour = new(0xe5, 0x9a, 0x3c) }, letter.ToString()).At(x, 104, width, 80));
            Add(new Label(style with { Outline = default }, letter.ToString()).At(x, 100, width, 80));
            x += width + gap;
        }
    }

    /// <summary>The letters are there at once, the plate is not.</summary>
    protected override void OnEveryFrame()
    {
        if (hasDropped || !plate.Sprite!.IsReady || !background.IsReady)
            return;

        hasDropped = true;
        this.Play(this.MoveTo(X, -2, 0.3f, Ease.OutBack));
    }
}
