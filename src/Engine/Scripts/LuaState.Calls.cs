using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static Engine.LuaApi;

namespace Engine;

/// <summary>Calls from the core to scripts and back.</summary>
public sealed unsafe partial class LuaState
{
    private const int AllResults = -1;
    private const int DeepestCalls = 150;
    private const int NameUpvalue = FirstUpvalue - 1;
    private const int PlaceUpvalue = FirstUpvalue - 2;

    // The stack of the script call that is being handled; outside of calls, the state's main stack.
    private static nint stack;

    /// <summary>Whether scripts run on this thread.</summary>
    [ThreadStatic] private static bool isHome;

    /// <summary>The number of nested calls from scripts that are being handled.</summary>
    private static int depth;

    /// <summary>The reference to the error text for a full stack, which leaves no room to create one.</summary>
    private static int overflow;

    /// <summary>The function through which scripts call the core.</summary>
    private readonly nint entrance = ScriptEntrance.RaisesInScript
        ? (nint)(delegate* unmanaged[Cdecl]<nint, int>)&DispatchWithStatus
        : ScriptEntrance.Make(&Dispatch);

    /// <summary>
    /// Must be called before a function and its arguments are pushed. Returns the stack index of the error handler.
    /// </summary>
    internal static int BeginCall(nint L)
    {
        // Outside of calls, the handler is always at the bottom.
        if (depth == 0) return 1;
        lua_rawgeti(L, Registry, live!.traceback);
        return lua_gettop(L);
    }

    /// <summary>Calls the function. The results replace the function and its arguments on the stack.</summary>
    internal static void EndCall(nint L, int handler, int arguments, int results)
    {
        // The members that the function calls would forget the missing argument of the one that called it.
        var lacking = LuaStack.Lacking;
        var isFine = lua_pcall(L, arguments, results, handler) == 0;
        if (isFine && depth == 0) return;
        LuaStack.Lacking = lacking;
        CleanUp(L, handler, isFine);
    }

    private static void CleanUp(nint L, int handler, bool isFine)
    {
        var problem = isFine ? null : LuaStack.ReadText(L, -1);
        if (!isFine) lua_settop(L, -2);
        if (depth > 0) lua_remove(L, handler);
        if (!isFine) throw new LuaException(problem ?? "nil");
    }

    internal static nint Stack
    {
        get
        {
            if (!isHome) RefuseCall();
            return stack;
        }
    }

    [DoesNotReturn]
    private static void RefuseCall() => throw new InvalidOperationException(
        stack == 0 ? "The scripts have ended." : "Scripts run on the thread that started them, and on no other.");

    /// <param name="name">The member's name in error messages.</param>
    /// <param name="first">The stack index of the first argument; 0 for a value.</param>
    internal static void PushMember(nint L, nint code, string? name = null, int first = 0)
    {
        lua_pushlightuserdata(L, (void*)code);
        LuaStack.Push(L, name);
        lua_pushnumber(L, first);
        lua_pushcclosure(L, live!.entrance, 3);
    }

    /// <summary>
    /// Handles every call from a script to the core. A negative result is an error, whose text is on the stack.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Dispatch(nint L) => Enter(L);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int DispatchWithStatus(nint L)
    {
        var results = Enter(L);
        lua_pushboolean(L, results < 0 ? 0 : 1);
        lua_insert(L, results < 0 ? -2 : -results - 1);
        return results < 0 ? 2 : results + 1;
    }

    private static int Enter(nint L)
    {
        if (!ScriptStack.HasRoom(L, 0))
        {
            lua_settop(L, 0);
            lua_rawgeti(L, Registry, overflow);
            return -1;
        }
        var outer = stack;
        stack = L;
        depth++;
        LuaStack.ForgetMissingArgument();
        try
        {
            // Endless recursion between scripts and core would overflow the native stack, which ends the process.
            if (depth > DeepestCalls)
                throw new ScriptArgumentException("stack overflow: scripts and core call each other without end");
            return ((delegate*<nint, int>)lua_touserdata(L, FirstUpvalue))(L);
        }
        catch (Exception exception)
        {
            return Fail(L, exception);
        }
        finally
        {
            stack = outer;
            depth--;
        }
    }

    private static int Fail(nint L, Exception exception)
    {
        lua_settop(L, 0);
        // For errors while an object is created, the original exception is more useful.
        if (exception is TargetInvocationException or TypeInitializationException) exception = exception.GetBaseException();
        exception = LuaStack.CauseOf(exception);
        var problem = exception switch
        {
            LuaException => exception.Message,
            ScriptArgumentException wrong when lua_type(L, NameUpvalue) == Text =>
                wrong.Describe(LuaStack.ReadText(L, NameUpvalue)!, (int)lua_tonumber(L, PlaceUpvalue)),
            ScriptArgumentException => exception.Message,
            _ => $"{exception.GetType().Name}: {exception.Message}\n{exception.StackTrace}",
        };
        if (exception is not LuaException && !ScriptEntrance.RaisesInScript)
        {
            luaL_where(L, 1);
            problem = LuaStack.ReadText(L, -1) + problem;
        }
        LuaStack.Push(L, problem);
        return -1;
    }

    /// <summary>Only called if memory runs out; the process can't continue.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Panic(nint L)
    {
        var reason = lua_type(L, -1) == Text ? LuaStack.ReadText(L, -1) : "out of memory";
        EngineLog.Error("The scripts ended the process: " + reason);
        return 0;
    }
}
