/// <summary>Keeps its object through scene changes. The scripts add it by name.</summary>
public sealed class DontDestoryOnLoad : Component
{
    protected override void OnCreate() => Object.SurvivesSceneChange = true;
}
