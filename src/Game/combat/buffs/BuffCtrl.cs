namespace MORV.EntityExt;

/// <summary>The buffs of an entity, and what they forbid the entity to do.</summary>
public sealed partial class BuffCtrl : EntityCtrlBase
{
    private static int sGlobalGId = -1;

    private readonly GroupSet _groupSet;
    private Dictionary<string, object>? _CustomData;

    /// <summary>Whether all groups were ended during the current update.</summary>
    private bool _IsGroupSetDirty;

    /// <summary>Whether the current death has been handled.</summary>
    private bool _IsDead;

    public BuffCtrl() => _groupSet = new GroupSet(this);

    /// <summary>Called after a new buff was added.</summary>
    [NotForScripts]
    public event Action<BuffBase>? AttachBuffer;

    [NotForScripts]
    public event Action<BuffBase>? ActiveBuff;

    /// <summary>Called with the id of the skill that the entity uses.</summary>
    [NotForScripts]
    public event Action<int>? UseSkill;

    [NotForScripts]
    public event Action<ComputeContext, DamageResult>? BeHitAfter;

    [NotForScripts]
    public event Action<ComputeContext>? HitAfter;

    /// <summary>Called once for each death, before any buff revives the entity.</summary>
    [NotForScripts]
    public event Action? Die;

    /// <summary>The buff that gave the entity its temporary HP.</summary>
    internal BuffBase? TemporaryHpFrom { get; set; }

    /// <summary>Seconds since the entity's object was last reset.</summary>
    public float Time { get; private set; }

    /// <summary>Whether a knock-back is moving the entity.</summary>
    public bool IsHitBacking { get; set; }

    public override void OnReset()
    {
        (_banMoveRef, _banRotaRef, _banUnBenefitRef) = (0, 0, 0);
        (Time, _IsDead, TemporaryHpFrom) = (0, false, null);
        SetVisibleEffect(true);
    }

    public override void OnDispose()
    {
        _IsGroupSetDirty = true;
        _groupSet.DisposeAll(clear: true);
        ClearBuffIcons();
        Styles.Clear();
        SetStyle(Style.Normal);
        _CustomData = null;
    }

    public override void OnUpdate(float deltaTime)
    {
        _IsGroupSetDirty = false;
        Time += deltaTime;
        var wasDead = Entity.IsDead;
        foreach (var group in Walk.Over(_groupSet.Groups))
        {
            if (group.IsEmpty || !group.IsHeld) continue;
            group.OnUpdate(deltaTime);
            if (_IsGroupSetDirty || (!wasDead && Entity.IsDead)) break;
        }
        if (!wasDead && Entity.IsDead) OnDie();
        else if (!Entity.IsDead) _IsDead = false;
        UpdateBufferIconList();
    }

    /// <summary>
    /// Gives the entity a buff, without a draw by its chance. A server's buff that fails is skipped, since the
    /// others of its list still count.
    /// </summary>
    [NotForScripts]
    public void Attach(EntityBase? atk, BuffData data)
    {
        if (data.GId == 0) data.GId = sGlobalGId--;
        if (!Entity.IsRegistered || (_groupSet.IsClearing && data.BaseConf.State != (int)BuffTypeEnum.HitBack)) return;
        for (var pairs = data.BaseConf.PreBuff.AsSpan(); pairs.Length >= 2; pairs = pairs[2..])
            if (pairs[1] != 0 && FindGroup(atk, pairs[0]) is { } before) _groupSet.DisposeGroup(before.Key);
        // The end of a buff may have removed the entity.
        if (!Entity.IsRegistered) return;
        if (FindGroup(atk, data.BaseConf.ID) is { IsWillUpgrade: true } full)
        {
            if (FightHelper.IsNeedSync()) return;
            _groupSet.DisposeGroup(full.Key);
            ProcessUpgrade(atk, data);
            return;
        }
        if (BuffManager.Instance.Create(data.BaseConf) is not { } buff) return;
        try
        {
            if (!buff.Initialize(this, data) || !_groupSet.GetOrAddGroup(atk, data.BaseConf).Attach(buff))
                BuffManager.Instance.Reclaim(buff);
            else if (data.State != BuffData.StateType.Destroyed) AttachBuffer?.Invoke(buff);
        }
        catch (Exception fault) when (data.IsServerCtrl)
        {
            buff.Report(fault);
            Remove([buff]);
        }
    }

