using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>A word of advice that points down at a button and keeps no click from it.</summary>
public sealed class LobbyHint : Node
{
    private readonly Label text = new Label(Texts.Body.Centred.Wrapped).Stretched(20, 4, 20, 8);

    /// <param name="x">Where it points to, with <paramref name="y"/>.</param>
    public LobbyHint(float x, float y, float width, string message)
    {
        IgnoresPointer = true;
        this.At(Math.Clamp(x - width / 2, 16, Game.SurfaceWidth - 16 - width), y - 104, width, 84);
        text.Text = message;
        Add(new Picture("ui", "panel-tooltip").Stretched());
        Add(new Picture("ui", "panel-tooltip-arrow").At(x - X - 16, 73));
        Add(text);
        this.Play(this.MoveBy(0, 6, 0.7f, Ease.InOutSine), loops: true, swings: true);
    }

    public string Text
    {
        set => text.Text = value;
    }
}
