using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Style;

/// <summary>Lies over what was bought or taken already. Nothing under it can be clicked.</summary>
public sealed class DoneCover : Node
{
    private readonly Picture mark;

    public DoneCover(float markSize)
    {
        this.Stretched();
        BlocksPointer = true;
        Active = false;
        mark = Pieces.Icon("check-mark", markSize).Centred();
        Add([new Picture(Pieces.Ui("tile-cover")).Stretched(), mark]);
    }

    /// <summary>The moment in which it comes.</summary>
    public void Stamp()
    {
        Active = true;
        mark.Scale = new(2.2f);
        this.Play(Clip.Together(Clip.Value(0, 1, 0.1f, alpha => Alpha = alpha), mark.ScaleTo(1, 0.26f, Ease.OutBack)), unscaled: true);
    }
}
