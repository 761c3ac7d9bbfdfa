/*
 * Converts angles between radians and degrees with one factor, about 180 / pi.
 */
namespace MorvelUtils.Math;

public static class MathHelper
{
    private const float DegreesOfOneRadian = 57.29578f;

    public static float RadianToDegree(float rad) => rad * DegreesOfOneRadian;

    public static float DegreeToRadian(float angle) => angle / DegreesOfOneRadian;
}
