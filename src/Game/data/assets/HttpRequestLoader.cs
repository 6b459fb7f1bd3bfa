namespace GameLoad;

/// <summary>
/// Downloads a list of addresses one after another, into files in the persistent folder or into memory. An interrupted download
/// is repeated up to ten times and continues where it stopped.
/// </summary>
public sealed class HttpRequestLoader : Component
{
    public const int TRY_AGAIN_COUNT = 10;

    private string[] m_urlStrs = [];
    private Action<string[]>? m_completeCall;
    private Action<float>? m_perCompleteCall;
    private Action? m_errorCall;
    private int m_timeOut;
    private bool m_supportBKT;
    private UrlRequest? m_httpRequest;
    private int m_fileCount;
    private int m_tryCount;
    private bool hadPart;
    private bool isPending;

    public static string TEMP_DOWNLOAD_PATH => AppFolders.Persistent + "/";

    public bool IsLoading { get; private set; }

    public string CurrentUrl { get; private set; } = "";

    /// <summary>The file for the present address, if downloads are written to files.</summary>
    public string LocalFilePath => TEMP_DOWNLOAD_PATH + GetSegment(CurrentUrl);

    /// <summary>The data of the last address, if downloads are kept in memory.</summary>
    public byte[] FileData => m_httpRequest?.Bytes ?? [];

    /// <summary>The progress of all addresses together, 0 to 1.</summary>
    public float Progress =>
        m_urlStrs.Length == 0 ? 0 : (m_fileCount + (IsLoading ? m_httpRequest!.Progress : 0)) / m_urlStrs.Length;

    /// <summary>The last part of an address without its extension.</summary>
    public static string GetUrlFileName(string url)
    {
        var name = GetSegment(url);
        return name.LastIndexOf('.') is >= 0 and var dot ? name[..dot] : name;
    }

    public void Request(string url, Action<string[]>? completeCall, Action<float>? perCompleteCall,
        Action? errorCall, int timeOut, bool supportBKT) =>
        Request([url], completeCall, perCompleteCall, errorCall, timeOut, supportBKT);

    /// <summary>Stops the present download and starts this one in the next frame.</summary>
    /// <param name="timeOut">Seconds without data after which an attempt fails.</param>
    /// <param name="supportBKT">Whether to write to files, with which later attempts and runs continue.</param>
    public void Request(IReadOnlyList<string> urls, Action<string[]>? completeCall, Action<float>? perCompleteCall,
        Action? errorCall, int timeOut, bool supportBKT)
    {
        m_httpRequest?.Dispose();
        IsLoading = false;
        m_urlStrs = [.. urls];
        (m_completeCall, m_perCompleteCall, m_errorCall) = (completeCall, perCompleteCall, errorCall);
        (m_timeOut, m_supportBKT) = (timeOut, supportBKT);
        (m_fileCount, m_tryCount) = (0, 0);
        isPending = m_urlStrs.Length > 0;
        if (!isPending) EngineLog.Info("没有可下载的资源");
    }

    protected override void OnStep()
    {
        // The previous request was stopped, but may use its file a little longer.
        if (m_httpRequest is { IsDone: false })
        {
            if (IsLoading) m_perCompleteCall?.Invoke(Progress);
            return;
        }
        if (IsLoading) TakeResult(m_httpRequest!);
        if (!isPending) return;
        if (m_fileCount < m_urlStrs.Length)
        {
            RequestNext();
            return;
        }
        isPending = false;
        m_completeCall?.Invoke(m_urlStrs);
    }

    protected override void OnDestroy() => m_httpRequest?.Dispose();

    private static string GetSegment(string url)
    {
        var path = url.Split('?')[0].Replace('\\', '/');
        return path[(path.LastIndexOf('/') + 1)..];
    }

    private void RequestNext()
    {
        CurrentUrl = m_urlStrs[m_fileCount];
        if (m_tryCount++ > 0) EngineLog.Info($"RequestTryAgain count={m_tryCount} url={CurrentUrl}");
        hadPart = m_supportBKT && File.Exists(LocalFilePath);
        m_httpRequest = m_supportBKT
            ? new UrlRequest(CurrentUrl, LocalFilePath, m_timeOut)
            : new UrlRequest(CurrentUrl, silenceLimit: m_timeOut);
        IsLoading = true;
    }

    private void TakeResult(UrlRequest request)
    {
        IsLoading = false;
        if (hadPart && request.KeptBytes == 0 && request.ReceivedBytes > 0) EngineLog.Info("不支持断点续传，返回完整文件流");
        if (request.Failure is not { } failure)
        {
            EngineLog.Info("break down load complete");
            m_fileCount++;
            m_tryCount = 0;
            return;
        }
        EngineLog.Error(failure switch
        {
            HttpIOException { HttpRequestError: HttpRequestError.ResponseEnded } => "未知原因，下载中断" + CurrentUrl,
            _ when request.ReceivedBytes > 0 => "下载文件读取错误：" + failure,
            _ => "httpRequestLoader load error:" + failure,
        });
        if (m_tryCount < TRY_AGAIN_COUNT) return;
        isPending = false;
        m_errorCall?.Invoke();
    }
}
