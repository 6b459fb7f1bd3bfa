namespace MORV.EntityExt;

/// <summary>An actor in a story, controlled by the steps of that story.</summary>
public sealed class EntityStoryRole : EntityBase
{
    protected override void InitDataByType(EntityData data) => BuildModel(data.modelEffect);

    protected override void OnModelLoaded(Animator? animator) => AnimatorCtrl!.InitAnimator(animator);
}
