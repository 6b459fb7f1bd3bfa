namespace Lui;

/// <summary>
/// Darkens the screen except for a hole around one element, with four bands whose pivots come from the template.
/// </summary>
public sealed partial class LGuideLayer : Component
{
    [Stored] public SceneObject? panel_guide_sub1;
    [Stored] public SceneObject? panel_guide_sub2;
    [Stored] public SceneObject? panel_guide_sub3;
    [Stored] public SceneObject? panel_guide_sub4;

    /// <summary>The element that stays visible.</summary>
    [Stored] public SceneObject? btn_target;

    protected override void OnStart()
    {
        if (btn_target?.Rect is not { } target) return;
        var (at, hole, panel) = (target.Object.Position, target.Size, Object.Rect!.Size);
        Place(panel_guide_sub1, 0, panel.Y, panel.X, panel.Y - at.Y - hole.Y / 2);
        Place(panel_guide_sub2, panel.X, at.Y, panel.X - at.X - hole.X / 2, hole.Y);
        Place(panel_guide_sub3, 0, 0, panel.X, at.Y - hole.Y / 2);
        Place(panel_guide_sub4, 0, at.Y, at.X - hole.X / 2, hole.Y);
    }

    private static void Place(SceneObject? band, float x, float y, float width, float height)
    {
        if (band?.Rect is not { } rect) return;
        rect.Size = new Vector2(width, height);
        band.Position = new Vector3(x, y, band.Position.Z);
    }
}
