namespace MORV.EntityExt;

/// <summary>An object to collect. Clicks on it are reported to scripts.</summary>
public sealed class EntityCollect : EntityBase
{
    protected override void InitDataByType(EntityData data)
    {
        BoxCtrl!.InitBoxCtrl(data.boxSize, null, null, null, isTrigger: true, isScriptEnabled: true);
        BuildModel(data.modelEffect);
    }

    protected override void OnModelLoaded(Animator? animator) => ShowName(name);
}
