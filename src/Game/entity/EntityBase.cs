namespace MORV.EntityExt;

/// <summary>
/// One thing in a scene: the hero, a monster, a drop, a portal. Its kind chooses the components that make it what it is. The
/// objects are used again: construction once, then <see cref="OnReset"/>, <see cref="InitData"/>, an update a frame,
/// <see cref="OnDispose"/>, and the same anew.
/// </summary>
[ForScripts]
public abstract partial class EntityBase
{
    /// <summary>A caster stays in place unless the server's place is so much nearer to the target.</summary>
    public static float SYNC_DISTANCE = 1.5f;

    /// <summary>The width and depth of table characters in fights against the environment.</summary>
    public static Vector3 SYNC_BODY_SIZE = new(0.001f);

    private const float SmallestScale = 0.00001f;
    private const float RebirthSeconds = 1.5f;

    /// <summary>The components in the order of their ticks; places without one are null.</summary>
    private readonly EntityCtrlBase?[] _Ctrls = new EntityCtrlBase?[EntityKinds.SlotCount];

    private readonly OnBorn _TellBorn;
    private readonly OnDie _TellDeath;

    private long _gid;
    private SceneObject _SceneObject = null!;
    private EntityData _EntityData = new();
    private Charactor _Charactor = new();

    /// <summary>Whether it stands between reset and disposal, and how often it did so.</summary>
    private bool _InUse;
    private int _Life;

    protected EntityBase()
    {
        _TellBorn = () => OnBorn();
        _TellDeath = OnDie;
    }

    /// <summary>Whether the registry ticks it and finds it by its gid.</summary>
    internal bool IsRegistered { get; set; }

    /// <summary>The pool that it came from and goes back to.</summary>
    internal EntityType PooledAs { get; set; }

    public virtual EntityType entityType => _EntityData.entityType;

    /// <summary>Creates the scene object and the components of the kind. Called once, right after construction.</summary>
    [NotForScripts]
    public virtual void InitCtrls()
    {
        _SceneObject = new SceneObject("") { SurvivesSceneChange = true };
        foreach (var create in EntityKinds.ComponentsOf(GetType()))
        {
            var ctrl = create();
            _Ctrls[EntityKinds.SlotOf(ctrl.GetType())] = ctrl;
            ctrl.OnInitialize(this);
        }
    }

    /// <summary>Begins a life under a new gid.</summary>
    public void OnReset(long gid)
    {
        (_gid, _moveSpeed) = (gid, 0);
        _InUse = true;
        _Life++;
        _Charactor = new Charactor();
        EntityManager.Instance.AddEntityToUpdateList(this);
        OnResetByType();
        foreach (var ctrl in _Ctrls) ctrl?.OnReset();
    }

    /// <summary>Makes it what the record says, and lets it be born.</summary>
    public void InitData(EntityData data)
    {
        _EntityData = data;
        localScale = data.scale > SmallestScale ? new Vector3(data.scale) : Vector3.One;
        _SceneObject.LocalRotation = Space.FromAngles(0, data.bornFace, 0);
        position = data.bornPos;
        _SceneObject.Active = true;
        var life = _Life;
        InitDataByType(data);
        // A listener may have removed it again.
        if (_Life != life) return;
        // The kind may have moved it.
        position = data.bornPos;
        BornCtrl.InitBornCtrl(data.bornConfId, data.lifeTime, _TellBorn);
        ShadowCtrl?.InitShadow();
    }

    public void OnUpdate(float deltaTime)
    {
        var life = _Life;
        OnUpdateByType(deltaTime);
        foreach (var ctrl in _Ctrls)
        {
            // An entity that left the scene during its update is updated no further.
            if (_Life != life) return;
            ctrl?.OnUpdate(deltaTime);
        }
        if (_Life != life) return;
        OnUpdateFollowingEntity(deltaTime);
        OnUpdatePopHpDam(deltaTime);
    }

