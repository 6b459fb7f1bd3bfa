/*
 * Holds the data of the events in a skill's timeline, one class per kind, and the AreaShape that
 * area events share. The attribute on a class ties it to a number, by which InstanceSkillEvent
 * finds the class for an event in the text. VisitFields then passes the fields by reference under
 * their keys, first those of the base and then its own. Once filled, a node is handed to
 * SkillActions.Do, which chooses the effect by the node's class. Timelines are only read during
 * the game, and casts share nodes, so nothing that belongs to a single cast may be stored in them.
 */
namespace MORV.EntityExt;

/// <summary>A combo: one attack of the chain with its four phases.</summary>
[SkillEventKind(SKILL_EVENT_TYPE.LogicCombo)]
public sealed class SkillLogicCombo : SkillEventBase
{
    /// <summary>
    /// A text without this key gives Auto, the enum's first value.
    /// </summary>
    public SKILL_COMBO_LINK_MODE linkMode;

    /// <summary>0 for a phase that the combo lacks.</summary>
    public float GetLogicStateTime(SKILL_LOGIC_STATE_TYPE state) => PhaseAt(state)?.time ?? 0;

    /// <summary>
    /// A missing phase gives 0 too, so the result can't be told from a phase whose value is 0.
    /// </summary>
    public int GetLogicStateValue(SKILL_LOGIC_STATE_TYPE state) => PhaseAt(state)?.logicStateValue ?? 0;

    public override void VisitFields(JsonFields fields)
    {
        // The base goes first and visits the children as well, so they are read before this
        // class's own fields are filled and must not depend on them.
        base.VisitFields(fields);
        fields.Value("linkMode", ref linkMode);
    }

    /// <summary>
    /// Finds a phase by its place among the children, not by its logicStateType: Recovery is 2, so
    /// it is children[2]. The phases therefore have to come first and in the order of the enum; an
    /// event put before them would shift them all. A place past the end, or one that holds another
    /// kind of event, gives null.
    /// </summary>
    private SkillLogicState? PhaseAt(SKILL_LOGIC_STATE_TYPE state) =>
        (int)state < children.Count ? children[(int)state] as SkillLogicState : null;
}

/// <summary>A phase of a combo. Its value decides which skills may interrupt it.</summary>
[SkillEventKind(SKILL_EVENT_TYPE.LogicState)]
public sealed class SkillLogicState : SkillEventBase
{
    /// <summary>
    /// Has to agree with the node's place in the combo, since PhaseAt looks only at the place.
    /// </summary>
    public SKILL_LOGIC_STATE_TYPE logicStateType;
    public int logicStateValue;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("logicStateType", ref logicStateType);
        fields.Value("logicStateValue", ref logicStateValue);
    }
}

/// <summary>
/// Switches the caster's animator to another state.
/// </summary>
[SkillEventKind(SKILL_EVENT_TYPE.Action)]
public sealed class SkillEventAction : SkillEventBase
{
    /// <summary>The animation that the animator plays.</summary>
    public int actionType = (int)EntityAnimationTransitionValue.Attack1;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        // The key is shorter than the field's name. The type argument tells which enum the plain
        // number belongs to; in other events it names the kind of thing that an id refers to.
        fields.Value("action", ref actionType, typeof(EntityAnimationTransitionValue));
    }
}

/// <summary>
/// Shows a visual effect at a point chosen by posType and turned by dirType. Where the cast has no
/// such point or direction, the caster's own is used.
/// </summary>
[SkillEventKind(SKILL_EVENT_TYPE.Effect)]
public sealed class SkillEventEffect : SkillEventBase
{
    public int effectId;
    public float playTime;
    public bool isScale;
    public Vector3 localScale = Vector3.One;
    /// <summary>
    /// The 1 holds for nodes made by code; a text without the key gives 0.
    /// </summary>
    public int effectPoint = 1;
    public SKILL_POS_TYPE posType;
    public SKILL_DIR_TYPE2 dirType;
    public int relativeAngle;
    public Vector3 relativePoint;
    /// <summary>
    /// Takes hold only if posType is Caster or Target, because StartEffect clears it when there is
    /// no entity to follow.
    /// </summary>
    public bool isFollowEffectPoint;

