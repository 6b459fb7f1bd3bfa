namespace MORV.SceneExt;

/// <summary>Moves or blurs the camera's view, or slows the fight down.</summary>
[ChapterKind(ChapterTriggerType.Camera)]
public sealed class ChapterTrigger_Camera() : ChapterTriggerBase(ChapterTriggerType.Camera), ITimer
{
    internal const int BlurValues = 5;

    /// <summary>Seconds for which each step of slow motion holds; every frame sets a new one.</summary>
    private const float HoldTime = 0.1f;

    private static readonly ChapterKeys keys = new ChapterKeys<ChapterTrigger_Camera>(BaseKeys)
    {
        { "cameraEffectType", "镜头效果类型 目标跟随 1; 击杀聚焦 2; 慢镜头 7; 模糊镜头 8; 空中目标跟随 9", static trigger => ref trigger.cameraEffectType },
        { "cameraEffectArgument", "镜头效果参数", static trigger => ref trigger.cameraEffectArgument },
    };

    public CameraMode cameraEffectType = CameraMode.Follow;

    /// <summary>
    /// The effect's numbers. For slow motion: pairs of a time scale and the seconds of real time until it is reached.
    /// </summary>
    public string cameraEffectArgument = "";

    private float[] _arguments = [];
    private int _argumentIndex;
    private float _startValue;
    private float _currentDeltaTime;
    private bool _isSlowing;

    protected override ChapterKeys Keys => keys;

    public override void ExecuteChapterTrigger(int loop)
    {
        if (ScenesManager.Instance is not { currHudSceneType: HUD_SCENE_TYPE.COPY, currentScene: { } scene }) return;
        _arguments = ListText.Floats(cameraEffectArgument);
        switch (cameraEffectType)
        {
            case CameraMode.Follow or CameraMode.FollowInAir:
                scene.ChooseView(cameraEffectType, _arguments);
                break;
            case CameraMode.FocusKill:
                scene.SetCameraFocusKill(_arguments, null);
                break;
            case CameraMode.Blur when _arguments.Length >= BlurValues:
                CameraSmoothManager.GetInstance()?.cameraMonoBlur.SetCameraBlur(
                    _arguments[0], _arguments[1], (int)_arguments[2], new Vector2(_arguments[3], _arguments[4]));
                break;
            case CameraMode.SlowMotion:
                BeginSlowMotion();
                break;
        }
    }

    /// <summary>Advances slow motion by a frame. A pause of the fight pauses it too.</summary>
    public void OnTimeScaleUpdate()
    {
        // The timer may call once more in the frame in which slow motion ends.
        if (!_isSlowing || ScenesManager.Instance.isScenePause || ScenesManager.IsStandingStill) return;
        var (target, seconds) = (_arguments[_argumentIndex], _arguments[_argumentIndex + 1]);
        _currentDeltaTime += CTimerManager.Instance.unscaledDeltaTime;
        var part = _currentDeltaTime < seconds ? _currentDeltaTime / seconds : 1;
        CTimerManager.Instance.SetTimeScale(float.Lerp(_startValue, target, part), HoldTime, scaledTick: false, isForce: true);
        if (part < 1) return;
        (_startValue, _currentDeltaTime) = (target, 0);
        _argumentIndex += 2;
        if (!HasStep) EndSlowMotion();
    }

    protected override void DoDispose()
    {
        if (!_isSlowing) return;
        EndSlowMotion();
        // A pause was set by other code and must stay.
        if (!ScenesManager.IsStandingStill) CTimerManager.Instance.ResetTimeScale();
    }

    private bool HasStep => _argumentIndex + 1 < _arguments.Length;

    /// <summary>Starts slow motion, also from the middle of a running one.</summary>
    private void BeginSlowMotion()
    {
        (_argumentIndex, _currentDeltaTime, _startValue) = (0, 0, CTimerManager.Instance.timeScale);
        _isSlowing = HasStep;
        if (_isSlowing) CTimerManager.Instance.AddUpdateAction(this, OnTimeScaleUpdate);
    }

    private void EndSlowMotion()
    {
        _isSlowing = false;
        CTimerManager.Instance.RemoveUpdateAction(this);
    }
}
