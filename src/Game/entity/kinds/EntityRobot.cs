/*
 * Sets up a fighter with its own AI, paths and buffs, and gives pets an additional away state.
 * `SetAwait` switches that state, and `GetAwait` passes it on to targeting and AI, so that a pet
 * that is away can't be found, attacked or act. Being away also adds one invincibility, which the
 * call back takes off again. The level-up listener lives from initialisation to disposal.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>
/// A fighter from a player's record that this client moves: an opponent, a servant, or a pet. Pets are
/// hidden until they are called.
/// </summary>
public sealed class EntityRobot : EntityBase
{
    private const int StartBuff = 100001001;
    private const int StartSkill = 1;

    /// <summary>
    /// Starts as true for each robot, but `GetAwait` counts it only for pets, so opponents and
    /// servants are never away.
    /// </summary>
    private bool _isPetAwait;
    /// <summary>
    /// True while the invincibility that `SetAwait` added is still to be taken back.
    /// </summary>
    private bool gaveInvincibility;

    public bool IsPet => entityData.ai_type == 2;

    public override bool canBeFind => !GetAwait();

    public override bool canBeAttack => !GetAwait();

    public bool GetAwait() => _isPetAwait && IsPet;

    public override bool CanDoAI() => !GetAwait() && base.CanDoAI();

    /// <summary>Sends the pet away or calls it. With `needMove` a called pet appears beside its owner.</summary>
    public void SetAwait(bool isAwait, bool needMove)
    {
        _isPetAwait = isAwait;
        if (isAwait)
        {
            // A dead pet gets the flag but isn't hidden or made invincible.
            if (Hp <= 0) return;
            sceneObject.Active = false;
            // Invincibility from another source is left alone: `gaveInvincibility` stays false,
            // and calling the pet takes nothing away. Sending it away twice doesn't add a second
            // one either.
            if (!IsInvincible)
            {
                SetStateGodBati(1, 0);
                gaveInvincibility = true;
            }
            ShowAll(false);
            return;
        }
        sceneObject.Active = true;
        if (gaveInvincibility) SetStateGodBati(-1, 0);
        gaveInvincibility = false;
        followingEntity = null;
        ShowAll(true);
        UpdateHudInfo();
        if (needMove && EntityManager.Instance.GetUpdateEntity(entityData.ownerId) is { } owner) StepOut(owner);
    }

    protected override void InitDataByType(EntityData data)
    {
        (_isPetAwait, gaveInvincibility) = (true, false);
        // First, since one of the buffs may end the robot, and with it the listener.
        CoreDispatcher.AddEventListener<object>(CoreEvent.PET_LEVEL_UP, OnLevelUp);
        Charactor = EntityManager.GetCharactor(data.attrId, attributeId, data.player);
        BoxCtrl!.InitBoxCtrl(data.boxSize, null, null, null, isTrigger: false, isScriptEnabled: false);
        AICtrl!.loadDataByID(data.aiId);
        PathCtrl!.InitPathCtrl(EntityPathFindMode.NavMesh, data.bodySize, MoveSpeedFloat);
        MoveCtrl!.InitMoveCtrl(EntityMoveMode.CharacterController, data.bodySize, MoveSpeedFloat);
        BuildModel(data.modelEffect);
        SkillCtrl!.InitPassiveSkills();
        // The robot is both the source and the target of this buff.
        BufferProcesser.AddBuffer(this, SkillCfgMgr.Instance.GetSkillCfg(StartSkill, 1), this, StartBuff, 0);
        RunDustCtrl!.InitRunDustCtrl(data.SoleDustId);
        SyncBuff(data.player?.buffs);
        if (IsPet) AddModeEffect(data.charId);
        BuffCtrl!.ShowBuffIcon();
    }

    protected override void OnModelLoaded(Animator? animator)
    {
        AnimatorCtrl!.InitAnimator(animator);
        ShowPlate(entityData.name, "", gid);
    }

    protected override void OnBorn() => CoreDispatcher.Dispatch<EntityBase>(CoreEvent.ENTITY_BORN, this);

    protected override void OnDieByType() => CoreDispatcher.Dispatch<EntityBase>(CoreEvent.ENTITY_DIE, this);

    /// <summary>
    /// Must name the same method as the registration, or the dispatcher would go on calling a
    /// disposed robot.
    /// </summary>
    protected override void OnDisposeByType() => CoreDispatcher.RemoveEventListener<object>(CoreEvent.PET_LEVEL_UP, OnLevelUp);

    private void ShowAll(bool isShown)
    {
        ShowHud(isShown);
        // A pet that is called while standing still gets no dust.
        SetVisibleRunDust(isShown && (isMoving || isPathing));
        SetBuffVisibleEffect(isShown);
    }

    private void StepOut(EntityBase owner)
    {
        // Starts on the owner's spot and then takes one step of length 1 in a random horizontal
        // direction.
        position = owner.position;
        forward = Vector3.Transform(Vector3.UnitZ, Space.FromAngles(0, RandomSource.Range(0, 360), 0));
        MoveStep(forward, out _);
    }

    private void OnLevelUp(object idStr)
    {
        // `ai_type` is 2 for each pet here, so the announced type is compared with `hero_type`
        // from the player's record instead. Without such a record nothing matches.
        if (entityData.ownerId == Global.Instance.roleId && IsPet
            && int.TryParse(idStr as string, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var id)
            && id == entityData.player?.hero_type) EntityCommonHelper.CreateLevelUpEffect(this, Vector3.One);
    }
}
