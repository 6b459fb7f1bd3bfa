namespace MORV.EntityExt;

/// <summary>Something to collect. A click on it is told to the scripts.</summary>
public sealed class EntityCollect : EntityBase
{
    protected override void InitDataByType(EntityData data)
    {
        BoxCtrl!.InitBoxCtrl(data.boxSize, null, null, null, isTrigger: true, isScriptEnabled: true);
        BuildModel(data.modelEffect);
    }

    protected override void OnModelLoaded(Animator? animator) => ShowName(name);
}
