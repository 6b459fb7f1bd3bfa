namespace MORV.EntityExt;

/// <summary>A time with its own speed.</summary>
public interface ITimeSpace
{
    /// <summary>Called with the new and the old scale.</summary>
    event TimeScaleChangeDelegate TimeScaleChange;

    float DeltaTime { get; }

    float TimeScale { get; }

    /// <summary>Changes when the entity leaves, so that another entity with the same object isn't mistaken for it.</summary>
    int Life { get; }
}

public delegate void TimeScaleChangeDelegate(float newScale, float oldScale);

/// <summary>
/// Gives an entity its own speed of time, as when a hit almost stops two fighters for a moment. It affects animations, skills and
/// effects, but not the other components.
/// </summary>
public sealed class TimeCtrl : EntityCtrlBase
{
    private readonly InternalTimeSpace _TimeSpace = new();
    private bool _IsLock;

    /// <summary>0 for a scale that lasts.</summary>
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
    }

    /// <summary>A locked scale changes only if `isForce` is set.</summary>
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
            // By index, so that a callback that is added meanwhile is called, too.
            for (var i = 0; i < _timeScaleCallbacks.Count; i++) _timeScaleCallbacks[i](scale, old);
        }

        public void Forget()
        {
            Life++;
            _timeScaleCallbacks.Clear();
        }
    }
}
