namespace com.game.uiBase;

/// <summary>The points that up to five sliders share. The listener of a slider's change books it here.</summary>
[ForScripts]
public static class MMSCommonData
{
    /// <summary>Points that no slider has yet.</summary>
    public static float com_latent;

    /// <summary>What the sliders hold, in the order in which they lie in their parent.</summary>
    public static float pv;
    public static float lv;
    public static float mv;
    public static float tv;
    public static float rv;

    private static readonly bool resets = GameReset.Join(static () => Reset(0));

    /// <summary>All points are free again.</summary>
    internal static void Reset(float free) => (com_latent, pv, lv, mv, tv, rv) = (free, 0, 0, 0, 0, 0);

    /// <summary>The most points that the slider at a place may add.</summary>
    internal static float MostFor(int place) => place switch
    {
        0 => com_latent + pv,
        1 => com_latent + lv,
        2 => com_latent + mv,
        3 => com_latent + tv,
        4 => com_latent + rv,
        _ => float.PositiveInfinity,
    };
}
