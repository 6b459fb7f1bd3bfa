/*
 * Pins down the results of the EasyMath helpers for angles, bytes, colours, rays, screen
 * directions and Bezier curves, with their edge cases. Most tests are plain calls with known
 * answers and share nothing but the Forward ray and the two AssertNear helpers. The camera test is
 * the exception: it depends on the scene, first without a main camera and then with one. The tests
 * of binomials and factorials cover the arithmetic on which weights of Bezier curves rest.
 */
using static GameBase.MathExt.EasyMath;

namespace Game.Tests.Foundation;

public class EasyMathTests : GameTest
{
    /// <summary>
    /// Runs along z at height 1, so for a point with z of at least 0 the distance is simply the
    /// length of (x, y - 1).
    /// </summary>
    private static readonly Ray Forward = new(new Vector3(0, 1, 0), Vector3.UnitZ);

    /// <summary>
    /// From 10 to 350 the direct way is 340 degrees, so the end is taken as -10. The result is not
    /// brought back into 0 to 360: 350 to 10 ends at 370.
    /// </summary>
    [Theory]
    [InlineData(10, 350, 1, -10)]
    [InlineData(350, 10, 1, 370)]
    [InlineData(0, 90, 0.5, 45)]
    public void Angles_blend_over_the_shorter_way(float start, float end, float value, float expected) =>
        Assert.Equal(expected, clerp(start, end, value), 1e-4f);

    /// <summary>
    /// The result is an offset from the end of the move. It begins opposite to the given vector and
    /// shrinks with 1 - value: after a third, 2/3 of the length is left at a quarter turn, towards
    /// +z for direction 1 and -z for direction 2.
    /// </summary>
    [Theory]
    [InlineData(0f, 1, -1, 0)]
    [InlineData(1 / 3f, 1, 0, 2 / 3f)]
    [InlineData(1 / 3f, 2, 0, -2 / 3f)]
    [InlineData(1f, 2, 0, 0)]
    public void A_rolling_move_spirals_towards_its_end(float value, int rollDir, float x, float z) =>
        AssertNear(new Vector3(x, 0, z), rollingY(Vector3.UnitX, value, rollDir));

    [Fact]
    public void Bytes_past_the_end_count_as_zero()
    {
        byte[] data = [1, 2];
        // The lowest byte comes first, so 1, 2 reads as 0x0201, and from offset 1 only the 2
        // remains. The offset int.MaxValue checks that adding to it does not wrap round to a valid
        // index.
        Assert.Equal([0x0201u, 2u, 0u, 0u],
            [BytesToUInt32(data, 0), BytesToUInt32(data, 1), BytesToUInt32(data, int.MaxValue), BytesToUInt32(null, 0)]);
        Assert.Equal(0x0201, BytesToUInt16([1, 2, 3], 0));
        // Lenience ends at negative offsets, which throw here.
        Assert.Throws<IndexOutOfRangeException>(() => BytesToUInt16(data, -1));
    }

    /// <summary>
    /// An exact power is returned as it is and 0 gives 1. The step to all bits set comes directly
    /// after 2^30.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(5, 8)]
    [InlineData(1_073_741_824, 1_073_741_824)]
    [InlineData(1_073_741_825, uint.MaxValue)]
    public void Above_the_largest_power_of_two_all_bits_are_set(uint value, uint expected) =>
        Assert.Equal(expected, NextPowerOf2(value));

    /// <summary>
    /// The colour is written as unsigned hexadecimal without leading zeros, so 255 becomes ff and
    /// -2 becomes fffffffe.
    /// </summary>
    [Theory]
    [InlineData(255, "[ff]abc[-]")]
    [InlineData(-2, "[fffffffe]abc[-]")]
    public void Colour_codes_enclose_their_text(int color, string expected) =>
        Assert.Equal(expected, DecodeUInt32ToString("abc", color));

