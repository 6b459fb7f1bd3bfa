/*
 * Describes a box by size and centre; setting either reports a changed shape, and PlacePart works
 * out the solid from the object's present scale, position and rotation.
 */
using System.Numerics;

namespace Engine;

public sealed partial class BoxCollider : Collider
{
    private Vector3 size = Vector3.One;
    private Vector3 centre;

    [Stored]
    public Vector3 Size
    {
        get => size;
        set
        {
            size = value;
            ShapeChanged();
        }
    }

    [Stored]
    public Vector3 Centre
    {
        get => centre;
        set
        {
            centre = value;
            ShapeChanged();
        }
    }

    /// <summary>
    /// A mirrored object has a negative scale, but half sizes must not be negative: size 2 at scale
    /// -3 gives 3.
    /// </summary>
    private protected override void PlacePart(int index, ColliderPart part) =>
        part.Place(Solid.Box(Vector3.Abs(size * Object.WorldScale) * 0.5f), Object.PointToWorld(centre), Object.Rotation);
}
