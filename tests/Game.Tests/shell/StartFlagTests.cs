/*
 * Checks how the game's flags are read from the packaged text file and then overridden by a file
 * from the update server. Both initialisers are components that report success through `OnFinish`,
 * so the tests add one, step until it has finished and compare the static fields of `GameDefine`.
 * A faulty packaged file holds up the start, while a faulty or missing server file leaves the
 * flags as they were.
 */
using System.Text;
using GameUpdate;

namespace Game.Tests.Shell;

public sealed class StartFlagTests : GameTest
{
    private readonly PackageFolder folders = new();
    private readonly FileServer server = new();
    private bool isFinished;

    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
        folders.Dispose();
    }

    [Fact]
    public void The_packaged_file_sets_every_flag_and_leaves_a_copy()
    {
        (GameDefine.IsMask, GameDefine.RecordLogLvl, GameDefine.SdkType) = (true, 2, "old");
        // The rows cover a comment, blank lines, both kinds of line ending, rows without an equals
        // sign and an unknown flag. Only the first equals sign separates name and value, so the
        // address keeps its query, and spaces inside a value are dropped.
        Start("# flags\r\n\r\nIsOpenUpdate = 2\nIsSdk false\nIsOpenLog=0\nVersionHash\nSdkType =\n"
            + "ServerListUrl = http://host/list?a=1&b=2\nNoFlag = 1\nProductName = 青 = 石\n");
        Assert.True(isFinished);
        Assert.Equal((2, true, false), (GameDefine.IsOpenUpdate, GameDefine.IsSdk, GameDefine.IsOpenLog));
        Assert.Equal(("http://host/list?a=1&b=2", "青=石"), (GameDefine.ServerListUrl, GameDefine.ProductName));
        // `IsMask` and `RecordLogLvl` are absent from the file and lose the values set above, so
        // nothing survives from before.
        Assert.Equal((false, 0, "", ""),
            (GameDefine.IsMask, GameDefine.RecordLogLvl, GameDefine.SdkType, GameDefine.VersionHash));
        // The copy keeps the spacing of the row, but characters outside ASCII become question
        // marks.
        Assert.Contains("ProductName = ? = ?\n", File.ReadAllText(Path.Combine(AppFolders.Persistent, "game.txt")));
    }

    [Theory]
    [InlineData("IsSdk = 0\nIsSdk = 0")]
    [InlineData("IsOpenUpdate = two")]
    public void A_faulty_packaged_file_stops_the_start(string text)
    {
        // The same flag given twice, or a number that cannot be parsed, logs one error, and
        // `OnFinish` is not called.
        Start(text);
        Assert.False(isFinished);
        Assert.Single(LoggedErrors);
    }

    [Theory]
    [InlineData("version = 1.0.0.1\nIsOpenUpdate = 2\nIsSdk = 0\nProductName =\nSdkType = new", 2, false, "new", 0)]
    [InlineData("version = 1.0.0.2\nIsOpenUpdate = 2", 1, true, "old", 0)]
    [InlineData("version = 1.0.0.1f\nIsOpenUpdate = 2", 1, true, "old", 0)]
    [InlineData("IsOpenUpdate = 2", 1, true, "old", 0)]
    [InlineData("version = 1.0.0.1\nSdkType = new\nIsOpenUpdate = two", 1, true, "old", 1)]
    [InlineData("version = 1.0.0.1\nSdkType = new\nRecordLogLvl = 99999999999", 1, true, "old", 1)]
    [InlineData("version = 1.0.0.1\nSdkType = new\nSdkType = newer", 1, true, "old", 1)]
    [InlineData(null, 1, true, "old", 0)]
    public void The_server_overrides_flags_of_the_installed_version_as_a_whole_or_not_at_all(
        string? text, int update, bool sdk, string sdkType, int errors)
    {
        VersionManager.localVersion = GameVersion.Create("1.0.0.1f");
        (GameDefine.IsOpenUpdate, GameDefine.IsSdk, GameDefine.SdkType, GameDefine.ProductName) = (1, true, "old", "name");
        GameDefine.UpdateResUrl = server.Root;
        server.Content = Encoding.UTF8.GetBytes(text ?? "");
        // Without a text the server refuses one request. The start still finishes with the old
        // flags, and the single entry in `server.Asked` shows that there is no second attempt.
        server.Refusals = text is null ? 1 : 0;
        new SceneObject("start").Add<CheckDefineInitializer>().OnFinish = () => isFinished = true;
        StepUntil(() => isFinished);
        Assert.Equal((update, sdk, sdkType, "name"),
            (GameDefine.IsOpenUpdate, GameDefine.IsSdk, GameDefine.SdkType, GameDefine.ProductName));
        Assert.Equal(["/check.txt"], server.Asked);
        // In the cases with an error, `SdkType = new` stands before the faulty row and is still
        // not applied.
        Assert.Equal(errors, LoggedErrors.Count());
    }

    private void Start(string packaged)
    {
        File.WriteAllText(ResURL.localGameDefineUrl, packaged);
        new SceneObject("start").Add<GameDefineInitializer>().OnFinish = () => isFinished = true;
        // Stops at success or at the first error. The two extra frames give a late `OnFinish` or a
        // second error the chance to show.
        StepUntil(() => isFinished || LoggedErrors.Any());
        StepFrames(2);
    }
}
