/*
 * Starts the tweens that move, resize or rotate interface elements. Each method builds a tween on
 * the element's scene object or on its rect and passes it to `Start` with the number of the ease,
 * the callback and the callback's parameter. Methods with "ForLua" in their names take a
 * `LuaFunction`, the others a `TWEEN_CALL_BACK`. Some return the tween so that the caller can hold
 * on to it; the void ones give the caller no handle.
 */
namespace com.game.TweenTool;

/// <summary>Positions, sizes and rotations.</summary>
public static partial class TweenTools
{
    /// <summary>Rotates by the shortest way.</summary>
    public static void DoLocalRotate(
        UiRect rect, Vector3 endValue, float duration, int ease, TWEEN_CALL_BACK? callBack = null, object? param = null) =>
        Start(rect.Object.TweenLocalAngles(endValue, duration), ease, callBack, param);

    /// <inheritdoc cref="DoLocalRotate"/>
    public static void DoLocalRotateForLua(
        UiRect rect, Vector3 endValue, float duration, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.Object.TweenLocalAngles(endValue, duration), ease, callBack, param);

    /// <summary>Rotates by the full difference of the angles, which can be several turns.</summary>
    public static void DoLocalRotateNormalForLua(
        UiRect rect, Vector3 endValue, float duration, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.Object.TweenLocalAngles(endValue, duration, fullWay: true), ease, callBack, param);

    /// <summary>
    /// Changes only the local height, so a tween of the local x can run on the same element beside
    /// it.
    /// </summary>
    public static void DoLocalMoveY(
        UiRect rect, float endValue, float duration, int ease, TWEEN_CALL_BACK? callBack = null, object? param = null) =>
        Start(rect.Object.TweenLocalY(endValue, duration), ease, callBack, param);

    /// <summary>
    /// Passes the rect's scene object on to `DoLocalMoveYForLua2`, so both share one path,
    /// including the call of `AddToRtTw`.
    /// </summary>
    public static Tween DoLocalMoveYForLua(
        UiRect rect, float endValue, float duration, int ease, LuaFunction? callBack = null, object? param = null) =>
        DoLocalMoveYForLua2(rect.Object, endValue, duration, ease, callBack, param);

    /// <summary>
    /// Takes a scene object instead of a rect, so it also serves callers that have no `UiRect` at
    /// hand. The started tween goes through `AddToRtTw` together with the object it moves, and the
    /// result of that call is returned.
    /// </summary>
    public static Tween DoLocalMoveYForLua2(
        SceneObject transform, float endValue, float duration, int ease, LuaFunction? callBack = null, object? param = null) =>
        AddToRtTw(transform, Start(transform.TweenLocalY(endValue, duration), ease, callBack, param));

    /// <summary>
    /// `Repeat` is applied before `Start`, which thus receives the tween with its loops already
    /// set. `duration` is given to the inner tween, before the repetition.
    /// </summary>
    public static void DoLoopsLocalMoveYForLua(
        UiRect rect, float endValue, float duration, int loops, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.Object.TweenLocalY(endValue, duration).Repeat(loops), ease, callBack, param);

    public static void DoLoopsLocalMoveXForLua(
        UiRect rect, float endValue, float duration, int loops, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.Object.TweenLocalX(endValue, duration).Repeat(loops), ease, callBack, param);

    public static void DoLocalMoveX(
        UiRect rect, float endValue, float duration, int ease, TWEEN_CALL_BACK? callBack = null, object? param = null) =>
        Start(rect.Object.TweenLocalX(endValue, duration), ease, callBack, param);

    /// <summary>
    /// Like the variants for y, this one passes the started tween through `AddToRtTw`, but with the
    /// rect as the key argument. `DoLocalMoveX` does not do so and returns nothing.
    /// </summary>
    public static Tween DoLocalMoveXForLua(
        UiRect rect, float endValue, float duration, int ease, LuaFunction? callBack = null, object? param = null) =>
        AddToRtTw(rect, Start(rect.Object.TweenLocalX(endValue, duration), ease, callBack, param));

    /// <summary>Moves in the parent's plane: the depth becomes 0.</summary>
    public static Tween DoLocalMoveForLua(
        UiRect rect, Vector2 endValue, float duration, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.Object.TweenLocalPosition(new Vector3(endValue, 0), duration), ease, callBack, param);

    /// <summary>
    /// The target is a position in the world, so it doesn't depend on where the parent lies, unlike
    /// the targets of the local moves.
    /// </summary>
    public static void DoGlobalMoveForLua(
        UiRect rect, Vector3 endValue, float duration, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.Object.TweenPosition(endValue, duration), ease, callBack, param);

    /// <summary>
    /// Animates the rect's size offset and leaves the element's scale alone, so children are not
    /// scaled along with it.
    /// </summary>
    public static Tween DoSizeDeltaForLua(
        UiRect rect, Vector2 endValue, float duration, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.TweenSizeOffset(endValue, duration), ease, callBack, param);

    /// <summary>
    /// Works on the anchored position, so `endValue` is measured from the rect's anchors. The same
    /// number can mean another place for `DoLocalMoveX`, which uses local coordinates.
    /// </summary>
    public static Tween DoAnchorPosX(
        UiRect rect, float endValue, float duration, int ease, TWEEN_CALL_BACK? callBack = null, object? param = null) =>
        Start(rect.TweenAnchoredX(endValue, duration), ease, callBack, param);

    public static Tween DoAnchorPosXForLua(
        UiRect rect, float endValue, float duration, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.TweenAnchoredX(endValue, duration), ease, callBack, param);

    public static Tween DoAnchorPosYForLua(
        UiRect rect, float endValue, float duration, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.TweenAnchoredY(endValue, duration), ease, callBack, param);

    /// <summary>
    /// Moves both anchored axes with one tween, so they share one duration, ease and callback. Two
    /// separate calls for x and y would each take a callback of their own.
    /// </summary>
    public static Tween DoAnchorPosForLua(
        UiRect rect, Vector2 endValue, float duration, int ease, LuaFunction? callBack = null, object? param = null) =>
        Start(rect.TweenAnchoredPosition(endValue, duration), ease, callBack, param);

    /// <summary>Jumps to another height in several equal arcs.</summary>
    public static void DOLocalJumpForLua(
        UiRect rect, float endY, int loops, int ease, float jumpPower, int numJumps, float duration, bool snapping,
        LuaFunction? callBack = null, object? param = null)
    {
        // Only y is replaced; x and z are read once, at the call. From (3, 10, 0) with `endY` 50
        // the jump ends at (3, 50, 0).
        var end = rect.Object.LocalPosition with { Y = endY };
        // `numJumps` sets the arcs within one run of `duration`, while `loops` repeats the whole
        // run.
        Start(rect.Object.TweenLocalJump(end, jumpPower, numJumps, duration, snapping).Repeat(loops), ease, callBack, param);
    }
}
