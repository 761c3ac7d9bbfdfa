/*
 * Shows name, hero and health of one unit in a fixed row of 194 by 45. The row starts hidden and
 * is reused: the card calls Show at its looks at the battle, and null hides the row again.
 */
using GameContents.Battle.Units;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>One hero of a bot's battle, with what is left of it.</summary>
public sealed class DummyHeroInfo : Node
{
    private readonly Label nickname = new Label(Texts.Body.Sized(18)).At(6, 0, 98, 22);
    private readonly Label heroName = new Label(Texts.Caption.Right).At(106, 0, 82, 22);
    private readonly Label hp = new Label(Texts.Body.Sized(18).Right).At(92, 21, 96, 22);
    private readonly ProgressBar bar;

    public DummyHeroInfo(SKColor ground, string fill)
    {
        Size = new(194, 45);
        bar = Pieces.Bar(fill, 6, 25, 84, 14);
        Add([new ColourBox(ground, 6).Stretched(), nickname, heroName, bar, hp]);
        Active = false;
    }

    public void Show(Unit? unit)
    {
        // The old texts may stay on null, since a hidden row shows none of them.
        Active = unit is not null;
        if (unit is null)
            return;

        nickname.Text = unit.Nickname;
        heroName.Text = unit.GetTemplateName();
        hp.Text = $"{unit.GetCurrentHp()}/{unit.GetMaxHp()}";
        bar.Value = (float)unit.GetCurrentHpRate();
        // Set in both cases, so a row that showed a dead hero isn't pale for the next living one.
        Alpha = unit.IsDead() ? 0.5f : 1;
    }
}
