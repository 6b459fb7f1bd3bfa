/*
 * Drives the hero that the local player steers: InitDataByType sets up the controllers from the
 * entity's data, and OnModelLoaded completes what needs the animator. MoveTo, StopMove and
 * UseSkill share the steering direction, so a cast while steering goes that way instead of locking
 * a target. Each update passes a screen point to the HUD and rebuilds the arrows towards fighters
 * out of view, reusing the effects in two lists. A flag keeps the hero off its mount until
 * CheckRestoreRiding, which also runs when the move animation starts.
 */
namespace MORV.EntityExt;

/// <summary>The hero of this client's player. There is only one object for it.</summary>
[ForScripts]
public sealed class EntityRole : EntityHero
{
    private const float HangSecondsInFight = 50;
    private const float HangSeconds = 5;
    private const int TeamArrow = 21;
    private const int EnemyArrow = 22;
    private const int ArrowPoint = 8;
    private const int ArrowCentre = 2;
    private const float ArrowDistance = 0.9f;
    private const float EnemyArrowHeight = -0.04f;
    /// <summary>
    /// With this play time an arrow doesn't run out by itself, so OnDisposeEffect has to end it.
    /// </summary>
    private const float WithoutEnd = int.MaxValue;

    private static readonly Vector3 TeamArrowScale = new(0.7f, 1, 0.6f);
    private static readonly Vector3 EnemyArrowScale = new(1.2f, 1, 1);

    /// <summary>The gids of the arrows.</summary>
    private readonly List<long> m_effectTeamList = new(16);
    /// <summary>
    /// A slot isn't tied to an entity: slot 0 serves whichever enemy the loop of UpdateScreenArrow
    /// meets first in that frame.
    /// </summary>
    private readonly List<long> m_effectEnemyList = new(16);

    /// <summary>The direction that the player steers; zero without input.</summary>
    private Vector3 m_moveDir;
    /// <summary>
    /// The team and gang at the last refresh of the other players' plates, compared in
    /// UpdateHudInfo.
    /// </summary>
    private int m_oldTeamId;
    private long m_oldGangId;
    private bool _tempDisableRiding;

    public override bool IsModelShow => EntityManager.Instance.EntityRoleModelEnable;

    public override bool IsFashionEffectShow => EntityManager.Instance.EntityRoleFashionEffectEnable;

    public bool IsExpectMove() => m_moveDir != Vector3.Zero;

    public override bool MoveTo(Vector3 moveDir)
    {
        // Only the stored copy is normalised; the base class gets the vector as it came.
        m_moveDir = moveDir.NormalizeOnXZ();
        return base.MoveTo(moveDir);
    }

    public override void StopMove()
    {
        m_moveDir = Vector3.Zero;
        base.StopMove();
    }

    /// <summary>Casts in the direction that the player steers, or towards a target without input.</summary>
    public override SkillResult UseSkill(int skillId, int skillLv, long targetId, Vector3? targetPos, bool forceAuto)
    {
        // A refused cast returns here, before the hero is turned. Range isn't checked at this
        // point.
        var result = CanUseSkill(skillId, checkRange: false);
        if (result != SkillResult.None) return result;
        if (IsExpectMove()) forward = m_moveDir;
        return SkillCtrl!.UseSkill(skillId, skillLv, targetId, targetPos, forceAuto, lockTarget: !IsExpectMove());
    }

    public bool RoleUseSkill(int skillId, int skillLv, int skillPos) =>
        UseSkill(skillId, skillLv, 0, null, false) == SkillResult.None;

    /// <summary>The hero stays on foot until such an action ends, also if the server sends the mount again.</summary>
    public override bool CanRiding() => !_tempDisableRiding && base.CanRiding();

    /// <summary>Dismounts the hero for an action that can't be done on a mount.</summary>
    public void MarkTempDisableRiding()
    {
        // Set before the call, so that CanRiding already refuses while EnableRiding runs;
        // CheckRestoreRiding clears it first for the same reason.
        _tempDisableRiding = true;
        EnableRiding(false);
    }

    public void CheckRestoreRiding()
    {
        // Without an earlier MarkTempDisableRiding nothing happens, so this may be called at every
        // start of a movement.
        if (!_tempDisableRiding) return;
        _tempDisableRiding = false;
        EnableRiding(true);
    }

