using System.Numerics;
using static Engine.LuaApi;

namespace Engine;

/// <summary>Vectors and 64-bit numbers, which LuaJIT stores as plain memory with a type number.</summary>
public static unsafe partial class LuaStack
{
    /// <summary>In the order in which the script side lists its constructors.</summary>
    private enum Records
    {
        Long,
        UnsignedLong,
        Vector2,
        Vector3,
        Vector4,
        Quaternion,
        Color,
        Count,
    }

    // The type number is stored six bytes before the content.
    private const int TypeOffset = -6;

    private static readonly ushort[] Types = new ushort[(int)Records.Count];

    /// <summary>Values from the core are constant and therefore have other types than those that scripts create.</summary>
    private static readonly ushort[] GivenTypes = new ushort[(int)Records.Count];
    private static readonly int[] Makers = new int[(int)Records.Count];

    /// <summary>The memory from which constructors read the content, as large as the largest record.</summary>
    internal static byte* Scratch { get; } = (byte*)System.Runtime.InteropServices.NativeMemory.AllocZeroed(16);

    /// <summary>Reads the list of constructors, one for each record, from the top of the stack.</summary>
    internal static void ReadConstructors(nint L)
    {
        for (var i = 0; i < Makers.Length; i++)
        {
            lua_rawgeti(L, -1, i + 1);
            Makers[i] = luaL_ref(L, Registry);
            foreach (var isOwn in (bool[])[true, false])
            {
                lua_rawgeti(L, Registry, Makers[i]);
                lua_pushboolean(L, isOwn ? 1 : 0);
                if (lua_pcall(L, 1, 1, 0) != 0) throw new LuaException(ReadText(L, -1)!);
                (isOwn ? Types : GivenTypes)[i] = TypeOf(lua_topointer(L, -1));
                lua_settop(L, -2);
            }
        }
    }

    private static void PushRecord<T>(nint L, Records kind, T value) where T : unmanaged
    {
        *(T*)Scratch = value;
        lua_rawgeti(L, Registry, Makers[(int)kind]);
        if (lua_pcall(L, 0, 1, 0) != 0) throw new ScriptArgumentException(ReadText(L, -1)!);
    }

    private static ushort TypeOf(nint content) => *(ushort*)(content + TypeOffset);

    private static bool IsRecord(nint L, int index, Records kind)
    {
        if (lua_type(L, index) != Record) return false;
        var type = TypeOf(lua_topointer(L, index));
        return type == Types[(int)kind] || type == GivenTypes[(int)kind];
    }

    /// <summary>The record's type; negative for other values.</summary>
    private static Records KindOf(nint L, int index)
    {
        var type = TypeOf(lua_topointer(L, index));
        return (Records)Math.Max(Array.IndexOf(Types, type), Array.IndexOf(GivenTypes, type));
    }

    private static bool IsLong(nint L, int index) => IsRecord(L, index, Records.Long) || IsRecord(L, index, Records.UnsignedLong);

    private static nint ReadRecord(nint L, int index, Records kind, string name) =>
        IsRecord(L, index, kind) ? lua_topointer(L, index) : throw Wrong(L, index, name);

    private static object ReadAnyRecord(nint L, int index)
    {
        var content = lua_topointer(L, index);
        return KindOf(L, index) switch
        {
            Records.Long => *(long*)content,
            Records.UnsignedLong => *(ulong*)content,
            Records.Vector2 => *(Vector2*)content,
            Records.Vector3 => *(Vector3*)content,
            Records.Vector4 => *(Vector4*)content,
            Records.Quaternion => *(Quaternion*)content,
            Records.Color => *(Color*)content,
            _ => throw Wrong(L, index, "value that the core can hold"),
        };
    }
}
