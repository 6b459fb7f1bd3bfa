using Engine;

/// <summary>Keeps its object through scene changes. Scripts add it by its name.</summary>
[ForScripts]
public sealed class DontDestoryOnLoad : Component
{
    protected override void OnCreate() => Object.SurvivesSceneChange = true;
}
