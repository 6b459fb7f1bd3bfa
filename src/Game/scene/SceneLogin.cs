namespace MORV.SceneExt;

/// <summary>Where the player logs in and chooses a role; the scripts' panels do the rest.</summary>
public sealed class SceneLogin : SceneBase
{
    public override void OnInitialize(LoadingData loadingData)
    {
        base.OnInitialize(loadingData);
        ViewTree.ShowView(ModulePanelID.LOGIN_PANEL);
    }
}
