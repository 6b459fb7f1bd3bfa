namespace UIExtend;

/// <summary>
/// Receives the interface's events on its object and calls the callbacks of each event's slot. It is created with the first
/// listener of an object.
/// </summary>
[ForScripts]
public partial class UIEventHandlerBase : Component
{
    /// <summary>Scaled seconds after a click in which further clicks are ignored.</summary>
    private const float ClickPause = 0.4f;

    /// <summary>Click sounds: the first entry whose text is part of the object's name counts.</summary>
    private static readonly (string NamePart, Action<AudioManager> Play)[] ClickSounds =
    [
        ("close", static audio => audio.PlayCloseClickSound()),
        ("btn", static audio => audio.PlayBtnClickSound()),
        ("tog", static audio => audio.PlayToggleClickSound()),
    ];

    public PointerEvetCallBackFunc? onPointerEnter;
    public PointerEvetCallBackFunc? onPointerExit;
    public PointerEvetCallBackFunc? onPointerDown;
    public PointerEvetCallBackFunc? onPointerUp;
    public PointerEvetCallBackFunc? onPointerClick;

    /// <summary>Never called: no event belongs to it.</summary>
    public PointerEvetCallBackFunc? onPointerDoubleClick;
    public PointerEvetCallBackFunc? onBeginDrag;
    public PointerEvetCallBackFunc? onDrag;
    public PointerEvetCallBackFunc? onEndDrag;
    public PointerEvetCallBackFunc? onDrop;
    public PointerEvetCallBackFunc? onScroll;
    public BaseEvtCallBackFunc? onUpdateSelected;
    public BaseEvtCallBackFunc? onDeselect;
    public AxisEvtCallBackFunc? onMove;
    public BaseEvtCallBackFunc? onSubmit;
    public BaseEvtCallBackFunc? onCancel;

    private bool _canClick = true;

    /// <summary>The delegate in the slot for each script function that was added.</summary>
    private readonly Dictionary<LuaFunction, Delegate> luaFuncDic = [];

    /// <summary>The script function for a callback that is being added.</summary>
    private readonly Dictionary<BaseEvtCallBackFunc, LuaFunction> reverseDic = [];

    /// <summary>`data` is null for a click by code.</summary>
    public delegate void PointerEvetCallBackFunc(SceneObject target, PointerEvent? data);

    public delegate void BaseEvtCallBackFunc(SceneObject target, UiEvent? data);

    public delegate void AxisEvtCallBackFunc(SceneObject target, MoveEvent? data);

    /// <summary>The object's receiver, for callers that set its callbacks directly; it is added if it is missing.</summary>
    public static UIEventHandlerBase? GetReceiver(SceneObject? target) =>
        target.Exists() ? target.GetOrAdd<UIEventHandlerBase>() : null;

    /// <summary>Replaces all callbacks of the event.</summary>
    public static void AddSingleListener(SceneObject? target, UIEventType type, BaseEvtCallBackFunc func)
    {
        if (!target.Exists()) return;
        var receiver = target.GetOrAdd<UIEventHandlerBase>();
        if (EventSlot.Find(type) is not { } slot) return;
        slot.Clear(receiver);
        slot.Add(receiver, func, addToHead: false);
    }

    public static void AddListener(SceneObject? target, UIEventType type, BaseEvtCallBackFunc func, bool addToHead)
    {
        if (target.Exists()) target.GetOrAdd<UIEventHandlerBase>().DoAddListener(type, func, addToHead);
    }

    /// <summary>Adds a callback that `RemoveListener` removes by the script's function. The result is always null.</summary>
    public static Action? AddListenerAndReg(
        SceneObject? target, UIEventType type, BaseEvtCallBackFunc func, bool addToHead, LuaFunction luaFunc)
    {
        if (!target.Exists()) return null;
        var receiver = target.GetOrAdd<UIEventHandlerBase>();
        receiver.RegLuaFunc(luaFunc, func);
        receiver.DoAddListener(type, func, addToHead);
        return null;
    }

    /// <summary>Removes the callback that was added for the script's function.</summary>
    public static void RemoveListener(SceneObject? target, UIEventType type, LuaFunction? luaFunc)
    {
        if (target.Exists() && luaFunc is not null) target.Get<UIEventHandlerBase>()?.DoRemoveListener(type, luaFunc);
    }

    /// <summary>Clicks the object by code, if a touch could. Plays no sound and doesn't block further clicks.</summary>
    public static void InvokeClickListener(SceneObject? target)
    {
        if (!target.Exists() || target.Get<UiGraphic>() is not { Enabled: true, TakesTouches: true }) return;
        if (target.Get<UiButton>() is { Enabled: true, IsInteractive: true } button) button.Clicked?.Invoke();
        target.Get<UIEventHandlerBase>()?.onPointerClick?.Invoke(target, null);
    }

    public static void PlayClickSound(SceneObject? target)
    {
        if (!target.Exists()) return;
        foreach (var (namePart, play) in ClickSounds)
        {
            if (!target.Name.Contains(namePart, StringComparison.OrdinalIgnoreCase)) continue;
            play(AudioManager.Instance);
            return;
        }
    }

    public void RegLuaFunc(LuaFunction luaFunc, BaseEvtCallBackFunc callback)
    {
        luaFuncDic.TryAdd(luaFunc, callback);
        reverseDic.TryAdd(callback, luaFunc);
    }

    /// <summary>Replaces the registered callback by the delegate that is in the slot.</summary>
    public void UpdateRegLuaFunc(BaseEvtCallBackFunc tempFunc, Delegate regFunc)
    {
        if (reverseDic.Remove(tempFunc, out var luaFunc)) luaFuncDic[luaFunc] = regFunc;
    }

    public void ResetCanClick() => _canClick = true;

    protected override void OnDestroy()
    {
        onPointerEnter = onPointerExit = onPointerDown = onPointerUp = onPointerClick = onPointerDoubleClick = null;
        onBeginDrag = onDrag = onEndDrag = onDrop = onScroll = null;
        onUpdateSelected = onDeselect = onSubmit = onCancel = null;
        onMove = null;
        luaFuncDic.Clear();
        reverseDic.Clear();
    }

    private void DoAddListener(UIEventType type, BaseEvtCallBackFunc func, bool addToHead)
    {
        if (EventSlot.Find(type) is { } slot) UpdateRegLuaFunc(func, slot.Add(this, func, addToHead));
    }

    private void DoRemoveListener(UIEventType type, LuaFunction luaFunc)
    {
        if (luaFuncDic.Remove(luaFunc, out var callback)) EventSlot.Find(type)?.Remove(this, callback);
    }
}
