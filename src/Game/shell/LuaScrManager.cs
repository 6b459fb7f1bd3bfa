using Engine;

/// <summary>The script host: the one script state, its scripts by bare file name, and the calls from the core into it.</summary>
[ForScripts]
public class LuaScrManager
{
    private static LuaScrManager? instance;

    /// <summary>Called once the entry script has run.</summary>
    public Action? LoadLuaFinishCallBack { get; set; }

    public bool isLoadFinish { get; private set; }

    public static LuaScrManager Instance => instance ??= new LuaScrManager();

    public static LuaScrManager GetInstance() => Instance;

    /// <summary>Starts the scripts and runs "GameApp.lua"; the callback above has run when this returns.</summary>
    public void Init() => throw new NotImplementedException();

    /// <summary>Calls a global script function; null when there is none, or no result.</summary>
    public object?[]? CallFunction(string name, params object?[] args) => null;

    /// <summary>The bytes of a script of the bundle, which can be read again from then on.</summary>
    public byte[]? CacheFile(string fileName) => null;
}
