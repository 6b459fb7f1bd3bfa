namespace MORV.EntityExt.Buffers;

/// <summary>
/// One buff on an entity. Its group switches it on and off and lets it age; a kind says what it does while it is on. The objects are
/// used again, so a kind sets all of its fields when it begins.
/// </summary>
[Listed]
public abstract partial class BuffBase
{
    private BuffCtrl? _ctrl;
    private BuffData? _buffData;
    private bool _enabled;

    /// <summary>Whether its effect is in force, and whether it is beginning or ending right now.</summary>
    private bool isActive;
    private bool isSwitching;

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

    public bool IsEnabled => _enabled;

    /// <summary>Whether it does anything here.</summary>
    protected virtual bool Acts => true;

    /// <summary>Fewer arguments than these, and a row makes no buff.</summary>
    protected virtual int LeastArgs => 0;

    /// <summary>The skill that gave it; 0 for none.</summary>
    protected int SkillId => RawData.Skill?.ID ?? 0;

    /// <summary>The entity that gave the buff; null once it has left.</summary>
    protected EntityBase? Caster => AttackGId == Entity.gid ? Entity : EntityManager.Instance.GetUpdateEntity(AttackGId);

    /// <summary>Whose pet or helper the bearer is.</summary>
    protected EntityBase? Master => EntityManager.Instance.GetUpdateEntity(Entity.entityData.ownerId);

    /// <summary>Comes before everything else of a new buff; it isn't on yet. False when its row lacks arguments.</summary>
    public bool Initialize(BuffCtrl ctrl, BuffData data)
    {
        (_ctrl, _buffData, fighter) = (ctrl, data, ctrl.Entity.Charactor);
        (_enabled, isActive, isSwitching) = (false, false, false);
        data.State = BuffData.StateType.None;
        if (!IsServerCtrl && GetArgsLength() < LeastArgs)
        {
            GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "SkillBuff[{0}] Args: {1} < {2}", Conf.ID, GetArgsLength(), LeastArgs);
            return false;
        }
        var caster = Caster;
        SetStrength(caster);
        BaseLifeTime = _lifetime = LifeTimeFrom(caster);
        _lifeTimer = 0;
        InitializeByChild(data, data.Conf);
        return true;
    }

    /// <summary>One step older; true when its time is over. An error ends this buff alone.</summary>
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
    /// Beginning and ending may kill, and a death ends all buffs: one that is ended in the middle of its beginning begins whole
    /// first.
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
    }

    /// <summary>The end of it.</summary>
    public virtual void Dispose()
    {
        SetEnabled(false);
        RawData.State = BuffData.StateType.Destroyed;
    }

    public int GetArgs(int index) => GetRawArgs()[index];

    public int GetArgs(int index, int defaultValue) => GetRawArgs() is var args && (uint)index < (uint)args.Length ? args[index] : defaultValue;

    public int GetArgsLength() => GetRawArgs().Length;

    /// <summary>Its own, or those of its row.</summary>
    public int[] GetRawArgs() => RawData.Args ?? Conf.Args ?? [];

    public int[] GetArgsList(int start) => GetRawArgs() is var args && start < args.Length ? args[start..] : [];

    /// <summary>A value that was passed on with the buff; null for one of another type.</summary>
    public T? GetObjectArgs<T>(int index) where T : class =>
        RawData.ExtraArgs is { } extra && index < extra.Length ? extra[index] as T : null;

    /// <summary>Of several in one group the highest counts.</summary>
    public virtual int GetEffectIntensity() => 0;

    internal void Report(Exception fault) => GameLogManager.Instance.LogError(GameLogDefine.Default, $"{GetType().Name} {Conf.ID}: {fault}");

    /// <summary>Reads the arguments.</summary>
    protected virtual void InitializeByChild(BuffData data, ConfigSerDataSkillBuff config) { }

    protected virtual void OnActive() { }

    /// <summary>Comes before everything that the buff changed goes back.</summary>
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
                // What failed to begin has nothing to end.
                isActive = false;
                SetEnabled(false);
                TakeBack();
                throw;
            }
            Ctrl.OnActiveBuff(this);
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

/// <summary>A buff that only changes numbers: those of the server's buffs are the server's business.</summary>
public abstract class LocalBuff : BuffBase
{
    protected sealed override bool Acts => !IsServerCtrl;
}
