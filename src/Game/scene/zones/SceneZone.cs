namespace MORV.SceneExt;

/// <summary>A city that checks every few updates which entities are near the hero, and tells the scripts.</summary>
/// <param name="m_LogicFrame">Updates between two checks.</param>
public abstract class SceneZone(int m_LogicFrame) : SceneCity
{
    /// <summary>The squared distance at which two entities touch.</summary>
    private const float Touch = 0.4f;

    private int m_LogicTick;

    /// <summary>Whether the check runs; it measures from the hero.</summary>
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

    /// <summary>Whether an entity touches the hero; figures in panels don't count.</summary>
    protected bool TouchesHero(EntityBase entity) =>
        !entity.entityData.isUIEntity && GetEntityRole() is { } hero && hero.position.DistanceOnXZSquare(entity.position) < Touch;

    protected static string TextOf(long gid) => gid.ToString(System.Globalization.CultureInfo.InvariantCulture);
}
