using System.Text;
using GameUpdate;

/// <summary>
/// Downloads a debug patch for the tester's next start: the list of its files, and the patch of the main code library. The client
/// never loads downloaded code.
/// </summary>
public sealed class DebugPatchTool : SingletonComponent<DebugPatchTool>
{
    public const string DebugVersionName = "debugVersion.txt";

    private const long LargestLibrary = 256 << 20;

    private static readonly ToolStyle TextStyle = new() { FontSize = 28, FillsWidth = true };
    private static readonly ToolStyle ButtonStyle = new() { Width = 200, Height = 100 };

    private GameVersion? _remoteDebugVersion;
    private string _remoteMainDllName = "";
    private State _curState;

    public enum State
    {
        None = 0,
        Choose = 1,
        Downloading = 2,
        DownloadFinish = 3,
        Error = 4,
    }

    /// <summary>Whether this machine can reach the folder of debug patches.</summary>
    public bool IsDebugEnviroment { get; private set; }

    internal State CurState => _curState;

    /// <summary>The folder with the patches. Its address contains a password.</summary>
    internal string PatchUrl { get; set; } = UploadHelper.DEBUG_REMOTE_URL;

    private static string LocalDebugVersionUrl => ResURL.upgradeResUrl + DebugVersionName;

    public void ForceUpdateDebugPatch()
    {
        if (!IsDebugEnviroment) return;
        _curState = State.Downloading;
        StartRoutine(DownloadPatch());
    }

    /// <summary>Null if no debug patch was downloaded yet.</summary>
    public GameVersion? GetLocalDebugVersion() =>
        FileTools.IsExistFile(LocalDebugVersionUrl) ? GameVersion.Create(FileTools.ReadText(LocalDebugVersionUrl)) : null;

    public bool IsMatchRemoteVersion() => false;

    public void CheckUpdateDebugRes() { }

    /// <summary>Saves a file; false if it can't be written, which the player is told.</summary>
    public bool OnSave(string path, byte[] data)
    {
        Log(path);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            SafeFile.Write(path, data);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Exception(exception);
            _curState = State.Error;
            CoreDispatcher.DispatchToLua(CoreEvent.LUA_SHOW_QUICK_TIPS, "异常：内存不足或没有打开读写权限");
            return false;
        }
    }

    protected override void OnStart() => StartRoutine(ReadRemoteVersion());

    protected override void OnToolGui()
    {
        switch (_curState)
        {
            case State.Downloading:
                ToolGui.Space(30);
                ToolGui.Label("下载Debug补丁中，请不要关闭游戏！！！！", TextStyle);
                break;
            case State.DownloadFinish:
                ToolGui.Space(30);
                ToolGui.Label("下载Debug补丁完成！！！！", TextStyle);
                if (ToolGui.Button("点击重启", ButtonStyle)) LuaExtendLib.RestartApp();
                if (ToolGui.Button("稍后重启", ButtonStyle)) _curState = State.None;
                break;
        }
    }

    /// <summary>
    /// The library's file name. Each row holds a key, a file name and a size, separated by tabs; empty if no row is the
    /// library's.
    /// </summary>
    private static string FindMainDllName(string fileList)
    {
        foreach (var line in fileList.Split('\n'))
            if (line.Split('\t') is [var key, var name, ..] && key.Contains(URLXXXX.MAIN_DLL_NAME)) return name.TrimEnd('\r');
        return "";
    }

    private static void Log(string text) => GameLogManager.Instance.Log(GameLogDefine.Default, text);

    private IEnumerator<Wait> ReadRemoteVersion()
    {
        using var request = new UrlRequest(PatchUrl + ResURL.VERSION_FILE_NAME);
        yield return Wait.Until(request);
        if (request.Error is not null || !GameVersion.TryCreate(request.Text, out var version)) yield break;
        _remoteDebugVersion = version;
        IsDebugEnviroment = true;
        Log("remoteDebugVersion:" + version);
    }

    private IEnumerator<Wait> DownloadPatch()
    {
        using var list = new UrlRequest(PatchUrl + ResURL.MD5_FILE_NAME);
        yield return Wait.Until(list);
        if (list.Error is { } listError)
        {
            Fail(ResURL.MD5_FILE_NAME, listError);
            yield break;
        }
        if (!OnSave(ResURL.upgradeMD5FileUrl, Encoding.UTF8.GetBytes(list.Text))) yield break;
        _remoteMainDllName = FindMainDllName(list.Text);
        if (_remoteMainDllName.Length > 0)
        {
            // The name was downloaded, so it must not lead out of the folder.
            if (SafeFile.ResolveInside(ResURL.upgradeBundleUrl, _remoteMainDllName) is not { } path)
            {
                Fail(_remoteMainDllName, "The name leads out of the patch folder.");
                yield break;
            }
            Log(_remoteMainDllName);
            using var library = new UrlRequest(PatchUrl + _remoteMainDllName, sizeLimit: LargestLibrary);
            yield return Wait.Until(library);
            if (library.Error is { } libraryError)
            {
                Fail(_remoteMainDllName, libraryError);
                yield break;
            }
            if (!OnSave(path, library.Bytes)) yield break;
        }
        FinishDownload();
    }

    private void FinishDownload()
    {
        var version = Encoding.ASCII.GetBytes(_remoteDebugVersion!.ToString());
        if (!FileTools.IsExistFile(ResURL.upgradeVersionFileUrl) && !OnSave(ResURL.upgradeVersionFileUrl, version)) return;
        if (OnSave(LocalDebugVersionUrl, version)) _curState = State.DownloadFinish;
    }

    private void Fail(string file, string why)
    {
        GameLogManager.Instance.LogError(GameLogDefine.Default, $"{file}: {why}");
        _curState = State.Error;
    }
}
