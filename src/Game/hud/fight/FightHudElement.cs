namespace UIHud;

/// <summary>A number that flies off a fighter, written in the art font. It is reused.</summary>
public sealed class FightHudElement
{
    /// <summary>How far a number flies upwards and sideways.</summary>
    private const float UpwardWay = 77, SidewardWay = 0.77f * 180;
    private const float LabelHeight = 100, Scatter = 0.1f;

    private readonly SceneObject m_kFightHud;
    private readonly UiText m_kHurtTxt;
    private readonly HudFlight flight;

    private HUD_DIRECTION m_kFightDir;
    private Vector3 m_kStartPos;
    private Vector3 m_kTargetDir;
    private float m_fScale = 1;

    public FightHudElement(SceneObject hud)
    {
        m_kFightHud = hud;
        m_kHurtTxt = UtilsForUI.GetElementComponent<UiText>(hud.Get<ElementList>()!, 0)!;
        flight = new HudFlight(Show, () => FightHud.RemoveFightHudElement(this));
    }

    /// <summary>Writes the number; false if the font lacks a letter.</summary>
    public bool SetHurtIamge(int value, ConfigSerDataHud row, HUD_UPDATE_CONFIG_CONTENT secondType)
    {
        if (HudGlyphs.Write(value, row, secondType) is not { } text) return false;
        m_kFightHud.Active = true;
        (m_fScale, m_kFightDir) = (row.Size / Constants.UnitOfPercent, (HUD_DIRECTION)row.MovementType);
        m_kHurtTxt.Text = text;
        m_kHurtTxt.Rect.Size = new Vector2(m_kHurtTxt.PreferredWidth, LabelHeight);
        return true;
    }

    /// <summary>Starts the flight from a point of the interface in a direction, above all other numbers.</summary>
    public void ShowFightHud(Vector3 start, Vector3 direction)
    {
        m_kFightHud.SiblingIndex = m_kFightHud.Parent!.ChildCount - 1;
        var offset = new Vector3(RandomSource.Range(-Scatter, Scatter), 0, 0);
        offset.Y = m_kFightDir is HUD_DIRECTION.FORWARD or HUD_DIRECTION.UP or HUD_DIRECTION.ADD_HP or HUD_DIRECTION.CRIT_HIT
            ? 10 : -40;
        m_kFightHud.Position = start + offset;
        (m_kStartPos, m_kTargetDir) = (m_kFightHud.LocalPosition, direction);
        var way = m_kFightDir == HUD_DIRECTION.UP ? new Vector3(0, UpwardWay, 0) : m_kTargetDir * SidewardWay;
        flight.Start(HudFlight.KeysOf(m_kFightDir), way);
    }

    /// <summary>Moves the number out of sight until it is reused.</summary>
    public void Park()
    {
        m_kFightHud.LocalPosition = HudElement.HUD_TRANS_FAR_POS;
        m_kFightHud.Active = false;
    }

    public void Destroy() => m_kFightHud.Destroy();

    private void Show(Vector3 offset, float scale, float alpha)
    {
        m_kFightHud.LocalPosition = m_kStartPos + offset;
        m_kFightHud.LocalScale = new Vector3(scale * m_fScale);
        m_kHurtTxt.Tint = Color.White with { A = alpha };
    }
}
