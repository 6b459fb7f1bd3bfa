namespace MORV.AvatarExt;

/// <summary>Turns an object around its own z axis.</summary>
public sealed partial class AutoSpin : Component
{
    /// <summary>Degrees per second.</summary>
    [Stored] public float speed { get; set; } = 10;

    /// <summary>Normalized, since rounding errors would add up and stretch the object within a day.</summary>
    protected override void OnStep() => Object.LocalRotation =
        Quaternion.Normalize(Object.LocalRotation * Space.FromAngles(0, 0, -speed * Clock.FrameTime));
}
