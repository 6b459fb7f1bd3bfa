namespace MORV.SceneExt;

/// <summary>Reports each player who comes near the hero's fire once, until that player leaves and returns.</summary>
public abstract class SceneFireplace(string arrival) : SceneZone(5)
{
    private const float Height = 100;
    private const int Players = 1 << (int)EntityType.Player;

    private readonly List<long> m_ListFireData = [];

    /// <summary>The players near the fire at the last check.</summary>
    private readonly HashSet<long> m_DictLastFires = [];

    public override void OnDestory()
    {
        if (isActive) m_DictLastFires.Clear();
        base.OnDestory();
    }

    protected override void Watch()
    {
        var hero = GetEntityRole()!;
        m_ListFireData.Clear();
        EntityManager.Instance.GetEntityListInCircle(m_ListFireData, hero.gid, hero.camp, hero.position, 0,
            CommonConfigs.FireFightDist, 0, Height, EntityCampMask.All, Players);
        List<string>? newcomers = null;
        foreach (var gid in m_ListFireData)
            if (!m_DictLastFires.Contains(gid)) (newcomers ??= []).Add(TextOf(gid));
        m_DictLastFires.Clear();
        foreach (var gid in m_ListFireData) m_DictLastFires.Add(gid);
        if (newcomers is not null) CoreDispatcher.DispatchToLua(arrival, newcomers.ToArray());
    }
}
