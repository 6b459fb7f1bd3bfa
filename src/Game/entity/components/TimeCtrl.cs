namespace MORV.EntityExt;

/// <summary>A time that runs at its own pace.</summary>
public interface ITimeSpace
{
    /// <summary>Told with the new and the old scale.</summary>
    event TimeScaleChangeDelegate TimeScaleChange;

    float DeltaTime { get; }

    float TimeScale { get; }

    /// <summary>Changes when the entity leaves, so that the next entity with this object isn't taken for it.</summary>
    int Life { get; }
}

public delegate void TimeScaleChangeDelegate(float newScale, float oldScale);

/// <summary>
/// Gives one entity a pace of its own, as when a hit makes two fighters stand for a moment. Animations, skills and effects go by
/// it; the other components don't.
/// </summary>
public sealed class TimeCtrl : EntityCtrlBase
{
    private readonly InternalTimeSpace _TimeSpace = new();
    private bool _IsLock;

    /// <summary>0 for a scale that stays.</summary>
    private float _Duration;

    public ITimeSpace TimeSpace => _TimeSpace;

    public override void OnReset()
    {
        (_IsLock, _Duration) = (false, 0);
        _TimeSpace.SetScale(1);
    }

    public override void OnUpdate(float deltaTime)
    {
        _TimeSpace.DeltaTime = deltaTime * _TimeSpace.TimeScale;
        if (_Duration <= 0) return;
        _Duration -= deltaTime;
        if (_Duration > 0) return;
        _TimeSpace.SetScale(1);
        _IsLock = false;
    }

    public override void OnDispose()
    {
        _TimeSpace.SetScale(1);
        _TimeSpace.Forget();
        base.OnDispose();
    }

    /// <summary>A locked pace changes only by force.</summary>
    public void SetTimeScale(float timeScale, float duration, bool isLock, bool isForce)
    {
        if (_IsLock && !isForce) return;
        _IsLock = isLock;
        _TimeSpace.SetScale(timeScale);
        _Duration = duration;
    }

    private sealed class InternalTimeSpace : ITimeSpace
    {
        private readonly List<TimeScaleChangeDelegate> _timeScaleCallbacks = [];

        public event TimeScaleChangeDelegate TimeScaleChange
        {
            add => _timeScaleCallbacks.Add(value);
            remove => _timeScaleCallbacks.Remove(value);
        }

        public float DeltaTime { get; set; }

        public float TimeScale { get; private set; } = 1;

        public int Life { get; private set; }

        public void SetScale(float scale)
        {
            if (scale == TimeScale) return;
            var old = TimeScale;
            TimeScale = scale;
            // A callback that is added during the walk is called too.
            for (var i = 0; i < _timeScaleCallbacks.Count; i++) _timeScaleCallbacks[i](scale, old);
        }

        public void Forget()
        {
            Life++;
            _timeScaleCallbacks.Clear();
        }
    }
}
