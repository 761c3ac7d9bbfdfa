using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>What all menu screens stand on: a painted wall, and over it a strip with the way back and the screen's name.</summary>
public sealed class MenuFrame : Node
{
    private readonly Label title = new Label(Texts.ScreenTitle.Plain).At(116, 12, 460, 56);

    /// <param name="scenery">deck is the quiet one.</param>
    public MenuFrame(string scenery = "deck")
    {
        this.Stretched();
        Add([new Scenery(scenery), new ColourBox(Colours.Night.WithAlpha(0x8c)).At(0, 0, Game.SurfaceWidth, 80), Back, title]);
    }

    public Button Back { get; } = new Button(Looks.Back).At(16, 8, 80, 64).Named("Back");

    public string Title
    {
        set => title.Text = value;
    }

    /// <summary>Where something stands beside the title.</summary>
    public float TitleWidth
    {
        set => title.Size = new(value, title.Height);
    }
}
