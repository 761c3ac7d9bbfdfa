/*
 * An immutable vector in space, compared by value. Length, Dot and the operators use all three
 * parts, but turning and direction happen in the X-Y plane only: RotateZ and Yaw pass X and Y
 * through Vector2D, and Z has no influence on them.
 */
using System.Globalization;

namespace MorvelUtils.Math;

public readonly record struct Vector3D(float X, float Y, float Z)
{
    public static Vector3D Zero => default;

    public static Vector3D UnitX => new(1, 0, 0);

    public static Vector3D operator +(Vector3D left, Vector3D right) => new(left.X + right.X, left.Y + right.Y, left.Z + right.Z);

    public static Vector3D operator -(Vector3D left, Vector3D right) => new(left.X - right.X, left.Y - right.Y, left.Z - right.Z);

    public static Vector3D operator *(Vector3D vector, float factor) => new(vector.X * factor, vector.Y * factor, vector.Z * factor);

    public static Vector3D operator /(Vector3D vector, float factor) => vector * (1 / factor);

    /// <summary>
    /// Turns UnitX about the Z axis: 0 gives (1, 0, 0), 90 about (0, 1, 0).
    /// </summary>
    public static Vector3D FromDegree(float degree) => UnitX.RotateZ(degree);

    public float Dot(Vector3D right) => X * right.X + Y * right.Y + Z * right.Z;

    /// <summary>
    /// The order matters: UnitX with (0, 1, 0) gives Z = 1, the other way round Z = -1.
    /// </summary>
    public Vector3D Cross(Vector3D other) => new(Y * other.Z - Z * other.Y, Z * other.X - X * other.Z, X * other.Y - Y * other.X);

    /// <summary>The other vector lies counter-clockwise, seen from above.</summary>
    public bool IsCCW(Vector3D other) => X * other.Y - Y * other.X > 0;

    public float Length() => (float)System.Math.Sqrt(X * X + Y * Y + Z * Z);

    /// <summary>The direction with length 1; a vector without length stays as it is.</summary>
    public Vector3D Normalize() => Length() > 0 ? this * (1 / Length()) : this;

    public Vector3D RotateZ(float degree)
    {
        var rotated = new Vector2D(X, Y).Rotate(degree);
        return new Vector3D(rotated.X, rotated.Y, Z);
    }

    /// <summary>The direction in degrees, seen from above.</summary>
    public float Yaw() => new Vector2D(X, Y).Yaw();

    public bool IsNearlyZero(float epsilon = 0.001f) => Length() < epsilon;

    /// <summary>
    /// Replaces the record's generated hash but uses the same parts as its equality, so equal
    /// vectors still hash alike.
    /// </summary>
    public override int GetHashCode() => unchecked(((17 * 23 + X.GetHashCode()) * 23 + Y.GetHashCode()) * 23 + Z.GetHashCode());

    public override string ToString() => string.Format(CultureInfo.InvariantCulture, "{0:0.00}, {1:0.00}, {2:0.00}", X, Y, Z);
}
