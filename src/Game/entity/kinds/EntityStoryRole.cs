namespace MORV.EntityExt;

/// <summary>Somebody in a story, who does what its steps say.</summary>
public sealed class EntityStoryRole : EntityBase
{
    protected override void InitDataByType(EntityData data) => BuildModel(data.modelEffect);

    protected override void OnModelLoaded(Animator? animator) => AnimatorCtrl!.InitAnimator(animator);
}
