using Vorn.Client.Framework;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A sheet over a war's lobby or bracket, with its title on a ribbon.</summary>
public abstract class WarWindow : UIItem
{
    /// <summary>So that the button stays on the screen.</summary>
    private const float FarthestRight = 1208;

    private readonly Ribbon title;
    private readonly Button close;

    protected WarWindow(float width, float height)
    {
        PopsUp();
        var left = (Game.SurfaceWidth - width) / 2;
        title = new Ribbon(width / 2, -38);
        close = new Button(Looks.Close).At(Math.Min(width - 36, FarthestRight - left), -26).Named("Close");
        Sheet = new Node { Pieces.Popup(0, 0, width, height), title, close }.At(left, (Game.SurfaceHeight - height) / 2 + 12, width, height);
    }

    protected Node Sheet { get; }

    protected override Node Build() => Sheet;

    protected void SetTitle(string text)
    {
        title.Title.Text = text;
        On(close, OnClickClose);
    }

    /// <summary>What the best are given; the others get a plain one.</summary>
    /// <param name="rank">From 1.</param>
    public static Engine.Pictures.Sprite? GetMedal(int rank) =>
        AtlasControl.GetCommonIcon(AtlasControl.RANK_ICON + (rank <= 3 ? rank.ToString() : AtlasControl.ETC));
}
