/*
 * Answers the connection layer's questions from the client's static and singleton state, and
 * carries out its requests for dialogs, scene changes and closing. Nothing is cached here: the
 * account, the flags and the device data are read anew on each call, so a login, a logout or an
 * overridden flag shows at the next call. The dialog methods return an action with which the
 * caller can take the dialog away itself.
 */
using GameUpdate;

/// <summary>What the connection layer needs from the running client.</summary>
public sealed class ShellConnectionHost : ConnectionHost
{
    private const string ProtocolMarkFile = "proto_md5.lua";
    private const string ProtocolMarkScript = "network/protobuffer/proto_md5";

    /// <summary>
    /// Absent texts become empty. After a logout uid is null, so it arrives here as an empty text
    /// together with a false login mark.
    /// </summary>
    public override ChannelAccount Account
    {
        get
        {
            var sdk = SDK.Instance;
            return new ChannelAccount(SDK.loginPlatform, SDK.isLogin, sdk.uid ?? "", sdk.channel ?? "", sdk.channelUid ?? "",
                sdk.accessToken ?? "", sdk.productId ?? "", sdk.agentId);
        }
    }

    public override ServerListFlags ServerList => new(
        GameDefine.ServerListUrl, GameDefine.ServerListParam, GameDefine.Identification, GameDefine.PostManualSelectServerUrl);

    /// <summary>
    /// Null while updates are off, so there is no address to ask for a newer version; an
    /// IsOpenUpdate of 1, for example, gives null.
    /// </summary>
    public override string? VersionAddress => GameDefine.IsUpdateOn ? ResURL.remoteVersionFileUrl : null;

    /// <summary>
    /// An unreadable record counts as not outdated, because the comparison stops at TryCreate. The
    /// package is compared by localVersion, the resources by curVersion; either one being behind is
    /// enough.
    /// </summary>
    public override bool IsOutdated(string versionRecord) => GameVersion.TryCreate(versionRecord, out var newest)
        && (VersionManager.IsNeedUpdateApk(VersionManager.localVersion, newest)
            || VersionManager.IsNeedUpdateRes(VersionManager.curVersion, newest));

    public override p_machine_info DescribeDevice() => new()
    {
        source = MachineInfo.Source,
        affiliate = MachineInfo.Affiliate,
        creative = MachineInfo.Creative,
        phone_type = MachineInfo.PhoneType,
        phone_version = MachineInfo.PhoneVersion,
        ratio = MachineInfo.Ratio,
        service = MachineInfo.Service,
        udid = MachineInfo.Udid,
        mac_addr = MachineInfo.MacAddr,
        client_version = MachineInfo.ClientVersion,
        sdk_version = MachineInfo.SdkVersion,
        cpu = MachineInfo.Cpu,
        total_mem = MachineInfo.TotalMem,
        free_mem = MachineInfo.FreeMem,
        mem_enough = MachineInfo.MemEnough,
        storage_total = MachineInfo.StorageTotal,
        storage_total_free = MachineInfo.StorageTotalFree,
        sd_storage_total = MachineInfo.SdStorageTotal,
        sd_storage_total_free = MachineInfo.SdStorageTotalFree,
        base_band = MachineInfo.BaseBand,
        push_device_token = NativeFunctionTool.Instance.GetPushDeviceToken(),
        graphics_device_name = MachineInfo.GraphicsDeviceName,
    };

    /// <summary>
    /// The file is cached before the script with the mark runs. The mark must be the script's first
    /// result and a text; without a main state, without results or with another type the answer is
    /// empty.
    /// </summary>
    public override string ReadScriptProtocolMark()
    {
        var scripts = LuaScrManager.Instance;
        scripts.CacheFile(ProtocolMarkFile);
        return scripts.GetMainState()?.Run(ProtocolMarkScript) is [string mark, ..] ? mark : "";
    }

    public override Action ShowAlert(string message, Action<object?> onOk, string okText) =>
        Alert.ShowSysAlertSingle(message, new(onOk), okText).DestroySelf;

    /// <summary>
    /// With aboveAll the dialog gets the system alert canvas as its parent; otherwise null leaves
    /// the parent to Alert.
    /// </summary>
    public override Action ShowChoice(
        string message, Action<object?> onOk, Action<object?> onCancel, string okText, string cancelText, bool aboveAll) =>
        Alert.Show(message, new(onOk), new(onCancel), okStr: okText, cancelStr: cancelText,
            parentGO: aboveAll ? ViewTree.SysAlertCanvas : null).DestroySelf;

    public override void ForgetRole() => Global.Instance.ResetData();

    /// <summary>
    /// The panel is opened directly only if the login scene is current and no scene is loading;
    /// every other case goes through a change to the login scene.
    /// </summary>
    public override void ShowLogin()
    {
        var scenes = ScenesManager.Instance;
        // The scene after the login may already be loading.
        if (scenes is { IsLoading: false, currSceneType: SceneType.Login }) ViewTree.ShowView(ModulePanelID.LOGIN_PANEL);
        else scenes.SwapScene(SceneId.Login);
    }

    public override void ConfirmExit() => LuaExtendLib.ExitApp();

    public override void Quit() => GameWindow.AskToClose();
}
