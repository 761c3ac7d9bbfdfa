using System.Numerics;
using Vorn.Client.UI.Style;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene;

/// <summary>Points at something in a battle, breathing. It never takes a click from what it points at.</summary>
public sealed class FingerPoint : Node
{
    private const float PulsesPerSecond = 1.5f;

    private readonly PointingHand fingerImage = new();

    public FingerPoint()
    {
        IgnoresPointer = true;
        Add(fingerImage);
    }

    /// <summary>Of its tip; asked in every frame, as fighters move and popups open. None hides it.</summary>
    public Func<Vector2?>? Place
    {
        get;
        set
        {
            field = value;
            Active = value is not null;
            fingerImage.Active = false; // it is still where it pointed last
        }
    }

    protected override void OnEveryFrame()
    {
        var place = Place?.Invoke();
        fingerImage.Active = place is not null;
        if (place is null)
            return;

        Position = place.Value;
        var pulse = MathF.Abs(MathF.Sin((float)Game.Clocks.UnscaledTime * PulsesPerSecond * MathF.PI));
        fingerImage.Alpha = 0.5f + 0.5f * pulse;
        fingerImage.PointAt(Position, 6 * pulse);
    }
}
