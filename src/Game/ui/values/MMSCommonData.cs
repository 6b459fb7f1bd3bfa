namespace com.game.uiBase;

/// <summary>The points that up to five sliders share. The listener of each slider must update them.</summary>
[ForScripts]
public static class MMSCommonData
{
    /// <summary>Points that no slider uses.</summary>
    public static float com_latent;

    /// <summary>The points that each slider uses, in the order of the sliders in their parent.</summary>
    public static float pv;
    public static float lv;
    public static float mv;
    public static float tv;
    public static float rv;

    private static readonly bool resets = GameReset.Join(static () => Reset(0));

    internal static void Reset(float free) => (com_latent, pv, lv, mv, tv, rv) = (free, 0, 0, 0, 0, 0);

    /// <summary>The most points that the slider at an index can add.</summary>
    internal static float MaximumOf(int place) => place switch
    {
        0 => com_latent + pv,
        1 => com_latent + lv,
        2 => com_latent + mv,
        3 => com_latent + tv,
        4 => com_latent + rv,
        _ => float.PositiveInfinity,
    };
}
