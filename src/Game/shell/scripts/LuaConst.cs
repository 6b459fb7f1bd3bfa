/// <summary>Where the script host finds things in a development build, and its switches.</summary>
public static class LuaConst
{
    public const string osDir = "Android";

    public static string luaDir = ResURL.rawBundleUrl + "/" + "Luas";

    /// <summary>The host's own scripts.</summary>
    public static string engineDir = luaDir + "/src/engine/";
    public static string luaResDir = $"{AppFolders.Persistent}/{osDir}/Lua";
    public static string debuggerDir = luaResDir + "/debugger/";
    public static bool openLuaSocket = true;
    public static bool openLuaDebugger;
    public static bool openExternalDebugger;
}
