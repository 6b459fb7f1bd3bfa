using System.Globalization;
using Engine.Generated;

/// <summary>
/// The script host: the one script state, its scripts by bare file name, and the calls from the core into it. Events for the scripts
/// that are sent before the entry script has run are lost.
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

    /// <summary>Scripts of the bundle; one leaves when it is read.</summary>
    private readonly Dictionary<string, BytesAsset> scripts = [];

    /// <summary>Scripts that can be read again.</summary>
    private readonly Dictionary<string, byte[]> cachedFiles = [];
    private Func<string, byte[]?> reader = static _ => null;
    private LuaState? state;

    public LuaScrManager() =>
        CoreDispatcher.AddEventListener<string, object, object, object>(CoreDispatcher.DispatchToLuaEvent, SendEvent);

    /// <summary>Called once the entry script has run.</summary>
    public Action? LoadLuaFinishCallBack { get; set; }

    public bool isLoadFinish { get; private set; }

    public static LuaScrManager Instance => instance ??= new LuaScrManager();

    public static LuaScrManager GetInstance() => Instance;

    /// <summary>Starts the scripts and runs the entry script; the callback above has run when this returns.</summary>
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

    /// <summary>Calls a global script function; null when there is none, or no result. Its error reaches the caller.</summary>
    public object?[]? CallFunction(string? name, params ReadOnlySpan<object?> args)
    {
        if (string.IsNullOrEmpty(name)) return Refuse("不能调用空的函数名!");
        if (state is null) return Refuse("Lua还未初始化!");
        if (!state.TryCall(name, args, out var results)) return Refuse("未找到Lua的方法：" + name);
        return args.Length == 0 || results.Length == 0 ? null : results;
    }

    /// <summary>Calls a global script function and drops its results; its error is logged.</summary>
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

    /// <summary>The bytes of a script of the bundle, which can be read again from then on.</summary>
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

    /// <summary>All scripts share one name space of file names, whatever folder a module name gives.</summary>
    protected virtual void InitLoader() => reader = name =>
    {
        var file = name[(name.LastIndexOf('/') + 1)..];
        return GetTextAsset(file.EndsWith(Extension, StringComparison.Ordinal) ? file : file + Extension);
    };

    protected virtual void LoadLuaFiles()
    {
        var rawName = "luas" + (IntPtr.Size * 8).ToString(CultureInfo.InvariantCulture);
        // Those that the last state never read.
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

    /// <summary>Starts the scripts of a state that stands already.</summary>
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

    /// <summary>What the scripts refuse with an error reaches the sender: a server list, for one.</summary>
    private void SendEvent(string name, object? p1, object? p2, object? p3)
    {
        if (isLoadFinish) CallFunction("LuaEventDispatch", name, p1, p2, p3);
    }
}