    /// <summary>Whether the effect ends with the cast.</summary>
    public bool canBreak;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("effectId", ref effectId, typeof(Effect));
        fields.Value("playTime", ref playTime);
        fields.Value("isScale", ref isScale);
        // Depends on isScale, which must be read before it. DoEffect looks at localScale only when
        // isScale is set.
        if (isScale) fields.Value("localScale", ref localScale);
        fields.Value("effectPoint", ref effectPoint);
        fields.Value("posType", ref posType);
        fields.Value("dirType", ref dirType);
        fields.Value("relativeAngle", ref relativeAngle);
        fields.Value("relativePoint", ref relativePoint);
        fields.Value("isFollowEffectPoint", ref isFollowEffectPoint);
        fields.Value("canBreak", ref canBreak);
    }
}

/// <summary>
/// Do passes the whole event to the sound manager along with the caster, so the choice between the
/// three ids isn't made in SkillActions.
/// </summary>
[SkillEventKind(SKILL_EVENT_TYPE.Sound)]
public sealed class SkillEventSound : SkillEventBase
{
    /// <summary>The sounds for casters of the three camps: own, friend, enemy.</summary>
    public int soundId;
    public int friendSoundId;
    public int enemySoundId;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("soundId", ref soundId, typeof(ConfigSerDataAudio));
        fields.Value("friendSoundId", ref friendSoundId, typeof(ConfigSerDataAudio));
        fields.Value("enemySoundId", ref enemySoundId, typeof(ConfigSerDataAudio));
    }
}

/// <summary>An area that hits.</summary>
[SkillEventKind(SKILL_EVENT_TYPE.AOE)]
public sealed class SkillEventAOE : SkillEventBase
{
    public SKILL_POS_TYPE posType;
    public SKILL_DIR_TYPE2 dirType;
    public int relativeAngle;
    public Vector3 relativePoint;

    /// <summary>Whether only the cast's target can be hit, or only the target and the caster.</summary>
    public bool onlySingle;
    public bool onlySingleAndSelf;
    /// <summary>
    /// The keys of the shape lie among the event's own keys, not in an object of their own.
    /// </summary>
    public AreaShape shape;
    public int effectId;
    public int effectPoint = 1;
    public bool isFollowEffectPoint;
    public bool canBreak;
    public int hitTimes;
    /// <summary>
    /// The key in the text is spelled the same way, so the two can only be renamed together with
    /// the data.
    /// </summary>
    public float hitInteval;
    public AOEHitEffectData hitEffect;

    /// <summary>The sections of the skill's level that its hits use.</summary>
    public int[] ConfigIds = [];

    public SKILL_AOE_TYPE aoeType => shape.aoeType;

    public AOEHitEffectData GetHitEffectData() => hitEffect;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("posType", ref posType);
        fields.Value("dirType", ref dirType);
        fields.Value("relativeAngle", ref relativeAngle);
        fields.Value("relativePoint", ref relativePoint);
        // Has to be read before the check below, which makes maxRadius a needed key only for areas
        // that can hit more than the one target.
        fields.Value("onlySingle", ref onlySingle);
        fields.Value("onlySingleAndSelf", ref onlySingleAndSelf);
        // Right at its only target, an area needs no size.
        if (!onlySingle) fields.Need("maxRadius");
        shape.VisitFields(fields, "aoeType");
        fields.Value("effectId", ref effectId, typeof(Effect));
        fields.Value("effectPoint", ref effectPoint);
        fields.Value("isFollowEffectPoint", ref isFollowEffectPoint);
        fields.Value("canBreak", ref canBreak);
        fields.Value("hitTimes", ref hitTimes);
        fields.Value("hitInteval", ref hitInteval);
        // Reads from the same fields object, so its keys share one level with those above and must
        // not clash with them.
        hitEffect.VisitFields(fields);
        fields.Value("ConfigIds", ref ConfigIds);
    }
}

