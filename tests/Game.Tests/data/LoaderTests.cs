/*
 * Runs SimpleLoader and HttpRequestLoader against a loopback server and checks retries, callbacks
 * and resumed downloads. Load and Fetch start a loader whose callbacks write to answers, and
 * StepUntil runs frames until an outcome is there. The requests recorded by the server then show
 * what was really asked for. LeavePart prepares a download cut off after four bytes, which a later
 * Fetch can continue. Files land in the persistent folder that PackageFolder sets up for each
 * test.
 */
using System.Text;

namespace Game.Tests;

public sealed class LoaderTests : GameTest
{
    /// <summary>
    /// Ten and twelve bytes with no character in common, so a file mixed from both versions, or one
    /// of the wrong length, cannot pass for either.
    /// </summary>
    private const string Old = "0123456789", Newer = "abcdefghijkl";

    private readonly PackageFolder folders = new();
    private readonly FileServer server = new();
    private readonly List<string> answers = [];

    /// <summary>
    /// The folder is deleted last, after the server that feeds the downloads into it has stopped.
    /// </summary>
    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
        folders.Dispose();
    }

    [Theory]
    [InlineData(1, "got 0123456789")]
    [InlineData(3, "failed tip")]
    public void An_address_is_tried_three_times(int refusals, string answer)
    {
        server.Content = Encoding.UTF8.GetBytes(Old);
        server.Refusals = refusals;
        var loader = new SceneObject("loader").Add<SimpleLoader>();
        Load(loader, "a.txt");
        StepUntil(() => answers.Count > 0);
        // A few more frames would reveal a second answer or a further try.
        StepFrames(5);
        Assert.Equal([answer], answers);
        Assert.False(loader.isLoading);
        // Each refusal logs one error, numbered from 1. The comparison also fails if there are
        // more or fewer errors than refusals.
        Assert.Equal(Enumerable.Range(1, refusals), LoggedErrors.Select((line, i) =>
        {
            Assert.StartsWith($"下载资源出错：{server.Root}a.txt\t第{i + 1}次\nError:", line);
            return i + 1;
        }));
    }

    [Fact]
    public void The_next_load_may_begin_in_a_callback_or_replace_the_running_one()
    {
        server.Content = Encoding.UTF8.GetBytes(Old);
        server.StallsAfter = 4;
        var loader = new SceneObject("loader").Add<SimpleLoader>();
        var (progress, bytes) = (0f, 0L);
        loader.Load(server.Root + "stalled", _ => answers.Add("stalled"),
            completeProgress: p => progress = p, downedByteProgress: b => bytes = b);
        // Four of ten bytes have arrived, and the request now hangs until it is replaced.
        StepUntil(() => progress == 0.4f);
        Assert.Equal(4, bytes);

        server.StallsAfter = int.MaxValue;
        // The name contains "%20" literally. A loader that decoded the address would look for a
        // different file.
        var file = Path.Combine(AppFolders.Persistent, "100%20 local");
        File.WriteAllText(file, "local");
        // Replaces the stalled request, whose callback must never run. The next load begins inside
        // this callback, while the loader is still reporting the first.
        loader.Load(server.Root + "first", request =>
        {
            answers.Add(request.Text);
            Load(loader, "file://" + file);
        });
        StepUntil(() => answers.Count == 2);
        Assert.Equal([Old, "got local"], answers);
        Assert.Equal(["/stalled", "/first"], server.Asked);
    }

    /// <summary>
    /// The part left behind has tag "1" or none and the date of day 0. With the same version only
    /// the rest is fetched; another tag or date brings the whole new file. The last case has the
    /// same file name under another path, so no range is requested.
    /// </summary>
    [Theory]
    [InlineData("a/x.bin", "1", 0, "bytes=4-", Old)]
    [InlineData("a/x.bin", null, 0, "bytes=4-", Old)]
    [InlineData("a/x.bin", "2", 0, "bytes=4-", Newer)]
    [InlineData("a/x.bin", null, 1, "bytes=4-", Newer)]
    [InlineData("b/x.bin", "1", 0, "", Old)]
    public void An_interrupted_download_goes_on_only_with_the_same_version_of_the_file(
        string path, string? tag, int daysLater, string range, string content)
    {
        server.Date = DateTimeOffset.UnixEpoch;
        LeavePart("a/x.bin", tag is null ? null : "1");
        (server.Content, server.Tag, server.Date) =
            (Encoding.UTF8.GetBytes(content), tag, DateTimeOffset.UnixEpoch.AddDays(daysLater));
        var loader = Fetch(path);
        Assert.Equal(["done " + path], answers);
        Assert.Equal(content, File.ReadAllText(loader.LocalFilePath));
        // The first request is the one LeavePart made.
        Assert.Equal(["/a/x.bin", $"/{path} {range}".Trim()], server.Asked);
        Assert.Equal(1, loader.Progress);
    }

    /// <summary>
    /// The server sends the rest whatever version the client has. The part must be dropped if the
    /// tag changed, if three or four bytes leave nothing from offset 4 on, or if the total is
    /// twelve instead of ten. Each case costs one error and a third request for the whole file.
    /// </summary>
    [Theory]
    [InlineData("1", "2", Newer)]
    [InlineData(null, null, "abc")]
    [InlineData(null, null, "abcd")]
    [InlineData(null, null, Newer)]
    public void A_download_starts_over_if_the_rest_does_not_fit_the_first_part(string? tag, string? newTag, string content)
    {
        server.IgnoresVersions = true;
        LeavePart("x.bin", tag);
        (server.Content, server.Tag) = (Encoding.UTF8.GetBytes(content), newTag);
        var loader = Fetch("x.bin");
        Assert.Equal(content, File.ReadAllText(loader.LocalFilePath));
        Assert.Equal(["/x.bin", "/x.bin bytes=4-", "/x.bin"], server.Asked);
        Assert.Single(LoggedErrors);
    }

    [Fact]
    public void A_complete_file_is_not_downloaded_again()
    {
        (server.Content, server.Tag) = (Encoding.UTF8.GetBytes(Old), "1");
        var loader = Fetch("name.bin?v=3");
        Assert.Equal(Path.Combine(AppFolders.Persistent, "name.bin"), loader.LocalFilePath);
        Assert.Equal("name", HttpRequestLoader.GetUrlFileName(loader.CurrentUrl));
        // The first file is asked for from byte 10, its very end. That there is nothing left
        // counts as complete, not as an error, and the second file follows.
        Fetch("name.bin?v=3", "next.bin");
        Assert.Equal(["/name.bin", "/name.bin bytes=10-", "/next.bin"], server.Asked);
        Assert.Equal(Old, File.ReadAllText(loader.LocalFilePath));
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void A_download_fails_after_ten_tries()
    {
        server.Refusals = int.MaxValue;
        Fetch("a", "b");
        Assert.Equal(["failed"], answers);
        // When the tries for "a" are used up the whole request fails, so "b" is never asked for.
        Assert.Equal(Enumerable.Repeat("/a", HttpRequestLoader.TRY_AGAIN_COUNT), server.Asked);
        Assert.Equal(HttpRequestLoader.TRY_AGAIN_COUNT, LoggedErrors.Count());
    }

    [Fact]
    public void Without_a_file_the_bytes_stay_in_memory()
    {
        server.Content = Encoding.UTF8.GetBytes(Old);
        var loader = new SceneObject("loader").Add<HttpRequestLoader>();
        loader.Request(server.Root + "x.bin", _ => answers.Add("done"), null, null, 10, supportBKT: false);
        StepUntil(() => answers.Count == 1);
        Assert.Equal(server.Content, loader.FileData);
        // The loader still names a local path, but nothing is written there.
        Assert.False(File.Exists(loader.LocalFilePath));
    }

    private void Load(SimpleLoader loader, string address) =>
        loader.Load(address.Contains("://") ? address : server.Root + address, request => answers.Add("got " + request.Text),
            (request, tip) => answers.Add($"failed {tip}"), "tip");

    /// <summary>Interrupts a download after four bytes.</summary>
    private void LeavePart(string path, string? tag)
    {
        (server.Content, server.Tag, server.StallsAfter) = (Encoding.UTF8.GetBytes(Old), tag, 4);
        var loader = new SceneObject("loader").Add<HttpRequestLoader>();
        loader.Request(server.Root + path, null, null, null, 10, supportBKT: true);
        // Waits until the four bytes are on disk, not merely sent, since the next loader resumes
        // from the length of the file.
        StepUntil(() => File.Exists(loader.LocalFilePath) && new FileInfo(loader.LocalFilePath).Length == 4);
        loader.Object.Destroy();
        server.StallsAfter = int.MaxValue;
        // The destroyed loader may let go of the file a little later. Going on before that could
        // make the next download fail to open it.
        StepUntil(() => IsFree(loader.LocalFilePath));
    }

    /// <summary>
    /// Opening without sharing fails as long as another handle is open. A missing file also throws
    /// an IOException and counts as not free.
    /// </summary>
    private static bool IsFree(string file)
    {
        try
        {
            using var stream = new FileStream(file, FileMode.Open, FileAccess.Write, FileShare.None);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    private HttpRequestLoader Fetch(params string[] paths)
    {
        // A test may fetch twice; an old answer would end the wait below at once.
        answers.Clear();
        var loader = new SceneObject("loader").Add<HttpRequestLoader>();
        loader.Request(Array.ConvertAll(paths, path => server.Root + path),
            urls => answers.Add("done " + string.Join(' ', urls.Select(url => url[server.Root.Length..]))),
            progress => Assert.InRange(progress, 0, 1), () => answers.Add("failed"), 10, supportBKT: true);
        StepUntil(() => answers.Count > 0);
        return loader;
    }
}
