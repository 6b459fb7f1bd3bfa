using static Engine.LuaApi;

namespace Engine;

/// <summary>
/// A script's function in the core's hands. The same function is always the same object, so that what was added can be removed.
/// An error inside the function reaches the caller as a <see cref="LuaException"/> with the script's traceback.
/// </summary>
public sealed class LuaFunction
{
    private readonly ScriptReferences owner;
    private readonly nint place;
    private readonly int reference;
    private Dictionary<Type, Delegate>? callbacks;

    internal LuaFunction(ScriptReferences owner, nint place, int reference)
    {
        this.owner = owner;
        this.place = place;
        this.reference = reference;
    }

    ~LuaFunction() => owner.Drop(place, reference);

    /// <summary>False once the scripts it belongs to have ended: such a function is not called any more.</summary>
    public bool IsPresent => owner.IsAlive;

    public void Call()
    {
        var bottom = Begin(out var L);
        LuaState.EndCall(L, bottom, 0, 0);
    }

    public void Call<T1>(T1 first)
    {
        var bottom = Begin(out var L);
        LuaStack.Push(L, first);
        LuaState.EndCall(L, bottom, 1, 0);
    }

    public void Call<T1, T2>(T1 first, T2 second)
    {
        var bottom = Begin(out var L);
        LuaStack.Push(L, first);
        LuaStack.Push(L, second);
        LuaState.EndCall(L, bottom, 2, 0);
    }

    public void Call<T1, T2, T3>(T1 first, T2 second, T3 third)
    {
        var bottom = Begin(out var L);
        LuaStack.Push(L, first);
        LuaStack.Push(L, second);
        LuaStack.Push(L, third);
        LuaState.EndCall(L, bottom, 3, 0);
    }

    public void Call<T1, T2, T3, T4>(T1 first, T2 second, T3 third, T4 fourth)
    {
        var bottom = Begin(out var L);
        LuaStack.Push(L, first);
        LuaStack.Push(L, second);
        LuaStack.Push(L, third);
        LuaStack.Push(L, fourth);
        LuaState.EndCall(L, bottom, 4, 0);
    }

    /// <summary>Calls with any arguments and gives all results, none as an empty list.</summary>
    public object?[] Ask(params ReadOnlySpan<object?> arguments)
    {
        var bottom = BeginAsking(arguments, out var L);
        LuaState.EndCall(L, bottom, arguments.Length, -1);
        var results = new object?[lua_gettop(L) - bottom];
        for (var i = 0; i < results.Length; i++) results[i] = LuaStack.ReadAny(L, bottom + 1 + i);
        lua_settop(L, bottom - 1);
        return results;
    }

    /// <summary>Calls and reads the first result as this type; nothing counts as nil.</summary>
    public TResult AskFor<TResult>(params ReadOnlySpan<object?> arguments)
    {
        var bottom = BeginAsking(arguments, out var L);
        LuaState.EndCall(L, bottom, arguments.Length, 1);
        try
        {
            return LuaStack.Read<TResult>(L, bottom + 1);
        }
        finally
        {
            lua_settop(L, bottom - 1);
        }
    }

    /// <summary>The function as a callback of that type: the same one whenever asked.</summary>
    public Delegate As(Type type)
    {
        callbacks ??= [];
        if (!callbacks.TryGetValue(type, out var callback))
            callbacks[type] = callback = LuaState.Live.FindCallback(type).Make(this);
        return callback;
    }

    internal void Push(nint L)
    {
        if (IsPresent) lua_rawgeti(L, Registry, reference);
        else lua_pushnil(L);
    }

    private int Begin(out nint L)
    {
        if (!IsPresent) throw new InvalidOperationException("The scripts that this function belongs to have ended.");
        L = LuaState.Stack;
        return LuaState.BeginCall(L, reference);
    }

    private int BeginAsking(ReadOnlySpan<object?> arguments, out nint L)
    {
        var bottom = Begin(out L);
        lua_checkstack(L, arguments.Length + 2);
        foreach (var argument in arguments) LuaStack.Push(L, argument);
        return bottom;
    }
}