/// <summary>
/// The shape of an area. For a rectangle, <see cref="angle"/> holds the width, and the two radii hold the distances of its ends.
/// </summary>
public struct AreaShape
{
    /// <summary>
    /// Decides which of the numbers below are read and what they mean. Those that the shape doesn't
    /// use are left as they were, which is 0 in a new struct.
    /// </summary>
    public SKILL_AOE_TYPE aoeType;
    public float minPhaseY;
    public float maxPhaseY;
    public float maxRadius;
    public float minRadius;
    /// <summary>
    /// Degrees for a sector, but a width in units for a rectangle, so check aoeType before using
    /// it. A rectangle with angle 3, minRadius 2 and maxRadius 10 is 3 wide and 8 long, and begins
    /// 2 units away.
    /// </summary>
    public float angle;

    /// <summary>
    /// Changes the struct in place, so call it on a writable field. On a readonly field or a
    /// property it would fill a copy, and the values would be lost.
    /// </summary>
    public void VisitFields(JsonFields fields, string typeKey)
    {
        // Comes first, since the conditions below test it.
        fields.Value(typeKey, ref aoeType);
        fields.Value("minPhaseY", ref minPhaseY);
        fields.Value("maxPhaseY", ref maxPhaseY);
        // A sphere is left out: it has no inner radius.
        if (aoeType is SKILL_AOE_TYPE.Circle or SKILL_AOE_TYPE.Sector or SKILL_AOE_TYPE.Rectangle)
            fields.Value("minRadius", ref minRadius);
        // The range covers the four declared shapes. A number outside the enum, such as 7, leaves
        // maxRadius untouched.
        if (aoeType is >= SKILL_AOE_TYPE.Circle and <= SKILL_AOE_TYPE.Sphere) fields.Value("maxRadius", ref maxRadius);
        if (aoeType is SKILL_AOE_TYPE.Sector or SKILL_AOE_TYPE.Rectangle) fields.Value("angle", ref angle);
    }

    /// <summary>Projectiles use other keys, and for a rectangle keys of their own.</summary>
    public void VisitFieldsOfBullet(JsonFields fields, string typeKey)
    {
        fields.Value(typeKey, ref aoeType);
        fields.Value("minPhaseY", ref minPhaseY);
        fields.Value("maxPhaseY", ref maxPhaseY);
        // Translates the rectangle's keys into the shared fields: width 2, minLength 1 and
        // maxLength 6 give the same struct as angle 2, minRadius 1 and maxRadius 6 do in
        // VisitFields. Code that uses the shape needn't know which of the two methods filled it.
        if (aoeType == SKILL_AOE_TYPE.Rectangle)
        {
            // The near end isn't needed: without minLength the rectangle starts at distance 0.
            fields.Need("width", "maxLength");
            fields.Value("width", ref angle);
            fields.Value("minLength", ref minRadius);
            fields.Value("maxLength", ref maxRadius);
            // Going on would demand maxRadius as well and read it over the length just stored.
            return;
        }
        fields.Need("maxRadius");
        if (aoeType is SKILL_AOE_TYPE.Circle or SKILL_AOE_TYPE.Sector) fields.Value("minRadius", ref minRadius);
        if (aoeType is >= SKILL_AOE_TYPE.Circle and <= SKILL_AOE_TYPE.Sphere) fields.Value("maxRadius", ref maxRadius);
        if (aoeType == SKILL_AOE_TYPE.Sector) fields.Value("angle", ref angle);
    }
}

/// <summary>
/// Fires projectiles that all share one BulletInfo. Nodes of this class also come from
/// SkillEventBulletEmitter.Shots, which sets only a few of the fields.
/// </summary>
[SkillEventKind(SKILL_EVENT_TYPE.Bullet)]
public sealed class SkillEventBullet : SkillEventBase
{
    /// <summary>
    /// The event runs only if the caster's attribute `opLAttrId` and `opRValue` compare in this way; without
    /// an attribute it always runs.
    /// </summary>
    public SKILL_EXEC_CONDITION_OP conditionOp;
    public int opLAttrId;
    public int opRValue;

