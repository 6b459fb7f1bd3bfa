/*
 * Splits the changing values of a fighter into parts and is the one place through which other code
 * reaches them. OnInitialize, OnReset and OnUpdate go to each part in the order of the array. The
 * remaining members pass straight to the armor, damage or fatigue part, and this class keeps no
 * copy of their values.
 */
namespace MORV.EntityExt;

/// <summary>
/// The values of a fighter that change with time: armor that recovers, the damage of the last seconds, fatigue, MP.
/// </summary>
public sealed class FightDataCtrl : EntityCtrlBase
{
    private readonly FightDataArmor _ArmorComp = new();
    private readonly FightDataDamage _DamageComp = new();
    private readonly FightDataTired _TiredComp = new();
    private readonly FightDataComp[] _DataComps;

    /// <summary>
    /// A new part must be in this array to be initialized, reset and updated. It needs a field only
    /// if a member here calls it by name, which is why the MP part has none.
    /// </summary>
    public FightDataCtrl() => _DataComps = [_ArmorComp, _DamageComp, _TiredComp, new FightDataMP()];

    public float ArmorTimeRate => _ArmorComp.ArmorTimeRate;

    public bool BrokeArmorFirst => _ArmorComp.BrokeArmorFirst;

    public override void OnInitialize(EntityBase entity)
    {
        base.OnInitialize(entity);
        // Parts receive this controller, not the entity, and only after the base has been
        // initialized.
        foreach (var comp in _DataComps) comp.OnInitialize(this);
    }

    public override void OnReset()
    {
        foreach (var comp in _DataComps) comp.OnReset();
    }

    public override void OnUpdate(float deltaTime)
    {
        foreach (var comp in _DataComps) comp.OnUpdate(deltaTime);
    }

    public void BrokeArmor() => _ArmorComp.BrokeArmor();

    public void SetArmorTime(int time) => _ArmorComp.SetArmorTime(time);

    public void CancelRecoverArmor() => _ArmorComp.CancelRecover();

    public void ResetClearing() => _DamageComp.ResetClearing();

    public void IncreaseClearing(int clearing) => _DamageComp.IncreaseClearing(clearing);

    public void SetClearing(int clearing) => _DamageComp.SetClearing(clearing);

    public void IncreaseTired(int tired) => _TiredComp.IncreaseTired(tired);

    public void ResetTired() => _TiredComp.ResetTired();

    public void SetTired(int tired) => _TiredComp.SetTired(tired);
}
