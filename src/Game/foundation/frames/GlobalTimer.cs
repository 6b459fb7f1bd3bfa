/// <summary>
/// Calls callbacks with the duration of every frame: scaled and unscaled ones first, late ones in the late phase.
/// </summary>
public sealed class GlobalTimer : SingletonComponent<GlobalTimer>
{
    /// <summary>Frames in a second, for durations that are given in frames.</summary>
    public const int FIXED_UPDATE_FRAME = 30;

    /// <summary>Gets the frame's duration in seconds.</summary>
    public delegate void UPDATE(float dt);

    private readonly FrameCallbacks _updateList = new();
    private readonly FrameCallbacks _unscaleUpdateList = new();
    private readonly FrameCallbacks _lateUpdateList = new();

    public void AddUpdateAction(UPDATE updateAction) => _updateList.Add(updateAction, waits: false);

    /// <param name="waits">Whether an action that is added by another one waits for the next frame.</param>
    public void AddUnscaleUpdateAction(UPDATE unscaleUpdateAction, bool waits = false) =>
        _unscaleUpdateList.Add(unscaleUpdateAction, waits);

    /// <param name="waits">Whether an action that is added by another one waits for the next frame.</param>
    public void AddLateUpdateAction(UPDATE lateUpdateAction, bool waits = false) =>
        _lateUpdateList.Add(lateUpdateAction, waits);

    public void RemoveUpdateAction(UPDATE updateAction) => _updateList.Remove(updateAction);

    public void RemoveUnscaleUpdateAction(UPDATE unscaleUpdateAction) => _unscaleUpdateList.Remove(unscaleUpdateAction);

    public void RemoveLateUpdateAction(UPDATE lateUpdateAction) => _lateUpdateList.Remove(lateUpdateAction);

    protected override void OnStep()
    {
        _updateList.Run(Clock.FrameTime);
        _unscaleUpdateList.Run(Clock.UnscaledFrameTime);
    }

    protected override void OnLateStep() => _lateUpdateList.Run(Clock.FrameTime);
}
