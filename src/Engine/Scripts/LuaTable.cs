using static Engine.LuaApi;

namespace Engine;

/// <summary>
/// A script table that the core holds. Only its own entries are visible, not those of a metatable. The same table is always
/// equal, so it can be a dictionary key.
/// </summary>
public sealed class LuaTable : IEquatable<LuaTable>
{
    private readonly ScriptReferences owner;
    private readonly nint place;
    private readonly int reference;

    internal LuaTable(ScriptReferences owner, nint L, int index)
    {
        this.owner = owner;
        place = lua_topointer(L, index);
        reference = owner.Take(L, index);
    }

    ~LuaTable() => owner.Drop(0, reference);

    /// <summary>The length of the list part.</summary>
    public int Count
    {
        get
        {
            var L = Open();
            var count = (int)lua_objlen(L, -1);
            lua_settop(L, -2);
            return count;
        }
    }

    /// <summary>An entry of the list part, counted from 1.</summary>
    public object? this[int index] => Get(index);

    public object? this[string key] => Get(key);

    /// <summary>The list part in order.</summary>
    public object?[] ToArray()
    {
        var list = new object?[Count];
        for (var i = 0; i < list.Length; i++) list[i] = Get(i + 1);
        return list;
    }

    public bool Equals(LuaTable? other) => other is not null && place == other.place && owner == other.owner;

    public override bool Equals(object? other) => Equals(other as LuaTable);

    public override int GetHashCode() => place.GetHashCode();

    internal void Push(nint L)
    {
        if (owner.IsAlive) lua_rawgeti(L, Registry, reference);
        else lua_pushnil(L);
    }

    private object? Get<T>(T key)
    {
        var L = Open();
        var table = lua_gettop(L);
        try
        {
            LuaStack.Push(L, key);
            lua_rawget(L, table);
            return LuaStack.ReadAny(L, table + 1);
        }
        catch (ScriptArgumentException problem)
        {
            throw problem.Of($"'{key}' of a table");
        }
        finally
        {
            lua_settop(L, table - 1);
        }
    }

    /// <summary>Pushes the table on the stack and returns the stack.</summary>
    private nint Open()
    {
        if (!owner.IsAlive) ScriptReferences.RefuseEnded();
        var L = LuaState.Stack;
        Push(L);
        return L;
    }
}
