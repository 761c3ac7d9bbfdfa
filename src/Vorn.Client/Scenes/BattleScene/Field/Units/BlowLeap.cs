using System.Numerics;
using SkiaSharp;
using Vorn.Engine;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>Takes somebody who strikes with his own hands to his enemy: before him, or behind him when others stand in the way.</summary>
/// <param name="reach">From one to the other.</param>
internal sealed class BlowLeap(UnitHandler striker, UnitHandler target, float reach)
{
    /// <summary>With more of somebody else in the way, one cannot tell who strikes whom.</summary>
    private const float MostInTheWay = 0.4f;

    private readonly float side = MathF.Sign(target.Place.X - striker.Place.X);
    private bool isBehind;

    /// <param name="others">The enemy's friends.</param>
    public void Start(UnitHandler[] others, BattleCamera camera, float hit, float length)
    {
        var (before, behind) = (GoalBeside(target.Place, isBehind: false), GoalBeside(target.Place, isBehind: true));
        isBehind = ShareInTheWay(before) > MostInTheWay && ShareInTheWay(behind) < ShareInTheWay(before) && IsSeen(behind);
        var goal = isBehind ? behind : before;
        var isOverOthers = isBehind || others.Any(other => other.Place.X > striker.Place.X != other.Place.X > before.X);
        striker.Parts.Body.Leap(striker.WayTo(GoalBeside(target.BodyPlace, isBehind)), hit, length, isOverOthers);
        foreach (var other in others)
            GiveWay(other, striker.OutlineAt(goal), length);

        float ShareInTheWay(Vector2 place) => others.Length == 0 ? 0 : others.Max(other => ShareInside(striker.OutlineAt(place), other.Outline));

        bool IsSeen(Vector2 place) => striker.OutlineAt(place) is var outline
            && camera.ToScreen(new Vector2(outline.Left, 0)).X >= 0 && camera.ToScreen(new Vector2(outline.Right, 0)).X <= Game.SurfaceWidth;
    }

    /// <summary>Somebody lands beside him: he steps aside as far as it takes to be seen.</summary>
    private static void GiveWay(UnitHandler other, SKRect landing, float seconds)
    {
        var (outline, share) = (other.Outline, ShareInside(landing, other.Outline));
        if (share <= MostInTheWay)
            return;

        var missing = SKRect.Intersect(landing, outline).Width * (1 - MostInTheWay / share);
        other.Parts.Body.StepAside((outline.MidX < landing.MidX == other.IsMirrored ? missing : -missing) * UnitViewFactory.ViewUnits, seconds);
    }

    /// <summary>The enemy may still be on the way home from a blow of his own.</summary>
    public void Follow() => striker.Parts.Body.Redirect(striker.WayTo(GoalBeside(target.BodyPlace, isBehind)));

    private Vector2 GoalBeside(Vector2 enemy, bool isBehind)
    {
        var way = side * (enemy.X - striker.Place.X);
        return enemy with { X = striker.Place.X + side * (isBehind ? way + reach : MathF.Max(0, way - reach)) };
    }

    /// <summary>How much of the smaller one the two have in common.</summary>
    public static float ShareInside(SKRect one, SKRect other)
    {
        var shared = SKRect.Intersect(one, other);
        return shared.Width * shared.Height / MathF.Min(one.Width * one.Height, other.Width * other.Height);
    }
}
