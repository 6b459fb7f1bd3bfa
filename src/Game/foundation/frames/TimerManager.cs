namespace GameCore.TimeExt;

/// <summary>Frame actions in which an exception ends the pass.</summary>
public sealed class TimerManager : FrameActionRegistry<TimerManager>;
