namespace MORV.SceneExt;

/// <summary>Rows of the "Scene" table that core and scripts know by name.</summary>
[ForScripts]
public static class SceneId
{
    public const int Login = 1;
    public const int DragonSafe = 30001;

    /// <summary>The safe floors of the trial tower, collected while the table is read.</summary>
    public static List<int> ShiLianSafe { get; set; } = [];
}
