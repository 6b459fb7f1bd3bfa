namespace GameBase.MathExt;

public static partial class EasyMath
{
    private const float ScreenMargin = 0.2f;

    /// <summary>
    /// The horizontal direction (x, z) of a joystick's angle: 0 degrees is the main camera's right, 90 its view direction.
    /// </summary>
    public static Vector2? JoystickDegreeToDirection(int degree)
    {
        if (Camera.Main is not { } camera) return null;
        var (sin, cos) = MathF.SinCos(degree * Space.DegreesToRadians);
        var yaw = MathLib.CalculateYaw(camera.Object.DirectionToWorld(new Vector3(cos, 0, sin)));
        var (x, z) = MathF.SinCos(yaw);
        return new Vector2(x, z);
    }

    /// <summary>The direction in which one point lies from another on the screen; up without a main camera.</summary>
    public static Vector2 WorldPosToScreenDegree(Vector3 worldStartPos, Vector3 worldTargetPos) =>
        ScreenDirection(worldStartPos, worldTargetPos, static place => place);

    /// <summary>
    /// Like `WorldPosToScreenDegree`, but a point near an edge of the screen, or beyond it, counts as near the opposite edge.
    /// </summary>
    public static Vector2 WorldPosToScreenDegree_Limited(Vector3 worldStartPos, Vector3 worldTargetPos) =>
        ScreenDirection(worldStartPos, worldTargetPos, static place => new Vector2(Fold(place.X), Fold(place.Y)));

    private static Vector2 ScreenDirection(Vector3 start, Vector3 target, Func<Vector2, Vector2> limit)
    {
        if (Camera.Main is not { } camera) return Vector2.UnitY;
        return (limit(ToViewport(camera, target)) - limit(ToViewport(camera, start))).Normalized();
    }

    private static Vector2 ToViewport(Camera camera, Vector3 point)
    {
        var place = camera.WorldToViewport(point);
        return new Vector2(place.X, place.Y);
    }

    private static float Fold(float place) => place switch
    {
        > 1 - ScreenMargin => ScreenMargin,
        < ScreenMargin => 1 - ScreenMargin,
        _ => place,
    };
}
