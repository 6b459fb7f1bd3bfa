using System.Runtime.CompilerServices;
using static Engine.LuaApi;

namespace Engine;

/// <summary>What lies in a script object's own memory.</summary>
internal struct ObjectMark
{
    public const ulong Ours = 0x5363726970744F62;

    public ulong Sign;
    public int Handle;
}

/// <summary>
/// The core's objects that scripts hold. While a script holds one it is always the same script object. The garbage collector of
/// the scripts gives back a handle; until then it is not used again, for a dying script object may still stand in some table.
/// What the engine has destroyed is held weakly: a button whose callback holds the button would stay for ever otherwise.
/// </summary>
internal sealed unsafe class ScriptObjects
{
    private const int SweptInFrame = 100;

    /// <summary>Of the one living state: every call of a script looks here first.</summary>
    private static object?[] objects = [];

    private readonly Dictionary<object, int> handles = new(ReferenceEqualityComparer.Instance);
    private readonly ConditionalWeakTable<object, StrongBox<int>> handlesOfDestroyed = [];
    private readonly Stack<int> free = [];
    private readonly ScriptClasses classes;

    /// <summary>A table of the scripts from handles to script objects that does not keep them alive.</summary>
    private readonly int known;
    private int used;
    private int swept;

    public ScriptObjects(ScriptClasses classes, int known)
    {
        this.classes = classes;
        this.known = known;
        objects = new object?[1024];
    }

    public int Count => used - free.Count;

    public static object? Find(ObjectMark* mark)
    {
        var found = mark is not null && mark->Sign == ObjectMark.Ours ? objects[mark->Handle] : null;
        return found is WeakReference<object> destroyed ? destroyed.TryGetTarget(out found) ? found : Vanished.Instance : found;
    }

    /// <summary>Looks at some of the objects, all in turn, for those that were destroyed.</summary>
    public void LetGoOfDestroyed()
    {
        for (var i = Math.Min(SweptInFrame, used); i > 0; i--)
        {
            swept = (swept + 1) % used;
            if (objects[swept] is not Destroyable { IsDestroyed: true } destroyed) continue;
            // One that waits for the garbage collector is not what the scripts hold.
            if (!handles.TryGetValue(destroyed, out var current) || current != swept) continue;
            objects[swept] = new WeakReference<object>(destroyed);
            handles.Remove(destroyed);
            handlesOfDestroyed.AddOrUpdate(destroyed, new StrongBox<int>(swept));
        }
    }

    public void Push(nint L, object value)
    {
        if (TryFind(value, out var handle))
        {
            lua_rawgeti(L, Registry, known);
            lua_rawgeti(L, -1, handle);
            lua_remove(L, -2);
            if (lua_type(L, -1) != Nil) return;
            lua_settop(L, -2);
        }
        // Making it may collect garbage, which gives back handles.
        var mark = (ObjectMark*)lua_newuserdata(L, sizeof(ObjectMark));
        handle = Take();
        *mark = new ObjectMark { Sign = ObjectMark.Ours, Handle = handle };
        objects[handle] = value;
        handles[value] = handle;
        lua_rawgeti(L, Registry, classes.Look(L, value.GetType()));
        lua_setmetatable(L, -2);
        lua_rawgeti(L, Registry, known);
        lua_pushvalue(L, -2);
        lua_rawseti(L, -2, handle);
        lua_settop(L, -2);
    }

    public void Release(ObjectMark* mark)
    {
        if (mark is null || mark->Sign != ObjectMark.Ours) return;
        var handle = mark->Handle;
        var value = objects[handle]!;
        mark->Sign = 0;
        objects[handle] = null;
        free.Push(handle);
        if (handles.TryGetValue(value, out var current) && current == handle) handles.Remove(value);
        // Another object may get the handle, and the destroyed one still come by.
        if (value is WeakReference<object> weak && weak.TryGetTarget(out var destroyed)
            && handlesOfDestroyed.TryGetValue(destroyed, out var last) && last.Value == handle) handlesOfDestroyed.Remove(destroyed);
    }

    private bool TryFind(object value, out int handle)
    {
        if (handles.TryGetValue(value, out handle)) return true;
        if (value is not Destroyable { IsDestroyed: true } || !handlesOfDestroyed.TryGetValue(value, out var known)) return false;
        handle = known.Value;
        return true;
    }

    private int Take()
    {
        if (free.TryPop(out var handle)) return handle;
        if (used == objects.Length) Array.Resize(ref objects, used * 2);
        return used++;
    }
}
