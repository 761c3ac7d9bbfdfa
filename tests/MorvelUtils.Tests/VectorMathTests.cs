/*
 * Checks the arithmetic of angles, vectors and the comparison of floats. Angles are whole steps
 * that wrap around, so the expected values are partly exact steps and partly degrees; vectors are
 * compared with a tolerance wherever a turn brings in rounding.
 */
using MorvelUtils.Math;

namespace MorvelUtils.Tests;

public class VectorMathTests
{
    [Fact]
    public void Angles_wrap_around()
    {
        Assert.Equal(90, Angle.FromDegree(90).Degree);
        // Step 32767 reads as 360 degrees, so 90 degrees fall on 8191.75 and are cut to 8191.
        Assert.Equal(new Angle(8191), Angle.FromDegree(90));
        Assert.Equal(Angle.Zero, Angle.FromDegree(-0.001f));
        // One step below zero is the last step: 5 - 6 gives 32767. Upwards, 32767 + 2 wraps to 1,
        // which is less than 2.
        Assert.Equal(new Angle(32767), new Angle(5) - new Angle(6));
        Assert.Equal(360, (new Angle(5) - new Angle(6)).Degree); // the last step has a value like the others
        Assert.True(new Angle(32767) + new Angle(2) < new Angle(2));
    }

    [Fact]
    public void Vectors_turn_and_keep_their_length()
    {
        var turned = new Vector2D(3, 4).Rotate(90);

        Assert.Equal(5, turned.Length(), 1e-5);
        // A quarter turn counterclockwise takes (3, 4) to (-4, 3).
        Assert.Equal(-4, turned.X, 1e-5);
        Assert.Equal(90, Vector2D.AngleBetween(turned, new Vector2D(3, 4)).Degree);
        Assert.Equal(90, Vector3D.FromDegree(90).Yaw(), 1e-3);
        Assert.True(Vector3D.UnitX.IsCCW(Vector3D.FromDegree(10)));
        Assert.Equal(new Vector3D(0, 0, 1), Vector3D.UnitX.Cross(new Vector3D(0, 1, 0)));
        // A vector without length has no direction; it stays zero and does not become NaN.
        Assert.Equal(Vector2D.Zero, Vector2D.Zero.Normalize());
        Assert.Equal("3, 4", new Vector2D(3, 4).ToString());
    }

    /// <summary>
    /// The difference is measured against the numbers: near 1e10 a gap of about 1000 is still
    /// equal, while 0 and 1e-39 differ although the gap is tiny.
    /// </summary>
    [Theory]
    [InlineData(0f, 1e-39f, false)]
    [InlineData(1e10f, 1.0000001e10f, true)]
    [InlineData(1f, 1.1f, false)]
    public void Floats_are_compared_by_their_size(float left, float right, bool isEqual) =>
        Assert.Equal(isEqual, left.IsNearlyEqual(right, 1e-5f));
}
