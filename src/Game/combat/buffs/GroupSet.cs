namespace MORV.EntityExt.Buffers;

/// <summary>The attacker and the row whose buffs a group holds; attacker 0 stands for all attackers.</summary>
public readonly record struct GroupKey(long RoleId, int BuffId);

/// <summary>An entity's groups of buffs, the oldest first. A group stays when its last buff has run out.</summary>
public sealed class GroupSet(BuffCtrl ctrl)
{
    private readonly OrderedDictionary<GroupKey, GroupValue> _innerDict = [];
    private bool _isVisibleEffect = true;

    /// <summary>True while all buffs are being ended. A buff that arrives meanwhile doesn't begin.</summary>
    public bool IsClearing { get; private set; }

    public int Count => _innerDict.Count;

    public OrderedDictionary<GroupKey, GroupValue>.ValueCollection Groups => _innerDict.Values;

    public bool IsVisibleEffect => _isVisibleEffect;

    public static GroupKey GenerateKey(EntityBase? atk, ConfigSerDataSkillBuffBase baseConf) =>
        new(atk is null || baseConf.IsPublic == 1 ? 0 : atk.gid, baseConf.ID);

    public GroupValue? Find(GroupKey key) => _innerDict.GetValueOrDefault(key);

    public GroupValue GetOrAddGroup(EntityBase? atk, ConfigSerDataSkillBuffBase baseConf)
    {
        var key = GenerateKey(atk, baseConf);
        if (!_innerDict.TryGetValue(key, out var group))
            _innerDict.Add(key, group = new GroupValue(ctrl, key, baseConf) { IsHeld = true });
        return group;
    }

    public void DisposeGroup(GroupKey key)
    {
        if (Find(key) is { } group) Dispose(group);
    }

    public void Remove(GroupValue group)
    {
        if (!group.IsHeld) return;
        group.IsHeld = false;
        _innerDict.Remove(group.Key);
    }

    /// <param name="clear">Whether to end knock-backs too, which otherwise outlive a death.</param>
    public void DisposeAll(bool clear)
    {
        IsClearing = true;
        try
        {
            // An entity that is revived meanwhile keeps the buffs that it gets from then on.
            foreach (var group in Walk.Over(Groups))
                if (group.IsHeld && (clear || group.State != (int)BuffTypeEnum.HitBack)) Dispose(group);
        }
        finally
        {
            IsClearing = false;
        }
    }

    public bool HasState(int state)
    {
        foreach (var group in Groups)
            if (group.State == state) return true;
        return false;
    }

    public bool HasId(int baseId)
    {
        foreach (var group in Groups)
            if (group.Id == baseId) return true;
        return false;
    }

    public void ClearEmptySet()
    {
        foreach (var group in Walk.Over(Groups))
            if (group.IsEmpty) Remove(group);
    }

    public void SetVisibleEffect(bool isVisible)
    {
        if (_isVisibleEffect == isVisible) return;
        _isVisibleEffect = isVisible;
        foreach (var group in Groups) group.ShowEffect(isVisible);
    }

    private void Dispose(GroupValue group)
    {
        Remove(group);
        group.DisposeAll();
    }
}
