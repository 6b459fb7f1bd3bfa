namespace MORV.EntityExt;

/// <summary>An actor of a story, which does what its steps say.</summary>
public sealed class EntityStoryRole : EntityBase
{
    protected override void InitDataByType(EntityData data) => BuildModel(data.modelEffect);

    protected override void OnModelLoaded(Animator? animator) => AnimatorCtrl!.InitAnimator(animator);
}
