namespace MORV.EntityExt;

/// <summary>A place that a task waits for: scripts are told each time the hero enters it.</summary>
public sealed class EntityTaskTrigger : EntityBase
{
    public override void OnBoxEnter(Collider other)
    {
        if (other.Object.Tag == GameTag.Role) CoreDispatcher.DispatchToLua(CoreEvent.C2L_TOUCH_TASK_TRIGGER, entityData.configId);
    }

    protected override void InitDataByType(EntityData data) =>
        BoxCtrl!.InitBoxCtrl(data.boxSize, OnBoxEnter, null, null, isTrigger: true, isScriptEnabled: true);
}
