/*
 * Turns a mesh into draw items in two stages. `Refresh` caches the world matrix and bounds
 * whenever `WorldBounds` is read; `Collect` then joins neighbouring parts of equal material, drops
 * those out of view and adds the rest to the list, and `Draw` later draws one such item. `Collect`
 * and `Draw` use the cached state without refreshing it, so `WorldBounds` must be read first after
 * a move or mesh change.
 */
using System.Numerics;

namespace Engine;

/// <summary>Draws a mesh at its object's position.</summary>
public sealed partial class MeshRenderer : SceneRenderer
{
    /// <summary>
    /// Larger meshes are drawn in portions, since without a graphics card the processor's other cores only begin after one.
    /// </summary>
    private const int MostCorners = 6000;

    /// <summary>The facets that a camera sees, with the keyword that doesn't count for them.</summary>
    private static readonly List<(SubMesh Facets, ulong Without)> Chosen = [];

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
        // Neighbouring parts with the same material are drawn together.
        for (var (first, end) = (0, 0); first < mesh.PartCount; first = end)
        {
            var material = MaterialOf(first);
            // Runs at least once, so `end` always passes `first`. Materials A, A, B, A give three
            // groups, since only neighbours are joined. Parts without a material are skipped.
            do end++;
            while (end < mesh.PartCount && MaterialOf(end) == material);
            if (material is not null) Collect(list, mesh, material, first, end);
        }
    }

    internal override void Draw(ShaderProgram program, in DrawItem item)
    {
        // Checked again, since the mesh may be destroyed between collecting and drawing.
        if (Mesh is not { IsDestroyed: false } mesh) return;
        GlState.SetMirrored(isMirrored);
        program.SetWorld(in toWorld);
        // A count above zero marks a range of indices gathered for this frame; otherwise the
        // mesh's own part is drawn.
        if (item.Count > 0) GpuMeshes.DrawChosen(mesh, item.First, item.Count);
        else GpuMeshes.Draw(mesh, item.Part);
    }

    private void Collect(DrawList list, Mesh mesh, Material material, int first, int end)
    {
        var limit = ShaderGlobals.Limit;
        var keyword = limit?.BitFor(material) ?? 0;
        // Empty for a mesh of one part, which is added whole. It goes without the limit's keyword
        // if the limit doesn't find its bounds.
        if (partBounds.Length == 0)
        {
            list.Add(this, material, 0, without: keyword == 0 || limit!.Finds(in worldBounds) ? 0 : keyword);
            return;
        }
        // The list is static and shared by all renderers, so it must be used up before the next
        // group is collected.
        Chosen.Clear();
        var nearest = float.PositiveInfinity;
        for (var i = first; i < end; i++)
        {
            if (!list.Shows(in partBounds[i])) continue;
            nearest = Math.Min(nearest, list.Distance);
            if (keyword == 0) Chosen.Add((mesh.Part(i), 0));
            else limit!.Divide(mesh, i, in partBounds[i], in toWorld, keyword, Chosen);
        }
        // One item may stand for several parts, so the group takes the distance of its nearest
        // visible part. If none is visible, this is infinite, but nothing is added either.
        list.Distance = nearest;
        AddChosen(list, mesh, material, 0);
        if (keyword != 0) AddChosen(list, mesh, material, keyword);
    }

    private void AddChosen(DrawList list, Mesh mesh, Material material, ulong without)
    {
        // The chosen indices are appended behind those of earlier items, so this is where the new
        // range starts.
        var first = FrameGeometry.IndexCount;
        foreach (var (facets, missing) in Chosen)
            if (missing == without) FrameGeometry.AddIndices(mesh.Indices.AsSpan(facets.FirstIndex, facets.IndexCount));
        // 15000 indices become items of 6000, 6000 and 3000. The limit is a multiple of three, so
        // no triangle is split. If no facets matched, nothing is added.
        for (var end = FrameGeometry.IndexCount; first < end; first += MostCorners)
            list.Add(this, material, 0, first, Math.Min(end - first, MostCorners), without: without);
    }

    private void Refresh()
    {
        // Read the matrix first: `PoseVersion` only reports changes since the last reading.
        var matrix = Object.ToWorld;
        var now = (Object.PoseVersion, Mesh, Mesh?.Version ?? 0);
        if (seen == now) return;
        seen = now;
        toWorld = matrix;
        // A negative determinant, such as from scale (-1, 1, 1), reverses the winding of the
        // triangles.
        isMirrored = matrix.GetDeterminant() < 0;
        worldBounds = Mesh is null ? Bounds.Empty : Mesh.Bounds.Transform(matrix);
        var parts = Mesh?.PartBounds ?? [];
        if (partBounds.Length != parts.Length) partBounds = new Bounds[parts.Length];
        for (var i = 0; i < parts.Length; i++) partBounds[i] = parts[i].Transform(matrix);
    }
}
