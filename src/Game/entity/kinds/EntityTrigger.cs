/*
 * Waits with a trigger box for the hero and, on entry, sends scripts the event that fits the
 * configured id. Both box callbacks go through TakeHero, which ignores other colliders and
 * otherwise switches the box off and kills the entity. Only OnBoxEnter sends an event afterwards.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>A place in a fight that reports once when the hero enters it.</summary>
public sealed class EntityTrigger : EntityBase
{
    private const int FirstTransferPoint = 50000, LastTransferPoint = 50002;
    private const int AsksForSkill = 19998, IsReached = 20000;

    /// <summary>The fight of the tutorial.</summary>
    private const int GuideFight = 100036;

    public override void OnBoxEnter(Collider other)
    {
        if (!TakeHero(other)) return;
        var isGuided = ScenesManager.Instance.fightMakeId == GuideFight;
        switch (entityData.configId)
        {
            // Ids 50000 to 50002 report in any fight, the two ids below only in the tutorial's.
            // Any other id sends nothing, though the trigger is used up all the same.
            case >= FirstTransferPoint and <= LastTransferPoint:
                CoreDispatcher.DispatchToLua(CoreEvent.C2L_SHILIAN_TOWER_TRANSFER_POINT);
                break;
            case AsksForSkill when isGuided:
                CoreDispatcher.DispatchToLua(CoreEvent.C2L_GUIDE_START_ENTER_TRIGGER,
                    CoreEvent.C2L_GUIDE_START_ENTER_TRIGGER + ",use_skill");
                break;
            case IsReached when isGuided:
                CoreDispatcher.DispatchToLua(CoreEvent.C2L_GUIDE_ACHIEVE_ENTER_TRIGGER,
                    string.Create(CultureInfo.InvariantCulture,
                        $"{CoreEvent.C2L_GUIDE_ACHIEVE_ENTER_TRIGGER},{ScenesManager.Instance.GetCurrentSceneID()}"));
                break;
        }
    }

    public override void OnBoxStay(Collider other) => TakeHero(other);

    protected override void InitDataByType(EntityData data) =>
        BoxCtrl!.InitBoxCtrl(data.boxSize, OnBoxEnter, OnBoxStay, null, isTrigger: true, isScriptEnabled: true);

    private bool TakeHero(Collider other)
    {
        // Other colliders leave the box armed for the hero.
        if (other.Object.Tag != GameTag.Role) return false;
        // The box goes off before Kill, so a dead trigger doesn't react again.
        BoxCtrl!.IsTrigger = false;
        BoxCtrl.IsScriptEnabled = false;
        Kill();
        return true;
    }
}
