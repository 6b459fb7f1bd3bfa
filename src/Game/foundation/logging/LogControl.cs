/// <summary>The switches of the engine's log and of its recorder.</summary>
[ForScripts]
public static class LogControl
{
    private static SceneObject? _root;
    private static RecordLog? _recordLog;

    /// <summary>Sets the object that gets the recorder.</summary>
    public static void Init(SceneObject root) => _root = root;

    /// <summary>When off, nothing is logged, not even errors.</summary>
    public static void OpenLog(bool isOpen) => EngineLog.Enabled = isOpen;

    /// <summary>Switches the recorder, which is created at the first call.</summary>
    public static void OpenRecordLog(bool isOpen)
    {
        if (!_recordLog.Exists())
        {
            if (!isOpen || !_root.Exists()) return;
            _recordLog = _root.Add<RecordLog>();
        }
        _recordLog.Enabled = isOpen;
    }

    /// <summary>Does nothing until the recorder has been switched on.</summary>
    public static void SetRecordLvl(RecordLogLvl recordLogLvl) => _recordLog.IfExists()?.SetRecordLvl(recordLogLvl);
}
