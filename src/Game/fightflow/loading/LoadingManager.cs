/// <summary>Starts changes of scene. There are three ways to load, each with its own panel.</summary>
public sealed class LoadingManager : Singleton<LoadingManager>
{
    public const string LoadingPanelPath = PanelFolder + "LoadingPanel";
    public const string FightLoadingPanelPath = PanelFolder + "FightLoadingPanel";
    public const string PVPLoadingPanelPath = PanelFolder + "UIPVPLoading";

    /// <summary>The picture of the loading panel if no other fits.</summary>
    public const string LoadingBgPath = "UI/Textures/Loading/pic_loading_1";

    private const string PanelFolder = "Prefab/UI/ModulePanel/";

    /// <summary>Time for the last cards to fill up before their panel closes.</summary>
    private const float SecondsAfterGo = 0.4f;

    private static readonly bool resets = GameReset.Join(static () => InErrorMonitor = false);

    private LoadingControl? _loadingControl;
    private LoadingPanel? _loadingPanel;
    private FightLoadingPanel? _fightLoadingPanel;

    /// <summary>Created anew for every fight.</summary>
    private PVPLoadingPanel? _pvpLoadingPanel;

    /// <summary>Set when one of the loading monitors has reported a fault; from then on all monitors are silent.</summary>
    public static bool InErrorMonitor { get; internal set; }

    private LoadingControl Control =>
        _loadingControl.IfExists() ?? (_loadingControl = new SceneObject("LoadingControl").Add<LoadingControl>());

    /// <summary>Loads another engine scene.</summary>
    public void StartLoading(LoadingData loadingData)
    {
        // The scripts show a loading panel of their own for these fights.
        if (loadingData.fightType != FightType.CROSS_FIGHT_SINGLE)
        {
            _loadingPanel = _loadingPanel.IfExists() ?? Copy(LoadingPanelPath)?.Add<LoadingPanel>();
            Try(() => _loadingPanel?.Open(loadingData));
        }
        Control.StartLoad(loadingData);
    }

    /// <summary>Changes the scene within the engine scene, where nothing has to be loaded first.</summary>
    public void StartFightLoading(LoadingData loadingData)
    {
        // Without its template the panel shows less, but it still enters the new scene.
        _fightLoadingPanel = _fightLoadingPanel.IfExists() ?? (Copy(FightLoadingPanelPath)
            ?? UtilsForUI.AddPanel(ViewTree.LoadingMaskCanvas, new SceneObject("FightLoadingPanel"))).Add<FightLoadingPanel>();
        _fightLoadingPanel.StartLoad(loadingData);
    }

    /// <summary>Loads a fight and shows its two sides to each other.</summary>
    public void StartPVPLoading(LoadingData loadingData)
    {
        _pvpLoadingPanel = Copy(PVPLoadingPanelPath)?.Add<PVPLoadingPanel>();
        Try(() => _pvpLoadingPanel?.StartLoad(loadingData));
        Control.StartLoad(loadingData);
    }

    /// <summary>Marks a player as loaded on the player's card.</summary>
    public void FinishPVPLoadingPanel(long roleId) => _pvpLoadingPanel.IfExists()?.Finish(roleId);

    public void HidePVPLoadingPanel(bool immediately)
    {
        if (_pvpLoadingPanel.IfExists() is not { } panel) return;
        if (immediately) Remove();
        else panel.StartRoutine(RemoveLater());

        // By real time, since the scripts may have stopped the clock.
        IEnumerator<Wait> RemoveLater()
        {
            for (var left = SecondsAfterGo; left > 0; left -= Clock.UnscaledFrameTime) yield return Wait.NextFrame;
            Remove();
        }

        void Remove()
        {
            panel.Object.Destroy();
            ResourceManager.Instance.UnloadAsset(AssetType.UIPrefab, PVPLoadingPanelPath);
        }
    }

    /// <summary>Gives up the current load.</summary>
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

    /// <summary>
    /// Logs an error, such as a missing picture in a panel, and goes on: the change must be completed, since the old scene is
    /// gone.
    /// </summary>
    internal static void Try(Action step)
    {
        try
        {
            step();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
        }
    }

    /// <summary>Null if the template is missing: the change goes on without the panel, and the log names the template.</summary>
    private static SceneObject? Copy(string panelPath)
    {
        var resources = ResourceManager.Instance;
        try
        {
            // Templates load before the call returns.
            resources.LoadAsset(AssetType.UIPrefab, panelPath, null);
        }
        catch (ArgumentException)
        {
            return null;
        }
        return UtilsForUI.AddPanel(ViewTree.LoadingMaskCanvas,
            resources.GetLoadedAsset<Template>(AssetType.UIPrefab, panelPath)?.Copy());
    }
}
