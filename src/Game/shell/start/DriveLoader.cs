/// <summary>
/// The loader of the process's first scene: it imports the configuration and starts the scripts before the scene loads. The
/// progress is simulated until everything has loaded.
/// </summary>
public sealed class DriveLoader : BaseLoader
{
    private const string Tip = "正在登入游戏";
    private const string MaskTip = "正在登入游戏，此过程不消耗流量";

    /// <summary>Seconds for the whole simulated progress, which stops at `maxFakeProgress`.</summary>
    private const float loadingFakeTime = 5;
    private const float maxFakeProgress = 0.9f;

    private ConfigImporter? importer;
    private bool isLuaLoaded;
    private float loadingProgress;

    public float GetConfigProgress() => importer?.Progress ?? 0;

    public float GetLuaProgress() => isLuaLoaded ? 1 : 0;

    protected override float TotalProgress()
    {
        if (PreloadProgress() == 1) loadingProgress = 1;
        else if (loadingProgress < maxFakeProgress) loadingProgress += Clock.FrameTime / loadingFakeTime;
        UpdateTipsEvent(GameDefine.IsMask ? MaskTip : Tip);
        return loadingProgress;
    }

    protected override void OnStartLoaderByType()
    {
        loadingProgress = 0;
        // Configuration and scripts load only once, even if the first request was given up.
        if (isLuaLoaded) CompleteCustomLoad();
        else if (importer is not null) importer.Enabled = true;
        else Import();
    }

    protected override void OnCloseLoaderByType()
    {
        if (importer is not null) importer.Enabled = false;
    }

    private void Import()
    {
        ShaderManager.GetInstance();
        ServerListManager.Instance.InitServerlistLoader(Object);
        ConfigManager.isResourcesLoad = ConfigImporter.isResourcesLoad = false;
        ConfigImporter.platform = "Android";
        importer = Object.Add<ConfigImporter>();
        importer.GetAbFullPath = ResURL.GetABFullPath;
        importer.SetCompleteHandler(StartScripts);
    }

    private void StartScripts()
    {
        LuaScrManager.Instance.LoadLuaFinishCallBack = () =>
        {
            isLuaLoaded = true;
            CompleteCustomLoad();
        };
        try
        {
            LuaScrManager.Instance.Init();
        }
        catch
        {
            UpdateWorkPanel2.OpenForDamage();
            throw;
        }
        DriveWithLua.GetInstance()?.EnableLog(GameDefine.IsOpenLog);
    }
}
