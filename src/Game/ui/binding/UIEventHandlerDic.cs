/*
 * Keeps a button's click functions in order and writes them to the button's Clicked delegate.
 * UIEventHandler.GetHandler creates the component and sets `target` before it calls a method here.
 * Adding goes through Insert, which rebuilds Clicked from btnCallList; removing takes a call out
 * of both.
 */
namespace UIExtend;

/// <summary>
/// The ordered click listeners of the button on its object. Whenever a function is added, the list replaces the button's own
/// listeners.
/// </summary>
public sealed class UIEventHandlerDic : Component
{
    public readonly List<Action> btnCallList = [];
    /// <summary>
    /// Holds only functions added with regLuafunc set, since a removal by function needs the
    /// wrapped call.
    /// </summary>
    public readonly Dictionary<LuaFunction, Action> luafuncCallDic = [];

    internal UiButton target = null!;

    internal Action DoAddButtonClickListener(LuaFunction luaFunc)
    {
        btnCallList.Clear();
        return Insert(0, luaFunc, regLuafunc: false);
    }

    internal Action DoAddButtonClickListenerToHead(LuaFunction luaFunc, bool regLuafunc) => Insert(0, luaFunc, regLuafunc);

    internal Action DoAddButtonClickListenerToTail(LuaFunction luaFunc, bool regLuafunc) =>
        Insert(btnCallList.Count, luaFunc, regLuafunc);

    /// <summary>
    /// Leaves Clicked alone, as the core has already added the callback there. Listing it lets the
    /// next Insert put it back: after a registered C, A at the head and B at the tail run as A, C,
    /// B.
    /// </summary>
    internal void DoRegBtnCoreCallback(Action callback)
    {
        btnCallList.Clear();
        btnCallList.Add(callback);
    }

    internal void DoRemoveButtonClickListener(LuaFunction? luaFunc)
    {
        if (luaFunc is not null && luafuncCallDic.Remove(luaFunc, out var call)) Remove(call);
    }

    private Action Insert(int place, LuaFunction luaFunc, bool regLuafunc)
    {
        var listener = new ScriptListener(luaFunc);
        Action call = () =>
        {
            UIEventHandlerBase.PlayClickSound(Object);
            listener.Call(Object);
        };
        btnCallList.Insert(place, call);
        if (regLuafunc) luafuncCallDic[luaFunc] = call;
        // A delegate can only be appended to, so a place at the head needs a full rebuild.
        // Listeners missing from the list are lost here.
        target.Clicked = null;
        foreach (var each in btnCallList) target.Clicked += each;
        return listener.UndoneBy(this, () =>
        {
            Remove(call);
            if (listener.Function is { } bound) luafuncCallDic.Remove(bound);
        });
    }

    private void Remove(Action call)
    {
        // Taken from the list too, or the next Insert would bring the call back.
        btnCallList.Remove(call);
        target.Clicked -= call;
    }
}
