using System.Reflection;

/// <summary>
/// The start-up flags, such as the servers' addresses. They are read once from the packaged "game.txt", and the patch server can
/// override them. The keys in both files are the names of the fields.
/// </summary>
[ForScripts]
public static class GameDefine
{
    public static bool IsOpenLog;
    public static bool IsRecordLog;
    public static int RecordLogLvl;
    public static string ServerListUrl = "";
    public static string ServerListParam = "";
    public static bool IsSdk;

    public static int IsOpenUpdate;

    /// <summary>The root address of the patch server.</summary>
    public static string UpdateResUrl = "";
    public static string ProductName = "";
    public static string UpdateWorkNoticeDownloadUrl = "";
    public static string PostManualSelectServerUrl = "";
    public static bool IsShowCopyRight;
    public static string VersionHash = "";
    public static string Identification = "";
    public static bool IsMask;
    public static string SdkType = "";

    /// <summary>Updates are on only for the value 2.</summary>
    [NotForScripts]
    public static bool IsUpdateOn => IsOpenUpdate == 2;

    private static readonly FieldInfo[] Flags = typeof(GameDefine).GetFields();
    private static readonly bool resets = GameReset.Join(static () => Read(new TxtConfig()));

    /// <summary>Sets every flag to the file's value, or to its type's default if the file lacks it.</summary>
    [NotForScripts]
    public static void Read(TxtConfig file) => Take(file, Flags);

    /// <summary>Changes only the flags that the file has a value for.</summary>
    [NotForScripts]
    public static void Override(TxtConfig file) =>
        Take(file, Flags.Where(flag => file.GetString(flag.Name, "").Length > 0));

    private static void Take(TxtConfig file, IEnumerable<FieldInfo> flags)
    {
        // Read all values first, so that a faulty one doesn't leave half of the flags changed.
        (FieldInfo Flag, object Value)[] values = [.. flags.Select(flag => (flag, ValueOf(flag, file)))];
        foreach (var (flag, value) in values) flag.SetValue(null, value);
    }

    private static object ValueOf(FieldInfo flag, TxtConfig file)
    {
        if (flag.FieldType == typeof(int)) return file.GetInt(flag.Name, 0);
        if (flag.FieldType == typeof(bool)) return file.GetString(flag.Name, "0") != "0";
        return file.GetString(flag.Name, "");
    }
}
