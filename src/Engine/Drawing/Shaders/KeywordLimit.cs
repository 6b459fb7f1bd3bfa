using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A keyword that only counts for facets in line with what an orthographic camera has drawn.</summary>
internal sealed class KeywordLimit(ShaderName keyword, Camera camera)
{
    /// <summary>How much farther than a box its soft shadow reaches, in shares of half the camera's view.</summary>
    private const float SoftEdge = 0.002f;

    /// <summary>What the camera drew, as it saw it.</summary>
    private readonly List<Bounds> drawn = [];

    /// <summary>Those in line with the box that was looked at last.</summary>
    private readonly List<Bounds> near = [];

    private Matrix4x4 view;

    public void Note(DrawList list)
    {
        if (list.Camera != camera) return;
        view = camera.ViewProjection;
        drawn.Clear();
        var edge = new Vector3(SoftEdge, SoftEdge, 0);
        for (var i = 0; i < list.Count; i++)
        {
            // The parts of a figure have one box and mostly follow each other.
            if (i > 0 && list[i].Owner == list[i - 1].Owner) continue;
            var box = list[i].Owner.ExactBounds.Transform(view);
            drawn.Add(new Bounds(box.Min - edge, box.Max + edge));
        }
    }

    /// <summary>The keyword's bit for a material, or 0 if it has no effect there.</summary>
    public ulong BitFor(Material material)
    {
        var at = Array.IndexOf(material.Shader.Keywords, keyword.Id);
        return at < 0 ? 0 : material.KeywordBits & 1UL << at;
    }

    /// <summary>Whether a box is in line with something that the camera drew.</summary>
    public bool Finds(in Bounds box)
    {
        near.Clear();
        var seen = box.Transform(view);
        foreach (ref readonly var one in CollectionsMarshal.AsSpan(drawn))
            if (IsInLine(in one, in seen)) near.Add(one);
        return near.Count > 0;
    }

    /// <summary>Divides a mesh's part into facets in line and facets for which the keyword's bit doesn't count.</summary>
    /// <param name="box">The part's place in the world.</param>
    public void Divide(
        Mesh mesh, int part, in Bounds box, in Matrix4x4 toWorld, ulong bit, List<(SubMesh Facets, ulong Without)> into)
    {
        var whole = mesh.Part(part);
        if (!Finds(in box))
        {
            into.Add((whole, bit));
            return;
        }
        var toView = toWorld * view;
        var corners = mesh.Indices.AsSpan(whole.FirstIndex, whole.IndexCount);
        var (start, wasNear) = (0, false);
        for (var i = 0; i < corners.Length; i += 3)
        {
            var isNear = IsNear(mesh.Positions, corners.Slice(i, 3), in toView);
            if (isNear == wasNear) continue;
            Add(i);
            (start, wasNear) = (i, isNear);
        }
        Add(corners.Length);

        void Add(int end)
        {
            if (end > start) into.Add((new SubMesh(whole.FirstIndex + start, end - start), wasNear ? 0 : bit));
        }
    }

    private bool IsNear(Vector3[] places, ReadOnlySpan<int> facet, in Matrix4x4 toView)
    {
        var (a, b, c) = (Vector3.Transform(places[facet[0]], toView), Vector3.Transform(places[facet[1]], toView),
            Vector3.Transform(places[facet[2]], toView));
        var seen = new Bounds(Vector3.Min(a, Vector3.Min(b, c)), Vector3.Max(a, Vector3.Max(b, c)));
        foreach (ref readonly var one in CollectionsMarshal.AsSpan(near))
            if (IsInLine(in one, in seen)) return true;
        return false;
    }

    private static bool IsInLine(in Bounds front, in Bounds behind) =>
        front.Min.X <= behind.Max.X && behind.Min.X <= front.Max.X && front.Min.Y <= behind.Max.Y && behind.Min.Y <= front.Max.Y
        && front.Min.Z <= behind.Max.Z;
}
