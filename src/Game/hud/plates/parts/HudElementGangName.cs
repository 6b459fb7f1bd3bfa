/*
 * Writes the gang's name into the part's own text and keeps the size in m_wh.
 */
namespace UIHud;

public sealed class HudElementGangName : HudElementBase
{
    private UiText m_hudGangName = null!;

    public override void Initialize(HUD_UPDATE_ELEMENT kind, SceneObject template, SceneObject instance)
    {
        base.Initialize(kind, template, instance);
        m_hudGangName = instance.Get<UiText>()!;
    }

    public void SetGangName(string name, Color colour)
    {
        RefreshText(name, m_hudGangName, m_elementRect);
        // Read after RefreshText, which is given the same rect, so that it belongs to the new
        // name.
        m_wh = m_elementRect.Size;
        m_hudGangName.Color = colour;
    }
}
