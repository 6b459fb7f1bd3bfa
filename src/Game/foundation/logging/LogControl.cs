/// <summary>The switches of the engine's log and of its recorder.</summary>
[ForScripts]
public static class LogControl
{
    private static SceneObject? _root;
    private static RecordLog? _recordLog;

    /// <summary>Names the object that will carry the recorder.</summary>
    public static void Init(SceneObject root) => _root = root;

    /// <summary>Off, nothing reaches the log, errors included.</summary>
    public static void OpenLog(bool isOpen) => EngineLog.Enabled = isOpen;

    /// <summary>The recorder is made when it is first switched on.</summary>
    public static void OpenRecordLog(bool isOpen)
    {
        if (!_recordLog.Exists())
        {
            if (!isOpen || !_root.Exists()) return;
            _recordLog = _root.Add<RecordLog>();
        }
        _recordLog.Enabled = isOpen;
    }

    /// <summary>Nothing happens before the recorder was first switched on.</summary>
    public static void SetRecordLvl(RecordLogLvl recordLogLvl) => _recordLog.IfExists()?.SetRecordLvl(recordLogLvl);
}
