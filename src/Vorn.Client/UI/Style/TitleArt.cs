using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Style;

/// <summary>The game's name on its plate. It drops in once when it is first seen.</summary>
public sealed class TitleArt : Node
{
    private const float LetterGap = 18;
    private const float Above = -280;
    private static readonly TextStyle Letter = Texts.Outlined.Sized(66).Centred;

    private readonly Picture plate = new Picture("backgrounds", "logo-plate").Stretched();
    private readonly TitleScenery background;
    private bool hasDropped;

    /// <param name="name">Short: the ribbon has room for some six letters.</param>
    /// <param name="background">It drops in when that is there.</param>
    public TitleArt(string name, TitleScenery background)
    {
        this.background = background;
        this.At(282, Above, 717, 269);
        Add(plate);

        var widths = name.Select(static letter => new Label(Letter, letter.ToString()).TextSize.Width).ToArray();
        var x = (Width - widths.Sum() - LetterGap * (name.Length - 1)) / 2;
        foreach (var (letter, width) in name.Zip(widths))
        {
            Add(new Label(Letter with { Colour = new(0xe5, 0x9a, 0x3c) }, letter.ToString()).At(x, 104, width, 80));
            Add(new Label(Letter with { Outline = default }, letter.ToString()).At(x, 100, width, 80));
            x += width + LetterGap;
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
