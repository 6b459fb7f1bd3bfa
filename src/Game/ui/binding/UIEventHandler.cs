namespace UIExtend;

/// <summary>
/// Binds script functions to the events of objects and controls. The result unbinds the function; it is null where that isn't
/// possible or where the target is missing.
/// </summary>
[ForScripts]
public sealed partial class UIEventHandler : UIEventHandlerBase
{
    /// <summary>Replaces all listeners of the event.</summary>
    public static Action? AddSingleListener(SceneObject? target, UIEventType type, LuaFunction luaFunc)
    {
        AddSingleListener(target, type, new ScriptListener(luaFunc).Call);
        return null;
    }

    /// <summary>Adds a listener that <see cref="UIEventHandlerBase.RemoveListener"/> removes.</summary>
    public static Action? AddListener(SceneObject? target, UIEventType type, LuaFunction luaFunc) =>
        AddListenerAndReg(target, type, new ScriptListener(luaFunc).Call, addToHead: false, luaFunc);

    public static Action? AddListenerToHead(SceneObject? target, UIEventType type, LuaFunction luaFunc) =>
        AddListenerAndReg(target, type, new ScriptListener(luaFunc).Call, addToHead: true, luaFunc);

    /// <summary>
    /// Replaces all listeners of the toggle by the function, with a click sound when the toggle is switched on.
    /// </summary>
    public static Action? AddToggleListener(UiToggle? toggle, LuaFunction luaFunc)
    {
        if (!toggle.Exists()) return null;
        var listener = new ScriptListener(luaFunc);
        toggle.Changed = isOn =>
        {
            if (isOn) PlayClickSound(toggle.Object);
            listener.Call(toggle, isOn);
        };
        return listener.UndoneBy(toggle, () => toggle.Changed = null);
    }

    /// <summary>The function gets every typed character. Its result is ignored: the character is always written.</summary>
    public static Action? AddInputValidateListener(UiInputField? input, LuaFunction luaFunc)
    {
        if (!input.Exists()) return null;
        var listener = new ScriptListener(luaFunc);
        input.Validate = (text, index, added) =>
        {
            listener.Call(input, text, index, added);
            return added;
        };
        return listener.UndoneBy(input, () => input.Validate = null);
    }

    public static Action? AddInputChangeListener(UiInputField? input, LuaFunction luaFunc) => !input.Exists() ? null
        : Bind<Action<string>>(
            input, luaFunc, l => text => l.Call(input, text), c => input.Changed += c, c => input.Changed -= c);

    public static Action? AddInputendEditListener(UiInputField? input, LuaFunction luaFunc) => !input.Exists() ? null
        : Bind<Action<string>>(
            input, luaFunc, l => text => l.Call(input, text), c => input.Ended += c, c => input.Ended -= c);

    public static Action? AddDropdownListener(UiDropDown? dropdown, LuaFunction luaFunc) => !dropdown.Exists() ? null
        : Bind<Action<int>>(dropdown, luaFunc, static l => l.Call, c => dropdown.Changed += c, c => dropdown.Changed -= c);

    public static Action? AddSliderValueChangeListener(UiSlider? slider, LuaFunction luaFunc) => !slider.Exists() ? null
        : Bind<Action<float>>(
            slider, luaFunc, l => value => l.Call(slider, value), c => slider.Changed += c, c => slider.Changed -= c);

    public static Action? AddScrollRectValueChangeListener(UiScrollView? scroll, LuaFunction luaFunc) => !scroll.Exists() ? null
        : Bind<Action<Vector2>>(scroll, luaFunc, static l => l.Call, c => scroll.Moved += c, c => scroll.Moved -= c);

    /// <summary>Calls the action that one of the methods above returned.</summary>
    public static void DoClean(Action? clean) => clean?.Invoke();

    /// <summary>Does nothing; it exists for the scripts.</summary>
    public static void SaveLuaFunc(LuaFunction? luaFunc, string? name) { }

    /// <summary>Does nothing; it exists for the scripts.</summary>
    public static void LoadLuaFunc(LuaFunction? luaFunc) { }

    /// <param name="callbackOf">Creates the event's callback, which calls the function.</param>
    private static Action Bind<T>(
        Component control, LuaFunction luaFunc, Func<ScriptListener, T> callbackOf, Action<T> bind, Action<T> unbind)
        where T : Delegate
    {
        var listener = new ScriptListener(luaFunc);
        var callback = callbackOf(listener);
        bind(callback);
        return listener.UndoneBy(control, () => unbind(callback));
    }
}
