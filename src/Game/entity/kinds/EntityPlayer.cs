/*
 * Applies the global display settings for other players to a hero: models, fashion effects and
 * mounts can each be switched off. `InitDataByType` sets up the controllers and requests the
 * model. Once that has loaded, `OnModelLoaded` prepares animator, state and plate before the
 * inherited step tries to mount.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>Another player's hero.</summary>
public sealed class EntityPlayer : EntityHero
{
    private bool _isVisible = true;

    public override bool IsModelVisible => _isVisible && base.IsModelVisible;

    public override bool IsModelShow => EntityManager.Instance.EntityPlayerModelEnable;

    public override bool IsFashionEffectShow =>
        EntityManager.Instance.EntityPlayerFashionEffectEnable && GameQualityManager.Instance.GlobalEffect > 0;

    public override bool CanRiding() => GameQualityManager.Instance.HorseLevel > 0 && base.CanRiding();

    public override void SetVisible(bool value)
    {
        // Stored before the base call, so that `IsModelVisible` already gives the new value while
        // the base works.
        _isVisible = value;
        base.SetVisible(value);
    }

    protected override void InitDataByType(EntityData data)
    {
        _isVisible = true;
        Charactor = EntityManager.GetCharactor(data.attrId, attributeId, data.player);
        BoxCtrl!.InitBoxCtrl(data.boxSize, null, null, null, isTrigger: true, isScriptEnabled: false);
        // A player under the server's control gets no AI here, so that the client doesn't decide
        // for it.
        if (!data.isServerCtrl) AICtrl!.loadDataByID(data.aiId);
        PathCtrl!.InitPathCtrl(EntityPathFindMode.NavMesh, data.bodySize, MoveSpeedFloat);
        MoveCtrl!.InitMoveCtrl(EntityMoveMode.CharacterController, data.bodySize, MoveSpeedFloat);
        BuildModel(GameQualityManager.Instance.GlobalEffect > 0 ? data.modelEffect : null);
        SkillCtrl!.InitPassiveSkills();
        LeisureCtrl!.InitLeisureCtrl(MORV.EntityExt.LeisureCtrl.DEFAULT_ONLY_SAFE,
            MORV.EntityExt.LeisureCtrl.DEFAULT_ACTION_INTERVAL);
        LeisureCtrl.AppendRoleAndPlayerDefaultActions();
        RunDustCtrl!.InitRunDustCtrl(data.SoleDustId);
        SyncBuff(data.player?.buffs);
        BuffCtrl!.ShowBuffIcon();
    }

    protected override void OnModelLoaded(Animator? animator)
    {
        // Animator and state come before the base call, because that leads to `EnableRiding`,
        // which needs an animator and refuses a sitting hero.
        AnimatorCtrl!.InitAnimator(animator);
        EntityStateShowCtrl!.SetCurEntityState(entityData.state);
        ShowPlate(entityData.name, entityData.gangName, gid);
        // Removes title and guild if the model is hidden.
        UpdateHudInfo();
        base.OnModelLoaded(animator);
        // Last, since scripts may add icons to the plate or change the model again.
        if (ScenesManager.Instance.IsInCity)
            CoreDispatcher.DispatchToLua(CoreEvent.C2L_CREATE_ENTITY_PLAYER_IN_CITY, gid.ToString(CultureInfo.InvariantCulture));
    }
}