    public void ShowRoleLvUpEffect() => EntityCommonHelper.StartLevelUpEffect(this, Vector3.One);

    /// <summary>
    /// The scale is relative to the hero: at a localScale of 2, a team arrow of (0.7, 1, 0.6)
    /// becomes (1.4, 2, 1.2).
    /// </summary>
    public Effect CreateEffect(int effectId, float playTime, int effectPoint, bool isFollow, Vector3 scale) =>
        StartEffect(effectId, playTime, effectPoint, isFollow, scale * localScale);

    public bool NeedScreenArrow() =>
        ScenesManager.Instance.currHudSceneType != HUD_SCENE_TYPE.MAIN && Global.Instance.roleId > 0;

    /// <summary>Passes on the point that the camera follows, since the camera may leave a dead hero far behind.</summary>
    public void UpdateScreenPosition() =>
        FightHud.SetUpdateRoleScreenPos(CameraSmoothManager.GetInstance()?.cameraMonoFollow.Object.Position ?? position);

    public override void UpdateHudInfo()
    {
        base.UpdateHudInfo();
        // Unchanged ids end the call before the walk over all players. The new ids are stored
        // before that walk, so a nested call for this hero would end here too.
        if (team_id == m_oldTeamId && gangId == m_oldGangId) return;
        (m_oldTeamId, m_oldGangId) = (team_id, gangId);
        // The colours of the players' names depend on the hero's team.
        foreach (var player in EntityManager.Instance.GetAllEntityPlayer()) player.UpdateHudInfo();
    }

    protected override void OnResetByType()
    {
        // Steering left from before the reset would make IsExpectMove true and turn the next cast.
        m_moveDir = Vector3.Zero;
        base.OnResetByType();
        HudCtrl!.Show();
    }

    protected override void InitDataByType(EntityData data)
    {
        Charactor = EntityManager.GetCharactor(data.attrId, attributeId, data.player);
        // The box has no callbacks of its own; places such as EntityTrigger notice the hero in
        // theirs.
        BoxCtrl!.InitBoxCtrl(data.boxSize, null, null, null, isTrigger: true, isScriptEnabled: false);
        PathCtrl!.InitPathCtrl(EntityPathFindMode.NavMesh, data.bodySize, MoveSpeedFloat);
        MoveCtrl!.InitMoveCtrl(EntityMoveMode.CharacterController, data.bodySize, MoveSpeedFloat);
        BuildModel(data.modelEffect);
        SkillCtrl!.InitPassiveSkills();
        AICtrl!.loadDataByID(data.aiId);
        var isInFight = ScenesManager.Instance.currSceneType == SceneType.Fight;
        HangCtrl!.InitHangCtrl(isInFight, isInFight ? HangSecondsInFight : HangSeconds);
        LeisureCtrl!.InitLeisureCtrl(MORV.EntityExt.LeisureCtrl.DEFAULT_ONLY_SAFE,
            MORV.EntityExt.LeisureCtrl.DEFAULT_ACTION_INTERVAL);
        LeisureCtrl.AppendRoleAndPlayerDefaultActions();
        InitDustAndFootmark(data.DFMode, data.SoleDustId, data.footmark);
        SyncBuff(data.player?.buffs);
        ShowPlate(data.name, data.gangName, gid);
        // Gives the HUD a first point; UpdateScreenPosition replaces it with each update.
        FightHud.StartUpdateRoleScreenPos(position);
        BuffCtrl!.ShowBuffIcon();
    }

    protected override void OnModelLoaded(Animator? animator)
    {
        AnimatorCtrl!.InitAnimator(animator);
        EntityStateShowCtrl!.SetCurEntityState(entityData.state);
        // The hero may already be on a path when its model arrives, and would then glide without
        // its move animation.
        if (!IsDead && isPathing) SetAnimatorMoveState(true);
        // The plate was placed before the model with its height had loaded.
        HudCtrl?.UpdateHudGuaPos();
        base.OnModelLoaded(animator);
    }

    protected override void OnAnimatorMoveStateChange(bool isMove)
    {
        base.OnAnimatorMoveStateChange(isMove);
        if (isMove) CheckRestoreRiding();
    }

