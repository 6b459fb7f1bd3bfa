namespace GameUpdate;

/// <summary>
/// Updates the client to the patch server's version: compares file lists, downloads new files to the upgrade folder, checks
/// again, and starts the game when nothing is left to download. Each step starts with the answer of the previous one.
/// </summary>
public sealed partial class UpdateControl : Component
{
    private const string OpeningMovie = "CG01.mp4";
    private const string PackageMarkKey = "_version_hash";
    private const string InstalledPackageKey = "DEL_DOWNED_APK_KEY";

    private SimpleLoader loader = null!;
    private GameVersion localVersion = null!;
    private GameVersion? localCacheVersion;
    private GameVersion remoteVersion = null!;

    /// <summary>Whether this run has downloaded anything; only then are old files deleted.</summary>
    private bool isDoneUpdate;

    public Action<string>? SetTip { get; set; }

    /// <summary>0 to 1.</summary>
    public Action<float>? SetProgress { get; set; }

    /// <summary>The number of bytes to download.</summary>
    public Action<long>? SetUpdateSize { get; set; }

    public Action<UpdateWorkState, UpdateWorkExceptionState>? SetUpdateWorkState { get; set; }

    public Action? FinishAnalyzeLocalRes { get; set; }

    /// <summary>Called when the panel's splash has ended.</summary>
    public void OnFinishSplash()
    {
        EngineLog.Info("播放：" + OpeningMovie);
        MovieScreen.Play(Path.Combine(AppFolders.Package, OpeningMovie), Color.White,
            GameDefine.IsUpdateOn ? () => StartRoutine(CheckWhenFolderIsFree()) : StartByLoadDllFromAb);
    }

    public void StartGame() => StartByLoadDllFromAb();

    protected override void OnStart()
    {
        DeleteInstalledPackage();
        if (Device.Network == NetworkKind.None)
        {
            EngineLog.Error("无法检测到网络连接，请检查网络设置");
            return;
        }
        loader = Object.Add<SimpleLoader>();
        localVersion = VersionManager.localVersion;
        Fetch(ResURL.localMD5FileUrl, UpdateWorkExceptionState.LoadLocalMd5File, "无法加载资源列表，请重新启动游戏", request =>
        {
            ResURL.ReadFileList(request.Text, ResURL.localMd5Dic);
            FinishAnalyzeLocalRes?.Invoke();
        });
    }

    protected override void OnDestroy() => UpgradeFolder.EndUpdate();

    /// <summary>Waits while another client updates the folder; that update serves this client, too.</summary>
    private IEnumerator<Wait> CheckWhenFolderIsFree()
    {
        if (!UpgradeFolder.TryBeginUpdate())
        {
            Show(UpdateWorkState.Check);
            SetTip?.Invoke("另一个客户端正在更新，请稍候");
            do yield return Wait.RealSeconds(0.5f);
            while (!UpgradeFolder.TryBeginUpdate());
        }
        CheckUpdate();
    }

    private void CheckUpdate()
    {
        Show(UpdateWorkState.Check);
        SetTip?.Invoke("向酒店老板询问有没有新到的酒水");
        EngineLog.Info("out version path====>" + ResURL.upgradeVersionFileUrl);
        localCacheVersion = UpgradeFolder.ReadVersion();
        if (localCacheVersion is not null) EngineLog.Info("localCacheVersion:" + localCacheVersion);
        if (!ForgetOldPackage()) return;
        // The time in the address prevents answers from a cache.
        Fetch($"{ResURL.remoteVersionFileUrl}?time={TimeUtil.GetTimeStamp()}", UpdateWorkExceptionState.LoadRemoteVersion,
            "无法获取最新版本，请检查网络设置", TakeRemoteVersion);
    }

    /// <summary>Deletes files that were downloaded for another installation package; false if that fails.</summary>
    private bool ForgetOldPackage()
    {
        var package = GameDefine.VersionHash;
        // The folder's own entry counts first, since this client's preferences may be older than another client's update.
        if (package.Length == 0 || (UpgradeFolder.ReadPackage() ?? CookieUtil.GetStringCookie(PackageMarkKey)) == package)
            return true;
        if (!Guard(UpdateWorkExceptionState.SaveFile1, DamagedFiles, () => UpgradeFolder.BeginFor(package))) return false;
        localCacheVersion = null;
        CookieUtil.SetStringCookie(PackageMarkKey, package);
        EngineLog.Info("First startup after new apk install");
        return true;
    }

    private void TakeRemoteVersion(UrlRequest request)
    {
        if (!GameVersion.TryCreate(request.Text, out remoteVersion))
        {
            EngineLog.Error("The patch server's answer is not a version.");
            Fail(UpdateWorkExceptionState.LoadRemoteVersion, "无法获取最新版本，请检查网络设置");
            return;
        }
        VersionManager.remoteVersion = remoteVersion;
        EngineLog.Info("remoteVersion:" + remoteVersion);
        CheckVersion();
    }

    private void CheckVersion()
    {
        if (localCacheVersion is not null)
        {
            SetTip?.Invoke("检查酒店老板有没有在酒中兑水");
            // Without its file list, a version says nothing about the files.
            if (!UpgradeFolder.ReadList()) localCacheVersion = null;
        }
        VersionManager.curVersion = localCacheVersion ?? localVersion;
        var isNeedUpdateApk = VersionManager.IsNeedUpdateApk(localVersion, remoteVersion);
        var isNeedUpdateRes = VersionManager.IsNeedUpdateRes(VersionManager.curVersion, remoteVersion)
            || !UpgradeFolder.IsWhole();
        EngineLog.Info("curVersion:" + VersionManager.curVersion);
        EngineLog.Info("isNeedUpdateApk:" + isNeedUpdateApk);
        EngineLog.Info("isNeedUpdateRes:" + isNeedUpdateRes);
        if (isNeedUpdateApk)
        {
            EngineLog.Error("注意：版本号检测到需要整包更新！然而sdk未做整包更新");
            isDoneUpdate = true;
            Show(UpdateWorkState.UpdateApkReady);
        }
        else if (isNeedUpdateRes)
        {
            isDoneUpdate = true;
            AnalyzeDownloadRes();
        }
        else if (!isDoneUpdate || Guard(UpdateWorkExceptionState.SaveFile1, DamagedFiles, UpgradeFolder.RemoveStaleFiles))
        {
            ProcessEncryptFile(() =>
            {
                UpgradeFolder.EndUpdate(isUsed: true);
                StartByLoadDllFromAb();
            });
        }
    }

    private void StartByLoadDllFromAb() => Object.GetOrAdd<DllLoader>();

    private void Fetch(string url, UpdateWorkExceptionState failure, string tip, Action<UrlRequest> take,
        Action<float>? progress = null, long? announcedBytes = null) =>
        loader.Load(url, take, (_, _) => Fail(failure, tip), completeProgress: progress, announcedBytes: announcedBytes);

    private void Show(UpdateWorkState state) => SetUpdateWorkState?.Invoke(state, UpdateWorkExceptionState.None);

    private void Fail(UpdateWorkExceptionState failure, string tip)
    {
        SetUpdateWorkState?.Invoke(UpdateWorkState.Exception, failure);
        SetTip?.Invoke($"<color=#ff0000>{tip}</color>");
    }
}
