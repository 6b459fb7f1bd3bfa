namespace MORV.EntityExt;

/// <summary>A model in a panel. It is visible in every scene.</summary>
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
