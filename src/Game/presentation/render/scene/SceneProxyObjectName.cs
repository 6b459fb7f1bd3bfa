/// <summary>
/// The objects that a scene names. Those on "_S" are left out where the player wants it plain, those on "_H" show at the highest level
/// only.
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
