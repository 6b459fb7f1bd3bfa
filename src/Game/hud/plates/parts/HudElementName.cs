/*
 * Combines a name, a rank badge with its number and a row of state pictures. The setters fill
 * these pieces independently, and SetPosition lines them up around the plate's middle, using the
 * widths that the texts have by then. The badge has its own switch, m_vipActive, which is combined
 * with the part's visibility. Forget empties the part, so that nothing of one entity shows up on
 * the next.
 */
using System.Globalization;

namespace UIHud;

/// <summary>The name, with the player's rank in front of it and signs for the player's state.</summary>
public sealed class HudElementName : HudElementBase
{
    /// <summary>The lowest rank of each badge.</summary>
    private static readonly int[] BadgeRanks = [1, 4, 8, 13, 19];

    /// <summary>Dark text, such as enemies' red names, gets a pale outline; a dark one would make it unreadable.</summary>
    private static readonly Color PaleRim = Color.FromBytes(255, 240, 222);

    /// <summary>Names of pets are smaller, since pets walk so close that they would cover their owners' names.</summary>
    private const float PetShare = 0.8f;

    /// <summary>
    /// The states in the order they were added; the picture at index i shows entry i.
    /// </summary>
    private readonly List<string> m_imageList = [];
    private UiImage m_vipBg = null!;
    private UiText m_vipValue = null!;
    private UiText m_name = null!;
    private UiOutline? m_rim;
    private Color m_darkRim;
    private int m_usualSize;
    private SceneObject m_listRect = null!;
    private bool m_vipActive;

    public override void Initialize(HUD_UPDATE_ELEMENT kind, SceneObject template, SceneObject instance)
    {
        base.Initialize(kind, template, instance);
        (m_vipBg, m_vipValue, m_name) = (PieceAt<UiImage>(1), PieceAt<UiText>(2), PieceAt<UiText>(3));
        m_listRect = PieceAt<UiRect>(4).Object;
        // Size and outline colour are kept from the template, because SetPlayerName changes both
        // and must be able to restore them.
        m_usualSize = m_name.FontSize;
        m_rim = m_name.Get<UiOutline>();
        m_darkRim = m_rim?.Color ?? default;
    }

    public void SetPlayerName(string? name, Color colour, bool isPet)
    {
        (m_name.Color, m_name.FontSize) = (colour, isPet ? (int)(m_usualSize * PetShare) : m_usualSize);
        // Weighs the channels by how bright they look. Pure red gives 0.3, below 0.4, and gets the
        // pale outline; pure green gives 0.59 and keeps the dark one.
        m_rim?.Color = 0.3f * colour.R + 0.59f * colour.G + 0.11f * colour.B < 0.4f ? PaleRim : m_darkRim;
        RefreshText(name, m_name, m_name.Rect);
    }

    public void SetVIP(int vip)
    {
        if (!Global.Instance.openVip) return;
        // Counts the thresholds reached: rank 5 finds index 1 and gets badge 2, rank 19 or more
        // gets badge 5. Below 1 nothing is found, and -1 + 1 gives 0, for no badge.
        var badge = Array.FindLastIndex(BadgeRanks, rank => vip >= rank) + 1;
        SpriteManager.Instance.SetImage(m_vipBg, badge == 0 ? "" : $"icon_vip_bg_{badge}", false);
        RefreshText(vip.ToString(CultureInfo.InvariantCulture), m_vipValue, m_vipValue.Rect);
        SetVipActive(true);
    }

    public void SetVipActive(bool active)
    {
        // Remembers the wish even while the part is hidden, so that SetActive can apply it later.
        m_vipActive = active;
        m_vipBg.Object.Active = m_vipValue.Object.Active = active && m_activeSelf;
    }

    public void AddStateImage(string name)
    {
        // A state is listed once at most, so a single removal is enough however often it was
        // added.
        if (m_imageList.Contains(name)) return;
        m_imageList.Add(name);
        RefreshStateImage();
    }

    public void RemoveStateImage(string name)
    {
        if (m_imageList.Remove(name)) RefreshStateImage();
    }

    public void RefreshStateImage()
    {
        for (var i = 0; i < m_imageList.Count; i++)
        {
            var image = i < m_listRect.ChildCount ? m_listRect.Child(i) : AddImage(i);
            image.Active = true;
            SpriteManager.Instance.SetImage(image.Get<UiImage>(), m_imageList[i], false);
        }
        // Surplus pictures are hidden, not destroyed, and serve again when the list grows.
        for (var i = m_imageList.Count; i < m_listRect.ChildCount; i++) m_listRect.Child(i).Active = false;
    }

    public override void SetPosition(Vector3 point, float y)
    {
        var badge = m_vipActive ? m_vipBg.Rect.Width * m_localScale : 0;
        // Badge and name are centred as one block. At scale 1, a badge of 30 and a name of 90
        // start at -60, and the name follows at -30; without a badge the name starts at -45.
        var left = -0.5f * (badge + m_name.Rect.Width * m_localScale);
        Place(m_vipBg.Object, point, left, y + 4);
        Place(m_vipValue.Object, point, left + 0.5f * (badge - m_vipValue.Rect.Width * m_localScale) - 1, y - 3);
        Place(m_name.Object, point, left + badge, y);
        Place(m_listRect, point, left, y + 5);
    }

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        SetVipActive(m_vipActive);
    }

    protected override void Forget()
    {
        RefreshText("", m_name, m_name.Rect);
        RefreshText("", m_vipValue, m_vipValue.Rect);
        SetVipActive(false);
        // Must precede the refresh, which then hides all pictures.
        m_imageList.Clear();
        RefreshStateImage();
    }

    private SceneObject AddImage(int index)
    {
        var image = new SceneObject(index.ToString(CultureInfo.InvariantCulture), m_listRect);
        image.Add<UiImage>().TakesTouches = false;
        return image;
    }
}
