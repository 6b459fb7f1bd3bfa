using System.Numerics;

namespace Engine;

/// <summary>Draws a mesh whose vertices follow bones. Mesh, bones and materials can be exchanged at any time.</summary>
public sealed partial class SkinnedRenderer : SceneRenderer
{
    private int round;
    private int firstBone;
    private bool isMirrored;

    [Stored] public Mesh? Mesh { get; set; }

    /// <summary>
    /// In the order of the mesh's bones. What follows a missing one stays where it was made, seen from this object. A list that
    /// is set is copied, so its owner may fill it anew.
    /// </summary>
    [Stored] public List<SceneObject?> Bones { get; set => field = [.. value]; } = [];

    /// <summary>For figures whose motion leads far from where their mesh was made: they count as seen at all times.</summary>
    [Stored] public bool UpdatesOffScreen { get; set; }

    public override Bounds WorldBounds
    {
        get
        {
            // Around the object, since the distance to the middle orders what is see-through.
            if (UpdatesOffScreen) return new Bounds(Object.Position - new Vector3(1e5f), Object.Position + new Vector3(1e5f));
            if (Mesh is null) return Bounds.Empty;
            // Poses reach beyond the box of the resting figure.
            var bounds = Mesh.Bounds.Transform(Object.ToWorld);
            var reach = bounds.Size * 0.5f;
            return new Bounds(bounds.Min - reach, bounds.Max + reach);
        }
    }

    internal override void Collect(DrawList list)
    {
        if (Mesh is not { IsDestroyed: false } mesh) return;
        var bits = mesh.Weights.Length > 0 ? ShaderPass.Skinned : 0;
        isMirrored = Object.ToWorld.GetDeterminant() < 0;
        if (bits != 0 && round != FrameGeometry.Round) TakePose(mesh);
        for (var i = 0; i < mesh.PartCount; i++)
            if (MaterialOf(i) is { } material) list.Add(this, material, i, firstBone, 0, bits);
    }

    internal override void Draw(ShaderProgram program, in DrawItem item)
    {
        GpuMeshes.Bind(Mesh!);
        GlState.SetMirrored(isMirrored);
        if (item.Bits != 0) program.SetFirstBone(item.First);
        else program.SetWorld(Object.ToWorld);
        GpuMeshes.Draw(Mesh!.Part(item.Part));
    }

    private void TakePose(Mesh mesh)
    {
        round = FrameGeometry.Round;
        var rows = FrameGeometry.TakeBones(mesh.BoneCount, out firstBone);
        var (bones, poses) = (Bones, mesh.BindPoses);
        for (var i = 0; i < rows.Length; i++)
        {
            if (i >= bones.Count || bones[i] is not { IsDestroyed: false } bone) rows[i] = new BoneRows(Object.ToWorld);
            else if (i >= poses.Length) rows[i] = new BoneRows(bone.ToWorld);
            else rows[i] = new BoneRows(poses[i] * bone.ToWorld);
        }
    }
}
