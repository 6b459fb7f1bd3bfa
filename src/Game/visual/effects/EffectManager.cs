namespace MORV.EntityExt;

/// <summary>All effects that run, and those that wait to be used again.</summary>
[ForScripts]
public sealed class EffectManager : Singleton<EffectManager>, ITimer
{
    private readonly RunningSet<Effect> effects = new();
    private readonly List<(EffectStartData Data, float Time)> delayed = [];

    public EffectManager() => CTimerManager.GetInstance()?.AddUpdateAction(this, Update);

    /// <summary>Running ones hang here.</summary>
    internal SceneObject EffectRoot { get; } = new("_Effect") { SurvivesSceneChange = true };

    /// <summary>The caller starts it.</summary>
    public Effect CreateEffect() => effects.Create();

    public void CreateDelayEffect(EffectStartData effectStart, float delay) =>
        delayed.Add((effectStart, CTimerManager.Instance.timeSinceLevelLoad + delay));

    /// <summary>Null once it has ended.</summary>
    public Effect? GetUpdateEffect(long gid) => effects.Find(gid);

    public void DisposeAllEffect(int type)
    {
        delayed.Clear();
        effects.EndAll();
    }

    internal void Add(Effect effect) => effects.Add(effect);

    private void Update()
    {
        var now = CTimerManager.Instance.timeSinceLevelLoad;
        for (var i = delayed.Count - 1; i >= 0; i--)
        {
            if (delayed[i].Time > now) continue;
            var data = delayed[i].Data;
            delayed.RemoveAt(i);
            CreateEffect().OnStart(data);
        }
        effects.Step(CTimerManager.Instance.deltaTime);
    }
}