    /// <summary>At most `limitCount` projectiles with the same `limitId` fly at once.</summary>
    public int limitId;
    public int limitCount;
    /// <summary>
    /// The emitter's shots set this to 1; in a text it has to be given, as a missing key gives 0.
    /// </summary>
    public int count;
    public BULLET_DIR_TYPE dirType;
    public Vector3 dirRelativePos;
    public int rollAngle;
    public int initAngle;
    public AngleMode angleMode;
    public int angleL;
    public int angleR;
    /// <summary>
    /// Created along with the event because Record below fills an existing object instead of making
    /// one.
    /// </summary>
    public BulletInfo bulletInfo = new();

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("conditionOp", ref conditionOp);
        fields.Value("opLAttrId", ref opLAttrId, typeof(FightAttrId));
        fields.Value("opRValue", ref opRValue);
        fields.Value("limitId", ref limitId);
        fields.Value("limitCount", ref limitCount);
        fields.Value("count", ref count);
        fields.Value("dirType", ref dirType);
        fields.Value("dirRelativePos", ref dirRelativePos);
        fields.Value("rollAngle", ref rollAngle);
        fields.Value("initAngle", ref initAngle);
        fields.Value("angleMode", ref angleMode);
        fields.Value("angleL", ref angleL);
        fields.Value("angleR", ref angleR);
        fields.Need("bulletInfo");
        fields.Record("bulletInfo", bulletInfo);
    }
}

/// <summary>
/// Moves the caster by a leap or a dash, which DoMove chooses. A leap ignores gravity and ends at a
/// given place; a dash keeps gravity and covers a length in one direction.
/// </summary>
[SkillEventKind(SKILL_EVENT_TYPE.Move)]
public sealed class SkillEventMove : SkillEventBase
{
    /// <summary>
    /// When set, DoMove leaps to absolutePosition and ignores moveDirType, relativePosition and
    /// moveDistance.
    /// </summary>
    public bool useAbsolutePosition;
    public Vector3 absolutePosition;
    /// <summary>
    /// DoMove compares this by number: values from ToTargetInitialPos upward can leap, the lower
    /// ones only dash. Keep that order in the enum.
    /// </summary>
    public SKILL_MOVE_POS_TYPE moveDirType;
    /// <summary>
    /// An offset from the aimed place, turned to the direction from the caster to that place. Zero
    /// means a dash instead of a leap. It has no effect without a living target.
    /// </summary>
    public Vector3 relativePosition;
    public float moveTime;
    /// <summary>
    /// The length of a dash, and an upper limit when the dash stops at the target. With a distance
    /// of 8, a target 5 away and a radius of 1, ToTargetPos covers min(8, 5 - 1) = 4 and
    /// BehindTargetPos min(8, 5 + 1) = 6, while CasterToTargetPos covers the full 8.
    /// </summary>
    public float moveDistance;
    public float movePower;
    public bool ignoreCollision;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("useAbsolutePosition", ref useAbsolutePosition);
        fields.Value("absolutePosition", ref absolutePosition);
        fields.Value("moveDirType", ref moveDirType);
        fields.Value("relativePosition", ref relativePosition);
        fields.Value("moveTime", ref moveTime);
        fields.Value("moveDistance", ref moveDistance);
        fields.Value("movePower", ref movePower);
        fields.Value("ignoreCollision", ref ignoreCollision);
    }
}

/// <summary>Summons helpers, which the skill's level lists.</summary>
[SkillEventKind(SKILL_EVENT_TYPE.Summon)]
public sealed class SkillEventSummon : SkillEventBase
{
    /// <summary>
    /// Only this place comes from the event. DoSummon adds the skill's id and level, and acts only
    /// for a local caster.
    /// </summary>
    public Vector3 summonPos;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("summonPos", ref summonPos);
    }
}

/// <summary>An area that gives buffs.</summary>
[SkillEventKind(SKILL_EVENT_TYPE.SceneBuff)]
public sealed class SkillEventSceneBuff : SkillEventBase
{
    public int limitId;
    public int limitCount;
    /// <summary>
    /// Used as it stands unless useDurationId is set.
    /// </summary>
    public float duration;

