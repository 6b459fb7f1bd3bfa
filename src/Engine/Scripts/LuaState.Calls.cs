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

    /// <summary>
    /// push rbx; mov rbx, rdi; mov rax, (Dispatch); call rax; test eax, eax; js error; pop rbx; ret;
    /// error: mov rdi, rbx; pop rbx; mov rax, (lua_error); jmp rax
    /// </summary>
    private static readonly byte[] Thunk =
    [
        0x53, 0x48, 0x89, 0xFB, 0x48, 0xB8, 0, 0, 0, 0, 0, 0, 0, 0, 0xFF, 0xD0, 0x85, 0xC0, 0x78, 0x02, 0x5B, 0xC3,
        0x48, 0x89, 0xDF, 0x5B, 0x48, 0xB8, 0, 0, 0, 0, 0, 0, 0, 0, 0xFF, 0xE0,
    ];

    private const int DispatchPlace = 6;
    private const int ErrorPlace = 28;

    // Where LuaJIT keeps the top and the bottom of a script's stack.
    private const int TopPlace = 40;
    private const int BottomPlace = 56;

    /// <summary>How many bytes may lie on a script's stack, which ends at 65,500 values.</summary>
    private static nint fullestStack;

    // The stack of the call from a script that is being answered, or the one below all calls.
    private static nint stack;

    /// <summary>Whether scripts run on this thread.</summary>
    [ThreadStatic] private static bool isHome;

    /// <summary>How many calls from scripts are being answered, each inside the one before.</summary>
    private static int depth;

    /// <summary>The text of an error that there is no room to make, among the scripts' references.</summary>
    private static int overflow;

    /// <summary>Where scripts enter the core.</summary>
    private readonly nint entrance = RaisesInScript ? (nint)(delegate* unmanaged[Cdecl]<nint, int>)&DispatchGently : MakeEntrance();

    /// <summary>
    /// An error must not be raised while managed code stands on the native stack. A few bytes of machine code raise it once that has
    /// returned; where there are none for the processor, the script side does, which is slower.
    /// </summary>
    internal static bool RaisesInScript { get; set; } = RuntimeInformation.ProcessArchitecture != Architecture.X64;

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

    internal static void PushMember(nint L, nint code)
    {
        lua_pushlightuserdata(L, (void*)code);
        lua_pushcclosure(L, live!.entrance, 1);
    }

    private static nint MakeEntrance()
    {
        LuaLibrary.Load();
        var code = Thunk.ToArray();
        MemoryMarshal.Write(code.AsSpan(DispatchPlace), (nint)(delegate* unmanaged[Cdecl]<nint, int>)&Dispatch);
        MemoryMarshal.Write(code.AsSpan(ErrorPlace), LuaLibrary.Export("lua_error"));
        return LuaLibrary.MakeCode(code);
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

    /// <summary>
    /// Whatever the core puts on a stack may start the scripts' garbage collector. Without room for that, an error would jump over
    /// managed code.
    /// </summary>
    private static bool HasRoom(nint L, int values) =>
        *(nint*)(L + TopPlace) - *(nint*)(L + BottomPlace) < fullestStack - values * sizeof(double);

    /// <summary>Does without the limit where a build of LuaJIT keeps its stacks in another way.</summary>
    private static void MeasureStack(nint L)
    {
        var top = *(nint*)(L + TopPlace);
        lua_pushnil(L);
        var isKnown = *(nint*)(L + TopPlace) - top == sizeof(double) && top - *(nint*)(L + BottomPlace) is > 0 and < 1000;
        lua_settop(L, -2);
        fullestStack = isKnown ? 64_000 * sizeof(double) : nint.MaxValue;
    }

    private static int Enter(nint L)
    {
        if (!HasRoom(L, 0))
        {
            lua_settop(L, 0);
            lua_rawgeti(L, Registry, overflow);
            return -1;
        }
        var outer = stack;
        stack = L;
        depth++;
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
        var problem = exception is LuaException or ScriptArgumentException ? exception.Message
            : $"{exception.GetType().Name}: {exception.Message}\n{exception.StackTrace}";
        if (exception is not LuaException && !RaisesInScript)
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
