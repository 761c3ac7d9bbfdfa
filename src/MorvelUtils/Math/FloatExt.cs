/*
 * Compares floats with a tolerance that either grows with the operands or is a plain distance.
 */
namespace MorvelUtils.Math;

public static class FloatExt
{
    private const float SmallestNormal = 1.1754944e-38f;

    /// <summary>Compares by the size of the numbers: large ones may differ by more.</summary>
    public static bool IsNearlyEqual(this float self, float operand, float epsilon)
    {
        // Equal infinities must leave here: their difference is NaN, which passes no later
        // comparison.
        if (self == operand)
            return true;

        var difference = System.Math.Abs(self - operand);
        if (self == 0 || operand == 0 || difference < SmallestNormal)
            return difference < epsilon * SmallestNormal;
        return difference / System.Math.Min(System.Math.Abs(self) + System.Math.Abs(operand), float.MaxValue) < epsilon;
    }

    /// <summary>
    /// With epsilon 0.01, 1000 and 1000.5 differ here, though IsNearlyEqual accepts them.
    /// </summary>
    public static bool IsRoughlyEqual(this float self, float operand, float epsilon) => System.Math.Abs(self - operand) < epsilon;
}
