/// <summary>Figures that stand in panels, each under a key of its panel's choosing.</summary>
[ForScripts]
public sealed class UIModelManager : Singleton<UIModelManager>
{
    // Gap: they stand there.

    public SceneObject? ShowModel(UIModelData data) => null;

    public void DisposeModel(string key) { }
}

/// <summary>Who is to stand in a panel, and where.</summary>
[ForScripts]
public sealed class UIModelData
{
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
