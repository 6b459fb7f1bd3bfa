/// <summary>Fades the whole screen to or from a colour.</summary>
public sealed class CameraFade : Component
{
    private const int m_FadeGUIDepth = -1000;

    private static CameraFade? instance;

    private Color m_CurrentScreenOverlayColor = Color.Clear;
    private float targetAlpha;
    private float alphaPerSecond;
    /// <summary>
    /// A point in scaled time, not a length: a delay of 2 given at scaled time 50 is stored as 52.
    /// </summary>
    private double m_FadeDelay;
    private Action? m_OnFadeFinish;
    private bool needDestroy;

    /// <summary>
    /// Creates the carrying object on first use, and again after Die or when the object no longer
    /// exists, so callers never have to prepare it.
    /// </summary>
    private static CameraFade Instance =>
        instance.IfExists() ?? (instance = new SceneObject(nameof(CameraFade)).Add<CameraFade>());

    /// <param name="isFadeIn">Whether the picture fades in from the colour; otherwise it fades out to it.</param>
    /// <param name="fadeDuration">In scaled seconds; with 0 the fade ends at once.</param>
    public static void StartAlphaFade(Color newScreenOverlayColor, bool isFadeIn, float fadeDuration, float fadeDelay = 0,
        Action? OnFadeFinish = null, bool autoDestroy = false)
    {
        var fade = Instance;
        // The colour's own alpha is the strongest point of the fade. With alpha 0.8, a fade in
        // runs from 0.8 to 0 and a fade out from 0 to 0.8.
        var (from, to) = isFadeIn ? (newScreenOverlayColor.A, 0f) : (0f, newScreenOverlayColor.A);
        fade.m_CurrentScreenOverlayColor = newScreenOverlayColor with { A = from };
        (fade.targetAlpha, fade.m_OnFadeFinish, fade.needDestroy) = (to, OnFadeFinish, autoDestroy);
        // The rate is signed: from 1 to 0 in 2 seconds gives -0.5 per second. Without a positive
        // duration the division is skipped, and the fade finishes inside this call without waiting
        // for the delay.
        if (fadeDuration > 0)
            (fade.alphaPerSecond, fade.m_FadeDelay) = ((to - from) / fadeDuration, Clock.ScaledTime + fadeDelay);
        else fade.Finish();
    }

    public static void SetScreenOverlayColor(Color newScreenOverlayColor)
    {
        Instance.m_CurrentScreenOverlayColor = newScreenOverlayColor;
        // With target and current alpha equal, OnToolGui makes no further change. This also halts
        // a running fade, whose callback then isn't called.
        Instance.targetAlpha = newScreenOverlayColor.A;
    }

    public static void Die()
    {
        instance.IfExists()?.Object.Destroy();
        instance = null;
    }

    protected override void OnToolGui()
    {
        // The exact comparison of floats works because Finish assigns the target itself instead of
        // a sum that comes near it.
        if (Clock.ScaledTime > m_FadeDelay && m_CurrentScreenOverlayColor.A != targetAlpha) Change();
        // Change can reach Finish and so Die, hence the check after it. A fully transparent
        // overlay needs no drawing.
        if (IsDestroyed || m_CurrentScreenOverlayColor.A <= 0) return;
        ToolGui.Depth = m_FadeGUIDepth;
        ToolGui.Picture(ToolArea.Screen, null, m_CurrentScreenOverlayColor);
    }

    private void Change()
    {
        var alpha = m_CurrentScreenOverlayColor.A;
        var step = alphaPerSecond * Clock.FrameTime;
        // Ends the fade once the rest is no larger than one step, so it can't overshoot: at 0.98
        // with a target of 1 and a step of 0.05, alpha becomes 1, not 1.03.
        if (MathF.Abs(alpha - targetAlpha) <= MathF.Abs(step)) Finish();
        else m_CurrentScreenOverlayColor = m_CurrentScreenOverlayColor with { A = alpha + step };
    }

    private void Finish()
    {
        m_CurrentScreenOverlayColor = m_CurrentScreenOverlayColor with { A = targetAlpha };
        // Removed first, since the callback may start the next fade.
        if (needDestroy) Die();
        m_OnFadeFinish?.Invoke();
    }
}
