namespace MORV.EntityExt.Buffers;

/// <summary>One buff on an entity. Its kinds are found as <c>ClassList&lt;BuffBase&gt;.Find(kind)</c>.</summary>
[Listed]
public abstract class BuffBase
{
    // Gap: its lifetime, its arguments and its effects.

    private BuffCtrl? _ctrl;
    private BuffData? _buffData;

    public BuffCtrl Ctrl => _ctrl!;

    /// <summary>Whose buff it is.</summary>
    public EntityBase Entity => Ctrl.Entity;

    public BuffData RawData => _buffData!;

    public int GId => RawData.GId;

    public long AttackGId => RawData.AttackGId;

    /// <summary>The server reckons with it; here it only shows.</summary>
    public bool IsServerCtrl => RawData.IsServerCtrl;

    public ConfigSerDataSkillBuff Conf => RawData.Conf;

    public ConfigSerDataSkillBuffBase BaseConf => RawData.BaseConf;

    public int State => BaseConf.State;

    public bool IsBenefit => BaseConf.IsBenefit == 1;

    public bool IsUnBenefit => BaseConf.IsBenefit == 2;

    public bool IsEnabled => false;

    public float LifeTime => 0;

    public float SurplusLifeTime => 0;

    /// <summary>It ends at its next step.</summary>
    public void SetInterrupt() { }

    public void Initialize(BuffCtrl ctrl, BuffData data) => (_ctrl, _buffData) = (ctrl, data);
}
