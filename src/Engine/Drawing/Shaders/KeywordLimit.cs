using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A keyword that only counts for objects in line with what an orthographic camera has drawn.</summary>
internal sealed class KeywordLimit(ShaderName keyword, Camera camera)
{
    /// <summary>What the camera drew, as it saw it.</summary>
    private readonly List<Bounds> drawn = [];
    private Matrix4x4 view;

    public void Note(DrawList list)
    {
        if (list.Camera != camera) return;
        view = camera.ViewProjection;
        drawn.Clear();
        for (var i = 0; i < list.Count; i++) drawn.Add(list[i].Owner.BoundsOf(list[i].Part).Transform(view));
    }

    /// <summary>The bits of a shader's keywords without the limited one, if it doesn't count for the part.</summary>
    public ulong Apply(ulong bits, Shader shader, in DrawItem item)
    {
        var at = Array.IndexOf(shader.Keywords, keyword.Id);
        return at < 0 || (bits & 1UL << at) == 0 || IsInLine(item.Owner.BoundsOf(item.Part).Transform(view)) ? bits : bits & ~(1UL << at);
    }

    private bool IsInLine(in Bounds seen)
    {
        foreach (ref readonly var one in CollectionsMarshal.AsSpan(drawn))
            if (one.Min.X <= seen.Max.X && seen.Min.X <= one.Max.X && one.Min.Y <= seen.Max.Y && seen.Min.Y <= one.Max.Y
                && one.Min.Z <= seen.Max.Z) return true;
        return false;
    }
}
