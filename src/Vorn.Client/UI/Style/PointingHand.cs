using System.Numerics;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.UI.Style;

/// <summary>The hand that guides the player. It comes from where there is room for it on the screen.</summary>
public sealed class PointingHand : Picture
{
    private const float HandSize = 88;

    public PointingHand() : base("ui", "icon-finger") => this.Sized(HandSize, HandSize);

    /// <param name="tip">On the screen; the hand's parent stands there.</param>
    /// <param name="distance">From the tip of the finger.</param>
    public void PointAt(Vector2 tip, float distance)
    {
        Scale = new(tip.X > Game.SurfaceWidth - HandSize ? -1 : 1, tip.Y > Game.SurfaceHeight - HandSize ? -1 : 1);
        Position = Scale * distance - new Vector2(Scale.X < 0 ? HandSize : 0, Scale.Y < 0 ? HandSize : 0);
    }
}