    /// <summary>Adds the buffs that the server sent.</summary>
    [NotForScripts]
    public void Sync(p_buff[]? buffs)
    {
        foreach (var buff in buffs.WithoutGaps())
        {
            if (BuffManager.Instance.CreateBuffData(buff) is { } data)
                Attach(EntityManager.Instance.GetUpdateEntity(buff.from_gid), data);
        }
    }

    public bool CanAdd(long atkGId, int buffLevelId) => EntityManager.Instance.GetUpdateEntity(atkGId) is { } attacker
        && BuffManager.Instance.GetBaseConfByLevelId(buffLevelId) is { } buff && PreCondition(attacker, buff);

    /// <summary>With every buff of `PreBuff` present, the next one waits until `NextTime`.</summary>
    [NotForScripts]
    public bool PreCondition(EntityBase? attacker, ConfigSerDataSkillBuffBase baseConf)
    {
        if (!CanAttackBuff(baseConf)) return false;
        if (baseConf.PreBuff is not { Length: > 0 } pairs) return true;
        for (var i = 0; i < pairs.Length; i += 2)
            if (FindGroup(attacker, pairs[i]) is null) return true;
        return FindGroup(attacker, baseConf.ID) is not { } own || Time >= own.NextTime;
    }

    [NotForScripts]
    public bool CanAttackBuff(ConfigSerDataSkillBuffBase baseConf) => baseConf.IsBenefit != 2 || _banUnBenefitRef == 0;

    /// <summary>Gives the buffs that a full group turns into.</summary>
    [NotForScripts]
    public void ProcessUpgrade(EntityBase? atk, BuffData booster) => BufferProcesser.Upgrade(atk, Entity, booster);

    public void Remove(long buffGId)
    {
        foreach (var group in Walk.Over(_groupSet.Groups))
            if (group.RemoveByGId(buffGId)) return;
    }

    [NotForScripts]
    public void Remove(List<BuffBase> buffs)
    {
        // From the last to the first: otherwise the end of each buff would enable the next one for a moment.
        for (var i = buffs.Count - 1; i >= 0; i--)
            foreach (var group in Walk.Over(_groupSet.Groups))
                if (group.DisposeItem(buffs[i], ensureEffect: true)) break;
        _groupSet.ClearEmptySet();
    }

    /// <summary>Ends the buffs of all groups with this id. Only the last such group is removed; the others stay, empty.</summary>
    public void RemoveByConfigId(int baseId)
    {
        GroupValue? last = null;
        foreach (var group in Walk.Over(_groupSet.Groups))
        {
            if (group.Id != baseId) continue;
            group.DisposeAll();
            last = group;
        }
        if (last is not null) _groupSet.Remove(last);
    }

    /// <summary>Looks only at the first group with this id.</summary>
    public void RemoveByConfigId(int levelId, long atkGId)
    {
        foreach (var group in _groupSet.Groups)
        {
            if (group.Id != BuffHelper.ToBaseId(levelId)) continue;
            group.RemoveByAtkGId(atkGId);
            if (group.IsEmpty) _groupSet.Remove(group);
            return;
        }
    }

    public bool HasBuffState(int state) => _groupSet.HasState(state);

    public bool HasBuffId(int baseId) => _groupSet.HasId(baseId);

    [NotForScripts]
    public BuffBase? GetBuffer(int gid)
    {
        foreach (var group in _groupSet.Groups)
            if (group.GetBuffer(gid) is { } buff) return buff;
        return null;
    }

