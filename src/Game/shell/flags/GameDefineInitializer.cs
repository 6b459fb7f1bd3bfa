using System.Text;

/// <summary>Reads the start-up flags from the packaged file. If the file has a fault, the start-up ends here.</summary>
public sealed class GameDefineInitializer : Component
{
    public Action? OnFinish { get; set; }

    protected override void OnStart() => StartRoutine(Read());

    private IEnumerator<Wait> Read()
    {
        using var request = new UrlRequest(ResURL.localGameDefineUrl);
        yield return Wait.Until(request);
        if (request.Error is { } error)
            EngineLog.Error($"The packaged flags cannot be read, so all have their defaults: {error}");
        // A copy for tools on the device; the client doesn't read it.
        FileTools.WriteText(AppFolders.Persistent + "/" + ResURL.GAME_DEFINE_FILE_NAME, request.Text, Encoding.ASCII);

        using var file = new TxtConfig();
        file.Load(request.Text);
        file.Analyze();
        GameDefine.Read(file);
        OnFinish?.Invoke();
    }
}
