/*
 * Tests the recorder that writes engine log lines to outlog.txt, and ErrorReport, which passes
 * errors to a reporter delegate. Each test gets a temporary folder, set as AppFolders.Persistent
 * before LogControl.Init and removed in Dispose. The recorder tests step frames between logging
 * and reading the file.
 */
namespace Game.Tests.Foundation;

public sealed class LogRecorderTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    /// <summary>
    /// Field initializers run before the constructor body, so this still holds the path from before
    /// the change.
    /// </summary>
    private readonly string usual = AppFolders.Persistent;

    public LogRecorderTests()
    {
        AppFolders.Persistent = folder;
        LogControl.Init(new SceneObject("driver"));
    }

    private string OutLog => Path.Combine(folder, "outlog.txt");

    public override void Dispose()
    {
        base.Dispose();
        // The shared path is put back first, so it no longer names the folder when that is
        // deleted.
        AppFolders.Persistent = usual;
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Level 0 keeps errors but not exceptions, level 1 leaves out just warnings, and from 2 on all
    /// four kinds are kept, even for a number as high as 5.
    /// </summary>
    [Theory]
    [InlineData(0, "error")]
    [InlineData(1, "info error exception")]
    [InlineData(2, "info warning error exception")]
    [InlineData(5, "info warning error exception")]
    public void The_level_decides_what_is_kept(int level, string kept)
    {
        File.WriteAllText(OutLog, "of the last run");
        LogControl.OpenRecordLog(true);
        LogControl.SetRecordLvl((RecordLogLvl)level);
        EngineLog.Info("<info>");
        EngineLog.Warning("<warning>");
        EngineLog.Error("<error>");
        EngineLog.Exception(new InvalidOperationException("<exception>"));
        StepFrames(2);

        // ReadAllText drops the byte order mark, so it has to be checked in the raw bytes.
        Assert.Equal([0xEF, 0xBB, 0xBF], File.ReadAllBytes(OutLog)[..3]);
        var text = File.ReadAllText(OutLog);
        Assert.Equal(kept.Split(' '),
            new[] { "info", "warning", "error", "exception" }.Where(kind => text.Contains($"<{kind}>")));
        // No message contains the name of this method, so finding it proves that a stack trace was
        // written too.
        Assert.Contains(nameof(The_level_decides_what_is_kept), text);
        Assert.DoesNotContain("of the last run", text);
    }

    [Fact]
    public void Switched_off_the_recorder_writes_nothing_and_keeps_the_file()
    {
        LogControl.SetRecordLvl(RecordLogLvl.Error);
        LogControl.OpenRecordLog(true);
        EngineLog.Info("first");
        StepFrames(2);
        LogControl.OpenRecordLog(false);
        EngineLog.Info("unheard");
        StepFrames(1);
        LogControl.OpenRecordLog(true);
        EngineLog.Info("second");
        StepFrames(1);
        var text = File.ReadAllText(OutLog);
        // Opening again within a run continues the file, so "first" is still there; `(?s)` lets
        // the dot match line breaks.
        Assert.Matches("(?s)first.*second", text);
        Assert.DoesNotContain("unheard", text);
    }

    [Fact]
    public void A_file_that_cannot_be_written_is_reported_once_and_its_lines_are_dropped()
    {
        LogControl.OpenRecordLog(true);
        // A folder at the path of the file makes writing fail.
        Directory.CreateDirectory(OutLog);
        EngineLog.Info("lost");
        StepFrames(100);
        Assert.Single(LoggedErrors);

        Directory.Delete(OutLog);
        EngineLog.Info("kept");
        StepFrames(1);
        var text = File.ReadAllText(OutLog);
        // Lines from the failed time are not kept for later, so the file starts with the first
        // line after the obstacle is gone.
        Assert.StartsWith("kept", text);
        Assert.DoesNotContain("lost", text);
    }

    [Fact]
    public void Reports_go_to_the_crash_service()
    {
        var sent = new List<(string Name, string Message, string? Stack)>();
        ErrorReport.Reporter = (name, message, stack) => sent.Add((name, message, stack));
        ErrorReport.ReportError("quiet", true);
        Assert.Equal(("ReportError", "quiet", null), Assert.Single(sent));
        Assert.Empty(Logged);

        ErrorReport.EnableLog = ErrorReport.KeepLastError = true;
        // The text goes through formatting, so the doubled braces come out as single ones.
        ErrorReport.ReportErrorF("{0} {{x}}", true, "loud");
        // The trace starts with the reporting method itself, and its caller follows on a later
        // line.
        Assert.StartsWith("ErrorReport:ReportErrorF(String, Boolean, Object[])", sent[1].Stack);
        Assert.Contains($"\nGame.Tests.Foundation.LogRecorderTests:{nameof(Reports_go_to_the_crash_service)}() (at ",
            sent[1].Stack);
        Assert.Contains("ErrorReport::loud {x}\n", Assert.Single(LoggedErrors));

        ErrorReport.SaveLastErrorToFile(append: false);
        // The file holds a line with the time and then the bare message, without the prefix seen
        // in the log.
        Assert.Matches(@"^\d\d-\d\d \d\d:\d\d:\d\d\nloud \{x\}$", File.ReadAllText(Path.Combine(folder, "ErrorReport.txt")));
    }
}
