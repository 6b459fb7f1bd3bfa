using static Engine.LuaApi;

namespace Engine;

/// <summary>
/// A script function that the core holds. The same function is always the same object, so that listeners can be removed. An error
/// in it is thrown as <see cref="LuaException"/> with the script's traceback.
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

    /// <summary>False once the function's script state has ended, after which it must not be called.</summary>
    public bool IsPresent => owner.IsAlive;

    public void Call()
    {
        var handler = Begin(out var L);
        LuaState.EndCall(L, handler, 0, 0);
    }

    public void Call<T1>(T1 first)
    {
        var handler = Begin(out var L);
        LuaStack.Push(L, first);
        LuaState.EndCall(L, handler, 1, 0);
    }

    public void Call<T1, T2>(T1 first, T2 second)
    {
        var handler = Begin(out var L);
        LuaStack.Push(L, first);
        LuaStack.Push(L, second);
        LuaState.EndCall(L, handler, 2, 0);
    }

    public void Call<T1, T2, T3>(T1 first, T2 second, T3 third)
    {
        var handler = Begin(out var L);
        LuaStack.Push(L, first);
        LuaStack.Push(L, second);
        LuaStack.Push(L, third);
        LuaState.EndCall(L, handler, 3, 0);
    }

    public void Call<T1, T2, T3, T4>(T1 first, T2 second, T3 third, T4 fourth)
    {
        var handler = Begin(out var L);
        LuaStack.Push(L, first);
        LuaStack.Push(L, second);
        LuaStack.Push(L, third);
        LuaStack.Push(L, fourth);
        LuaState.EndCall(L, handler, 4, 0);
    }

    /// <summary>Calls the function and returns all results; an empty array without any.</summary>
    public object?[] Ask(params ReadOnlySpan<object?> arguments)
    {
        AskOnStack(arguments, results: -1, out var L, out var bottom);
        return LuaState.TakeResults(L, bottom);
    }

    /// <summary>Calls the function and returns the first result as a type; no result counts as nil.</summary>
    public TResult AskFor<TResult>(params ReadOnlySpan<object?> arguments) => Ask(LuaStack.Read<TResult>, arguments);

    /// <param name="read">Reads the result at a stack index.</param>
    public TResult Ask<TResult>(Func<nint, int, TResult> read, params ReadOnlySpan<object?> arguments)
    {
        AskOnStack(arguments, results: 1, out var L, out var bottom);
        try
        {
            return read(L, bottom + 1);
        }
        catch (ScriptArgumentException problem)
        {
            throw problem.Of("the function's answer");
        }
        finally
        {
            lua_settop(L, bottom);
        }
    }

    /// <summary>The function as a callback of a type; always the same object for the same type.</summary>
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
        // A function that can be called belongs to the live state, so its stack is used.
        if (!IsPresent) ScriptReferences.RefuseEnded();
        L = LuaState.Stack;
        var handler = LuaState.BeginCall(L);
        lua_rawgeti(L, Registry, reference);
        return handler;
    }

    private void AskOnStack(ReadOnlySpan<object?> arguments, int results, out nint L, out int bottom)
    {
        L = LuaState.Stack;
        LuaState.MakeRoom(L, arguments.Length);
        bottom = lua_gettop(L);
        var handler = Begin(out L);
        foreach (var argument in arguments) LuaStack.Push(L, argument);
        LuaState.EndCall(L, handler, arguments.Length, results);
    }
}
