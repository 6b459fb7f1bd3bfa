namespace GameData;

public sealed partial class ConfigSerDataSceneEntity
{
    /// <summary>Set by scripts; the table has no such column.</summary>
    [NonSerialized] public float scale;

    /// <summary>Set by scripts; the table has no such column.</summary>
    [NonSerialized] public int mapSceneId;

    protected override void ClearOwnValues() => (scale, mapSceneId) = (0, 0);
}
