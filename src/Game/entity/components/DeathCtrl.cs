namespace MORV.EntityExt;

/// <summary>
/// Plays a death and then removes the entity: the corpse may accept hits for a while, then disappears as the row of "EntityDie"
/// describes. Without a row the entity is removed at once.
/// </summary>
public sealed class DeathCtrl : EntityCtrlBase
{
    private static readonly bool resets = GameReset.Join(static () => _ConfigEntityDie = null);
    private static ConfigSerCsv<ConfigSerDataEntityDie>? _ConfigEntityDie;

    private readonly EntityShow show = new();
    private bool _IsDispose;
    private ConfigSerDataEntityDie? _Config;

    /// <summary>The damage that the corpse still accepts, and how long it waits for the next hit.</summary>
    private int _DieHp;
    private float _AttackInterval;
    private float _AttackTimer;

    public bool isDeath { get; private set; }

    public bool CanBeDiedAttack => _DieHp > 0 && _AttackTimer > 0;

    public static void ParseEntityDieConfig() => _ConfigEntityDie = new("EntityDie", true);

    public override void OnInitialize(EntityBase entity)
    {
        base.OnInitialize(entity);
        show.OnInit(this);
    }

    public void InitDieCtrl(int id, OnDie onDie)
    {
        isDeath = true;
        NotificationMaster();
        onDie();
        // The hook may revive or remove the entity.
        if (!isDeath || !Entity.IsRegistered) return;
        DoDrop();
        if (GetConfig(id) is not { } row)
        {
            Leave();
            return;
        }
        OpenAttacks(row);
        show.Reset(row);
    }

    public ConfigSerDataEntityDie? GetConfig(int id)
    {
        if (_Config?.ID != id) _Config = id == 0 ? null : _ConfigEntityDie?[id];
        return _Config;
    }

    /// <summary>Applies a hit on the corpse, which restarts its wait.</summary>
    public void ChangeDieHp(int change)
    {
        _AttackTimer = _AttackInterval;
        _DieHp = (int)Math.Clamp((long)_DieHp + change, int.MinValue, int.MaxValue);
    }

    public override void OnReset()
    {
        (_IsDispose, isDeath, _Config) = (false, false, null);
        (_DieHp, _AttackTimer) = (0, 0);
        show.OnDispose();
    }

    public override void OnUpdate(float deltaTime)
    {
        if (!isDeath || _IsDispose) return;
        if (_DieHp > 0 && (_AttackTimer -= deltaTime) > 0) return;
        var isReady = Entity.IsAnimatorInitialized && !Entity.IsHitBacking();
        if (show.OnUpdate(deltaTime, isReady)) Leave();
    }

    public override void OnDispose() => show.OnDispose();

    private void OpenAttacks(ConfigSerDataEntityDie row)
    {
        (_DieHp, _AttackInterval) = (0, 0);
        if (row.DieMaxHp is [var ratio, var fixedHp, ..])
        {
            var hp = (long)((double)Entity.MaxHp * ratio / Constants.UnitOfPercent) + fixedHp;
            _DieHp = (int)Math.Clamp(hp, int.MinValue, int.MaxValue);
            _AttackInterval = row.DieAttackInterval / Constants.UnitOfTime;
        }
        _AttackTimer = _AttackInterval;
    }

    private void Leave()
    {
        _IsDispose = true;
        ScenesManager.Instance.RemoveEntity(Entity.gid);
    }

    private void NotificationMaster()
    {
        var data = Entity.entityData;
        if (data.masterGId != 0) EntityManager.Instance.GetUpdateEntity(data.masterGId)?.SummonDie(data.summonId, Entity.gid);
    }

    private void DoDrop()
    {
        if (ScenesManager.Instance.currentScene is SceneFight fight) fight.Drop(Entity);
    }
}
