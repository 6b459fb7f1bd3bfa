using System.Numerics;

namespace Engine;

/// <summary>Cuts off whatever below it reaches out of its rectangle, from eye and finger.</summary>
public sealed class UiRectMask : Component, ITouchFilter
{
    private static int areasAge;

    private int areaAge = -1;
    private UiArea area;

    /// <summary>The mask around this one, which cuts too.</summary>
    internal UiRectMask? Outer { get; set; }

    internal UiArea Area
    {
        get
        {
            if (areaAge == areasAge) return area;
            areaAge = areasAge;
            Span<Vector3> corners = stackalloc Vector3[4];
            Object.Rect!.GetWorldCorners(corners);
            var bounds = Bounds.Around(corners);
            area = new UiArea(new Vector2(bounds.Min.X, bounds.Min.Y), new Vector2(bounds.Max.X, bounds.Max.Y));
            if (Outer.Exists()) area = area.Cut(Outer.Area);
            return area;
        }
    }

    public bool Accepts(Vector2 screenPoint, Camera? camera) => Object.Rect!.IsAt(screenPoint, camera);

    /// <summary>Masks may have moved since the last picture.</summary>
    internal static void ForgetAreas() => areasAge++;

    protected override void OnEnable()
    {
        _ = Object.Rect ?? Object.Add<UiRect>();
        Canvas.HostOf(Object)?.RestructureLater();
    }

    protected override void OnDisable() => Canvas.HostOf(Object)?.RestructureLater();
}
