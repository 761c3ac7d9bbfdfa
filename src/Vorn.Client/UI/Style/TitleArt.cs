using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Style;

/// <summary>The game's name on its plate. It drops in once when it is first seen.</summary>
public sealed class TitleArt : Node
{
    private const float LetterGap = 18;
    private static readonly TextStyle Letter = Texts.Outlined.Sized(66).Centred;

    /// <param name="name">Short: the ribbon has room for some six letters.</param>
    public TitleArt(string name)
    {
        this.At(282, -2, 717, 269);
        Add(new Picture("backgrounds", "logo-plate").Stretched());

        var widths = name.Select(static letter => new Label(Letter, letter.ToString()).TextSize.Width).ToArray();
        var x = (Width - widths.Sum() - LetterGap * (name.Length - 1)) / 2;
        foreach (var (letter, width) in name.Zip(widths))
        {
            Add(new Label(Letter with { Colour = new(0xe5, 0x9a, 0x3c) }, letter.ToString()).At(x, 104, width, 80));
            Add(new Label(Letter with { Outline = default }, letter.ToString()).At(x, 100, width, 80));
            x += width + LetterGap;
        }
    }

    protected override void OnFirstShown()
    {
        Y = -280;
        this.Play(this.MoveTo(X, -2, 0.3f, Ease.OutBack));
    }
}
