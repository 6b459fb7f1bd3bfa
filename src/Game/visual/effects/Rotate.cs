/// <summary>Turns its object by a fixed angle in every frame.</summary>
public sealed partial class Rotate : Component
{
    /// <summary>0 for the world's axes, 1 for the object's own.</summary>
    [Stored] public int space { get; set; }

    [Stored] public Vector3 axis { get; set; } = Vector3.UnitY;

    /// <summary>Degrees per frame.</summary>
    [Stored] public float angle { get; set; } = 0.1f;

    protected override void OnStep()
    {
        var turn = Quaternion.CreateFromAxisAngle(axis.Normalized(), float.DegreesToRadians(angle));
        // Without this, rounding errors would add up and stretch the object within a day.
        if (space == 0) Object.Rotation = Quaternion.Normalize(turn * Object.Rotation);
        else Object.LocalRotation = Quaternion.Normalize(Object.LocalRotation * turn);
    }
}
