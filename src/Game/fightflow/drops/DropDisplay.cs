/// <summary>Lets things fall to the ground.</summary>
public sealed class DropDisplay
{
    // Gap: they fall.

    public void Initialize(DropLogic logic) { }

    public void Dispose() { }

    public void OnUpdate(float dt) { }

    public void Drop(EntityBase entity) { }

    public void Drop(m_fight_drop_toc drop) { }
}
