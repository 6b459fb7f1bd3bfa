/*
 * Turns the hierarchy below a canvas into a flat list of entries in drawing order, which the
 * search for touched elements reads from its end. Restructure and RestructureLater only mark
 * canvases as stale; RefreshStructure rebuilds the list when it is next called. Collect then walks
 * the objects depth first and hands the effects of groups, masks and canvases down, while Admit
 * ties each element to this canvas. The two lists swap roles at each rebuild, so that elements
 * missing from the new one can be found and released.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The elements of the picture and their order.</summary>
public sealed partial class Canvas
{
    /// <summary>
    /// Shared by all canvases, so that an element's AdmittedTo can't match by chance the number of
    /// another canvas's rebuild.
    /// </summary>
    private static int lastStructure;

    private List<Entry> entries = [];
    private List<Entry> formerEntries = [];
    private bool structureIsStale;

    /// <summary>An element at its place in the order, or the start or end of the stencil mask that it draws.</summary>
    private readonly record struct Entry(UiGraphic Graphic, MaskStep Step, byte Level, bool IsSeen);

    /// <summary>The canvas whose picture holds an object's elements; null if a canvas above the object is disabled.</summary>
    internal static Canvas? HostOf(SceneObject at)
    {
        // A canvas without its own order is only a candidate: the walk goes on, and a running
        // canvas further out replaces it.
        Canvas? host = null;
        for (var up = at; up is not null; up = up.Parent)
        {
            foreach (var component in up.Components)
            {
                if (component is not Canvas canvas || canvas.IsDestroyed) continue;
                if (!canvas.IsRunning) return null;
                host = canvas;
                if (canvas.hasOwnOrder) return host;
            }
        }
        return host;
    }

    /// <summary>
    /// Called when an object has moved in the hierarchy with everything below it, or when its canvas or group has changed.
    /// Canvases with an order of their own are updated, too, and controls show whether they can be used.
    /// </summary>
    internal static void Restructure(SceneObject at)
    {
        if (at.IsStored) return;
        HostOf(at)?.RestructureLater();
        RefreshBelow(at);
    }

    private static void RefreshBelow(SceneObject at)
    {
        foreach (var component in at.Components)
        {
            // Host is the canvas that still lists the element. After a move it can differ from the
            // one that HostOf finds, and it must rebuild, too, to release the element.
            if (component is UiGraphic graphic) graphic.Host?.RestructureLater();
            else if (component is Canvas { IsRunning: true } canvas) canvas.RestructureLater();
            else if (component is UiControl control) control.RefreshState();
        }
        foreach (var child in at.Children) RefreshBelow(child);
    }

    internal void RestructureLater()
    {
        structureIsStale = true;
        Wait();
    }

    private void RefreshStructure()
    {
        if (!structureIsStale) return;
        structureIsStale = false;
        pictureIsStale = true;
        (entries, formerEntries) = (formerEntries, entries);
        entries.Clear();
        var structure = ++lastStructure;
        // A canvas that is off or part of an outer picture collects nothing, so the loop below
        // releases the elements it still hosts.
        if (IsRunning && DrawsItself) Collect(Object, structure, GroupsAbove(), 0);
        foreach (ref var former in CollectionsMarshal.AsSpan(formerEntries))
            if (former.Graphic.Host == this && former.Graphic.AdmittedTo != structure) former.Graphic.LeaveHost();
        formerEntries.Clear();
    }

    /// <summary>Collects the effects of groups above, which also apply to a canvas with its own order; masks don't.</summary>
    private CanvasSurroundings GroupsAbove()
    {
        var around = new CanvasSurroundings { Alpha = 1, GroupTakesTouches = true };
        var ignoresGroups = false;
        // Starts at the parent, since Collect applies the group on the canvas's own object. Alphas
        // of 0.5 and 0.8 give 0.4, but if the nearer group has 0.5 and ignores those above, 0.5
        // remains. The walk continues even then, for the sake of pixel-perfect canvases.
        for (var up = Object.Parent; up is not null; up = up.Parent)
        {
            around.IsPixelPerfect |= up.Get<Canvas>() is { isPixelPerfect: true };
            if (ignoresGroups || up.Get<UiGroup>() is not { IsRunning: true } group) continue;
            around.Alpha *= group.Alpha;
            around.GroupTakesTouches &= group.TakesTouches;
            ignoresGroups = group.IgnoresGroupsAbove;
        }
        return around;
    }

    /// <summary>
    /// The surroundings are passed by value: what an object changes reaches its children but not
    /// its siblings.
    /// </summary>
    private void Collect(SceneObject at, int structure, CanvasSurroundings around, byte level)
    {
        // The components are read before any element is added, because a mask or group can come
        // after the graphic that it affects.
        var (mask, clip, graphics) = ((UiMask?)null, (UiRectMask?)null, 0);
        foreach (var component in at.Components)
        {
            switch (component)
            {
                case Canvas canvas:
                    // Leaves out the object and everything below it; a running canvas with its own
                    // order collects them itself.
                    if (canvas != this && (!canvas.IsRunning || canvas.hasOwnOrder)) return;
                    var raycaster = at.Get<UiRaycaster>();
                    // Replaces the outer canvas's value instead of combining with it: without a
                    // running raycaster, an inner canvas's elements take no touches.
                    around.CanvasTakesTouches = raycaster is { IsRunning: true };
                    around.IgnoresReversed = raycaster is { IgnoresReversed: true };
                    around.IsPixelPerfect |= canvas.isPixelPerfect;
                    break;
                case UiGroup { IsRunning: true } group:
                    around.Alpha = group.IgnoresGroupsAbove ? group.Alpha : group.Alpha * around.Alpha;
                    around.GroupTakesTouches = group.TakesTouches && (group.IgnoresGroupsAbove || around.GroupTakesTouches);
                    break;
                case UiMask { IsRunning: true } found: mask = found; break;
                case UiRectMask { IsRunning: true } found: clip = found; break;
                case UiGraphic { IsRunning: true }: graphics++; break;
            }
        }
        var first = entries.Count;
        if (graphics > 0)
        {
            foreach (var component in at.Components)
            {
                if (component is not UiGraphic { IsRunning: true } graphic) continue;
                Admit(graphic, structure, around, mask is not null);
                entries.Add(mask is null
                    ? new Entry(graphic, MaskStep.None, level, true)
                    : new Entry(graphic, MaskStep.Open, (byte)(level + 1), mask.ShowsGraphic));
            }
        }
        // Comes after the object's own graphics were admitted, so a rectangle mask cuts off only
        // what is below it.
        if (clip is not null)
        {
            clip.Outer = around.Clip;
            around.Clip = clip;
        }
        // A mask without a running graphic has no shape to draw and doesn't raise the level.
        var isMasked = mask is not null && graphics > 0;
        foreach (var child in at.Children)
            if (child.ActiveInScene) Collect(child, structure, around, (byte)(isMasked ? level + 1 : level));
        // Must follow the children, which are drawn inside the mask. A mask at level 0 gives Open,
        // children and Close, all with level 1.
        if (isMasked) entries.Add(entries[first] with { Step = MaskStep.Close, IsSeen = false });
    }

    private void Admit(UiGraphic graphic, int structure, in CanvasSurroundings around, bool drawsMask)
    {
        if (graphic.Host != this)
        {
            graphic.LeaveHost();
            graphic.Host = this;
        }
        graphic.AdmittedTo = structure;
        graphic.DrawsMask = drawsMask;
        var before = graphic.Around;
        // Alpha and pixel snapping are worked into the vertices, so a difference calls for
        // Changed; one in the touch flags or the clip alone doesn't.
        var looksSame = graphic.DrawnIn == picture
            && (before.Alpha, before.IsPixelPerfect) == (around.Alpha, around.IsPixelPerfect);
        graphic.Around = around;
        if (!looksSame) graphic.Changed();
    }
}
