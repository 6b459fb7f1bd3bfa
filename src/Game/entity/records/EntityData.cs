namespace MORV.EntityExt;

/// <summary>
/// The data that an entity is made from, kept for its whole life. Whole numbers for times are in milliseconds, those for
/// distances in thousandths of a unit.
/// </summary>
[ForScripts]
public sealed class EntityData
{
    /// <summary>0 if the scene shall choose one.</summary>
    public long gid;

    /// <summary>The row of "Char", with model and kind.</summary>
    public int charId;
    public EntityType entityType;

    /// <summary>The kind of a player's record: 0 player, 1 servant, 2 pet.</summary>
    public int ai_type;
    public string? name;
    public int sex;
    public int level;
    public int career;
    public int transferType;
    public int vip;
    public int team_id;
    public int team_job;
    public int team_state;

    /// <summary>One bit for each <see cref="EntityStateShowCtrl.EntityState"/>.</summary>
    public int state;

    /// <summary>Only the first title is shown.</summary>
    public int[]? titles;
    public int camp;
    public int power;
    public long gangId;
    public string? gangName;

    public int modelId;
    public int controllerId;
    public int bodySkinId;
    public int bodyMatId;
    public int weaponSkinId;
    public int weaponMatId;
    public int headdressSkinId;
    public int headdressMatId;
    public int backdressSkinId;
    public int backdressMatId;

    /// <summary>Effect ids, indexed by the points of the model.</summary>
    public int[]? modelEffect;
    public int wingId;

    public int skinValue;

    /// <summary>Above 0, buffs can't push or pull the entity.</summary>
    public int unCapture;
    public Vector3 bodySize;
    public Vector3 boxSize;
    public int bornConfId;
    public int dieConfId;

    /// <summary>In milliseconds; -1 for no limit.</summary>
    public int lifeTime;
    public int reviveNum;
    public int[]? reviveCDs;
    public int[]? reviveAttrs;
    public int bloodType;

    public int seekRage;
    public int[]? guardRange;
    public int combatRange;
    public int leaveRange;
    public int[]? followRange;
    public int aiId;
    public int attrId;
    public int treasureId;
    public int dropDisplayId;
    public object? dropParams;
    public int soundConfId;

    /// <summary>Skill levels by skill id: all skills, and separately the active and the passive ones.</summary>
    public Dictionary<int, int>? skill;
    public int[]? skillInUse;
    public Dictionary<int, int>? initiativeSkill;
    public Dictionary<int, int>? passiveSkill;

    /// <summary>The row from which the entity was made, in "Copy", "SceneEntity" or "DropDisplay".</summary>
    public int configId;
    public int chapterProtoId;

    /// <summary>The entity that summoned this one, and the share of its attributes that this one gets.</summary>
    public long masterGId;
    public int masterRate;
    public int summonId;
    public string[]? thing;
    public Vector3 bornPos;

    /// <summary>In degrees.</summary>
    public int bornFace;
    public long targetGId;
    public Vector3? targetPos;
    public long targetAIGId;

    /// <summary>Whether the server controls the entity: movement, casts and HP come in messages.</summary>
    public bool isServerCtrl;

    /// <summary>Whether this client reports the entity's actions to the server.</summary>
    public bool isNeedSync;
    public int groupID;

    /// <summary>1 shows and 0 hides: [0] the name, [1] HP, [3] hit effects, [4] the shadow, [5] armor and dust.</summary>
    public int[]? display;
    public float[]? cameraParam;
    public int[]? talksHp;
    public string[]? talks;
    public string? sayInBattle;
    public int[]? addAttribute;

    /// <summary>The owner of a servant, pet or scene buff.</summary>
    public long ownerId;
    public int moveSpeedPeace;
    public int[]? breakBleedEffect;
    public p_player? player;
    public p_monster? monster;
    public int buildType;

    /// <summary>Whether the entity is a model in a panel, outside the scene.</summary>
    public bool isUIEntity;
    public int SoleDustId;
    public bool isDustDisable;
    public int[]? footmark;
    public int DFMode;
    public bool isFlying;

    /// <summary>Entities with the same id share their aggro and fight together.</summary>
    public int aiAggroGroupId;
    public int[]? bornParam;
    public p_map_pet? petData;
    public float scale;

    /// <summary>1 for a shadow in the entity's own shape, if the settings allow it.</summary>
    public int isShadow;
    public int entityStage;
    public int dynamicId;
    public int moduleId;
    public int horseID;
    public int horseTeamDistance;
    public int horseAudioId;

    /// <summary>A copy that shares arrays, dictionaries and server records with this object.</summary>
    public EntityData Clone() => (EntityData)MemberwiseClone();
}
