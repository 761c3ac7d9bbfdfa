using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A mode that can be entered only some times a day. After that it tells how long the player has to wait, and sells another time.</summary>
public sealed class EntryCard : ModeCard
{
    private readonly ColourBox countPlate = new ColourBox(Colours.Outline.WithAlpha(191), 12).At(220, 16, 56, 34);
    private readonly Label remainCount = new Label(Texts.Body.Centred.Coloured(Colours.Gold)).Stretched();
    private readonly ColourBox dim = new ColourBox(Colours.Night.WithAlpha(204), 14).At(88, 6, 194, 76).Hidden();
    private readonly Label usedUp = new Label(Texts.Caption).At(10, 8, 86, 28);
    private readonly Label remainTime = new Label(Texts.Body).At(10, 38, 86, 28);

    public EntryCard(string colour, string icon) : base(colour, icon)
    {
        countPlate.Add(remainCount);
        dim.Add([usedUp, remainTime, AdditionalPurchase]);
        Add(countPlate);
        Add(dim);
    }

    public Button AdditionalPurchase { get; } = new Button(Looks.Blue) { Icon = Pieces.Icon("gem", 32) }.At(98, 8, 94, 64);

    protected override float TitleWidth => 122;

    /// <returns>The countdown to the next day, when the player has to wait for it.</returns>
    public JinterCoroutine? Show(int chances, int max, int cost)
    {
        var isUsedUp = chances == 0;
        dim.Active = isUsedUp;
        countPlate.Active = Title.Active = Note.Active = !isUsedUp;
        usedUp.Text = StringsHelper.GetMessage(Message.RemainTime);
        remainCount.Text = $"{chances}<color=white> / {max}</color>";
        AdditionalPurchase.Text = $"x {cost}";
        return isUsedUp ? JinterCoroutiner.StartCoroutine(TimeControl.CountDownDayStart(remainTime, null, null)) : null;
    }
}
