/*
 * Fetches the text of the server list and hands it to FinishLoadServerList. StartDownLoad starts
 * the DownLoad routine on the first address; OnStep watches the time limits and starts a further
 * try when ReportError has asked for one through _isTry. After the last failed try a built-in list
 * is passed on, but only if ServerListManager holds none yet. _canLoad is false from the start
 * until AllowNext, which keeps two downloads from overlapping.
 */
using System.Security.Cryptography;
using System.Text;
using GameBase.LogExt;

/// <summary>Downloads the server list: three attempts, each with a time limit, then the built-in list.</summary>
public sealed class ServerListLoader : Component
{
    public const int MaxLoadTimes = 3;

    private const float LongestTry = 30;
    private const float LongestStart = 10;
    private const float StartedProgress = 0.1f;

    /// <summary>A text that every list contains; anything else isn't a list.</summary>
    private const string ListMark = "zone_list";

    private UrlRequest? _serverListRequest;
    private string[] _serverListArr = [];
    private string _serverListUrl = "";
    private int _switchIndex;
    private float _passTime;
    private int _loadTimes = 1;
    private bool _isTry;
    private bool _canLoad = true;

    public enum LoadState
    {
        None = 0,
        DownLoading = 1,
        Finish = 2,
        Error = 3,
    }

    /// <summary>Gets the list's text. If it throws, the list is rejected.</summary>
    public Action<string>? FinishLoadServerList { get; set; }

    public LoadState State { get; private set; }

    /// <summary>Whether the server has not answered a request yet.</summary>
    internal bool IsAwaitingAnswer => _serverListRequest is { IsDone: false };

    /// <summary>Does nothing while a download is running.</summary>
    public void StartDownLoad()
    {
        if (_canLoad) DownLoadFrom(0);
    }

    /// <summary>The address of the request: a server script gets a signed query.</summary>
    internal static string WrapFullUrl(string url)
    {
        if (!url.EndsWith(".php", StringComparison.Ordinal)) return url;
        var (channelAccount, flags) = (ConnectionHost.Current.Account, ConnectionHost.Current.ServerList);
        var account = channelAccount.IsUsed ? channelAccount.Uid : ServerListManager.Instance.account ?? "";
        // A set Channel wins; otherwise Identification "a" with channel "b" gives "a_b", and
        // without either flag the channel's own name is used.
        var channel = flags.Channel.Length > 0 ? flags.Channel
            : flags.Identification.Length > 0 ? $"{flags.Identification}_{channelAccount.Channel}"
            : channelAccount.Channel;
        var time = TimeUtil.GetTimeStamp();
        // The signature covers the raw values, joined without separators, while the query holds
        // them escaped; both must use the same account, channel and time.
        var signed = Encoding.UTF8.GetBytes($"{account}{channel}{time}{ConnectionSettings.Current.SigningKey}");
        var sign = Convert.ToHexStringLower(MD5.HashData(signed));
        return $"{url}?account={Uri.EscapeDataString(account)}&channel={Uri.EscapeDataString(channel)}&time={time}&sign={sign}";
    }

    protected override void OnCreate() => _serverListArr = ConnectionHost.Current.ServerList.Addresses.Split(';');

    protected override void OnStep()
    {
        if (_isTry)
        {
            _isTry = false;
            _passTime = 0;
            _loadTimes++;
            StartRoutine(DownLoad());
        }
        // The second that DownLoad waits before its request is not counted, since there is no
        // request yet.
        if (!IsAwaitingAnswer) return;
        // With 5% progress the try ends at 10 seconds; with 40% it may run until 30.
        var isLate = _passTime >= LongestTry || (_passTime >= LongestStart && _serverListRequest!.Progress <= StartedProgress);
        if (isLate)
        {
            DropRequest();
            ReportError("获取服务器列表超时！");
            return;
        }
        _passTime += Clock.FrameTime;
    }

    protected override void OnDestroy() => _serverListRequest?.Dispose();

