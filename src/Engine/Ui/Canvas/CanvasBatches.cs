using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Groups a picture's elements into few draw calls. An element may join an earlier batch of its kind if it overlaps nothing that
/// was drawn since: a list then needs one batch for the backgrounds of its rows and one for their texts.
/// </summary>
internal sealed class CanvasBatches
{
    private const int MostLookedBack = 12;

    private readonly List<CanvasBatch> batches = [];
    private readonly List<UiArea> areas = [];
    private readonly List<(UiGraphic Graphic, CanvasRange Range, int Batch)> members = [];

    /// <summary>
    /// Whether an element is drawn before one that precedes it, so that a single move can require another order.
    /// </summary>
    public bool IsMixed { get; private set; }

    public void Clear()
    {
        batches.Clear();
        areas.Clear();
        members.Clear();
        IsMixed = false;
    }

    public void Add(UiGraphic graphic, in CanvasRange range, MaskStep step, byte level, bool isSeen)
    {
        if (range.IndexCount == 0) return;
        var at = Find(in range, step, level);
        if (at < 0)
        {
            at = batches.Count;
            batches.Add(new CanvasBatch
            {
                Texture = range.Texture,
                Material = range.Material,
                Mask = step,
                MaskLevel = level,
                ShowsMask = isSeen,
            });
            areas.Add(range.Area);
        }
        IsMixed |= at < batches.Count - 1;
        CollectionsMarshal.AsSpan(batches)[at].IndexCount += range.IndexCount;
        areas[at] = areas[at].With(range.Area);
        members.Add((graphic, range, at));
    }

    /// <summary>Sorts the indices by batch.</summary>
    public void WriteTo(CanvasDrawing drawing, int[] indices)
    {
        var next = 0;
        foreach (ref var batch in CollectionsMarshal.AsSpan(batches))
        {
            batch.FirstIndex = next;
            next += batch.IndexCount;
            batch.IndexCount = 0;
        }
        if (drawing.Indices.Length < next) drawing.Indices = new int[Math.Max(next, drawing.Indices.Length * 2)];
        foreach (ref readonly var member in CollectionsMarshal.AsSpan(members))
        {
            ref var batch = ref CollectionsMarshal.AsSpan(batches)[member.Batch];
            var place = batch.FirstIndex + batch.IndexCount;
            indices.AsSpan(member.Range.FirstIndex, member.Range.IndexCount).CopyTo(drawing.Indices.AsSpan(place));
            batch.IndexCount += member.Range.IndexCount;
            if (batch.Mask != MaskStep.Close) member.Graphic.Drawn.FirstIndex = place;
        }
        drawing.IndexCount = next;
        drawing.Batches.Clear();
        drawing.Batches.AddRange(batches);
    }

    private int Find(in CanvasRange range, MaskStep step, byte level)
    {
        if (step != MaskStep.None) return -1;
        for (var i = batches.Count - 1; i >= 0 && i >= batches.Count - MostLookedBack; i--)
        {
            var batch = batches[i];
            if (batch.Mask != MaskStep.None || batch.MaskLevel != level) return -1;
            if (batch.Texture == range.Texture && batch.Material == range.Material) return i;
            if (areas[i].Meets(range.Area)) return -1;
        }
        return -1;
    }
}
