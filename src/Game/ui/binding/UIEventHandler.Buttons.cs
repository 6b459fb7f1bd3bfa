namespace UIExtend;

/// <summary>The click lists of buttons. Each function plays the button's click sound before it runs.</summary>
public sealed partial class UIEventHandler
{
    /// <summary>Makes the function the only one that a click runs.</summary>
    public static Action? AddButtonClickListener(UiButton? button, LuaFunction luaFunc) =>
        GetHandler(button)?.DoAddButtonClickListener(luaFunc);

    /// <param name="regLuafunc">Whether <see cref="RemoveButtonClickListener"/> shall find the function.</param>
    public static Action? AddButtonClickListenerToHead(UiButton? button, LuaFunction luaFunc, bool regLuafunc = false) =>
        GetHandler(button)?.DoAddButtonClickListenerToHead(luaFunc, regLuafunc);

    /// <inheritdoc cref="AddButtonClickListenerToHead"/>
    public static Action? AddButtonClickListenerToTail(UiButton? button, LuaFunction luaFunc, bool regLuafunc = false) =>
        GetHandler(button)?.DoAddButtonClickListenerToTail(luaFunc, regLuafunc);

    public static void RemoveButtonClickListener(UiButton? button, LuaFunction? luaFunc) =>
        GetHandler(button)?.DoRemoveButtonClickListener(luaFunc);

    /// <summary>
    /// Tells the click list of a callback that the core itself added to the button, so that it keeps its place among the scripts'
    /// functions.
    /// </summary>
    public static void RegBtnCoreCallback(UiButton? button, Action callback) => GetHandler(button)?.DoRegBtnCoreCallback(callback);

    /// <summary>The button's click list, made when it is missing.</summary>
    internal static UIEventHandlerDic? GetHandler(UiButton? button)
    {
        if (!button.Exists()) return null;
        var handler = button.Object.GetOrAdd<UIEventHandlerDic>();
        handler.target = button;
        return handler;
    }
}
