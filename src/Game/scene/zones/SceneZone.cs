namespace MORV.SceneExt;

/// <summary>
/// A city that looks every few updates who has come near the hero. It only tells the scripts; what follows is theirs.
/// </summary>
/// <param name="m_LogicFrame">How many updates lie between two looks.</param>
public abstract class SceneZone(int m_LogicFrame) : SceneCity
{
    /// <summary>Two people touch; squared.</summary>
    private const float Touch = 0.4f;

    private int m_LogicTick;

    /// <summary>Nearness is measured from the hero.</summary>
    protected virtual bool IsWatching => GetEntityRole() is not null;

    public override void OnUpdate(float deltaTime)
    {
        base.OnUpdate(deltaTime);
        if (!isActive || !IsWatching || ++m_LogicTick < m_LogicFrame) return;
        m_LogicTick = 0;
        Watch();
    }

    public override void OnDestory()
    {
        if (isActive) m_LogicTick = 0;
        base.OnDestory();
    }

    protected abstract void Watch();

    /// <summary>Figures in panels don't count.</summary>
    protected bool TouchesHero(EntityBase entity) =>
        !entity.entityData.isUIEntity && GetEntityRole() is { } hero && hero.position.DistanceOnXZSquare(entity.position) < Touch;

    protected static string TextOf(long gid) => gid.ToString(System.Globalization.CultureInfo.InvariantCulture);
}
