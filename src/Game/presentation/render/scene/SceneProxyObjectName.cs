/// <summary>
/// Names of objects in a scene. The detail level decides which groups with "_S" and "_H" are shown, see `SceneAssetWrap`.
/// </summary>
public static class SceneProxyObjectName
{
    public const string Light = "Light";
    public const string Light0 = "Light0";
    public const string Light1 = "Light1";
    public const string Environment = "Environment";
    public const string Environment_S = "Environment_S";
    public const string Environment_H = "Environment_H";
    public const string FX = "FX";
    public const string FX_S = "FX_S";
    public const string FX_H = "FX_H";
    public const string Wall = "Wall";
    public const string AirWall = "AirWall";
    public const string Ground = "Ground";
    public const string SceneWall = "SceneWall";
}
