namespace MORV.EntityExt;

/// <summary>
/// What an entity is made from, kept for its whole life. Times are thousandths of a second and distances of a unit where they
/// are whole numbers.
/// </summary>
[ForScripts]
public sealed class EntityData
{
    /// <summary>0 lets the scene choose one.</summary>
    public long gid;

    /// <summary>The row of "Char": looks and kind.</summary>
    public int charId;
    public EntityType entityType;

    /// <summary>Of a player's record: 0 a player, 1 a servant, 2 a pet.</summary>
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

    /// <summary>One bit a state, see <see cref="EntityStateShowCtrl.EntityState"/>.</summary>
    public int state;

    /// <summary>The first one is shown.</summary>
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

    /// <summary>Effect ids by model point.</summary>
    public int[]? modelEffect;
    public int wingId;

    public int skinValue;

    /// <summary>Above 0, buffs neither push nor pull the entity.</summary>
    public int unCapture;
    public Vector3 bodySize;
    public Vector3 boxSize;
    public int bornConfId;
    public int dieConfId;

    /// <summary>-1 for no end.</summary>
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

    /// <summary>Levels by skill id; all of them, then those for use and those that work by themselves.</summary>
    public Dictionary<int, int>? skill;
    public int[]? skillInUse;
    public Dictionary<int, int>? initiativeSkill;
    public Dictionary<int, int>? passiveSkill;

    /// <summary>The row of the table that made the entity: "Copy", "SceneEntity" or "DropDisplay".</summary>
    public int configId;
    public int chapterProtoId;

    /// <summary>The entity that summoned it, and the share of that entity's attributes that it gets.</summary>
    public long masterGId;
    public int masterRate;
    public int summonId;
    public string[]? thing;
    public Vector3 bornPos;

    /// <summary>Degrees.</summary>
    public int bornFace;
    public long targetGId;
    public Vector3? targetPos;
    public long targetAIGId;

    /// <summary>The server moves it: its ways, casts and HP come in messages.</summary>
    public bool isServerCtrl;

    /// <summary>This client tells the server what it does.</summary>
    public bool isNeedSync;
    public int groupID;

    /// <summary>Switches: [1] the plate, [3] hit effects, [4] shadow, [5] dust; 0 hides.</summary>
    public int[]? display;
    public float[]? cameraParam;
    public int[]? talksHp;
    public string[]? talks;
    public string? sayInBattle;
    public int[]? addAttribute;

    /// <summary>Whose servant, pet or area it is.</summary>
    public long ownerId;
    public int moveSpeedPeace;
    public int[]? breakBleedEffect;
    public p_player? player;
    public p_monster? monster;
    public int buildType;

    /// <summary>A model in a panel, outside the scene.</summary>
    public bool isUIEntity;
    public int SoleDustId;
    public bool isDustDisable;
    public int[]? footmark;
    public int DFMode;
    public bool isFlying;

    /// <summary>Who has the same one fights together.</summary>
    public int aiAggroGroupId;
    public int[]? bornParam;
    public p_map_pet? petData;
    public float scale;

    /// <summary>1 casts the shadow of its shape.</summary>
    public int isShadow;
    public int entityStage;
    public int dynamicId;
    public int moduleId;
    public int horseID;
    public int horseTeamDistance;
    public int horseAudioId;

    /// <summary>A copy that shares lists, maps and wire records.</summary>
    public EntityData Clone() => (EntityData)MemberwiseClone();
}
