using System.Runtime.CompilerServices;
using static Engine.LuaApi;

namespace Engine;

/// <summary>
/// The script state, of which the process has only one. It belongs to the main thread. Errors in scripts are thrown as <see
/// cref="LuaException"/>.
/// </summary>
public sealed unsafe partial class LuaState : IDisposable
{
    private static LuaState? live;
    private readonly nint main;
    private readonly Func<string, byte[]?> readScript;
    private readonly Dictionary<Type, ScriptCallback> callbacks = [];
    private readonly ScriptReferences references = new();
    private ScriptClasses classes = null!;
    private int traceback;
    private int openModule;

    /// <param name="readScript">Returns a script's bytes by its name; null for an unknown name.</param>
    public LuaState(Func<string, byte[]?> readScript)
    {
        if (live is not null) throw new InvalidOperationException("There is a script state already.");
        LuaLibrary.Load();
        this.readScript = readScript;
        live = this;
        isHome = true;
        try
        {
            LuaLibrary.OpenRoom();
            main = Open();
            Boot();
            Use(BuiltIn);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Whether texts that scripts print are logged.</summary>
    public static bool IsPrinting { get; set; } = true;

    /// <summary>The number of core objects that scripts hold.</summary>
    public int ObjectCount => Objects.Count;

    /// <summary>The number of script functions and tables that the core holds.</summary>
    public int ReferenceCount => references.Count;

    /// <summary>The memory of the scripts in bytes.</summary>
    public long Memory => lua_gc(Own, 3, 0) * 1024L + lua_gc(Own, 4, 0);

    internal static LuaState Live => live ?? throw new InvalidOperationException("The scripts have ended.");

    internal ScriptObjects Objects { get; private set; } = null!;

    /// <summary>The stack in use; throws unless this is the live state.</summary>
    private nint Own => live == this ? Stack : throw new ObjectDisposedException(nameof(LuaState));

    /// <summary>
    /// Compiles a script without running it, even without a state. A syntax error is thrown as <see cref="LuaException"/> that
    /// starts with the script's name and line.
    /// </summary>
    public static void Check(ReadOnlySpan<byte> code, string name)
    {
        LuaLibrary.Load();
        var L = luaL_newstate();
        if (L == 0) throw new OutOfMemoryException("There is no memory for the scripts.");
        try
        {
            Load(L, code, "@" + name, 0);
        }
        finally
        {
            lua_close(L);
        }
    }

    /// <summary>Makes the marked classes of an assembly available to scripts.</summary>
    public void Use(ScriptLibrary library)
    {
        classes.Add(library.Classes);
        foreach (var callback in library.Callbacks) callbacks.TryAdd(callback.Type, callback);
    }

    /// <summary>Runs a script by name and returns its results.</summary>
    public object?[] Run(string fileName) =>
        Run(readScript(fileName) ?? throw new LuaException($"There is no script \"{fileName}\"."), fileName);

    /// <param name="name">The name in tracebacks.</param>
    public object?[] Run(ReadOnlySpan<byte> code, string name)
    {
        var L = Own;
        var bottom = lua_gettop(L);
        var handler = BeginCall(L);
        Load(L, code, "@" + name, bottom);
        EndCall(L, handler, arguments: 0, results: AllResults);
        return TakeResults(L, bottom);
    }

    /// <summary>Calls a global function; false if there is none with that name.</summary>
    public bool TryCall(string name, ReadOnlySpan<object?> arguments, out object?[] results)
    {
        results = [];
        var L = Own;
        var bottom = lua_gettop(L);
        MakeRoom(L, arguments.Length);
        var handler = BeginCall(L);
        LuaStack.Push(L, name);
        lua_rawget(L, Globals);
        if (lua_type(L, -1) != Function)
        {
            lua_settop(L, bottom);
            return false;
        }
        foreach (var argument in arguments) LuaStack.Push(L, argument);
        EndCall(L, handler, arguments.Length, AllResults);
        results = TakeResults(L, bottom);
        return true;
    }

    /// <summary>Loads a module of the host or of the system's packages as a global variable.</summary>
    public void OpenModule(string name)
    {
        var L = Own;
        var handler = BeginCall(L);
        lua_rawgeti(L, Registry, openModule);
        LuaStack.Push(L, name);
        if (ReadResource(name + ".lua") is { } code) LuaStack.Push(L, code.AsSpan());
        else lua_pushnil(L);
        EndCall(L, handler, arguments: 2, results: 0);
    }

    /// <summary>
    /// Called once a frame: releases the functions and tables that the core no longer uses, and destroyed objects.
    /// </summary>
    public void Collect()
    {
        references.ReleaseDropped(Own);
        Objects.ReleaseCollected(Own);
        Objects.ReleaseDestroyed();
    }

    /// <summary>Collects all garbage of the scripts now.</summary>
    public void CollectAll()
    {
        lua_gc(Own, 2, 0);
        Objects.ReleaseCollected(Own);
    }

    public void Dispose()
    {
        if (live != this) return;
        if (depth > 0) throw new InvalidOperationException("The scripts cannot end inside one of their own calls.");
        if (!isHome) RefuseCall();
        if (main != 0) lua_close(main);
        LuaLibrary.CloseRoom();
        references.Clear();
        ScriptObjects.Clear();
        TextCache.Forget();
        (stack, depth) = (0, 0);
        isHome = false;
        live = null;
    }

    internal ScriptCallback FindCallback(Type type) => callbacks.TryGetValue(type, out var found) ? found
        : throw new ScriptArgumentException($"scripts have no callbacks of the type {type.Name}");

    internal LuaFunction ReadFunction(nint L, int index) => references.Function(L, index);

    internal LuaTable ReadTable(nint L, int index) => new(references, L, index);

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static nint Open()
    {
        var L = luaL_newstate();
        if (L == 0) throw new OutOfMemoryException("There is no memory for the scripts.");
        luaL_openlibs(L);
        lua_atpanic(L, (nint)(delegate* unmanaged[Cdecl]<nint, int>)&Panic);
        stack = L;
        return L;
    }

    /// <param name="bottom">The stack index to which the stack is reset after a syntax error.</param>
    private static void Load(nint L, ReadOnlySpan<byte> code, string name, int bottom)
    {
        var nameBytes = System.Text.Encoding.UTF8.GetBytes(name + "\0");
        fixed (byte* start = code, title = nameBytes)
        {
            if (luaL_loadbuffer(L, start, code.Length, title) == 0) return;
        }
        var problem = LuaStack.ReadText(L, -1)!;
        lua_settop(L, bottom);
        throw new LuaException(problem);
    }

    private static byte[]? ReadResource(string name)
    {
        using var stream = typeof(LuaState).Assembly.GetManifestResourceStream("Engine.Scripts." + name);
        if (stream is null) return null;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    private void Boot()
    {
        var L = main;
        ScriptStack.Measure(L);
        LuaStack.Push(L, "stack overflow");
        overflow = luaL_ref(L, Registry);
        Load(L, ReadResource("boot.lua"), "=boot", 0);
        PushHostFunctions(L);
        LuaStack.Push(L, ScriptEntrance.RaisesInScript);
        lua_pushlightuserdata(L, LuaStack.Scratch);
        lua_pushlightuserdata(L, FastCall.Status);
        if (lua_pcall(L, 4, 5, 0) != 0) throw new LuaException(LuaStack.ReadText(L, -1)!);
        LuaStack.ReadConstructors(L);
        lua_settop(L, -2);
        var known = luaL_ref(L, Registry);
        openModule = luaL_ref(L, Registry);
        var define = luaL_ref(L, Registry);
        traceback = luaL_ref(L, Registry);
        lua_settop(L, 0);
        lua_rawgeti(L, Registry, traceback);
        classes = new ScriptClasses(define);
        Objects = new ScriptObjects(classes, known);
    }

    /// <summary>Makes room on the stack for a call's arguments. There is always room for twenty values.</summary>
    internal static void MakeRoom(nint L, int arguments)
    {
        // The stack may grow by twice the missing size.
        if (arguments > 10 && (!ScriptStack.HasRoom(L, arguments * 2) || lua_checkstack(L, arguments + 4) == 0))
            throw new ScriptArgumentException($"{arguments} arguments are too many for a script");
    }

    internal static object?[] TakeResults(nint L, int bottom)
    {
        var count = lua_gettop(L) - bottom;
        if (count == 0) return [];
        try
        {
            var results = new object?[count];
            for (var i = 0; i < count; i++) results[i] = LuaStack.ReadAny(L, bottom + 1 + i);
            return results;
        }
        catch (ScriptArgumentException problem)
        {
            throw problem.Of("a script's answer");
        }
        finally
        {
            lua_settop(L, bottom);
        }
    }
}
