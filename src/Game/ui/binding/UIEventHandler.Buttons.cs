namespace UIExtend;

/// <summary>Click listeners of buttons. Each function plays the button's click sound before it runs.</summary>
public sealed partial class UIEventHandler
{
    /// <summary>Replaces all click listeners of the button.</summary>
    public static Action? AddButtonClickListener(UiButton? button, LuaFunction luaFunc) =>
        GetHandler(button)?.DoAddButtonClickListener(luaFunc);

    /// <param name="regLuafunc">Whether <see cref="RemoveButtonClickListener"/> can remove the function.</param>
    public static Action? AddButtonClickListenerToHead(UiButton? button, LuaFunction luaFunc, bool regLuafunc = false) =>
        GetHandler(button)?.DoAddButtonClickListenerToHead(luaFunc, regLuafunc);

    /// <inheritdoc cref="AddButtonClickListenerToHead"/>
    public static Action? AddButtonClickListenerToTail(UiButton? button, LuaFunction luaFunc, bool regLuafunc = false) =>
        GetHandler(button)?.DoAddButtonClickListenerToTail(luaFunc, regLuafunc);

    public static void RemoveButtonClickListener(UiButton? button, LuaFunction? luaFunc) =>
        GetHandler(button)?.DoRemoveButtonClickListener(luaFunc);

    /// <summary>
    /// Registers a callback that the core added to the button itself, so that it keeps its position among the scripts' functions.
    /// </summary>
    public static void RegBtnCoreCallback(UiButton? button, Action callback) =>
        GetHandler(button)?.DoRegBtnCoreCallback(callback);

    /// <summary>The button's click list, created if it is missing.</summary>
    internal static UIEventHandlerDic? GetHandler(UiButton? button)
    {
        if (!button.Exists()) return null;
        var handler = button.Object.GetOrAdd<UIEventHandlerDic>();
        handler.target = button;
        return handler;
    }
}
