namespace MORV.SceneExt;

/// <summary>What only fights and cities answer.</summary>
public partial class SceneBase
{
    public virtual bool RoleUseSkilll(int skillId, int skillLv, int skillPos) => false;

    /// <summary>Whether the hero's casts go to the nearest enemy.</summary>
    public virtual bool RoleSkillLockTarget() => false;

    /// <summary>The chapter has decided: 0 lost, 1 won, 2 neither.</summary>
    [NotForScripts]
    public virtual void FightFinish(int result) { }

    [NotForScripts]
    public virtual void OnEntityDie(EntityData entityData) { }

    /// <summary>In a crowd only some are seen.</summary>
    [NotForScripts]
    public virtual bool IsEntityVisible(long gid, EntityType type) => true;

    public virtual void UpdateEntityVisibleInfo() { }
}
