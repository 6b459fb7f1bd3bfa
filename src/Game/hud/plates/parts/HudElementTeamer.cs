/*
 * Puts a fixed icon on the instance's own image and takes the part's size from it, so Initialize
 * must find that image before SetTeamer runs.
 */
namespace UIHud;

/// <summary>The sign of a team's captain.</summary>
public sealed class HudElementTeamer : HudElementBase
{
    private UiImage m_teamer = null!;

    public override void Initialize(HUD_UPDATE_ELEMENT kind, SceneObject template, SceneObject instance)
    {
        base.Initialize(kind, template, instance);
        m_teamer = instance.Get<UiImage>()!;
    }

    public void SetTeamer()
    {
        SpriteManager.Instance.SetImage(m_teamer, "icon_ling", true);
        m_wh = m_teamer.Rect.Size;
    }
}
