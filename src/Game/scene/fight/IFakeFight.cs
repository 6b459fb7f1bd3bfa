namespace MORV.SceneExt;

/// <summary>Plays the server of a fight that has none.</summary>
public interface IFakeFight
{
    void OnInitialize(LoadingData loadingData);

    void OnUpdate(float deltaTime);

    void OnDestory();
}
