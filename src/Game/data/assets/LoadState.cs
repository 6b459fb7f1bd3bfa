namespace GameLoad;

public enum LoadState
{
    Unload,
    Initialized,
    Standby,
    Loading,
    Loaded,
    /// <summary>The state of a name that was never requested.</summary>
    NoneForTest,
}

public enum LoadType
{
    Async,
    Sync,
}

/// <summary>Whether a bundle's file stays open while the bundle is used, or is closed when its objects have loaded.</summary>
public enum UnloadType
{
    True,
    False,
}
