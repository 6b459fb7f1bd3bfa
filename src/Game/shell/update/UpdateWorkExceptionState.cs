namespace GameUpdate;

/// <summary>The step that failed.</summary>
[ForScripts]
public enum UpdateWorkExceptionState
{
    None = 0,
    LoadLocalMd5File = 1,
    LoadRemoteVersion = 2,
    LoadRemoteMd5File = 3,
    DownLoadRes = 4,

    /// <summary>A folder couldn't be created.</summary>
    SaveFile1 = 5,

    /// <summary>A file couldn't be written.</summary>
    SaveFile2 = 6,
    DownloadApk = 7,
}
