using Engine;
using GameBase.UtilsExt;
using GameLoad;

/// <summary>Sets up the crash reports at the start of the client.</summary>
public static class CrashReportInit
{
    public static void OnInit()
    {
        CrashReport.IsDebug = false;
        if (FileTools.IsExistFile(ResURL.upgradeVersionFileUrl))
        {
            var version = FileTools.ReadText(ResURL.upgradeVersionFileUrl);
            EngineLog.Info(version);
            CrashReport.AppVersion = version;
        }
        CrashReport.QuitsAfterReport = false;
        CrashReport.Start(ServiceSettings.Current.CrashReportId, LogKind.Error);
        CrashReport.CatchUnhandled();
        CrashReport.UserId = Device.Id;
    }
}
