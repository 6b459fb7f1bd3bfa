/*
 * Searches the entries backwards, since later ones are drawn over earlier ones, and returns the
 * first element that passes each test. Cheap tests come first: flags, then bounds, then the exact
 * point in the rectangle, and last the element's own test and the filters above it.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Finds the element at a point.</summary>
public sealed partial class Canvas
{
    /// <summary>The topmost element that takes touches at a point of the screen.</summary>
    internal UiGraphic? FirstHit(Vector2 screenPoint)
    {
        var camera = ViewCamera;
        if (!camera.Exists() || !camera.IsRunning) return null;
        // The hierarchy may have changed since the last rebuild, and the search needs the present
        // order.
        RefreshStructure();
        var ray = camera.ScreenRay(screenPoint);
        // Only a ray along the Z axis keeps its X and Y at every depth, so only then can its
        // origin be compared with the bounds.
        var isStraight = camera.IsOrthographic && ray.Direction.Z > 0.99999f;
        var point = new Vector2(ray.Origin.X, ray.Origin.Y);
        var all = CollectionsMarshal.AsSpan(entries);
        for (var i = all.Length - 1; i >= 0; i--)
        {
            var graphic = all[i].Graphic;
            if (all[i].Step == MaskStep.Close || !graphic.IsRunning) continue;
            if (!graphic.TakesTouches || !graphic.Around.TakesTouches) continue;
            var (rect, scale) = (graphic.Rect, graphic.TouchScale);
            // Most elements can be excluded by their bounds, without inverting a matrix.
            var area = new UiPlacement(graphic.Object.ToWorld).Cover(rect.Min / scale, rect.Max / scale);
            if (isStraight && !area.Holds(point)) continue;
            if (rect.LocalPoint(ray, camera.Far - camera.Near) is not { } local || !rect.Contains(local * scale)) continue;
            if (graphic.Around.IgnoresReversed && Vector3.Dot(graphic.Object.Forward, ray.Direction) <= 0) continue;
            if (graphic.IsHitBy(screenPoint, camera) && PassesFilters(graphic.Object, screenPoint, camera)) return graphic;
        }
        return null;
    }

    private static bool PassesFilters(SceneObject at, Vector2 screenPoint, Camera camera)
    {
        for (var up = at; up is not null; up = up.Parent)
        {
            foreach (var component in up.Components)
                if (component is ITouchFilter filter && component.IsRunning && !filter.Accepts(screenPoint, camera)) return false;
            // Checked after the object's own filters, so those beside a canvas with its own order
            // still count, but none above it.
            if (up.Get<Canvas>() is { hasOwnOrder: true }) return true;
        }
        return true;
    }
}
