/*
 * Smooths the unscaled frame time and writes it, with the frame rate that follows from it, into a
 * label every frame.
 */
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Framework;

/// <summary>Shows in the corner how long a frame takes.</summary>
public sealed class JinterFPSDisplay : Node
{
    private readonly Label text = new(Texts.Outlined.Sized(14));
    private float deltaTime;

    public JinterFPSDisplay()
    {
        this.At(0, 0, Game.SurfaceWidth, Game.SurfaceHeight * 2 / 100);
        IgnoresPointer = true;
        Add(text);
    }

    protected override void OnEveryFrame()
    {
        // Moves a tenth of the way to the newest value: from 20 ms, a frame of 10 ms gives 19 ms.
        deltaTime += (Game.Clocks.UnscaledDeltaTime - deltaTime) * 0.1f;
        text.Text = $"{deltaTime * 1000:0.0} ms ({1 / deltaTime:0.} fps)";
    }
}
