/// <summary>The parameters with which scripts place an entity in a scene.</summary>
[ForScripts]
public sealed class DynamicEntityParam
{
    public int mapId;
    public string mapParam = "0";

    /// <summary>The script module that placed the entity, and the entity's number in that module.</summary>
    public int moduleId;
    public int selfId;

    /// <summary>Below 1 to take the look from the fields below.</summary>
    public int charId;
    public string? name;
    public int title;
    public int entityType;
    public Vector3 bodySize;
    public Vector3 boxSize;
    public Vector3 pos;
    public int bornFace;
    public LookDataForLua? lookDataForLua;

    public bool IsEqual(int moduel_id, int self_id) => selfId == self_id && moduleId == moduel_id;
}
