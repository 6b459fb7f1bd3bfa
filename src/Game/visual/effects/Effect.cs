namespace MORV.EntityExt;

/// <summary>
/// One effect that runs. It comes from <see cref="EffectManager.CreateEffect"/> and goes back there when it ends: whoever keeps one
/// keeps its <see cref="gid"/>, which no other ever has.
/// </summary>
[ForScripts]
public sealed class Effect
{
    // Gap: effects load, follow their points and end.

    private EffectStartData _EffectStartData;

    /// <summary>Its picture is there.</summary>
    public bool Loaded => false;

    public float TimeScale { get; set; } = 1;

    public int effectId => _EffectStartData.effectId;

    public long gid { get; private set; }

    /// <summary>Setting it ends the effect in its next step.</summary>
    public bool isFinish { get; set; } = true;

    public SceneObject? Go => null;

    public Vector3 Position => default;

    public Vector3 Forward => Vector3.UnitZ;

    public float Lifetime => _EffectStartData.playTime;

    public float SurplusLifetime { get; set; }

    public bool IsVisible => false;

    public bool IsFollow => _EffectStartData.isFollowEffectPoint;

    /// <summary>These act when it is next placed.</summary>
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

    /// <summary>Once for every effect that was created.</summary>
    public void OnStart(EffectStartData data, SceneObject? followPoint = null) => _EffectStartData = data;

    public void OnDispose() { }

    public void Replay() { }

    /// <summary>Puts it where its start data say.</summary>
    public void Relocation() { }

    [NotForScripts]
    public void AddComp<T>(object? args) where T : Component, IEffectCompoment, new() { }

    public void SetVisible(bool isShow) { }

    public void ResetTimer() { }

    internal void OnReset(long newGid) => gid = newGid;
}

/// <summary>A component that an effect gets when its picture is there.</summary>
public interface IEffectCompoment
{
    void OnStart(Effect effect, object? args);
}
