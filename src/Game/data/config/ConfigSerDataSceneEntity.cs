namespace GameData;

public sealed partial class ConfigSerDataSceneEntity
{
    /// <summary>Kept here by the scripts; the table has no such column.</summary>
    [NonSerialized] public float scale;

    /// <summary>Kept here by the scripts; the table has no such column.</summary>
    [NonSerialized] public int mapSceneId;

    protected override void ClearOwnValues() => (scale, mapSceneId) = (0, 0);
}