    /// <summary>
    /// With standard 10 the result rises to 10, falls to 0 at 20 and starts afresh after that, so
    /// 21 gives 9. A negative value counts by its size, and a standard of 0 gives 1.
    /// </summary>
    [Theory]
    [InlineData(0, 5, 1)]
    [InlineData(10, -3, 3)]
    [InlineData(10, 10, 10)]
    [InlineData(10, 15, 5)]
    [InlineData(10, 20, 0)]
    [InlineData(10, 21, 9)]
    public void Distances_count_down_again_beyond_the_standard(float standard, float v, float expected) =>
        Assert.Equal(expected, UnilateralCloseTo(standard, v));

    [Fact]
    public void The_node_nearest_to_a_ray_is_found()
    {
        var distance = 5f;
        // Without nodes the origin of the ray is returned and the distance passed in stays as it
        // was.
        Assert.Equal(Forward.Origin, GetNearestNodeFromRay(null, Forward, ref distance));
        Assert.Equal(5, distance);
        // Both nodes are 2 away from the ray; on a tie the first one is kept.
        Assert.Equal(new Vector3(2, 1, 3), GetNearestNodeFromRay([new(2, 1, 3), new(-2, 1, 9)], Forward, ref distance));
        Assert.Equal(2, distance);

        // The difference of squared lengths falls below 0 here.
        var slanted = new Ray(Vector3.Zero, Vector3.Normalize(new Vector3(1, 2, 3)));
        Assert.Equal(slanted.At(77.7f), GetNearestNodeFromRay([new(1, 0, 0), slanted.At(77.7f)], slanted, ref distance));
        // The root of a negative difference would be NaN, which fails comparisons, so the node
        // lying on the ray could not be recognized as nearest.
        Assert.Equal(0, distance, 1e-4f);

        // The point lies behind the origin, so the distance is measured to the origin itself, √(3²
        // + 4²) = 5, and not to the extended line, which would give 3. For the same reason it has
        // no cross point.
        Assert.Equal(5, Distance(new Vector3(3, 1, -4), Forward));
        Assert.Null(CrossPoint(new Vector3(3, 1, -4), Forward));
        Assert.Equal(new Vector3(0, 1, 4), CrossPoint(new Vector3(3, 1, 4), Forward));
    }

    [Fact]
    public void Points_in_line_are_recognized()
    {
        Assert.True(CheckPointsInLine(Vector3.Zero, Vector3.One, Vector3.One * 2));
        Assert.True(CheckPointsInLine(new(0, 3, 0), new(5, 3, 1), new(2, 3, 9)));
        Assert.False(CheckPointsInLine(Vector3.Zero, Vector3.One, new(2, 2, 3)));
    }

    [Fact]
    public void Screen_directions_follow_the_main_camera()
    {
        // These two checks must come before the camera is made: without one, the joystick gives
        // null and the screen direction falls back to UnitY.
        Assert.Null(JoystickDegreeToDirection(0));
        Assert.Equal(Vector2.UnitY, WorldPosToScreenDegree(Vector3.Zero, Vector3.One));

        var camera = new SceneObject("Eye") { Tag = "MainCamera", Angles = new Vector3(30, 90, 0) }.Add<Camera>();
        // The vector holds world x and z. Angle 0 means the camera's right, which is -z at a yaw
        // of 90, and angle 90 means forward. The pitch of 30 must not shorten the result.
        AssertNear(new Vector2(0, -1), JoystickDegreeToDirection(0)!.Value);
        AssertNear(new Vector2(1, 0), JoystickDegreeToDirection(90)!.Value);

        var start = camera.ViewportToWorld(new Vector3(0.9f, 0.5f, 10));
        var target = camera.ViewportToWorld(new Vector3(0.5f, 0.5f, 10));
        AssertNear(new Vector2(-1, 0), WorldPosToScreenDegree(start, target));
        AssertNear(new Vector2(1, 0), WorldPosToScreenDegree_Limited(start, target));
        // Equal points have no direction; the result is zero instead of the NaN that normalizing
        // would give.
        Assert.Equal(Vector2.Zero, WorldPosToScreenDegree(start, start));
    }

