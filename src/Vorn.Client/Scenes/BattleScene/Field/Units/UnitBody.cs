using System.Numerics;
using SkiaSharp;
using Vorn.Engine.Motion;

namespace Vorn.Client.Scenes.BattleScene.Field;

/// <summary>
/// Carries a unit's figure and all that hangs on it. It leaps at an enemy and back and gives way to a blow, while the unit
/// itself keeps its place on the field.
/// </summary>
public sealed class UnitBody : FieldObject
{
    private const float RecoilTime = 0.34f;
    private const float RecoilReach = 0.2f;
    private const float AsideTime = 0.2f;
    private const float Hop = 0.16f;
    private const float HighHop = 1.05f;
    private const float ArrivalTime = 0.3f;

    /// <summary>From so many steps on, one has to leave early to be seen on the way.</summary>
    private const float FarLeap = 4;

    private static readonly SKPaint Shadow = new()
    {
        Shader = SKShader.CreateRadialGradient(SKPoint.Empty, 1, [new SKColor(0x1b, 0x15, 0x30, 0x78), new SKColor(0x1b, 0x15, 0x30, 0x50), new SKColor(0x1b, 0x15, 0x30, 0)], [0, 0.6f, 1], SKShaderTileMode.Clamp),
    };

    private readonly float shadowWidth;
    private readonly SKPaint ring;
    private Vector2 leap;
    private Vector2 leapStart;
    private float leapTime = float.MaxValue;
    private float leapHit = 1;
    private float leapLength = 1;
    private float leapHop;
    private float gatherShare;
    private float height;
    private Vector2 jumpStart;
    private float jumpHop;
    private float jumpTime;
    private float jumpLength;
    private float asideWay;
    private float asideTime;
    private float asideLength;
    private float recoilLeft;
    private float recoilReach;
    private float held;