    private void DownLoadFrom(int index)
    {
        State = LoadState.DownLoading;
        _canLoad = false;
        _switchIndex = index;
        _serverListUrl = _serverListArr[index];
        StartRoutine(DownLoad());
    }

    private IEnumerator<Wait> DownLoad()
    {
        var url = WrapFullUrl(_serverListUrl);
        Log.InfoVO($"服务器列表IP:{url}");
        Log.InfoVO($"尝试下载服务器列表：第{_loadTimes}次");
        yield return Wait.Seconds(1);
        var request = _serverListRequest = new UrlRequest(url);
        yield return Wait.Until(request);
        // An error page can arrive without a request error, so the text is checked too. Error is
        // then null, and ReportError gets an empty text, which it doesn't log.
        if (request.Error is null && request.Text.Contains(ListMark, StringComparison.Ordinal))
        {
            PassOn(request.Text);
            DropRequest();
            AllowNext();
            yield break;
        }
        Log.InfoVO($"下载服务器列表出错！error={request.Error}, text={request.Text}");
        DropRequest();
        ReportError(request.Error ?? "");
    }

    private void PassOn(string text)
    {
        Log.InfoVO($"服务器列表获取成功！text={text}");
        State = LoadState.Finish;
        try
        {
            FinishLoadServerList?.Invoke(text);
        }
        catch (Exception exception)
        {
            Log.Error($"服务器列表解析出错！{exception.Message}");
            DropRequest();
            State = LoadState.Error;
            // The next download must be allowed before the choice is shown, because SwitchDownload
            // does nothing while _canLoad is false.
            AllowNext();
            if (HasNoList())
            {
                ConnectionHost.Current.ShowChoice(
                    "无法获得服务器列表，请检查网络设置！", SwitchDownload, ExitApp, "重新获取", "退出游戏", aboveAll: false);
            }
            // This skips the remaining steps of DownLoad, which is why the request was dropped and
            // the counters reset above.
            throw;
        }
    }

    private void ReportError(string error)
    {
        if (error.Length > 0) Log.Error(error);
        State = LoadState.Error;
        // _loadTimes is 1 in the first try and raised by OnStep, so failures at 1 and 2 lead to
        // another try and one at 3 ends the download.
        if (_loadTimes < MaxLoadTimes)
        {
            _isTry = true;
            return;
        }
        AllowNext();
        if (!HasNoList()) return;
        Log.InfoVO("API失败，使用备用服务器列表");
        State = LoadState.Finish;
        FinishLoadServerList?.Invoke(BuiltInList(ConnectionSettings.Current.FallbackHost));
    }

    private void SwitchDownload(object? _)
    {
        // Further tries stay on one address; only this moves on, and it wraps: with three
        // addresses, index 2 leads to 0.
        if (_canLoad) DownLoadFrom((_switchIndex + 1) % _serverListArr.Length);
    }

    private static void ExitApp(object? _) => ConnectionHost.Current.ConfirmExit();

    private void DropRequest()
    {
        // Stops a routine that still waits for this request, which could otherwise go on after a
        // timeout and report a second result. When DownLoad itself gets here, its current step
        // still runs to its end.
        StopRoutines();
        _passTime = 0;
        _serverListRequest?.Dispose();
        _serverListRequest = null;
    }

    private void AllowNext()
    {
        _passTime = 0;
        _loadTimes = 1;
        _isTry = false;
        _canLoad = true;
    }

    private static bool HasNoList() => string.IsNullOrEmpty(ServerListManager.Instance.serverListStr);

    private static string BuiltInList(string host)
    {
        // For i = 1 this gives server 8 on port 8016, for i = 3 server 10 on port 8018.
        var servers = Enumerable.Range(1, 3).Select(i => $$"""
            {"zone_id":"1","server_id":"{{i + 7}}","recommend":"1","ip_addr":"{{host}}","game_port":"{{i + 8015}}","server_name":"测试服{{i}}"}
            """);
        return $$"""{"zone_list":{"1":"1"},"server_list":[{{string.Join(",", servers)}}]}""";
    }
}
