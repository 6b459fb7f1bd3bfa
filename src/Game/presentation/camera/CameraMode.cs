/// <summary>How the camera moves. The last three are effects that triggers and skills ask for.</summary>
public enum CameraMode
{
    Follow = 1,
    FocusKill = 2,
    SlowMotion = 7,
    Blur = 8,
    FollowInAir = 9,
}
