/*
 * Checks the flight paths of ComplexCurve and its relatives at chosen moments. Some calls take a
 * normalized time from 0 to 1 and look at one moment, while the DeltaTime calls add to an elapsed
 * time kept in the curve, so their order matters. A curve that has ended returns null, or false
 * where results go into ref parameters. Two values of ConstCurve are static and changed by
 * creating a rainbow flight, which is why Dispose puts them back after each test.
 */
using static GameBase.MathExt.EasyMath;
using static GameBase.MathExt.EasyMath.ComplexCurve;

namespace Game.Tests.Foundation;

public class FlightCurveTests : IDisposable
{
    /// <summary>
    /// Differs from zero on each axis, so a curve that forgets to add its start is noticed.
    /// </summary>
    private static readonly Vector3 Start = new(1, 2, 3);

    /// <summary>`UVNAxisCurve_Rainbow` changes these values for all flights.</summary>
    public void Dispose()
    {
        ConstCurve.ms_preCurveNormalizedTime = ConstCurve.ms_rearCurveNormalizedTime = 0.5f;
        GC.SuppressFinalize(this);
    }

    /// <summary>Kind of flight, its length along x, the elapsed part of its time, and its offset from the start then.</summary>
    public static readonly TheoryData<string, float, float, Vector3> Flights = new()
    {
        { "const", 8, 0.25f, new(2, 1.5f, 0) },
        { "const", 8, 0.5f, new(4, 3, 0) },
        { "const", 8, 1, new(8, 0, 0) },
        { "const", 4, 0.5f, new(2, 0.75f, 0) },
        { "serpentine", 8, 0.25f, new(2, 3, 0) },
        { "serpentine", 8, 0.75f, new(6, 3, 0) },
        { "serpentine", 8, 0.5f, new(4, 0, 0) },
        { "frame", 8, 0.5f, new(2, 3, 0) },
        { "frame", 8, 1, new(8, 0, 0) },
        // Local x is -z when looking along x.
        { "frame serpentine", 12, 0.125f, new(0.1875f, 0, -1.3125f) },
        { "frame serpentine", 12, 0.25f, new(0.75f, 0, 1.125f) },
        { "cyclone", 12, 0.25f, new(0.75f, -1.5f, 1.5f) },
        { "cyclone", 12, 0.125f, new(0.1875f, 0, 0) },
        { "accelerate", 8, 0.3f, new(2.4f, 3, 0) },
        { "accelerate", 8, 0.45f, new(5.2f, 1.5f, 0) },
        { "accelerate", 8, 0.6f, new(8, 0, 0) },
        { "rainbow", 8, 0.7f, new(3.92f, 5, 0) },
        { "rainbow", 8, 1, new(8.1f, 0, 0) },
        { "straight", 8, 0.25f, new(2, 0, 0) },
    };

    /// <summary>
    /// The rows also fix the pace. Flights in a frame start slowly, with x at 8 · 0.5² = 2 after
    /// half the time, and the accelerated one arrives at 0.6 already. For the const flight, half
    /// the distance gives a quarter of the height, 0.75 instead of 3.
    /// </summary>
    [Theory]
    [MemberData(nameof(Flights))]
    public void Flights_keep_to_their_shape(string kind, float distance, float time, Vector3 offset)
    {
        var target = Start + new Vector3(distance, 0, 0);
        // At this angle the bend points straight up, so height appears in y alone.
        const float Up = MathF.PI / 2;
        ConstCurve flight = kind switch
        {
            "const" => new ConstCurve(1, Start, target, Up),
            "serpentine" => new SerpentineCurve(1, Start, target),
            "frame" => new UVNAxisCurve(1, Start, target, Up),
            "frame serpentine" => new UVNAxisCurve_Serpentine(1, Start, target),
            "cyclone" => new UVNAxisCurve_Cyclone(1, Start, target),
            "accelerate" => new UVNAxisCurve_Accelerate(1, Start, target, Up),
            "rainbow" => new UVNAxisCurve_Rainbow(1, Start, target, Up),
            _ => new Straightline(1, Start, target, 5),
        };
        AssertNear(Start + offset, flight.UpdateCurvePosByNormalizedTime(time)!.Value);
        // Normalized time includes both ends, as the rows with time 1 show; just outside, there is
        // no position.
        Assert.Null(flight.UpdateCurvePosByNormalizedTime(1.01f));
        Assert.Null(flight.UpdateCurvePosByNormalizedTime(-0.01f));
    }

