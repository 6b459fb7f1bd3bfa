namespace MORV.SceneExt;

/// <summary>Operations that only fights and cities override.</summary>
public partial class SceneBase
{
    public virtual bool RoleUseSkilll(int skillId, int skillLv, int skillPos) => false;

    /// <summary>Whether the hero's casts go to the nearest enemy.</summary>
    public virtual bool RoleSkillLockTarget() => false;

    /// <summary>Called when the chapter has a result: 0 lost, 1 won, 2 neither.</summary>
    [NotForScripts]
    public virtual void FightFinish(int result) { }

    [NotForScripts]
    public virtual void OnEntityDie(EntityData entityData) { }

    /// <summary>False for entities that are hidden because of the limit of visible players.</summary>
    [NotForScripts]
    public virtual bool IsEntityVisible(long gid, EntityType type) => true;

    public virtual void UpdateEntityVisibleInfo() { }
}
