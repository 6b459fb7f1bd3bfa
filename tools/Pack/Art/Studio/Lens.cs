using System.Numerics;
using Engine;

namespace Pack.Art.Studio;

/// <summary>The position, direction and angle of view of a picture. Angles are in degrees, as for a scene camera.</summary>
internal sealed record Lens(Vector3 Eye, Vector3 Angles, float FieldOfView = 45)
{
    private readonly Quaternion rotation = Space.FromAngles(Angles);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, rotation);

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, rotation);

    /// <summary>Looks at a point from a distance.</summary>
    public static Lens At(Vector3 target, float distance, float pitch, float yaw, float fieldOfView = 45)
    {
        var angles = new Vector3(pitch, yaw, 0);
        return new Lens(target - Vector3.Transform(Vector3.UnitZ, Space.FromAngles(angles)) * distance, angles, fieldOfView);
    }
}
