/*
 * Pins down the integer, angle, distance and matrix functions of MathLib, above all at the values
 * where they overflow or have no natural answer. Angles are compared in degrees and vectors
 * through AssertNear, both with a tolerance for rounding. The matrix tests work out the expected
 * point with vectors and quaternions, so they do not rely on the matrices they check.
 */
using static GameBase.MathExt.MathLib;

namespace Game.Tests.Foundation;

public class MathLibTests
{
    /// <summary>
    /// In these rows the lower value is half the upper one, so 8 gives 8 and 4, not 8 twice. Above
    /// 2^30 the next power, 2^31, does not fit an int and wraps to int.MinValue, whose half is
    /// -2^30.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(1, 1, 0)]
    [InlineData(5, 8, 4)]
    [InlineData(8, 8, 4)]
    [InlineData(9, 16, 8)]
    [InlineData(-3, 0, 0)]
    [InlineData(1_073_741_825, int.MinValue, -1_073_741_824)]
    public void Powers_of_two_above_and_below(int x, int above, int below) =>
        Assert.Equal((above, below), (CeilPowerOfTwo(x), FloorPowerOfTwo(x)));

    [Fact]
    public void Bits_and_integers()
    {
        // Bit n moves to bit 31 - n: 65536 is bit 16 and becomes bit 15, which is 32768.
        Assert.Equal([int.MinValue, 32768, -1, 0x1E6A2C48], new[] { 1, 65536, -1, 0x12345678 }.Select(BitReverse));
        Assert.Equal([32, 1, 0], new[] { -1, int.MinValue, 0 }.Select(BitCount));
        // Rounds up to a power of two, where 0 gives 1 and a power stays as it is.
        Assert.Equal([1u, 1u, 4u, 1u << 31], new[] { 0u, 1u, 3u, 1u << 31 }.Select(Right_PowerOf2));
        // int.MinValue has a single bit set but is negative, so it does not count.
        Assert.Equal([true, false, false], new[] { 64, 0, int.MinValue }.Select(IsPowerOfTwo));
        // 2^31 does not fit an int, so int.MinValue stays negative. Math.Abs would throw here.
        Assert.Equal([int.MinValue, 3], new[] { int.MinValue, -3 }.Select(Abs));
        Assert.Equal([-4_194_304f, 1f], new[] { -4_194_304, 1 }.Select(IntToFloat));
        // A ratio over 0 is 0, and the others are held between 0 and 1: 3 / 2 gives 1 and -1 / 4
        // gives 0.
        Assert.Equal([0f, 1f, 0f], [CalculateRatio(5, 0), CalculateRatio(3, 2), CalculateRatio(-1, 4)]);
        Assert.Equal(0x3F800000, new IntOrFloat(1f).i);
    }

    /// <summary>
    /// Yaw starts at +Z and grows towards +X. Pitch grows downwards, so looking up by 45 degrees is
    /// 315. Straight up has no heading, and its yaw is 90.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0, 90, 0)]
    [InlineData(0, 0, -1, 180, 0)]
    [InlineData(-1, 0, 0, 270, 0)]
    [InlineData(0, 5, 0, 90, 270)]
    [InlineData(0, -1, 1, 0, 45)]
    [InlineData(0, 1, 1, 0, 315)]
    public void Yaw_and_pitch_of_a_direction(float x, float y, float z, float yaw, float pitch)
    {
        var direction = new Vector3(x, y, z);
        Assert.Equal(yaw, CalculateYaw(direction) * Space.RadiansToDegrees, 0.05f);
        Assert.Equal(pitch, CalculatePitch(direction) * Space.RadiansToDegrees, 0.05f);
    }

    [Fact]
    public void Directions_and_distances_have_an_answer_for_equal_points()
    {
        Assert.Equal([330f, 0f], [NormalizeAngle(-30), NormalizeAngle(720)]);
        Assert.Equal(MathF.PI, NormalizeRadian(-MathF.PI), 1e-5f);
        // The points differ only in height, which leaves no direction on the ground. The answer is
        // then -X instead of the NaN that normalizing a zero vector gives.
        Assert.Equal(-Vector3.UnitX, GetDirection_XOZ(Vector3.Zero, new Vector3(0, 9, 0)));
        Assert.Equal(Vector3.UnitZ, GetDirection_XOZ(Vector3.Zero, new Vector3(0, 9, 2)));
        Assert.Equal(Vector2.One, GetDirection(Vector2.One, Vector2.One));
        // The heights 7 and 0 are left out, which leaves a triangle with sides 3, 4 and 5.
        Assert.Equal([5f, 25f], [GetDistance_XOZ(new(1, 7, 1), new(4, 0, 5)), GetDistanceSq_XOZ(new(1, 7, 1), new(4, 0, 5))]);
        Assert.Equal(1, RandomVector3().Length(), 1e-5f);
    }

    [Fact]
    public void Matrices_scale_then_turn_then_move()
    {
        var turn = Space.FromAngles(20, 90, 0);
        CreateFromSRT(out var pose, new Vector3(2, 3, 4), turn, new Vector3(10, 0, 0));
        var point = new Vector3(1, -1, 2);
        var expected = Vector3.Transform(point * new Vector3(2, 3, 4), turn) + new Vector3(10, 0, 0);
        AssertNear(expected, TransformCoord(pose, point));
        AssertNear(expected, MultiplyPoint(pose, point));
        // MultiplyVector turns and scales but does not move, which suits directions.
        AssertNear(expected - new Vector3(10, 0, 0), MultiplyVector(pose, point));
        // The XY version takes the depth as 0 whatever the point holds.
        AssertNear(TransformCoord(pose, new Vector3(1, -1, 0)), TransformCoordXY(pose, point));

        // The product applies its second matrix first.
        CreateFromSRT(out var move, Quaternion.Identity, new Vector3(0, 0, 1));
        Mul(out var both, pose, move);
        AssertNear(TransformCoord(pose, point + new Vector3(0, 0, 1)), TransformCoord(both, point));

        var other = Space.FromAngles(0, 30, 50);
        ToMatrix3(out var a, turn);
        ToMatrix3(out var b, other);
        Mul(out var c, a, b);
        // The first column of the product is where the X axis ends up. Quaternion products also
        // apply their right factor first, so both sides turn by other and then by turn.
        AssertNear(Vector3.Transform(Vector3.UnitX, turn * other), new Vector3(c.m00, c.m10, c.m20));
    }

    [Fact]
    public void A_projection_divides_by_depth()
    {
        // With these two entries w becomes the point's z. MultiplyPoint divides by it, (2, 4, 2) /
        // 2 = (1, 2, 1), while TransformCoord leaves w out.
        var projection = Matrix4x4.Identity with { M34 = 1, M44 = 0 };
        Assert.Equal(new Vector3(1, 2, 1), MultiplyPoint(projection, new Vector3(2, 4, 2)));
        Assert.Equal(new Vector3(2, 4, 2), TransformCoord(projection, new Vector3(2, 4, 2)));
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.Equal(0, Vector3.Distance(expected, actual), 1e-4f);
}
