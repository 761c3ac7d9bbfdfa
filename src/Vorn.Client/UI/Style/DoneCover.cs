using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Style;

/// <summary>Lies over what was bought or taken already, or can't be had yet. Nothing under it can be clicked.</summary>
public sealed class DoneCover : Node
{
    private readonly Picture mark;
    private readonly Label notice = new(Texts.Outlined.Centred.Wrapped);
    private readonly float? noticeTop;

    /// <param name="markHeight">Where the middle of the mark is: 0 at the top, 1 at the bottom.</param>
    /// <param name="noticeTop">Without one the notice stands right under the mark.</param>
    public DoneCover(float markSize, float markHeight = 0.5f, float? noticeTop = null)
    {
        this.noticeTop = noticeTop;
        this.Stretched();
        BlocksPointer = true;
        Active = false;
        mark = Pieces.Icon("check-mark", markSize).Centred();
        mark.AnchorMin = mark.AnchorMax = new(0.5f, markHeight);
        Add([new Picture(Pieces.Ui("tile-cover")).Stretched(), mark, notice]);
    }

    /// <summary>A lock instead of the check mark: the player has to come further first.</summary>
    public bool IsLock
    {
        set => mark.Sprite = Pieces.Ui(value ? "icon-lock" : "icon-check-mark");
    }

    /// <summary>What the player has to wait for, or to reach.</summary>
    public string Notice
    {
        set => notice.Text = value;
    }

    protected override void Arrange() => notice.At(8, noticeTop ?? Height * mark.AnchorMin.Y + mark.Height / 2, Width - 16, 60);

    /// <summary>The moment in which it comes.</summary>
    public void Stamp()
    {
        Active = true;
        mark.Scale = new(2.2f);
        this.Play(Clip.Together(Clip.Value(0, 1, 0.1f, alpha => Alpha = alpha), mark.ScaleTo(1, 0.26f, Ease.OutBack)), unscaled: true);
    }
}
