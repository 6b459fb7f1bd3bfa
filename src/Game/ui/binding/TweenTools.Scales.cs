/*
 * Starts scale tweens for core and scripts: plain, delayed, repeated and punching. Each method
 * builds its tween and passes it to Start, which sets the easing, attaches the end callback and
 * switches to real time. Only DOLoopsScaleForLua also registers its tween in dicRtTw, so that
 * StopTweenForLua can stop it by its target. The methods that return a Tween leave it to the
 * caller to keep it for Kill.
 */
namespace com.game.TweenTool;

public static partial class TweenTools
{
    /// <summary>
    /// The single value goes to all three axes, so 0.5 scales to (0.5, 0.5, 0.5). An `ease` of 1
    /// picks the first entry of Eases, Linear; a number outside the table keeps the tween's own
    /// easing.
    /// </summary>
    public static Tween DoScale(
        UiRect rect, float endValue, float duration, int ease, TWEEN_CALL_BACK? callBack = null, object? param = null) =>
        Start(rect.Object.TweenScale(new Vector3(endValue), duration), ease, callBack, param);

    public static void DoScaleY(
        UiRect rect, float endValue, float duration, int ease, TWEEN_CALL_BACK? callBack = null, object? param = null) =>
        Start(rect.Object.TweenScaleY(endValue, duration), ease, callBack, param);

    public static void DoScaleForLuaDelay(
        UiRect rect, float endValue, float duration, float delay, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.Object.TweenScale(new Vector3(endValue), duration).After(delay), ease, callBack, param);

    public static Tween DoScaleForLua(
        UiRect rect, float endValue, float duration, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.Object.TweenScale(new Vector3(endValue), duration), ease, callBack, param);

    public static void DOLoopsScaleForLua(
        UiRect rect, Vector3 endValue, float duration, int loops, int ease, LuaFunction? callBack = null, object? param = null)
    {
        // Kept in a local because the end callback below must compare the registered tween with
        // this very one.
        var tween = rect.Object.TweenScale(endValue, duration).Repeat(loops);
        // A newer tween of the same target may be registered by now.
        tween.Then(() =>
        {
            // The lookup gives null when the entry is already gone, so nothing is removed then. A
            // stopped tween doesn't get here; StopTweenForLua has taken its entry out itself.
            if (dicRtTw.GetValueOrDefault(KeyOf(rect)) == tween) dicRtTw.Remove(KeyOf(rect));
        });
        // The comparison above holds only while Start returns the same tween object that it was
        // given.
        AddToRtTw(rect, Start(tween, ease, callBack, param));
    }

    /// <summary>Shakes the scale by a vector; at the end it is unchanged.</summary>
    public static Tween DOPunchScale(
        UiRect rect, Vector3 punch, float duration, int ease, TWEEN_CALL_BACK? callBack = null, object? param = null) =>
        Start(rect.Object.PunchScale(punch, duration), ease, callBack, param);

    /// <inheritdoc cref="DOPunchScale"/>
    public static void DOPunchScaleForLua(
        UiRect rect, Vector3 punch, float duration, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.Object.PunchScale(punch, duration), ease, callBack, param);

    /// <inheritdoc cref="DOPunchScale"/>
    public static void DOLoopsPunchScaleForLua(
        UiRect rect, Vector3 punch, float duration, int loops, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.Object.PunchScale(punch, duration).Repeat(loops), ease, callBack, param);
}
