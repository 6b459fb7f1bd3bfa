using System.Runtime.CompilerServices;
using static Engine.LuaApi;

namespace Engine;

/// <summary>The content of a script object's own memory.</summary>
internal struct ObjectMark
{
    public const ulong Ours = 0x5363726970744F62;

    public ulong Sign;
    public int Handle;
}

/// <summary>
/// The core objects that scripts hold. While a script holds one, it is always the same script object. Finalizers can't report
/// when the scripts' garbage collector has removed one, since they fail if a script's stack is full, which would end the process;
/// instead, a weak table is checked after each collection. References to destroyed objects become weak, since a button whose
/// callback holds the button would otherwise never be freed.
/// </summary>
internal sealed unsafe class ScriptObjects
{
    private const int SweptInFrame = 100;

    /// <summary>
    /// The key of an object in the weak table that nothing else refers to: it disappears with every collection.
    /// </summary>
    private const int Canary = -1;

    /// <summary>Static for speed, since every call from a script reads it; it belongs to the live state.</summary>
    private static object?[] objects = [];

    private readonly Dictionary<object, int> handles = new(ReferenceEqualityComparer.Instance);
    private readonly ConditionalWeakTable<object, StrongBox<int>> handlesOfDestroyed = [];
    private readonly Stack<int> free = [];
    private readonly ScriptClasses classes;

    /// <summary>The weak table of the scripts, from handles to script objects.</summary>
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

    /// <summary>Checks some of the objects, in turns, for destroyed ones.</summary>
    public void ReleaseDestroyed()
    {
        for (var i = Math.Min(SweptInFrame, used); i > 0; i--)
        {
            swept = (swept + 1) % used;
            if (objects[swept] is not Destroyable { IsDestroyed: true } destroyed) continue;
            objects[swept] = new WeakReference<object>(destroyed);
            handles.Remove(destroyed);
            handlesOfDestroyed.AddOrUpdate(destroyed, new StrongBox<int>(swept));
        }
    }

    /// <summary>Releases objects that the scripts' garbage collector has removed since the last call.</summary>
    public void ReleaseCollected(nint L)
    {
        lua_rawgeti(L, Registry, known);
        if (!IsKnown(L, Canary))
        {
            for (var handle = 0; handle < used; handle++)
                if (objects[handle] is not null && !IsKnown(L, handle)) Release(handle);
            lua_createtable(L, 0, 0);
            lua_rawseti(L, -2, Canary);
        }
        lua_settop(L, -2);
    }

    public void Push(nint L, object value)
    {
        if (TryPushKnown(L, value)) return;
        var mark = (ObjectMark*)lua_newuserdata(L, sizeof(ObjectMark));
        // Creating the object may have collected garbage, and a finalizer may have requested the same object.
        if (TryPushKnown(L, value))
        {
            lua_remove(L, -2);
            return;
        }
        if (!TryFind(value, out var handle)) handle = Take(L);
        *mark = new ObjectMark { Sign = ObjectMark.Ours, Handle = handle };
        objects[handle] = value;
        handles[value] = handle;
        lua_rawgeti(L, Registry, known);
        lua_pushvalue(L, -2);
        lua_rawseti(L, -2, handle);
        lua_settop(L, -2);
        lua_rawgeti(L, Registry, classes.Look(L, value.GetType()));
        lua_setmetatable(L, -2);
    }

    /// <summary>Called when the scripts have ended.</summary>
    public static void Clear() => objects = [];

    /// <summary>Whether the table on top of the stack has an object for the handle.</summary>
    private static bool IsKnown(nint L, int handle)
    {
        lua_rawgeti(L, -1, handle);
        var isKnown = lua_type(L, -1) != Nil;
        lua_settop(L, -2);
        return isKnown;
    }

    private bool TryPushKnown(nint L, object value)
    {
        if (!TryFind(value, out var handle)) return false;
        lua_rawgeti(L, Registry, known);
        lua_rawgeti(L, -1, handle);
        lua_remove(L, -2);
        if (lua_type(L, -1) != Nil) return true;
        lua_settop(L, -2);
        return false;
    }

    private bool TryFind(object value, out int handle)
    {
        if (handles.TryGetValue(value, out handle)) return true;
        if (value is not Destroyable { IsDestroyed: true } || !handlesOfDestroyed.TryGetValue(value, out var known)) return false;
        handle = known.Value;
        return true;
    }

    private int Take(nint L)
    {
        // A script may create many objects in one frame.
        if (free.Count == 0 && used == objects.Length) ReleaseCollected(L);
        if (free.TryPop(out var handle)) return handle;
        if (used == objects.Length) Array.Resize(ref objects, used * 2);
        return used++;
    }

    private void Release(int handle)
    {
        var value = objects[handle];
        objects[handle] = null;
        free.Push(handle);
        if (value is WeakReference<object> weak && !weak.TryGetTarget(out value)) return;
        handles.Remove(value!);
        // Another object may get the handle while the destroyed one is still in use.
        if (value is Destroyable { IsDestroyed: true }) handlesOfDestroyed.Remove(value);
    }
}
