namespace UIExtend;

/// <summary>
/// Binds script functions to the events of objects and controls. Where something can be unbound again, the result is the action
/// that does it; without a target nothing is bound and the result is null.
/// </summary>
[ForScripts]
public sealed partial class UIEventHandler : UIEventHandlerBase
{
    /// <summary>Makes the function the only listener of the event.</summary>
    public static Action? AddSingleListener(SceneObject? target, UIEventType type, LuaFunction luaFunc)
    {
        AddSingleListener(target, type, new ScriptListener(luaFunc).Call);
        return null;
    }

    /// <summary>Unbound by <see cref="UIEventHandlerBase.RemoveListener"/>, as is the next one.</summary>
    public static Action? AddListener(SceneObject? target, UIEventType type, LuaFunction luaFunc) =>
        AddListenerAndReg(target, type, new ScriptListener(luaFunc).Call, addToHead: false, luaFunc);

    public static Action? AddListenerToHead(SceneObject? target, UIEventType type, LuaFunction luaFunc) =>
        AddListenerAndReg(target, type, new ScriptListener(luaFunc).Call, addToHead: true, luaFunc);

    /// <summary>The function and a click sound when it goes on replace all listeners of the toggle.</summary>
    public static Action? AddToggleListener(UiToggle? toggle, LuaFunction luaFunc)
    {
        if (!toggle.Exists()) return null;
        var listener = new ScriptListener(luaFunc);
        toggle.Changed = isOn =>
        {
            if (isOn) PlayClickSound(toggle.Object);
            listener.Call(toggle, isOn);
        };
        return listener.UndoneBy(() => toggle.Changed = null);
    }

    /// <summary>The function sees every typed character; whatever it answers, the character is written.</summary>
    public static Action? AddInputValidateListener(UiInputField? input, LuaFunction luaFunc)
    {
        if (!input.Exists()) return null;
        var listener = new ScriptListener(luaFunc);
        input.Validate = (text, index, added) =>
        {
            listener.Call(input, text, index, added);
            return added;
        };
        return listener.UndoneBy(() => input.Validate = null);
    }

    public static Action? AddInputChangeListener(UiInputField? input, LuaFunction luaFunc) => !input.Exists() ? null
        : Bind<Action<string>>(luaFunc, l => text => l.Call(input, text), c => input.Changed += c, c => input.Changed -= c);

    public static Action? AddInputendEditListener(UiInputField? input, LuaFunction luaFunc) => !input.Exists() ? null
        : Bind<Action<string>>(luaFunc, l => text => l.Call(input, text), c => input.Ended += c, c => input.Ended -= c);

    public static Action? AddDropdownListener(UiDropDown? dropdown, LuaFunction luaFunc) => !dropdown.Exists() ? null
        : Bind<Action<int>>(luaFunc, static l => l.Call, c => dropdown.Changed += c, c => dropdown.Changed -= c);

    public static Action? AddSliderValueChangeListener(UiSlider? slider, LuaFunction luaFunc) => !slider.Exists() ? null
        : Bind<Action<float>>(luaFunc, l => value => l.Call(slider, value), c => slider.Changed += c, c => slider.Changed -= c);

    public static Action? AddScrollRectValueChangeListener(UiScrollView? scroll, LuaFunction luaFunc) => !scroll.Exists() ? null
        : Bind<Action<Vector2>>(luaFunc, static l => l.Call, c => scroll.Moved += c, c => scroll.Moved -= c);

    /// <summary>Runs what an adder returned.</summary>
    public static void DoClean(Action? clean) => clean?.Invoke();

    /// <summary>Does nothing; scripts call it.</summary>
    public static void SaveLuaFunc(LuaFunction? luaFunc, string? name) { }

    /// <summary>Does nothing; scripts call it.</summary>
    public static void LoadLuaFunc(LuaFunction? luaFunc) { }

    /// <param name="callbackOf">What the event calls to have the function hear of it.</param>
    private static Action Bind<T>(LuaFunction luaFunc, Func<ScriptListener, T> callbackOf, Action<T> bind, Action<T> unbind) where T : Delegate
    {
        var listener = new ScriptListener(luaFunc);
        var callback = callbackOf(listener);
        bind(callback);
        return listener.UndoneBy(() => unbind(callback));
    }
}
