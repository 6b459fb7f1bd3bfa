namespace GameUpdate;

/// <summary>What failed.</summary>
[ForScripts]
public enum UpdateWorkExceptionState
{
    None = 0,
    LoadLocalMd5File = 1,
    LoadRemoteVersion = 2,
    LoadRemoteMd5File = 3,
    DownLoadRes = 4,

    /// <summary>A folder could not be made.</summary>
    SaveFile1 = 5,

    /// <summary>A file could not be written.</summary>
    SaveFile2 = 6,
    DownloadApk = 7,
}
