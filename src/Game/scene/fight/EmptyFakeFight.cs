namespace MORV.SceneExt;

/// <summary>For fights that don't wait for other players: does nothing.</summary>
public sealed class EmptyFakeFight : IFakeFight
{
    public void OnInitialize(LoadingData loadingData) { }

    public void OnUpdate(float deltaTime) { }

    public void OnDestory() { }
}
