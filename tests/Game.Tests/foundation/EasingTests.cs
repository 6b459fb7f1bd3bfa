/*
 * Compares the easing functions of EasyMath with tables of expected values. The main test takes an
 * EaseType from the table, finds the method of the same name by reflection and calls it with start
 * 2, end 7 and a share of the time. It samples the curve inside the range and past its end, then
 * checks both ends separately. A second test does the same for the punch swing, which has no end
 * value to reach and must come back to 0.
 */
using GameBase.MathExt;
using static GameBase.MathExt.EasyMath;

namespace Game.Tests.Foundation;

public class EasingTests
{
    /// <summary>Values between 2 and 7 at 0.2, 0.45, 0.8 and 1.25 of the time.</summary>
    public static readonly TheoryData<EaseType, float, float, float, float> Eases = new()
    {
        { EaseType.easeInQuad, 2.2f, 3.0125f, 5.2f, 9.8125f },
        { EaseType.easeOutQuad, 3.8f, 5.4875f, 6.8f, 6.6875f },
        { EaseType.easeInOutQuad, 2.4f, 4.025f, 6.6f, 6.375f },
        { EaseType.easeInCubic, 2.04f, 2.45562f, 4.56f, 11.76562f },
        { EaseType.easeOutCubic, 4.44f, 6.16812f, 6.96f, 7.07812f },
        { EaseType.easeInOutCubic, 2.16f, 3.8225f, 6.84f, 7.3125f },
        { EaseType.easeInQuart, 2.008f, 2.20503f, 4.048f, 14.20703f },
        { EaseType.easeOutQuart, 4.952f, 6.54247f, 6.992f, 6.98047f },
        { EaseType.easeInOutQuart, 2.064f, 3.64025f, 6.936f, 6.84375f },
        { EaseType.easeInQuint, 2.0016f, 2.09226f, 3.6384f, 17.25879f },
        { EaseType.easeOutQuint, 5.3616f, 6.74836f, 6.9984f, 7.00488f },
        { EaseType.easeInOutQuint, 2.0256f, 3.47623f, 6.9744f, 7.07812f },
        { EaseType.easeInSine, 2.24472f, 3.19797f, 5.45492f, 8.91342f },
        { EaseType.easeOutSine, 3.54508f, 5.24724f, 6.75528f, 6.6194f },
        { EaseType.easeInOutSine, 2.47746f, 4.10891f, 6.52254f, 6.26777f },
        { EaseType.easeInExpo, 2.01953f, 2.11049f, 3.25f, 30.28427f },
        { EaseType.easeOutExpo, 5.75f, 6.77903f, 6.98047f, 6.99914f },
        { EaseType.easeInOutExpo, 2.03906f, 3.25f, 6.96094f, 6.99992f },
        { EaseType.easeInCirc, 2.10102f, 2.53486f, 4f, float.NaN },
        { EaseType.easeOutCirc, 5f, 6.17582f, 6.89898f, 6.84123f },
        { EaseType.easeInOutCirc, 2.20871f, 3.41028f, 6.79129f, 6.66506f },
        { EaseType.linear, 3f, 4.25f, 6f, 7f },
        { EaseType.spring, 4.7865f, 7.00173f, 6.86179f, 7f },
        { EaseType.easeInBounce, 2.3f, 3.24922f, 5.4875f, 4.63672f },
        { EaseType.easeOutBounce, 3.5125f, 6.09453f, 6.7f, 10.22266f },
        { EaseType.easeInOutBounce, 2.56875f, 4.31094f, 6.43125f, 12.58594f },
        { EaseType.easeInBack, 1.76775f, 1.50806f, 3.47099f, 15.08902f },
        { EaseType.easeOutBack, 5.52901f, 7.32626f, 7.23225f, 7.7428f },
        { EaseType.easeInOutBack, 1.53722f, 3.29703f, 7.46278f, 9.74523f },
        { EaseType.easeInElastic, 1.99023f, 2.05524f, 1.375f, 16.14214f },
        { EaseType.easeOutElastic, 7.625f, 7.22097f, 7.00977f, 6.99957f },
        { EaseType.easeInOutElastic, 2.03906f, 1.375f, 6.96094f, 6.99992f },
    };

    /// <summary>
    /// The column for 1.25 records what happens past the end: linear and spring stay at 7, while
    /// easeInQuad runs on to 2 + 5 · 1.25² = 9.8125.
    /// </summary>
    [Theory]
    [MemberData(nameof(Eases))]
    public void Easing_functions_follow_their_curves_even_beyond_the_end(
        EaseType type, float early, float middle, float late, float beyond)
    {
        // Each enum member needs a method of exactly its name that takes three floats and returns
        // one. A renamed or missing method gives null here, and the row fails with an exception
        // rather than a wrong value.
        var ease = typeof(EasyMath).GetMethod(type.ToString())!.CreateDelegate<Func<float, float, float, float>>();
        Assert.Equal([early, middle, late, beyond], new[] { 0.2f, 0.45f, 0.8f, 1.25f }.Select(v => ease(2, 7, v)), Near);
        // The exponential curves only come close to their ends: 2 + 5 · 2^-10 is about 2.0049,
        // just within 0.005.
        var slack = type is EaseType.easeInExpo or EaseType.easeOutExpo or EaseType.easeInOutExpo ? 0.005f : 0;
        Assert.Equal(2, ease(2, 7, 0), slack + 1e-6f);
        Assert.Equal(7, ease(2, 7, 1), slack + 1e-6f);
    }

    /// <summary>
    /// The expected values fit 5 · 2^(-10v) · sin(2πv / 0.3). At 1 that formula would still leave
    /// about 0.004, more than the tolerance, so the end has to be 0 itself.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.05, 3.06186)]
    [InlineData(0.2, -1.08253)]
    [InlineData(1, 0)]
    public void A_punch_swings_and_returns(float value, float expected) => Assert.Equal(expected, punch(5, value), 1e-4f);

    /// <summary>
    /// Equals comes first because it treats NaN as equal to NaN, as the easeInCirc row needs at
    /// 1.25; a difference with NaN is never below the tolerance.
    /// </summary>
    private static bool Near(float a, float b) => a.Equals(b) || MathF.Abs(a - b) < 1e-4f;
}
