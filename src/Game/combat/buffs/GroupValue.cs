namespace MORV.EntityExt.Buffers;

/// <summary>
/// The buffs of one row that one attacker gave an entity, or all attackers if the row is public. The row says whether
/// a new buff is stacked on the others or replaces them. Only some of them are enabled; enabling or disabling one may
/// kill the entity, and so end all.
/// </summary>
public sealed class GroupValue(BuffCtrl ctrl, GroupKey key, ConfigSerDataSkillBuffBase baseConf)
{
    private const int StrongestStack = 1;
    private const int AllStack = 2;

    private const int KeepOld = 1;
    private const int LongestWins = 2;
    private const int NewestWins = 3;
    private const int StrongestWins = 4;
    private const int StrongestWinsFromFirst = 5;
    private const int Exchange = 6;

    private readonly List<BuffBase> _innerList = new(5);
    private long _effect;
    private int _styleId;

    public GroupKey Key => key;

    /// <summary>Whether the entity still has this group: a walk over the groups may meet one that was just removed.</summary>
    internal bool IsHeld { get; set; }

    public int Id => baseConf.ID;

    public int State => baseConf.State;

    public ConfigSerDataSkillBuffBase BaseConf => baseConf;

    public int Count => _innerList.Count;

    public bool IsEmpty => _innerList.Count == 0;

    public BuffBase this[int index] => _innerList[index];

    public int EnabledCount
    {
        get
        {
            var count = 0;
            foreach (var buff in _innerList)
                if (buff.IsEnabled) count++;
            return count;
        }
    }

    /// <summary>In seconds of `BuffCtrl.Time`: when the first buff came, and from when on another one may follow.</summary>
    public float StartTime { get; private set; }

    public float NextTime { get; private set; }

    /// <summary>Seconds until all buffs of the group end, the strongest included.</summary>
    public float ReplaceTimeOut { get; private set; }

    /// <summary>Whether the group is full and turns into other buffs.</summary>
    public bool IsWillUpgrade =>
        baseConf is { Overlap: [StrongestStack, var limit, ..], AddBuff: [> 0, ..] } && _innerList.Count >= limit;

    private bool IsStack => baseConf.Overlap is { Length: > 0 };

    private bool HasTimeOut => !IsStack && baseConf.Replace is [StrongestWins or StrongestWinsFromFirst, ..];

    /// <summary>False when the group is full.</summary>
    public bool Attach(BuffBase instance)
    {
        if (_innerList.Count >= CommonConfigs.FightBuffLimit) return false;
        var before = _innerList.Count;
        NextTime = ctrl.Time + baseConf.Interval / Constants.UnitOfTime;
        if (IsStack) AttachByOverlap(instance);
        else if (baseConf.Replace is { Length: > 0 }) AttachByReplace(instance);
        else throw new InvalidOperationException($"SkillBuff[{Id}] Overlap | Replace");
        if (before == 0 && _innerList.Count == 1) StartTime = ctrl.Time;
        if (before != _innerList.Count) ctrl.SetGroupChanged();
        EnsureEffect();
        EnsureStyle();
        return true;
    }

    public void OnUpdate(float deltaTime)
    {
        if (HasTimeOut)
        {
            UpdateFirst(deltaTime);
            return;
        }
        foreach (var buff in FromLast())
            if (buff.Update(deltaTime)) DisposeItem(buff, ensureEffect: true);
    }

    /// <summary>Ends a buff, and another may take its place; false when the group doesn't hold it.</summary>
    public bool DisposeItem(BuffBase instance, bool ensureEffect)
    {
        var place = _innerList.IndexOf(instance);
        if (place < 0) return false;
        _innerList.RemoveAt(place);
        ctrl.SetGroupChanged();
        if (ensureEffect) EnsureEffect();
        EnsureStyle();
        End(instance);
        Refill(place);
        return true;
    }

