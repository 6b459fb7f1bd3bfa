/// <summary>The three roads that a change of scene can take, each with its own picture for the player.</summary>
public sealed class LoadingManager : Singleton<LoadingManager>
{
    public const string LoadingPanelPath = PanelFolder + "LoadingPanel";
    public const string FightLoadingPanelPath = PanelFolder + "FightLoadingPanel";
    public const string PVPLoadingPanelPath = PanelFolder + "UIPVPLoading";

    /// <summary>The picture that shows when no other is chosen.</summary>
    public const string LoadingBgPath = "UI/Textures/Loading/pic_loading_1";

    private const string PanelFolder = "Prefab/UI/ModulePanel/";

    /// <summary>The last cards fill up before their panel goes.</summary>
    private const float SecondsAfterGo = 0.4f;

    private static readonly bool resets = GameReset.Join(static () => InErrorMonitor = false);

    private LoadingControl? _loadingControl;
    private LoadingPanel? _loadingPanel;
    private FightLoadingPanel? _fightLoadingPanel;

    /// <summary>Made anew for every fight.</summary>
    private PVPLoadingPanel? _pvpLoadingPanel;

    /// <summary>A watch over the loads has told a fault, and all of them are silent from then on.</summary>
    public static bool InErrorMonitor { get; internal set; }

    private LoadingControl Control =>
        _loadingControl.IfExists() ?? (_loadingControl = new SceneObject("LoadingControl").Add<LoadingControl>());

    /// <summary>Into another engine scene.</summary>
    public void StartLoading(LoadingData loadingData)
    {
        // The scripts show the way into these fights themselves.
        if (loadingData.fightType != FightType.CROSS_FIGHT_SINGLE)
        {
            _loadingPanel = _loadingPanel.IfExists() ?? Copy(LoadingPanelPath)?.Add<LoadingPanel>();
            _loadingPanel?.Open(loadingData);
        }
        Control.StartLoad(loadingData);
    }

    /// <summary>Within the engine scene, where nothing has to be loaded first.</summary>
    public void StartFightLoading(LoadingData loadingData)
    {
        // Without its template the panel shows less, but it still leads into the new scene.
        _fightLoadingPanel = _fightLoadingPanel.IfExists() ?? (Copy(FightLoadingPanelPath)
            ?? UtilsForUI.AddPanel(ViewTree.LoadingMaskCanvas, new SceneObject("FightLoadingPanel"))).Add<FightLoadingPanel>();
        _fightLoadingPanel.StartLoad(loadingData);
    }

    /// <summary>Into a fight whose two sides are shown to each other.</summary>
    public void StartPVPLoading(LoadingData loadingData)
    {
        _pvpLoadingPanel = Copy(PVPLoadingPanelPath)?.Add<PVPLoadingPanel>();
        _pvpLoadingPanel?.StartLoad(loadingData);
        Control.StartLoad(loadingData);
    }

    /// <summary>Shows on a player's card that the player has loaded.</summary>
    public void FinishPVPLoadingPanel(long roleId) => _pvpLoadingPanel.IfExists()?.Finish(roleId);

    public void HidePVPLoadingPanel(bool immediately)
    {
        if (_pvpLoadingPanel.IfExists() is not { } panel) return;
        if (immediately) Remove();
        else panel.CallAfter(SecondsAfterGo, Remove);

        void Remove()
        {
            panel.Object.Destroy();
            ResourceManager.Instance.UnloadAsset(AssetType.UIPrefab, PVPLoadingPanelPath);
        }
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
        _fightLoadingPanel.IfExists()?.Destory();
        HidePVPLoadingPanel(true);
    }

    /// <summary>Null without a template: the change goes on, and the log names what is missing.</summary>
    private static SceneObject? Copy(string panelPath)
    {
        var resources = ResourceManager.Instance;
        try
        {
            // Templates load inside the call.
            resources.LoadAsset(AssetType.UIPrefab, panelPath, null);
        }
        catch (ArgumentException)
        {
            return null;
        }
        return UtilsForUI.AddPanel(ViewTree.LoadingMaskCanvas, resources.GetLoadedAsset<Template>(AssetType.UIPrefab, panelPath)?.Copy());
    }
}
