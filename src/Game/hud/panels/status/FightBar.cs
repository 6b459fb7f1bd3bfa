/// <summary>
/// The HP of a boss in layers of different colours. Lost HP go at once from the solid image; a paler one follows after a
/// moment, a layer a second.
/// </summary>
public sealed class FightBar : Component
{
    private const float m_waitTime = 0.5f;
    private const float m_speedHp = 1;

    /// <summary>A layer that is full to the last hair is not one more.</summary>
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

    /// <summary>Rates from 0 to 1: where the trail began, where it goes and where it is.</summary>
    private float m_startHp, m_endHp, m_currentHp;
    private float m_startTime;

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
        // A trail that runs goes on towards the new end; one after a rest waits no longer.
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
        var drained = Math.Max(Clock.RealTime - m_startTime - m_waitTime, 0) / m_speedHp / m_layerCount;
        m_currentHp = Math.Max(m_startHp - drained, m_endHp);
        if (m_currentHp == m_endHp) m_startHp = m_endHp;
        var layer = Math.Max((int)MathF.Ceiling(m_currentHp * m_layerCount - Hair), 1);
        if (layer != m_layer) ShowLayer(layer);
        // The solid image stands in the layer of the trail, so it can't show an end that lies further down.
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
