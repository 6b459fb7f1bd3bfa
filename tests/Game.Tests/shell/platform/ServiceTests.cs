/*
 * Checks how tracking records, log uploads and error reports leave the client or are kept in a
 * file. A local server plays the receiver: Content is its answer, Refusals the number of requests
 * it turns down first, and Received holds the requests, each beginning with its content type.
 * Answers arrive while the game runs, so the tests step frames until the expected state shows.
 */
using System.Text;

namespace Game.Tests.Shell;

/// <summary>What the client sends to its developers.</summary>
public sealed class ServiceTests : GameTest
{
    private readonly PackageFolder folders = new();
    private readonly FileServer server = new();

    public ServiceTests() => GameLogManager.Instance.IsEnableLog = true;

    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
        folders.Dispose();
    }

    [Fact]
    public void Records_are_posted_one_after_the_other()
    {
        server.Content = "1"u8.ToArray();
        server.Refusals = 1;
        var tracking = new SceneObject("Tracking").Add<TrackingServer>();
        tracking.Address = server.Root + "TrackingServer/api";
        tracking.TryPost("a=1");
        tracking.TryPost("b=青");
        tracking.TryPost("c=3");
        StepFrames(1);
        // Needs a moment with exactly one request; if the three waiting records were posted
        // together, the count could jump past it.
        StepUntil(() => server.Received.Length == 1);
        // The refused record is not posted again: three requests bring three errors, the first
        // with status 503, the last with the answer "1".
        StepUntil(() => server.Received.Length == 3 && LoggedErrors.Count() == 3);
        Assert.Equal(["a=1", "b=青", "c=3"],
            server.Received.Select(static r => r["application/x-www-form-urlencoded\n".Length..]));
        Assert.Contains("503", LoggedErrors.First());
        Assert.Equal("TrackingServer Response Error:1", LoggedErrors.Last());

        server.Content = "0"u8.ToArray();
        tracking.TryPost("d=4");
        StepUntil(() => server.Received.Length == 4);
        // Gives a late error the time to show up; the answer "0" must add none to the three.
        StepFrames(5);
        Assert.Equal(3, LoggedErrors.Count());
    }

    [Theory]
    [InlineData("ok", 0, "upload Success!")]
    [InlineData("full", 0, "upload failed! full")]
    [InlineData("ok", 1, "upload failed! ")]
    public void An_upload_says_whether_it_has_arrived(string answer, int refusals, string line)
    {
        server.Content = Encoding.UTF8.GetBytes(answer);
        server.Refusals = refusals;
        var file = Path.Combine(AppFolders.Persistent, "outlog.txt");
        File.WriteAllText(file, "line 1\nline 2");
        // True is expected in the failing rows too: it says that the upload was sent, and the
        // outcome follows in the log.
        Assert.True(UploadHelper.Upload(server.Root + "recfile", file, "logs/a", "game"));
        StepUntil(() => Logged.Any(entry => entry.Text.Contains(line)));
        // The client picks the boundary, so it is read from the request before the whole body is
        // compared byte for byte.
        var boundary = server.Received[0].Split('\n')[0].Split("boundary=")[1];
        Assert.Matches("^----[0-9a-f]+$", boundary);
        Assert.Equal(
            $"multipart/form-data; boundary={boundary}\n--{boundary}\r\n"
            + "Content-Disposition: form-data; name=\"uploadfile\"; filename=\"outlog.txt\"\r\n"
            + $"Content-Type: application/octet-stream\r\n\r\nline 1\nline 2\r\n--{boundary}\r\n"
            + $"Content-Disposition: form-data; name=\"path\"\r\n\r\nlogs/a\r\n--{boundary}\r\n"
            + $"Content-Disposition: form-data; name=\"repo\"\r\n\r\ngame\r\n--{boundary}--\r\n", server.Received[0]);
    }

    [Fact]
    public void An_upload_that_cannot_be_sent_fails()
    {
        Assert.False(UploadHelper.Upload(server.Root, Path.Combine(AppFolders.Persistent, "missing.txt"), "", ""));
        var file = Path.Combine(AppFolders.Persistent, "there.txt");
        File.WriteAllText(file, "");
        // Here the file exists but nothing answers at the address, so sending fails instead of
        // reading.
        Assert.False(UploadHelper.Upload("http://127.0.0.1:1/", file, "", ""));
        Assert.Equal(2, LoggedErrors.Count());
    }

    [Fact]
    public void Errors_are_kept_for_the_developers()
    {
        Directory.CreateDirectory(ResURL.upgradeResUrl);
        File.WriteAllText(ResURL.upgradeVersionFileUrl, "1.2.3.4");
        CrashReportInit.OnInit();
        CrashReport.SceneTag = "town";
        EngineLog.Warning("a warning");
        EngineLog.Error("an error");
        EngineLog.Error("an error");
        EngineLog.Error("[2026/1/2 3:04:05] again");
        EngineLog.Error("[2026/1/2 3:04:06] again");
        ErrorReport.ReportError("a load that hangs", hasStack: true);
        var kept = File.ReadAllText(Path.Combine(AppFolders.Persistent, "crashes.txt"));
        Assert.Matches($"^[^\n]+ 1.2.3.4 {Device.Id} town\nLog: an error\n[^§]*\nReportError: a load that hangs\n[^§]*$", kept);
        // Splitting into two pieces means one occurrence: a repeated error is written once, even
        // if the two differ in their leading time stamp.
        Assert.Equal((2, 2), (kept.Split("an error").Length, kept.Split("again").Length));
        Assert.DoesNotContain("a warning", kept);
    }
}
