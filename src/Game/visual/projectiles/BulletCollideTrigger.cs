namespace MORV.EntityExt;

/// <summary>
/// The box of a projectile: records which entities are inside, and reports walls. It is disabled between two flights.
/// </summary>
internal sealed class BulletCollideTrigger : Component
{
    private readonly List<long> inside = [];
    private BoxCollider box = null!;
    private Bullet? bullet;

    /// <summary>The gids of the entities inside; an entity with several colliders is listed several times.</summary>
    public List<long> Inside => inside;

    public void Open(Bullet owner, Vector3 size, Vector3 centre)
    {
        bullet = owner;
        (box.Size, box.Centre, box.Enabled) = (size, centre, true);
    }

    public void Close()
    {
        (bullet, box.Enabled) = (null, false);
        inside.Clear();
    }

    protected override void OnCreate()
    {
        box = Object.Add<BoxCollider>();
        (box.IsTrigger, box.Enabled) = (true, false);
    }

    protected override void OnContactEnter(Collider other)
    {
        if (bullet is null) return;
        if (IsWall(other)) bullet.TouchedWall = true;
        else if (EntityManager.GidOf(other.Object) is { } gid) inside.Add(gid);
    }

    protected override void OnContactExit(Collider other)
    {
        if (!IsWall(other) && EntityManager.GidOf(other.Object) is { } gid) inside.Remove(gid);
    }

    private static bool IsWall(Collider other) =>
        GameLayer.GetLayerName(other.Object.Layer) is GameLayer.Wall or GameLayer.AirWall;
}
