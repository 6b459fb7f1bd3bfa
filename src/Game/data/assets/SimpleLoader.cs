namespace GameLoad;

/// <summary>Downloads one address at a time, with up to three attempts before a failure is reported.</summary>
public sealed class SimpleLoader : Component
{
    public const int MAX_TRY_TIMES = 3;

    private string _path = "";
    private Action<UrlRequest>? _loadComplete;
    private Action<UrlRequest, object?>? _loadError;
    private Action<float>? _completeProgress;
    private Action<long>? _downedByteProgress;
    private object? _errorParam;
    private long? _announcedBytes;
    private string? _intoFile;
    private UrlRequest? _currentWWW;
    private int _tryTimes;

    public bool isLoading { get; private set; }

    /// <summary>0 to 1.</summary>
    public float process => _currentWWW?.Progress ?? 0;

    public long downedBytes => _currentWWW?.ReceivedBytes ?? 0;

    /// <summary>Sets the next address, whose download starts in the next frame. A running download is stopped.</summary>
    /// <param name="complateCall">Must read the data before it returns; so must `errorCall`.</param>
    /// <param name="announcedBytes">The expected size; a longer answer fails as soon as it exceeds this size.</param>
    /// <param name="intoFile">The path of a file, for data that may be too large for the memory.</param>
    public void Load(string path, Action<UrlRequest>? complateCall, Action<UrlRequest, object?>? errorCall = null,
        object? errorParam = null, Action<float>? completeProgress = null, Action<long>? downedByteProgress = null,
        long? announcedBytes = null, string? intoFile = null)
    {
        if (isLoading)
        {
            StopRoutines();
            Destory();
            isLoading = false;
        }
        (_path, _tryTimes) = (path, 0);
        (_loadComplete, _loadError, _errorParam) = (complateCall, errorCall, errorParam);
        (_completeProgress, _downedByteProgress) = (completeProgress, downedByteProgress);
        (_announcedBytes, _intoFile) = (announcedBytes, intoFile);
    }

    public void Destory()
    {
        _currentWWW?.Dispose();
        _currentWWW = null;
    }

    protected override void OnStep()
    {
        if (isLoading)
        {
            _completeProgress?.Invoke(process);
            _downedByteProgress?.Invoke(downedBytes);
        }
        else if (_path.Length > 0)
        {
            StartRoutine(Fetch(_path));
        }
    }

    protected override void OnDestroy() => Destory();

    private IEnumerator<Wait> Fetch(string path)
    {
        EngineLog.Info("SimpleLoader:" + path);
        isLoading = true;
        _tryTimes++;
        Destory();
        var request = _currentWWW = _intoFile is not null ? new UrlRequest(path, _intoFile)
            : _announcedBytes is { } size ? new UrlRequest(path, sizeLimit: size) : new UrlRequest(path);
        yield return Wait.Until(request);
        isLoading = false;
        if (request.Error is { } error)
        {
            EngineLog.Error($"下载资源出错：{path}\t第{_tryTimes}次\nError:{error}");
            if (_tryTimes < MAX_TRY_TIMES) yield break;
        }
        // Cleared first, since the callback may set the next address.
        _path = "";
        try
        {
            if (request.Error is null) _loadComplete?.Invoke(request);
            else _loadError?.Invoke(request, _errorParam);
        }
        finally
        {
            Destory();
        }
    }
}
