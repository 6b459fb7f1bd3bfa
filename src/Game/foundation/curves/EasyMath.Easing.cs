/*
 * Interpolates between two numbers along a selectable easing. Each easing method except punch
 * passes its own EaseType to Between, which casts it to Ease, asks At for a factor at the given
 * value and mixes start and end with it. punch skips Between and multiplies its factor by an
 * amplitude, as it has no end value to reach. The methods keep no state, so calls may come in any
 * order, and the progress of an animation stays with the caller. The shapes of the easings come
 * from Ease, not from formulas here.
 */
namespace GameBase.MathExt;

/// <summary>Easing functions, curves and small geometric calculations.</summary>
public static partial class EasyMath
{
    /// <summary>The easing functions by number, in the engine's order.</summary>
    public enum EaseType
    {
        /// <summary>
        /// Numbering starts at 0 here and runs without gaps to 32 for punch. The cast to Ease
        /// relies on these numbers, so inserting, removing or moving a member shifts the ones after
        /// it, and their methods would then run an easing that differs from their name.
        /// </summary>
        easeInQuad,
        easeOutQuad,
        easeInOutQuad,
        easeInCubic,
        easeOutCubic,
        easeInOutCubic,
        easeInQuart,
        easeOutQuart,
        easeInOutQuart,
        easeInQuint,
        easeOutQuint,
        easeInOutQuint,
        easeInSine,
        easeOutSine,
        easeInOutSine,
        easeInExpo,
        easeOutExpo,
        easeInOutExpo,
        easeInCirc,
        easeOutCirc,
        easeInOutCirc,
        linear,
        spring,
        easeInBounce,
        easeOutBounce,
        easeInOutBounce,
        easeInBack,
        easeOutBack,
        easeInOutBack,
        easeInElastic,
        easeOutElastic,
        easeInOutElastic,
        punch,
    }

    /// <summary>
    /// The pattern for the methods below: value goes to At as it is, without clamping here. The
    /// start may be greater than the end, since the difference is then negative: from 20 to 10, a
    /// factor of 0.25 gives 20 - 10 * 0.25 = 17.5.
    /// </summary>
    public static float easeInQuad(float start, float end, float value) => Between(EaseType.easeInQuad, start, end, value);

    public static float easeOutQuad(float start, float end, float value) => Between(EaseType.easeOutQuad, start, end, value);

    public static float easeInOutQuad(float start, float end, float value) => Between(EaseType.easeInOutQuad, start, end, value);

    public static float easeInCubic(float start, float end, float value) => Between(EaseType.easeInCubic, start, end, value);

    public static float easeOutCubic(float start, float end, float value) => Between(EaseType.easeOutCubic, start, end, value);

    public static float easeInOutCubic(float start, float end, float value) =>
        Between(EaseType.easeInOutCubic, start, end, value);

    public static float easeInQuart(float start, float end, float value) => Between(EaseType.easeInQuart, start, end, value);

    public static float easeOutQuart(float start, float end, float value) => Between(EaseType.easeOutQuart, start, end, value);

    public static float easeInOutQuart(float start, float end, float value) =>
        Between(EaseType.easeInOutQuart, start, end, value);

    public static float easeInQuint(float start, float end, float value) => Between(EaseType.easeInQuint, start, end, value);

    public static float easeOutQuint(float start, float end, float value) => Between(EaseType.easeOutQuint, start, end, value);

    public static float easeInOutQuint(float start, float end, float value) =>
        Between(EaseType.easeInOutQuint, start, end, value);

    public static float easeInSine(float start, float end, float value) => Between(EaseType.easeInSine, start, end, value);

    public static float easeOutSine(float start, float end, float value) => Between(EaseType.easeOutSine, start, end, value);

    public static float easeInOutSine(float start, float end, float value) => Between(EaseType.easeInOutSine, start, end, value);

    public static float easeInExpo(float start, float end, float value) => Between(EaseType.easeInExpo, start, end, value);

    public static float easeOutExpo(float start, float end, float value) => Between(EaseType.easeOutExpo, start, end, value);

    public static float easeInOutExpo(float start, float end, float value) => Between(EaseType.easeInOutExpo, start, end, value);

    public static float easeInCirc(float start, float end, float value) => Between(EaseType.easeInCirc, start, end, value);

    public static float easeOutCirc(float start, float end, float value) => Between(EaseType.easeOutCirc, start, end, value);

    public static float easeInOutCirc(float start, float end, float value) => Between(EaseType.easeInOutCirc, start, end, value);

    /// <summary>
    /// Takes its factor from Ease like the others instead of using value directly, so it too
    /// depends on its place in the enum, number 21.
    /// </summary>
    public static float linear(float start, float end, float value) => Between(EaseType.linear, start, end, value);

    public static float spring(float start, float end, float value) => Between(EaseType.spring, start, end, value);

    public static float easeInBounce(float start, float end, float value) => Between(EaseType.easeInBounce, start, end, value);

    public static float easeOutBounce(float start, float end, float value) => Between(EaseType.easeOutBounce, start, end, value);

    public static float easeInOutBounce(float start, float end, float value) =>
        Between(EaseType.easeInOutBounce, start, end, value);

    public static float easeInBack(float start, float end, float value) => Between(EaseType.easeInBack, start, end, value);

    public static float easeOutBack(float start, float end, float value) => Between(EaseType.easeOutBack, start, end, value);

    public static float easeInOutBack(float start, float end, float value) => Between(EaseType.easeInOutBack, start, end, value);

    public static float easeInElastic(float start, float end, float value) => Between(EaseType.easeInElastic, start, end, value);

    public static float easeOutElastic(float start, float end, float value) =>
        Between(EaseType.easeOutElastic, start, end, value);

    public static float easeInOutElastic(float start, float end, float value) =>
        Between(EaseType.easeInOutElastic, start, end, value);

    /// <summary>Swings to about the amplitude and back to 0.</summary>
    public static float punch(float amplitude, float value) => amplitude * ((Ease)EaseType.punch).At(value);

    /// <summary>
    /// A factor of 0 gives start and a factor of 1 gives end, up to rounding. Factors outside that
    /// range lead beyond the two, because the result isn't limited: from 10 to 20, 0.25 gives 12.5
    /// and 1.1 gives 21.
    /// </summary>
    private static float Between(EaseType type, float start, float end, float value) =>
        start + (end - start) * ((Ease)type).At(value);
}
