using System.Numerics;

namespace Engine;

/// <summary>Cuts off elements below it at its rectangle, both visibly and for touches.</summary>
[ForScripts]
public sealed partial class UiRectMask : Component, ITouchFilter
{
    private static int areasAge;

    private int areaAge = -1;
    private UiArea area;
    private Vector4 padding;

    /// <summary>How much smaller the visible area is than that for touches: left, bottom, right, top.</summary>
    [Stored]
    public Vector4 Padding
    {
        get => padding;
        set
        {
            if (padding == value) return;
            padding = value;
            if (IsRunning) Canvas.Restructure(Object);
        }
    }

    /// <summary>The next mask above, which cuts off, too.</summary>
    internal UiRectMask? Outer { get; set; }

    internal UiArea Area
    {
        get
        {
            if (areaAge == areasAge) return area;
            areaAge = areasAge;
            var rect = Object.Rect!;
            var (min, max) = (rect.Min + new Vector2(padding.X, padding.Y), rect.Max - new Vector2(padding.Z, padding.W));
            area = new UiPlacement(Object.ToWorld).Cover(min, Vector2.Max(min, max));
            if (Outer.Exists()) area = area.Cut(Outer.Area);
            return area;
        }
    }

    public bool Accepts(Vector2 screenPoint, Camera? camera) => Object.Rect!.IsAt(screenPoint, camera);

    /// <summary>Called for each picture, since masks may have moved.</summary>
    internal static void ForgetAreas() => areasAge++;

    protected override void OnEnable()
    {
        _ = Object.Rect ?? Object.Add<UiRect>();
        Canvas.HostOf(Object)?.RestructureLater();
    }

    protected override void OnDisable() => Canvas.HostOf(Object)?.RestructureLater();
}
