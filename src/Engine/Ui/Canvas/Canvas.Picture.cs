using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Updates the picture from its elements: an element that has only moved is overwritten in place; if the picture's structure has
/// changed, unchanged elements are copied in blocks.
/// </summary>
public sealed partial class Canvas
{
    /// <summary>
    /// Filling a mesh can change others, as when a new letter restarts the atlas; then another round is needed.
    /// </summary>
    private const int MostRounds = 4;

    private static readonly List<Canvas> Waiting = [];
    private static int lastPicture;

    private readonly List<UiGraphic> changed = [];
    private readonly CanvasWriter writer = new();
    private readonly CanvasBatches batches = new();
    private bool isWaiting;
    private bool pictureIsStale;

    /// <summary>Starts at -1, since elements without a place in any picture hold 0.</summary>
    private int picture = -1;

    /// <summary>Increased in every frame in which a canvas has changed.</summary>
    internal static int Changes { get; private set; }

    private bool IsPrepared => !structureIsStale && !changed.Exists(static graphic => graphic.NeedsMesh);

    /// <summary>Updates the pictures of all canvases; unchanged ones cost nothing.</summary>
    internal static void DrawAll()
    {
        // Elements outside the camera's depths may come into view when the camera changes.
        foreach (var drawable in Running)
            if (drawable is Canvas { writer.LeftOut: true } canvas) canvas.CheckDepths();
        if (Waiting.Count == 0) return;
        Changes++;
        // Fill all meshes before any picture, since a new letter can move others in the atlas, also for texts on earlier
        // canvases.
        var round = 0;
        do
        {
            for (var i = 0; i < Waiting.Count; i++) Waiting[i].Prepare();
        }
        while (++round < MostRounds && !Waiting.TrueForAll(static canvas => canvas.IsPrepared));
        UiRectMask.ForgetAreas();
        // Changes that are made while drawing wait for the next frame.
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
            // The covered area must be up to date for elements that are redrawn later.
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

    /// <summary>The depths at which the camera sees elements: all of them if it looks at the canvas at an angle.</summary>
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
