/*
 * Describes a capsule by radius, total height and centre, each of which reports a changed shape
 * when set. PlacePart builds the solid from the two world sizes and passes no rotation, so the
 * capsule stays upright however its object is turned.
 */
using System.Numerics;

namespace Engine;

/// <summary>An upright capsule. Its height is the total height, and never less than the two caps need.</summary>
public partial class CapsuleCollider : Collider
{
    private float radius = 0.5f;
    private float height = 1;
    private Vector3 centre;

    [Stored]
    public float Radius
    {
        get => radius;
        set
        {
            radius = value;
            ShapeChanged();
        }
    }

    [Stored]
    public float Height
    {
        get => height;
        set
        {
            height = value;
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

    private protected float WorldRadius
    {
        get
        {
            var scale = Vector3.Abs(Object.WorldScale);
            // The caps are round, so the larger horizontal scale counts for both directions:
            // radius 0.5 at scale (1, 1, 3) gives 1.5.
            return Math.Max(radius, 0) * Math.Max(scale.X, scale.Z);
        }
    }

    /// <summary>
    /// Half the straight part between the caps: height 2 and radius 0.5 at scale 1 give 0.5. Height
    /// 0.5 would give -0.25 and becomes 0, which leaves a sphere.
    /// </summary>
    private protected float WorldHalfLength => Math.Max(height * Math.Abs(Object.WorldScale.Y) * 0.5f - WorldRadius, 0);

    private protected override void PlacePart(int index, ColliderPart part) =>
        part.Place(Solid.Capsule(WorldRadius, WorldHalfLength), Object.PointToWorld(centre), Quaternion.Identity);
}
