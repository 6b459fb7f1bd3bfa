namespace MORV.EntityExt;

/// <summary>
/// A running effect. It comes from <see cref="EffectManager.CreateEffect"/> and is reused after its end: to refer to an effect,
/// store its <see cref="gid"/>, which is never used again.
/// </summary>
[ForScripts]
public sealed class Effect : IRunning
{
    private readonly List<(Func<SceneObject, Component> Add, object? Args)> components = [];
    private readonly List<Component> added = [];
    private readonly Action<EffectAssetWrap> take;
    private EffectStartData _EffectStartData;
    private EffectAssetWrap? picture;
    private SceneObject? followPoint;
    private Pace pace;

    /// <summary>The speed that was last set on the picture.</summary>
    private float appliedSpeed;
    private Vector3 _InitPoint;
    private Vector3 _InitDir;

    public Effect() => take = Take;

    /// <summary>Whether the picture has loaded.</summary>
    public bool Loaded => picture is not null;

    /// <summary>The effect's own time scale, multiplied by that of its caster.</summary>
    public float TimeScale { get; set => field = Math.Max(value, 0); } = 1;

    public int effectId => _EffectStartData.effectId;

    public long gid { get; private set; }

    long IRunning.gid
    {
        get => gid;
        set => gid = value;
    }

    public bool IsRunning { get; private set; }

    /// <summary>Setting this ends the effect in its next step.</summary>
    public bool isFinish
    {
        get => !IsRunning;
        set
        {
            if (value) SurplusLifetime = 0;
        }
    }

    public SceneObject? Go => picture?.SceneObject;

    public Vector3 Position => Go?.Position ?? _InitPoint;

    public Vector3 Forward => Go?.Forward ?? _InitDir;

    public float Lifetime => _EffectStartData.playTime;

    public float SurplusLifetime { get; set; }

    public bool IsVisible { get; private set; }

    public bool IsFollow => _EffectStartData.isFollowEffectPoint;

    /// <summary>Changes of these two take effect at the next <see cref="Relocation"/>.</summary>
    public int RelativeAngle
    {
        get => _EffectStartData.relativeAngle;
        set => _EffectStartData.relativeAngle = value;
    }

    public Vector3 RelativePoint
    {
        get => _EffectStartData.relativePoint;
        set => _EffectStartData.relativePoint = value;
    }

    /// <summary>Must be called once for every created effect.</summary>
    public void OnStart(EffectStartData data, SceneObject? followPoint = null)
    {
        (_EffectStartData, this.followPoint, pace) = (data, followPoint, new Pace(data.timeSpace));
        (IsRunning, IsVisible, SurplusLifetime, appliedSpeed) = (true, true, data.playTime, 1);
        TimeScale = data.timeScale > 0 ? data.timeScale : 1;
        Relocation();
        EffectManager.Instance.AddEffectToUpdateList(this);
        EffectAssetManager.Instance.GetEffectAsset(data.effectId, take);
    }

    void IRunning.OnUpdate(float deltaTime)
    {
        if (picture is not null && TimeScale * pace.TimeScale is var speed && speed != appliedSpeed)
            picture.SetAnimatorSpeed(appliedSpeed = speed);
        if (IsFollow) Follow();
        SurplusLifetime -= pace.TimeOf(deltaTime);
        if (SurplusLifetime <= 0) OnDispose();
    }

    public void OnDispose()
    {
        if (!IsRunning) return;
        IsRunning = false;
        foreach (var component in added) component.Destroy();
        added.Clear();
        components.Clear();
        if (picture is { } old)
        {
            picture = null;
            EffectAssetManager.Instance.ReclaimEffectAsset(old);
        }
        (_EffectStartData, followPoint, pace, SurplusLifetime) = (default, null, default, 0);
    }

    public void Replay()
    {
        if (!IsRunning || picture is null) return;
        picture.Stop();
        picture.Play(replay: true);
        appliedSpeed = 1;
        ResetTimer();
    }

