namespace MORV.SceneExt;

/// <summary>Stands in for the server of a fight without one.</summary>
public interface IFakeFight
{
    void OnInitialize(LoadingData loadingData);

    void OnUpdate(float deltaTime);

    void OnDestory();
}
