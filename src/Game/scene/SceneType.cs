namespace MORV.SceneExt;

/// <summary>The numbers are used in the "Scene" table.</summary>
[ForScripts]
public enum SceneType
{
    None = -2,
    Loading = -1,
    Login = 0,
    City = 1,
    Fight = 2,
}
