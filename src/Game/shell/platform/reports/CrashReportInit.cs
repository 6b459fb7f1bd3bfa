/*
 * Sets the crash reporter's options, and the version if one can be read, before Start; turns on
 * the catching of unhandled errors and sets the user id after it.
 */
using GameUpdate;

/// <summary>Sets up crash reports at the client's start.</summary>
public static class CrashReportInit
{
    public static void OnInit()
    {
        CrashReport.IsDebug = false;
        if (UpgradeFolder.ReadVersion()?.ToString(true) is { } version)
        {
            EngineLog.Info(version);
            CrashReport.AppVersion = version;
        }
        CrashReport.QuitsAfterReport = false;
        CrashReport.Start(ServiceSettings.Current.CrashReportId, LogKind.Error);
        CrashReport.CatchUnhandled();
        CrashReport.UserId = Device.Id;
    }
}
