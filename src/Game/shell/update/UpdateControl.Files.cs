namespace GameUpdate;

/// <summary>Writes files, among them the data file that other code looks for without a tag in its name.</summary>
public sealed partial class UpdateControl
{
    internal const string DamagedFiles = "本地资源异常，请尝试清理缓存";
    private const string FullDevice = "手机空间不足，请清理多余文件释放空间以安装更新";

    /// <summary>Copies the newest data file to its plain name: the downloaded one, otherwise the installed one.</summary>
    private void ProcessEncryptFile(Action done)
    {
        var plain = UpgradeFolder.PathOf(ResURL.ENCRYPT_FILE_NAME);
        if (!Guard(UpdateWorkExceptionState.SaveFile2, FullDevice, () => RenameEncryptFile(plain))) return;
        if (!ResURL.IsResInApk(ResURL.ENCRYPT_FILE_NAME) || File.Exists(plain))
        {
            done();
            return;
        }
        download = () => ProcessEncryptFile(done);
        var installed = ResURL.localBundleWwwUrl + ResURL.GetMd5Path(ResURL.ENCRYPT_FILE_NAME, ResURL.localMd5Dic);
        Fetch(installed, UpdateWorkExceptionState.DownLoadRes, "客户端版本过旧，请重新下载最新版客户端", request =>
        {
            if (Save(plain, request.Bytes)) done();
        });
    }

    /// <summary>Compares the contents, since an earlier run may have ended between download and copy.</summary>
    private static void RenameEncryptFile(string plain)
    {
        var name = ResURL.GetMd5Path(ResURL.ENCRYPT_FILE_NAME, ResURL.upgradeMd5Dic);
        if (name.Length == 0 || !File.Exists(UpgradeFolder.PathOf(name))) return;
        var bytes = File.ReadAllBytes(UpgradeFolder.PathOf(name));
        if (!File.Exists(plain) || !bytes.AsSpan().SequenceEqual(File.ReadAllBytes(plain))) SafeFile.Write(plain, bytes);
    }

    /// <summary>Writes a file; false after a failure, which is logged and shown.</summary>
    private bool Save(string path, byte[] bytes)
    {
        var folder = Path.GetDirectoryName(path)!;
        if (!FileTools.CreateDirectory(folder))
        {
            EngineLog.Error("创建文件夹失败:" + folder);
            FailLocally(UpdateWorkExceptionState.SaveFile1, DamagedFiles);
            return false;
        }
        return Guard(UpdateWorkExceptionState.SaveFile2, FullDevice, () => SafeFile.Write(path, bytes));
    }

    private bool Guard(UpdateWorkExceptionState failure, string tip, Action change)
    {
        try
        {
            change();
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Exception(exception);
            if (SafeFile.IsFullDevice(exception)) FailLocally(UpdateWorkExceptionState.SaveFile2, FullDevice);
            else FailLocally(failure, tip);
            return false;
        }
    }

    private void FailLocally(UpdateWorkExceptionState failure, string tip)
    {
        SetUpdateWorkState?.Invoke(UpdateWorkState.Exception, failure);
        SetTip?.Invoke(tip);
    }
}