    [Fact]
    public void A_flight_ends_just_before_its_time()
    {
        var flight = new ConstCurve(2, Vector3.Zero, new Vector3(8, 0, 0), 0, 0, 0);
        // The fourth step would reach the full 2 seconds, which already counts as the end. A
        // refused step is not added to the elapsed time: it stays at 1.5, so 0.25 more gives 1.75
        // of 2 seconds, or x = 7.
        Assert.Equal([2f, 4f, 6f, null, null], Enumerable.Range(0, 5).Select(_ => flight.UpdateCurvePosByDeltaTime(0.5f)?.X));
        Assert.Equal(7, flight.UpdateCurvePosByDeltaTime(0.25f)!.Value.X);
        // A flight without duration ends at once instead of dividing by 0.
        Assert.Null(new ConstCurve(0, Vector3.Zero, Vector3.One, 0).UpdateCurvePosByDeltaTime(0));
    }

    [Fact]
    public void A_rainbow_moves_the_top_of_later_flights()
    {
        // The object is not needed; creating it moves the shared top from 0.5 to 0.7, which the
        // next flight then uses.
        _ = new UVNAxisCurve_Rainbow(1, Vector3.Zero, Vector3.One, 1);
        var flight = new ConstCurve(1, Vector3.Zero, new Vector3(8, 0, 0), MathF.PI / 2);
        Assert.Equal(3, flight.UpdateCurvePosByNormalizedTime(0.7f)!.Value.Y, 1e-4f);
    }

    [Fact]
    public void Flights_in_a_frame_keep_their_own_start_when_aimed_elsewhere()
    {
        var flight = new UVNAxisCurve(1, Start, Vector3.Zero, 0);
        // If the start were shared between flights, this second one would pull the first to x =
        // 50.
        _ = new UVNAxisCurve(1, new Vector3(50, 0, 0), Vector3.Zero, 0);
        flight.ResetTargetVector(new Vector3(1, 2, 9));
        AssertNear(Start, flight.UpdateCurvePosByNormalizedTime(0)!.Value);
        AssertNear(new Vector3(1, 2, 9), flight.UpdateCurvePosByNormalizedTime(1)!.Value);
    }

    [Fact]
    public void A_straight_chase_moves_on_with_its_start()
    {
        var chase = new Straightline(1, Vector3.Zero, new Vector3(10, 0, 0), 10);
        Assert.Equal(new Vector3(1, 0, 0), chase.UpdateCurvePosByDeltaTime(0.1f));
        // The last constructor argument is a speed: 10 · 0.1 = 1 from the start. The step is not
        // accumulated, so the same call gives the same place until the caller sets a new start.
        Assert.Equal(new Vector3(1, 0, 0), chase.UpdateCurvePosByDeltaTime(0.1f));
        // The target comes first, then the start. The distance is now 9, yet the step is still 1,
        // which shows that speed and not duration sets the pace.
        chase.ResetTargetVector(new Vector3(1, 0, 9), new Vector3(1, 0, 0));
        Assert.Equal(new Vector3(1, 0, 1), chase.UpdateCurvePosByDeltaTime(0.1f));
    }

    [Fact]
    public void A_bent_path_is_stretched_to_its_target()
    {
        var path = new ScaleableAnimeCurve(1, new Vector3(10, 0, -0.05f), 0, 0);
        // Along x the straight part 0.7 and the bend 0.21 add up to 0.91 of the distance of 10.
        AssertNear(new Vector3(9.1f, 0.049f, -0.049f), path.ScaleCurvePosByCurrentTime(0.7f)!.Value);
        Assert.Null(path.ScaleCurvePosByCurrentTime(1));
        // The calls by current time left the elapsed time at 0, so this is the moment 0.35,
        // halfway to 0.7 with half the way. The next call adds another 0.35 and is evaluated at
        // 0.7.
        AssertNear(new Vector3(4.55f, 0.0245f, -0.0245f), path.ScaleCurvePosByDeltaTime(0.35f)!.Value);
        // 0.7 · 10² for the straight part, 0.21 · 10 for the bend.
        Assert.Equal(72.1f, path.OffsetCurvePosByDeltaTime(0.35f)!.Value.X, 1e-3f);

        var turned = new ScaleableAnimeCurve(1, Vector3.One, 0, 90);
        // Turned by 90 degrees, the bend adds to y, 0.7 + 0.21, and takes the same amount from x
        // and z.
        AssertNear(new Vector3(0.49f, 0.91f, 0.49f), turned.ScaleCurvePosByCurrentTime(0.7f)!.Value);
    }

