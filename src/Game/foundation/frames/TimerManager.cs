namespace GameCore.TimeExt;

/// <summary>Frame actions whose errors end their pass.</summary>
public sealed class TimerManager : FrameActionRegistry<TimerManager>;
