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

    private protected override void PutParts()
    {
        if (!mesh.Exists()) return;
        var toWorld = Object.ToWorld;
        for (var i = 0; i + 2 < mesh.Indices.Length; i += 3)
        {
            var a = Vector3.Transform(mesh.Positions[mesh.Indices[i]], toWorld);
            var b = Vector3.Transform(mesh.Positions[mesh.Indices[i + 1]], toWorld);
            var c = Vector3.Transform(mesh.Positions[mesh.Indices[i + 2]], toWorld);
            var middle = (a + b + c) / 3;
            Put(i / 3, Solid.Triangle(a - middle, b - middle, c - middle), middle, Quaternion.Identity);
        }
    }
}
