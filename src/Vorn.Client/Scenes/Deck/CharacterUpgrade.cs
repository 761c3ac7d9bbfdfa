using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>The hero in the light, one grade higher than a moment ago. A click anywhere goes on.</summary>
public sealed class CharacterUpgrade : Node
{
    private const int ContinueText = 10096;
    private const float DegreesPerSecond = 6;

    private readonly Picture rays = new Picture("ui", "rays").At(-248, -160, 1120, 1120);
    private readonly LobbyHero portrait = new("Fighter", 312, 622, 1);
    private readonly GradeMark currentGrade = new(Texts.Outlined.Sized(34), 46);
    private readonly GradeMark nextGrade = new(Texts.Outlined.Sized(34), 46);
    private readonly StatChange[] stats = [.. HeroStats.All.Select(static (kind, i) => new StatChange(kind, i % 2 == 0, 648, 90 + i * 40.6f, 544, 40.6f, 24, column: 400))];
    private readonly Label continueText = new Label(Texts.Outlined.Centred.Sized(24)).At(616, 644, 608, 48);

    public CharacterUpgrade()
    {
        this.Stretched();
        BlocksPointer = true;
        Pointer.Clicked = _ =>
        {
            SoundManager.PlayClickLevel2();
            Close();
        };
        Add([
            new ColourBox(Colours.Night).Stretched(), rays, new Picture("ui", "pedestal").At(128, 574, 368, 104), portrait,
            new Picture("ui", "ribbon-gold").At(144, 52, 336, 80),
            new Row(12, 0.5f) { currentGrade, new Picture("ui", "icon-arrow-right").Sized(30, 30), nextGrade }.At(144, 56, 336, 60),
            Pieces.Popup(616, 56, 608, 560), Pieces.LightWell(640, 80, 560, 508), .. stats, continueText,
        ]);
    }

    /// <param name="before">The hero's values as they were, with what they have become.</param>
    public void Setup(CharacterUpgradedData hero, HeroStat[] before)
    {
        var grade = CharacterStatHelper.Instance.GetExternalLevel(hero);
        Active = true;
        Game.Pointer.Introduce(this, isUnasked: false);
        continueText.Text = StringsHelper.GetMessage(ContinueText);
        currentGrade.Grade = grade - 1;
        nextGrade.Grade = grade;
        portrait.Show(hero.TemplateId);
        portrait.Cheer();

        // First the old grade alone, then the new one drops in, and one value after the other follows it.
        nextGrade.Alpha = 0;
        nextGrade.Scale = new(2);
        var show = new Timeline().Add(0.3f, Clip.Together(nextGrade.FadeTo(1, 0.1f), nextGrade.ScaleTo(1, 0.16f, Ease.OutBack)));
        for (var i = 0; i < stats.Length; i++)
        {
            var (line, stat) = (stats[i], before[i]);
            line.ShowOld(stat);
            if (stat.Grows)
                show.Add(0.4f + i * 0.03f, Clip.Call(() => line.CountUp(stat)));
        }

        this.Play(show, unscaled: true);
    }

    /// <summary>One joy after the other: the account may have risen with the hero, and that is told now.</summary>
    public void Close()
    {
        Active = false;
        Game.Pointer.Introduce(Parent!, isUnasked: false); // the button for the next grade lies below
        UserInfo.Instance.CheckLevelUp();
    }

    protected override void OnEveryFrame()
    {
        rays.Rotation = (float)(Game.Clocks.UnscaledTime * DegreesPerSecond % 360);
        continueText.Active = !JinterUIManager.IsExplaining; // the guide speaks there, and takes the clicks
    }
}
