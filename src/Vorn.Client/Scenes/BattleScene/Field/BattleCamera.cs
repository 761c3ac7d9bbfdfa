using System.Numerics;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Which part of the battlefield is seen, and how near.</summary>
public sealed class BattleCamera
{
    public const float Nearest = 2.3f;
    public const float Farthest = 3.5f;

    /// <summary>Everybody on the outermost cells fits onto the screen from the farthest point.</summary>
    private const float Distance = 2.95f;

    private const float GroundOnScreen = 540;
    private const float MiddleCell = 2;
    private const float LiftedBy = 100;
    private const float ShakeTime = 0.28f;
    private const float ShakeReach = 9;

    private float shake;
    private float shakeLeft;
    private Vector2 shakeOffset;

    /// <summary>Counted in cells.</summary>
    public float X { get; set; } = MiddleCell;

    /// <summary>In steps of the field.</summary>
    public float CellWidth { get; set; } = 1;

    /// <summary>Stays where it is: the line on which the middle ones stand.</summary>
    public float Y { get; init; } = 1;

    /// <summary>How far away it is.</summary>
    public float OrthographicSize { get; set; } = Farthest;

    /// <summary>Units of the screen for one step of the field. It changes less than the distance, so that even from far away one sees faces.</summary>
    public float Zoom => ZoomAt(OrthographicSize);

    public static float FarthestZoom => ZoomAt(Farthest);

    /// <summary>1 when the player's items cover the lower edge of the screen and the fight has to make room, 0 when it has the whole screen.</summary>
    public float Lift { get; set; }

    /// <summary>How far the whole picture is off its place, in whole units.</summary>
    public Vector2 Offset => shakeOffset - new Vector2(0, MathF.Round(Lift * LiftedBy));

    /// <summary>The place of the field in the middle of the screen.</summary>
    private float Middle => MiddleCell + Math.Clamp((X - MiddleCell) * CellWidth, -Reach, Reach);

    /// <summary>Beyond it, one would see where the scenery ends.</summary>
    private float Reach => Scenery.GroundWidth / 2 / FarthestZoom - (Game.SurfaceWidth / 2 + ShakeReach) / Zoom;

    /// <summary>How far away it has to be for so much of the field.</summary>
    public static float SizeToShow(float width) => Math.Clamp(width * Game.SurfaceHeight / Game.SurfaceWidth - Distance, Nearest, Farthest);

    /// <summary>Where a place of the field is on the screen while nothing shakes.</summary>
    public Vector2 ToScreen(Vector2 place) => new(Game.SurfaceWidth / 2 + (place.X - Middle) * Zoom, GroundOnScreen - (place.Y - Y) * Zoom);

    public Vector2 ToField(Vector2 point) => new(Middle + (point.X - Game.SurfaceWidth / 2) / Zoom, Y + (GroundOnScreen - point.Y) / Zoom);

    /// <summary>What <see cref="X"/> has to be to have that place in the middle.</summary>
    public float CellAt(float place) => MiddleCell + (place - MiddleCell) / CellWidth;

    /// <param name="strength">0 to 1.</param>
    public void Shake(float strength)
    {
        if (shakeLeft > 0 && strength < shake)
            return;

        shake = strength;
        shakeLeft = ShakeTime;
    }

    public void Step(float seconds)
    {
        if (shakeLeft <= 0)
            return;

        shakeLeft -= seconds;
        if (shakeLeft <= 0)
        {
            shakeOffset = Vector2.Zero;
            return;
        }

        var time = ShakeTime - shakeLeft;
        var reach = ShakeReach * shake * shakeLeft / ShakeTime;
        shakeOffset = new Vector2(MathF.Round(reach * MathF.Sin(time * 95)), MathF.Round(reach * 0.6f * MathF.Cos(time * 77)));
    }

    private static float ZoomAt(float size) => Game.SurfaceHeight / (Distance + size);
}
