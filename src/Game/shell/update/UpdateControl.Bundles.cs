/*
 * Turns the patch server's file list into a queue of bundles and works it off.
 * `AnalyzeDownloadRes` fetches the list, and `CompareMd5` queues what is missing and points
 * `download` at `DownloadNext`; the transfer then waits for `StartDownLoadRes`. From there
 * `DownloadNext` and `Take` call each other through the callback of `Fetch` until the queue is
 * empty. Then the list and the version are saved and `CheckUpdate` runs.
 */
using System.Globalization;
using System.Text;

namespace GameUpdate;

/// <summary>Finds and downloads new bundles one by one. Finished downloads are kept, so a later start continues there.</summary>
public sealed partial class UpdateControl
{
    private const string NoBundle = "无法下载资源，请检查网络设置";

    private readonly Dictionary<string, string[]> remoteMd5Dic = [];
    private readonly Queue<PatchFile> needDownFileList = [];
    /// <summary>
    /// Kept as raw text because it is saved unchanged as the upgrade list once the queue is empty.
    /// </summary>
    private string remoteMd5Content = "";
    /// <summary>
    /// A `long`, since the sum of many `int` sizes can pass 2,147,483,647.
    /// </summary>
    private long totalNeedDownBytes;
    private long downedBytes;

    /// <summary>Started by the player's button, and again after a failure.</summary>
    private Action download = static () => { };

    public void StartDownLoadRes()
    {
        Show(UpdateWorkState.UpdatingRes);
        download();
    }

    private void AnalyzeDownloadRes()
    {
        const string noList = "无法下载资源列表，请检查网络设置";
        SetTip?.Invoke("酒店老板偷偷地与店小二做眼色");
        Fetch(ResURL.remoteMD5FileUrl, UpdateWorkExceptionState.LoadRemoteMd5File, noList, request =>
        {
            SetTip?.Invoke("店小二把兑水的酒换走");
            remoteMd5Content = request.Text;
            if (UpgradeFolder.ReadList(remoteMd5Content, remoteMd5Dic))
            {
                CompareMd5();
                return;
            }
            EngineLog.Error("The patch server's file list is damaged.");
            Fail(UpdateWorkExceptionState.LoadRemoteMd5File, noList);
        });
    }

    private void CompareMd5()
    {
        SetTip?.Invoke("对比酒的纯度");
        var known = ResURL.upgradeMd5Dic.Count > 0 ? ResURL.upgradeMd5Dic : ResURL.localMd5Dic;
        needDownFileList.Clear();
        (totalNeedDownBytes, downedBytes, download) = (0, 0, DownloadNext);
        foreach (var row in remoteMd5Dic.Values)
        {
            // `ReadList` has checked every row already.
            PatchFile.TryRead(row, out var file);
            var isInstalled = ResURL.GetMd5Path(file.Key, ResURL.localMd5Dic) == file.Name;
            // With no upgrade list, `known` is the packaged list and both name tests are the same.
            // If package and server name `a_1` but the upgrade list names `a_2`, the file is
            // queued unless the upgrade folder holds it.
            if ((isInstalled && ResURL.GetMd5Path(file.Key, known) == file.Name) || UpgradeFolder.Holds(file)) continue;
            needDownFileList.Enqueue(file);
            totalNeedDownBytes += file.Size;
        }
        SetUpdateSize?.Invoke(totalNeedDownBytes);
        Show(UpdateWorkState.UpdateResReady);
    }

    private void DownloadNext()
    {
        // Only peeks, so a failed file stays at the head for the retry. A queue that is empty from
        // the start leads straight to saving, and a failed save skips `CheckUpdate`.
        if (!needDownFileList.TryPeek(out var file))
        {
            // The version is written last, since the downloaded files only count with it.
            if (Save(ResURL.upgradeMD5FileUrl, Encoding.UTF8.GetBytes(remoteMd5Content))
                && Save(ResURL.upgradeVersionFileUrl, Encoding.UTF8.GetBytes(remoteVersion.ToString(true)))) CheckUpdate();
            return;
        }
        // Some characters, such as "#", have a meaning of their own in an address.
        var url = ResURL.remoteBundleUrl + string.Join('/', file.Name.Split('/', '\\').Select(Uri.EscapeDataString));
        EngineLog.Info(url);
        // With 1,000,000 bytes done, a size of 400,000 and progress 0.5, this shows 1,200,000. The
        // `double` keeps sizes above 16,777,216 exact, which `float` can't.
        Fetch(url, UpdateWorkExceptionState.DownLoadRes, NoBundle, request => Take(file, request.Bytes),
            progress => ShowDownloaded(downedBytes + (long)(file.Size * (double)progress)), file.Size);
    }

    private void Take(PatchFile file, byte[] bytes)
    {
        if (!file.IsMadeOf(bytes))
        {
            EngineLog.Error($"The patch server sent something else than {file.Name}.");
            Fail(UpdateWorkExceptionState.DownLoadRes, NoBundle);
            return;
        }
        downedBytes += file.Size;
        ShowDownloaded(downedBytes);
        if (!Save(UpgradeFolder.PathOf(file.Name), bytes)) return;
        needDownFileList.Dequeue();
        DownloadNext();
    }

    private void ShowDownloaded(long bytes)
    {
        // The cast avoids integer division, and `Max` avoids division by zero: a total of 0 gives
        // 0 / 1.
        SetProgress?.Invoke((float)bytes / Math.Max(totalNeedDownBytes, 1));
        SetTip?.Invoke($"下载中{InMegabytes(bytes)}MB/{InMegabytes(totalNeedDownBytes)}MB");
    }

    private static string InMegabytes(long bytes) => (bytes / 1024.0 / 1024).ToString("0.0", CultureInfo.InvariantCulture);
}
