/*
 * Checks the values of KeyframeCurve between its keys, outside them and at keys that share a time.
 */
namespace Engine.Tests;

public class KeyframeCurveTests
{
    /// <summary>
    /// Slopes after the value are incoming, then outgoing. At 2.5, a quarter into a span of 2, the
    /// cubic gives 8.4375 - 2.8125 + 0.9375 = 6.5625.
    /// </summary>
    private static readonly CurveKey[] Hill = [new(1, 0), new(2, 10, 0, -10), new(4, 0, -10)];

    [Theory]
    [InlineData(1, 0)]
    [InlineData(1.25, 1.5625)]
    [InlineData(1.5, 5)]
    [InlineData(2, 10)]
    [InlineData(3, 5)]
    [InlineData(2.5, 6.5625)]
    [InlineData(0, 0)]
    [InlineData(9, 0)]
    [InlineData(float.NaN, 0)]
    [InlineData(float.PositiveInfinity, 0)]
    public void A_curve_passes_its_keys_at_their_slopes_and_is_constant_outside(float time, float value) =>
        Assert.Equal(value, new KeyframeCurve(Hill).Evaluate(time), 1e-5f);

    /// <summary>
    /// Time -0.25 loops to 0.75, hence 3, but swings to 0.25, hence 1. A loop at exactly 1 keeps
    /// the end value.
    /// </summary>
    [Theory]
    [InlineData(CurveWrap.Loop, 2.25, 1)]
    [InlineData(CurveWrap.Loop, -0.25, 3)]
    [InlineData(CurveWrap.Loop, 1, 4)]
    [InlineData(CurveWrap.PingPong, 1.25, 3)]
    [InlineData(CurveWrap.PingPong, 2.25, 1)]
    [InlineData(CurveWrap.PingPong, -0.25, 1)]
    public void A_curve_can_repeat_or_turn_back_outside_its_keys(CurveWrap wrap, float time, float value)
    {
        var curve = KeyframeCurve.Line(0, 0, 1, 4);
        curve.Wrap = wrap;
        Assert.Equal(value, curve.Evaluate(time), 1e-5f);
    }

    [Fact]
    public void A_curve_sorts_its_keys_and_jumps_where_two_share_a_time()
    {
        // Keys with equal times must keep their given order, or the jump from 1 to 8 would be
        // lost.
        var curve = new KeyframeCurve(new CurveKey(2, 8), new CurveKey(0, 1), new CurveKey(1, 1), new CurveKey(1, 8));
        Assert.Equal([1, 1, 8, 8], new[] { 0, 0.99f, 1, 1.5f }.Select(curve.Evaluate));
        Assert.Equal(0, new KeyframeCurve().Evaluate(1));
    }
}
