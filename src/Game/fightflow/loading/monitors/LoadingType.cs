/// <summary>
/// Tells the panel monitors apart; logs show these names as spelled.
/// </summary>
public enum LoadingType
{
    CommonLoading = 0,
    FightLoading = 1,
    PVPLoadindg = 2,
}
