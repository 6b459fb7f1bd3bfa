/// <summary>A fighter's armor in five pieces. Broken armor is grey and fills up again while it recovers.</summary>
internal sealed class ArmorPips
{
    private const int Pieces = 5;
    private const float Beat = 0.1f;

    private readonly UiImage[] m_images;
    private readonly TimerForLua m_timer = new();
    private EntityInfo? m_owner;
    private int m_index;
    private int m_count;

    /// <param name="row">The object with the children "1" to "5".</param>
    public ArmorPips(SceneObject row) =>
        m_images = [.. Enumerable.Range(1, Pieces).Select(number => row.Find(number.ToString())!.Get<UiImage>()!)];

    public bool IsRecovering { get; private set; }

    public void Show(EntityBase owner)
    {
        // Ends the recovery of the former owner first, because OnArmorChange returns at once while
        // IsRecovering is set and the new owner's armor would not be drawn.
        Stop();
        m_owner = new EntityInfo(owner);
        OnArmorChange(owner.gid, owner.GetArmorRate());
    }

    public void OnArmorChange(long gid, float rate)
    {
        if (IsRecovering || m_owner is null || gid != m_owner.GID) return;
        Draw(rate);
        if (rate > 0 || m_owner.Entity.MaxArmor <= 0) return;
        // Set before the timer starts, so that later changes can't redraw the pieces under Refill.
        // The number of beats comes from an integer division of ArmorTime, which drops a
        // remainder, times 1 / Beat = 10.
        IsRecovering = true;
        SetGray(true);
        (m_index, m_count) = (0, m_owner.Entity.ArmorTime / (int)Constants.UnitOfTime * (int)(1 / Beat));
        m_timer.BeginTimerForCore(0, Beat, Refill, null);
    }

    public void Stop()
    {
        m_timer.StopTimer();
        if (IsRecovering) SetGray(false);
        IsRecovering = false;
    }

    private void Refill()
    {
        // An m_count of 0 fails here before the division below. Armor above 0 ends the recovery
        // early, and so does an entity that is gone.
        if (m_images[0].Exists() && m_index < m_count && (EntityBase?)m_owner is { Armor: <= 0 })
        {
            Draw((float)m_index++ / m_count);
            return;
        }
        Stop();
        if ((EntityBase?)m_owner is { Armor: > 0 } owner) Draw(owner.GetArmorRate());
    }

    private void Draw(float rate)
    {
        for (var i = 0; i < Pieces; i++)
        {
            // Pieces fill from the first on: a rate of 0.5 gives 2.5, 1.5, 0.5, -0.5 and -1.5, so
            // two are full, the third is half full and two are hidden.
            var filled = rate * Pieces - i;
            m_images[i].Object.Active = filled > 0;
            m_images[i].FillAmount = Math.Min(filled, 1);
        }
    }

    private void SetGray(bool isGray)
    {
        foreach (var image in m_images) SpriteManager.Instance.SetImageGray(image, isGray);
    }
}
