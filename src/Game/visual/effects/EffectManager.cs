namespace MORV.EntityExt;

/// <summary>All running effects, and those that wait to be reused.</summary>
[ForScripts]
public sealed class EffectManager : Singleton<EffectManager>, ITimer
{
    private readonly RunningSet<Effect> effects = new();
    private readonly List<(EffectStartData Data, float Time)> delayed = [];

    private readonly SceneObject root = new("_Effect") { SurvivesSceneChange = true };

    public EffectManager() => CTimerManager.GetInstance()?.AddUpdateAction(this, OnUpdate);

    /// <summary>The parent of running effects.</summary>
    public static SceneObject EffectRoot => Instance.root;

    /// <summary>Returns a new effect; the caller must start it.</summary>
    public Effect CreateEffect() => effects.Create();

    public void CreateDelayEffect(EffectStartData effectStart, float delay) =>
        delayed.Add((effectStart, CTimerManager.Instance.timeSinceLevelLoad + delay));

    /// <summary>Null if the effect has ended.</summary>
    public Effect? GetUpdateEffect(long gid) => effects.Find(gid);

    public void DisposeAllEffect(int type)
    {
        delayed.Clear();
        effects.EndAll();
    }

    /// <summary>Called when an effect starts.</summary>
    public void AddEffectToUpdateList(Effect effect) => effects.Add(effect);

    /// <summary>Ends the effect; one that was never started returns to the pool.</summary>
    public void AddEffectToRecycleList(Effect effect)
    {
        effect.OnDispose();
        effects.Add(effect);
    }

    /// <summary>Scripts may call these two methods; they do nothing, since the pool grows by itself.</summary>
    public void InitializePool(int defaultCapacity) { }

    public void ReleasePool() { }

    /// <summary>Called once a frame.</summary>
    public void OnUpdate()
    {
        var now = CTimerManager.Instance.timeSinceLevelLoad;
        for (var i = delayed.Count - 1; i >= 0; i--)
        {
            if (delayed[i].Time > now) continue;
            var data = delayed[i].Data;
            delayed.RemoveAt(i);
            // The entity to which the effect belongs may have left meanwhile.
            if (data is { casterGid: not 0, initPoint: null }
                && EntityManager.Instance.GetUpdateEntity(data.casterGid) is null) continue;
            CreateEffect().OnStart(data);
        }
        effects.Step(CTimerManager.Instance.deltaTime);
    }
}
