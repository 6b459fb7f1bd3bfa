namespace Engine;

/// <summary>How a motion spreads its way over its time: "in" starts gently, "out" ends gently.</summary>
public enum Ease
{
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InSine,
    OutSine,
    InOutSine,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    Linear,
    Spring,
    InBounce,
    OutBounce,
    InOutBounce,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,

    /// <summary>Swings out and comes back to 0.</summary>
    Punch,

    /// <summary>Leaps to the end, back, and to the end again; "in" with growing leaps, "out" with shrinking ones.</summary>
    Flash,
    InFlash,
    OutFlash,
    InOutFlash,
}
