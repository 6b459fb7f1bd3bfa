/*
 * Shows one of three icons chosen by a number, and stays hidden until a valid number arrives or
 * after Forget.
 */
namespace UIHud;

/// <summary>The mark of an NPC who has a task, or the reward for a finished one.</summary>
public sealed class HudElementNpcTaskTag : HudElementBase
{
    private static readonly string[] Signs = ["icon_wenhao1", "icon_tanhao1", "icon_wenhao2"];

    private UiImage m_npcTaskTag = null!;

    public override void Initialize(HUD_UPDATE_ELEMENT kind, SceneObject template, SceneObject instance)
    {
        base.Initialize(kind, template, instance);
        m_npcTaskTag = instance.Get<UiImage>()!;
        m_npcTaskTag.Enabled = false;
    }

    public void SetNPCTaskTag(int taskTag)
    {
        // Tags count from 1, so 1 picks Signs[0] and 3 picks Signs[2]. Any other value, 0
        // included, is logged and leaves the icon and its visibility as they were.
        if (taskTag >= 1 && taskTag <= Signs.Length)
        {
            SpriteManager.Instance.SetImage(m_npcTaskTag, Signs[taskTag - 1], true);
            m_npcTaskTag.Enabled = true;
        }
        else
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"SetNickName使用了异常taskTag：{taskTag}");
        }
        m_wh = m_elementRect.Size;
    }

    protected override void Forget() => m_npcTaskTag.Enabled = false;
}
