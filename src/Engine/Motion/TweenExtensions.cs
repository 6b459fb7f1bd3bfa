/*
 * Builds tweens from two closures over a shared local: one reads the target's start value, the
 * other writes the interpolated one. The `Tween` constructor registers the tween for updates, so
 * callers needn't keep or start the result, and the start value is read only just before the first
 * write, after any delay. Simple properties go through the `Make` overloads. Scale punches and
 * texts also look up the last such tween of the same target, so that overlapping ones don't
 * disturb each other's result.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Common tweens of objects and rectangles. Each starts from its target's value at the start of the tween.</summary>
public static class TweenExtensions
{
    /// <summary>
    /// Weak keys let objects be collected although entries are not removed here. A new punch finds
    /// in it the rest scale of one that is still running.
    /// </summary>
    private static readonly ConditionalWeakTable<SceneObject, Punch> LastPunches = [];

    /// <summary>The last tween that writes each element's text.</summary>
    private static readonly ConditionalWeakTable<UiText, Tween> Writers = [];

    public static Tween TweenPosition(this SceneObject o, Vector3 to, float seconds) =>
        Make(o, seconds, to, static o => o.Position, static (o, v) => o.Position = v);

    public static Tween TweenLocalPosition(this SceneObject o, Vector3 to, float seconds) =>
        Make(o, seconds, to, static o => o.LocalPosition, static (o, v) => o.LocalPosition = v);

    /// <summary>
    /// Replaces only X in the position read at that step, so it can run together with `TweenLocalY`
    /// on the same object.
    /// </summary>
    public static Tween TweenLocalX(this SceneObject o, float to, float seconds) =>
        Make(o, seconds, to, static o => o.LocalPosition.X, static (o, v) => o.LocalPosition = o.LocalPosition with { X = v });

    public static Tween TweenLocalY(this SceneObject o, float to, float seconds) =>
        Make(o, seconds, to, static o => o.LocalPosition.Y, static (o, v) => o.LocalPosition = o.LocalPosition with { Y = v });

    public static Tween TweenScale(this SceneObject o, Vector3 to, float seconds) =>
        Make(o, seconds, to, static o => o.LocalScale, static (o, v) => o.LocalScale = v);

    public static Tween TweenScaleY(this SceneObject o, float to, float seconds) =>
        Make(o, seconds, to, static o => o.LocalScale.Y, static (o, v) => o.LocalScale = o.LocalScale with { Y = v });

    /// <summary>Rotates the shortest way, or with `fullWay` through all degrees between the angles.</summary>
    public static Tween TweenLocalAngles(this SceneObject o, Vector3 to, float seconds, bool fullWay = false)
    {
        // Interpolates the angles as plain numbers: from 0 to 360 is a whole turn, while the code
        // below would see equal rotations and not move.
        if (fullWay) return Make(o, seconds, to, static o => o.LocalAngles, static (o, v) => o.LocalAngles = v);
        var (from, end) = (Quaternion.Identity, Space.FromAngles(to));
        // `Slerp` negates one quaternion if their dot product is negative, which makes this the
        // shortest way: from 0 to 270 degrees about one axis it turns back by 90.
        return new Tween(o, seconds, share => o.LocalRotation = Quaternion.Slerp(from, end, share), () => from = o.LocalRotation);
    }

    /// <summary>Shakes the scale by a vector, more and more weakly; at the end it is unchanged.</summary>
    public static Tween PunchScale(this SceneObject o, Vector3 by, float seconds)
    {
        const int swings = 10;
        // Declared before the tween is made, so that its `begin` can name it. The constructor
        // doesn't call `begin`, so the variable is set by then.
        var (rest, tween) = (Vector3.One, (Tween?)null);
        return tween = new Tween(o, seconds, share =>
        {
            // Ten half waves that fade linearly: at a share of 0.05 the offset is 0.95 of `by`, at
            // 0.15 it is -0.85 of it.
            var swing = MathF.Sin(share * swings * MathF.PI) * (1 - share);
            o.LocalScale = share >= 1 ? rest : rest + by * swing;
        }, () =>
        {
            // An object that is still being shaken is not at rest.
            rest = LastPunches.TryGetValue(o, out var last) && !last.Tween.IsDone ? last.Rest : o.LocalScale;
            // Stores the inherited rest scale, so that a chain of overlapping punches passes on
            // the first one's: with a rest of 1, a punch that begins at 1.3 still returns to 1.
            LastPunches.AddOrUpdate(o, new Punch(tween!, rest));
        }).With(Ease.Linear);
    }

    /// <summary>Moves to a local position in several jumps of the same height.</summary>
    public static Tween TweenLocalJump(
        this SceneObject o, Vector3 to, float height, int jumps, float seconds, bool wholeNumbers = false)
    {
        var from = Vector3.Zero;
        return new Tween(o, seconds, share =>
        {
            // The fraction of the present jump: with 2 jumps, a share of 0.25 gives 0.5, the top
            // of the first. Fewer than 1 jump counts as 1.
            var arc = share * Math.Max(jumps, 1) % 1;
            // `arc * (1 - arc)` is at most 0.25, so the factor 4 makes `height` the top above the
            // straight line between the ends.
            var at = Vector3.Lerp(from, to, share) + new Vector3(0, share >= 1 ? 0 : 4 * height * arc * (1 - arc), 0);
            // The last position is rounded too, so a fractional `to` is not reached exactly.
            o.LocalPosition = wholeNumbers ? new Vector3(MathF.Round(at.X), MathF.Round(at.Y), MathF.Round(at.Z)) : at;
        }, () => from = o.LocalPosition).With(Ease.Linear);
    }

    public static Tween TweenAnchoredPosition(this UiRect rect, Vector2 to, float seconds) =>
        Make(rect, seconds, to, static r => r.AnchoredPosition, static (r, v) => r.AnchoredPosition = v);

    public static Tween TweenAnchoredX(this UiRect rect, float to, float seconds) =>
        Make(rect, seconds, to,
            static r => r.AnchoredPosition.X, static (r, v) => r.AnchoredPosition = r.AnchoredPosition with { X = v });

    public static Tween TweenAnchoredY(this UiRect rect, float to, float seconds) =>
        Make(rect, seconds, to,
            static r => r.AnchoredPosition.Y, static (r, v) => r.AnchoredPosition = r.AnchoredPosition with { Y = v });

    public static Tween TweenSizeOffset(this UiRect rect, Vector2 to, float seconds) =>
        Make(rect, seconds, to, static r => r.SizeOffset, static (r, v) => r.SizeOffset = v);

    /// <summary>
    /// Replaces only the alpha of the color read at that step, so other changes of the color during
    /// the fade are kept.
    /// </summary>
    public static Tween TweenAlpha(this UiGraphic graphic, float to, float seconds) =>
        Make(graphic, seconds, to, static g => g.Color.A, static (g, v) => g.Color = g.Color with { A = v });

    /// <summary>
    /// Writes a text letter by letter; tags are applied and never visible. It ends when the element gets another text.
    /// </summary>
    public static Tween TweenText(this UiText text, string to, float seconds)
    {
        var (written, tween) = ((string?)null, (Tween?)null);
        tween = new Tween(text, seconds, share =>
        {
            // A text that differs from the last written one came from elsewhere, so the tween
            // gives way without its `Then` callbacks. The first step has nothing to compare and
            // replaces any text.
            if (written is not null && text.Text != written) tween!.Stop();
            else text.Text = written = TextTags.BeginningOf(to, share);
        });
        // Stopped at once, since a tween still in its delay has written nothing to compare and
        // would later overwrite the new text.
        if (Writers.TryGetValue(text, out var last)) last.Stop();
        Writers.AddOrUpdate(text, tween);
        return tween;
    }

    /// <summary>Changes a value. If there is an owner, the tween ends when it is destroyed.</summary>
    public static Tween TweenValue(this Destroyable? owner, float from, float to, float seconds, Action<float> change) =>
        new(owner, seconds, share => change(float.Lerp(from, to, share)));

    public static Tween TweenValue(this Destroyable? owner, Vector4 from, Vector4 to, float seconds, Action<Vector4> change) =>
        new(owner, seconds, share => change(Vector4.Lerp(from, to, share)));

    /// <summary>
    /// `float.Lerp` doesn't limit the fraction, so some eases pass the ends: from 0 to 100,
    /// `InBack` is at about -8.8 halfway.
    /// </summary>
    private static Tween Make<T>(T target, float seconds, float to, Func<T, float> read, Action<T, float> write)
        where T : Destroyable
    {
        // A placeholder until `begin` sets it. Later rounds don't read it again, so repeats return
        // to the first start.
        var from = 0f;
        return new Tween(target, seconds, share => write(target, float.Lerp(from, to, share)), () => from = read(target));
    }

    private static Tween Make<T>(T target, float seconds, Vector2 to, Func<T, Vector2> read, Action<T, Vector2> write)
        where T : Destroyable
    {
        var from = Vector2.Zero;
        return new Tween(target, seconds, share => write(target, Vector2.Lerp(from, to, share)), () => from = read(target));
    }

    private static Tween Make<T>(T target, float seconds, Vector3 to, Func<T, Vector3> read, Action<T, Vector3> write)
        where T : Destroyable
    {
        var from = Vector3.Zero;
        return new Tween(target, seconds, share => write(target, Vector3.Lerp(from, to, share)), () => from = read(target));
    }

    /// <param name="Rest">The scale to which the object returns.</param>
    private sealed record Punch(Tween Tween, Vector3 Rest);
}
