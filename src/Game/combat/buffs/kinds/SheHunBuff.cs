/*
 * Listens to the global death event while active. `AddValue` keeps what has been added so far, so
 * that only the difference is applied at each death.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Every death of an entity raises its bearer's damage, up to a limit.</summary>
[BuffKind(BuffTypeEnum.Pet_A_SheHun)]
public sealed class SheHunBuff : BuffBase
{
    private int AddValue;

    protected override int LeastArgs => 2;

    protected override void OnActive()
    {
        AddValue = 0;
        CoreDispatcher.AddEventListener<EntityBase>(CoreEvent.ENTITY_DIE, OnEntityDie);
    }

    protected override void OnDeActive() => CoreDispatcher.RemoveEventListener<EntityBase>(CoreEvent.ENTITY_DIE, OnEntityDie);

    private void OnEntityDie(EntityBase entity)
    {
        if (!IsEnabled) return;
        if (!IsServerCtrl)
        {
            if (!Entity.canBeFind || AddValue >= GetArgs(1)) return;
            // With a limit of 100, 90 already added and 20 due, the total becomes 100 and the
            // attribute rises by 10.
            var raised = Math.Min(GetArgs(1), AddValue + GetArgs(0) + FinalAddRatio);
            ChangeAttr(FightAttrId.DmgAddx, raised - AddValue);
            AddValue = raised;
        }
        VisionProcesser.PopHpDam(Entity.gid, Entity, 0, FIGHT_HUD_TYPE.SHI_HUN);
    }
}
