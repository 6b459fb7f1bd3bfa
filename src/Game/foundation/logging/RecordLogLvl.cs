/// <summary>What the log's recorder writes: only errors, all but warnings, or everything.</summary>
[ForScripts]
public enum RecordLogLvl
{
    Error = 0,
    Log = 1,
    Warning = 2,
}
