/*
 * Fits a band to an item's name and centres both on the same point, each by its own width, because
 * band and text are separate pieces.
 */
namespace UIHud;

/// <summary>The name of an item on the ground, on a dark band.</summary>
public sealed class HudElementDropName : HudElementBase
{
    private const float Margins = 35;

    private UiImage m_nameBg = null!;
    private UiText m_nameTxt = null!;

    public override void Initialize(HUD_UPDATE_ELEMENT kind, SceneObject template, SceneObject instance)
    {
        base.Initialize(kind, template, instance);
        (m_nameBg, m_nameTxt) = (PieceAt<UiImage>(0), PieceAt<UiText>(1));
    }

    public void SetDropName(string? name)
    {
        RefreshText(name, m_nameTxt, m_nameTxt.Rect);
        // Needs the new text, so it follows RefreshText: a name 120 wide gives a band of 155.
        m_nameBg.Rect.Width = m_nameTxt.PreferredWidth + Margins;
    }

    public override void SetPosition(Vector3 point, float y)
    {
        PlaceInMiddle(m_nameBg.Object, m_nameBg.Rect.Width, point, y);
        PlaceInMiddle(m_nameTxt.Object, m_nameTxt.Rect.Width, point, y);
    }
}
