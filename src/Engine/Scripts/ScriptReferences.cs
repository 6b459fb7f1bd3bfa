using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using static Engine.LuaApi;

namespace Engine;

/// <summary>
/// The script functions and tables that the core holds. The core's garbage collector detects when one is no longer used; the main
/// thread then releases it in the scripts.
/// </summary>
internal sealed class ScriptReferences
{
    private readonly Dictionary<nint, WeakReference<LuaFunction>> functions = [];
    private readonly ConcurrentQueue<(nint Place, int Reference)> dropped = [];

    public int Count { get; private set; }

    /// <summary>False once the state is closed.</summary>
    public bool IsAlive { get; private set; } = true;

    public LuaFunction Function(nint L, int index)
    {
        var place = lua_topointer(L, index);
        if (functions.TryGetValue(place, out var known) && known.TryGetTarget(out var function)) return function;
        function = new LuaFunction(this, place, Take(L, index));
        if (known is null) functions[place] = new WeakReference<LuaFunction>(function);
        else known.SetTarget(function);
        return function;
    }

    public int Take(nint L, int index)
    {
        Count++;
        lua_pushvalue(L, index);
        return luaL_ref(L, Registry);
    }

    /// <summary>Can be called from any thread.</summary>
    public void Drop(nint place, int reference) => dropped.Enqueue((place, reference));

    public void ReleaseDropped(nint L)
    {
        while (dropped.TryDequeue(out var one))
        {
            Count--;
            luaL_unref(L, Registry, one.Reference);
            // The same function may have been read again meanwhile, as a new object.
            if (functions.TryGetValue(one.Place, out var known) && !known.TryGetTarget(out _)) functions.Remove(one.Place);
        }
    }

    [DoesNotReturn]
    public static void RefuseEnded() => throw new InvalidOperationException("The scripts that this belongs to have ended.");

    public void Clear()
    {
        IsAlive = false;
        functions.Clear();
        dropped.Clear();
        Count = 0;
    }
}
