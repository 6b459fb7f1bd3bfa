/*
 * Limits an image's touches to a polygon: the image converts the screen point to its own space,
 * and the area on the same object counts the edges to the point's right, an odd count meaning
 * inside.
 */
namespace com.game.uiBase;

/// <summary>The corners of an area, in the element's own space.</summary>
public sealed partial class PolygonArea : Component
{
    [Stored] public List<Vector2> Corners { get; set; } = [];

    public bool Contains(Vector2 point)
    {
        var isInside = false;
        for (int i = 0, j = Corners.Count - 1; i < Corners.Count; j = i++)
        {
            var (a, b) = (Corners[i], Corners[j]);
            // Skips edges that don't cross the point's height, also horizontal ones, which would
            // divide by zero below.
            if (a.Y <= point.Y == b.Y <= point.Y) continue;
            if (point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X) isInside = !isInside;
        }
        return isInside;
    }
}

/// <summary>An image that only accepts touches inside a polygon.</summary>
public sealed class PolygonImage : UiImage
{
    private PolygonArea? collider;

    public override bool IsHitBy(Vector2 screenPoint, Camera? camera)
    {
        var local = PositionTrans.ScreenToLocalForUI(screenPoint, Rect, null);
        // A newly added area has no corners, so it rejects all touches until some are set.
        return (collider ??= Object.GetOrAdd<PolygonArea>()).Contains(new Vector2(local.X, local.Y));
    }
}