    public void DisposeAll()
    {
        if (IsEmpty) return;
        while (_innerList.Count > 0)
        {
            var last = _innerList[^1];
            _innerList.RemoveAt(_innerList.Count - 1);
            End(last);
        }
        EnsureEffect();
        EnsureStyle();
        ctrl.SetGroupChanged();
    }

    /// <summary>Removes a buff, but never a knock-back: that ends by itself.</summary>
    public bool RemoveByGId(long gid) =>
        State != (int)BuffTypeEnum.HitBack
        && _innerList.Find(buff => buff.GId == gid) is { } found && DisposeItem(found, ensureEffect: true);

    public void RemoveByAtkGId(long atkGId)
    {
        foreach (var buff in FromLast())
            if (buff.AttackGId == atkGId) DisposeItem(buff, ensureEffect: true);
    }

    public BuffBase? GetBuffer(int gid)
    {
        foreach (var buff in _innerList)
            if (buff.GId == gid) return buff;
        return null;
    }

    public bool HasAtk(long atkGId)
    {
        foreach (var buff in _innerList)
            if (buff.AttackGId == atkGId) return true;
        return false;
    }

    public void CopyTo(List<BuffBase> list) => list.AddRange(_innerList);

    public void ShowEffect(bool isVisible) => EffectManager.Instance.GetUpdateEffect(_effect)?.SetVisible(isVisible);

    private static void End(BuffBase buff)
    {
        buff.Dispose();
        BuffManager.Instance.Reclaim(buff);
    }

    private void AttachByOverlap(BuffBase instance)
    {
        switch (baseConf.Overlap![0])
        {
            case AllStack: Insert(_innerList.Count, instance, enabled: true); break;
            case StrongestStack: StackStrongest(instance); break;
            case var rule: throw new InvalidOperationException($"SkillBuff[{Id}] Overlap:{rule} 未知类型");
        }
    }

    private void StackStrongest(BuffBase instance)
    {
        Insert(_innerList.Count, instance, enabled: false);
        var limit = baseConf.Overlap![1];
        if (EntityManager.Instance.GetUpdateEntity(instance.AttackGId) is { } attacker)
            limit += attacker.GetAttrValue(FightAttrId.BuffxMaxLayer, Id);
        _innerList.Sort(BufferComparers.Effect);
        if (_innerList.IndexOf(instance) is >= 0 and var place && place < limit)
        {
            for (var i = limit; i < _innerList.Count; i++)
            {
                if (!_innerList[i].IsEnabled) continue;
                _innerList[i].SetEnabled(false);
                break;
            }
            instance.SetEnabled(true);
        }
        if (baseConf.Overlap is [_, _, not 0, ..]) ResetLifetimes();
    }

    private void AttachByReplace(BuffBase instance)
    {
        var first = _innerList.Count > 0 ? _innerList[0] : null;
        switch (baseConf.Replace![0])
        {
            case KeepOld when first is null:
                _innerList.Add(instance);
                instance.SetEnabled(true);
                break;
            case KeepOld:
                if (baseConf.Replace is [_, not 0, ..]) first.ResetLifetime();
                End(instance);
                break;
            case LongestWins: AddSorted(instance, first, BufferComparers.Time); break;
            case NewestWins: PutFirst(instance); break;
            case StrongestWins or StrongestWinsFromFirst:
                AddSorted(instance, first, BufferComparers.Effect);
                if (baseConf.Replace[0] == StrongestWins || _innerList.Count == 1)
                    ReplaceTimeOut = baseConf.Replace[1] / Constants.UnitOfTime;
                break;
            case Exchange:
                if (first is not null) DisposeItem(first, ensureEffect: false);
                // The old buff's end may have killed the entity, and so ended the group.
                if (IsHeld) Insert(_innerList.Count, instance, enabled: true);
                else End(instance);
                break;
            case var rule: throw new InvalidOperationException($"SkillBuff[{Id}] Replace:{rule} 未知类型");
        }
    }

