namespace MORV.EntityExt.Buffers;

/// <summary>
/// One buff on an entity. Its group enables, disables and updates it; its class says what it does while enabled. Buff objects are
/// reused, so a class sets all of its fields when the buff begins.
/// </summary>
[Listed]
public abstract partial class BuffBase
{
    private BuffCtrl? _ctrl;
    private BuffData? _buffData;
    private bool _enabled;

    /// <summary>Whether the buff's effect is in force, and whether it is beginning or ending right now.</summary>
    private bool isActive;
    private bool isSwitching;

    public BuffCtrl Ctrl => _ctrl!;

    /// <summary>The bearer of the buff.</summary>
    public EntityBase Entity => Ctrl.Entity;

    public BuffData RawData => _buffData!;

    public int GId => RawData.GId;

    public long AttackGId => RawData.AttackGId;

    /// <summary>Whether the server computes the buff's effects; this client then only shows the buff.</summary>
    public bool IsServerCtrl => RawData.IsServerCtrl;

    public ConfigSerDataSkillBuff Conf => RawData.Conf;

    public ConfigSerDataSkillBuffBase BaseConf => RawData.BaseConf;

    public int State => BaseConf.State;

    public bool IsBenefit => BaseConf.IsBenefit == 1;

    public bool IsUnBenefit => BaseConf.IsBenefit == 2;

    public bool IsEnabled => _enabled;

    /// <summary>Whether the buff has effects of its own on this client.</summary>
    protected virtual bool Acts => true;

    /// <summary>A row with fewer arguments than this makes no buff.</summary>
    protected virtual int LeastArgs => 0;

    /// <summary>The skill that gave the buff; 0 for none.</summary>
    protected int SkillId => RawData.Skill?.ID ?? 0;

    /// <summary>The entity that gave the buff; null once it has left.</summary>
    protected EntityBase? Caster => AttackGId == Entity.gid ? Entity : EntityManager.Instance.GetUpdateEntity(AttackGId);

    /// <summary>The entity whose pet or helper the bearer is.</summary>
    protected EntityBase? Master => EntityManager.Instance.GetUpdateEntity(Entity.entityData.ownerId);

    /// <summary>The first call for a new buff, before it is enabled. False when its row lacks arguments.</summary>
    public bool Initialize(BuffCtrl ctrl, BuffData data)
    {
        (_ctrl, _buffData) = (ctrl, data);
        (_enabled, isActive, isSwitching) = (false, false, false);
        data.State = BuffData.StateType.None;
        if (!IsServerCtrl && GetArgsLength() < LeastArgs)
        {
            GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "SkillBuff[{0}] Args: {1} < {2}",
                Conf.ID, GetArgsLength(), LeastArgs);
            return false;
        }
        var caster = Caster;
        SetStrength(caster);
        BaseLifeTime = _lifetime = LifeTimeFrom(caster);
        _lifeTimer = 0;
        InitializeByChild(data, data.Conf);
        return true;
    }

    /// <summary>How many arguments a row must have, so that tables can be checked.</summary>
    internal int CountNeededArgs() => LeastArgs;

    /// <summary>Ages the buff by one step; true when its time is over. An error ends only this buff.</summary>
    public bool Update(float deltaTime)
    {
        _lifeTimer += deltaTime;
        try
        {
            if (_enabled && Acts) OnUpdate(deltaTime);
        }
        catch (Exception fault)
        {
            Report(fault);
            SetInterrupt();
        }
        return IsFinished;
    }

    /// <summary>
    /// The beginning and the end of a buff may kill its bearer, and a death ends all buffs: a buff that is ended while it begins
    /// first completes its beginning.
    /// </summary>
    public void SetEnabled(bool enabled)
    {
        if (_enabled == enabled || RawData.State == BuffData.StateType.Destroyed) return;
        _enabled = enabled;
        RawData.State = enabled ? BuffData.StateType.Active : BuffData.StateType.DeActive;
        if (isSwitching) return;
        isSwitching = true;
        try
        {
            while (isActive != _enabled) Switch(_enabled);
        }
        finally
        {
            isSwitching = false;
        }
        // Last, since a listener may end the buff or remove the bearer.
        if (isActive) Ctrl.OnActiveBuff(this);
    }

    /// <summary>Ends the buff for good.</summary>
    public virtual void Dispose()
    {
        SetEnabled(false);
        RawData.State = BuffData.StateType.Destroyed;
    }

    public int GetArgs(int index) => GetRawArgs()[index];

    public int GetArgs(int index, int defaultValue) =>
        GetRawArgs() is var args && (uint)index < (uint)args.Length ? args[index] : defaultValue;

    public int GetArgsLength() => GetRawArgs().Length;

    /// <summary>The buff's own arguments, or those of its row.</summary>
    public int[] GetRawArgs() => RawData.Args ?? Conf.Args ?? [];

    public int[] GetArgsList(int start) => GetRawArgs() is var args && start < args.Length ? args[start..] : [];

    /// <summary>A value that was passed on with the buff; null for one of another type.</summary>
    public T? GetObjectArgs<T>(int index) where T : class =>
        RawData.ExtraArgs is { } extra && index < extra.Length ? extra[index] as T : null;

    /// <summary>Of several buffs in a group the one with the highest intensity counts.</summary>
    public virtual int GetEffectIntensity() => 0;

    internal void Report(Exception fault) =>
        GameLogManager.Instance.LogError(GameLogDefine.Default, $"{GetType().Name} {Conf.ID}: {fault}");

    /// <summary>Reads the arguments.</summary>
    protected virtual void InitializeByChild(BuffData data, ConfigSerDataSkillBuff config) { }

    protected virtual void OnActive() { }

    /// <summary>Called before the buff's changes are taken back.</summary>
    protected virtual void OnDeActive() { }

    protected virtual void OnUpdate(float deltaTime) { }

    private void Switch(bool isOn)
    {
        isActive = isOn;
        if (isOn)
        {
            try
            {
                if (Acts) OnActive();
            }
            catch
            {
                // A buff that failed to begin has nothing to end.
                isActive = false;
                SetEnabled(false);
                TakeBack();
                throw;
            }
            return;
        }
        try
        {
            if (Acts) OnDeActive();
        }
        finally
        {
            TakeBack();
        }
    }
}

/// <summary>A buff that only changes numbers. Where the server controls it, the server changes them.</summary>
public abstract class LocalBuff : BuffBase
{
    protected sealed override bool Acts => !IsServerCtrl;
}
