/*
 * Shows presents as small cells, four to a line, for the list of everything granted. A line hands
 * its presents to its cells and switches off those left over, and Shown yields the rest, so that
 * the owner can let them pop up one by one.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>One present among all others.</summary>
public sealed class RewardBoxSummaryItem : Node
{
    public const float CellWidth = 212;
    public const float CellHeight = 168;

    private readonly PresentPicture picture = new PresentPicture(104).At(54, 8);
    private readonly Label rewardAmount = new Label(Texts.Ink.Centred).At(8, 120, CellWidth - 16, 32);

    public RewardBoxSummaryItem()
    {
        Size = new(CellWidth, CellHeight);
        Add([Pieces.LightRow(0, 0, CellWidth, CellHeight), picture, rewardAmount]);
    }

    public void Setup(Present present)
    {
        picture.Present = present;
        rewardAmount.Text = present.Line;
        // Cells are used again, so whatever an earlier PopUp left in size and opacity is undone
        // here.
        Scale = new(1);
        Alpha = 1;
    }

    public void PopUp(float delay)
    {
        // Hidden at once and not after the wait, or the cell would be seen before its turn.
        Alpha = 0;
        this.Play(Clip.Sequence(Clip.Wait(delay), Clip.Call(() => Alpha = 1), Clip.Value(0.6f, 1, 0.2f, scale => Scale = new(scale), Ease.OutBack)));
    }
}

/// <summary>As many presents as fit beside each other; a line that isn't full stands in the middle.</summary>
public sealed class RewardBoxSummaryLine : Row
{
    public const int Places = 4;

    private readonly RewardBoxSummaryItem[] items = [new(), new(), new(), new()];

    public RewardBoxSummaryLine() : base(16)
    {
        // Four cells and the three gaps between them.
        Size = new(Places * RewardBoxSummaryItem.CellWidth + (Places - 1) * Gap, RewardBoxSummaryItem.CellHeight);
        Along = 0.5f;
        Add(items);
    }

    public IEnumerable<RewardBoxSummaryItem> Shown => items.Where(static item => item.Active);

    public void Setup(Present[] presents)
    {
        // The array may hold fewer than four; beyond four, presents would not be shown.
        for (var i = 0; i < items.Length; i++)
        {
            items[i].Active = i < presents.Length;
            if (items[i].Active)
                items[i].Setup(presents[i]);
        }
    }
}
