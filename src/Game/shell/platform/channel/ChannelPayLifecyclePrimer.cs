/// <summary>
/// The channel's payment only works after the activity has paused and resumed once, so both are reported before the first
/// payment.
/// </summary>
public static class ChannelPayLifecyclePrimer
{
    private static readonly bool resets = GameReset.Join(static () => s_Primed = false);
    private static readonly string[] Steps = ["onPause", "onStop", "onRestart", "onStart", "onResume"];

    public static bool s_Primed { get; private set; }

    /// <summary>Does nothing after a success; otherwise the next payment tries again.</summary>
    public static void PrimeOnce(string from)
    {
        if (s_Primed || Platform.Activity is not { } activity || Platform.Channel is not { } channel) return;
        try
        {
            foreach (var step in Steps) channel.PassLifecycle(step, activity);
            s_Primed = true;
            SDK.Log("PrimeOnce " + from);
        }
        catch (Exception exception)
        {
            GameLogManager.Instance.LogWarning(GameLogDefine.Default, $"{SDK.LOG_TAG} PrimeOnce: {exception.Message}");
        }
    }
}
