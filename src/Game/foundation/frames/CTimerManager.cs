/// <summary>
/// The core's frame actions and its slow motion. An exception in an action is logged, and the others still run.
/// </summary>
public sealed class CTimerManager : FrameActionRegistry<CTimerManager>
{
    private static readonly Action<Exception> LogError =
        static exception => GameLogManager.Instance.LogError(GameLogDefine.Default, exception);

    protected override Action<Exception> ErrorHandler => LogError;
}
