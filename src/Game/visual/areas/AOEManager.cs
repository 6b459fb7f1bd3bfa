namespace MORV.EntityExt;

/// <summary>All running areas.</summary>
public sealed class AOEManager : Singleton<AOEManager>, ITimer
{
    private readonly RunningSet<AOE> areas = new();

    public AOEManager() => CTimerManager.GetInstance()?.AddUpdateAction(this, Update);

    /// <summary>Returns a new area; the caller must start it.</summary>
    public AOE CreateAOE() => areas.Create();

    /// <summary>Null if the area has ended.</summary>
    public AOE? GetUpdateAOE(long gid) => areas.Find(gid);

    /// <summary>Ends all areas without a last hit.</summary>
    public void DisposeAllAOE() => areas.EndAll();

    internal void Add(AOE area) => areas.Add(area);

    private void Update() => areas.Step(CTimerManager.Instance.deltaTime);
}
