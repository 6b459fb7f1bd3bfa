/// <summary>
/// A boss's HP in layers of different colours. The solid image loses HP at once; a paler trail follows at a layer a second.
/// </summary>
public sealed class FightBar : Component
{
    private const float m_waitTime = 0.5f;
    private const float m_speedHp = 1;

    /// <summary>Tolerance, so that a rounding error doesn't add another layer.</summary>
    private const float Hair = 0.0001f;

    private static readonly string[] m_spriteList = ["xuetiao_1", "xuetiao_2", "xuetiao_3", "xuetiao_4", "xuetiao_5"];

    private readonly EventScope m_events = new();
    private SlicedImage m_slicedTop = null!;
    private SlicedImage m_slicedMiddle = null!;
    private SlicedImage m_slicedBottom = null!;
    private UiText m_txtLayer = null!;
    private long m_target;
    private int m_layerCount = 1;

    /// <summary>The layer whose colour is on top.</summary>
    private int m_layer;

    /// <summary>Fractions of the HP: the trail's start, its end and its present position.</summary>
    private float m_startHp, m_endHp, m_currentHp;
    private double m_startTime;

    public void Show(EntityBase? target)
    {
        if (target is null) return;
        m_target = target.gid;
        m_layerCount = Math.Max(ScenesManager.Instance.GetConfigCopy(target.entityData.configId)?.HP ?? 1, 1);
        m_startHp = m_currentHp = m_endHp = target.GetHpRate();
        m_layer = 0;
        Draw();
    }

    public void SetToHP(float value)
    {
        var now = Clock.RealTime;
        (m_startHp, m_endHp) = (m_currentHp, Math.Max(value, 0));
        // A trail only waits if an update without a change has just come; a running one continues to the new end.
        if (m_startHp == m_endHp) m_startTime = now;
        else m_startTime = Math.Max(m_startTime, now - m_waitTime);
    }

    protected override void OnCreate()
    {
        (m_slicedTop, m_slicedMiddle, m_slicedBottom) = (Image("imgTop"), Image("imgMiddle"), Image("imgBottom"));
        m_slicedMiddle.SetColor(Color.White with { A = 0.7f });
        m_txtLayer = Object.Find("txtLayer")!.Get<UiText>()!;
        m_events.Listen<EntityBase>(CoreEvent.ENTITY_DIE, OnEntityDie);
        m_events.Listen<long, float>(CoreEvent.FIGHT_CHANGE_HP, OnEntityChangeHP);
    }

    protected override void OnStep()
    {
        if (m_startHp != m_endHp) Draw();
    }

    protected override void OnDestroy() => m_events.Clear();

    private SlicedImage Image(string name) => new(Object.Find(name)!) { fillAmount = 1 };

    private void OnEntityDie(EntityBase entity)
    {
        if (entity.gid == m_target) SetToHP(0);
    }

    private void OnEntityChangeHP(long gid, float rate)
    {
        if (gid == m_target) SetToHP(rate);
    }

    private void Draw()
    {
        var drained = Math.Max((float)(Clock.RealTime - m_startTime) - m_waitTime, 0) / m_speedHp / m_layerCount;
        m_currentHp = Math.Max(m_startHp - drained, m_endHp);
        if (m_currentHp == m_endHp) m_startHp = m_endHp;
        var layer = Math.Max((int)MathF.Ceiling(m_currentHp * m_layerCount - Hair), 1);
        if (layer != m_layer) ShowLayer(layer);
        // The solid image lies in the trail's layer, so it can't show HP that are a layer or more lower.
        m_slicedTop.SetVisible((m_startHp - m_endHp) * m_layerCount < 1);
        m_slicedTop.fillAmount = Math.Clamp(m_endHp * m_layerCount - (layer - 1), 0, 1);
        m_slicedMiddle.fillAmount = Math.Clamp(m_currentHp * m_layerCount - (layer - 1), 0, 1);
        if (m_currentHp == 0) Object.Parent!.Active = false;
    }

    private void ShowLayer(int layer)
    {
        m_layer = layer;
        m_slicedTop.SetImage(SpriteOf(layer));
        m_slicedMiddle.SetImage(SpriteOf(layer));
        m_slicedBottom.SetVisible(layer > 1);
        if (layer > 1) m_slicedBottom.SetImage(SpriteOf(layer - 1));
        m_txtLayer.Text = layer > 1 ? $"X{layer}" : "";
    }

    private static string SpriteOf(int layer) => m_spriteList[layer % m_spriteList.Length];
}
