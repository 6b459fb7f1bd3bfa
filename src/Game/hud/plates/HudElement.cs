namespace UIHud;

/// <summary>The plate over an entity: rows of parts that float over an object of the scene.</summary>
public sealed partial class HudElement(SceneObject target)
{
    /// <summary>A position out of sight for hidden parts, which costs less than switching objects on and off.</summary>
    public static readonly Vector3 HUD_TRANS_FAR_POS = new(0, 0, 100000);

    /// <summary>Smaller changes of scale are ignored.</summary>
    private const float LeastScaleChange = 0.01f;

    /// <summary>The kinds of parts in the order of their rows.</summary>
    private static readonly HUD_UPDATE_ELEMENT[] m_orderArrayDic =
        [.. Enum.GetValues<HUD_UPDATE_ELEMENT>().OrderBy(static kind => HudPartKind.All[(int)kind].Row)];

    private readonly HudElementBase?[] m_elementDic = new HudElementBase?[HudPartKind.All.Length];

    private int heldCount;

    /// <summary>Whether the parts must be arranged again, since one was added, removed or changed.</summary>
    private bool isStale;

    /// <summary>The object that the plate floats over, and by which it is found.</summary>
    public SceneObject m_playerTarget { get; } = target;

    /// <summary>The plate's position on the screen; <see cref="HUD_TRANS_FAR_POS"/> while it is out of sight.</summary>
    public Vector3 m_position { get; private set; }

    /// <summary>Set by the first late update.</summary>
    public float m_localScale { get; private set; }

    public bool m_activeSelf { get; private set; }

    /// <summary>The offset from the object to the plate's lower edge.</summary>
    public Vector3 m_heightPos { get; set; }

    /// <summary>Whether the plate has nothing visible.</summary>
    public bool IsIdle => !m_activeSelf || heldCount == 0;

    public bool IsParked => m_position.Z == HUD_TRANS_FAR_POS.Z;

    public void SetActive(bool active)
    {
        m_activeSelf = active;
        foreach (var element in m_elementDic) element?.SetActive(active);
    }

    public void SetLocalScale(float scale)
    {
        if (MathF.Abs(scale - m_localScale) <= LeastScaleChange) return;
        (m_localScale, isStale) = (scale, true);
        foreach (var element in m_elementDic) element?.SetLocalScale(scale);
    }

    public void SetAsLastSibling()
    {
        foreach (var element in m_elementDic) element?.SetAsLastSibling();
    }

    public void SetPosition(Vector3 point)
    {
        if (point == m_position && !isStale) return;
        (m_position, isStale) = (point, false);
        RefreshPosition();
    }

    public void Park()
    {
        if (!IsParked) SetPosition(HUD_TRANS_FAR_POS);
    }

    /// <summary>Arranges the parts in rows from bottom to top, without gaps for empty rows.</summary>
    private void RefreshPosition()
    {
        var (height, rowHeight, row) = (0f, 0f, 0);
        foreach (var kind in m_orderArrayDic)
        {
            if (m_elementDic[(int)kind] is not { } element) continue;
            if (HudPartKind.All[(int)kind].Row is var own && own != row)
            {
                height += rowHeight;
                (rowHeight, row) = (0, own);
            }
            var ownHeight = element.m_wh.Y * m_localScale;
            element.SetPosition(Hud.ToContent(m_position + element.m_pos), height + ownHeight);
            // Parts above a task mark may cover it.
            if (kind != HUD_UPDATE_ELEMENT.NPC_TASK_TAG) rowHeight = MathF.Max(rowHeight, ownHeight);
        }
    }

    /// <summary>The plate's part of a kind, taken from the pool if the plate has none.</summary>
    public HudElementBase AddHudElement(HUD_UPDATE_ELEMENT kind)
    {
        if (m_elementDic[(int)kind] is { } held) return held;
        var element = m_elementDic[(int)kind] = HudElementManager.Instance.AddElement(kind)!;
        heldCount++;
        element.SetActive(m_activeSelf);
        element.SetLocalScale(m_localScale);
        element.SetPosition(Hud.ToContent(HUD_TRANS_FAR_POS), 0);
        Hud.MoveOwnPlateToTop(kind);
        return element;
    }

    public void RemoveHudElement(HUD_UPDATE_ELEMENT kind)
    {
        if (m_elementDic[(int)kind] is not { } element) return;
        m_elementDic[(int)kind] = null;
        heldCount--;
        isStale = true;
        HudElementManager.Instance.RemoveElement(kind, element);
    }

    public HudElementBase? GetHudElement(HUD_UPDATE_ELEMENT kind) => m_elementDic[(int)kind];

    public void Clear()
    {
        for (var kind = 0; kind < m_elementDic.Length; kind++) RemoveHudElement((HUD_UPDATE_ELEMENT)kind);
    }

    /// <summary>Like `AddHudElement`, for a part that the caller changes.</summary>
    private T Take<T>(HUD_UPDATE_ELEMENT kind) where T : HudElementBase
    {
        isStale = true;
        return (T)AddHudElement(kind);
    }
}
