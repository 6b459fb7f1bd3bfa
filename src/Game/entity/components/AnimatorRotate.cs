namespace MORV.EntityExt;

/// <summary>Turns an object around the world's z axis. Assets use this component.</summary>
public sealed partial class AnimatorRotate : Component
{
    /// <summary>Has no effect: all values turn in the same way.</summary>
    public enum ENUM_DIRECTION
    {
        X,
        Y,
        Z,
    }

    /// <summary>Degrees per second.</summary>
    [Stored] public float speed { get; set; } = 0.1f;

    [Stored] public ENUM_DIRECTION direction { get; set; }

    protected override void OnStep()
    {
        if (!Enum.IsDefined(direction)) return;
        var turn = Space.FromAngles(0, 0, speed * Clock.FrameTime);
        // The position relative to the parent is used as one in the world.
        var centre = Object.LocalPosition;
        Object.Position = centre + Vector3.Transform(Object.Position - centre, turn);
        Object.Rotation = turn * Object.Rotation;
    }
}
