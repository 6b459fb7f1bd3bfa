/// <summary>Keeps its object during scene changes. Scripts add it by name.</summary>
public sealed class DontDestoryOnLoad : Component
{
    protected override void OnCreate() => Object.SurvivesSceneChange = true;
}
