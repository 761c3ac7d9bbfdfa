/*
 * Draws a bar with the pieces earned and needed for a hero's next grade, and a green arrow once
 * there are enough. Show reads both numbers anew at each call, so it has to be called again when
 * the hero changes.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Text;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>How far the player has come with the pieces for a hero's next grade.</summary>
internal sealed class HeroPieces : Node
{
    private const float MarkSize = 34;

    private readonly ProgressBar bar;
    private readonly Label text;
    private readonly Node ready;

    public HeroPieces(float x, float y, float width, float height, TextStyle? style = null)
    {
        this.At(x, y, width, height);
        bar = Pieces.Bar("experience", 0, 0, width, height);
        text = new Label(style ?? Texts.Outlined.Sized(18).Centred).At(4, 0, width - 8, height - 2);
        // The arrow juts out of the bar: at a width of 124 and a height of 24 it starts at 98 and
        // −13 and ends 8 beyond the right edge.
        ready = new Node
        {
            new Picture("ui", "button-round-green").Sized(MarkSize, MarkSize), new Picture("ui", "icon-arrow-up").At(8, 7, 18, 18),
        }.At(width - MarkSize + 8, (height - MarkSize) / 2 - 8, MarkSize, MarkSize);
        Add([bar, text, ready]);
        IgnoresPointer = true;
    }

    public static bool CanLevelUp(CharacterUpgradedData hero) => hero.UnincreasedEarnedExp() >= CharacterStatHelper.Instance.GetNeedExpToLevelUp(hero);

    public void Show(CharacterUpgradedData hero)
    {
        var (current, need) = (hero.UnincreasedEarnedExp(), CharacterStatHelper.Instance.GetNeedExpToLevelUp(hero));
        // A need of 0 fills the bar, as there is nothing to divide by.
        bar.Value = need == 0 ? 1 : MainControl.ParseGraphAmount(current, need);
        text.Text = $"{MainControl.ParseProperty(current)}/{MainControl.ParseProperty(need)}";
        // 30 of 20 is ready; 0 of 0 is not, although the bar is full.
        var isReady = current > 0 && current >= need;
        // The arrow pops up only when it was hidden before, so Active must be read here before it
        // is set below.
        if (isReady && !ready.Active)
        {
            ready.Scale = new(0.4f);
            this.Play(ready.ScaleTo(1, 0.3f, Ease.OutBack), unscaled: true);
        }

        ready.Active = isReady;
    }
}

/// <summary>A star with the hero's grade beside it.</summary>
internal sealed class GradeMark : Row
{
    private readonly Label grade;

    public GradeMark(TextStyle style, float starSize) : base(4)
    {
        grade = new Label(style);
        Add([new Picture("ui", "icon-star-on").Sized(starSize, starSize), grade]);
    }

    public int Grade
    {
        set => grade.Text = value.ToString();
    }
}