    /// <summary>Ends the life; the object waits for the next one. A second call does nothing.</summary>
    public void OnDispose()
    {
        if (!_InUse) return;
        _InUse = false;
        _Life++;
        EntityManager.Instance.Unregister(this);
        // The object must come back whatever fails: the hero has only this one.
        Guard(this, static entity => entity.OnDisposeByType());
        foreach (var ctrl in _Ctrls)
            if (ctrl is not null) Guard(ctrl, static ctrl => ctrl.OnDispose());
        _SceneObject.Active = false;
        (m_popHpDamDic, _followingEntity, speaker) = (null, null, null);
        EntityManager.Instance.BackToPool(this);
    }

    /// <summary>Starts the death. Neither the dead nor those who have left die a second time.</summary>
    public void Kill()
    {
        if (_InUse && !IsDead) DeathCtrl.InitDieCtrl(_EntityData.dieConfId, _TellDeath);
    }

    /// <summary>Brings it back with some HP, born anew. The living are healed the same way.</summary>
    public void Rebirth(int curHp)
    {
        GameLayer.SetLayer(_SceneObject, EntityManager.GetEntityLayer(_EntityData.entityType));
        AvatarCtrl?.OnReset();
        if (AnimatorCtrl is { } animator)
        {
            animator.SetState((int)EntityAnimationTransitionValue.Idle);
            animator.IsRecovery = true;
        }
        HudCtrl?.Show();
        BuffCtrl?.OnRebirth();
        SkillCtrl?.InitPassiveSkills();
        DeathCtrl.OnReset();
        BornCtrl.OnReset();
        BornCtrl.InitBornCtrl(_EntityData.bornConfId, _EntityData.lifeTime, _TellBorn);
        SetCurrHpValue(curHp);
        RebirthByType();
    }

    /// <summary>The effect of a revival; 0 is the usual one.</summary>
    public void RebirthEffect(int effectId)
    {
        FightSoundManager.Instance.Rebirth(this);
        StartEffect(effectId == 0 ? Constants.EffectIdOfRebirth : effectId, RebirthSeconds, 0, true, localScale);
    }

    /// <summary>The row that says how it dies; null for an entity that is removed at once.</summary>
    public ConfigSerDataEntityDie? GetDieConfig() => DeathCtrl.GetConfig(_EntityData.dieConfId);

    protected virtual void OnResetByType() { }

    protected virtual void OnUpdateByType(float deltaTime) { }

    protected virtual void OnDisposeByType() { }

    protected virtual void InitDataByType(EntityData data) { }

    protected virtual void OnBorn() { }

    protected virtual void RebirthByType() { }

    protected virtual void OnDieByType() { }

    [NotForScripts]
    public virtual void OnBoxEnter(Collider other) { }

    [NotForScripts]
    public virtual void OnBoxStay(Collider other) { }

    [NotForScripts]
    public virtual void OnBoxExit(Collider other) { }

    /// <summary>An error in one step keeps none of the others from being done.</summary>
    private void Guard<T>(T of, Action<T> step)
    {
        try
        {
            step(of);
        }
        catch (Exception exception)
        {
            EntityManager.Report(this, exception);
        }
    }

    /// <summary>Inside the death: everything that a corpse no longer does.</summary>
    private void OnDie()
    {
        GameLayer.SetLayer(_SceneObject, GameLayer.IgnoreNPC);
        StopMove();
        StopPath();
        MotionSyncCtrl?.Stop();
        // Before the listeners are called: one may revive it.
        HudCtrl?.Hide();
        var (life, record) = (_Life, _EntityData);
        // An error in a listener must not keep the corpse in the scene.
        Guard(this, static entity => entity.OnDieByType());
        ScenesManager.Instance.OnEntityDie(record);
        // A listener may have put another entity into its object.
        if (_Life != life) return;
        AICtrl?.OnDie();
        SkillCtrl?.OnDie();
        BuffCtrl?.OnDie();
    }
}

/// <summary>The birth is over.</summary>
public delegate void OnBorn();

/// <summary>The death has begun.</summary>
public delegate void OnDie();
