namespace com.game.uiBase;

/// <summary>Checks whether its element overlaps another one on the screen, and can exclude the element from drawing.</summary>
public sealed partial class RenderingAgent : Component
{
    /// <summary>Elements further from the origin are out of use, and aren't checked.</summary>
    private const float FarthestSeen = 5000;

    private readonly List<UiGraphic> graphics = [];

    [Stored] public UiRect? Boundary { get; set; }

    [Stored] public Camera? UICamera { get; set; }

    public UiRect? SelfRectTransform { get; private set; }

    /// <summary>False for rectangles that only touch.</summary>
    public bool _isOverlaped { get; private set; } = true;

    public void SetBoundary(UiRect? boundary) => Boundary = boundary;

    /// <summary>Includes or excludes all graphics of the object and its children, without moving them.</summary>
    public void IncludeInRendering(bool isIncluded)
    {
        Object.GetAllBelow(graphics, hiddenToo: true);
        foreach (var graphic in graphics) graphic.Enabled = isIncluded;
        graphics.Clear();
    }

    protected override void OnCreate() => SelfRectTransform = Object.Rect;

    protected override void OnLateStep()
    {
        var place = Object.Position;
        if (new Vector2(place.X, place.Y).Length() > FarthestSeen) return;
        if (!SelfRectTransform.Exists() || !UICamera.Exists() || !Boundary.Exists()) return;
        var (own, other) = (ScreenArea(SelfRectTransform, UICamera), ScreenArea(Boundary, UICamera));
        _isOverlaped = own.Z > other.X && own.X < other.Z && own.W < other.Y && own.Y > other.W;
    }

    /// <summary>Left, top, right, bottom.</summary>
    private static Vector4 ScreenArea(UiRect rect, Camera camera)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        var (min, max) = (new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));
        foreach (var corner in corners)
        {
            var point = camera.WorldToScreen(corner);
            (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        }
        return new Vector4(min.X, max.Y, max.X, min.Y);
    }
}
