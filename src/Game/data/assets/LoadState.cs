namespace GameLoad;

public enum LoadState
{
    Unload,
    Initialized,
    Standby,
    Loading,
    Loaded,
    /// <summary>Said of a name that nobody has asked for.</summary>
    NoneForTest,
}

public enum LoadType
{
    Async,
    Sync,
}

/// <summary>Whether a bundle's file stays open while somebody holds it, or closes once its objects are loaded.</summary>
public enum UnloadType
{
    True,
    False,
}
