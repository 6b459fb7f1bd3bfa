namespace MORV.SceneExt;

/// <summary>Rows of the "Scene" table that core and scripts know by name.</summary>
[ForScripts]
public static class SceneId
{
    public const int Login = 1;
    public const int DragonSafe = 30001;

    /// <summary>The safe floors of the trial tower, filled while scenes are looked up.</summary>
    public static List<int> ShiLianSafe { get; set; } = [];
}
