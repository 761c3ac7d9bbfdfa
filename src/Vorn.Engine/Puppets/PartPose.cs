namespace Vorn.Engine.Puppets;

/// <summary>How one part of a puppet is turned (degrees, clockwise), moved (picture units) and stretched against its drawing.</summary>
internal struct PartPose
{
    public static readonly PartPose Rest = new() { ScaleX = 1, ScaleY = 1 };

    public float Rotate;
    public float X;
    public float Y;
    public float ScaleX;
    public float ScaleY;

    /// <summary>How far the hand turns its weapon from the drawn way of holding it to pointing forward, 0 to 1.</summary>
    public float Grip;

    /// <summary>Poses blend as numbers, not as matrices: only so planted feet stay planted.</summary>
    public static PartPose Mix(in PartPose from, in PartPose to, float share) => new()
    {
        Rotate = from.Rotate + (to.Rotate - from.Rotate) * share,
        X = from.X + (to.X - from.X) * share,
        Y = from.Y + (to.Y - from.Y) * share,
        ScaleX = from.ScaleX + (to.ScaleX - from.ScaleX) * share,
        ScaleY = from.ScaleY + (to.ScaleY - from.ScaleY) * share,
        Grip = from.Grip + (to.Grip - from.Grip) * share,
    };
}
