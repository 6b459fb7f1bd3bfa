/*
 * Checks DebugPatchTool against a local file server: a test puts files on it, steps frames until
 * the tool leaves its downloading state, then compares that state with the stored version and the
 * files on disk.
 */
namespace Game.Tests.Shell;

public sealed class DebugPatchTests : GameTest
{
    /// <summary>
    /// Fields are separated by tabs, and the two lines end differently, so both line endings must
    /// be read. The 4 matches the length of "code".
    /// </summary>
    private const string List = "ui/a.bdlpack\tui/a_1.bdlpack\t5\nGame.bytes\tGame_77.bytes\t4\r\n";

    /// <summary>
    /// Field initialisers run before the base constructor, so the folders and the server exist
    /// before GameTest sets up.
    /// </summary>
    private readonly PackageFolder folders = new();
    private readonly FileServer server = new();

    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
        folders.Dispose();
    }

    /// <summary>
    /// The server has no ui/a_1.bdlpack in any case, yet two cases finish: a listed pack does not
    /// have to be fetched, while a missing Game_77.bytes ends in Error.
    /// </summary>
    [Theory]
    [InlineData(List, "code", DebugPatchTool.State.DownloadFinish)]
    [InlineData(List, null, DebugPatchTool.State.Error)]
    [InlineData("ui/a.bdlpack\tui/a_1.bdlpack\t5\n", null, DebugPatchTool.State.DownloadFinish)]
    [InlineData("Game\t../../Game_77.bytes\t4\n", "code", DebugPatchTool.State.Error)]
    [InlineData(null, "code", DebugPatchTool.State.Error)]
    public void Only_a_complete_patch_counts_as_downloaded(string? list, string? library, DebugPatchTool.State state)
    {
        server.Files["/version.txt"] = "1.2.3.4\n";
        if (list is not null) server.Files["/filelist.txt"] = list;
        if (library is not null) server.Files["/Game_77.bytes"] = library;
        var tool = Start();
        // The update is forced after the tool has recognised the patch folder; without that its
        // state stays None, as the other test shows.
        StepUntil(() => tool.IsDebugEnviroment);
        Assert.Null(tool.GetLocalDebugVersion());
        tool.ForceUpdateDebugPatch();
        Assert.Equal(DebugPatchTool.State.Downloading, tool.CurState);
        StepUntil(() => tool.CurState != DebugPatchTool.State.Downloading);

        Assert.Equal(state, tool.CurState);
        var isWhole = state == DebugPatchTool.State.DownloadFinish;
        Assert.Equal(isWhole ? "1.2.3.4" : null, tool.GetLocalDebugVersion()?.ToString());
        Assert.Equal(isWhole, File.Exists(ResURL.upgradeVersionFileUrl));
        Assert.Equal(isWhole && library is not null, File.Exists(ResURL.upgradeBundleUrl + "Game_77.bytes"));
        Assert.Equal(isWhole ? 0 : 1, LoggedErrors.Count());
    }

    [Fact]
    public void Without_the_folder_of_patches_nothing_is_downloaded()
    {
        // The first request is refused, and five further frames let the tool handle the answer.
        server.Refusals = 1;
        var tool = Start();
        StepUntil(() => server.Asked.Length == 1);
        StepFrames(5);
        tool.ForceUpdateDebugPatch();
        Assert.Equal((false, DebugPatchTool.State.None), (tool.IsDebugEnviroment, tool.CurState));
    }

    private DebugPatchTool Start()
    {
        var tool = new SceneObject("Patch").Add<DebugPatchTool>();
        tool.PatchUrl = server.Root;
        return tool;
    }
}