    /// <summary>Whether the duration is the value of the attribute `durationId`.</summary>
    public bool useDurationId;
    public int durationId;
    public float range;
    public SKILL_POS_TYPE posType;
    public SKILL_DIR_TYPE2 dirType;
    public int relativeAngle;
    public Vector3 relativePoint;
    public int campMask;
    public int effectId;
    public int configId;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("limitId", ref limitId);
        fields.Value("limitCount", ref limitCount);
        fields.Value("duration", ref duration);
        fields.Value("useDurationId", ref useDurationId);
        // Visited even if useDurationId is off, so a number here doesn't show that it is in use.
        fields.Value("durationId", ref durationId, typeof(FightAttrId));
        fields.Value("range", ref range);
        fields.Value("posType", ref posType);
        fields.Value("dirType", ref dirType);
        fields.Value("relativeAngle", ref relativeAngle);
        fields.Value("relativePoint", ref relativePoint);
        fields.Value("campMask", ref campMask, typeof(EntityCampMask));
        fields.Value("effectId", ref effectId, typeof(Effect));
        fields.Value("configId", ref configId);
    }
}

/// <summary>
/// Has no data of its own and no effect in Do. The class is still needed, since InstanceSkillEvent
/// throws for a number without a class, and such an event can have children that do something.
/// </summary>
[SkillEventKind(SKILL_EVENT_TYPE.Rotate)]
public sealed class SkillEventRotate : SkillEventBase;

/// <summary>
/// Does nothing itself either, but keeps its place, time and children in the timeline.
/// </summary>
[SkillEventKind(SKILL_EVENT_TYPE.Search)]
public sealed class SkillEventSearch : SkillEventBase;

[SkillEventKind(SKILL_EVENT_TYPE.Shake)]
public sealed class SkillEventShake : SkillEventBase
{
    /// <summary>
    /// DoShake knows the two declared types; any other number shakes nothing.
    /// </summary>
    public SKILL_SHAKE_TYPE shakeType;
    public float shakeTime;
    /// <summary>
    /// Multiplies the configured direction of the shake, so 2 doubles its vector and 0 reduces it
    /// to nothing.
    /// </summary>
    public float shakePower;
    public float shakeFreq;

    /// <summary>The camps of casters for which the player's camera shakes; 0 for the own hero, pets and monsters.</summary>
    public int campMask;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("shakeType", ref shakeType);
        fields.Value("shakeTime", ref shakeTime);
        fields.Value("shakePower", ref shakePower);
        fields.Value("shakeFreq", ref shakeFreq);
        fields.Value("campMask", ref campMask, typeof(EntityCampMask));
    }
}

[SkillEventKind(SKILL_EVENT_TYPE.Camera)]
public sealed class SkillEventCamera : SkillEventBase
{
    /// <summary>Whether to restore the camera from before the cast.</summary>
    public bool cameraReset;
    /// <summary>
    /// This and the arguments are ignored when cameraReset is set, since Do tests for the reset
    /// first.
    /// </summary>
    public CameraMode cameraMode = CameraMode.Follow;
    public float[] cameraArgs = [];

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("cameraReset", ref cameraReset);
        fields.Value("cameraMode", ref cameraMode);
        fields.Value("cameraArgs", ref cameraArgs);
    }
}

[SkillEventKind(SKILL_EVENT_TYPE.ScreenFx)]
public sealed class SkillEventScreenFx : SkillEventBase
{
    /// <summary>
    /// X, Y, Z and W go to the constructor of Color in this order.
    /// </summary>
    public Vector4 sceneColor;
    public float sceneTime;
    public int frequency;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("sceneColor", ref sceneColor);
        fields.Value("sceneTime", ref sceneTime);
        fields.Value("frequency", ref frequency);
    }
}

[SkillEventKind(SKILL_EVENT_TYPE.RoleFx)]
public sealed class SkillEventRoleFx : SkillEventBase
{
    /// <summary>
    /// One class serves both ways: the value is passed on as it is, so a second event with false
    /// undoes the first.
    /// </summary>
    public bool hide;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("hide", ref hide);
    }
}

