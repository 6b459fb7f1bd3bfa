namespace MORV.EntityExt;

/// <summary>An entity's buffs, and what they forbid it.</summary>
public sealed class BuffCtrl : EntityCtrlBase
{
    // Gap: buffs join, count down and end.

    [NotForScripts]
    public event Action<BuffBase>? AttachBuffer { add { } remove { } }

    [NotForScripts]
    public event Action<BuffBase>? ActiveBuff;

    /// <summary>Told with the skill.</summary>
    [NotForScripts]
    public event Action<int>? UseSkill;

    [NotForScripts]
    public event Action<ComputeContext, DamageResult>? BeHitAfter;

    [NotForScripts]
    public event Action<ComputeContext>? HitAfter;

    /// <summary>Once a death, before anything revives.</summary>
    [NotForScripts]
    public event Action? Die;

    /// <summary>Seconds of this life.</summary>
    public float Time => 0;

    /// <summary>A blow throws the entity about.</summary>
    public bool IsHitBacking { get; set; }

    /// <summary>Null until <see cref="ShowBuffIcon"/>.</summary>
    public List<BuffDataForLua>? BuffIconList => null;

    public override void OnReset() { }

    public override void OnUpdate(float deltaTime) { }

    [NotForScripts]
    public void Attach(EntityBase? atk, BuffData data) { }

    [NotForScripts]
    public void Sync(p_buff[] buffs) { }

    public bool CanAdd(long atkGId, int buffLevelId) => false;

    [NotForScripts]
    public bool PreCondition(EntityBase? attacker, ConfigSerDataSkillBuffBase baseConf) => false;

    public void Remove(long buffGId) { }

    [NotForScripts]
    public void Remove(List<BuffBase> buffs) { }

    public void RemoveByConfigId(int baseId) { }

    public void RemoveByConfigId(int levelId, long atkGId) { }

    public bool HasBuffState(int state) => false;

    public bool HasBuffId(int baseId) => false;

    [NotForScripts]
    public BuffBase? GetBuffer(int gid) => null;

    [NotForScripts]
    public void GetBuffers(List<BuffBase>? outList) { }

    [NotForScripts]
    public bool GetBuffers(ref List<BuffBase>? outList, int state) => false;

    /// <summary>Those that one attacker gave; without a list only whether there is one.</summary>
    [NotForScripts]
    public bool GetBuffers(List<BuffBase>? outList, EntityBase? atk, int baseId) => false;

    public int GetCountByBenefit(int benefit) => 0;

    public bool GetVisibleEffect() => true;

    public void SetVisibleEffect(bool isVisible) { }

    /// <summary>What buffs of one kind keep together on this entity.</summary>
    [NotForScripts]
    public T GetCustomDataDefault<T>(string key) where T : new() => new();

    public bool CanMove() => true;

    public bool CanRotate() => true;

    public bool CanUseSkill(int skillId) => true;

    /// <summary>Forbids a skill, or all with 0; a negative count takes it back.</summary>
    public void IncBanSkill(int skillId, int count) { }

    public void IncBanRef(int refMove, int refRota) { }

    public void IncBanUnBenefitRef(int value) { }

    /// <summary>Starts to keep the list of icons.</summary>
    public void ShowBuffIcon() { }

    [NotForScripts]
    public void OnUseSkill(int skillId) => UseSkill?.Invoke(skillId);

    [NotForScripts]
    public void OnBeHitAfter(ComputeContext context, DamageResult damage) => BeHitAfter?.Invoke(context, damage);

    [NotForScripts]
    public void OnHitAfter(ComputeContext context) => HitAfter?.Invoke(context);

    [NotForScripts]
    public void OnActiveBuff(BuffBase buff) => ActiveBuff?.Invoke(buff);

    public void OnDie() => Die?.Invoke();

    public void OnRebirth() { }
}
