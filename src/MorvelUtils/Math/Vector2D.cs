/*
 * An immutable vector in the plane, compared by value. Directions count from the x axis towards
 * the y axis: Rotate takes degrees, while Angle and Yaw read the direction through Atan2. A
 * Vector3D loses its Z on the way in and gets a Z of 0 on the way back.
 */
using System.Globalization;

namespace MorvelUtils.Math;

public readonly record struct Vector2D(float X, float Y)
{
    public Vector2D(Vector3D vec3)
        : this(vec3.X, vec3.Y)
    {
    }

    public static Vector2D Zero => default;

    public static Vector2D UnitX => new(1, 0);

    public Angle Angle => Angle.FromRadian((float)System.Math.Atan2(Y, X));

    public static Vector2D operator +(Vector2D left, Vector2D right) => new(left.X + right.X, left.Y + right.Y);

    public static Vector2D operator -(Vector2D left, Vector2D right) => new(left.X - right.X, left.Y - right.Y);

    public static Vector2D operator *(Vector2D vector, float factor) => new(vector.X * factor, vector.Y * factor);

    /// <summary>
    /// Multiplies by the reciprocal, so a factor of 0 gives infinite or NaN parts and no exception.
    /// </summary>
    public static Vector2D operator /(Vector2D vector, float factor) => vector * (1 / factor);

    public static explicit operator Vector3D(Vector2D vector) => new(vector.X, vector.Y, 0);

    /// <summary>
    /// The arc cosine knows no sign, so swapping the vectors gives the same angle.
    /// </summary>
    public static Angle AngleBetween(Vector2D lhs, Vector2D rhs) =>
        Angle.FromRadian((float)System.Math.Acos(lhs.Dot(rhs) / (lhs.Length() * rhs.Length())));

    public float Dot(Vector2D right) => X * right.X + Y * right.Y;

    public float Length() => (float)System.Math.Sqrt(X * X + Y * Y);

    /// <summary>The direction with length 1; a vector without length stays as it is.</summary>
    public Vector2D Normalize() => Length() > 0 ? this * (1 / Length()) : this;

    public Vector2D Rotate(float degree)
    {
        var radian = MathHelper.DegreeToRadian(degree);
        var cos = (float)System.Math.Cos(radian);
        var sin = (float)System.Math.Sin(radian);
        // Rotating (1, 0) by 90 gives about (0, 1).
        return new Vector2D(X * cos - Y * sin, X * sin + Y * cos);
    }

    /// <summary>The direction in degrees.</summary>
    public float Yaw() => MathHelper.RadianToDegree((float)System.Math.Atan2(Y, X));

    public bool IsNearlyZero(float epsilon = 0.001f) => Length() < epsilon;

    public override string ToString() => string.Format(CultureInfo.InvariantCulture, "{0:F0}, {1:F0}", X, Y);
}
