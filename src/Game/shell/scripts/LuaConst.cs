/// <summary>Folders of the scripts in a development build, and switches of the script host.</summary>
public static class LuaConst
{
    public const string osDir = "Android";

    public static string luaDir = ResURL.rawBundleUrl + "/" + "Luas";

    /// <summary>The folder of the host's own scripts.</summary>
    public static string engineDir = luaDir + "/src/engine/";
    public static string luaResDir = $"{AppFolders.Persistent}/{osDir}/Lua";
    public static string debuggerDir = luaResDir + "/debugger/";
    public static bool openLuaSocket = true;
    public static bool openLuaDebugger;
    public static bool openExternalDebugger;
}
