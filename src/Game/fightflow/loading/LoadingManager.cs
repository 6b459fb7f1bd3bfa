using com.game.uiBase;
using Engine;
using GameBase.SingletonExt;
using GameLoad;

/// <summary>The three roads that a change of scene can take, each with its own picture for the player.</summary>
public sealed class LoadingManager : Singleton<LoadingManager>
{
    public const string LoadingPanelPath = "Prefab/UI/ModulePanel/LoadingPanel";

    /// <summary>The picture that shows when no other is chosen.</summary>
    public const string LoadingBgPath = "UI/Textures/Loading/pic_loading_1";

    private LoadingControl? _loadingControl;
    private LoadingPanel? _loadingPanel;

    private LoadingControl Control =>
        _loadingControl.IfExists() ?? (_loadingControl = new SceneObject("LoadingControl").Add<LoadingControl>());

    /// <summary>Into another engine scene.</summary>
    public void StartLoading(LoadingData loadingData)
    {
        // The scripts show the way into these fights themselves.
        if (loadingData.fightType != FightType.CROSS_FIGHT_SINGLE) ShowLoadingPanel(loadingData);
        Control.StartLoad(loadingData);
    }

    /// <summary>Within the engine scene, where nothing has to be loaded first.</summary>
    public void StartFightLoading(LoadingData loadingData)
    {
        // Gap: the last picture of the old scene covers the change and fades out over the new one, while what that needs is loaded;
        // then the server hears that a fight it runs has loaded.
        Control.EnterWithoutLoading(loadingData);
    }

    /// <summary>Into a fight whose two sides are shown to each other.</summary>
    public void StartPVPLoading(LoadingData loadingData)
    {
        // Gap: a panel with the cards of all fighters covers the load, until the fight goes.
        Control.StartLoad(loadingData);
    }

    /// <summary>Shows on a player's card that he has loaded.</summary>
    public void FinishPVPLoadingPanel(long roleId)
    {
        // Gap: the cards.
    }

    public void HidePVPLoadingPanel(bool atOnce)
    {
        // Gap: the panel of the cards leaves a moment after the fight has begun.
    }

    /// <summary>Gives up the load under way.</summary>
    public void StopLoad()
    {
        _loadingControl.IfExists()?.StopLoad();
        HideAllLoadingPanel();
    }

    public void HideAllLoadingPanel()
    {
        _loadingPanel.IfExists()?.Object.Active = false;
        // Gap: the panels of the two other roads end here too.
    }

    private void ShowLoadingPanel(LoadingData request)
    {
        if (_loadingPanel.Exists())
        {
            _loadingPanel.Open(request);
            return;
        }
        var resources = ResourceManager.Instance;
        resources.LoadAsset<Template>(AssetType.UIPrefab, resources.GetAssetName(AssetType.UIPrefab, LoadingPanelPath), template =>
        {
            if (UtilsForUI.AddPanel(ViewTree.LoadingMaskCanvas, template?.Copy()) is not { } copy) return;
            _loadingPanel = copy.Add<LoadingPanel>();
            _loadingPanel.Open(request);
        });
    }
}
