using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// How the picture follows its elements: one that merely moved is written over in place; when the picture's make-up changed, what
/// stayed the same is copied in blocks.
/// </summary>
public sealed partial class Canvas
{
    private static readonly List<Canvas> Waiting = [];
    private static int lastPicture;

    private readonly List<UiGraphic> changed = [];
    private readonly CanvasWriter writer = new();
    private readonly CanvasBatches batches = new();
    private bool isWaiting;
    private bool pictureIsStale;
    private int picture;

    /// <summary>Rises with every frame in which some canvas changed.</summary>
    internal static int Changes { get; private set; }

    /// <summary>Brings the pictures of all canvases up to date. Those without a change are not even looked at.</summary>
    internal static void DrawAll()
    {
        if (Waiting.Count > 0) Changes++;
        // All meshes come before all pictures: a new letter can move the others, which changes texts on canvases already seen.
        for (var i = 0; i < Waiting.Count; i++) Waiting[i].Prepare();
        UiRectMask.ForgetAreas();
        for (var i = 0; i < Waiting.Count; i++) Waiting[i].Draw();
        Waiting.Clear();
    }

    internal static void ForgetAll() => Waiting.Clear();

    internal void HasChanged(UiGraphic graphic)
    {
        changed.Add(graphic);
        Wait();
    }

    private void Wait()
    {
        if (isWaiting) return;
        isWaiting = true;
        Waiting.Add(this);
    }

    private void Prepare()
    {
        RefreshStructure();
        for (var i = 0; i < changed.Count; i++)
            if (changed[i].Host == this) changed[i].RefreshMesh();
    }

    private void Draw()
    {
        if (pictureIsStale || batches.IsMixed || !TryDrawInPlace()) DrawAnew();
        pictureIsStale = isWaiting = false;
        foreach (var graphic in changed)
            if (graphic.Host == this) graphic.IsChanged = false;
        changed.Clear();
    }

    private bool TryDrawInPlace()
    {
        foreach (var graphic in changed)
        {
            if (graphic.Host != this || !graphic.IsChanged) continue;
            if (graphic.DrawsMask) return false;
            writer.Clear();
            var now = writer.Add(graphic, isPixelPerfect);
            var before = graphic.Drawn;
            if ((now.VertexCount, now.IndexCount) != (before.VertexCount, before.IndexCount)) return false;
            if (now.Texture != before.Texture || now.Material != before.Material) return false;
            graphic.IsChanged = false;
            if (now.VertexCount == 0) continue;
            writer.Vertices.AsSpan(0, now.VertexCount).CopyTo(Drawing.Vertices.AsSpan(before.FirstVertex));
            for (var i = 0; i < now.IndexCount; i++)
                Drawing.Indices[before.FirstIndex + i] = writer.Indices[i] + before.FirstVertex;
            Drawing.Version++;
        }
        return true;
    }

    private void DrawAnew()
    {
        var former = picture;
        picture = ++lastPicture;
        writer.Clear();
        batches.Clear();
        foreach (ref readonly var entry in CollectionsMarshal.AsSpan(entries))
        {
            var graphic = entry.Graphic;
            if (entry.Step == MaskStep.Close)
            {
                var again = writer.Copy(writer.Vertices, writer.Indices, graphic.Drawn);
                batches.Add(graphic, again, entry.Step, entry.Level, entry.IsSeen);
                continue;
            }
            var isSame = graphic.DrawnIn == former && !graphic.IsChanged;
            graphic.Drawn = isSame
                ? writer.Copy(Drawing.Vertices, Drawing.Indices, graphic.Drawn)
                : writer.Add(graphic, isPixelPerfect);
            graphic.DrawnIn = picture;
            batches.Add(graphic, graphic.Drawn, entry.Step, entry.Level, entry.IsSeen);
        }
        (Drawing.Vertices, writer.Vertices) = (writer.Vertices, Drawing.Vertices);
        Drawing.VertexCount = writer.VertexCount;
        batches.WriteTo(Drawing, writer.Indices);
        Drawing.Version++;
    }
}
