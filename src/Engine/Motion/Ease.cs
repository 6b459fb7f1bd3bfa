namespace Engine;

/// <summary>How a movement is distributed over its time: "in" starts slowly, "out" ends slowly.</summary>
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

    /// <summary>Swings out and returns to 0.</summary>
    Punch,

    /// <summary>Jumps to the end, back, and to the end again; with "in" the jumps grow, with "out" they shrink.</summary>
    Flash,
    InFlash,
    OutFlash,
    InOutFlash,
}
