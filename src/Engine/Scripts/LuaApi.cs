/*
 * Binds C# to LuaJIT's stack-based C interface: callers such as LuaFunction push a function and
 * its arguments, run it and read results by stack index. The constants are pseudo-indices and the
 * type codes that lua_type returns. Functions that may allocate or run Lua code make a normal
 * native transition. The short ones suppress it, so one may join them only if it can't block or
 * call back into managed code.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The functions of Lua's C interface that C# code may call. They only raise errors if memory runs out, since an error that jumps
/// over managed code would end the process.
/// </summary>
internal static unsafe partial class LuaApi
{
    /// <summary>
    /// Not a file name: the resolver registered by LuaLibrary.Load matches this text and returns
    /// the handle it opened, so Load must come before the first call here.
    /// </summary>
    public const string Library = "luajit";
    public const int Registry = -10000;
    public const int Globals = -10002;
    /// <summary>
    /// Upvalue n lies at Globals - n, so the first is at -10003.
    /// </summary>
    public const int FirstUpvalue = Globals - 1;

    /// <summary>
    /// Nil is a value that is present; for an index above the top, lua_type returns -1 instead.
    /// </summary>
    public const int Nil = 0;
    public const int Boolean = 1;
    public const int Number = 3;
    public const int Text = 4;
    public const int Table = 5;
    public const int Function = 6;
    public const int Object = 7;

    /// <summary>The type of LuaJIT's FFI objects: 64-bit numbers and vectors.</summary>
    public const int Record = 10;

    // These functions allocate, so they may collect garbage and call back.
    [LibraryImport(Library)] public static partial nint luaL_newstate();

    [LibraryImport(Library)] public static partial void luaL_openlibs(nint L);

    [LibraryImport(Library)] public static partial void lua_close(nint L);

    [LibraryImport(Library)] public static partial nint lua_atpanic(nint L, nint function);

    /// <summary>
    /// Pops the function and its arguments. It returns 0 on success, otherwise a code with one
    /// error value left on the stack; -1 results keeps all of them.
    /// </summary>
    [LibraryImport(Library)] public static partial int lua_pcall(nint L, int arguments, int results, int handler);

    [LibraryImport(Library)] public static partial int luaL_loadbuffer(nint L, byte* code, nint length, byte* name);

    /// <summary>
    /// Returns 0 if the stack can't grow. Pushes don't check for room themselves.
    /// </summary>
    [LibraryImport(Library)] public static partial int lua_checkstack(nint L, int count);

    [LibraryImport(Library)] public static partial void lua_pushlstring(nint L, byte* text, nint length);

    [LibraryImport(Library)] public static partial void lua_pushcclosure(nint L, nint function, int upvalues);

    [LibraryImport(Library)] public static partial void* lua_newuserdata(nint L, nint size);

    [LibraryImport(Library)] public static partial void lua_createtable(nint L, int list, int named);

    /// <summary>
    /// Pops the value, but a negative index counts while it is still there: a table just below it
    /// is at -2.
    /// </summary>
    [LibraryImport(Library)] public static partial void lua_rawseti(nint L, int index, int key);

    [LibraryImport(Library)] public static partial void lua_rawset(nint L, int index);

    [LibraryImport(Library)] public static partial int lua_setmetatable(nint L, int index);

    /// <summary>
    /// Pops the value and returns its key in the table, which lua_rawgeti reads back until
    /// luaL_unref releases it.
    /// </summary>
    [LibraryImport(Library)] public static partial int luaL_ref(nint L, int table);

    [LibraryImport(Library)] public static partial void luaL_unref(nint L, int table, int reference);

    [LibraryImport(Library)] public static partial void luaL_where(nint L, int level);

    [LibraryImport(Library)] public static partial int lua_gc(nint L, int what, int data);

    // These functions neither allocate nor call back, so they can be called without a GC transition.
    [DllImport(Library), SuppressGCTransition] public static extern int lua_gettop(nint L);

    [DllImport(Library), SuppressGCTransition] public static extern void lua_settop(nint L, int index);

    [DllImport(Library), SuppressGCTransition] public static extern int lua_type(nint L, int index);

    /// <summary>
    /// Only nil and false give 0; the number 0 and an empty text count as true.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] public static extern int lua_toboolean(nint L, int index);

    /// <summary>
    /// Gives 0 for a value that isn't convertible, so check lua_type first to tell it from a real
    /// 0.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] public static extern double lua_tonumber(nint L, int index);

    [DllImport(Library), SuppressGCTransition] public static extern void* lua_touserdata(nint L, int index);

    [DllImport(Library), SuppressGCTransition] public static extern nint lua_topointer(nint L, int index);

    /// <summary>Only for texts, since a number would be converted to a text in place.</summary>
    [DllImport(Library), SuppressGCTransition] public static extern byte* lua_tolstring(nint L, int index, nint* length);

    [DllImport(Library), SuppressGCTransition] public static extern nint lua_objlen(nint L, int index);

    /// <summary>
    /// Replaces the key on top with the value found, or nil, without calling metamethods.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawget(nint L, int index);

    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawgeti(nint L, int index, int key);

    [DllImport(Library), SuppressGCTransition] public static extern void lua_insert(nint L, int index);

    [DllImport(Library), SuppressGCTransition] public static extern void lua_remove(nint L, int index);

    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushvalue(nint L, int index);

    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnil(nint L);

    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnumber(nint L, double value);

    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushboolean(nint L, int value);

    /// <summary>
    /// Stores just the address, which Lua neither owns nor frees; its type code is 2, not Object.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushlightuserdata(nint L, void* value);
}
