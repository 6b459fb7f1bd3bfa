/// <summary>Uploads files for the developers, and knows the addresses of the debug patches.</summary>
public sealed class UploadHelper
{
    /// <summary>Contains a name and a password, so it must not be logged.</summary>
    public static readonly string DEBUG_REMOTE_URL = FolderUrl(ServiceSettings.Current);
    public static readonly string DEBUG_REMOTE_HTTP_URL = ServiceSettings.Current.UploadServer + "/recfile";
    /// <summary>
    /// This field and the next must stay below DEBUG_REMOTE_URL: static fields are initialised in
    /// textual order, and above it they would be built from null. They contain the same name and
    /// password, so the same rule about logging holds.
    /// </summary>
    public static readonly string DEBUG_REMOTE_VERSION_URL = DEBUG_REMOTE_URL + ResURL.VERSION_FILE_NAME;
    public static readonly string DEBUG_REMOTE_FILELIST_URL = DEBUG_REMOTE_URL + ResURL.MD5_FILE_NAME;

    /// <summary>
    /// One client serves all uploads, so that its connections can be reused.
    /// </summary>
    private static readonly HttpClient Http = new(new HttpClientHandler { Proxy = new SystemProxy() });

    public static bool UploadAsyn(string sourceFile, string targetPath, string repo) =>
        new UploadHelper().UploadFileAsyn(sourceFile, targetPath, repo);

    /// <summary>True once the file is sent; whether it has arrived is logged later.</summary>
    public bool UploadFileAsyn(string sourceFile, string targetPath, string repo) =>
        Upload(DEBUG_REMOTE_HTTP_URL, sourceFile, targetPath, repo);

    /// <summary>
    /// Blocks the calling thread until the body is written or the request has ended. An error up to
    /// that point, such as an unreadable file, is logged and gives false.
    /// </summary>
    internal static bool Upload(string address, string sourceFile, string targetPath, string repo)
    {
        try
        {
            var body = new UploadBody(sourceFile, targetPath, repo);
            var request = new HttpRequestMessage(HttpMethod.Post, address) { Content = body };
            request.Headers.TryAddWithoutValidation(
                "Accept", "text/html,application/xhtml+xml,application/xml;q=0.9,image/webp,*/*;q=0.8");
            request.Headers.TryAddWithoutValidation("User-Agent",
                "Mozilla/5.0 (Windows NT 6.1; WOW64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/31.0.1650.57 Safari/537.36");
            request.Headers.Connection.Add("keep-alive");
            var answer = Http.SendAsync(request);
            // WaitAny returns the index of a completed task. With 0 the body is out and the answer
            // may still be pending. With 1 the request has ended, perhaps because no connection
            // was made, and GetResult throws its error into the catch below. Waiting for Written
            // alone could block forever, since a failed connection never completes it.
            if (Task.WaitAny(body.Written, answer) == 1) answer.GetAwaiter().GetResult();
            // Not awaited, so the server's verdict can come after true was returned. LogAnswer
            // catches its own exceptions, so none gets lost with the dropped task.
            _ = LogAnswer(answer);
            return true;
        }
        catch (Exception exception)
        {
            LogError(exception);
            return false;
        }
    }

    private static async Task LogAnswer(Task<HttpResponseMessage> answer)
    {
        try
        {
            using var response = await answer;
            // A status outside 200 to 299 throws and is logged below; with a good status, only the
            // exact text "ok" counts as success.
            var text = await response.EnsureSuccessStatusCode().Content.ReadAsStringAsync();
            if (text == "ok") GameLogManager.Instance.Log(GameLogDefine.Default, "upload Success!");
            else GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "upload failed! {0}", text);
        }
        catch (Exception exception)
        {
            LogError(exception);
        }
    }

    private static string FolderUrl(ServiceSettings services)
    {
        // Escaping keeps characters such as @ and : from being read as the address's own
        // separators: a@b becomes a%40b.
        var (user, password) = (Uri.EscapeDataString(services.DebugPatchUser), Uri.EscapeDataString(services.DebugPatchPassword));
        return $"ftp://{user}:{password}@{services.DebugPatchHost}/LogCache/Debug/";
    }

    private static void LogError(Exception exception) =>
        GameLogManager.Instance.LogError(GameLogDefine.Default, $"upload failed! {exception.Message}");
}
