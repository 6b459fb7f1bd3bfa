namespace MORV.SceneExt;

/// <summary>For fights that wait for nobody.</summary>
public sealed class EmptyFakeFight : IFakeFight
{
    public void OnInitialize(LoadingData loadingData) { }

    public void OnUpdate(float deltaTime) { }

    public void OnDestory() { }
}
