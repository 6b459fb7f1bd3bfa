/// <summary>
/// Follows the hero through the air along a chain of anchors; the values change with the position between two anchors.
/// </summary>
public sealed class CameraCtrlFollowInAir : CameraCtrlFollow
{
    /// <summary>
    /// With fewer than two anchors nothing is blended, and the values from the last Reload stay in
    /// force.
    /// </summary>
    private CameraParam[] cameraParams = [];

    public override CameraMode mode => CameraMode.FollowInAir;

    public override void OnUpdate(float deltaTime)
    {
        if (cameraParams.Length > 1)
        {
            // followPos still holds the point set before this frame's base update, so the goals
            // trail the target by one step.
            var view = CameraParam.Blend(cameraParams[0], cameraParams[1], followPos);
            // Each blend returns the point's projection as its anchor, and the next anchor is
            // blended against that. With anchors at z 0, 10 and 20 and the point at 15, the first
            // blend stops at 10 and the second gives half of each of the last two anchors.
            for (var i = 2; i < cameraParams.Length; i++) view = CameraParam.Blend(cameraParams[i], view, followPos);
            (heightOffset, widthOffset, verAngle, horAngle) = (view.heightOffset, view.widthOffset, view.verAngle, view.horAngle);
            (FOV, distance) = (Math.Max(view.fov, 1), Math.Max(view.distance, 0.1f));
        }
        // The blend only sets goals; the base glides towards them with its dampings.
        base.OnUpdate(deltaTime);
    }

    /// <summary>
    /// The sixteen values are followed by nine for each anchor. If the length doesn't fit, the previous anchors stay.
    /// </summary>
    public override void Reload(float[]? arguments)
    {
        base.Reload(arguments);
        // The base has already taken the sixteen values here, even if the rest doesn't fit.
        // Exactly sixteen values pass and leave no anchors; 34 give two.
        if (arguments is not { Length: >= ValueCount } || (arguments.Length - ValueCount) % CameraParam.StructSize != 0) return;
        cameraParams = new CameraParam[(arguments.Length - ValueCount) / CameraParam.StructSize];
        // Calls Reload on the array element itself; on a copy of the struct the values would be
        // lost.
        for (var i = 0; i < cameraParams.Length; i++) cameraParams[i].Reload(arguments, PlaceOf(i));
    }

    public override void SaveTo(ref float[]? arguments)
    {
        // Must come before the base call, which would create room for sixteen values only.
        if (arguments is null || arguments.Length < PlaceOf(cameraParams.Length))
            arguments = new float[PlaceOf(cameraParams.Length)];
        base.SaveTo(ref arguments);
        for (var i = 0; i < cameraParams.Length; i++) cameraParams[i].SaveTo(arguments!, PlaceOf(i));
    }

    /// <summary>
    /// Given the number of anchors, this is also the whole length needed: 16 + 2 * 9 = 34 for two.
    /// </summary>
    private static int PlaceOf(int anchor) => ValueCount + anchor * CameraParam.StructSize;
}

/// <summary>The camera's values at one anchor.</summary>
public struct CameraParam
{
    /// <summary>
    /// Three floats for the anchor and six for the view; Reload and SaveTo must keep the same
    /// order.
    /// </summary>
    public const int StructSize = 9;

    public Vector3 anchor;
    public float heightOffset;
    public float widthOffset;
    public float fov;
    public float distance;
    public float verAngle;
    public float horAngle;

    /// <summary>Blends the values of two anchors by the point's position on the line between them.</summary>
    public static CameraParam Blend(in CameraParam l, in CameraParam r, Vector3 point)
    {
        var way = r.anchor - l.anchor;
        // Projects the point onto the line: 3 units along a way of 10 give 30 / 100 = 0.3. Points
        // beyond an end take that end's values, and coinciding anchors, which would divide by
        // zero, count half each.
        var share = way == Vector3.Zero ? 0.5f : Math.Clamp(Vector3.Dot(point - l.anchor, way) / way.LengthSquared(), 0, 1);
        return new CameraParam
        {
            anchor = Vector3.Lerp(l.anchor, r.anchor, share),
            heightOffset = float.Lerp(l.heightOffset, r.heightOffset, share),
            widthOffset = float.Lerp(l.widthOffset, r.widthOffset, share),
            fov = float.Lerp(l.fov, r.fov, share),
            distance = float.Lerp(l.distance, r.distance, share),
            verAngle = float.Lerp(l.verAngle, r.verAngle, share),
            horAngle = float.Lerp(l.horAngle, r.horAngle, share),
        };
    }

    public void Reload(float[] arguments, int startIndex)
    {
        var values = arguments.AsSpan(startIndex, StructSize);
        // Takes only the first three of the nine values.
        anchor = new Vector3(values);
        (heightOffset, widthOffset, fov, distance, verAngle, horAngle) =
            (values[3], values[4], values[5], values[6], values[7], values[8]);
    }

    public readonly void SaveTo(float[] arguments, int startIndex)
    {
        anchor.CopyTo(arguments, startIndex);
        ReadOnlySpan<float> values = [heightOffset, widthOffset, fov, distance, verAngle, horAngle];
        values.CopyTo(arguments.AsSpan(startIndex + 3));
    }
}
