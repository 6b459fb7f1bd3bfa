/*
 * Shows spoken text in a bubble that grows with it. ShowChatTips lays out the text and sizes the
 * image from the measured result, and SetPosition then centres both pieces by their own widths.
 */
using Lui;

namespace UIHud;

/// <summary>The speech bubble of an entity.</summary>
public sealed class HudElementNpcChat : HudElementBase
{
    private const int FontSize = 22;
    private const float Margins = 20, TextBelowEdge = 8;

    private UiImage m_chatImage = null!;
    private UiRect m_chatText = null!;

    public override void Initialize(HUD_UPDATE_ELEMENT kind, SceneObject template, SceneObject instance)
    {
        base.Initialize(kind, template, instance);
        (m_chatImage, m_chatText) = (PieceAt<UiImage>(0), PieceAt<UiRect>(1));
        SpriteManager.Instance.SetImage(m_chatImage, "com_tipkuang_3", true);
    }

    public void ShowChatTips(string text, Hud.OnBtnClickDelegate? callback, object?[]? parameters)
    {
        var rich = LuiHelper.InitHudRtf(m_chatText.Object, text, Color.White, FontSize);
        // Margins is the total per axis, not per side: text measured at 100 by 30 gives a bubble
        // of 120 by 50.
        m_chatImage.Rect.Size = m_wh = new Vector2(rich.realLineWidth, rich.realLineHeight) + new Vector2(Margins);
    }

    public override void SetPosition(Vector3 point, float y)
    {
        PlaceInMiddle(m_chatImage.Object, m_chatImage.Rect.Width, point, y);
        PlaceInMiddle(m_chatText.Object, m_chatText.Width, point, y - TextBelowEdge);
    }
}
