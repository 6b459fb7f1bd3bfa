using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static Engine.LuaApi;

namespace Engine;

/// <summary>The ways from the core into scripts and back.</summary>
public sealed unsafe partial class LuaState
{
    private const int AllResults = -1;
    private const int DeepestCalls = 150;
    private const int NameUpvalue = FirstUpvalue - 1;
    private const int PlaceUpvalue = FirstUpvalue - 2;

    // The stack of the call from a script that is being answered, or the one below all calls.
    private static nint stack;

    /// <summary>Whether scripts run on this thread.</summary>
    [ThreadStatic] private static bool isHome;

    /// <summary>How many calls from scripts are being answered, each inside the one before.</summary>
    private static int depth;

    /// <summary>The text of an error that there is no room to make, among the scripts' references.</summary>
    private static int overflow;

    /// <summary>Where scripts enter the core.</summary>
    private readonly nint entrance = ScriptEntrance.RaisesInScript
        ? (nint)(delegate* unmanaged[Cdecl]<nint, int>)&DispatchGently
        : ScriptEntrance.Make(&Dispatch);

    /// <summary>Comes before the function and its arguments are put on the stack. Gives the place of the error handler.</summary>
    internal static int BeginCall(nint L)
    {
        // Below all calls it always lies at the bottom.
        if (depth == 0) return 1;
        lua_rawgeti(L, Registry, live!.traceback);
        return lua_gettop(L);
    }

    /// <summary>Calls the function; in its place and that of its arguments come the results.</summary>
    internal static void EndCall(nint L, int handler, int arguments, int results)
    {
        var isFine = lua_pcall(L, arguments, results, handler) == 0;
        if (!isFine || depth > 0) CleanUp(L, handler, isFine);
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

    /// <param name="name">What errors call it.</param>
    /// <param name="first">Where its arguments begin on the stack; 0 for a value.</param>
    internal static void PushMember(nint L, nint code, string? name = null, int first = 0)
    {
        lua_pushlightuserdata(L, (void*)code);
        LuaStack.Push(L, name);
        lua_pushnumber(L, first);
        lua_pushcclosure(L, live!.entrance, 3);
    }

    /// <summary>Every call of a script into the core. A negative result means an error whose text lies on the stack.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Dispatch(nint L) => Enter(L);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int DispatchGently(nint L)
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
        LuaStack.ForgetLacking();
        try
        {
            // Scripts and core that call each other without end would use up the native stack, which ends the process.
            if (depth > DeepestCalls) throw new ScriptArgumentException("stack overflow: scripts and core call each other without end");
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
        // What went wrong while an object was made says more than that it did.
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

    /// <summary>Only for want of memory: there is no way on.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Panic(nint L)
    {
        EngineLog.Error("The scripts ended the process: " + (lua_type(L, -1) == Text ? LuaStack.ReadText(L, -1) : "out of memory"));
        return 0;
    }
}
