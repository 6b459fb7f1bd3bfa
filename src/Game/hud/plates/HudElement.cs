namespace UIHud;

/// <summary>The plate over one entity: parts in rows over one another, which float over an object of the world.</summary>
public sealed partial class HudElement(SceneObject target)
{
    /// <summary>Where whatever shall not be seen waits, so that nothing needs to be switched on and off.</summary>
    public static readonly Vector3 HUD_TRANS_FAR_POS = new(0, 0, 100000);

    /// <summary>Smaller changes of size are not worth drawing.</summary>
    private const float LeastScaleChange = 0.01f;

    /// <summary>The kinds in the order of their rows.</summary>
    private static readonly HUD_UPDATE_ELEMENT[] m_orderArrayDic =
        [.. Enum.GetValues<HUD_UPDATE_ELEMENT>().OrderBy(static kind => HudPartKind.All[(int)kind].Row)];

    private readonly HudElementBase?[] m_elementDic = new HudElementBase?[HudPartKind.All.Length];

    private int heldCount;

    /// <summary>Whether parts came, went or changed since they were laid over one another.</summary>
    private bool isStale;

    /// <summary>The object over which it floats, and by which it is found.</summary>
    public SceneObject m_playerTarget { get; } = target;

    /// <summary>Its place on the screen, and <see cref="HUD_TRANS_FAR_POS"/> while it is out of the picture.</summary>
    public Vector3 m_position { get; private set; }

    /// <summary>Set by the first late update.</summary>
    public float m_localScale { get; private set; }

    public bool m_activeSelf { get; private set; }

    /// <summary>From the object to the plate's foot.</summary>
    public Vector3 m_heightPos { get; set; }

    /// <summary>Whether it has nothing that shows.</summary>
    public bool IsIdle => !m_activeSelf || heldCount == 0 || !m_playerTarget.Exists();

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

    /// <summary>Lays the parts over one another, the rows without any left out.</summary>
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
            // What lies over a task mark may cover it.
            if (kind != HUD_UPDATE_ELEMENT.NPC_TASK_TAG) rowHeight = MathF.Max(rowHeight, ownHeight);
        }
    }

    /// <summary>The part of a kind, borrowed if the plate has none yet.</summary>
    public HudElementBase AddHudElement(HUD_UPDATE_ELEMENT kind)
    {
        if (m_elementDic[(int)kind] is { } held) return held;
        var element = m_elementDic[(int)kind] = HudElementManager.Instance.AddElement(kind)!;
        heldCount++;
        element.SetActive(m_activeSelf);
        element.SetLocalScale(m_localScale);
        element.SetPosition(Hud.ToContent(HUD_TRANS_FAR_POS), 0);
        Hud.LayOwnOnTop(kind);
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

    /// <summary>The part of a kind, to be changed.</summary>
    private T Take<T>(HUD_UPDATE_ELEMENT kind) where T : HudElementBase
    {
        isStale = true;
        return (T)AddHudElement(kind);
    }
}