    [NotForScripts]
    public void GetBuffers(List<BuffBase>? outList)
    {
        if (outList is null) return;
        foreach (var group in _groupSet.Groups) group.CopyTo(outList);
    }

    [NotForScripts]
    public bool GetBuffers(ref List<BuffBase>? outList, int state)
    {
        var before = outList?.Count ?? 0;
        foreach (var group in _groupSet.Groups)
            if (group.State == state && !group.IsEmpty) group.CopyTo(outList ??= []);
        return (outList?.Count ?? 0) > before;
    }

    /// <summary>Adds the buffs that one attacker gave to `outList`. Without a list it only tells whether there is one.</summary>
    [NotForScripts]
    public bool GetBuffers(List<BuffBase>? outList, EntityBase? atk, int baseId)
    {
        if (atk is null || FindGroup(atk, baseId) is not { } group) return false;
        if (outList is null) return group.HasAtk(atk.gid);
        var before = outList.Count;
        for (var i = 0; i < group.Count; i++)
            if (group[i].AttackGId == atk.gid) outList.Add(group[i]);
        return outList.Count > before;
    }

    public int GetCountByBenefit(int benefit)
    {
        var count = 0;
        foreach (var group in _groupSet.Groups)
            if (group.BaseConf.IsBenefit == benefit && group.State != (int)BuffTypeEnum.HitBack) count++;
        return count;
    }

    public bool GetVisibleEffect() => _groupSet.IsVisibleEffect;

    public void SetVisibleEffect(bool isVisible) => _groupSet.SetVisibleEffect(isVisible);

    /// <summary>Data that all buffs of one kind on this entity share.</summary>
    [NotForScripts]
    public T GetCustomDataDefault<T>(string key) where T : new()
    {
        _CustomData ??= [];
        if (_CustomData.TryGetValue(key, out var known) && known is T value) return value;
        var created = new T();
        _CustomData[key] = created;
        return created;
    }

    [NotForScripts]
    public void OnUseSkill(int skillId) => UseSkill?.Invoke(skillId);

    [NotForScripts]
    public void OnBeHitAfter(ComputeContext context, DamageResult damage) => BeHitAfter?.Invoke(context, damage);

    [NotForScripts]
    public void OnHitAfter(ComputeContext context) => HitAfter?.Invoke(context);

    [NotForScripts]
    public void OnActiveBuff(BuffBase buff) => ActiveBuff?.Invoke(buff);

    /// <summary>A buff may revive the entity; otherwise all of its buffs end.</summary>
    public void OnDie()
    {
        if (_IsDead || !Entity.IsDead) return;
        _IsDead = true;
        Die?.Invoke();
        // A listener may have revived or removed the entity.
        if (!_IsDead || !Entity.IsDead || TryRebirth()) return;
        EndAll();
    }

    /// <summary>Each life begins without the buffs of the last one.</summary>
    public void OnRebirth()
    {
        _IsDead = false;
        EndAll();
    }

    private void EndAll()
    {
        _IsGroupSetDirty = true;
        _groupSet.DisposeAll(clear: false);
    }

    private bool TryRebirth()
    {
        if (Entity.Charactor.mRebirth <= 0 || FightHelper.IsNeedSync()) return false;
        var candidates = new List<IRebirth>();
        foreach (var group in _groupSet.Groups)
            for (var i = 0; i < group.Count && group[i] is IRebirth rebirth && group[i].IsEnabled; i++) candidates.Add(rebirth);
        candidates.Sort(BufferComparers.RebirthPriority);
        foreach (var candidate in candidates)
            if (candidate.TryRebirth()) return true;
        return false;
    }

    private GroupValue? FindGroup(EntityBase? atk, int baseId) =>
        BuffManager.Instance.GetBaseConf(baseId) is { } row ? _groupSet.Find(GroupSet.GenerateKey(atk, row)) : null;
}
