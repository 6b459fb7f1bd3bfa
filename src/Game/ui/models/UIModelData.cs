/// <summary>Who is to stand in a panel, and where.</summary>
[ForScripts]
public sealed class UIModelData
{
    /// <summary>Names the place: at most one figure stands under a key.</summary>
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
