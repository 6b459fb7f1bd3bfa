namespace MORV.EntityExt;

/// <summary>Turns an object about the world's z axis without end. Assets carry it.</summary>
public sealed partial class AnimatorRotate : Component
{
    /// <summary>All turn the same way.</summary>
    public enum ENUM_DIRECTION
    {
        X,
        Y,
        Z,
    }

    /// <summary>Degrees a second.</summary>
    [Stored] public float speed { get; set; } = 0.1f;

    [Stored] public ENUM_DIRECTION direction { get; set; }

    protected override void OnStep()
    {
        if (!Enum.IsDefined(direction)) return;
        var turn = Space.FromAngles(0, 0, speed * Clock.FrameTime);
        // Its place below its parent, taken as one in the world.
        var centre = Object.LocalPosition;
        Object.Position = centre + Vector3.Transform(Object.Position - centre, turn);
        Object.Rotation = turn * Object.Rotation;
    }
}
