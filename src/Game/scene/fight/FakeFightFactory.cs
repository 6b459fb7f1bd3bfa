namespace MORV.SceneExt;

public static class FakeFightFactory
{
    /// <summary>The stand-in for the server in the current fight.</summary>
    public static IFakeFight Get() =>
        FightHelper.IsPvPLoading((int)ScenesManager.Instance.fightType) ? new PvPFakeFight() : new EmptyFakeFight();
}
