namespace MORV.EntityExt;

/// <summary>A figure in a panel. No scene hides it.</summary>
public sealed class EntityUIModel : EntityBase
{
    public override bool IsModelVisible => true;

    protected override void InitDataByType(EntityData data) => BuildModel(data.modelEffect);

    protected override void OnModelLoaded(Animator? animator)
    {
        AnimatorCtrl!.InitAnimator(animator);
        CoreDispatcher.Dispatch(CoreEvent.ENTITY_UI_MODEL_LOADED, gid);
    }
}
