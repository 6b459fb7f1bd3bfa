using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// How the picture follows its elements: one that merely moved is written over in place; when the picture's make-up changed, what
/// stayed the same is copied in blocks.
/// </summary>
public sealed partial class Canvas
{
    /// <summary>A mesh that changes others, such as a letter that makes the atlas start again, takes another round.</summary>
    private const int MostRounds = 4;

    private static readonly List<Canvas> Waiting = [];
    private static int lastPicture;

    private readonly List<UiGraphic> changed = [];
    private readonly CanvasWriter writer = new();
    private readonly CanvasBatches batches = new();
    private bool isWaiting;
    private bool pictureIsStale;

    /// <summary>Elements without a place in any picture say 0, which must not look like this one's.</summary>
    private int picture = -1;

    /// <summary>Rises with every frame in which some canvas changed.</summary>
    internal static int Changes { get; private set; }

    private bool IsPrepared => !structureIsStale && !changed.Exists(static graphic => graphic.NeedsMesh);

    /// <summary>Brings the pictures of all canvases up to date; only those with a change cost anything.</summary>
    internal static void DrawAll()
    {
        // What was parked out of the camera's reach may come into it when the camera changes.
        foreach (var drawable in Running)
            if (drawable is Canvas { writer.LeftOut: true } canvas) canvas.CheckDepths();
        if (Waiting.Count == 0) return;
        Changes++;
        // All meshes come before all pictures: a new letter can move the others, which changes texts on canvases already seen.
        var round = 0;
        do
        {
            for (var i = 0; i < Waiting.Count; i++) Waiting[i].Prepare();
        }
        while (++round < MostRounds && !Waiting.TrueForAll(static canvas => canvas.IsPrepared));
        UiRectMask.ForgetAreas();
        // What changes while it is drawn waits for the next frame.
        var count = Waiting.Count;
        for (var i = 0; i < count; i++) Waiting[i].Draw();
        Waiting.RemoveRange(0, count);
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
        isWaiting = false;
        var count = changed.Count;
        writer.Depths = VisibleDepths();
        if (pictureIsStale || batches.IsMixed || !TryDrawInPlace(count)) DrawAnew();
        pictureIsStale = false;
        changed.RemoveRange(0, count);
        if (structureIsStale) Wait();
    }

    private bool TryDrawInPlace(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var graphic = changed[i];
            if (graphic.Host != this || !graphic.IsChanged) continue;
            if (graphic.DrawsMask) return false;
            writer.Clear();
            var now = writer.Add(graphic);
            var before = graphic.Drawn;
            if ((now.VertexCount, now.IndexCount) != (before.VertexCount, before.IndexCount)) return false;
            if (now.Texture != before.Texture || now.Material != before.Material) return false;
            graphic.IsChanged = false;
            // Elements that are drawn anew later need to know what this one covers now.
            (graphic.Drawn.Area, graphic.Drawn.Clip) = (now.Area, now.Clip);
            if (now.VertexCount == 0) continue;
            writer.Vertices.AsSpan(0, now.VertexCount).CopyTo(Drawing.Vertices.AsSpan(before.FirstVertex));
            for (var index = 0; index < now.IndexCount; index++)
                Drawing.Indices[before.FirstIndex + index] = writer.Indices[index] + before.FirstVertex;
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
            var isSame = graphic.DrawnIn == former && !graphic.IsChanged && graphic.Drawn.Clip == graphic.Around.ClipArea;
            graphic.IsChanged = false;
            graphic.Drawn = isSame
                ? writer.Copy(Drawing.Vertices, Drawing.Indices, graphic.Drawn)
                : writer.Add(graphic);
            graphic.DrawnIn = picture;
            batches.Add(graphic, graphic.Drawn, entry.Step, entry.Level, entry.IsSeen);
        }
        (Drawing.Vertices, writer.Vertices) = (writer.Vertices, Drawing.Vertices);
        Drawing.VertexCount = writer.VertexCount;
        batches.WriteTo(Drawing, writer.Indices);
        Drawing.Version++;
    }

    /// <summary>Between which depths the camera sees things: all of them while it looks at the canvas from an angle.</summary>
    private Vector2 VisibleDepths()
    {
        if (ViewCamera is not { IsOrthographic: true } camera || camera.Object.Forward.Z < 0.99999f)
            return new Vector2(float.NegativeInfinity, float.PositiveInfinity);
        return new Vector2(camera.Near, camera.Far) + new Vector2(camera.Object.Position.Z);
    }

    private void CheckDepths()
    {
        if (writer.Depths == VisibleDepths()) return;
        foreach (ref readonly var entry in CollectionsMarshal.AsSpan(entries)) entry.Graphic.Changed();
        pictureIsStale = true;
        Wait();
    }
}
