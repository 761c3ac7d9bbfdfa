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
    private const float NarrowWidth = 220;

    private readonly bool isNarrow;
    private readonly ColourBox countPlate = new(Colours.Outline.WithAlpha(191), 12);
    private readonly Label remainCount = new Label(Texts.Body.Centred.Coloured(Colours.Gold)).Stretched();
    private readonly ColourBox dim;
    private readonly Label usedUp = new(Texts.Caption);
    private readonly Label remainTime = new(Texts.Body);

    /// <param name="isNarrow">Leaves more room to the heroes beside it. The count stands under the icon then.</param>
    public EntryCard(string colour, string icon, bool isNarrow = false) : base(colour, icon, isNarrow ? NarrowWidth : FullWidth, isNarrow ? 52 : 72)
    {
        this.isNarrow = isNarrow;
        if (isNarrow)
            countPlate.At(8, 56, 56, 28);
        else
            countPlate.At(220, 16, 56, 34);
        dim = new ColourBox(Colours.Night.WithAlpha((byte)(isNarrow ? 0xf0 : 0xcc)), 14).At(isNarrow ? 6 : 88, 6, Width - (isNarrow ? 12 : 94), 76).Hidden();
        countPlate.Add(remainCount);
        AdditionalPurchase.At(dim.Width - 96, 8, 94, 64);
        usedUp.At(10, 8, AdditionalPurchase.X - 12, 28);
        remainTime.At(10, 38, AdditionalPurchase.X - 12, 28);
        dim.Add([usedUp, remainTime, AdditionalPurchase]);
        Add(countPlate);
        Add(dim);
    }

    public Button AdditionalPurchase { get; } = new(Looks.Blue) { Icon = Pieces.Icon("gem", 32) };

    protected override float TitleMargin => isNarrow ? 0 : 62;

    /// <returns>The countdown to the next day, when the player has to wait for it.</returns>
    public JinterCoroutine? Show(int chances, int max, int cost)
    {
        var isUsedUp = chances == 0;
        dim.Active = isUsedUp;
        countPlate.Active = Title.Active = Note.Active = !isUsedUp;
        usedUp.Text = isNarrow ? Title.Text : StringsHelper.GetMessage(Message.RemainTime); // it covers the icon there
        remainCount.Text = $"{chances}<color=white> / {max}</color>";
        AdditionalPurchase.Text = $"x {cost}";
        return isUsedUp ? JinterCoroutiner.StartCoroutine(TimeControl.CountDownDayStart(remainTime, null, null)) : null;
    }
}
