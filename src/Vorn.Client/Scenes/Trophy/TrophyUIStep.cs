/*
 * Lays out one column of a road, with the premium card above the bar, the free card below it and
 * the step's mark between them. TrophyUI fills a column through Setup, which colours the mark and
 * hands the same step, road and taken set to both cards.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A step of a road: its mark on the bar, and what it gives in either line.</summary>
public sealed class TrophyUIStep : View
{
    /// <summary>
    /// TrophyUI derives its bar scale from this width, so changing it moves the bar and the handle
    /// too. A card of 136 leaves 8 on either side.
    /// </summary>
    public const float StepWidth = 152;

    private readonly TrophyUIItem premium = new TrophyUIItem(isPremium: true).At(8, 20);
    private readonly TrophyUIItem normal = new TrophyUIItem(isPremium: false).At(8, 340);
    /// <summary>
    /// Centred at 76, 264: half the column's width, and the middle of the bar, which runs from 248
    /// to 280.
    /// </summary>
    private readonly Picture node = new Picture(Pieces.Ui("road-node-off")).At(55, 243, 42, 42);
    private readonly Label label = new Label(Texts.Outlined.Centred.Sized(24)).At(0, 284, StepWidth, 38);

    protected override Node Build()
    {
        premium.BuildOnce();
        normal.BuildOnce();
        return new Node { premium, node, label, normal }.Sized(StepWidth, 534);
    }

    public void Setup(TrophyStep step, TrophyRoad road, HashSet<(int, bool)> taken, TrophyUI screen)
    {
        var isReached = road.Reached >= step.Point;
        node.Sprite = Pieces.Ui(isReached ? "road-node-on" : "road-node-off");
        label.Text = MainControl.ParseProperty(step.Point);
        label.Style = label.Style with { Colour = isReached ? Colours.Cream : Colours.Muted };
        premium.Setup(step, road, taken, screen);
        normal.Setup(step, road, taken, screen);
        // The cards are views with listeners of their own, so the column registers their clearing
        // as part of its own undoing.
        Undo(premium.ClearListeners);
        Undo(normal.ClearListeners);
    }
}
