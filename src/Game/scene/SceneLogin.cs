namespace MORV.SceneExt;

/// <summary>The scene of the login and the choice of a role; panels of the scripts do the rest.</summary>
public sealed class SceneLogin : SceneBase
{
    public override void OnInitialize(LoadingData loadingData)
    {
        base.OnInitialize(loadingData);
        ViewTree.ShowView(ModulePanelID.LOGIN_PANEL);
    }
}
