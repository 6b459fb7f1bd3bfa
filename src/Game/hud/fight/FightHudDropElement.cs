/*
 * Writes the value into a label, fits the background to it and leaves the motion to a `HudFlight`,
 * which calls `Show` with each step's offset, scale and opacity. The scene object is destroyed
 * after the last keyframe, so an instance serves for one flight.
 */
namespace UIHud;

/// <summary>Shows gained experience as a short text that flies up, and is destroyed at its end.</summary>
public sealed class FightHudDropElement
{
    private const float Margins = 35;

    private readonly SceneObject m_kFightHud;
    private readonly UiImage m_kHurtBg;
    private readonly UiText m_kHurtTxt;
    private readonly HudFlight flight;
    private Vector3 m_kStartPos;

    public FightHudDropElement(SceneObject hud)
    {
        m_kFightHud = hud;
        var pieces = hud.Get<ElementList>()!;
        (m_kHurtBg, m_kHurtTxt) =
            (UtilsForUI.GetElementComponent<UiImage>(pieces, 0)!, UtilsForUI.GetElementComponent<UiText>(pieces, 1)!);
        flight = new HudFlight(Show, hud.Destroy);
    }

    public void ShowFightHud(int value, Vector3 start)
    {
        m_kFightHud.Position = start;
        // Read back after the position is set, since the flight's offsets are added in the
        // parent's space.
        m_kStartPos = m_kFightHud.LocalPosition;
        m_kHurtTxt.Text = $"<color=#eee1b4>经验+{value}</color>";
        m_kHurtTxt.Rect.Width = m_kHurtTxt.PreferredWidth;
        m_kHurtBg.Rect.Width = m_kHurtTxt.PreferredWidth + Margins;
        // Comes last, because `Start` calls `Show` at once, which needs the start position.
        flight.Start(HudFlight.Experience);
    }

    private void Show(Vector3 offset, float scale, float alpha)
    {
        m_kFightHud.LocalPosition = m_kStartPos + offset;
        m_kFightHud.LocalScale = new Vector3(scale);
        m_kHurtBg.Tint = m_kHurtTxt.Tint = Color.White with { A = alpha };
    }
}