    private void AddSorted(BuffBase instance, BuffBase? first, IComparer<BuffBase> order)
    {
        Insert(_innerList.Count, instance, enabled: false);
        _innerList.Sort(order);
        // Since the last buff came, a waiting one may have come to last longer than the first one.
        if (_innerList.Count == 0 || _innerList[0] == first) return;
        _innerList[0].SetEnabled(true);
        first?.SetEnabled(false);
    }

    /// <summary>A buff of the same level is replaced; buffs of other levels wait.</summary>
    private void PutFirst(BuffBase instance)
    {
        Insert(0, instance, enabled: true);
        foreach (var old in FromLast())
        {
            if (old == instance) break;
            if (old.Conf.ID == instance.Conf.ID) DisposeItem(old, ensureEffect: true);
            else old.ResetLifetime();
        }
        if (_innerList.Count > 1) _innerList[1].SetEnabled(false);
    }

    /// <summary>A new buff interrupts the bearer's skill if the row's `Break` is strong enough.</summary>
    private void Insert(int place, BuffBase instance, bool enabled)
    {
        _innerList.Insert(place, instance);
        ctrl.Entity.BreakSkill(baseConf.Break);
        if (enabled) instance.SetEnabled(true);
    }

    private void ResetLifetimes()
    {
        foreach (var buff in _innerList) buff.ResetLifetime();
    }

    /// <summary>
    /// Enables the buff that takes the place of an ended one. Here the row's limit counts without the attacker's `BuffxMaxLayer`.
    /// </summary>
    private void Refill(int place)
    {
        if (!IsStack)
        {
            if (place == 0 && _innerList.Count > 0) _innerList[0].SetEnabled(true);
        }
        else if (baseConf.Overlap is [StrongestStack, > 0 and var limit, ..] && _innerList.Count >= limit)
        {
            _innerList[limit - 1].SetEnabled(true);
        }
    }

    /// <summary>Only the first buff ages; the others wait.</summary>
    private void UpdateFirst(float deltaTime)
    {
        if (IsEmpty) return;
        var first = _innerList[0];
        if (first.Update(deltaTime)) DisposeItem(first, ensureEffect: true);
        if (!IsEmpty && (ReplaceTimeOut -= deltaTime) <= 0) DisposeAll();
    }

    private void EnsureEffect()
    {
        if (IsEmpty)
        {
            if (_effect != 0) EffectManager.Instance.GetUpdateEffect(_effect)?.isFinish = true;
            _effect = 0;
        }
        else if (_effect == 0 && baseConf.Effect >= 1)
        {
            _effect = ctrl.Entity.StartEffect(baseConf.Effect, float.MaxValue, baseConf.EffectPos,
                isFollow: true, ctrl.Entity.localScale).gid;
            if (!ctrl.GetVisibleEffect()) ShowEffect(false);
        }
    }

    private void EnsureStyle()
    {
        if (baseConf.Element < BuffCtrl.Style.Normal) return;
        if (!IsEmpty && _styleId == 0)
        {
            _styleId = ctrl.AddStyle(baseConf.Element, baseConf.ElementSort);
        }
        else if (IsEmpty && _styleId != 0)
        {
            ctrl.RemoveStyle(_styleId);
            _styleId = 0;
        }
    }

    private Backwards FromLast() => new(_innerList);

    /// <summary>Walks from the last buff to the first. Each step may end any of the buffs, the current one too.</summary>
    private struct Backwards(List<BuffBase> buffs)
    {
        private int place = buffs.Count;

        public BuffBase Current { get; private set; } = null!;

        public readonly Backwards GetEnumerator() => this;

        public bool MoveNext()
        {
            if (place >= buffs.Count || buffs[place] != Current)
                place = buffs.IndexOf(Current) is >= 0 and var moved ? moved : Math.Min(place, buffs.Count);
            if (--place < 0) return false;
            Current = buffs[place];
            return true;
        }
    }
}
