using static Engine.LuaApi;

namespace Engine;

/// <summary>
/// Whatever the core puts on a script's stack may start the scripts' garbage collector. Without room for that, an error would jump
/// over managed code.
/// </summary>
internal static unsafe class ScriptStack
{
    // Where LuaJIT keeps the top and the bottom of a script's stack.
    private const int TopPlace = 40;
    private const int BottomPlace = 56;

    /// <summary>How many bytes may lie on a stack, which ends at 65,500 values.</summary>
    private static nint fullest;

    public static bool HasRoom(nint L, int values) =>
        *(nint*)(L + TopPlace) - *(nint*)(L + BottomPlace) < fullest - values * sizeof(double);

    /// <summary>Does without the limit where a build of LuaJIT keeps its stacks in another way.</summary>
    public static void Measure(nint L)
    {
        var top = *(nint*)(L + TopPlace);
        lua_pushnil(L);
        var isKnown = *(nint*)(L + TopPlace) - top == sizeof(double) && top - *(nint*)(L + BottomPlace) is > 0 and < 1000;
        lua_settop(L, -2);
        fullest = isKnown ? 64_000 * sizeof(double) : nint.MaxValue;
    }
}
