using System.Numerics;

namespace Engine;

/// <summary>The triangles of a mesh, for ground and walls that rarely move.</summary>
public sealed partial class MeshCollider : Collider
{
    private Mesh? mesh;

    [Stored]
    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            mesh = value;
            ShapeChanged();
        }
    }

    private protected override int PartCount => mesh.Exists() ? mesh.Indices.Length / 3 : 0;

    private protected override void PlacePart(int index, ColliderPart part)
    {
        var (a, b, c) = (Corner(3 * index), Corner(3 * index + 1), Corner(3 * index + 2));
        var middle = (a + b + c) / 3;
        part.Place(Solid.Triangle(a - middle, b - middle, c - middle), middle, Quaternion.Identity);
    }

    private Vector3 Corner(int index) => Object.PointToWorld(mesh!.Positions[mesh.Indices[index]]);
}
