using static Engine.LuaApi;

namespace Engine;

/// <summary>
/// Checks the room on a script's stack. Every value that is pushed may start the scripts' garbage collector, and without room for
/// it, an error would jump over managed code.
/// </summary>
internal static unsafe class ScriptStack
{
    // The offsets at which LuaJIT stores the top and the bottom of a script's stack.
    private const int TopPlace = 40;
    private const int BottomPlace = 56;

    /// <summary>The highest number of bytes on a stack, whose limit is 65,500 values.</summary>
    private static nint fullest;

    public static bool HasRoom(nint L, int values) =>
        *(nint*)(L + TopPlace) - *(nint*)(L + BottomPlace) < fullest - values * sizeof(double);

    /// <summary>Determines the limit; there is none if a build of LuaJIT stores its stacks differently.</summary>
    public static void Measure(nint L)
    {
        var top = *(nint*)(L + TopPlace);
        lua_pushnil(L);
        var isKnown = *(nint*)(L + TopPlace) - top == sizeof(double) && top - *(nint*)(L + BottomPlace) is > 0 and < 1000;
        lua_settop(L, -2);
        fullest = isKnown ? 64_000 * sizeof(double) : nint.MaxValue;
    }
}
