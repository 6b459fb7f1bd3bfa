namespace MORV.EntityExt;

/// <summary>All areas that hit, and those that wait to be used again.</summary>
public sealed class AOEManager : Singleton<AOEManager>
{
    // Gap: areas hit.

    private static long _gid;

    /// <summary>The caller starts it.</summary>
    public AOE CreateAOE() => new(++_gid);

    /// <summary>Null once it has ended.</summary>
    public AOE? GetUpdateAOE(long gid) => null;

    public void DisposeAllAOE() { }
}
