/// <summary>The loaders that a change of scene can take.</summary>
public enum LoaderType
{
    /// <summary>The first load of the process.</summary>
    Drive,
    Normal,
    SyncFight,
}