    protected override void OnUpdateByType(float deltaTime)
    {
        // The base update comes first, so the camera point and the arrows use the position that it
        // leaves.
        base.OnUpdateByType(deltaTime);
        UpdateScreenPosition();
        UpdateScreenArrow();
    }

    protected override void OnDisposeByType()
    {
        base.OnDisposeByType();
        // Counts of zero empty both lists, which ends all arrows.
        OnDisposeEffect(0, 0);
        _tempDisableRiding = false;
    }

    /// <summary>Shows arrows from the hero towards fighters outside the screen.</summary>
    private void UpdateScreenArrow()
    {
        if (!NeedScreenArrow()) return;
        // These count the arrows in use and also give the next free slot. With two enemies and one
        // teammate out of view they end at (1, 2), and later slots are removed below.
        var (teams, enemies) = (0, 0);
        if (ScenesManager.Instance.currentScene is { } scene)
        {
            var centre = GetEffectPoint(ArrowCentre)!.Position;
            foreach (var entity in EntityManager.Instance.AllRegistered)
            {
                if (!NeedShowEffect(scene, entity)) continue;
                // Every camp other than Enemy gets the team arrow.
                var isEnemy = entity.camp == EntityCampMask.Enemy;
                var arrow = isEnemy ? ArrowAt(m_effectEnemyList, enemies++, EnemyArrow, EnemyArrowScale)
                    : ArrowAt(m_effectTeamList, teams++, TeamArrow, TeamArrowScale);
                // An arrow without its object yet is skipped for this frame, but its slot is
                // counted, so it isn't removed.
                if (arrow.Go is not { } shown) continue;
                var way = entity.position - position;
                // An entity exactly at the hero's position gives no direction to normalise, so a
                // fixed one is used.
                if (way == Vector3.Zero) way = Vector3.One;
                // For a way of (3, 0, 4) the direction is (0.6, 0, 0.8) and the arrow stands
                // (0.54, 0.72) from the centre on X and Z. Height counts in the length, so a
                // fighter far above or below draws the arrow closer.
                var direction = way.Normalized();
                shown.Position = centre
                    + new Vector3(direction.X * ArrowDistance, isEnemy ? EnemyArrowHeight : 0, direction.Z * ArrowDistance);
                shown.LookAlong(way);
            }
        }
        // Runs without a scene too; both counts are then 0 and all arrows go.
        OnDisposeEffect(teams, enemies);
    }

    /// <summary>Pets that wait are hidden, so no arrow points at them.</summary>
    private static bool NeedShowEffect(SceneBase scene, EntityBase entity) =>
        entity.entityType is EntityType.Player or EntityType.Monster or EntityType.Robot && !entity.entityData.isUIEntity
        && entity.sceneObject.Active && entity.gid != Global.Instance.roleId && !scene.IsEntityDie(entity.gid)
        && !UIHudManager.InCanLookArea(entity.position);

    /// <summary>An arrow that a script has ended with all other effects is replaced.</summary>
    private Effect ArrowAt(List<long> arrows, int index, int effectId, Vector3 scale)
    {
        // The index is at most Count, since the caller counts up from 0 and each call fills its
        // slot. The 0 holds the place until the gid is known.
        if (index == arrows.Count) arrows.Add(0);
        if (EffectManager.Instance.GetUpdateEffect(arrows[index]) is { } shown) return shown;
        // It doesn't follow the hero by itself, because UpdateScreenArrow places it anew in each
        // frame.
        var arrow = CreateEffect(effectId, WithoutEnd, ArrowPoint, false, scale);
        arrows[index] = arrow.gid;
        return arrow;
    }

    private void OnDisposeEffect(int teams, int enemies)
    {
        Trim(m_effectTeamList, teams);
        Trim(m_effectEnemyList, enemies);

        static void Trim(List<long> arrows, int count)
        {
            // Backwards, so that a removal shifts no entry still to be visited: with three arrows
            // and a count of 1, slots 2 and 1 go.
            for (var i = arrows.Count - 1; i >= count; i--)
            {
                EffectManager.Instance.GetUpdateEffect(arrows[i])?.OnDispose();
                arrows.RemoveAt(i);
            }
        }
    }
}
