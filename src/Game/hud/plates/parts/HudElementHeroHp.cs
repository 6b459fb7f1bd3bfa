/*
 * Adds a slider for extra HP to the shared bar, so its template needs elements 5 and 6 besides the
 * 0 to 4 that HudElementHp reads.
 */
namespace UIHud;

/// <summary>The bar of heroes, with a second bar for extra HP.</summary>
public sealed class HudElementHeroHp() : HudElementHp("ZD_xuetiaodi_2", "ZD_hujia_1", "ZD_xuetiao_1", "ZD_xuetiao_2")
{
    private UiSlider m_hudExtraHP = null!;

    public override void Initialize(HUD_UPDATE_ELEMENT kind, SceneObject template, SceneObject instance)
    {
        base.Initialize(kind, template, instance);
        m_hudExtraHP = PieceAt<UiSlider>(5);
        m_hudExtraHP.IsInteractive = false;
        SpriteManager.Instance.SetImage(PieceAt<UiImage>(6), "ZD_juesehujia_1", false);
    }

    public void SetExtraHP(float value)
    {
        // At zero or below, the bar is hidden and keeps its old value.
        m_hudExtraHP.Object.Active = value > 0;
        if (value > 0) m_hudExtraHP.Value = value;
    }
}
