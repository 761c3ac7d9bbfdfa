/*
 * Keeps a direction as a step number from 0 to 32767, so that adding and comparing are integer
 * work. Sums, differences and conversions go through the constructor, which folds the number into
 * that range. Radians and degrees are read back from a table computed once, with one entry per
 * step.
 */
namespace MorvelUtils.Math;

/// <summary>An angle in 15 bits: 16383 steps make half a turn, and sums wrap around by themselves.</summary>
public readonly struct Angle(int index) : IEquatable<Angle>
{
    private const int Mask = 0x7fff;
    private const int HalfTurn = 16383;

    /// <summary>
    /// The mask keeps the low 15 bits, also of a negative number: -1 becomes 32767 and 32768
    /// becomes 0. The result fits a short and is a valid index into Table.
    /// </summary>
    private readonly short index = (short)(index & Mask);

    public static Angle Zero => default;

    /// <summary>What each step means in radians and whole degrees.</summary>
    public static TableData[] Table { get; } =
        [.. Enumerable.Range(0, Mask + 1).Select(index => new TableData(
            (float)(index * (System.Math.PI / HalfTurn)),
            (int)System.Math.Round(index * (180.0 / HalfTurn))))];

    public float Radian => Table[index].Radian;

    /// <summary>
    /// In whole degrees: FromDegree(90) cuts 8191.5 down to step 8191, about 89.99 degrees, which
    /// the table rounds to 90.
    /// </summary>
    public float Degree => Table[index].Degree;

    public static Angle operator +(Angle left, Angle right) => new(left.index + right.index);

    public static Angle operator -(Angle left, Angle right) => new(left.index - right.index);

    public static bool operator ==(Angle left, Angle right) => left.index == right.index;

    public static bool operator !=(Angle left, Angle right) => left.index != right.index;

    /// <summary>
    /// Compares step numbers, not the shorter way round: 350 degrees is greater than 10.
    /// </summary>
    public static bool operator <(Angle left, Angle right) => left.index < right.index;

    public static bool operator <=(Angle left, Angle right) => left.index <= right.index;

    public static bool operator >(Angle left, Angle right) => left.index > right.index;

    public static bool operator >=(Angle left, Angle right) => left.index >= right.index;

    public static Angle FromRadian(float radian) => new((int)(radian / System.Math.PI * HalfTurn));

    public static Angle FromDegree(float degree) => new((int)(degree / 180 * HalfTurn));

    public Vector2D ToVector2D() => new((float)System.Math.Cos(Radian), (float)System.Math.Sin(Radian));

    public bool Equals(Angle other) => this == other;

    public override bool Equals(object? obj) => obj is Angle other && this == other;

    public override int GetHashCode() => index.GetHashCode();

    public readonly record struct TableData(float Radian, int Degree);
}
