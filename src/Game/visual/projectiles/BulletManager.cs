namespace MORV.EntityExt;

/// <summary>All projectiles that fly, and those that wait to be used again.</summary>
public sealed class BulletManager : Singleton<BulletManager>
{
    // Gap: projectiles fly.

    private static long _gid;

    /// <summary>The caller starts it.</summary>
    public Bullet CreateEffect() => new(++_gid);

    /// <summary>Null once it has ended.</summary>
    public Bullet? GetUpdateEffect(long id) => null;

    public void DisposeAllEffect() { }
}
