/*
 * Shows a title either as text or as a picture, and m_nickNameBgVisible tells which. SetNickName
 * turns a title's number into one of the two, and each way also sets m_wh to the size of what is
 * shown. SetPosition and SetActive follow the same flag. Forget returns to an empty text without
 * size, both for a new part and for one that is given up.
 */
using System.Globalization;

namespace UIHud;

/// <summary>An entity's title, as text or picture.</summary>
public sealed class HudElementNickName : HudElementBase
{
    /// <summary>Titles from these numbers on show the state of a boss on the maps.</summary>
    private const int STAR_BOSS = 1000, MONSTER_BOSS = 2000, BATTLE_ROYALE_BOSS = 3000, NEUTRAL_BOSS = 4000;

    private const float m_nickNameBgScale = 1;

    private UiImage m_nickNameBg = null!;
    private UiText m_nickNameText = null!;
    private Color m_oldColor;
    private bool m_nickNameBgVisible;

    public override void Initialize(HUD_UPDATE_ELEMENT kind, SceneObject template, SceneObject instance)
    {
        base.Initialize(kind, template, instance);
        (m_nickNameBg, m_nickNameText) = (PieceAt<UiImage>(0), PieceAt<UiText>(1));
        // Must be read before a title recolours the text; titles without a colour of their own use
        // it.
        m_oldColor = m_nickNameText.Color;
        Forget();
    }

    public void SetNickName(int titleId)
    {
        // The order matters: a number found in the entity table or the title table is used from
        // there, even if it lies in a boss range. The ranges leave out 1000 and 2000 but include
        // 3000. A number that fits nowhere is logged and leaves the present title as it is.
        if (SceneLocalEntityManager.Instance.GetEntityConfigs().Find(titleId) is { } person) SetText(person.Title, m_oldColor);
        else if (Hud.msConfSerTitle.Find(titleId) is { } title) SetTitle(title);
        else if (titleId is > STAR_BOSS and < MONSTER_BOSS) SetStarBoss(titleId - STAR_BOSS);
        else if (titleId is > MONSTER_BOSS and < BATTLE_ROYALE_BOSS) SetText("封妖", m_oldColor);
        else if (titleId is >= BATTLE_ROYALE_BOSS and < NEUTRAL_BOSS)
        {
            // The last three digits are the state: 3002 gives 2, while 3000 gives 0 and takes the
            // default text.
            SetText((titleId % 1000) switch
            {
                1 => "挑战人数已满",
                2 => "他人挑战中，可乱入",
                3 => "被击杀",
                _ => "可挑战",
            }, m_oldColor);
        }
        else
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"SetNickName使用了异常titleId：{titleId}");
        }
    }

    /// <summary>
    /// Leaves the text's colour as it is; SetText sets the colour first and then comes here.
    /// </summary>
    public void SetNickNameOnlyText(string? text)
    {
        ShowPicture(false);
        RefreshText(text, m_nickNameText, m_nickNameText.Rect);
        m_wh = m_nickNameText.Rect.Size;
        SetLocalScale(m_localScale);
    }

    public override void SetPosition(Vector3 point, float y)
    {
        if (m_nickNameBgVisible)
            Place(m_nickNameBg.Object, point, m_nickNameBgScale * -0.5f * m_nickNameBg.Rect.Width * m_localScale, y);
        else PlaceInMiddle(m_nickNameText.Object, m_nickNameText.Rect.Width, point, y);
    }

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        // Passes the flag in unchanged, only to combine it with the part's visibility again.
        ShowPicture(m_nickNameBgVisible);
    }

    public override void SetLocalScale(float scale)
    {
        base.SetLocalScale(scale);
        m_nickNameBg.Object.LocalScale = new Vector3(scale * m_nickNameBgScale);
    }

    /// <summary>Resets the size too, since an unknown title must take no room.</summary>
    protected override void Forget()
    {
        ShowPicture(false);
        RefreshText("", m_nickNameText, m_nickNameText.Rect);
        m_wh = Vector2.Zero;
    }

    private void SetText(string? text, Color colour)
    {
        m_nickNameText.Color = colour;
        SetNickNameOnlyText(text);
    }

    private void SetTitle(ConfigSerDataTitle title)
    {
        if (string.IsNullOrEmpty(title.EffectName))
        {
            // Needs at least four channels from 0 to 255, so 51 becomes 0.2; a shorter list falls
            // back to the template's colour.
            var colour = title.Color is [var r, var g, var b, var a, ..]
                ? new Color(r / 255f, g / 255f, b / 255f, a / 255f)
                : m_oldColor;
            SetText(title.TitleName, colour);
            return;
        }
        SpriteManager.Instance.SetImage(m_nickNameBg, title.EffectName, true);
        ShowPicture(true);
        // Clears the former title, which would otherwise stay visible along with the picture.
        m_nickNameText.Text = "";
        m_wh = m_nickNameBg.Rect.Size * m_nickNameBgScale;
    }

    private void SetStarBoss(int id)
    {
        // The key joins the boss and the current scene: title 1005 in scene 12 looks for "5,12".
        // Without such a row, the present title stays.
        var key = string.Create(CultureInfo.InvariantCulture, $"{id},{ScenesManager.Instance.GetCurrentSceneID()}");
        if (Hud.msConfStarBoss.Find(key) is { } boss) SetText(boss.Title, m_oldColor);
    }

    private void ShowPicture(bool visible)
    {
        m_nickNameBgVisible = visible;
        m_nickNameBg.Object.Active = visible && m_activeSelf;
    }
}
