namespace MORV.EntityExt;

/// <summary>
/// An object in a scene: the hero, a monster, a drop, a portal. Its kind decides which components it has. Objects are reused:
/// after construction each life is <see cref="OnReset"/>, <see cref="InitData"/>, one update per frame, <see cref="OnDispose"/>.
/// </summary>
[ForScripts]
public abstract partial class EntityBase
{
    /// <summary>A caster keeps its position unless the server's position is nearer to the target by at least this much.</summary>
    public static float SYNC_DISTANCE = 1.5f;

    /// <summary>The width and depth of table characters in fights against the environment.</summary>
    public static Vector3 SYNC_BODY_SIZE = new(0.001f);

    private const float SmallestScale = 0.00001f;
    private const float RebirthSeconds = 1.5f;

    /// <summary>The components in the order of their updates; null for those that the entity lacks.</summary>
    private readonly EntityCtrlBase?[] _Ctrls = new EntityCtrlBase?[EntityKinds.SlotCount];

    private readonly OnBorn _TellBorn;
    private readonly OnDie _TellDeath;

    private long _gid;
    private SceneObject _SceneObject = null!;
    private EntityData _EntityData = new();
    private Charactor _Charactor = new();

    /// <summary>Whether the object is between `OnReset` and `OnDispose`, also if another entity already has its gid.</summary>
    private bool _InUse;

    protected EntityBase()
    {
        _TellBorn = OnBorn;
        _TellDeath = OnDie;
    }

    /// <summary>Whether the registry updates the entity and finds it by its gid.</summary>
    internal bool IsRegistered { get; set; }

    /// <summary>
    /// Whether the entity with this gid is still in the scene. Within a frame `IsRegistered` tells the same, since the object
    /// serves no other entity before the next one.
    /// </summary>
    internal bool IsStill(long id) => IsRegistered && gid == id;

    /// <summary>The pool from which the object came, and to which it returns.</summary>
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

    /// <summary>Begins a new life with a new gid.</summary>
    public void OnReset(long gid)
    {
        (_gid, _moveSpeed) = (gid, 0);
        _InUse = true;
        _Charactor = new Charactor();
        EntityManager.Instance.AddEntityToUpdateList(this);
        OnResetByType();
        foreach (var ctrl in _Ctrls) ctrl?.OnReset();
    }

    /// <summary>Sets the entity up from its data, and starts its birth.</summary>
    public void InitData(EntityData data)
    {
        _EntityData = data;
        localScale = data.scale > SmallestScale ? new Vector3(data.scale) : Vector3.One;
        _SceneObject.LocalRotation = Space.FromAngles(0, data.bornFace, 0);
        position = data.bornPos;
        _SceneObject.Active = true;
        InitDataByType(data);
        // A listener may have removed the entity again.
        if (!_InUse) return;
        // `InitDataByType` may have moved the entity.
        position = data.bornPos;
        BornCtrl.InitBornCtrl(data.bornConfId, data.lifeTime, _TellBorn);
        ShadowCtrl?.InitShadow();
    }

    public void OnUpdate(float deltaTime)
    {
        OnUpdateByType(deltaTime);
        foreach (var ctrl in _Ctrls)
        {
            // An entity that left the scene during its update is updated no further.
            if (!_InUse) return;
            ctrl?.OnUpdate(deltaTime);
        }
        if (!_InUse) return;
        OnUpdateFollowingEntity(deltaTime);
        OnUpdatePopHpDam(deltaTime);
    }

    /// <summary>Ends the life, and returns the object to its pool. A second call does nothing.</summary>
    public void OnDispose()
    {
        if (!_InUse) return;
        _InUse = false;
        EntityManager.Instance.Unregister(this);
        // The object must return to its pool despite any error: there is only one object for the hero.
        Guard(this, static entity => entity.OnDisposeByType());
        foreach (var ctrl in _Ctrls)
            if (ctrl is not null) Guard(ctrl, static ctrl => ctrl.OnDispose());
        _SceneObject.Active = false;
        (m_popHpDamDic, _followingEntity, speech) = (null, null, null);
        EntityManager.Instance.BackToPool(this);
    }

    /// <summary>Starts the death. Does nothing for entities that are dead or have left the scene.</summary>
    public void Kill()
    {
        if (_InUse && !IsDead) DeathCtrl.InitDieCtrl(_EntityData.dieConfId, _TellDeath);
    }

    /// <summary>Revives the entity with some HP, followed by a new birth. A living entity goes through the same.</summary>
    public void Rebirth(int curHp)
    {
        GameLayer.SetLayer(_SceneObject, EntityManager.GetEntityLayer(_EntityData.entityType));
        AvatarCtrl?.OnReset();
        AnimatorCtrl?.IsRecovery = true;
        SetAnimatorState((int)EntityAnimationTransitionValue.Idle);
        HudCtrl?.Show();
        BuffCtrl?.OnRebirth();
        SkillCtrl?.InitPassiveSkills();
        // The end of an action or buff may have removed the entity.
        if (!_InUse) return;
        DeathCtrl.OnReset();
        AICtrl?.RefreshMarks();
        BornCtrl.OnReset();
        BornCtrl.InitBornCtrl(_EntityData.bornConfId, _EntityData.lifeTime, _TellBorn);
        SetCurrHpValue(curHp);
        RebirthByType();
        EntitySceneBuff.GiveAgain(this);
    }

    /// <summary>Starts the effect of a revival; 0 stands for the usual one.</summary>
    public void RebirthEffect(int effectId)
    {
        FightSoundManager.Instance.Rebirth(this);
        StartEffect(effectId == 0 ? Constants.EffectIdOfRebirth : effectId, RebirthSeconds, 0, true, localScale);
    }

    /// <summary>The row that describes the entity's death; null for an entity that is removed at once.</summary>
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

    /// <summary>Reports an error in one step, so that the others are still run.</summary>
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

    /// <summary>Called when the death begins: ends everything that a dead entity no longer does.</summary>
    private void OnDie()
    {
        GameLayer.SetLayer(_SceneObject, GameLayer.IgnoreNPC);
        // Before the listeners are called, since one of them may revive the entity.
        HudCtrl?.Hide();
        StopMove();
        StopPath();
        MotionSyncCtrl?.Stop();
        // An error in a listener must not keep the dead entity in the scene.
        Guard(this, static entity => entity.OnDieByType());
        ScenesManager.Instance.OnEntityDie(_EntityData);
        // A listener may have removed the entity.
        if (!_InUse) return;
        AICtrl?.RefreshMarks();
        SkillCtrl?.OnDie();
        BuffCtrl?.OnDie();
    }
}

/// <summary>Called when the birth is over.</summary>
public delegate void OnBorn();

/// <summary>Called when the death begins.</summary>
public delegate void OnDie();
