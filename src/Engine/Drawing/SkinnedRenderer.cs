using System.Numerics;

namespace Engine;

/// <summary>Draws a mesh whose vertices follow bones. Mesh, bones and materials can be replaced at any time.</summary>
public sealed partial class SkinnedRenderer : SceneRenderer
{
    private int round;
    private int firstBone;
    private bool isMirrored;

    [Stored] public Mesh? Mesh { get; set; }

    /// <summary>
    /// In the order of the mesh's bones. Vertices of a missing bone stay at their original place relative to this object. A list
    /// that is set is copied.
    /// </summary>
    [Stored] public List<SceneObject?> Bones { get; set => field = [.. value]; } = [];

    /// <summary>
    /// Whether the renderer always counts as visible, for figures that are animated far away from their mesh's original place.
    /// </summary>
    [Stored] public bool UpdatesOffScreen { get; set; }

    public override Bounds WorldBounds
    {
        get
        {
            // Centred on the object, since transparent objects are sorted by the distance to the middle.
            if (UpdatesOffScreen) return new Bounds(Object.Position - new Vector3(1e5f), Object.Position + new Vector3(1e5f));
            if (Mesh is null) return Bounds.Empty;
            // Enlarged, since poses extend beyond the box of the original pose.
            var bounds = Mesh.Bounds.Transform(Object.ToWorld);
            var reach = bounds.Size * 0.5f;
            return new Bounds(bounds.Min - reach, bounds.Max + reach);
        }
    }

    /// <summary>The box around the present pose.</summary>
    internal override Bounds ExactBounds
    {
        get
        {
            var (around, boxes) = (Bounds.Empty, Mesh!.BoneBounds);
            if (boxes.Length == 0) return WorldBounds;
            for (var i = 0; i < boxes.Length; i++)
                if (!boxes[i].IsEmpty) around = around.With(boxes[i].Transform(ToWorldBy(i)));
            return around;
        }
    }

    internal override void Collect(DrawList list)
    {
        if (Mesh is not { IsDestroyed: false } mesh) return;
        var bits = mesh.Weights.Length == 0 ? 0 : mesh.IsRigid ? ShaderPass.Skinned | ShaderPass.Rigid : ShaderPass.Skinned;
        isMirrored = Object.ToWorld.GetDeterminant() < 0;
        if (bits != 0 && round != FrameGeometry.Round) TakePose(mesh);
        for (var i = 0; i < mesh.PartCount; i++)
            if (MaterialOf(i) is { } material) list.Add(this, material, i, firstBone, 0, bits);
    }

    internal override void Draw(ShaderProgram program, in DrawItem item)
    {
        GlState.SetMirrored(isMirrored);
        if (item.Bits != 0) program.SetFirstBone(item.First);
        else program.SetWorld(Object.ToWorld);
        GpuMeshes.Draw(Mesh!, item.Part);
    }

    private void TakePose(Mesh mesh)
    {
        round = FrameGeometry.Round;
        var rows = FrameGeometry.TakeBones(mesh.BoneCount, out firstBone);
        for (var i = 0; i < rows.Length; i++) rows[i] = new BoneRows(ToWorldBy(i));
    }

    /// <summary>The way of a bone's vertices from the mesh's original pose to the world.</summary>
    private Matrix4x4 ToWorldBy(int bone)
    {
        if (bone >= Bones.Count || Bones[bone] is not { IsDestroyed: false } there) return Object.ToWorld;
        var poses = Mesh!.BindPoses;
        return bone >= poses.Length ? there.ToWorld : poses[bone] * there.ToWorld;
    }
}
