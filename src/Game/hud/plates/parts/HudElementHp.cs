/*
 * Drives the sliders for HP and armor, while derived classes supply the sprite names. Initialize
 * fetches the pieces by their index in the element list and sets the pictures that don't change.
 * SetHpImage then picks the HP fill by side and shows or hides the armor bar, which the code calls
 * MP.
 */
namespace UIHud;

/// <summary>The common part of both HP bars: HP, and armor if the plate shows it.</summary>
public abstract class HudElementHp(string back, string armorFill, string friendFill, string enemyFill) : HudElementBase
{
    private UiSlider m_hudHP = null!;
    private UiSlider m_hudMP = null!;
    private UiImage m_hpFill = null!;

    public override void Initialize(HUD_UPDATE_ELEMENT kind, SceneObject template, SceneObject instance)
    {
        base.Initialize(kind, template, instance);
        (m_hudHP, m_hpFill, m_hudMP) = (PieceAt<UiSlider>(0), PieceAt<UiImage>(2), PieceAt<UiSlider>(3));
        m_hudHP.IsInteractive = m_hudMP.IsInteractive = false;
        SpriteManager.Instance.SetImage(PieceAt<UiImage>(1), back, false);
        SpriteManager.Instance.SetImage(PieceAt<UiImage>(4), armorFill, false);
    }

    /// <summary>For an entity of neither side, the colour stays.</summary>
    public void SetHpImage(HUD_TEAM_TYPE teamType, bool showMP)
    {
        var fill = teamType switch
        {
            HUD_TEAM_TYPE.FRIEND_TEAM => friendFill,
            HUD_TEAM_TYPE.ENEMY_TEAM => enemyFill,
            _ => null,
        };
        SpriteManager.Instance.SetImage(m_hpFill, fill, false);
        m_hudMP.Object.Active = showMP;
    }

    /// <summary>
    /// Expects a fraction, as HudElementData holds it, and passes it on without clamping.
    /// </summary>
    public void SetHudHpValue(float value) => m_hudHP.Value = value;

    /// <summary>
    /// Doesn't show the bar: only SetHpImage decides whether it is visible.
    /// </summary>
    public void SetHudMpValue(float value) => m_hudMP.Value = value;
}