    /// <summary>Puts the effect at the place that its start data define.</summary>
    public void Relocation()
    {
        ref readonly var data = ref _EffectStartData;
        var point = FindPoint();
        _InitDir = Turned(data.initDir ?? point?.Forward ?? Vector3.UnitZ, data.relativeAngle);
        _InitPoint = (data.initPoint ?? point?.Position ?? default)
            + Vector3.Transform(data.relativePoint, Space.LookRotation(_InitDir));
        if (Go is not { } o) return;
        (o.Position, o.Forward) = (_InitPoint, _InitDir);
    }

    /// <param name="type">The name of a component class, as in templates.</param>
    public void AddComp(string type, object? args = null)
    {
        var kind = ComponentKind.Find(type)
            ?? throw new ArgumentException($"There is no component class \"{type}\".", nameof(type));
        AddComp(o => o.Add(kind), args);
    }

    public void AddComp<T>(object? args) where T : Component, IEffectCompoment, new() => AddComp(static o => o.Add<T>(), args);

    public void SetVisible(bool isShow)
    {
        IsVisible = isShow;
        Go?.Active = isShow;
    }

    public void ResetTimer() => SurplusLifetime = Lifetime;

    private static Vector3 Turned(Vector3 direction, int degrees) =>
        degrees % 360 == 0 ? direction : Vector3.Transform(direction, Space.FromAngles(0, degrees, 0));

    /// <summary>The point is looked up each time, since its owner may have another model, or be gone.</summary>
    private SceneObject? FindPoint()
    {
        if (followPoint is not null) return followPoint.IfExists();
        if (_EffectStartData.casterGid == 0
            || EntityManager.Instance.GetUpdateEntity(_EffectStartData.casterGid) is not { } carrier) return null;
        return _EffectStartData.effectPoint > 0 ? carrier.GetEffectPoint(_EffectStartData.effectPoint) : carrier.transform;
    }

    /// <summary>Returns the picture if the effect has ended or has been reused meanwhile.</summary>
    private void Take(EffectAssetWrap handle)
    {
        if (!IsRunning || Loaded || handle.Id != effectId)
        {
            EffectAssetManager.Instance.ReclaimEffectAsset(handle);
            return;
        }
        picture = handle;
        handle.SetParent(EffectManager.EffectRoot, Vector3.Zero);
        if (_EffectStartData.isScale) handle.SceneObject.LocalScale = _EffectStartData.localScale;
        (handle.SceneObject.Position, handle.SceneObject.Forward) = (_InitPoint, _InitDir);
        Follow();
        handle.SceneObject.Active = IsVisible;
        handle.Play(replay: false);
        for (var i = 0; i < components.Count; i++) AddComponent(i);
    }

    private void Follow()
    {
        if (Go is not { } o || FindPoint() is not { } point) return;
        ref readonly var data = ref _EffectStartData;
        if (data.useRotation) o.Rotation = point.Rotation;
        else if (data.followRotation) o.Rotation = point.Rotation * Space.FromAngles(0, data.relativeAngle, 0);
        else o.Forward = Turned(point.Forward, data.relativeAngle);
        o.Position = data.relativePoint == Vector3.Zero ? point.Position
            : point.Position + Vector3.Transform(data.relativePoint, Space.LookRotation(o.Forward));
        if (data.selfAngle != 0) o.Forward = Turned(o.Forward, data.selfAngle);
    }

    private void AddComp(Func<SceneObject, Component> add, object? args)
    {
        components.Add((add, args));
        if (Loaded) AddComponent(components.Count - 1);
    }

    private void AddComponent(int index)
    {
        var (add, args) = components[index];
        var component = add(Go!);
        added.Add(component);
        (component as IEffectCompoment)?.OnStart(this, args);
    }
}

/// <summary>A component that is added to an effect when its picture has loaded.</summary>
public interface IEffectCompoment
{
    void OnStart(Effect effect, object? args);
}
