using GameUpdate;

/// <summary>
/// Lets the patch server override the start-up flags of the installed version. The start-up continues whatever the server
/// answers.
/// </summary>
public sealed class CheckDefineInitializer : Component
{
    private const string VersionKey = "version";

    /// <summary>In seconds; the screen is black while the start-up waits.</summary>
    private const float LongestWait = 5;

    public Action? OnFinish { get; set; }

    protected override void OnCreate() => StartRoutine(Read());

    private static void Apply(string text)
    {
        try
        {
            using var file = new TxtConfig();
            file.Load(text);
            file.Analyze();
            if (file.GetString(VersionKey, "") == VersionManager.localVersion.ToString()) GameDefine.Override(file);
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentException)
        {
            EngineLog.Error($"The patch server's flags are faulty and change nothing: {exception.Message}");
        }
    }

    private IEnumerator<Wait> Read()
    {
        // The time in the address prevents answers from a cache.
        using var request = new UrlRequest($"{ResURL.remoteCheckFileUrl}?time={TimeUtil.GetTimeStamp()}", timeLimit: LongestWait);
        yield return Wait.Until(request);
        if (request.Error is null) Apply(request.Text);
        OnFinish?.Invoke();
    }
}
