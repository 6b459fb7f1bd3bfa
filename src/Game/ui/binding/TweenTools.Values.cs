using UIExtend;

namespace com.game.TweenTool;

/// <summary>Tweens of transparency, texts, bars and plain values.</summary>
public static partial class TweenTools
{
    public static void DoFadeForLua(
        UiGraphic graphic, float endValue, float duration, int loops, int ease,
        LuaFunction? callBack = null, object? param = null) =>
        AddToRtTw(graphic, Start(graphic.TweenAlpha(endValue, duration).Repeat(loops), ease, callBack, param));

    public static Tween DoAlpha(UiImage image, float endValue, float duration, int ease, Action? callBack = null) =>
        Start(image.TweenAlpha(endValue, duration), ease, callBack);

    /// <summary>Runs on game time. The last argument is unused, but scripts pass it.</summary>
    public static Tween DoChangeFloatForLua(
        float from, float to, float duration, LuaFunction? onChange, LuaFunction? onComplete = null, object? param = null)
    {
        var (changed, ended) = (new ScriptListener(onChange), new ScriptListener(onComplete));
        return default(Destroyable).TweenValue(from, to, duration, changed.Call).Then(ended.Call);
    }

    /// <summary>
    /// Ends without a callback when `key` is destroyed. The argument before the key is unused, but scripts pass it.
    /// </summary>
    public static void DoChangeVector4ForLua(
        Vector4 from, Vector4 to, float duration, LuaFunction? onChange, LuaFunction? onComplete = null, object? param = null,
        object? key = null)
    {
        var (changed, ended) = (new ScriptListener(onChange), new ScriptListener(onComplete));
        var tween = (key as Destroyable).TweenValue(from, to, duration, changed.Call).Then(ended.Call).Unscaled();
        if (key is not null) AddToRtTw(key, tween);
    }

    /// <summary>Fills a bar on game time; `changeRate` is the seconds for the whole bar.</summary>
    public static void ImageFillChange(
        UiImage image, float from, float to, float changeRate, Action<float>? onChange = null, Action? onComplete = null)
    {
        var tween = image.TweenValue(from, to, Math.Abs(to - from) * changeRate, value =>
        {
            image.FillAmount = value;
            onChange?.Invoke(value);
        });
        if (onComplete is not null) tween.Then(onComplete);
    }

    /// <summary>Writes a text letter by letter, one every three frames, on game time.</summary>
    public static void DOTextForLua(UiText text, string str) => text.TweenText(str, Clock.FrameTime * str.Length * 3);
}
