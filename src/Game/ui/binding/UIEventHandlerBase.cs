namespace UIExtend;

/// <summary>
/// Hears the interface's events on its object and hands each to the callbacks of its slot. The first
/// listener of an object creates it; it serves all events of that object.
/// </summary>
[ForScripts]
public partial class UIEventHandlerBase : Component
{
    /// <summary>For how many scaled seconds a click makes its object deaf to further ones.</summary>
    private const float ClickPause = 0.4f;

    /// <summary>The first part that an object's name contains decides how a click on it sounds.</summary>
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

    /// <summary>No event calls it.</summary>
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

    /// <summary>What stands in a slot for a script's function, as it was added last.</summary>
    private readonly Dictionary<LuaFunction, Delegate> luaFuncDic = [];

    /// <summary>The script's function behind a callback that is just being added.</summary>
    private readonly Dictionary<BaseEvtCallBackFunc, LuaFunction> reverseDic = [];

    /// <summary>A click made by code brings no event data.</summary>
    public delegate void PointerEvetCallBackFunc(SceneObject target, PointerEvent? data);

    public delegate void BaseEvtCallBackFunc(SceneObject target, UiEvent? data);

    public delegate void AxisEvtCallBackFunc(SceneObject target, MoveEvent? data);

    /// <summary>The object's receiver, for those who set its slots themselves; it is added when it is missing.</summary>
    public static UIEventHandlerBase? GetReceiver(SceneObject? target) => target.Exists() ? target.GetOrAdd<UIEventHandlerBase>() : null;

    /// <summary>Makes the callback the only one of its event.</summary>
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

    /// <summary>
    /// Adds a callback that the script's function can remove again. There is no undo: the result is always null.
    /// </summary>
    public static Action? AddListenerAndReg(
        SceneObject? target, UIEventType type, BaseEvtCallBackFunc func, bool addToHead, LuaFunction luaFunc)
    {
        if (!target.Exists()) return null;
        var receiver = target.GetOrAdd<UIEventHandlerBase>();
        receiver.RegLuaFunc(luaFunc, func);
        receiver.DoAddListener(type, func, addToHead);
        return null;
    }

    /// <summary>Removes what was added last for the script's function.</summary>
    public static void RemoveListener(SceneObject? target, UIEventType type, LuaFunction? luaFunc)
    {
        if (target.Exists() && luaFunc is not null) target.Get<UIEventHandlerBase>()?.DoRemoveListener(type, luaFunc);
    }

    /// <summary>Clicks the object by code, where a finger could: without a sound of its own and without a pause.</summary>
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

    /// <summary>From now on the script's function stands for what is in the slot, not for what was handed in.</summary>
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
