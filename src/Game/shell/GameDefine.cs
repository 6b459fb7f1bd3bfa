using Engine;

/// <summary>
/// The start-up flags: how the client starts, where its servers are. They are read once from the packaged "game.txt" and perhaps
/// overridden by the patch server; the keys of both files are the names of the fields.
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

    /// <summary>2 switches the patch update on.</summary>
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

    /// <summary>Gives every flag the file's value, or the default of its kind when the file lacks it.</summary>
    public static void Read(TxtConfig file)
    {
        foreach (var flag in typeof(GameDefine).GetFields())
        {
            flag.SetValue(null, flag.GetValue(null) switch
            {
                int => file.GetInt(flag.Name, 0),
                bool => file.GetString(flag.Name, "0") != "0",
                _ => file.GetString(flag.Name, ""),
            });
        }
    }
}