    [Theory]
    [InlineData(TweenType.DEFAULT, 0, 0)]
    [InlineData(TweenType.linear, 0.25, 2.5)]
    [InlineData(TweenType.easeOutBounce, 0.8, 10)]
    [InlineData(TweenType.easeOutQuad, 0.25, 4.375)]
    [InlineData(TweenType.easeInQuad, 0.25, 0.625)]
    [InlineData(TweenType.easeOutQuart, 0.5, 9.375)]
    public void Movement_on_the_ground_and_in_height_have_separate_easings(TweenType type, float time, float way)
    {
        // The first easing moves x and z, the second moves y. DEFAULT means no movement, so each
        // half of the test sees one easing alone; easeOutQuad at 0.25 gives 10 · (1 - 0.75²) =
        // 4.375.
        var onGround = new ComplexCurve(1, Vector3.Zero, new Vector3(10, 10, -10), type, TweenType.DEFAULT);
        AssertNear(new Vector3(way, 0, -way), onGround.UpdateCurvePosByDeltaTime(time)!.Value);
        var inHeight = new ComplexCurve(1, Vector3.Zero, new Vector3(10, 10, -10), TweenType.DEFAULT, type);
        AssertNear(new Vector3(0, way, 0), inHeight.UpdateCurvePosByDeltaTime(time)!.Value);
        inHeight.ResetScale(3, 1);
        // Scale runs evenly from the second value, 1, to the first, 3. It uses the time already
        // elapsed through the position update, whatever the easing.
        Assert.Equal(1 + 2 * time, inHeight.UpdateScale(), 1e-5f);
    }

    [Fact]
    public void A_rolling_move_spirals_from_start_to_end()
    {
        var move = new ComplexCurve(1, new Vector3(1, 5, 0), new Vector3(9, 5, 0), TweenType.rolling, TweenType.linear);
        AssertNear(new Vector3(1, 5, 0), move.UpdateCurvePosByDeltaTime(0)!.Value);
        // After a third of the roll, two thirds of the distance are left, a quarter turn to either side.
        var side = move.UpdateCurvePosByDeltaTime(MathF.Cbrt(1 / 3f))!.Value;
        // The roll follows the cube of the time, hence the cube root above. Of the distance 8,
        // 16/3 is left, measured from the end at x = 9; the side is not fixed, so its sign is
        // dropped.
        AssertNear(new Vector3(9, 5, 16 / 3f), side with { Z = MathF.Abs(side.Z) });
        Assert.Null(move.UpdateCurvePosByDeltaTime(1));
    }

    [Fact]
    public void A_preset_motion_pops_settles_and_fades()
    {
        var (pos, alpha, scale) = (Vector2.Zero, -1f, -1f);
        var motion = new PreSettingAnimeCurve(1, 0, 1, 1);
        Assert.True(motion.UpdateAllCurve(0.05f, ref pos, ref alpha, ref scale));
        // The starting value -1 shows what was written: alpha is still untouched at this moment,
        // while scale has already become 2.
        Assert.Equal((-1f, 2f), (alpha, MathF.Round(scale, 4)));
        Assert.True(motion.UpdatePos(0.3f, ref pos));
        Assert.True(motion.UpdateAlpha(0.3f, ref alpha) && motion.UpdateScale(0.3f, ref scale));
        Assert.Equal((new Vector2(100, 40), 1f, 2.3664f), (pos, alpha, MathF.Round(scale, 4)));
        Assert.True(motion.UpdatePos(1, ref pos));
        Assert.Equal(new Vector2(100, 0), pos);
        // Scale ends at 0.7, earlier than the position, which still gave a result at 1.
        Assert.False(motion.UpdateAllCurve(0.95f, ref pos, ref alpha, ref scale) || motion.UpdateScale(0.7f, ref scale));

        Assert.True(new PreSettingAnimeCurve_UP(1, MathF.PI / 2, 0.4f).UpdatePos(1, ref pos));
        AssertNear(new Vector3(0, 100, 0), new Vector3(pos, 0));

        var upgrade = new PreSettingAnimeCurveUpgrade(1, 0);
        Assert.True(upgrade.UpdatePos(0.5f, ref pos));
        Assert.Equal(new Vector2(75, -200), pos);
        Assert.False(upgrade.UpdateAlpha(0.99f, ref alpha));
    }

    /// <summary>
    /// Compares the distance as a whole with a tolerance of 0.001 and names both points on failure,
    /// since the rows of the table would otherwise be hard to tell apart.
    /// </summary>
    private static void AssertNear(Vector3 expected, Vector3 actual) => Assert.True(
        Vector3.Distance(expected, actual) < 1e-3f, $"{actual} in place of {expected}");
}
