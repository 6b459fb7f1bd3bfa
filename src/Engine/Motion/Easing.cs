namespace Engine;

/// <summary>The easing functions, in the order of <see cref="Ease"/>.</summary>
public static class Easing
{
    private const float ElasticTurn = MathF.Tau / 0.3f;

    private static readonly Func<float, float>[] Curves =
    [
        .. Family(static v => v * v),
        .. Family(static v => v * v * v),
        .. Family(static v => v * v * v * v),
        .. Family(static v => v * v * v * v * v),
        .. Family(static v => 1 - MathF.Cos(v * MathF.PI / 2)),
        .. Family(static v => MathF.Pow(2, 10 * (v - 1))),
        .. Family(static v => 1 - MathF.Sqrt(1 - v * v)),
        static v => Math.Clamp(v, 0, 1),
        Spring,
        .. Family(Bounce),
        .. Family(static v => Back(v, 1.70158f), static v => Back(v, 1.70158f * 1.525f)),
        .. Family(Elastic),
        Punch,
        static v => Leap(v, 3),
        .. Family(static v => v * Leap(v, 5)),
    ];

    /// <summary>
    /// The covered fraction of a movement at a fraction of its time. Only linear and spring are limited to 0 and 1.
    /// </summary>
    public static float At(this Ease ease, float share) => Curves[(int)ease](share);

    /// <summary>A function, its reverse, and a combination of both halves.</summary>
    private static Func<float, float>[] Family(Func<float, float> curve, Func<float, float>? halves = null)
    {
        halves ??= curve;
        return [curve, v => 1 - curve(1 - v), v => v < 0.5f ? halves(2 * v) / 2 : 1 - halves(2 - 2 * v) / 2];
    }

    private static float Spring(float v)
    {
        v = Math.Clamp(v, 0, 1);
        var rest = 1 - v;
        var swing = MathF.Sin(v * MathF.PI * (0.2f + 2.5f * v * v * v)) * MathF.Pow(rest, 2.2f);
        return (swing + v) * (1 + 1.2f * rest);
    }

    /// <summary>Four bounces, each a part of the same parabola; the last one is the highest.</summary>
    private static float Bounce(float v)
    {
        var fall = 1 - v;
        var (middle, height) = fall switch
        {
            < 1 / 2.75f => (0f, 0f),
            < 2 / 2.75f => (1.5f / 2.75f, 0.75f),
            < 2.5f / 2.75f => (2.25f / 2.75f, 0.9375f),
            _ => (2.625f / 2.75f, 0.984375f),
        };
        return 1 - height - 7.5625f * (fall - middle) * (fall - middle);
    }

    private static float Back(float v, float overshoot) => v * v * ((overshoot + 1) * v - overshoot);

    private static float Elastic(float v) =>
        v is 0 or 1 ? v : -MathF.Pow(2, 10 * (v - 1)) * MathF.Sin((v - 1 - 0.075f) * ElasticTurn);

    /// <summary>A number of linear moves, alternately to the end and back; an odd number stops at the end.</summary>
    private static float Leap(float v, int ways)
    {
        var way = Math.Clamp(v, 0, 1) * ways % 2;
        return way > 1 ? 2 - way : way;
    }

    private static float Punch(float v) => v is 0 or 1 ? 0 : MathF.Pow(2, -10 * v) * MathF.Sin(v * ElasticTurn);
}