/// <summary>A mark on the ground where a hit will follow.</summary>
[SkillEventKind(SKILL_EVENT_TYPE.Warning)]
public sealed class SkillEventWarning : SkillEventBase
{
    public int effectId;
    public int effectPoint;
    /// <summary>
    /// Also sets the speed of the effect, which is made to last one second: 4 seconds play it at a
    /// quarter of its speed. At 0 or below its time scale is 0.
    /// </summary>
    public float duration;
    public SKILL_POS_TYPE posType;
    public SKILL_DIR_TYPE2 dirType;
    public bool isScale;
    /// <summary>
    /// The key in the text has the same spelling. Unlike the scale of SkillEventEffect, it isn't
    /// multiplied by the caster's scale.
    /// </summary>
    public Vector3 localSacle;
    public Vector3 initPos;
    public int angle;
    /// <summary>
    /// Lets the mark follow its entity, which works only if posType is Caster or Target.
    /// </summary>
    public bool bind;
    /// <summary>
    /// The fields from here on don't shape the effect. They reach the warning through WarningData,
    /// which receives the whole event.
    /// </summary>
    public SKILL_AOE_TYPE aoeType;
    public int aoeAngle;
    public float aoeRadius;
    public float aoeLength;
    public float aoeWidth;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("effectId", ref effectId, typeof(Effect));
        fields.Value("effectPoint", ref effectPoint);
        fields.Value("duration", ref duration);
        fields.Value("posType", ref posType);
        fields.Value("dirType", ref dirType);
        fields.Value("isScale", ref isScale);
        fields.Value("localSacle", ref localSacle);
        fields.Value("initPos", ref initPos);
        fields.Value("angle", ref angle);
        fields.Value("bind", ref bind);
        // Unlike AreaShape, a warning reads all its sizes whatever the type is, so a size can be
        // filled that its shape has no use for.
        fields.Value("aoeType", ref aoeType);
        fields.Value("aoeAngle", ref aoeAngle);
        fields.Value("aoeRadius", ref aoeRadius);
        fields.Value("aoeLength", ref aoeLength);
        fields.Value("aoeWidth", ref aoeWidth);
    }
}

/// <summary>
/// Both numbers go to the shared timer manager, not to the controller of the skill that runs the
/// event.
/// </summary>
[SkillEventKind(SKILL_EVENT_TYPE.TimeScale)]
public sealed class SkillEventTimeScale : SkillEventBase
{
    public float timeScale;
    public float timeScaleDuration;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("timeScale", ref timeScale);
        fields.Value("timeScaleDuration", ref timeScaleDuration);
    }
}

[SkillEventKind(SKILL_EVENT_TYPE.State)]
public sealed class SkillEventState : SkillEventBase
{
    /// <summary>
    /// DoState passes on all four flags each time. An event that names only one of them therefore
    /// hands over false for the other three, so repeat the flags that should stay on.
    /// </summary>
    public bool isMoveSilence;
    public bool isRotateSilence;
    public bool isInvincible;
    public bool isSuperArmor;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("isMoveSilence", ref isMoveSilence);
        fields.Value("isRotateSilence", ref isRotateSilence);
        fields.Value("isInvincible", ref isInvincible);
        fields.Value("isSuperArmor", ref isSuperArmor);
    }
}

[SkillEventKind(SKILL_EVENT_TYPE.Collision)]
public sealed class SkillEventCollision : SkillEventBase
{
    /// <summary>
    /// Passed on with force set, apart from the flag of the same name in SkillEventMove, which goes
    /// along with a single move.
    /// </summary>
    public bool ignoreCollision;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("ignoreCollision", ref ignoreCollision);
    }
}

/// <summary>Fires projectiles at the targets in an area around the caster.</summary>
[SkillEventKind(SKILL_EVENT_TYPE.BulletEmitter)]
public sealed class SkillEventBulletEmitter : SkillEventBase
{
    public int emitCount;
    public int targetCount;
    public int emitAddCountAttrId;
    public EmitMode emitMode;
    public BULLET_DIR_TYPE dirType;
    /// <summary>
    /// Shots copies this, dirType and relaAngle into its events, while relaPoint and the shape stay
    /// with the emitter.
    /// </summary>
    public Vector3 dirRelaPos;
    public int relaAngle;
    public Vector3 relaPoint;
    public AreaShape shape;
    public int campMask;
    /// <summary>
    /// Shots is built from this list on first use and then kept, so later changes to the list or to
    /// the copied fields don't reach it. Its events follow the order of the list and hold the same
    /// BulletInfo objects, not copies. They are made directly, so they have no parent and no
    /// skillInfo, and their eventType stays at its default.
    /// </summary>
    public List<BulletInfo> bullets = [];

