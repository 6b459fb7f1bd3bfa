using System.Numerics;

namespace Engine;

/// <summary>Draws a mesh at its object's position.</summary>
public sealed partial class MeshRenderer : SceneRenderer
{
    private Matrix4x4 toWorld;
    private Bounds worldBounds;
    private Bounds[] partBounds = [];
    private bool isMirrored;
    private (int Pose, Mesh? Mesh, int Version) seen = (-1, null, 0);

    [Stored] public Mesh? Mesh { get; set; }

    public override Bounds WorldBounds
    {
        get
        {
            Refresh();
            return worldBounds;
        }
    }

    internal override void Collect(DrawList list)
    {
        if (Mesh is not { IsDestroyed: false } mesh) return;
        for (var i = 0; i < mesh.PartCount; i++)
            if ((partBounds.Length == 0 || list.Shows(in partBounds[i])) && MaterialOf(i) is { } material) list.Add(this, material, i);
    }

    internal override Bounds BoundsOf(int part) => partBounds.Length == 0 ? worldBounds : partBounds[part];

    internal override void Draw(ShaderProgram program, in DrawItem item)
    {
        GpuMeshes.Bind(Mesh!);
        GlState.SetMirrored(isMirrored);
        program.SetWorld(in toWorld);
        GpuMeshes.Draw(Mesh!.Part(item.Part));
    }

    private void Refresh()
    {
        // Read the matrix first: `PoseVersion` only reports changes since the last reading.
        var matrix = Object.ToWorld;
        var now = (Object.PoseVersion, Mesh, Mesh?.Version ?? 0);
        if (seen == now) return;
        seen = now;
        toWorld = matrix;
        isMirrored = matrix.GetDeterminant() < 0;
        worldBounds = Mesh is null ? Bounds.Empty : Mesh.Bounds.Transform(matrix);
        var parts = Mesh?.PartBounds ?? [];
        if (partBounds.Length != parts.Length) partBounds = new Bounds[parts.Length];
        for (var i = 0; i < parts.Length; i++) partBounds[i] = parts[i].Transform(matrix);
    }
}
