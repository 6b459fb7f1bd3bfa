/// <summary>
/// How the camera moves. `SlowMotion` and `Blur` are no such way, but effects for which the triggers of fights use these numbers.
/// </summary>
public enum CameraMode
{
    Follow = 1,
    FocusKill = 2,
    SlowMotion = 7,
    Blur = 8,
    FollowInAir = 9,
}
