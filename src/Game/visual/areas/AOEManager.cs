namespace MORV.EntityExt;

/// <summary>All areas that hit.</summary>
public sealed class AOEManager : Singleton<AOEManager>, ITimer
{
    private readonly RunningSet<AOE> areas = new();

    public AOEManager() => CTimerManager.GetInstance()?.AddUpdateAction(this, Update);

    /// <summary>The caller starts it.</summary>
    public AOE CreateAOE() => areas.Create();

    /// <summary>Null once it has ended.</summary>
    public AOE? GetUpdateAOE(long gid) => areas.Find(gid);

    /// <summary>Ends all areas; they hit nothing more.</summary>
    public void DisposeAllAOE() => areas.EndAll();

    internal void Add(AOE area) => areas.Add(area);

    private void Update() => areas.Step(CTimerManager.Instance.deltaTime);
}
