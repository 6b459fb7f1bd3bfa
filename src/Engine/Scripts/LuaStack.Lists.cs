using System.Collections;
using System.Numerics;
using static Engine.LuaApi;

namespace Engine;

/// <summary>
/// Lists are passed as tables. An array that belongs to a core object stays with the core, so that a script's changes affect it.
/// </summary>
public static unsafe partial class LuaStack
{
    /// <summary>Copies the list part of a table; a core list is used without a copy.</summary>
    /// <param name="read">Reads an item; needed for nested lists and for optional items.</param>
    public static T[]? ReadArray<T>(nint L, int index, Func<nint, int, T>? read = null)
    {
        var isTable = lua_type(L, index) == Table;
        if (!isTable)
        {
            if (IsNone(L, index)) return null;
            if (ReadObject(L, index) is T[] own) return own;
            PushItems(L, ReadObject(L, index) as Array ?? throw Wrong(L, index, "table"));
        }
        var table = isTable ? index : lua_gettop(L);
        var array = new T[(int)lua_objlen(L, table)];
        var i = 0;
        try
        {
            for (; i < array.Length; i++)
            {
                lua_rawgeti(L, table, i + 1);
                array[i] = ReadItem(L, lua_gettop(L), read);
                lua_settop(L, -2);
            }
        }
        catch (ScriptArgumentException problem)
        {
            throw problem.Of($"item {i + 1}", index);
        }
        if (!isTable) lua_settop(L, -2);
        return array;
    }

    /// <typeparam name="TList">A list type or an interface of it.</typeparam>
    public static TList? ReadList<T, TList>(nint L, int index, Func<nint, int, T>? read = null) where TList : class
    {
        if (IsNone(L, index)) return null;
        if (ReadObject(L, index) is TList own) return own;
        return (TList)(object)new List<T>(ReadArray(L, index, read)!);
    }

    /// <summary>Reads all arguments from an index on, including nil.</summary>
    public static T[] ReadRest<T>(nint L, int index, Func<nint, int, T>? read = null)
    {
        var rest = new T[Math.Max(lua_gettop(L) - index + 1, 0)];
        for (var i = 0; i < rest.Length; i++) rest[i] = ReadItem(L, index + i, read);
        return rest;
    }

    /// <summary>Passes a result. An array becomes a new table for the script; other lists stay core objects.</summary>
    public static void PushArray<T>(nint L, T[]? array)
    {
        if (array is null)
        {
            lua_pushnil(L);
            return;
        }
        lua_createtable(L, array.Length, 0);
        for (var i = 0; i < array.Length; i++)
        {
            Push(L, array[i]);
            lua_rawseti(L, -2, i + 1);
        }
    }

    /// <summary>Passes an array that a field or property holds.</summary>
    public static void PushKept(nint L, Array? array)
    {
        if (array is null) lua_pushnil(L);
        else LuaState.Live.Objects.Push(L, array);
    }

    /// <summary>Copies a list's items back to the table that it was read from. Core lists need no copy.</summary>
    public static void WriteBack<T>(nint L, int index, IReadOnlyList<T>? list)
    {
        if (list is null || lua_type(L, index) != Table) return;
        for (var i = Math.Max(list.Count, (int)lua_objlen(L, index)); i > 0; i--)
        {
            if (i <= list.Count) Push(L, list[i - 1]);
            else lua_pushnil(L);
            lua_rawseti(L, index, i);
        }
    }

    /// <summary>Converts a core list or map to a table; other values are returned unchanged.</summary>
    internal static int CopyItems(nint L)
    {
        switch (ReadObject(L, 1))
        {
            // First, since an ordered map is a list too.
            case IDictionary map:
                lua_createtable(L, 0, map.Count);
                foreach (DictionaryEntry entry in map)
                {
                    Push(L, entry.Key);
                    Push(L, entry.Value);
                    lua_rawset(L, -3);
                }
                break;
            case Array array: PushItems(L, array); break;
            case IList list:
                lua_createtable(L, list.Count, 0);
                for (var i = 0; i < list.Count; i++)
                {
                    Push(L, list[i]);
                    lua_rawseti(L, -2, i + 1);
                }
                break;
        }
        return 1;
    }

    internal static int CountItems(nint L)
    {
        lua_pushnumber(L, Self<Array>(L).Length);
        return 1;
    }

    internal static int GetItem(nint L)
    {
        var (array, place) = (Self<Array>(L), ReadPlace(L));
        if (place < 0 || place >= array.Length) lua_pushnil(L);
        else PushItem(L, array, place);
        return 1;
    }

    internal static int SetItem(nint L)
    {
        var (array, place) = (Self<Array>(L), ReadPlace(L));
        if (place < 0 || place >= array.Length)
            throw new ScriptArgumentException(
                $"there is no place {place + 1} among {array.Length}; give a whole new table for more");
        switch (array)
        {
            case string?[] texts: texts[place] = ReadText(L, 3); break;
            case int[] numbers: numbers[place] = Read<int>(L, 3); break;
            case float[] numbers: numbers[place] = Read<float>(L, 3); break;
            case long[] numbers: numbers[place] = Read<long>(L, 3); break;
            case bool[] flags: flags[place] = Read<bool>(L, 3); break;
            case int[]?[] lists: lists[place] = ReadArray<int>(L, 3); break;
            case float[]?[] lists: lists[place] = ReadArray<float>(L, 3); break;
            case string?[]?[] lists: lists[place] = ReadArray<string?>(L, 3); break;
            case Vector3[] vectors: vectors[place] = Read<Vector3>(L, 3); break;
            default:
                var (value, kind) = (ReadAny(L, 3), array.GetType().GetElementType()!);
                if (value is null ? kind.IsValueType : !kind.IsInstanceOfType(value)) throw Wrong(L, 3, kind.Name);
                array.SetValue(value, place);
                break;
        }
        return 0;
    }

    private static int ReadPlace(nint L)
    {
        if (lua_type(L, 2) == Number) return (int)lua_tonumber(L, 2) - 1;
        var key = lua_type(L, 2) == Text ? ReadText(L, 2) : Describe(L, 2);
        throw new ScriptArgumentException($"the items of a list have numbers; there is no '{key}'");
    }

    private static void PushItems(nint L, Array array)
    {
        lua_createtable(L, array.Length, 0);
        for (var i = 0; i < array.Length; i++)
        {
            PushItem(L, array, i);
            lua_rawseti(L, -2, i + 1);
        }
    }

    private static void PushItem(nint L, Array array, int place)
    {
        switch (array)
        {
            case int[] numbers: lua_pushnumber(L, numbers[place]); break;
            case float[] numbers: lua_pushnumber(L, numbers[place]); break;
            case string?[] texts: Push(L, texts[place]); break;
            default:
                if (array.GetValue(place) is Array inner and not byte[]) PushKept(L, inner);
                else Push(L, array.GetValue(place));
                break;
        }
    }

    private static T ReadItem<T>(nint L, int index, Func<nint, int, T>? read) =>
        read is not null ? read(L, index) : typeof(T) == typeof(object) ? (T)ReadAny(L, index)! : Read<T>(L, index);
}
