/// <summary>The figure for a panel, and its place there.</summary>
[ForScripts]
public sealed class UIModelData
{
    /// <summary>The name of the place, which holds one figure at most.</summary>
    public string key = "";
    public SceneObject? parent;
    public Vector3 position;
    public Vector3 eulerAngles;
    public Vector3 scale = Vector3.One;
    public int attrId;
    public int entityType = (int)EntityType.UIModel;
    public bool isHighModel = true;
    public LookDataForLua? lookDataForLua;
}
