namespace com.game.uiBase;

/// <summary>Sizes and positions of elements, and areas on the ground.</summary>
public static partial class UtilsForUI
{
    private static readonly Vector3[] SquareCorners =
        [new(-0.5f, 0, -0.5f), new(0.5f, 0, -0.5f), new(0.5f, 0, 0.5f), new(-0.5f, 0, 0.5f)];

    /// <summary>Arranges the content of a scroll view now instead of in the next frame.</summary>
    public static void ScrollRebuild(UiScrollView scroll) => UiLayout.LayOutNow(scroll.Object.Rect!);

    /// <summary>Adds an option, which the drop-down shows when it is opened again.</summary>
    public static void AddDropdownOptions(UiDropDown dropDown, DropDownOption option) => dropDown.Options.Add(option);

    /// <summary>Sets the size; the pivot stays in its place.</summary>
    public static void RectTransformResize(UiRect rect, Vector2 newSize) => rect.Size = newSize;

    public static Vector3 TransformPoint(UiRect rect, Vector3 point) => TransformPoint2(rect.Object, point);

    public static Vector3 InverseTransformPoint(UiRect rect, Vector3 point) => InverseTransformPoint2(rect.Object, point);

    public static Vector3 TransformPoint2(SceneObject transform, Vector3 point) => transform.PointToWorld(point);

    public static Vector3 InverseTransformPoint2(SceneObject transform, Vector3 point) => transform.PointFromWorld(point);

    public static Vector2 MoveTowardsVector2ForLua(Vector2 start, Vector2 end, float maxDistance)
    {
        var distance = Vector2.Distance(start, end);
        return distance <= maxDistance ? end : start + (end - start) * (maxDistance / distance);
    }

    /// <summary>The bounding box of the object's unit square on the ground: least x and z, then greatest x and z.</summary>
    public static float[] GetChildWorldPosition(SceneObject? tf)
    {
        if (tf is null) return new float[4];
        var area = Bounds.Empty;
        foreach (var corner in SquareCorners) area = area.With(tf.PointToWorld(corner));
        return [area.Min.X, area.Min.Z, area.Max.X, area.Max.Z];
    }

    /// <summary>
    /// Whether a point lies on the object's unit square on the ground. `bounds`, the bounding box, excludes most points quickly.
    /// </summary>
    public static bool CheckChildLocalPosition(SceneObject? tf, float[] bounds, Vector3 point)
    {
        if (tf is null || point.X < bounds[0] || point.X > bounds[2] || point.Z < bounds[1] || point.Z > bounds[3]) return false;
        var local = tf.PointFromWorld(point);
        return MathF.Abs(local.X) <= 0.5f && MathF.Abs(local.Z) <= 0.5f;
    }

    /// <summary>Covers an area with a dark image that blocks touches.</summary>
    public static SceneObject AddMask(SceneObject parent, Vector2 position, Vector2 size)
    {
        var mask = new SceneObject("blackMask");
        AddChild(parent, mask);
        var image = mask.Add<UiImage>();
        image.Color = Color.FromBytes(0, 0, 0, 175);
        (image.Rect.AnchoredPosition, image.Rect.SizeOffset) = (position, size);
        return mask;
    }
}
