namespace MORV.EntityExt;

/// <summary>Beams between those who share their life.</summary>
public sealed class LifeShareEffectManager : Singleton<LifeShareEffectManager>
{
    // Gap: they are drawn.

    /// <summary>A group is known by its list, which all its members share.</summary>
    public void Add(List<long> data) { }

    public void Remove(List<long> data) { }

    public object? AddLifeShareEffect(EntityBase entity) => null;

    public void ReleaseLifeShareEffect(object effect) { }
}
