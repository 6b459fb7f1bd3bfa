using System.Globalization;
using System.IO.Compression;

namespace GameUpdate;

/// <summary>Downloads a new installation package and opens it with the system's installer.</summary>
public sealed partial class UpdateControl
{
    private const string NoPackage = "下载apk失败";

    public void StartDownLoadApk()
    {
        Show(UpdateWorkState.UpdatingApk);
        var programKey = "program" + remoteVersion;
        var downedApkName = GameConfig.GAME_NAME + ".apk";
        var url = ResURL.remoteResUrl + downedApkName;
        var path = UpgradeFolder.PathOf(downedApkName);
        // The unfinished package of another version may have the same length, which is all that some servers tell about a file.
        if (!CookieUtil.HasCookie(programKey)
            && !Guard(UpdateWorkExceptionState.SaveFile1, DamagedFiles, () => UrlRequest.Forget(path))) return;
        CookieUtil.SetStringCookie(programKey, url);
        EngineLog.Info(url);
        SetTip?.Invoke($"正在升级程式从{localVersion}至{remoteVersion}");
        loader.Load(url, _ =>
        {
            if (!IsArchive(path))
            {
                EngineLog.Error("The patch server sent no installation package.");
                UrlRequest.Forget(path);
                Fail(UpdateWorkExceptionState.DownloadApk, NoPackage);
                return;
            }
            CookieUtil.DelCookie(programKey);
            SetTip?.Invoke("正在运行升级程式...");
            SetProgress?.Invoke(1);
            CookieUtil.SetStringCookie(InstalledPackageKey, path);
            EngineLog.Info("Open:" + path);
            Device.OpenFile(path);
        }, (request, _) =>
        {
            if (SafeFile.IsFullDevice(request.Failure)) FailLocally(UpdateWorkExceptionState.SaveFile2, FullDevice);
            else Fail(UpdateWorkExceptionState.DownloadApk, NoPackage);
        }, completeProgress: progress =>
        {
            SetProgress?.Invoke(progress);
            SetTip?.Invoke($"更新apk:{(progress * 100).ToString("0.0", CultureInfo.InvariantCulture)}%");
        }, intoFile: path);
    }

    /// <summary>An incomplete package lacks the end of the archive, which holds its table of contents.</summary>
    private static bool IsArchive(string path)
    {
        try
        {
            using var archive = ZipFile.OpenRead(path);
            return archive.Entries.Count > 0;
        }
        catch (InvalidDataException)
        {
            return false;
        }
    }

    private static void DeleteInstalledPackage()
    {
        // Another client may be downloading the next package to the same path; then a later start deletes it.
        if (!CookieUtil.HasCookie(InstalledPackageKey) || !UpgradeFolder.TryBeginUpdate()) return;
        try
        {
            UrlRequest.Forget(CookieUtil.GetStringCookie(InstalledPackageKey));
            CookieUtil.DelCookie(InstalledPackageKey);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The file only takes up space, and the next start tries again.
            EngineLog.Exception(exception);
        }
        finally
        {
            UpgradeFolder.EndUpdate();
        }
    }
}
