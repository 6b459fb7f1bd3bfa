namespace MORV.EntityExt;

/// <summary>All effects that run, and those that wait to be used again.</summary>
[ForScripts]
public sealed class EffectManager : Singleton<EffectManager>
{
    // Gap: effects are stepped and used again.

    private static long _gid;

    /// <summary>The caller starts it.</summary>
    public Effect CreateEffect()
    {
        var effect = new Effect();
        effect.OnReset(++_gid);
        return effect;
    }

    public void CreateDelayEffect(EffectStartData effectStart, float delay) { }

    /// <summary>Null once it has ended.</summary>
    public Effect? GetUpdateEffect(long gid) => null;

    public void DisposeAllEffect(int type) { }
}