    /// <summary>One event for a single shot of each bullet; all casts share them.</summary>
    internal SkillEventBullet[] Shots => field ??= [.. bullets.Select(info => new SkillEventBullet
    {
        count = 1,
        bulletInfo = info,
        dirType = dirType,
        dirRelativePos = dirRelaPos,
        initAngle = relaAngle,
    })];

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("emitCount", ref emitCount);
        fields.Value("targetCount", ref targetCount);
        fields.Value("emitAddCountAttrId", ref emitAddCountAttrId, typeof(FightAttrId));
        fields.Value("emitMode", ref emitMode);
        fields.Value("dirType", ref dirType);
        fields.Value("dirRelaPos", ref dirRelaPos);
        fields.Value("relaAngle", ref relaAngle);
        fields.Value("relaPoint", ref relaPoint);
        // Needed in any case here, while an AOE on a single target can do without it.
        fields.Need("maxRadius");
        shape.VisitFields(fields, "aoeType");
        fields.Value("campMask", ref campMask, typeof(EntityCampMask));
        // Each item starts as an empty BulletInfo, whatever its text holds, since bullets come in
        // one class only.
        fields.List("bullets", bullets, static _ => new BulletInfo());
    }
}

/// <summary>Marks the caster's place, or brings the caster back to it.</summary>
[SkillEventKind(SKILL_EVENT_TYPE.Substitute)]
public sealed class SkillEventSubstitute : SkillEventBase
{
    public Skill_Substitute_Action_Type actionType;
    /// <summary>
    /// This and homingPower matter only for Return; Mark ignores them.
    /// </summary>
    public float homingTime;
    public float homingPower;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("actionType", ref actionType);
        fields.Value("homingTime", ref homingTime);
        fields.Value("homingPower", ref homingPower);
    }
}

/// <summary>Calls projectiles back.</summary>
[SkillEventKind(SKILL_EVENT_TYPE.BulletBacktrace)]
public sealed class SkillEventBulletBacktrace : SkillEventBase
{
    public int limitId;
    /// <summary>
    /// Both numbers below are read whatever the type is. The whole event goes to the controller, so
    /// the choice between them isn't made in SkillActions.
    /// </summary>
    public BulletBacktraceType backtraceType;
    public float fixedBackTime;
    public float minSpeed;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("limitId", ref limitId);
        fields.Value("backtraceType", ref backtraceType);
        fields.Value("fixedBackTime", ref fixedBackTime);
        fields.Value("minSpeed", ref minSpeed);
    }
}

[SkillEventKind(SKILL_EVENT_TYPE.Buff)]
public sealed class SkillEventBuff : SkillEventBase
{
    /// <summary>
    /// A text without this key gives None, which still adds the buffs.
    /// </summary>
    public SkillBuffActionType actionType;
    /// <summary>
    /// Names an entry in the skill's configuration that may list several buffs, and all of them are
    /// added or removed. ClearMark ignores it, as it goes by the remembered buffs.
    /// </summary>
    public int buffConfId;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        fields.Value("actionType", ref actionType);
        fields.Value("buffConfId", ref buffConfId);
    }
}

/// <summary>Its children run only while the condition holds.</summary>
[SkillEventKind(SKILL_EVENT_TYPE.Condition)]
public sealed class SkillEventCondition : SkillEventBase
{
    /// <summary>
    /// Null if there is no condition, in which case Do lets the children run.
    /// </summary>
    public ConditionItem? _condition;

    public override void VisitFields(JsonFields fields)
    {
        base.VisitFields(fields);
        // Passed by reference with a factory, because no object exists yet that could be filled,
        // unlike the bulletInfo of a projectile event.
        fields.Record("_condition", ref _condition, ConditionItem.Make);
    }
}