    /// <param name="shadowWidth">In the units of the figure's parent.</param>
    public UnitBody(float shadowWidth)
    {
        this.shadowWidth = shadowWidth;
        ring = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 0.035f, IsAntialias = true };
    }

    /// <summary>Of the thin ring under the figure, by which one tells friend from enemy.</summary>
    public SKColor SideColour { get; set; } = SKColors.Transparent;

    /// <summary>How fast its time passes.</summary>
    public float TimeScale { get; set; } = 1;

    /// <summary>Fades with the figure.</summary>
    public float ShadowOpacity { get; set; } = 1;

    /// <summary>On a full cell everybody is a little smaller. It gets there by and by.</summary>
    public float FittingSize { get; set; } = 1;

    public bool IsLeaping => leapTime < leapLength;

    public bool IsRecoiling => recoilLeft > 0;

    /// <summary>From where it is to the enemy, and home again.</summary>
    /// <param name="way">From its place, in the units of its parent.</param>
    /// <param name="hit">Seconds until the blow lands.</param>
    /// <param name="isOverOthers">High enough not to be lost among those who stand between the two.</param>
    public void Leap(Vector2 way, float hit, float length, bool isOverOthers = false)
    {
        leapHop = isOverOthers ? HighHop : Hop;
        (leap, leapHit, leapLength) = (way, hit, MathF.Max(length, hit + 0.2f));
        leapStart = IsLeaping ? Position : Vector2.Zero;
        gatherShare = float.Lerp(0.42f, 0.12f, MathF.Min(1, way.Length() / UnitViewFactory.ViewUnits / FarLeap));
        leapTime = 0;
    }

    /// <summary>On its way to another place, over somebody.</summary>
    public void Jump(float seconds) => Jump(Vector2.Zero, HighHop, seconds);

    /// <summary>A short way, on which nobody would see it walk.</summary>
    public void HopAlong(float seconds) => Jump(Vector2.Zero, Hop, seconds);

    /// <summary>The unit is somewhere else all at once, and the eye wants to see how it got there.</summary>
    /// <param name="start">From its new place, in the units of its parent.</param>
    public void ComeFrom(Vector2 start)
    {
        Jump(start, MathF.Min(HighHop, start.Length() / UnitViewFactory.ViewUnits / 4), ArrivalTime);
        Position = start;
    }

    private void Jump(Vector2 start, float hop, float seconds) => (jumpStart, jumpHop, jumpTime, jumpLength) = (start, hop, 0, seconds);

    /// <summary>For as long as somebody strikes beside it.</summary>
    public void StepAside(float way, float seconds) => (asideWay, asideTime, asideLength) = (way, 0, seconds);

    /// <summary>Until the blow has landed.</summary>
    public void Redirect(Vector2 way)
    {
        if (leapTime < leapHit)
            leap = way;
    }

    /// <summary>The unit has turned around on its place: what was on its left is on its right.</summary>
    public void Mirror()
    {
        var mirrored = new Vector2(-1, 1);
        (leap, leapStart, jumpStart, Position) = (leap * mirrored, leapStart * mirrored, jumpStart * mirrored, Position * mirrored);
    }

    /// <summary>Thrown back a little, or forward.</summary>
    public void Recoil(bool isFromBehind = false) => (recoilLeft, recoilReach) = (RecoilTime, isFromBehind ? -RecoilReach : RecoilReach);

    /// <summary>Stands still for a moment.</summary>
    public void Hold(float seconds) => held = MathF.Max(held, seconds);

    protected override void OnEveryFrame()
    {
        if (Scale.X != FittingSize)
            Scale = new Vector2(MathF.Abs(Scale.X - FittingSize) < 0.01f ? FittingSize : float.Lerp(Scale.X, FittingSize, MathF.Min(1, 8 * Game.Clocks.DeltaTime)));
        held -= Game.Clocks.DeltaTime;
        if (held > 0)
            return;

        var place = Vector2.Zero;
        height = 0;
        if (IsLeaping)
        {
            leapTime += Game.Clocks.DeltaTime * TimeScale;
            var (share, hop) = LeapAt(leapTime);
            var start = leapTime < leapHit ? leapStart : Vector2.Zero;
            height = hop * leapHop * UnitViewFactory.ViewUnits;
            place = start + (leap - start) * share + new Vector2(0, height);
        }

        if (jumpTime < jumpLength)
        {
            jumpTime += Game.Clocks.DeltaTime * TimeScale;
            var share = MathF.Min(1, jumpTime / jumpLength);
            height = 4 * share * (1 - share) * jumpHop * UnitViewFactory.ViewUnits;
            place += jumpStart * (1 - share) + new Vector2(0, height);
        }

        if (asideTime < asideLength)
        {
            asideTime += Game.Clocks.DeltaTime * TimeScale;
            place.X += asideWay * Ease.InOutSine.Apply(Math.Clamp(MathF.Min(asideTime, asideLength - asideTime) / AsideTime, 0, 1));
        }

        if (recoilLeft > 0)
        {
            recoilLeft -= Game.Clocks.DeltaTime * TimeScale;
            var time = Math.Clamp(1 - recoilLeft / RecoilTime, 0, 1);
            var reach = time < 0.25f ? Ease.OutQuad.Apply(time / 0.25f) : 1 - Ease.InOutSine.Apply((time - 0.25f) / 0.75f);
            place.X -= reach * recoilReach * UnitViewFactory.ViewUnits;
        }

        Position = place;
    }

    /// <summary>A short step back to gather strength, the leap, the blow, and the way home.</summary>
    private (float Share, float Hop) LeapAt(float time)
    {
        var start = leapHit * gatherShare;
        var arrival = leapHit * 0.92f;
        var leave = leapHit + (leapLength - leapHit) * 0.3f;
        if (time < start)
            return (-0.07f * Ease.InOutSine.Apply(time / start), 0);
        if (time < arrival)
        {
            var share = (time - start) / (arrival - start);
            return (-0.07f + 1.07f * Ease.InOutSine.Apply(share), MathF.Sin(share * MathF.PI));
        }

        if (time < leave)
            return (1, 0);
        if (time >= leapLength)
            return (0, 0);

        var back = (time - leave) / (leapLength - leave);
        return (1 - Ease.InOutSine.Apply(back), MathF.Sin(back * MathF.PI));
    }

    protected internal override void Render(SKCanvas canvas)
    {
        if (ShadowOpacity <= 0)
            return;

        canvas.Translate(0, -height); // it stays on the ground
        Shadow.Color = SKColors.White.WithAlpha((byte)(ShadowOpacity * 255));
        canvas.Scale(shadowWidth / 2, shadowWidth / 7);
        canvas.DrawCircle(0, 0, 1, Shadow);
        ring.Color = SideColour.WithAlpha((byte)(ShadowOpacity * 0xb0));
        canvas.DrawCircle(0, 0, 0.94f, ring);
    }
}
