using SkiaSharp;
using Vorn.Client.UI;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>One value of a hero, with what a set adds to it.</summary>
public sealed class UILabelAndValue : Node
{
    private static readonly SKColor Ground = new(0xf7, 0xe6, 0xc4);

    private readonly Label value = new(Texts.Ink.Sized(22).Right);
    private (int Value, int Most, int Bonus) shown = (int.MinValue, 0, 0);

    public UILabelAndValue(StringsHelper.StatLabelType type, float width, float height, bool hasGround)
    {
        this.Sized(width, height);
        if (hasGround)
            Add(new ColourBox(Ground, 10).Stretched());
        Add([StatIcons.Make(type, 36).At(8, (height - 36) / 2), new Label(Texts.InkHint.Sized(20), StringsHelper.GetStatLabel(type)).At(54, 0, width - 194, height), value.At(width - 180, 0, 170, height)]);
    }

    public string Text => value.Text;

    /// <summary>Asked in every frame; writes only what has changed.</summary>
    /// <param name="most">What the value can be at most; 0 when that says nothing.</param>
    public void Refresh(int current, int most = 0, int bonus = 0)
    {
        if (shown == (current, most, bonus))
            return;

        shown = (current, most, bonus);
        var text = most > 0 ? $"{MainControl.ParseProperty(current)}/{MainControl.ParseProperty(most)}" : MainControl.ParseProperty(current);
        value.Text = bonus > 0 ? $"{text} <size=20><color=#2d7a33ff>(+{MainControl.ParseProperty(bonus)})</color></size>" : text;
    }
}
