/*
 * Runs endless back-and-forth tweens of position, scale and transparency on real time. Each public
 * method hands PingPong a small function that creates one leg, the tween to a given end value.
 * When a leg ends, PingPong calls itself with the two ends swapped. Each new leg is registered in
 * dicRtTw, so StopTweenForLua can find the one now running.
 */
namespace com.game.TweenTool;

/// <summary>Moves back and forth until it is stopped: first from the present value to one end, then to the other.</summary>
public static partial class TweenTools
{
    public static void DoPingPongForLua(UiRect rect, Vector3 from, Vector3 to, float dura) =>
        PingPong(rect, from, to, dura, static (r, end, seconds) => r.Object.TweenPosition(end, seconds));

    public static void DoLocalPingPongForLua(UiRect rect, Vector3 from, Vector3 to, float dura) =>
        PingPong(rect, from, to, dura, static (r, end, seconds) => r.Object.TweenLocalPosition(end, seconds));

    public static void DoPingPongScaleForLua(UiRect rect, Vector3 from, Vector3 to, float dura) =>
        PingPong(rect, from, to, dura, static (r, end, seconds) => r.Object.TweenScale(end, seconds));

    public static void DoTextFadeForLua(UiText text, float from, float to, float dura) =>
        PingPong(text, from, to, dura, static (t, end, seconds) => t.TweenAlpha(end, seconds));

    /// <summary>Fades between `to` and the present transparency.</summary>
    public static void DoFadePingPongForLua(UiGraphic graphic, float to, float dura) =>
        PingPong(graphic, graphic.Color.A, to, dura, static (g, end, seconds) => g.TweenAlpha(end, seconds));

    /// <summary>
    /// The start value isn't applied first: `from` only becomes the end of the second leg. With
    /// from 0 and to 1, the legs end at 1, 0, 1 and so on.
    /// </summary>
    private static void PingPong<TTarget, TValue>(
        TTarget target, TValue from, TValue to, float seconds, Func<TTarget, TValue, float, Tween> leg) where TTarget : Component
    {
        var tween = leg(target, to, seconds).With(Ease.Linear).Unscaled();
        // Registering again for each leg overwrites the finished one. Stopping the current leg
        // skips this callback, which ends the chain.
        AddToRtTw(target, tween.Then(() => PingPong(target, to, from, seconds, leg)));
    }
}
