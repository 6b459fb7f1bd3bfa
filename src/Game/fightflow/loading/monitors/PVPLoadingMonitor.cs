/// <summary>
/// Applies the shared panel checks to this type, without progress values.
/// </summary>
public sealed class PVPLoadingMonitor() : BaseLoadingMonitor(LoadingType.PVPLoadindg);
