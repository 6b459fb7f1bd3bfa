using UIExtend;

namespace com.game.TweenTool;

/// <summary>
/// Starts the animations of panels, for core and scripts. Most run on real time, so that menus keep their speed while a fight is
/// slowed down. Easings are numbers: see <see cref="Eases"/>.
/// </summary>
[ForScripts]
public static partial class TweenTools
{
    /// <summary>Easings by the scripts' numbers, from 1 on; 0 keeps the tween's own easing.</summary>
    private static readonly Ease[] Eases =
    [
        Ease.Linear,
        Ease.InSine, Ease.OutSine, Ease.InOutSine,
        Ease.InQuad, Ease.OutQuad, Ease.InOutQuad,
        Ease.InCubic, Ease.OutCubic, Ease.InOutCubic,
        Ease.InQuart, Ease.OutQuart, Ease.InOutQuart,
        Ease.InQuint, Ease.OutQuint, Ease.InOutQuint,
        Ease.InExpo, Ease.OutExpo, Ease.InOutExpo,
        Ease.InCirc, Ease.OutCirc, Ease.InOutCirc,
        Ease.InElastic, Ease.OutElastic, Ease.InOutElastic,
        Ease.InBack, Ease.OutBack, Ease.InOutBack,
        Ease.InBounce, Ease.OutBounce, Ease.InOutBounce,
        Ease.Flash, Ease.InFlash, Ease.OutFlash, Ease.InOutFlash,
    ];

    /// <summary>The last tween of each target, for tweens that can be stopped by their target.</summary>
    private static readonly Dictionary<object, Tween> dicRtTw = [];

    static TweenTools() => World.ThingsDestroyed += ForgetDestroyed;

    /// <summary>Called at a tween's end with the parameter that was passed at its start.</summary>
    public delegate void TWEEN_CALL_BACK(object? param);

    /// <summary>
    /// Stops the tween that is registered for the target, or else for its graphic. The target stays where it is.
    /// </summary>
    public static bool StopTweenForLua(object? target)
    {
        if (target is null) return false;
        if (!dicRtTw.Remove(KeyOf(target), out var tween))
        {
            var graphic = (target as Component)?.Get<UiGraphic>() ?? (target as SceneObject)?.Get<UiGraphic>();
            if (graphic is null || !dicRtTw.Remove(graphic, out tween)) return false;
        }
        tween.Stop();
        return true;
    }

    /// <summary>Stops a tween. The target stays where it is, and the end callback isn't called.</summary>
    public static void Kill(Tween? tween) => tween?.Stop();

    public static TweenSequence CreateSequence() => new();

    public static void AppendTweenerToSequenceForLua(TweenSequence? sequence, Tween? tween)
    {
        if (tween is not null) sequence?.Append(tween);
    }

    public static void AppendCallbackToSequenceForLua(TweenSequence? sequence, LuaFunction? luaFunc, object? param = null)
    {
        if (sequence is null || luaFunc is not { IsPresent: true }) return;
        var listener = new ScriptListener(luaFunc);
        sequence.AppendCall(() => listener.Call(param));
    }

    private static Tween AddToRtTw(object key, Tween tween) => dicRtTw[KeyOf(key)] = tween;

    /// <summary>An object and its rectangle count as the same target.</summary>
    private static object KeyOf(object target) => target is UiRect rect ? rect.Object : target;

    private static void ForgetDestroyed()
    {
        foreach (var key in dicRtTw.Keys)
            if (key is Destroyable { IsDestroyed: true }) dicRtTw.Remove(key);
    }

    private static Tween Start(Tween tween, int ease, TWEEN_CALL_BACK? callBack, object? param) =>
        Start(tween, ease, callBack is null ? null : () => callBack(param));

    private static Tween Start(Tween tween, int ease, LuaFunction? callBack, object? param)
    {
        if (callBack is null) return Start(tween, ease, null);
        var listener = new ScriptListener(callBack);
        return Start(tween, ease, () => listener.Call(param));
    }

    private static Tween Start(Tween tween, int ease, Action? callBack)
    {
        if (ease > 0 && ease <= Eases.Length) tween.With(Eases[ease - 1]);
        if (callBack is not null) tween.Then(callBack);
        return tween.Unscaled();
    }
}
