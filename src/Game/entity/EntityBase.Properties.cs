namespace MORV.EntityExt;

/// <summary>Identity and place of the entity. Most properties read its `EntityData`.</summary>
public partial class EntityBase
{
    private const int BitsOfState = 31;
    private const float BreakBleedSeconds = 1;

    /// <summary>In units. Hidden entities are parked far away, but nearer than this.</summary>
    private const float WorldEdge = 1e6f;

    private Vector3 m_oldTransform;

    /// <summary>The scene object. If its position is invalid, it is first moved back to its last valid one.</summary>
    public SceneObject? transform
    {
        get
        {
            if (!_SceneObject.Exists()) return null;
            _ = position;
            return _SceneObject;
        }
    }

    /// <summary>The last valid position if the present one is invalid.</summary>
    public Vector3 position
    {
        get
        {
            if (!_SceneObject.Exists()) return Vector3.Zero;
            var place = _SceneObject.Position;
            if (IsPlace(place)) return m_oldTransform = place;
            _SceneObject.Position = m_oldTransform;
            GameLogManager.Instance.LogError(GameLogDefine.Default, "transform error!!!");
            return m_oldTransform;
        }
        set
        {
            if (!_SceneObject.Exists()) return;
            if (!IsPlace(value)) GameLogManager.Instance.LogError(GameLogDefine.Default, "position error!!!");
            else _SceneObject.Position = value;
        }
    }

    public Vector3 forward
    {
        get => transform?.Forward ?? Vector3.UnitZ;
        set => transform?.LookAlong(value);
    }

    public Quaternion rotation
    {
        get => transform?.Rotation ?? default;
        set => transform?.Rotation = value;
    }

    public Vector3 localScale
    {
        get => transform?.LocalScale ?? Vector3.One;
        set => transform?.LocalScale = value;
    }

    public SceneObject sceneObject => _SceneObject;

    /// <summary>The object to which the name plate and numbers are attached.</summary>
    public SceneObject hudPoint => _SceneObject;

    public int layer
    {
        get => _SceneObject.Layer;
        set => _SceneObject.Layer = value;
    }

    /// <summary>
    /// The layer of model and shadow. While an entity is dead, or passes through others, its own layer is another.
    /// </summary>
    internal int LayerOfLooks => GameLayer.GetLayerName(layer) is GameLayer.IgnoreNPC or GameLayer.IgnoreWall
        ? GameLayer.GetLayer(EntityManager.GetEntityLayer(entityType)) : layer;

    public string tag
    {
        get => _SceneObject.Tag;
        set => GameTag.SetTag(_SceneObject, value);
    }

    public Vector3 centerPosition => Vector3.Zero;
    public Vector3 positionOnGround => Vector3.Zero;
    public float radius => (_EntityData.bodySize.X + _EntityData.bodySize.Z) * 0.5f;
    public float boxRadius => (_EntityData.boxSize.X + _EntityData.boxSize.Z) * 0.5f;

    /// <summary>Boxes have no height: a range of heights contains them if it contains 0.</summary>
    public float height => 0;
    public float boxHeight => 0;
    public float boxMinY => 0;
    public float boxMaxY => 0;

    /// <summary>The number by which the registry and other code refer to the entity; new for each life.</summary>
    public long gid => _gid;

    public EntityData entityData => _EntityData;

    public Charactor Charactor
    {
        get => _Charactor;
        set => _Charactor = value;
    }

    public bool isBorn => BornCtrl.isBorn;
    public bool IsDead => DeathCtrl.isDeath;
    public bool isMoving => MoveCtrl is { moving: true };
    public bool isPathing => PathCtrl is { pathing: true };
    public bool isServerCtrl => _EntityData.isServerCtrl;
    public bool isNeedSync => _EntityData.isNeedSync;
    public bool IsFlying => _EntityData.isFlying;
    public bool isSummon => _EntityData.masterGId != 0;

    /// <summary>The row of "Monster" for the entity's level and power.</summary>
    public int attributeId => _EntityData.level + _EntityData.power * 1000;

    public string? name
    {
        get => _EntityData.name;
        set => Show(_EntityData.name = value);
    }

    public int camp
    {
        get => _EntityData.camp;
        set => Show(_EntityData.camp = value);
    }

    public int level
    {
        get => _EntityData.level;
        set => Show(_EntityData.level = value);
    }

    public int power
    {
        get => _EntityData.power;
        set => _EntityData.power = value;
    }

    public int vip
    {
        get => _EntityData.vip;
        set => Show(_EntityData.vip = value);
    }

    public int[]? titles
    {
        get => _EntityData.titles;
        set => Show(_EntityData.titles = value);
    }

    public int firstTitle => _EntityData.titles is [var first, ..] ? first : 0;

    public int team_id
    {
        get => _EntityData.team_id;
        set => Show(_EntityData.team_id = value);
    }

    public int team_job
    {
        get => _EntityData.team_job;
        set => Show(_EntityData.team_job = value);
    }

    public int team_state
    {
        get => _EntityData.team_state;
        set => _EntityData.team_state = value;
    }

    public int state
    {
        get => _EntityData.state;
        set
        {
            _EntityData.state = value;
            EntityStateShowCtrl?.SetCurEntityState(value);
        }
    }

    public string? gangName
    {
        get => _EntityData.gangName;
        set => Show(_EntityData.gangName = value);
    }

    public long gangId
    {
        get => _EntityData.gangId;
        set => Show(_EntityData.gangId = value);
    }

    public int charId => _EntityData.charId;
    public int transferType => _EntityData.transferType;
    public int transferNum => TransferManager.Instance.GetTranferNum(_EntityData.transferType);
    public int[]? display => _EntityData.display;

    public p_map_pet? petData
    {
        get => _EntityData.petData;
        set => _EntityData.petData = value;
    }

    public long targetAIGId
    {
        get => _EntityData.targetAIGId;
        set => _EntityData.targetAIGId = value;
    }

    public int SeekRange
    {
        get => _EntityData.seekRage;
        set => _EntityData.seekRage = value;
    }

    public int[]? GuardRange => _EntityData.guardRange;
    public int CombatRange => _EntityData.combatRange;
    public int LeaveRange => _EntityData.leaveRange;

    public int BuildType
    {
        get => _EntityData.buildType;
        set => _EntityData.buildType = value;
    }

    public int aiId => _EntityData.aiId;
    public int aiAggroGroupId => _EntityData.aiAggroGroupId;
    public int SkinValue => _EntityData.skinValue;
    public int UnCapture => _EntityData.unCapture;
    public int breakBleedEffectId => _EntityData.breakBleedEffect is [var id, ..] ? id : 0;

    public float breakBleedEffectPlayTime =>
        _EntityData.breakBleedEffect is [_, var time, ..] ? time / Constants.UnitOfTime : BreakBleedSeconds;

    public bool HasEntityState(int stateInt) => (_EntityData.state & (1 << (stateInt & BitsOfState))) > 0;

    public bool IsStateOn(int entityState) => HasEntityState(entityState);

    public override string ToString() => $"{GetType().Name} {_gid} {_EntityData.name}";

    private static bool HasNaN(Vector3 v) => float.IsNaN(v.X + v.Y + v.Z);

    /// <summary>
    /// False for a position that is no number or lies beyond all maps, from where an entity could never walk back.
    /// </summary>
    private static bool IsPlace(Vector3 v) => Vector3.Abs(v) is { X: < WorldEdge, Y: < WorldEdge, Z: < WorldEdge };

    /// <summary>Called after a change of something that the name plate shows.</summary>
    private void Show<T>(T changed) => UpdateHudInfo();
}
