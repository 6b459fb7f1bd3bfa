/// <summary>The core's frame actions and its slow motion. An action's error is logged and the others still run.</summary>
public sealed class CTimerManager : FrameActionRegistry<CTimerManager>
{
    private static readonly Action<Exception> LogError =
        static exception => GameLogManager.Instance.LogError(GameLogDefine.Default, exception);

    protected override Action<Exception> ErrorHandler => LogError;
}
