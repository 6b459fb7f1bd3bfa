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
/// The core's objects that scripts hold. While a script holds one it is always the same script object. Nothing tells when the
/// scripts' garbage collector takes one: finalizers fail where a script's stack is full, and that would end the process. So the
/// table that does not keep them alive is looked through once the collector has been round.
/// What the engine has destroyed is held weakly: a button whose callback holds the button would stay for ever otherwise.
/// </summary>
internal sealed unsafe class ScriptObjects
{
    private const int SweptInFrame = 100;

    /// <summary>
    /// The place of an object in the table below that has no other reference: it is gone after every run of the collector.
    /// </summary>
    private const int Canary = -1;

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
            objects[swept] = new WeakReference<object>(destroyed);
            handles.Remove(destroyed);
            handlesOfDestroyed.AddOrUpdate(destroyed, new StrongBox<int>(swept));
        }
    }

    /// <summary>Lets go of what the scripts' garbage collector has taken since the last time.</summary>
    public void LetGoOfCollected(nint L)
    {
        lua_rawgeti(L, Registry, known);
        if (!IsKnown(L, Canary))
        {
            for (var handle = 0; handle < used; handle++)
                if (objects[handle] is not null && !IsKnown(L, handle)) LetGo(handle);
            lua_createtable(L, 0, 0);
            lua_rawseti(L, -2, Canary);
        }
        lua_settop(L, -2);
    }

    public void Push(nint L, object value)
    {
        if (TryPushKnown(L, value)) return;
        var mark = (ObjectMark*)lua_newuserdata(L, sizeof(ObjectMark));
        // Making it may have collected garbage, and a finalizer asked for the same object.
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

    /// <summary>The scripts have ended.</summary>
    public static void Clear() => objects = [];

    /// <summary>Whether there is a script object for the handle in the table on top of the stack.</summary>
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
        // A script may make many in one frame.
        if (free.Count == 0 && used == objects.Length) LetGoOfCollected(L);
        if (free.TryPop(out var handle)) return handle;
        if (used == objects.Length) Array.Resize(ref objects, used * 2);
        return used++;
    }

    private void LetGo(int handle)
    {
        var value = objects[handle];
        objects[handle] = null;
        free.Push(handle);
        if (value is WeakReference<object> weak && !weak.TryGetTarget(out value)) return;
        handles.Remove(value!);
        // Another object may get the handle, and the destroyed one still come by.
        if (value is Destroyable { IsDestroyed: true }) handlesOfDestroyed.Remove(value);
    }
}
