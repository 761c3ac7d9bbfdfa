namespace Vorn.Engine.Motion;

/// <summary>How a value travels from one to the next: "in" starts slowly, "out" ends slowly.</summary>
public enum Ease
{
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,
}

public static class Easing
{
    /// <summary>The share of the way that is done after the share <paramref name="x"/> (0 to 1) of the time.</summary>
    public static float Apply(this Ease ease, float x)
    {
        if (ease == Ease.Linear)
            return x;
        var curve = ((int)ease - 1) / 3;
        return (((int)ease - 1) % 3) switch
        {
            0 => In(curve, x),
            1 => 1 - In(curve, 1 - x),
            _ => x < 0.5f ? In(curve, 2 * x) / 2 : 1 - In(curve, 2 - 2 * x) / 2,
        };
    }

    private static float In(int curve, float x) => curve switch
    {
        0 => 1 - MathF.Cos(x * MathF.PI / 2),
        1 => x * x,
        2 => x * x * x,
        3 => x * x * (2.70158f * x - 1.70158f),
        4 => x is 0 or 1 ? x : -MathF.Pow(2, 10 * x - 10) * MathF.Sin((x * 10 - 10.75f) * 2 * MathF.PI / 3),
        _ => 1 - Bounce(1 - x),
    };

    private static float Bounce(float x)
    {
        var (centre, floor) = (x * 2.75f) switch
        {
            < 1 => (0f, 0f),
            < 2 => (1.5f, 0.75f),
            < 2.5f => (2.25f, 0.9375f),
            _ => (2.625f, 0.984375f),
        };
        var way = x - centre / 2.75f;
        return 7.5625f * way * way + floor;
    }
}
