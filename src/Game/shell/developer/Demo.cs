namespace MORV;

/// <summary>Keeps its object through scene changes.</summary>
public sealed class Demo : Component
{
    protected override void OnCreate() => Object.SurvivesSceneChange = true;
}
