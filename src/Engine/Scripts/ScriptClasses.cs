/*
 * Describes C# classes to the script side lazily and keeps the registry reference of each one's
 * metatable. Add only records classes; Know, by name, and Look, by an object's type, both end in
 * Describe. That describes the parent class first, calls the script function behind define, then
 * hands over the members one at a time. The cached references let later requests skip all of this.
 */
using static Engine.LuaApi;

namespace Engine;

/// <summary>
/// The classes for scripts. Each is described to the script side at its first use, by name or by one of its objects.
/// </summary>
/// <param name="define">The script function that creates a class.</param>
internal sealed unsafe class ScriptClasses(int define)
{
    private readonly Dictionary<string, ScriptClass> byName = [];
    private readonly Dictionary<Type, ScriptClass> byType = [];
    private readonly Dictionary<ScriptClass, int> metatables = [];
    private readonly Dictionary<Type, int> ofObjects = [];

    public void Add(ScriptClass[] classes)
    {
        foreach (var one in classes)
        {
            if (!byName.TryAdd(one.Name, one))
                throw new ArgumentException(
                    $"Two classes for scripts are named \"{one.Name}\": {byName[one.Name].Type} and {one.Type}.");
            // Unlike a repeated name, a repeated type doesn't throw: the later class replaces the
            // earlier one here.
            byType[one.Type] = one;
        }
    }

    /// <summary>Whether the class exists; if so, describes it to the script side.</summary>
    public bool Know(nint L, string name)
    {
        if (!byName.TryGetValue(name, out var found)) return false;
        Describe(L, found);
        return true;
    }

    /// <summary>The metatable for objects of a type: that of the nearest class for scripts.</summary>
    public int Look(nint L, Type type)
    {
        // The answer is kept per runtime type, so a class added later doesn't change types already
        // looked up.
        if (ofObjects.TryGetValue(type, out var metatable)) return metatable;
        return ofObjects[type] = Describe(L, Nearest(type)!);
    }

    private ScriptClass? Nearest(Type? type)
    {
        // Stops before object so that interfaces are tried ahead of the general fallback. For
        // Action, the walk passes MulticastDelegate and finds the class of Delegate.
        for (var at = type; at is not null && at != typeof(object); at = at.BaseType)
            if (byType.TryGetValue(at, out var found)) return found;
        foreach (var face in type?.GetInterfaces() ?? [])
            if (byType.TryGetValue(face, out var found)) return found;
        return byType.GetValueOrDefault(typeof(object));
    }

    private int Describe(nint L, ScriptClass described)
    {
        if (metatables.TryGetValue(described, out var metatable)) return metatable;
        // Nearest(null) returns the class of object, so without this case that class would be its
        // own parent and the recursion wouldn't end.
        var parent = described.Type == typeof(object) ? null : Nearest(described.Type.BaseType);
        if (parent is not null) Describe(L, parent);

        var handler = LuaState.BeginCall(L);
        lua_rawgeti(L, Registry, define);
        LuaStack.Push(L, described.Name);
        LuaStack.Push(L, parent?.Name);
        LuaState.EndCall(L, handler, arguments: 2, results: 2);
        // luaL_ref pops the top value, so the second result, the function that adds members, is
        // taken before the metatable.
        var add = luaL_ref(L, Registry);
        metatables[described] = metatable = luaL_ref(L, Registry);

        foreach (var member in described.Members()) Add(L, add, described.Name, member);
        luaL_unref(L, Registry, add);
        return metatable;
    }

    private static void Add(nint L, int add, string owner, in ScriptMember member)
    {
        var handler = LuaState.BeginCall(L);
        lua_rawgeti(L, Registry, add);
        LuaStack.Push(L, member.Kind.ToString());
        LuaStack.Push(L, member.Name);
        // Text comes first, since a text constant would otherwise be pushed as its Value, 0 by
        // default.
        if (member.Text is not null) LuaStack.Push(L, member.Text);
        else if (member.Kind == ScriptMemberKind.Constant) lua_pushnumber(L, member.Value);
        else if (member.Signature.Length > 0) lua_pushlightuserdata(L, (void*)member.Code);
        else
        {
            // In a method the object takes stack index 1, so first is 2, and
            // ScriptArgumentException.Describe reports index 3 as argument #2. With 0, no argument
            // number is given.
            var (name, first) = member.Kind switch
            {
                _ when member.Name.StartsWith("__", StringComparison.Ordinal) => (owner, 2),
                ScriptMemberKind.Method => ($"{owner}:{member.Name}", 2),
                ScriptMemberKind.ClassMethod => ($"{owner}.{member.Name}", 1),
                ScriptMemberKind.Constructor => (owner, 1),
                _ => ($"{owner}.{member.Name}", 0),
            };
            LuaState.PushMember(L, member.Code, name, first);
        }
        LuaStack.Push(L, member.Signature.Length > 0 ? member.Signature : null);
        LuaState.EndCall(L, handler, arguments: 4, results: 0);
    }
}