    [Fact]
    public void Plane_curves_start_at_zero()
    {
        Assert.Equal(new Vector2(0, 200), ThreePointBezierVec2.CurveUp.InterpolationPos(1));
        Assert.Equal(new Vector2(150, 0), ThreePointBezierVec2.CurveRight.InterpolationPos(0.5f));
        Assert.Equal(new Vector2(-100, -150), ThreePointBezierVec2.CurveLeftDown.InterpolationPos(2));
        Assert.Equal(Vector2.Zero, ThreePointBezierVec2.CurveRightUp.InterpolationPos(-1));
    }

    [Fact]
    public void Bezier_curves_take_any_number_of_points()
    {
        AssertNear(new Vector3(0.25f), new UnlimitedPointBezier([Vector3.Zero, Vector3.One]).InterpolationPos(0.25f));
        Assert.Equal(new Vector3(3, 4, 0), new UnlimitedPointBezier([new Vector2(3, 4)]).InterpolationPos(0.7f));
        // Outside 0 to 1 each weight becomes -1, so two points of (1, 1, 1) add up to (-2, -2,
        // -2).
        AssertNear(new Vector3(-2), new UnlimitedPointBezier([Vector3.One, Vector3.One]).InterpolationPos(1.5f));
        Assert.ThrowsAny<ArgumentException>(() => new UnlimitedPointBezier((List<Vector3>?)null).InterpolationPos(0));

        // Evenly spaced points of a line give that line, also where 32-bit coefficients would overflow.
        var line = Enumerable.Range(0, 41).Select(i => new Vector3(i, 0, 0)).ToList();
        // 41 points need coefficients up to C(40, 20), about 1.4 · 10^11. The expected x is 0.3 ·
        // 40 = 12.
        AssertNear(new Vector3(12, 0, 0), new UnlimitedPointBezier(line).InterpolationPos(0.3f));
    }

    /// <summary>
    /// C(34, 17) still fits into 32 unsigned bits, but the products on the way to it may not.
    /// Choosing more than there are gives 0.
    /// </summary>
    [Theory]
    [InlineData(0, 3, 1)]
    [InlineData(3, 5, 0)]
    [InlineData(5, 2, 10)]
    [InlineData(16, 8, 12_870)]
    [InlineData(17, 8, 24_310)]
    [InlineData(34, 17, 2_333_606_220)]
    public void Binomial_coefficients_are_exact(uint n, uint k, uint expected) => Assert.Equal(expected, Binomial.C(n, k));

    [Fact]
    public void Factorials_and_weights_of_bezier_curves_are_exact()
    {
        // 12! is the largest factorial that fits; 13! = 6,227,020,800 wraps round to
        // 1,932,053,504.
        Assert.Equal([1u, 479_001_600u, 1_932_053_504u],
            [Factorial.CalculateFactorial(0), Factorial.CalculateFactorial(12), Factorial.CalculateFactorial(13)]);
        // The range multiplies from just above the second number up to the first: 3 · 4 · 5 = 60.
        // An empty range gives 1.
        Assert.Equal([60u, 1u], [Factorial.CalculateFactorialRange(5, 2), Factorial.CalculateFactorialRange(2, 5)]);
        // The weight leaves out the binomial coefficient: 0.5 · 0.5 = 0.25, not 0.5. 0 to the
        // power 0 counts as 1, and invalid input gives -1; NaN needs care there because it is
        // neither below 0 nor above 1.
        Assert.Equal([0.25f, 1, -1, -1, -1],
        [
            Binomial.BinomialNormalizeExpansion(0.5f, 2, 1), Binomial.BinomialNormalizeExpansion(0, 2, 0),
            Binomial.BinomialNormalizeExpansion(1.5f, 2, 1), Binomial.BinomialNormalizeExpansion(float.NaN, 2, 1),
            Binomial.BinomialNormalizeExpansion(0.5f, 1, 2),
        ]);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.Equal(0, Vector3.Distance(expected, actual), 1e-4f);

    private static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.Equal(0, Vector2.Distance(expected, actual), 1e-4f);
}
