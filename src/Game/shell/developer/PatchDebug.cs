/// <summary>The debug page for patches: it deletes them, and downloads the debug patch.</summary>
public sealed class PatchDebug : IDebugMenu
{
    private static readonly ToolStyle ButtonStyle = new() { LeastWidth = 60 };

    public string GetPageName() => "Patch";

    public Action<bool> GetDrawMenuCB() => DrawMenu;

    public Func<string>? GetDrawInfoCB() => null;

    public bool IsShowInfoByDefalut() => true;

    public void OnUpdate() { }

    public IEnumerator<Wait>? OnStart() => null;

    private static void DrawMenu(bool isDebugging)
    {
        ToolGui.BeginRow();
        // The folder also holds "debugVersion.txt", so once it is gone GetLocalDebugVersion
        // returns null until the next download.
        if (ToolGui.Button("清除所有补丁", ButtonStyle)) FileTools.DeleteDirectory(ResURL.upgradeResUrl, null, delDir: true);
        // Does nothing until DebugPatchTool has read a valid version from the patch folder,
        // because only that sets IsDebugEnviroment.
        if (ToolGui.Button("更新Debug Patch", ButtonStyle)) DebugPatchTool.Instance.ForceUpdateDebugPatch();
        ToolGui.EndRow();
    }
}
