using System.Globalization;
using Engine.Generated;

/// <summary>
/// The script host: its single script state, the scripts by file name, and calls from the core to the scripts. Events that are
/// sent before the entry script has run are lost.
/// </summary>
public class LuaScrManager
{
    private static readonly bool resets = GameReset.Join(static () =>
    {
        instance?.DestoryLuaState();
        instance = null;
    });

    private static LuaScrManager? instance;

    private const string MainFile = "GameApp.lua";
    private const string Extension = ".lua";

    /// <summary>The bundle's scripts that were not read yet.</summary>
    private readonly Dictionary<string, BytesAsset> scripts = [];

    /// <summary>Scripts that can be read more than once.</summary>
    private readonly Dictionary<string, byte[]> cachedFiles = [];
    private Func<string, byte[]?> reader = static _ => null;
    private LuaState? state;

    public LuaScrManager() =>
        CoreDispatcher.AddEventListener<string, object, object, object>(CoreDispatcher.DispatchToLuaEvent, SendEvent);

    /// <summary>Called when the entry script has run.</summary>
    public Action? LoadLuaFinishCallBack { get; set; }

    public bool isLoadFinish { get; private set; }

    public static LuaScrManager Instance => instance ??= new LuaScrManager();

    public static LuaScrManager GetInstance() => Instance;

    /// <summary>Starts the scripts and runs the entry script, then calls `LoadLuaFinishCallBack`.</summary>
    public void Init()
    {
        InitLoader();
        state = new LuaState(reader);
        OpenLibs();
        Bind();
        LoadLuaFiles();
        StartMain();
        isLoadFinish = true;
        LoadLuaFinishCallBack?.Invoke();
    }

    /// <summary>Null before <see cref="Init"/>.</summary>
    public LuaState? GetMainState() => state;

    /// <summary>Calls a global script function; null if it is missing or has no result. A script error is thrown.</summary>
    public object?[]? CallFunction(string? name, params ReadOnlySpan<object?> args)
    {
        if (string.IsNullOrEmpty(name)) return Refuse("不能调用空的函数名!");
        if (state is null) return Refuse("Lua还未初始化!");
        if (!state.TryCall(name, args, out var results)) return Refuse("未找到Lua的方法：" + name);
        return args.Length == 0 || results.Length == 0 ? null : results;
    }

    /// <summary>Calls a global script function without using its results; a script error is logged.</summary>
    public void CallFunc(string name, params ReadOnlySpan<object?> args)
    {
        try
        {
            state?.TryCall(name, args, out _);
        }
        catch (LuaException error)
        {
            EngineLog.Error(error.Message);
        }
    }

    /// <summary>Reads a script and keeps its bytes, so that it can be read again.</summary>
    public byte[]? CacheFile(string fileName)
    {
        if (!cachedFiles.ContainsKey(fileName) && scripts.Remove(fileName, out var script)) cachedFiles[fileName] = script.Bytes;
        return cachedFiles.GetValueOrDefault(fileName);
    }

    public byte[]? GetTextAsset(string fileName) =>
        scripts.Remove(fileName, out var script) ? script.Bytes : cachedFiles.GetValueOrDefault(fileName);

    public void DestoryLuaState()
    {
        state?.Dispose();
        state = null;
    }

    /// <summary>Finds scripts by file name alone; the folder in a module's name is ignored.</summary>
    protected virtual void InitLoader() => reader = name =>
    {
        var file = name[(name.LastIndexOf('/') + 1)..];
        return GetTextAsset(file.EndsWith(Extension, StringComparison.Ordinal) ? file : file + Extension);
    };

    protected virtual void LoadLuaFiles()
    {
        var rawName = "luas" + (IntPtr.Size * 8).ToString(CultureInfo.InvariantCulture);
        // Removes scripts that the previous state didn't read.
        scripts.Clear();
        var resources = ResourceManager.Instance;
        resources.LoadAssets<BytesAsset>(AssetType.Lua, resources.GetAssetName(AssetType.Lua, rawName), files =>
        {
            foreach (var file in files ?? [])
                if (!scripts.TryAdd(file.Name, file)) EngineLog.Error(file.Name + "重名！");
        });
    }

    protected virtual void OpenLibs()
    {
        foreach (var module in (ReadOnlySpan<string>)["pb", "struct", "lpeg"]) state!.OpenModule(module);
    }

    protected virtual void Bind()
    {
        state!.Use(EngineScripts.All);
        state.Use(GameScripts.All);
    }

    /// <summary>Runs the entry script in an existing state.</summary>
    protected virtual void OnLoadFinished() => StartMain();

    protected virtual void StartMain()
    {
        CacheFile(MainFile);
        state!.Run(MainFile);
    }

    private static object?[]? Refuse(string problem)
    {
        EngineLog.Error(problem);
        return null;
    }

    /// <summary>A script error is thrown to the sender, which may need it: a server list, for example.</summary>
    private void SendEvent(string name, object? p1, object? p2, object? p3)
    {
        if (isLoadFinish) CallFunction("LuaEventDispatch", name, p1, p2, p3);
    }
}
